import { flagsIn, FlagsReply } from './quote-flags';

const NONE = {
  isPaymentDone: 'No',
  sendLinkToCustomer: 'No',
  declarations: 'No',
  documentUpload: 'No',
};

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
  expect(flagsIn(reply)).toEqual({ ...NONE, ...told });
});
