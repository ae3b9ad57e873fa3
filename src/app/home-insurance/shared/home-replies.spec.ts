/*
 * Checks how replies about home quotes become outcomes, prices and progress flags, and how a price
 * gets into the record. The price tests first read a reply with the shared helper and then, where
 * the record matters, pass the outcome's value to `applyPrice`. The tables for proposals pair a
 * request with a reply, because the same reply can mean success for one request and failure for
 * another.
 */
import { GProposal } from '../../common/common.model';
import {
  applyPrice,
  HomePremium,
  readHomePayment,
  readHomePremium,
  readHomeProposalReply,
  readPricedHomeProduct,
  readSaleProgressFlags,
} from './home-replies';
import { getPolicyPeriod, HomePolicyRecord, HomeProduct, TypeOfPolicy } from './home.model';

/**
 * Reads a price reply for the given type of policy, which comes from the record and not from the
 * reply. The quote number has to be there, because `readHomePremium` treats a reply without it as
 * a refusal.
 */
const read = (typeOfPolicy: TypeOfPolicy, product: object) => {
  const homeProduct = product as HomePremium['homeProduct'];
  const record = { homeProduct: { typeOfPolicy } } as HomePolicyRecord;
  return readHomePremium({ code: '', data: { quoteId: 'Q1', homeProduct } }, record);
};

// The saved quote may hold "Y", "N", "Yes" or true, and the flags come out as "Yes" or "No". Only
// `otpVerified` becomes a boolean. A `quoteStatus` of "B" is enough to count as paid.
it.each([
  [{ quoteStatus: 'B' }, { isPaymentDone: 'Yes' }],
  [
    { isPaymentDone: 'N', isOfflinePaymentDone: 'Y' }, // the cheque may still bounce
    { isPaymentDone: 'No', isOfflinePaymentDone: 'Yes' },
  ],
  [
    { declarations: true, otpVerified: 'false' },
    { declarations: 'Yes', otpVerified: false },
  ],
  [
    { offline: 'Y', offlineConsent: 'N', submitproposaltoOperations: true },
    { offline: 'Yes', offlineConsent: 'No', submitproposaltoOperations: 'Yes' },
  ],
])('reads the progress of the sale from a saved quote with %j', (saved, told) => {
  // `toEqual` also fails on additional flags that have a value, so a flag that the saved quote
  // lacks must not be reported as "No".
  expect(readSaleProgressFlags(saved)).toEqual(told);
});

it('adds up the prices of both sections if the reply has no total', () => {
  // The sum is converted with `toPaise` and divided by 100, so 1200.55 + 300.26 must come out as
  // exactly 1500.81.
  const sections = { homeShield: { premium: 1200.55 }, homeContent: { premium: 300.26 } };
  expect(read('Both', sections)).toMatchObject({ value: { homeProduct: { premium: 1500.81 } } });
  // A total in the reply wins over the sum, even if it differs by a paisa: 1500.8 stays.
  expect(read('Both', { ...sections, premium: 1500.8 })).toMatchObject({
    value: { homeProduct: { premium: 1500.8 } },
  });
  // For contents, only an undefined price counts as missing, so the total is 1200.55 + 0.
  const empty = { ...sections, homeContent: { premium: 0 } }; // no contents are insured
  expect(read('Both', empty)).toMatchObject({ value: { homeProduct: { premium: 1200.55 } } });
  // Without a contents section the sum is undefined, and the missing price throws instead of
  // giving a refusal.
  expect(() => read('Both', { homeShield: sections.homeShield })).toThrow();
});

it.each<[string, object, object]>([
  [
    'a building',
    { homeShield: { premium: 1200 }, homeContent: {} },
    { typeOfPolicy: 'Home Building', homeContent: null },
  ],
  [
    'contents',
    { homeShield: {}, homeContent: { premium: 300 } },
    { typeOfPolicy: 'Home Content', homeShield: null },
  ],
  [
    'both',
    { homeShield: { premium: 1200 }, homeContent: { premium: 300 } },
    { typeOfPolicy: 'Both', premium: 1500 },
  ],
])('recognises a saved quote for %s by its sections', (_, told, expected) => {
  // None of these products has a `typeOfPolicy`, so it is derived from the sections that aren't
  // empty. In the last case, the premium of 1500 also proves this, because 1200 and 300 are added
  // up only for "Both".
  const homeProduct = told as HomePremium['homeProduct'];
  expect(readPricedHomeProduct(homeProduct)).toMatchObject(expected);
});

it('uses the number of the quote for contents that have none of their own', () => {
  const outcome = read('Home Content', { homeContent: { premium: 300 } });
  const homeProduct = { typeOfPolicy: 'Home Content', homeContent: {} };
  const record = { homeProduct } as HomePolicyRecord;
  // The check narrows the type. After a refusal the record would stay unchanged, and the
  // expectation below would fail.
  if (outcome.ok) applyPrice(record, outcome.value);
  expect(record).toMatchObject({ quoteId: 'Q1', homeProduct: { homeContent: { premium: 300 } } });
});

it('keeps the policy dates if a new price omits them', () => {
  const days = { policyStartDate: '2026-12-23', policyEndDate: '2027-12-22' };
  const record = { homeProduct: { homeShield: { ...days, premium: 100 } } } as HomePolicyRecord;
  // The reply has no date fields at all, so the old dates remain when its section is spread over
  // them. The price of 100 is replaced by 200.
  const outcome = read('Home Building', { homeShield: { premium: 200 } });
  if (outcome.ok) applyPrice(record, outcome.value);
  expect(record.homeProduct.homeShield).toMatchObject({ ...days, premium: 200 });
});

it.each(['homeShield', 'homeContent'])('finds the policy dates if only %s has them', (section) => {
  // The computed key replaces one of the empty sections, so the period has to be found whichever
  // section holds it. The first item of the period is the start date.
  const told = { homeShield: {}, homeContent: {}, [section]: { policyStartDate: '23/12/2026' } };
  expect(getPolicyPeriod({ homeProduct: told as object as HomeProduct })[0]).toBe('23/12/2026');
});

const APPROVED = { message: 'Quote Approved,Proceed Buy Policy' };
/**
 * `SAVED` has its status code at the top of the reply and `NOTED` has it inside `SAVEDDETAILS`.
 * Both places count as saved.
 */
const SAVED = { statusCode: 'S-001', message: 'An underwriter has to see it' };
const NOTED = { SAVEDDETAILS: { StatusCode: 'S-001', Message: 'Saved' } };
/**
 * This becomes a signed form only together with a `referralStatus`. If `authData` is added as
 * well, it counts as a payment and needs the approval message again.
 */
const PROPOSAL = { sendLinktoCustomer: 'NO', sendProposerForm: 'Yes' };
const OFFLINE = { referralStatus: 'STP', sendLinktoCustomer: 'Yes', offline: 'Yes' };
// A saved status is enough only for the signed form and the reported payment. For the signed form,
// "S-001" in `SAVEDDETAILS` suffices even if the outer code is "E-1". A reported payment without
// any status code is refused.
it.each<[string, object, object, boolean]>([
  ['a proposal', PROPOSAL, APPROVED, true],
  ['a proposal', PROPOSAL, SAVED, false],
  ['a proposal', PROPOSAL, NOTED, false],
  ["a bank's proposal", {}, SAVED, false],
  ['a proposal with a link', { sendLinktoCustomer: 'YES' }, SAVED, false],
  ['a payment offline', OFFLINE, { ...APPROVED, SAVEDDETAILS: { StatusCode: 'S-0001' } }, true],
  ['a payment offline', OFFLINE, NOTED, false],
  ['a link', { sendLinktoCustomer: 'Yes' }, APPROVED, true],
  ['a link', { sendLinktoCustomer: 'Yes' }, SAVED, false],
  ['a link', { sendLinktoCustomer: 'Yes' }, { message: 'No agent' }, false],
  ['the signed form', { ...PROPOSAL, referralStatus: 'STP' }, NOTED, true],
  [
    'the signed form',
    { ...PROPOSAL, referralStatus: 'STP' },
    { ...NOTED, statusCode: 'E-1' },
    true,
  ],
  ['a payment', { ...PROPOSAL, referralStatus: 'Q', authData: {} }, SAVED, false],
  ['a payment', { ...PROPOSAL, referralStatus: 'Q', authData: {} }, APPROVED, true],
  ['the report of a payment', { ruvivoPayment: 'Yes' }, NOTED, true],
  [
    'the report of a payment',
    { ruvivoPayment: 'Yes' },
    { SAVEDDETAILS: { Message: 'The premium has changed' } },
    false,
  ],
])('after %s, sent as %j, reads %j as accepted: %s', (_, request, reply, ok) => {
  expect(readHomeProposalReply(reply, request as GProposal)).toMatchObject({ ok });
});

it.each<[object, string]>([
  [
    { sendLinktoCustomer: 'Yes' },
    'This was not sent because the insurer has no data for this quote',
  ],
  [{ sendMail: 'No' }, 'The insurer has no data for this quote'], // this request sends nothing to the customer
])('after the request %j, reports a quote that was not found: "%s"', (request, text) => {
  // There are no `SAVEDDETAILS`, so the outer status code decides. Any `sendMail` value in the
  // request selects the shorter text.
  const outcome = readHomeProposalReply({ statusCode: 'E-054' }, request as GProposal);
  expect(outcome).toMatchObject({ ok: false, messages: [text] });
});

it.each([
  [{ data: { isPaymentSuccess: 'true' } }, true],
  [{ data: { isPaymentSuccess: 'false' } }, false],
  [{}, false],
])('reads from the reply %j to a recorded payment whether it is paid: %s', (told, value) => {
  // The outcome is ok even if nothing is paid, because the payment was recorded. Whether it is
  // paid is only in `value`, which is false if the reply doesn't say.
  expect(readHomePayment({ statusCode: 'S-0005', ...told })).toEqual({ ok: true, value });
});
