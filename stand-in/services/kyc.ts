/*
 * Simulates the KYC register and the page on which a customer proves their identity. A search
 * needs a token from generateKYCToken and settles the result at once from the PAN or the CKYC
 * number. The other way is a journey: generateLink stores it, the page shows it, and the posted
 * form records the result and sends the browser back. Both ways write `kycVerified` on the quote,
 * which getKycStatusResults reads. The first letters of a PAN select special cases, so testers can
 * bring them about at will.
 */
import { randomUUID } from 'node:crypto';
import { Call, need, Redirect, Refusal, Routes } from '../core';
import { stateOf } from '../places';
import { isPan, nameOf } from '../quotes/customer';
import { Quote } from '../quotes/quote';
import { quoteOf } from '../quotes/store';
import { facts, page } from './page';
import { returnAddress } from './payment-gateway';

const APP_KEY = 'Zorvmek';
/**
 * Fourteen digits and nothing else; any such number counts as found.
 */
const CKYC_NUMBER = /^\d{14}$/;

/** PANs that begin with these letters are unknown to the KYC register. */
const NOT_FOUND = 'NO';
/** The city in the KYC record, by the first letters of the PAN. */
const HOMES: Readonly<Record<string, string>> = {
  MV: 'Kochi', // the customer has moved to another zone
  MT: 'NAGPUR', // the customer has moved to another city
  OC: 'Ooruvile', // a city without a known state
  NT: '', // no city
};
const WITH_MIDDLE_NAME = 'MN'; // the KYC record has a middle name, even if the customer entered none

/**
 * Tokens that were handed out and not yet used.
 */
let tokens = new Set<string>();
/**
 * Checks that have begun and are not finished, by the id in their link.
 */
let journeys = new Map<string, { quoteId: string; returnURL: string }>();

interface KycSearch {
  appId: string;
  appKey: string;
  token: string;
  customerName: string;
  dob_doi: string;
  uniqueId: string;
  panNumber: string;
  ckycNo?: string;
}

interface LinkRequest {
  customerType: string;
  returnURL: string;
  dateOfBirth: string;
  panNumber: string;
  uniqueId: string;
}

export const KYC: Routes = {
  'POST /api/ekyc/generateKYCToken': ({ body }: Call<KycSearch & { dob: string }>) => {
    const allowed = body.appId === 'Ravodod' && body.appKey === APP_KEY;
    if (!allowed || !body.customerName || !body.dob) return { token: '' };
    const token = randomUUID();
    tokens.add(token);
    return { token };
  },

  'POST /api/ekyc/v1/searchDownloadKYCDetails': ({ body }: Call<KycSearch>) => {
    need(body, 'customerName', 'dob_doi', 'uniqueId');
    // `delete` tells whether the token was there and removes it in the same step, so a token
    // serves for one search and a second one with it is refused.
    if (!tokens.delete(body.token)) throw new Refusal('The token is not valid');
    const quote = quoteOf(body.uniqueId);
    // The PAN in the request goes before the one in the saved proposal.
    const pan = body.panNumber || quote.product.customer(quote.record).panNumber || '';
    const known = isPan(pan) && !pan.startsWith(NOT_FOUND);
    // Either proof is enough: a PAN starting with "NO" still passes if a 14-digit CKYC number
    // comes with it. A failed search stores false, not undefined, so the status route reports
    // 'Failure' and not 'Begun'.
    quote.kycVerified = known || CKYC_NUMBER.test(body.ckycNo ?? '');
    if (!quote.kycVerified) return { kycStatus: false };
    return { kycStatus: true, kycDetails: { ...kycRecord(quote, pan), panNumber: pan || null } };
  },

  'POST /api/ekyc/v1/generateLink': ({ body, origins }: Call<LinkRequest>) => {
    need(body, 'customerType', 'returnURL', 'dateOfBirth', 'uniqueId');
    const quote = quoteOf(body.uniqueId);
    quote.kycVerified = undefined; // the earlier result is no longer valid
    const journey = randomUUID();
    journeys.set(journey, { quoteId: quote.id, returnURL: returnAddress(body.returnURL, origins) });
    return { url: `${new URL(body.returnURL).origin}/api/ekyc/journey?id=${journey}` };
  },

  'POST /api/ekyc/v1/getKycStatusResults': ({ body }: Call<{ uniqueId: string }>) => {
    const quote = quoteOf(need(body, 'uniqueId').uniqueId);
    // Undefined and false differ here: no result yet, as opposed to a check that failed.
    if (quote.kycVerified === undefined) return { applicationStatus: 'Begun' };
    if (!quote.kycVerified) return { applicationStatus: 'Failure' };
    const { panNumber: pan = '' } = quote.product.customer(quote.record);
    return { applicationStatus: 'Success', ...kycRecord(quote, pan), pan: pan || null };
  },

  'GET /api/ekyc/journey': ({ query }) => {
    const journey = journeys.get(query['id'] ?? '');
    if (!journey) throw new Refusal('This KYC check is over');
    const quote = quoteOf(journey.quoteId);
    const customer = quote.product.customer(quote.record);
    const { dateOfBirth: born = '' } = customer;
    // The id is placed in the form as it stands. That relies on the lookup above, which lets
    // through only ids that generateLink created as UUIDs.
    return page(
      'KYC check',
      `${facts({ Quote: quote.id, Name: nameOf(customer), 'Birth date': born })}
      <form method="post">
        <input type="hidden" name="id" value="${query['id']}" />
        <button class="main" name="result" value="Verified">Verified</button>
        <button name="result" value="Not verified">Not verified</button>
      </form>`,
    );
  },

  'POST /api/ekyc/journey': ({ body }: Call<{ id: string; result: string }>) => {
    const journey = journeys.get(need(body, 'id', 'result').id);
    if (!journey) throw new Refusal('This KYC check is over');
    // Ends the journey, so sending the form twice is refused the second time.
    journeys.delete(body.id);
    // Any result other than 'Verified' counts as failed.
    quoteOf(journey.quoteId).kycVerified = body.result === 'Verified';
    return new Redirect(journey.returnURL);
  },
};

/**
 * Derives the register's entry from the customer's own data, so names agree with the proposal
 * unless the PAN asks for a difference.
 */
function kycRecord(quote: Quote, pan: string) {
  const customer = quote.product.customer(quote.record);
  // The first word is the first name and the rest are middle names: "Asha Rani" gives "Asha" and
  // "Rani". An empty name ends up as null below.
  const [firstName, ...middle] = (customer.firstName ?? '').split(' ');
  if (pan.startsWith(WITH_MIDDLE_NAME) && !middle.length) middle.push('Kumar');
  // `??` matters here: the entry for "NT" is an empty string, which must win over the customer's
  // city and become null in the reply. With `||` the customer's city would come back.
  const city = HOMES[pan.slice(0, 2)] ?? customer.city ?? '';
  return {
    address1: '27 Station Road',
    address2: 'Opposite the bank',
    address3: null,
    address4: null,
    city: city || null,
    state: stateOf(city) ?? null,
    ckycNo: '50012345678901',
    firstName: firstName || null,
    middleName: middle.join(' ') || null,
    lastName: customer.lastName,
  };
}

/**
 * Drops open tokens and journeys. Results already written on quotes stay.
 */
export function forgetKyc(): void {
  tokens = new Set();
  journeys = new Map();
}
