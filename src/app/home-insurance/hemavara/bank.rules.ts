import { toYesNo } from '../../common/backend/reply-values';
import { getBankDetail, mergeBankDetails } from '../../common/quote/bank-details';
import {
  BankDetailField,
  BankEntries,
  BankQuestions,
  getBankDetailError,
  hasFinishedPriceScreen,
  lacksBankEntries,
} from '../shared/bank-questions';
import { HomePolicyDetails } from './hemavara.model';
import { isSoldByRuvivoOrZozeza } from './seller.rules';

/**
 * Details that the partner bank Zozeza needs, in this order. The last three describe the agent whose code the seller
 * enters in the first form.
 */
const BANK_DETAIL_NAMES = [
  'Account Number',
  'Branch Code',
  'LG Code',
  'SP Code',
  'Agent Code',
  'zozeza Branch Code',
  'Agent Name',
] as const;
type BankDetailName = (typeof BANK_DETAIL_NAMES)[number];

const defineBankDetailField = (
  name: BankDetailName,
  pattern: RegExp,
  message: string,
  allowedCharacters: BankDetailField['allowedCharacters'] = 'digits',
) => ({
  name,
  allowedCharacters,
  formatRule: { pattern, text: message },
});
const BANK_DETAIL_FIELDS = [
  defineBankDetailField(
    'Account Number',
    /^\d{15}$/,
    'Account Number must be 15 numeric characters',
  ),
  defineBankDetailField(
    'Branch Code',
    /^\d{3,4}$/,
    'Branch Code must be 3 or 4 numeric characters',
  ),
  defineBankDetailField('LG Code', /^\d{6,}$/, 'LG Code must be 6 numeric characters'),
  defineBankDetailField(
    'SP Code',
    /^SP.{10}$/i,
    'SP Code must start with SP followed by 10 numeric characters',
    'letters-digits',
  ),
];

export function getBankQuestions(record: HomePolicyDetails): BankQuestions | undefined {
  if (!isSoldByRuvivoOrZozeza(record)) return undefined;
  return {
    detailFields: record.usertype === 'zozezaUser' ? BANK_DETAIL_FIELDS : [],
    asksForManagerCode: record.usertype === 'ruvivoUser',
    loanLabel: 'Loan number',
  };
}

export function getBankEntries(record: HomePolicyDetails): BankEntries {
  const { bankinfo, isLoanApplicable, ruvivoDetails: ruvivo, zozezaDetails: zozeza } = record;
  // Only sellers of Ruvivo and Zozeza are asked about a loan. In other quotes, a "No" is just the default.
  const isLoanAnswered =
    isLoanApplicable || (isLoanApplicable === false && isSoldByRuvivoOrZozeza(record));
  return {
    rows:
      record.usertype === 'zozezaUser'
        ? BANK_DETAIL_FIELDS.map(({ name }) => getBankDetail(bankinfo, name))
        : [],
    manager: { code: ruvivo?.ruvivoAccountManagerCode ?? '', name: ruvivo?.lgName ?? '' },
    hasLoan: isLoanAnswered ? toYesNo(isLoanApplicable) : '',
    aboutLoan: ruvivo?.loanNumber ?? zozeza?.loanNumber ?? '',
  };
}

export function lacksBankAnswers(record: HomePolicyDetails): boolean {
  const questions = getBankQuestions(record);
  return (
    !!questions &&
    lacksBankEntries(questions, getBankEntries(record), hasFinishedPriceScreen(record))
  );
}

/**
 * Whether an entry for the seller's bank has the wrong format. After the price screen, entries aren't checked, because
 * saved quotes can have them in any format.
 */
export function needsBankEntryCorrection(record: HomePolicyDetails): boolean {
  const { detailFields = [] } = getBankQuestions(record) ?? {};
  const detailEntries = getBankEntries(record).rows;
  const hasPropertyAddress = !!record.homeProduct.propertyDetails.address1;
  return (
    !hasPropertyAddress &&
    detailFields.some(
      (detailField, index) => !!getBankDetailError(detailField, detailEntries[index]),
    )
  );
}

/** Returns a message if the seller must answer the bank's questions before sending the customer a link, or ''. */
export function getMissingBankAnswersMessage(record: HomePolicyDetails): string {
  if (!lacksBankAnswers(record)) return '';
  const { hasLoan } = getBankEntries(record);
  const missingAnswersText = hasLoan
    ? 'The bank’s questions have not been answered yet.'
    : 'Is there a loan on the home?';
  // The link has to be sent from “Plan and price”, because a saved "No" about a loan may be just a default until then.
  return `${missingAnswersText} We don’t ask the customer about this. Complete the answers in the quote, then share the quote from “Plan and price”`;
}

export function applyBankEntries(record: HomePolicyDetails, entries: BankEntries): void {
  const { rows, manager, hasLoan, aboutLoan: loanNumber } = entries;
  if (hasLoan) record.isLoanApplicable = hasLoan === 'Yes';
  copyLoanAnswerToBuilding(record);
  // Without a loan, this flag is reset for every seller, because `applySavedQuote` reads it as a loan on the home.
  if (!record.isLoanApplicable) record.isZozezaLoanApplicable = false;
  if (record.usertype === 'zozezaUser') {
    record.isZozezaLoanApplicable = !!record.isLoanApplicable;
    record.zozezaDetails = { loanNumber };
    applyBankDetails(
      record,
      Object.fromEntries(BANK_DETAIL_FIELDS.map(({ name }, index) => [name, rows[index]])),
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

export function copyLoanAnswerToBuilding({
  homeProduct: { homeShield },
  isLoanApplicable,
}: HomePolicyDetails): void {
  if (homeShield) homeShield.hypothecatedBankFinance = isLoanApplicable ? 'Yes' : 'No';
}

/**
 * Writes `changedDetails` into the details for the bank. Adds no empty details to a saved quote, because they would
 * erase what the back end has saved, but omitted from its reply.
 */
export function applyBankDetails(
  record: HomePolicyDetails,
  changedDetails: Partial<Record<BankDetailName, string>>,
): void {
  const { bankinfo, quoteId } = record;
  const isDetailKnown = (name: BankDetailName) =>
    name in changedDetails || bankinfo?.bankDetails?.some((row) => row.propertyName === name);
  record.bankinfo = mergeBankDetails(
    quoteId ? BANK_DETAIL_NAMES.filter(isDetailKnown) : BANK_DETAIL_NAMES,
    bankinfo,
    changedDetails,
  );
}
