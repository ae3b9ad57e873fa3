import { HomePolicyRecord } from './home.model';

export interface BankDetailField {
  name: string;
  allowedCharacters: 'digits' | 'letters-digits' | '';
  formatRule?: { pattern: RegExp; text: string };
}

export function getBankDetailError({ formatRule }: BankDetailField, entry: string): string {
  return entry && formatRule && !formatRule.pattern.test(entry) ? formatRule.text : '';
}

export interface BankQuestions {
  detailFields: readonly BankDetailField[];
  asksForManagerCode: boolean;
  /** Label of the field about a loan, such as "Loan number". Unset if the seller isn't asked about a loan. */
  loanLabel?: string;
}

export interface BankEntries {
  /** The seller's entries, in the order of `BankQuestions.detailFields`. */
  rows: string[];
  manager: { code: string; name: string };
  /** Whether there is a loan on the home: "Yes", "No", or '' if not answered yet. */
  hasLoan: string;
  aboutLoan: string;
}

/**
 * Whether an answer for the bank is missing. After the price screen, only the question about a loan is checked, because
 * a saved quote may omit the other answers.
 */
export function lacksBankEntries(
  { loanLabel, asksForManagerCode: needsManagerCode }: BankQuestions,
  { rows: detailEntries, manager, hasLoan, aboutLoan }: BankEntries,
  isPastPriceScreen: boolean,
): boolean {
  if (loanLabel && !hasLoan) return true;
  const lacksLoanDetails = !!loanLabel && hasLoan === 'Yes' && !aboutLoan;
  return (
    !isPastPriceScreen &&
    (detailEntries.includes('') || (needsManagerCode && !manager.code) || lacksLoanDetails)
  );
}

/**
 * Whether the seller has continued from the price screen, or has sent a link. Until then, a saved "No" about a loan may
 * be just a default.
 */
export function hasFinishedPriceScreen({
  homeProduct,
  sendLinkToCustomer,
}: Pick<HomePolicyRecord, 'homeProduct' | 'sendLinkToCustomer'>): boolean {
  return !!homeProduct.propertyDetails.address1 || sendLinkToCustomer === 'Yes';
}
