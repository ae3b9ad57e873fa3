import { HomePolicyRecord } from './home.model';

export interface BankRow {
  name: string;
  only: 'digits' | 'letters-digits' | '';
  /** What the bank takes there, and what the seller reads of anything else. Only going on waits for it, no link does. */
  rule?: { pattern: RegExp; text: string };
}

/** What the bank won't take of an entry; '' when all is well. */
export function bankRowProblemText({ rule }: BankRow, entry: string): string {
  return entry && rule && !rule.pattern.test(entry) ? rule.text : '';
}

/** What a partner bank wants to know of a sale, and whether there is a loan on the home. */
export interface BankQuestions {
  rows: readonly BankRow[];
  needsManager: boolean;
  /** What is asked about a loan: "Loan number". Absent where nobody asks whether there is one. */
  loanLabel?: string;
}

export interface BankEntries {
  /** In the order of the questions. */
  rows: string[];
  manager: { code: string; name: string };
  /** '' until somebody has told. */
  hasLoan: string;
  aboutLoan: string;
}

/**
 * Whether something is missing that has to be told: a quote can be saved without it. `hasLeftPriceScreen`: the quote has gone on from
 * there. Then a saved quote only keeps it to itself, unless nobody knows whether there is a loan.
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
 * Whether a quote has gone on from its price, if only by a link. The loan is asked about with the price: until then,
 * the "No" of a saved quote is no answer.
 */
export function hasLeftPriceScreen({
  homeProduct,
  sendLinkToCustomer,
}: Pick<HomePolicyRecord, 'homeProduct' | 'sendLinkToCustomer'>): boolean {
  return !!homeProduct.propertyDetails.address1 || sendLinkToCustomer === 'Yes';
}
