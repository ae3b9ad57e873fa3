import { assignTo } from '../../common/assign-to';
import { answerIn, isYes } from '../../common/backend/reply-values';
import { bankRow, withBankRows } from '../../common/quote/bank-rows';
import { managerProblems } from '../../common/quote/manager-name.form';
import { isAgentOf } from '../../common/session/partners';
import { SellerService } from '../../common/session/seller.service';
import {
  BankEntries,
  BankQuestions,
  BankRow,
  isPastPlan,
  lacksBankEntry,
} from '../shared/bank-questions';
import { Domvela } from './domvela.model';

const ROWS = ['Account Number', 'Branch Code', 'LG Code', 'SP Code'] as const;
const ASKED: readonly BankRow[] = ROWS.map((name) => ({
  name,
  only: name === 'SP Code' ? '' : 'digits',
}));

/** What the seller's bank wants to know, if it is one that does. Only Ruvivo asks for a loan on the building. */
export function bankQuestions(seller: SellerService, record: Domvela): BankQuestions {
  const isOfRuvivo = seller.isOf('ruvivo');
  const asksOfBuilding = isOfRuvivo && !!record.homeProduct.homeShield;
  return {
    rows: !isOfRuvivo && seller.flags().enableZOZEZAProducts ? ASKED : [],
    manager: asksOfBuilding,
    loan: asksOfBuilding ? 'Name of the lender' : undefined,
  };
}

export function bankEntries({ rows }: Pick<BankQuestions, 'rows'>, record: Domvela): BankEntries {
  const { auth, bankinfo, homeProduct, proposer } = record;
  const { financialInstituionName = '', isLoanApplicable } = homeProduct.homeShield ?? {};
  // All other quotes say "No" by themselves.
  const isTold =
    isYes(isLoanApplicable) || (!!isLoanApplicable && isAgentOf('ruvivo', auth?.agentId));
  return {
    rows: rows.map(({ name }) => bankRow(bankinfo, name)),
    manager: { code: proposer.managerCode ?? '', name: proposer.lgName ?? '' },
    hasLoan: isTold ? answerIn(isLoanApplicable) : '',
    aboutLoan: financialInstituionName,
  };
}

/** Whether something still has to be told on the screen with the price. */
export function lacksBank(seller: SellerService, record: Domvela): boolean {
  const { rmLocation = '', rmName = '' } = record;
  const isPast = isPastPlan(record);
  const lacksManager = !isPast && managerProblems(rmName, rmLocation).length > 0;
  if (seller.flags().enablerozuvuPolicy && lacksManager) return true;
  const questions = bankQuestions(seller, record);
  return lacksBankEntry(questions, bankEntries(questions, record), isPast);
}

/**
 * Zozeza's rows go out with the first price, empty: they are asked for beside it. Of a saved quote they may be filled,
 * though a reply leaves them out.
 */
export function openRows(seller: SellerService, record: Domvela): void {
  const { rows } = bankQuestions(seller, record);
  if (rows.length && !record.quoteId) record.bankinfo = withBankRows(ROWS, record.bankinfo, {});
}

export function enterBank(
  { rows, manager: asksManager }: BankQuestions,
  record: Domvela,
  { rows: values, manager, hasLoan, aboutLoan }: BankEntries,
): void {
  if (rows.length) {
    const typed = Object.fromEntries(ROWS.map((name, at) => [name, values[at]]));
    record.bankinfo = withBankRows(ROWS, record.bankinfo, typed);
  }
  if (asksManager) {
    assignTo(record.proposer, { managerCode: manager.code, lgName: manager.name });
  }
  const { homeShield } = record.homeProduct;
  if (!homeShield || !hasLoan) return;
  homeShield.isLoanApplicable = answerIn(hasLoan);
  homeShield.hypothecatedBankFinance = answerIn(hasLoan);
  homeShield.financialInstituionName = aboutLoan;
}
