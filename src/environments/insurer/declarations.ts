/**
 * What every customer declares and agrees to. **Samples:** the insurer's own words take their place before anybody buys.
 *
 * Tamrin's employees declare two things more: `TAMRIN` in health.ts.
 */

/** To be ticked before a proposal is agreed to. Below `terms`, the app names the documents. */
export const DECLARATIONS = {
  truth: 'All details and answers in the proposal are true and complete',
  terms: 'I have read and accept these documents:',
  /** The same two, where the seller ticks them: what they say must not be the seller's own word. */
  truthBySeller:
    'All details and answers in the proposal are true and complete, as the customer confirms',
  termsBySeller: 'The customer has read and accepts these documents:',
};

/**
 * What a code stands for, at the top of the page that asks for it. Where the seller has it open, that begins with “Let Arvind
 * read this, or ask for the code.”
 */
export const CONSENT = {
  customer: 'With the code, you accept this proposal.',
  seller: 'With the code, the proposal is accepted.',
};

/**
 * What the window “Declaration” says, before somebody is looked for in the KYC register. Customers and sellers read the same: so
 * write “the customer”, not “I”.
 */
export const KYC =
  'The customer agrees that Vudedev searches for this name, date of birth and PAN in the KYC register, and copies the name and address into the proposal.';
