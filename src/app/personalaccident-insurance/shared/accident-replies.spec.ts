import { readFoundQuotes, readSavedAccident } from './accident-replies';

it('reads lists and saved quotes as this back end spells them', () => {
  const row = { quoteId: 'Q1', sendLinkToCustomer: 'yes', isPaymentDone: 'yes' };
  const found = readFoundQuotes({ data: [row] });
  expect(found.ok && found.value.rows).toMatchObject([
    { sendLinkToCustomer: 'Yes', isPaymentDone: 'No' },
  ]);
  const saved = readSavedAccident({
    quoteId: 'Q1',
    status: 'B',
    product: { productName: 'Sampara' },
    quotedata: { finalPremium: 590 },
    referralStatus: '',
  });
  expect(saved.ok && saved.value.parts).toMatchObject({
    referalReason: 'No',
    isPaymentDone: 'Yes',
  });
  expect(saved.ok && saved.value.parts).not.toHaveProperty('eKYCVerified'); // it stays as known
});
