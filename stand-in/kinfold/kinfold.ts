/**
 * Simulated back end for Kinfold, health insurance for a whole family on one policy.
 *
 * - If the customer's city is in zone 2, the policy is issued only after a proof of address was
 *   uploaded.
 * - The reply to `ProceedPremium` has the prices of all terms. If the customer is sent a link, it
 *   has only the price of the chosen term.
 * - For tests of expired links, customers' links to quotes for the city Shimla are always expired.
 * - An underwriter has to approve the proposal if an insured person has a grave illness, such as
 *   cancer.
 */
import { format } from 'date-fns';
import { toKinfoldRequest } from '../../src/app/health-insurance/kinfold/kinfold-request';
import type { KinfoldModel } from '../../src/app/health-insurance/kinfold/kinfold.model';
import { Answer, Refusal, refusing, Routes } from '../core';
import { fromTomorrow, writeDate } from '../dates';
import { stateOf, zoneOf } from '../places';
import { upload } from '../quotes/documents';
import { Term, TERMS } from '../quotes/health-rates';
import { statusChange } from '../quotes/payments';
import { isGrave } from '../quotes/people';
import { proposalCall } from '../quotes/proposals';
import { Price, Product, Quote } from '../quotes/quote';
import { findQuotes, Search, Signed } from '../quotes/search';
import {
  flags,
  isComplete,
  knownFlags,
  premiumFlags,
  priceCall,
  savedFlags,
  savedQuoteCall,
} from '../quotes/store';
import { usualRoutes } from '../quotes/usual-routes';
import { inTexts, spelled, withNulls } from '../quotes/writing';
import { authorise, blockOf } from '../users';
import { checkComplete, checkPeople, checkRecord, customerOf } from './checks';
import { priceOf } from './price';

export { samples } from './samples';

const SERVICES = '/api/backend/kinfold/Services';
const ROOT = `${SERVICES}/Product/Kinfold`;

/** The status in the reply to an uploaded document, except for proposal forms. */
const UPLOADED = 'Details Uploaded Successfully';

export const product: Product<KinfoldModel> = {
  name: 'Kinfold',
  letters: 'KNF',
  about: { text: 'covers a whole family on one policy', word: 'family' },
  consent: { at: `${SERVICES}/OTP`, names: ['Kinfold'] },
  tells: { writing: [inTexts, withNulls], uploaded: UPLOADED, documentsByName: true, counts: true },
  block: ({ auth }) => auth,
  price,
  checkComplete,
  customer: customerOf,
  needsAddressProof: (record) => zoneOf(stateOf(record.product.city) ?? '') === 'Zone 2',
  pageModel,
};

const inPremiumDetails = ({ message }: Refusal) => ({ PREMIUMDETAILS: { Result: { message } } });
const inSavedDetails = ({ message }: Refusal) => ({
  SAVEDDETAILS: { STATUS: { Message: message } },
});

export const routes: Routes = {
  ...usualRoutes(product, SERVICES, 'authenticationDetails'),
  'POST /api/backend-admin/kinfold/Services/Admin/Kinfold/StatusChange': ((call) => {
    const reply = statusChange(call) as { statusCode: string };
    return reply.statusCode === 'S-0005' ? reply : { ...reply, statusCode: 'E-0001' };
  }) satisfies Answer,

  [`POST ${ROOT}/DocumentUpload`]: ((call) => {
    const reply = upload(product)(call as never) as { status: string } | undefined;
    const isForm = (call.body as { fileType?: string }).fileType === 'Proposal Form';
    return isForm && reply?.status === UPLOADED ? { status: 'Form received' } : reply;
  }) satisfies Answer,

  [`POST ${ROOT}/CalculatePremium`]: priceCall(product, inPremiumDetails, (quote) => ({
    PREMIUMDETAILS: { DATA: { QUOTEDETAILS: TERMS.map((years) => lineOf(quote, years)) } },
    ...premiumFlags(quote),
  })),

  [`POST ${ROOT}/ProceedPremium`]: priceCall(
    product,
    inPremiumDetails,
    (quote) => ({
      PREMIUMDETAILS: {
        DATA:
          quote.record.sendLinkToCustomer === 'Yes'
            ? { QUOTEDETAIL: lineOf(quote), ...flags(quote), sendLinkToCustomer: undefined }
            : { QUOTEDETAILS: TERMS.map((years) => lineOf(quote, years)) },
      },
    }),
    () => {}, // checks nothing, but makes `priceCall` require a quote id
  ),

  [`POST ${ROOT}/SaveInsuredDetails`]: priceCall(
    product,
    inSavedDetails,
    () => ({ SAVEDDETAILS: { STATUS: { Message: 'Insured details Saved Successfully' } } }),
    checkPeople,
  ),

  [`POST ${ROOT}/SaveProposerDetails`]: priceCall(
    product,
    inSavedDetails,
    (quote) => ({
      SAVEDDETAILS: {
        STATUS: { Message: 'Propser Details Saved Successfully.' },
        ...flags(quote),
      },
    }),
    checkComplete,
  ),

  [`POST ${ROOT}/GProposal`]: proposalCall(product, {
    block: ({ authenticationDetails }) => authenticationDetails,
    needs: ['isOTPVerified', 'sendLinktoCustomer'],
    reply: (StatusCode, Message) => ({
      SAVEDDETAILS:
        StatusCode === 'S-001' ? { SAVEDDETAILS: { StatusCode, Message } } : { Message },
    }),
  }),

  [`POST ${ROOT}/getAgentPendingQuotes`]: refusing(
    ({ code, message }) => ({ QuoteDetailsForAgent: { statusCode: code, message } }),
    ({ body }: Signed<Search>) => ({
      AgentPendingQuotesResponse: findQuotes(product, authorise(body.authenticationDetails), body),
    }),
  ),

  [`POST ${ROOT}/RetreiveQuoteDeatils`]: savedQuoteCall(
    product,
    savedQuote,
    (record) => record.product.city,
  ),
};

function price(record: KinfoldModel): Price {
  // Sample quotes are saved in the format of the app's record, so they are first converted into
  // requests.
  checkRecord('insurerDetails' in record ? record : (toKinfoldRequest(record) as KinfoldModel));
  const prices = TERMS.map((years) => priceOf(record, years).FINALPREMIUM);
  const years = yearsOf(record);
  const illnesses = record.insuredDetails.flatMap((one) => one.additionalMedicalQuestions ?? []);
  return {
    ...fromTomorrow(years),
    due: prices[years - 1],
    otherPrices: prices,
    inInstalments: Number(record.product.installmentTerm) > 1,
    referral: illnesses.some(isGrave) ? 'Referred' : 'STP',
  };
}

function yearsOf({ product: { periodOfInsurance } }: KinfoldModel): Term {
  return Number(periodOfInsurance) as Term;
}

/** Returns the price of a term in the format of the replies, with amounts as texts. */
function lineOf({ id, record, startDate }: Quote<KinfoldModel>, years = yearsOf(record)) {
  const amounts = Object.entries(priceOf(record, years));
  return {
    QUOTE_ID: id,
    ...Object.fromEntries(amounts.map(([name, amount]) => [name, String(amount)])),
    POLICYSTARTDATE: format(startDate, 'dd-MM-yyyy HH:mm:ss'),
  };
}

function pageModel(quote: Quote<KinfoldModel>) {
  const terms = isComplete(quote) ? [yearsOf(quote.record)] : TERMS;
  return {
    ...quote.record,
    ...knownFlags(quote),
    otpVerified: quote.otpVerified,
    referralStatus: quote.referral,
    premiumQuoteDetails: terms.map((years) => ({
      QUOTE_ID: quote.id,
      ...priceOf(quote.record, years),
      POLICYSTARTDATE: writeDate(quote.startDate),
    })),
  };
}

/**
 * Returns the saved quote. It is split into several objects, and some fields have other names than
 * in requests. `proposalRequest` is empty until the proposer's address is known.
 */
function savedQuote(quote: Quote<KinfoldModel>) {
  const { contactDetails, generalDetails, insuredDetails, proposerInfo, ...record } = quote.record;
  const { isOfflinePaymentDone, offline, offlineConsent, quoteStatus, ...known } =
    savedFlags(quote);
  const { agentId, userName } = blockOf(quote.agentId);
  const { periodOfInsurance, isHospitalCashOpted } = record.product;
  return {
    quoteId: quote.id,
    quoteStatus,
    referalStatus: quote.referral,
    isOfflinePaymentDone,
    calcalulatePremium: {
      ...known,
      ...spelled({ offline, offlineConsent }, true, false),
      eKYCVerified: undefined, // left out, because saved quotes can lack it
      ifoundryHits: record.ifoundryHits,
      noOfMembers: insuredDetails.length,
      cKYCNumber: record.cKYCNumber,
      auth: { agentId, userName },
      agentdetails: { agentId: quote.agentId },
      product: {
        ...record.product,
        periodOfInsurance: Number(periodOfInsurance),
        isHospitalCashOpted: isHospitalCashOpted === 'Yes' ? 'Y' : 'N',
      },
    },
    proposalRequest: contactDetails.addressOne
      ? { contactDetails, generalDetails, proposerInfo }
      : {},
    insuredRequest: {
      insuredDetails: insuredDetails.map(({ insuredInformation, ...member }) => {
        const { height, relationshipWithProposer, ...one } = insuredInformation;
        const measures = height ? {} : { heightInFeet: 0, heightInInch: 0 };
        const insured = { ...one, ...measures, proposerRelationship: relationshipWithProposer };
        return { ...member, memberId: undefined, insuredInformation: insured };
      }),
    },
    quoteDetails: { ...lineOf(quote), QUOTE_ID: undefined, BASEPREMIUMWITHTPASTAX: undefined },
  };
}
