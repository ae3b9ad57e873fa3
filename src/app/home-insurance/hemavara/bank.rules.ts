import { toYesNo } from '../../common/backend/reply-values';
import { getBankDetail, withBankDetails } from '../../common/quote/bank-details';
import {
  BankEntries,
  BankQuestions,
  BankRow,
  bankRowProblemText,
  hasLeftPriceScreen,
  lacksBankEntries,
} from '../shared/bank-questions';
import { HomePolicyDetails } from './hemavara.model';
import { isSoldByLender } from './seller.rules';

/** What Zozeza wants to know of a sale, in this order. The last three come from its agent's code. */
const BANK_ROW_NAMES = [
  'Account Number',
  'Branch Code',
  'LG Code',
  'SP Code',
  'Agent Code',
  'zozeza Branch Code',
  'Agent Name',
] as const;
type BankRowName = (typeof BANK_ROW_NAMES)[number];

const defineBankRow = (
  name: BankRowName,
  pattern: RegExp,
  message: string,
  only: BankRow['only'] = 'digits',
) => ({
  name,
  only,
  rule: { pattern, text: message },
});
const BANK_ROWS = [
  defineBankRow('Account Number', /^\d{15}$/, 'Account Number must be 15 numeric characters'),
  defineBankRow('Branch Code', /^\d{3,4}$/, 'Branch Code must be 3 or 4 numeric characters'),
  defineBankRow('LG Code', /^\d{6,}$/, 'LG Code must be 6 numeric characters'),
  defineBankRow(
    'SP Code',
    /^SP.{10}$/i,
    'SP Code must start with SP followed by 10 numeric characters',
    'letters-digits',
  ),
];

/** Only the lenders ask their sellers, also when just the contents are insured. */
export function bankQuestions(record: HomePolicyDetails): BankQuestions | undefined {
  if (!isSoldByLender(record)) return undefined;
  return {
    rows: record.usertype === 'zozezaUser' ? BANK_ROWS : [],
    needsManager: record.usertype === 'ruvivoUser',
    loanLabel: 'Loan number',
  };
}

export function bankEntries(record: HomePolicyDetails): BankEntries {
  const { bankinfo, isLoanApplicable, ruvivoDetails: ruvivo, zozezaDetails: zozeza } = record;
  // All other quotes say "No" by themselves.
  const isLoanAnswered = isLoanApplicable || (isLoanApplicable === false && isSoldByLender(record));
  return {
    rows:
      record.usertype === 'zozezaUser'
        ? BANK_ROWS.map(({ name }) => getBankDetail(bankinfo, name))
        : [],
    manager: { code: ruvivo?.ruvivoAccountManagerCode ?? '', name: ruvivo?.lgName ?? '' },
    hasLoan: isLoanAnswered ? toYesNo(isLoanApplicable) : '',
    aboutLoan: ruvivo?.loanNumber ?? zozeza?.loanNumber ?? '',
  };
}

/** Whether something is still to be told on the screen with the price. */
export function lacksBankAnswers(record: HomePolicyDetails): boolean {
  const questions = bankQuestions(record);
  return (
    !!questions && lacksBankEntries(questions, bankEntries(record), hasLeftPriceScreen(record))
  );
}

/** A quote is saved, and its link sent, with whatever stands there. Only going on to the property waits for what the bank takes. */
export function hasInvalidBankRow(record: HomePolicyDetails): boolean {
  const { rows = [] } = bankQuestions(record) ?? {};
  const entries = bankEntries(record).rows;
  const hasProperty = !!record.homeProduct.propertyDetails.address1;
  return !hasProperty && rows.some((row, index) => !!bankRowProblemText(row, entries[index]));
}

/** Customers with a link are asked neither for a loan nor what their seller's bank wants to know. */
export function missingForLinkMessage(record: HomePolicyDetails): string {
  if (!lacksBankAnswers(record)) return '';
  const { hasLoan } = bankEntries(record);
  const missingText = hasLoan
    ? 'The bank’s questions have not been answered yet.'
    : 'Is there a loan on the home?';
  // A "No" counts only from there on: until then, the saved quote tells as much as before.
  return `${missingText} We don’t ask the customer about this. Complete the answers in the quote, then share the quote from “Plan and price”`;
}

export function applyBankEntries(record: HomePolicyDetails, entries: BankEntries): void {
  const { rows, manager, hasLoan, aboutLoan: loanNumber } = entries;
  if (hasLoan) record.isLoanApplicable = hasLoan === 'Yes';
  copyLoanToBuilding(record);
  // Also for other sellers: a saved quote that still tells Zozeza's loan has one.
  if (!record.isLoanApplicable) record.isZozezaLoanApplicable = false;
  if (record.usertype === 'zozezaUser') {
    record.isZozezaLoanApplicable = !!record.isLoanApplicable;
    record.zozezaDetails = { loanNumber };
    applyBankRows(
      record,
      Object.fromEntries(BANK_ROWS.map(({ name }, index) => [name, rows[index]])),
    );
  } else if (record.usertype === 'ruvivoUser') {
    record.ruvivoDetails = {
      ...record.ruvivoDetails,
      ruvivoAccountManagerCode: manager.code,
      lgName: manager.name,
      loanNumber,
    };
  }
}

/** The building says it, too. */
export function copyLoanToBuilding({
  homeProduct: { homeShield },
  isLoanApplicable,
}: HomePolicyDetails): void {
  if (homeShield) homeShield.hypothecatedBankFinance = isLoanApplicable ? 'Yes' : 'No';
}

/** A saved quote has more rows than a reply may tell: of those that nobody knows here, '' would empty it. */
export function applyBankRows(
  record: HomePolicyDetails,
  values: Partial<Record<BankRowName, string>>,
): void {
  const { bankinfo, quoteId } = record;
  const isRowKnown = (name: BankRowName) =>
    name in values || bankinfo?.bankDetails?.some((row) => row.propertyName === name);
  record.bankinfo = withBankDetails(
    quoteId ? BANK_ROW_NAMES.filter(isRowKnown) : BANK_ROW_NAMES,
    bankinfo,
    values,
  );
}
