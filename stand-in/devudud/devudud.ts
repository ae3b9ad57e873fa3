/**
 * Simulated back end for Devudud, insurance for trips abroad.
 *
 * - A trip is refused if it began before yesterday or is over.
 * - Only the agent "YT960142" can search for quotes, and finds those of all agents.
 */
import { differenceInCalendarDays, startOfToday, subDays } from 'date-fns';
import type { DevududModel } from '../../src/app/travel-insurance/devudud/devudud.model';
import { findTrip } from '../../src/app/travel-insurance/devudud/trips';
import { Call, need, Refusal, refuse, refusing, Routes } from '../core';
import { ageOf, readDate } from '../dates';
import { paise } from '../quotes/money';
import { proposalCall } from '../quotes/proposals';
import { Price, Product, Quote } from '../quotes/quote';
import { findQuotes, Search } from '../quotes/search';
import { flags, keepQuote, savedQuoteCall, statusOf } from '../quotes/store';
import { proposalReply, withoutPolicies } from '../quotes/travel';
import { usualRoutes } from '../quotes/usual-routes';
import { inTexts, withoutGaps } from '../quotes/writing';
import { AuthenticationBlock, authorise } from '../users';

export { samples } from './samples';

const SERVICES = '/api/backend/devudud/Services';
const ROOT = `${SERVICES}/Product/Devudud`;
const SEARCHER = 'YT960142';

export const product: Product<DevududModel> = {
  name: 'Devudud',
  letters: 'DVD',
  about: { text: 'covers trips abroad', word: 'devudud' },
  consent: { at: `${SERVICES}/OTP`, names: ['ZORIVAZARIROZ'] },
  tells: { writing: [inTexts, withoutGaps], counts: true, documentsByName: true },
  // Most calls carry the agent's block as `authenticationDetails`; the proposal call below reads
  // `authenticationData` instead.
  block: ({ authenticationDetails }) => authenticationDetails,
  price,
  checkComplete,
  // Adds the customer's data under the field names that the shared code reads, since this record
  // spells them differently, such as `dateofBirth`.
  customer: ({ proposer }) => ({
    ...proposer,
    dateOfBirth: proposer.dateofBirth,
    emailId: proposer.email,
    address1: proposer.addressLine1,
  }),
  // The spread record comes first, so the flags and amounts of the quote win over fields of the
  // same name that the app sent.
  pageModel: (quote) => ({
    ...quote.record,
    ...flags(quote),
    premiumDetails: amounts(quote),
    quoteStatus: statusOf(quote),
    otpVerified: quote.otpVerified,
  }),
};

/**
 * A refusal without a code of its own, such as those of `checkDates`, gets the general one.
 */
const refused = ({ code, message }: Refusal) => ({ code: code || 'E-0505', message });

/**
 * Calculates the price and saves the quote, or throws a `Refusal` if the trip began before
 * yesterday or is over. Sample quotes are saved without this check, because some tests need a trip
 * that has begun.
 */
const keep = (record: DevududModel, check?: typeof checkComplete) => {
  // Runs before `keepQuote`, so a refused trip is never saved by this call.
  checkDates(record);
  return keepQuote(product, record, check);
};
/**
 * Both price routes share this handler. It passes no check for completeness, because names,
 * passports and nominees may still be missing at this stage.
 */
const priced = refusing(refused, ({ body }: Call<DevududModel>) => {
  const quote = keep(body);
  return { code: 'S-0001', data: { ...amounts(quote), ...flags(quote) } };
});

/**
 * The shared routes are spread first, so an entry below replaces a shared one with the same path.
 */
export const routes: Routes = {
  ...usualRoutes(product, SERVICES, 'authenticationDetails'),
  [`POST ${ROOT}/getQuote`]: priced,
  [`POST ${ROOT}/CalculatePremium`]: priced,
  [`POST ${ROOT}/SaveProposerAndInsured`]: refusing(refused, ({ body }: Call<DevududModel>) => {
    // Saves only a complete record. `checkComplete` goes along as the extra check, on top of the
    // price and date rules.
    keep(body, checkComplete);
    return { code: 'S-0005' };
  }),

  [`POST ${ROOT}/gProposalService`]: proposalCall(product, {
    block: ({ authenticationData }) => authenticationData,
    needs: ['isOTPVerified', 'referralStatus'],
    reply: proposalReply,
  }),

  /**
   * Replies with the record as the app sent it, including placeholders such as the name "Customer".
   */
  [`POST ${ROOT}/retreiveQuoteDetails`]: savedQuoteCall(product, (quote) => {
    const { travellerDetails, product: trip, proposer } = quote.record;
    return {
      quoteId: quote.id,
      travellerDetails,
      product: trip,
      proposer,
      data: amounts(quote),
      ...flags(quote),
      authenticationDetails: { agentId: quote.agentId },
    };
  }),

  [`POST ${ROOT}/getAgentPendingQuotes`]: refusing(
    ({ code, message }) => ({ QuoteDetailsForAgent: { statusCode: code, message } }),
    ({ body }: Call<Search & { authenticationDetails: AuthenticationBlock }>) => {
      // The agent is checked before the search runs, so another agent gets the refusal and no
      // quotes.
      refuse({ 'Only one agent may search': authorise(body.authenticationDetails) !== SEARCHER });
      return withoutPolicies(findQuotes(product, undefined, body));
    },
  ),
};

/**
 * Dates are compared by calendar day. On 10 May a trip that began on 9 May passes and one that
 * began on 8 May is refused, while a trip ending on 10 May isn't over yet. A missing date passes
 * here, and `price` refuses it.
 */
function checkDates({ product: trip }: DevududModel): void {
  const [start, end] = [readDate(trip.travelStartDate), readDate(trip.travelEndDate)];
  const today = startOfToday();
  refuse({
    'The trip has begun already': start && start < subDays(today, 1),
    'The trip is over': end && end < today,
  });
}

/**
 * Calculates the premium from the trip and the travellers. It doesn't compare the dates with
 * today, which is left to `checkDates`, so a trip that has begun can still be priced.
 */
function price(record: DevududModel): Price {
  need(record, 'product', 'proposer', 'travellerDetails', 'authenticationDetails');
  const { product: trip, proposer, travellerDetails: travellers } = record;
  const plan = findTrip(trip.planName);
  const sum = Number(trip.sumInsured);
  const [start, end] = [readDate(trip.travelStartDate), readDate(trip.travelEndDate)];
  const births = travellers.map((one) => readDate(one.dateofBirth));
  // An unknown plan gets a wide age range here. The conditions below are all evaluated before
  // `refuse` is called, so they have to cope with a missing plan for "Unknown trip" to be
  // reported.
  const { minAgeInYears = 0, maxAgeInYears = 200 } = plan?.ages ?? {};
  refuse({
    'Unknown trip': !plan,
    'This plan has no such sum': !plan?.plans[trip.planType]?.includes(sum),
    'The dates of the trip are wrong': !start || !end || end < start,
    'The countries are missing': !trip.countryGroup,
    'The number of travellers is wrong':
      travellers.length !== trip.noOfTraveller || travellers.length > (plan?.maxTravellers ?? 0),
    'A birth date is missing or does not fit the trip': births.some(
      (birth) => !birth || ageOf(birth) < minAgeInYears || ageOf(birth) > maxAgeInYears,
    ),
    'Names or contact are missing':
      !proposer.firstName || !proposer.mobileNumber || !proposer.email || !travellers[0].firstName,
  });
  // Both the first and the last day count: 1 May to 15 May is 15 days. The dates can't be missing
  // here, as the refusals above have ruled that out.
  const days = differenceInCalendarDays(end!, start!) + 1;
  const far = /Including/.test(trip.countryGroup) ? 1.5 : 1;
  const each = travellers.map((one, at) => {
    const age = ageOf(births[at]!);
    const ill = one.anyPreExistingDisease === 'Yes' ? 1.4 : 1;
    // For 15 days and a sum of 50000, the price is 200 + 270 + 100 = 570 for a healthy traveller
    // of 40. An existing disease makes it 798. Days after the 60th cost nothing more, and the
    // price doubles from the age of 61.
    return (200 + Math.min(days, 60) * 18 + sum / 500) * far * ill * (age > 60 ? 2 : 1);
  });
  // Three travellers at 570 give a premium of 1710. With GST of 307.80, 2017.80 is due.
  const premium = paise(each.reduce((all, one) => all + one, 0));
  return {
    startDate: start!,
    expiryDate: end!,
    due: paise(premium + gstOn(premium)),
    otherPrices: [premium],
    referral: 'STP',
  };
}

function gstOn(premium: number): number {
  return paise(premium * 0.18);
}

/**
 * Splits the price into the fields of the replies. It relies on `price` putting the premium
 * without tax first in `otherPrices`, and calculates the GST in the same way, so that premium and
 * taxes add up to the amount due.
 */
function amounts({ id, otherPrices: [premium], record }: Quote<DevududModel>) {
  const gst = gstOn(premium);
  const half = paise(gst / 2);
  // Within the home state the GST is split into two halves, elsewhere it is a single IGST. A
  // missing state counts as elsewhere.
  const isHome = record.proposer.state === 'Maharashtra';
  return {
    quoteId: id,
    premium,
    grossPremium: premium,
    igst: isHome ? 0 : gst,
    cgst: isHome ? half : 0,
    sgst: isHome ? paise(gst - half) : 0,
    utgst: 0,
  };
}

/**
 * Checks what a proposal needs beyond a price. The dates are checked again, so any caller of this
 * function gets that rule too.
 */
function checkComplete(record: DevududModel): void {
  checkDates(record);
  const { proposer, product: trip, travellerDetails } = record;
  for (const one of travellerDetails) {
    const who = one.firstName || 'a traveller';
    // The first incomplete traveller ends the check, and the message names that person.
    refuse({
      [`Passport, relation or gender is missing: ${who}`]:
        !one.firstName || !one.passportNo || !one.relationshipWithProposer || !one.gender,
      [`The nominee is missing: ${who}`]: !one.nominee?.firstName || !one.nominee.relationShip,
    });
  }
  const birth = readDate(proposer.dateofBirth);
  // The first traveller is taken as the student. On other plans `student.student` may be missing,
  // hence the empty default.
  const [student] = travellerDetails;
  const { sponsors, university } = student.student ?? {};
  // First name, last name and birth date must all match for the sponsor to count as the student.
  const isSame = (['firstName', 'lastName', 'dateofBirth'] as const).every(
    (field) => sponsors?.[field] === student[field],
  );
  // Only the plan "Student" requires a university and a sponsor. A sponsor entered as "Self" is
  // compared with the first traveller on every plan.
  refuse({
    'University or sponsor is missing':
      trip.planName === 'Student' && (!university?.name || !sponsors?.firstName),
    'The sponsor is not the student': sponsors?.relationshiptoInsured === 'Self' && !isSame,
    'The proposer must be 18 or older': !birth || ageOf(birth) < 18,
    "The proposer's address is incomplete":
      !proposer.addressLine1 || !proposer.city || !proposer.gender,
  });
}
