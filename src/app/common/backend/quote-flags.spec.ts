/*
 * Checks how flags in replies become "Yes" or "No", and when a flag is left out instead.
 */
import { FlagsReply, readExistingFlags, readQuoteFlags, readSavedQuoteFlags } from './quote-flags';

const NONE = {
  isPaymentDone: 'No',
  sendLinkToCustomer: 'No',
  declarations: 'No',
  documentUpload: 'No',
};

// Each row lists only what differs from `NONE`. A recorded offline payment leaves `isPaymentDone`
// at "No".
it.each<[FlagsReply, object]>([
  [{ isPaymentDone: 'No', status: 'Q' }, {}],
  [{ status: 'B' }, { isPaymentDone: 'Yes' }],
  [{ quoteStatus: 'B', isPaymentDone: 'No' }, { isPaymentDone: 'Yes' }],
  [{ isOfflinePaymentDone: 'Yes', isPaymentDone: 'No' }, { isOfflinePaymentDone: 'Yes' }],
  [
    { PaymentStatus: 'Y', SendLinkToCustomer: true },
    { isPaymentDone: 'Yes', sendLinkToCustomer: 'Yes' },
  ],
  [{ isPaymentDone: 'yes', declarations: 'Yes' }, { declarations: 'Yes' }],
])('reads how far a quote has come from %j', (reply, told) => {
  expect(readQuoteFlags(reply)).toEqual({ ...NONE, ...told });
});

it('does not read a missing flag of a saved quote as "No"', () => {
  const saved = { status: 'B', declarations: 'No', offline: 'Yes' };
  // `isPaymentDone` is not in the quote but follows from status "B", so it stays. The other
  // missing flags are dropped.
  expect(readSavedQuoteFlags(saved)).toEqual({ isPaymentDone: 'Yes', declarations: 'No' });
  expect(readExistingFlags(saved, ['offline', 'offlineConsent'])).toEqual({ offline: 'Yes' });
});
