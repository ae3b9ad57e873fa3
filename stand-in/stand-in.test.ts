/*
 * Tests the server over HTTP, from sample quotes to a finished payment. `sample` asks the server
 * for a quote that has reached a given state, and the tests then send that quote's record back,
 * changed or unchanged. Some also read the quote with `quoteOf`, which works because the server
 * runs in the same process and shares its store. The sale test is one long sequence: its steps
 * build on each other and can't be reordered.
 */
import { afterAll, expect, test } from 'vitest';
import { fillReplyGaps } from '../src/app/common/saved-quote/merge';
import * as products from './products';
import { keepQuote, quoteOf } from './quotes/store';
import { server, url } from './server';

// The server is shared by the tests here, so it may close only after the last one; left open, it
// would keep listening.
afterAll(() => server.close());

const DEVAZU = '/api/backend/devazu/Services';
const GATEWAY = '/api/portal/web/pg';

// eslint-disable-next-line @typescript-eslint/no-explicit-any
type Reply = any;

async function post(path: string, body: object): Promise<Reply> {
  const response = await fetch(url + path, { method: 'POST', body: JSON.stringify(body) });
  return response.json();
}

/**
 * Sends the values as a browser form does. With `manual`, the redirect itself is returned; if
 * `fetch` followed it, the `location` header would be lost.
 */
function submitForm(path: string, values: Record<string, string>): Promise<Response> {
  const body = new URLSearchParams(values);
  return fetch(url + path, { method: 'POST', body, redirect: 'manual' });
}

function sample(state: string, product = 'Devazu'): Promise<Reply> {
  return post('/api/_test/quote', { product, state });
}

const price = (record: object) => post(`${DEVAZU}/Product/Devazu/CalculatePremium`, record);

type Group = Record<string, unknown>;
/**
 * Returns the object itself and then the objects nested in it, at any depth: `{ a: { b: 1 } }`
 * gives two groups. Arrays count as groups too, and null is left out.
 */
const groupsIn = (part: unknown): Group[] =>
  part && typeof part === 'object' ? [part as Group, ...Object.values(part).flatMap(groupsIn)] : [];

test.each(Object.entries(products))(
  '%s: a new address is not completed with the old PIN code and state',
  async (name) => {
    const { record } = await sample('consented', name);
    const left = groupsIn(record).flatMap((group) => {
      // Matches 'pincode' or 'pin_code' anywhere in a name, but 'state' only at its end. A name
      // such as 'addressState' is therefore a place and not an address line.
      const isPlace = (one: string) => /pin_?code|state$/i.test(one);
      const lines = Object.keys(group).filter((one) => /city|address/i.test(one) && !isPlace(one));
      const moved = Object.fromEntries(lines.map((one) => [one, 'Elsewhere']));
      // Keeps the names of places that were filled in from the old group. Those without a value
      // there are skipped, as no old value could have come back.
      return Object.keys(fillReplyGaps(moved as Group, group)).filter(
        (one) => isPlace(one) && group[one],
      );
    });
    expect(left).toEqual([]);
  },
);

test.each(Object.entries(products))('%s saves its samples unchanged', async (name, { samples }) => {
  for (const state of [...Object.keys(samples.stages), 'consented', 'paid', 'paid offline']) {
    const { quoteId, record } = await sample(state, name);
    const quote = quoteOf(quoteId);
    // A copy from before the save; comparing `quote` with itself would prove nothing.
    const before = { ...quote };
    keepQuote(quote.product, record);
    // The record came back through JSON, so it is only required to be present, while the other
    // fields must be equal. `state` names the failing sample in the message.
    expect(quote, state).toEqual({ ...before, record: expect.anything() });
  }
});

test('the same request gets the same price, and premium and taxes add up', async () => {
  const { record } = await sample('quoted');
  const first = await price(record);
  expect(await price(record)).toEqual(first);
  for (const state of ['Maharashtra', 'Kerala', 'Chandigarh', 'Rajasthan']) {
    const proposerDetailsData = { ...record.proposerDetailsData, state };
    const { PREMIUMDETAILS } = await price({ ...record, proposerDetailsData });
    // Takes the taxes out by name and leaves the rest of the term in `term`. The five are added
    // together, so the check doesn't depend on which of them a state charges.
    const { CGST, SGST, IGST, UTGST, KERALA_FLOOD_CESS, ...term } =
      PREMIUMDETAILS.TwoYearQuoteDetails;
    const taxes = CGST + SGST + IGST + UTGST + KERALA_FLOOD_CESS;
    // Allows for rounding in floating-point sums: the difference must stay below 0.000005.
    expect(term.finalPremium).toBeCloseTo(term.basePremiumwithHospitalCashCover + taxes, 5);
  }
});

test('refuses each step of a sale until the steps before it are done', async () => {
  const { quoteId, record, auth } = await sample('proposer');
  const premium = record.premiumQuoteDetails[0].finalPremium;
  const returnUrl = `${url}/health-insurance/devazu/thank-you`;
  const consent = {
    mobileNo: record.proposerDetailsData.mobileNumber,
    product: 'Devazu',
    quoteId,
    requestType: 'string',
  };
  const proposal = {
    authenticationData: auth,
    quoteId,
    premium,
    emailId: 'arvind.mehta@example.com',
    referralStatus: 'STP',
    isOTPVerified: 'Not',
    sendLinktoCustomer: 'NO',
    sendProposerForm: 'Yes',
  };
  const check = async (message: string) => {
    const reply = await post(`${DEVAZU}/OTP/Validate`, { ...consent, message });
    return reply.OTPRESULT.STATUS.Message;
  };
  // A refusal has a `Message`, while an accepted proposal has only its status code, so one string
  // tells both cases apart.
  const handIn = async (changes = {}) => {
    const reply = await post(`${DEVAZU}/Product/Devazu/GProposal`, { ...proposal, ...changes });
    const { Message, StatusCode } = reply.SAVEDDETAILS;
    return Message ?? StatusCode;
  };
  const openGateway = async (changes = {}) => {
    const form = { quoteId, premium: String(premium), returnUrl, ...changes };
    return (await submitForm(`${GATEWAY}/paymentgateway`, form)).text();
  };

  // No code was sent yet, so even the right one is refused. The proposal and the payment are
  // refused as well, and the steps below rely on these attempts having changed nothing.
  expect(await check('123456')).toContain('ask for a new one');
  expect(await handIn()).toContain('not consented');
  expect(await openGateway()).toContain('not accepted');

  await post(`${DEVAZU}/OTP/Generate`, { ...consent, type: 'generateOtp' });
  // A wrong code doesn't use up the one that was sent: the right code still passes on the next
  // line, but only once.
  expect(await check('000000')).toBe('The code is not correct');
  expect(await check('123456')).toBeUndefined();
  expect(await check('123456')).toContain('ask for a new one');

  // These two attempts come after the consent, so that they fail for their own reason and not for
  // the missing consent.
  expect(await handIn({ premium: premium - 100 })).toContain('premium has changed');
  expect(await handIn({ authenticationData: { ...auth, apikey: 'x' } })).toContain('API key');
  expect(await handIn()).toBe('S-001');

  expect(await openGateway({ premium: '1' })).toContain('premium has changed');
  expect(await openGateway({ returnUrl: 'https://example.com/' })).toContain('does not belong');
  // Skips the whole match and takes the number from the hidden field. If the gateway shows a
  // refusal instead, `exec` returns null and the test stops here.
  const [, transactionNo] = /name="transactionNo" value="(\w+)"/.exec(await openGateway())!;
  const paid = await submitForm(`${GATEWAY}/result`, { transactionNo, status: 'Success' });
  // The order of the parameters is that of the object passed to `withResult` in the gateway.
  expect(paid.headers.get('location')).toBe(
    `${returnUrl}?quoteId=${quoteId}&transactionNo=${transactionNo}&status=Success&premium=${premium}`,
  );
  expect(await openGateway()).toContain('paid already');
});

test('a new price needs a new consent, and a paid quote keeps its price', async () => {
  // Asks for a new price with a sum insured of 1500000, and leaves the rest of the sample as it
  // was, including its quote id.
  const dearer = async (state: string) => {
    const { record } = await sample(state);
    const calculatePremiumData = { ...record.calculatePremiumData, sumInsured: '1500000' };
    return (await price({ ...record, calculatePremiumData })).PREMIUMDETAILS;
  };

  // The sample was submitted already, so the 'not accepted' below shows that the new price has
  // undone the acceptance. The gateway checks this before it compares the premium.
  const { QuoteId, OneYearQuoteDetails } = await dearer('submitted');
  const form = { quoteId: QuoteId, premium: OneYearQuoteDetails.finalPremium, returnUrl: url };
  const page = await submitForm(`${GATEWAY}/paymentgateway`, form);
  expect(await page.text()).toContain('not accepted');

  expect((await dearer('paid')).Result.message).toContain('can no longer change');
});

test('refuses requests without a known agent or for a quote of another product', async () => {
  const { quoteId, record } = await sample('link sent', 'Hemavara');
  const HEMAVARA = '/api/backend/hemavara/Services';
  // The changes replace whole top-level fields, so `auth: {}` leaves nothing of the sample's
  // sign-in data.
  const priced = (changes: object) =>
    post(`${HEMAVARA}/Product/Hemavara/CalculatePremium`, { ...record, ...changes });
  const fieldErrors = [{ message: 'Unknown agent or API key' }];
  expect(await priced({ auth: {} })).toMatchObject({ fieldErrors });
  expect(await priced({})).toMatchObject({ code: 'S-0001' });
  // The empty quote id makes this a new quote. It has to belong to the agent of the sample's
  // `auth`, although the request names 'RORO'.
  const { quoteId: ofOwnAgent } = (
    await priced({ quoteId: '', auth: { ...record.auth, agentId: 'RORO' } })
  ).data;
  expect(quoteOf(ofOwnAgent).agentId).toBe(record.auth.agentId);

  const { mobileNumber: mobileNo } = record.proposer;
  const consent = { mobileNo, quoteId, requestType: 'string', type: 'verify', product: 'Hemavara' };
  // Sends the same consent to either product's service; undefined means that there was no refusal.
  // Only the address differs, so the second reply shows that a service turns away another
  // product's quote.
  const asked = async (services: string) =>
    (await post(`${services}/OTP/Generate`, consent)).OTPRESULT?.STATUS.Message;
  expect(await asked(HEMAVARA)).toBeUndefined();
  expect(await asked(DEVAZU)).toBe('Unknown product Hemavara');
});
