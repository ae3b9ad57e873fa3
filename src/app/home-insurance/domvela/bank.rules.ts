/*
 * Translates between a bank's questions and the fields of a Domvela record. `getBankQuestions`
 * decides what a seller is asked, `getBankEntries` reads the answers from the record, and
 * `applyBankEntries` writes them back. Reading and writing need the same questions, because the
 * values of the detail fields are passed as rows without names.
 */
import { assignKnownFields } from '../../common/assign-to';
import { isYes, toYesNo } from '../../common/backend/reply-values';
import { getBankDetail, mergeBankDetails } from '../../common/quote/bank-details';
import { findManagerNameProblems } from '../../common/quote/manager-name.form';
import { isAgentIdOfPartner } from '../../common/session/partners';
import { SellerService } from '../../common/session/seller.service';
import {
  BankDetailField,
  BankEntries,
  BankQuestions,
  hasFinishedPriceScreen,
  lacksBankEntries,
} from '../shared/bank-questions';
import { Domvela } from './domvela.model';

const BANK_DETAIL_NAMES = ['Account Number', 'Branch Code', 'LG Code', 'SP Code'] as const;
/**
 * The order of these fields is also the order of the rows in `BankEntries`.
 */
const BANK_DETAIL_FIELDS: readonly BankDetailField[] = BANK_DETAIL_NAMES.map((name) => ({
  name,
  allowedCharacters: name === 'SP Code' ? '' : 'digits',
}));

/**
 * Returns the questions of the seller's bank. Zozeza asks for an account number and codes, Ruvivo about a loan on the
 * building.
 */
export function getBankQuestions(sellerService: SellerService, record: Domvela): BankQuestions {
  // Ruvivo comes first: its sellers get no detail fields, even if `enableZOZEZAProducts` is set.
  // They are asked about a manager and a loan if the record has a `homeShield`.
  const isRuvivoSeller = sellerService.isAgentOf('ruvivo');
  const isRuvivoBuildingSale = isRuvivoSeller && !!record.homeProduct.homeShield;
  return {
    detailFields:
      !isRuvivoSeller && sellerService.getSellerFlags().enableZOZEZAProducts
        ? BANK_DETAIL_FIELDS
        : [],
    asksForManagerCode: isRuvivoBuildingSale,
    loanLabel: isRuvivoBuildingSale ? 'Name of the lender' : undefined,
  };
}

export function getBankEntries(
  { detailFields }: Pick<BankQuestions, 'detailFields'>,
  record: Domvela,
): BankEntries {
  const { auth, bankinfo, homeProduct, proposer } = record;
  // Without a `homeShield`, the loan counts as unanswered and the lender's name is empty.
  const { financialInstituionName = '', isLoanApplicable } = homeProduct.homeShield ?? {};
  // Only Ruvivo's sellers are asked about a loan. In other quotes, a "No" is just the default.
  const isLoanAnswered =
    isYes(isLoanApplicable) || (!!isLoanApplicable && isAgentIdOfPartner('ruvivo', auth?.agentId));
  // A "Yes" counts whoever the agent is. A "No" counts if the agent id belongs to Ruvivo;
  // otherwise `hasLoan` is empty, which means unanswered.
  return {
    rows: detailFields.map(({ name }) => getBankDetail(bankinfo, name)),
    manager: { code: proposer.managerCode ?? '', name: proposer.lgName ?? '' },
    hasLoan: isLoanAnswered ? toYesNo(isLoanApplicable) : '',
    aboutLoan: financialInstituionName,
  };
}

export function lacksBankOrManagerAnswers(sellerService: SellerService, record: Domvela): boolean {
  const { rmLocation = '', rmName = '' } = record;
  const isPastPriceScreen = hasFinishedPriceScreen(record);
  // The manager's name and place are checked until the price screen is finished, and they matter
  // just for sellers with `enablerozuvuPolicy`.
  const lacksManagerNameOrPlace =
    !isPastPriceScreen && findManagerNameProblems(rmName, rmLocation).length > 0;
  if (sellerService.getSellerFlags().enablerozuvuPolicy && lacksManagerNameOrPlace) return true;
  const questions = getBankQuestions(sellerService, record);
  return lacksBankEntries(questions, getBankEntries(questions, record), isPastPriceScreen);
}

/**
 * Adds empty answers to the questions of the bank Zozeza, but only in a new quote. In a saved quote, they would erase
 * answers that the back end has, but doesn't return.
 */
export function addEmptyBankDetails(sellerService: SellerService, record: Domvela): void {
  const { detailFields } = getBankQuestions(sellerService, record);
  // A quote id shows that the back end has already saved the quote.
  if (detailFields.length && !record.quoteId)
    record.bankinfo = mergeBankDetails(BANK_DETAIL_NAMES, record.bankinfo, {});
}

export function applyBankEntries(
  { detailFields, asksForManagerCode: asksForManager }: BankQuestions,
  record: Domvela,
  { rows: detailValues, manager, hasLoan, aboutLoan: lenderName }: BankEntries,
): void {
  if (detailFields.length) {
    // Pairs values with names by position, so the third row becomes the `LG Code`. This works
    // because `detailFields` is either empty or has all the names in the same order.
    const valuesByName = Object.fromEntries(
      BANK_DETAIL_NAMES.map((name, index) => [name, detailValues[index]]),
    );
    record.bankinfo = mergeBankDetails(BANK_DETAIL_NAMES, record.bankinfo, valuesByName);
  }
  // If the form didn't ask for the manager, the code and name in the record stay as they are.
  if (asksForManager) {
    assignKnownFields(record.proposer, { managerCode: manager.code, lgName: manager.name });
  }
  const { homeShield } = record.homeProduct;
  // An unanswered loan question must not turn into a "No" or erase the lender's name.
  if (!homeShield || !hasLoan) return;
  homeShield.isLoanApplicable = toYesNo(hasLoan);
  // The same answer is stored in two fields, which must change together.
  homeShield.hypothecatedBankFinance = toYesNo(hasLoan);
  homeShield.financialInstituionName = lenderName;
}
