/**
 * What every customer declares and agrees to. **Samples:** replace them with the insurer's own
 * words before anybody buys.
 *
 * Tamrin's employees make two more declarations: `TAMRIN` in health.ts.
 */

/**
 * Texts of the checkboxes that must be ticked before the customer accepts a proposal. Below
 * `terms`, the app lists the documents.
 */
export const DECLARATIONS = {
  truth: 'All details and answers in the proposal are true and complete',
  terms: 'I have read and accept these documents:',
  /**
   * Texts for `truth` and `terms` if the seller ticks the checkboxes. They must not read as the
   * seller's own declarations.
   */
  truthBySeller:
    'All details and answers in the proposal are true and complete, as the customer confirms',
  termsBySeller: 'The customer has read and accepts these documents:',
};

/**
 * Says what the customer accepts by entering the one-time code. Shown at the top of the page that
 * asks for it. For sellers, the page puts “Let Arvind read this, or ask for the code.” before this
 * text.
 */
export const CONSENT = {
  customer: 'With the code, you accept this proposal.',
  seller: 'With the code, the proposal is accepted.',
};

/**
 * Text of the window “Declaration”, which opens before the app searches the KYC register. Customers
 * and sellers read the same text, so write “the customer”, not “I”.
 */
export const KYC_DECLARATION =
  'The customer agrees that Vudedev searches for this name, date of birth and PAN in the KYC register, and copies the name and address into the proposal.';
