import { bankRow, withBankRows } from '../../common/quote/bank-rows';
import { managerProblems } from '../../common/quote/manager-name.form';
import { SellerService } from '../../common/session/seller.service';
import { BankEntries, BankQuestions, BankRow, lacksBankEntry } from '../shared/bank-questions';
import { Domvela } from './domvela.model';
import { hasLoan } from './quote.rules';

const ROWS = ['Account Number', 'Branch Code', 'LG Code', 'SP Code'] as const;
const ASKED: readonly BankRow[] = ROWS.map((name) => ({
  name,
  only: name === 'SP Code' ? '' : 'digits',
}));

/** What the seller's bank wants to know, if it is one that does. */
export function bankQuestions(seller: SellerService, record: Domvela): BankQuestions | undefined {
  if (seller.isOf('ruvivo')) {
    const withBuilding = !!record.homeProduct.homeShield;
    return withBuilding ? { rows: [], manager: true, loan: 'Name of the lender' } : undefined;
  }
  return seller.flags().enableZOZEZAProducts ? { rows: ASKED, manager: false } : undefined;
}

export function bankEntries({ rows }: BankQuestions, record: Domvela): BankEntries {
  const { bankinfo, homeProduct, proposer } = record;
  return {
    rows: rows.map(({ name }) => bankRow(bankinfo, name)),
    manager: { code: proposer.managerCode ?? '', name: proposer.lgName ?? '' },
    hasLoan: hasLoan(record) ? 'Yes' : 'No',
    aboutLoan: homeProduct.homeShield?.financialInstituionName ?? '',
  };
}

/** Whether the seller's bank still has to be told something, on the screen with the price. */
export function lacksBank(seller: SellerService, record: Domvela): boolean {
  const { rmLocation = '', rmName = '' } = record;
  if (seller.flags().enablerozuvuPolicy) return !!managerProblems(rmName, rmLocation).length;
  const questions = bankQuestions(seller, record);
  return !!questions && lacksBankEntry(questions, bankEntries(questions, record));
}

export function enterBank(
  { rows, manager: asksManager }: BankQuestions,
  record: Domvela,
  { rows: values, manager, hasLoan: answer, aboutLoan }: BankEntries,
): void {
  if (rows.length) {
    const typed = Object.fromEntries(ROWS.map((name, at) => [name, values[at]]));
    record.bankinfo = withBankRows(ROWS, record.bankinfo, typed);
  }
  if (!asksManager) return;
  const isLoanApplicable = answer === 'Yes' ? 'Yes' : 'No';
  Object.assign(record.proposer, { managerCode: manager.code, lgName: manager.name });
  Object.assign(record.homeProduct.homeShield!, {
    isLoanApplicable,
    hypothecatedBankFinance: isLoanApplicable,
    financialInstituionName: aboutLoan,
  });
}
