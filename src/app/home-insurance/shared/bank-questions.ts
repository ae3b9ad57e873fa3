import { HomePolicyRecord } from './home.model';

export interface BankRow {
  name: string;
  only: 'digits' | 'letters-digits' | '';
  /** The format that the bank accepts, and the message for any other entry. */
  rule?: { pattern: RegExp; text: string };
}

/** Returns the message for an entry that the bank doesn't accept, or ''. */
export function bankRowProblemText({ rule }: BankRow, entry: string): string {
  return entry && rule && !rule.pattern.test(entry) ? rule.text : '';
}

/** What a partner bank asks its sellers about a sale. */
export interface BankQuestions {
  rows: readonly BankRow[];
  needsManager: boolean;
  /**
   * Label of the field for details of a loan on the home: "Loan number". Unset if the seller isn't asked about a loan.
   */
  loanLabel?: string;
}

export interface BankEntries {
  /** In the order of `BankQuestions.rows`. */
  rows: string[];
  manager: { code: string; name: string };
  /** "Yes", "No", or '' while the question is unanswered. */
  hasLoan: string;
  aboutLoan: string;
}

/**
 * Whether an answer for the bank is missing. Once the quote `hasLeftPriceScreen`, only the question about the loan
 * needs an answer, because a saved quote may omit the other details.
 */
export function lacksBankEntries(
  { loanLabel, needsManager: needsManagerCode }: BankQuestions,
  { rows, manager, hasLoan, aboutLoan }: BankEntries,
  hasLeftPriceScreen: boolean,
): boolean {
  if (loanLabel && !hasLoan) return true;
  const lacksLender = !!loanLabel && hasLoan === 'Yes' && !aboutLoan;
  return (
    !hasLeftPriceScreen && (rows.includes('') || (needsManagerCode && !manager.code) || lacksLender)
  );
}

/**
 * Whether the quote has passed the screen with the price, or was sent as a link. Before that, a "No" to the question
 * about a loan is only a default, because that screen asks the question.
 */
export function hasLeftPriceScreen({
  homeProduct,
  sendLinkToCustomer,
}: Pick<HomePolicyRecord, 'homeProduct' | 'sendLinkToCustomer'>): boolean {
  return !!homeProduct.propertyDetails.address1 || sendLinkToCustomer === 'Yes';
}
