/**
 * What every customer declares and agrees to. **Samples:** the insurer's own words take their place before anybody buys.
 */

/** To be ticked before a proposal is agreed to. The names of the documents follow on the second one. */
export const DECLARATIONS = {
  truth: 'All details and answers in the proposal are true and complete',
  terms: 'I have read and accept the',
  /** The same, where the seller ticks it. */
  termsBySeller: 'The customer has read and accepts the',
};

/** What a code stands for, above the boxes for it. */
export const CONSENT = {
  customer: 'With the code, you accept this proposal.',
  seller: 'With the code, the proposal is accepted.',
};

/** Behind the first name of whoever is looked for in the KYC register. */
export const KYC =
  'agrees that Vudedev looks for this name, birth date and PAN in the KYC register, and takes name and address over into the proposal.';
