import { GProposal } from '../../common/common.model';
import {
  readAccidentProposal,
  readFoundQuotes,
  readPrice,
  readSavedAccident,
} from './accident-replies';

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

it.each([
  ['a first price by its message', '', undefined, true],
  ['a later one only with a success', 'Q1', undefined, false],
  ['a later one', 'Q1', true, true],
])('takes %s', (_, quoteId, Success, isTaken) => {
  const reply = {
    data: { quoteId: 'Q1', premiumDetails: { quoteDetails: { finalPremium: 590 } } },
    result: { message: 'Premium calculated Successfully', Success },
  };
  expect(readPrice(reply, { quoteId }).ok).toBe(isTaken);
});

const SENT = { StatusCode: 'S-001' };
const APPROVED = { Message: 'Quote Approved,Proceed Buy Policy' };
it.each([
  ['a link that was sent', 'Yes', { data: SENT }, true],
  ['a proposal that went to the customer', 'YES', { data: SENT }, true],
  ['the same in words', 'YES', { data: APPROVED }, true],
  ['an accepted proposal', 'NO', { data: APPROVED }, true],
  ['a signed form', 'NO', { SAVEDDETAILS: SENT }, true],
  ['no proposal without its approval', 'NO', { data: { ...SENT, Message: 'Wait' } }, false],
] as const)('knows %s', (_, sendLinktoCustomer, reply, isDone) => {
  expect(readAccidentProposal(reply, { sendLinktoCustomer } as GProposal).ok).toBe(isDone);
});
