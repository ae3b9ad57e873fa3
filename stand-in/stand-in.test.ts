import assert from 'node:assert/strict';
import { after, test } from 'node:test';
import { server, url } from './server';

after(() => server.close());

const DEVAZU = '/api/backend/devazu/Services';
const GATEWAY = '/api/portal/web/pg';

/** Replies are read as the app reads them. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any
type Reply = any;

async function post(path: string, body: object): Promise<Reply> {
  const response = await fetch(url + path, { method: 'POST', body: JSON.stringify(body) });
  return response.json();
}

function submitForm(path: string, values: Record<string, string>): Promise<Response> {
  const body = new URLSearchParams(values);
  return fetch(url + path, { method: 'POST', body, redirect: 'manual' });
}

function sample(state: string, changes = {}): Promise<Reply> {
  return post('/api/_test/quote', { product: 'Devazu', state, changes });
}

const price = (record: object) => post(`${DEVAZU}/Product/Devazu/CalculatePremium`, record);

test('a price follows from what is sent, and its parts add up', async () => {
  const { record } = await sample('quoted');
  const first = (await price(record)).PREMIUMDETAILS;
  assert.deepEqual((await price(record)).PREMIUMDETAILS, first);
  for (const state of ['Maharashtra', 'Kerala', 'Chandigarh', 'Rajasthan']) {
    const proposerDetailsData = { ...record.proposerDetailsData, state };
    const quote = (await price({ ...record, proposerDetailsData })).PREMIUMDETAILS;
    const { CGST, SGST, IGST, UTGST, KERALA_FLOOD_CESS, ...one } = quote.TwoYearQuoteDetails;
    const taxes = CGST + SGST + IGST + UTGST + KERALA_FLOOD_CESS;
    const sum = one.basePremiumwithHospitalCashCover + taxes;
    assert.equal(one.finalPremium, Math.round(sum * 100) / 100);
  }
});

test('each step of a sale needs the steps before it', async () => {
  const { quoteId, record, auth } = await sample('proposer');
  const premium = record.premiumQuoteDetails[0].finalPremium;
  const mobileNo = record.proposerDetailsData.mobileNumber;
  const code = { mobileNo, product: 'Devazu', quoteId, requestType: 'string' };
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
  const handIn = async (changes = {}) => {
    const reply = await post(`${DEVAZU}/Product/Devazu/GProposal`, { ...proposal, ...changes });
    return reply.SAVEDDETAILS.StatusCode;
  };
  const validate = async (message: string) => {
    const reply = await post(`${DEVAZU}/OTP/Validate`, { ...code, message });
    return reply.OTPRESULT.STATUS.StatusCode;
  };
  const returnUrl = `${url}/health-insurance/devazu/thank-you`;
  const openGateway = async (changes = {}) => {
    const form = { quoteId, premium: String(premium), returnUrl, ...changes };
    return (await submitForm(`${GATEWAY}/paymentgateway`, form)).text();
  };

  assert.equal(await validate('123456'), 'E-0001', 'no code was sent');
  assert.equal(await handIn(), 'E-001', 'no consent');
  assert.match(await openGateway(), /not accepted/);

  await post(`${DEVAZU}/OTP/Generate`, { ...code, type: 'generateOtp' });
  assert.equal(await validate('000000'), 'E-0001', 'a wrong code');
  assert.equal(await validate('123456'), 'S-0001');
  assert.equal(await validate('123456'), 'E-0001', 'a used code');

  assert.equal(await handIn({ premium: premium - 100 }), 'E-001', 'an old price');
  assert.equal(await handIn({ authenticationData: { ...auth, apikey: 'x' } }), 'E-001');
  assert.equal(await handIn(), 'S-001');

  assert.match(await openGateway({ premium: '1' }), /has changed/);
  assert.match(await openGateway({ returnUrl: 'https://example.com/' }), /does not belong/);
  const transactionNo = /name="transactionNo" value="(\w+)"/.exec(await openGateway())![1];
  const paid = await submitForm(`${GATEWAY}/result`, { transactionNo, status: 'Success' });
  const address = new URL(paid.headers.get('location')!);
  assert.equal(address.origin + address.pathname, returnUrl);
  assert.deepEqual(Object.fromEntries(address.searchParams), {
    quoteId,
    transactionNo,
    status: 'Success',
    premium: String(premium),
  });
  assert.match(await openGateway(), /paid already/);
});

test('a new price needs a new consent, and a paid quote keeps its price', async () => {
  const { quoteId, record } = await sample('submitted');
  const dearer = { ...record.calculatePremiumData, sumInsured: '1500000' };
  await price({ ...record, calculatePremiumData: dearer });
  const retrieve = { quoteId, isSendlinkExpiry: false };
  const saved = await post(`${DEVAZU}/Product/Devazu/RetreiveQuoteDeatils`, retrieve);
  const form = { quoteId, premium: String(saved.quoteDetails.finalPremium), returnUrl: `${url}/` };
  const page = await submitForm(`${GATEWAY}/paymentgateway`, form);
  assert.match(await page.text(), /not accepted/);

  const paid = await sample('paid');
  const { PREMIUMDETAILS } = await price({ ...paid.record, calculatePremiumData: dearer });
  assert.equal(PREMIUMDETAILS.QuoteId, undefined);
});
