/*
 * Checks, mostly in tables of cases, what the customer reads and can do when a sale ends, and what
 * then goes to the back end. The first half gives `createSaleEnding` a status, a quote row that
 * may be absent and optional circumstances, and compares titles, texts and actions. The rest calls
 * the rules for covered people, for requests after a consent and for the link back to an outside
 * caller. No case depends on another.
 */
import { QuoteRow } from '../common.model';
import { createSaleEnding } from './endings';
import { ConsentSettings } from './thank-you-settings';
import {
  createCallerReturnUrl,
  findRequestsDueAfterConsent,
  getCoveredPeopleText,
} from './thank-you.rules';

describe('the ending of a sale', () => {
  // The casts allow rows with just two fields, so code that starts to read another field of the
  // row gets undefined here without a type error.
  const UNPAID = { isPaymentDone: 'No', issued: false } as QuoteRow;
  const PAID = { isPaymentDone: 'Yes', issued: false } as QuoteRow;
  const ISSUED = { isPaymentDone: 'Yes', issued: true } as QuoteRow;

  // The status alone doesn't prove a payment: 'Success' needs a paid or issued row to be believed,
  // and an issued row outranks 'offlinepayment'. The status 'constructor' must count as unknown,
  // although a plain lookup in an object literal would find the inherited member of that name.
  it.each([
    ['sendLinktoCustomer', undefined, 'The link is on its way'],
    ['afterotp', UNPAID, 'Thank you for your consent'],
    ['offlinepayment', UNPAID, 'The offline payment has been recorded'],
    ['offlinepayment', ISSUED, "Arvind's family is covered"],
    ['Success', ISSUED, "Arvind's family is covered"],
    ['Success', PAID, 'The premium has been paid'],
    ['Success', UNPAID, 'The payment has not been confirmed'],
    ['Success', undefined, 'The payment has not been confirmed'],
    ['constructor', undefined, 'The payment has not been confirmed'],
    [undefined, undefined, 'The payment has not been confirmed'],
  ])('status %s, quote %o: %s', (status, quote, title) => {
    expect(createSaleEnding(status, quote, () => "Arvind's family").title).toBe(title);
  });
});

// No quote is passed, so the status is all there is to go by. After a reported success, in either
// spelling, the customer must not be invited to pay a second time.
it.each([
  ['Success', false],
  ['SUCCESS', false],
  ['Failure', true],
  [undefined, true],
])('after the status %s from the payment page, offers to pay again: %s', (status, asks) => {
  const { actions, text } = createSaleEnding(status, undefined, () => '');
  expect([actions.includes('payAgain'), text.includes('pay again')]).toEqual([asks, asks]);
});

// `missingPolicyDocument` has three meanings: a name is a document still to be uploaded, an empty
// string means that nothing is missing, and undefined means that this isn't known. A plain check
// for a falsy value would merge the last two.
it.each<[string, boolean, string | undefined, string, string, 'close'?]>([
  ['asks for a missing document', true, 'address proof', 'the address proof.', 'document'],
  [
    'leads to a new sale if nothing is missing',
    true,
    '',
    'when everything has been checked.',
    'newSale',
    'close',
  ],
  ['can be checked again if there was no reply', false, '', 'has been checked.', 'check'],
  [
    'can be checked again if its documents did not load',
    true,
    undefined,
    'has been checked.',
    'check',
  ],
])('a paid proposal %s', (_, isAnswered, missingPolicyDocument, words, action, end) => {
  const quote = isAnswered ? ({ isPaymentDone: 'Yes', issued: false } as QuoteRow) : undefined;
  // Without a reply there is no row, so `isPaid` is then the only sign of the payment. With a row
  // it is false, and 'Paid' has to come from the row.
  const circumstances = { isPaid: !isAnswered, missingPolicyDocument };
  const { amountLabel, actions, text } = createSaleEnding(
    'quotefinalize',
    quote,
    () => '',
    circumstances,
  );
  expect(text.endsWith(words)).toBe(true);
  expect([amountLabel, actions[0]]).toEqual(['Paid', action]);
  expect(actions.includes('close')).toBe(end === 'close');
});

// The entries keep the order in which they are written. Sunita therefore comes first in the third
// case, and the result "Arvind's family" shows that the proposer is preferred to the first person.
it.each([
  [{ Self: 'Arvind' }, 'Arvind'],
  [{ Mother: 'Kamala' }, 'Kamala'],
  [{ Spouse: 'Sunita', Self: 'Arvind' }, "Arvind's family"],
  [{ Father: 'Mohan', Mother: 'Kamala' }, "Mohan's family"],
  [{}, ''],
])('describes the covered people %o as "%s"', (family, expected) => {
  const insured = Object.entries(family).map(([relationshipWithProposer, firstName]) => ({
    relationshipWithProposer,
    firstName,
  }));
  expect(getCoveredPeopleText(insured)).toBe(expected);
});

it('says when the cover begins if that is in the future', () => {
  const quote = { isPaymentDone: 'Yes', issued: true } as QuoteRow;
  const { title } = createSaleEnding('Success', quote, () => 'Suresh', { startDate: '27/12/2026' });
  expect(title).toBe('Suresh is covered from 27/12/2026');
});

it('says how much is missing after an offline payment, unless the premium counts as paid', () => {
  const textOf = (isPaymentDone: 'Yes' | 'No') =>
    createSaleEnding('offlinepayment', { isPaymentDone } as QuoteRow, () => '', {
      missingAmount: 975,
    }).text;
  expect(textOf('No')).toContain('₹975 less than the premium');
  expect(textOf('Yes')).not.toContain('₹975');
});

describe('what is sent after a consent', () => {
  const OFFLINE = { offlineConsent: 'Yes' } as const;
  // The rule never calls the two getters. They are here because the type requires them.
  const settings = (own: Partial<ConsentSettings<never>>): ConsentSettings<never> => ({
    getProposerAddress: () => '',
    getProposalFields: () => ({ referralStatus: 'STP' }),
    ...own,
  });
  // An empty object is truthy, so it counts as an upload without extra fields and stays in the
  // list.
  const USUAL = settings({
    declarationsUploadAfterProposal: {},
    declarationsUploadAfterOfflineConsent: {},
  });
  // Null differs from undefined here: it still replaces the proposal, but is then filtered out of
  // the uploads, so nothing is sent.
  const SILENT = settings({ declarationsUploadAfterOfflineConsent: null });
  const EAGER = settings({
    sendsProposalDespiteSignedForm: true,
    declarationsUploadAfterProposal: {},
    declarationsUploadAfterOfflinePayment: OFFLINE,
  });

  // In the last row nobody has just agreed, yet OFFLINE is uploaded, because that upload depends
  // on the status alone. `declarationsUploadAfterProposal` is set in two of the settings but never
  // shows up in a result, since the rule doesn't read it.
  it.each([
    ['usual', 'Success', true, 'No', USUAL, true, []],
    ['usual', 'Success', true, 'Yes', USUAL, false, []],
    ['usual', 'Success', false, 'No', USUAL, false, []],
    ['usual', 'afterotp', true, 'No', USUAL, false, [{}]],
    ['usual', 'afterotp', true, 'Yes', USUAL, false, []],
    ['silent', 'afterotp', true, 'No', SILENT, false, []],
    ['eager', 'offlinepayment', true, 'Yes', EAGER, true, [OFFLINE]],
    ['eager', 'offlinepayment', false, 'No', EAGER, false, [OFFLINE]],
  ] as const)(
    '%s, status %s, agreed: %s, form uploaded: %s',
    (_, status, agreed, uploaded, consent, proposal, uploads) => {
      expect(findRequestsDueAfterConsent(consent, status, agreed, uploaded)).toEqual({
        proposal,
        uploads,
      });
    },
  );
});

it.each([
  ['https://bank.example/back', 'https://bank.example/back?quoteId=Q%2F1&AgentId=A%261'],
  ['javascript:alert(1)', undefined],
  ['//bank.example', undefined],
  ['https://', undefined],
  [undefined, undefined],
])('returns to the outside caller %s: %s', (caller, address) => {
  expect(createCallerReturnUrl(caller, 'Q/1', 'A&1')).toBe(address);
});
