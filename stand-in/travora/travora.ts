/**
 * Simulated back end for Travora, insurance for trips within India.
 *
 * - Trips that began before yesterday have no price and can't be paid online.
 * - The accident cover can be at most 5 times the yearly income, or 8 times for a cover over 50
 *   lakh. There is no limit for a cover below 6 lakh or if the income isn't known.
 * - A cheque or receipt can be up to 5 rupees lower than the premium.
 */
import { differenceInCalendarDays } from 'date-fns';
import { COVER_KEYS, COVERS, isCoverSelected } from '../../src/app/travel-insurance/travora/covers';
import { PlanName } from '../../src/app/travel-insurance/travora/plans';
import type { TravoraModel } from '../../src/app/travel-insurance/travora/travora.model';
import { Answer, Call, Refusal, refusing, Routes } from '../core';
import { writeDate } from '../dates';
import { paise } from '../quotes/money';
import { statusChange } from '../quotes/payments';
import { proposalCall } from '../quotes/proposals';
import { Price, Product, Quote } from '../quotes/quote';
import { search } from '../quotes/search';
import { flags, keepQuote, quoteOf, savedFlags, savedQuoteCall, statusOf } from '../quotes/store';
import { proposalReply, withoutPolicies } from '../quotes/travel';
import { usualRoutes } from '../quotes/usual-routes';
import { inTexts, withNulls } from '../quotes/writing';
import { checkComplete, checkNotBegun, checkRecord, datesOf } from './checks';

export { samples } from './samples';

const SERVICES = '/api/backend/travora/Services';
const ROOT = `${SERVICES}/Product/Travora`;
/** The price in rupees a day for each traveller, by plan. */
const DAY: Record<PlanName, number> = { A: 15, B: 25, C: 30, D: 45, E: 28 };
const GST = 0.18;

export const product: Product<TravoraModel> = {
  name: 'Travora',
  letters: 'TRV',
  about: { text: 'covers trips within India', word: 'travora' },
  consent: { at: `${SERVICES}/OTP`, names: ['TravoraPlan'] },
  tells: { writing: [inTexts, withNulls], counts: true },
  block: ({ authenticationDetails }) => authenticationDetails,
  price,
  checkComplete,
  customer: ({ proposerDetails }) => proposerDetails,
  pageModel: (quote) => ({
    ...quote.record,
    ...flags(quote),
    ...datesIn(quote),
    referralStatus: quote.referral,
    premiumDetails: { quoteDetails: amounts(quote) },
    quoteStatus: statusOf(quote),
    otpVerified: quote.otpVerified,
  }),
};

const refused = ({ code, message }: Refusal) => ({
  result: { statusCode: code || 'E-0505', message },
});

/**
 * Returns the reply to a refused price request, with an error message for each wrong field. Replies
 * to other refused requests have a single message.
 */
const unpriced = (refusal: Refusal) =>
  refusal.faults
    ? { result: { statusCode: 'E-0505', validationErrors: refusal.faults } }
    : refused(refusal);

/**
 * Calculates the price and saves the quote, or throws a `Refusal` if the trip began before
 * yesterday. Sample quotes are saved without this check, because some tests need a trip that has
 * begun.
 */
function priced(sent: TravoraModel, data: (quote: Quote<TravoraModel>) => object, check?: Check) {
  const record = withKnownCovers(sent);
  checkNotBegun(record);
  const quote = keepQuote(product, record, check);
  return {
    quoteId: quote.id,
    data: { ...data(quote), ...flags(quote), premiumDetails: { quoteDetails: amounts(quote) } },
    result: { statusCode: 'S-0001' },
  };
}
type Check = typeof checkComplete;

/**
 * Adds the saved quote's covers to a request that omits them. To remove a cover, the app sends 0.
 */
function withKnownCovers(sent: TravoraModel): TravoraModel {
  if (!sent.quoteId) return sent;
  const { record: known } = quoteOf(sent.quoteId, product);
  return { ...sent, product: { ...known.product, ...sent.product } };
}

export const routes: Routes = {
  ...usualRoutes(product, SERVICES, 'authenticationData'),

  [`POST ${ROOT}/calculatePremium`]: refusing(unpriced, ({ body }: Call<TravoraModel>) =>
    priced(body, datesIn),
  ),
  [`POST ${ROOT}/saveProposerAndTraveller`]: refusing(refused, ({ body }: Call<TravoraModel>) =>
    priced(body, tripOf, checkComplete),
  ),

  [`POST ${ROOT}/gProposalService`]: proposalCall(product, {
    block: ({ authenticationDetails }) => authenticationDetails,
    needs: ['isOTPVerified', 'referralStatus'],
    reply: proposalReply,
  }),

  [`POST ${SERVICES}/Travora/retrieveQuoteDetails`]: savedQuoteCall(product, savedQuote),

  [`POST ${ROOT}/getAgentPendingQuotes`]: ((call) =>
    withoutPolicies(
      search(product, 'authenticationData')(call as never) as object,
    )) satisfies Answer,
  [`POST ${SERVICES}/Admin/TRV/StatusChange`]: statusChange,
};

function price(record: TravoraModel): Price {
  checkRecord(record);
  const { start, end } = datesOf(record);
  const { product: trip, TravellerDetails: travellers } = record;
  const sums =
    (trip.personalAccidentSI ?? 0) / 25000 +
    (trip.hospitalCashSI ?? 0) / 10000 +
    (trip.repatriationMortalSI ?? 0) / 10000;
  const covers = COVER_KEYS.filter((key) => isCoverSelected(trip, key)).map(
    (key) => COVERS[key].sum / 100,
  );
  const days = differenceInCalendarDays(end, start) * DAY[trip.planType!];
  const each = days + sums + covers.reduce((all, one) => all + one, 0);
  return {
    startDate: start,
    expiryDate: end,
    due: paise(paise(each * travellers.length) * (1 + GST)),
    otherPrices: [],
    mayLack: 5,
    referral: 'STP',
  };
}

function amounts({ due, record }: Quote<TravoraModel>) {
  const gst = paise(due - due / (1 + GST));
  const half = paise(gst / 2);
  const taxes = { igst: 0, cgst: 0, sgst: 0, utgst: 0 };
  const { state } = record.proposerDetails;
  if (state === 'Maharashtra') Object.assign(taxes, { cgst: half, sgst: paise(gst - half) });
  else if (state === 'Chandigarh') Object.assign(taxes, { cgst: half, utgst: paise(gst - half) });
  else taxes.igst = gst;
  return { finalPremium: due, ...taxes };
}

function datesIn({ startDate, expiryDate }: Quote<TravoraModel>) {
  return { inceptionDate: writeDate(startDate), expirydate: writeDate(expiryDate) };
}

const withTime = (date: Date) => `${writeDate(date)} 00:00:00`;

function tripOf({ record, referral }: Quote<TravoraModel>) {
  const { travelstartdate, travelenddate } = record.product;
  return { product: { travelstartdate, travelenddate }, source: referral };
}

/**
 * Returns the saved quote. Selected covers have a sum insured, but no "Selected" flag. `status`
 * shows whether the premium is paid.
 */
function savedQuote(quote: Quote<TravoraModel>) {
  const { product: trip, proposerDetails, TravellerDetails } = quote.record;
  const { declarations, documentUpload, sendLinkToCustomer } = savedFlags(quote);
  const kept = Object.entries(trip).filter(([name]) => !name.endsWith('Selected'));
  return {
    quoteId: quote.id,
    TravellerDetails,
    proposerDetails,
    product: { ...Object.fromEntries(kept), source: quote.referral },
    quote: amounts(quote),
    inceptionDate: withTime(quote.startDate),
    expirydate: withTime(quote.expiryDate),
    ...{ declarations, documentUpload, sendLinkToCustomer },
    status: statusOf(quote),
    authenticationDetails: { agentId: quote.agentId },
  };
}
