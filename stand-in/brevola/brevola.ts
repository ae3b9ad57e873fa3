/**
 * Simulated back end for Brevola, insurance that pays cash for each day in hospital.
 *
 * - For tests of expired links, a customer's link is always expired if the proposer lives in
 *   Shimla.
 * - If the PAN begins with "ZZ", the call centre's proposals are refused, as if another customer
 *   had this PAN.
 *
 * The consent service replies with the field `statusCode`, which other products call `StatusCode`.
 */
import { createFieldOmitter } from '../../src/app/common/backend/request-body';
import type { toBrevolaRequest } from '../../src/app/sarvik/brevola-request';
import type { BrevolaProposer, DevazuBrevola } from '../../src/app/sarvik/brevola.model';
import { Answer, Call, Refusal, refusing, Routes } from '../core';
import { ageOf, fromTomorrow, readDate, writeDate } from '../dates';
import { consentRoutes } from '../quotes/consent';
import {
  getDocument,
  getExpiryDate,
  listDocuments,
  printProposal,
  upload,
} from '../quotes/documents';
import { rateAt, taxesOn } from '../quotes/health-rates';
import { paise } from '../quotes/money';
import { bankPayment } from '../quotes/payments';
import { Proposal, proposalCall } from '../quotes/proposals';
import { Price, Product, Quote } from '../quotes/quote';
import { search } from '../quotes/search';
import { flags, priceCall, knownFlags, savedFlags, savedQuoteCall } from '../quotes/store';
import { inTexts } from '../quotes/writing';
import { checkComplete, checkProposal, checkRecord, checkSent } from './checks';
import { customerOf } from './customer';

export { samples } from './samples';

const SERVICES = '/api/backend/brevola/Services';
const ROOT = `${SERVICES}/Product/Brevola`;
/**
 * Prices, proposals and saved quotes use the path with `Brevola`, while searches and documents use
 * `brevola`. Keep each route's spelling as it is.
 */
const SMALL = `${SERVICES}/Product/brevola`;
/**
 * Factors for one person's whole price, the accident part included. Members of a family can have
 * different plans, so `amountsOf` applies them before it adds up the persons.
 */
const PLANS = { Silver: 1, Gold: 1.3, Platinum: 1.7 };
/**
 * Factors for the years of the policy. Two years cost 2 × 0.96 = 1.92 times the price of one year,
 * three years 3 × 0.92 = 2.76 times. `checkRecord` has its own list of allowed years, so change
 * both together.
 */
const TERMS: Record<number, number> = { 1: 1, 2: 1.92, 3: 2.76 };
const SAVED_FLAGS = [
  'sendLinkToCustomer',
  'declarations',
  'documentUpload',
  'isOfflinePaymentDone',
  'offlineConsent',
  'offline',
] as const;

/**
 * The shared handlers get everything particular to Brevola from this object. `price` checks the
 * record before it calculates, whereas `pageModel` calculates without checking.
 */
export const product: Product<DevazuBrevola> = {
  name: 'Brevola',
  letters: 'BRV',
  about: { text: 'pays cash for each day in hospital', word: 'cash' },
  consent: { at: `${SERVICES}/OTP`, names: ['Brevola'] },
  tells: { writing: [inTexts], counts: true },
  block: ({ authenticationData }) => authenticationData,
  price,
  checkComplete,
  customer: customerOf,
  pageModel,
};

/**
 * The message takes the place of the `statusCode` that an accepted price has in `result`.
 */
const refusedPrice = ({ message }: Refusal) => ({ result: { message } });
/** Returns the reply to a refused `saveProposer` request. It has no error message. */
const refusedProposer = () => ({ status: { statusCode: 'E-0003' } });

/**
 * Returns a handler that runs `check` on a request before `answer`. Sample quotes aren't checked,
 * because they lack some fields of requests.
 */
function checked(
  refused: (refusal: Refusal) => object,
  answer: Answer<DevazuBrevola>,
  check = checkSent,
) {
  // The check runs inside `refusing`, so a `Refusal` that it throws becomes a reply in the format
  // of `refused`.
  return refusing(refused, (call: Call<ReturnType<typeof toBrevolaRequest>>) => {
    check(call.body);
    return answer(call as unknown as Call<DevazuBrevola>);
  });
}

/**
 * Saving the proposer calculates the price again, so it goes through `priceCall`, too. It passes
 * two checks: `checkProposal` looks at the request as it was sent, `checkComplete` at the record.
 */
export const routes: Routes = {
  ...inSmallLetters(consentRoutes(product)),
  [`POST ${SMALL}/getAgentPendingQuotes`]: search(product, 'authenticationData'),
  [`POST ${SMALL}/SendMailPrintPolicy`]: printProposal('authenticationData'),
  [`POST ${SMALL}/getExpiryDate`]: getExpiryDate,
  [`POST ${SMALL}/DocumentUpload`]: upload(product),
  [`GET ${SMALL}/DocumentDetails`]: listDocuments(product),
  [`GET ${SMALL}/GetDocument`]: getDocument,
  [`POST ${ROOT}/RUVIVOPaymentService`]: bankPayment,

  [`POST ${ROOT}/calculatePremium`]: checked(
    refusedPrice,
    priceCall(product, refusedPrice, (quote) => ({
      quoteId: quote.id,
      data: {
        ...flags(quote),
        premiumDetails: { quoteDetails: amountsOf(quote.record) },
        ...datesOf(quote),
      },
      result: { statusCode: 'S-0001' },
    })),
  ),

  [`POST ${ROOT}/saveProposer`]: checked(
    refusedProposer,
    priceCall(
      product,
      refusedProposer,
      (quote) => ({ ...flags(quote), status: { statusCode: 'S-0003' } }),
      checkComplete,
    ),
    checkProposal,
  ),

  // The handler is built anew for each call, because `reply` needs this call's body to choose
  // between the two formats of `yesTo`.
  [`POST ${ROOT}/gProposalService`]: (call: Call<Proposal>) =>
    proposalCall(product, {
      block: ({ authenticationDetails }) => authenticationDetails,
      needs: ['isOTPVerified'],
      // Any code other than `S-001` returns just the message in `SAVEDDETAILS`, whether or not the
      // payment is at the bank.
      reply: (code, message) =>
        code === 'S-001' ? yesTo(call.body, code) : { SAVEDDETAILS: { Message: message } },
    })(call),

  [`POST ${ROOT}/retrieveQuote`]: savedQuoteCall(
    product,
    savedQuote,
    (record) => record.proposerDetails.city,
  ),
};

/**
 * Returns the reply to an accepted proposal. The format is different for payments at the bank
 * Ruvivo.
 */
function yesTo({ ruvivoPayment }: Proposal, code: string) {
  return ruvivoPayment ? { SAVEDDETAILS: { StatusCode: code } } : { data: { statusCode: code } };
}

/**
 * Wraps each consent handler so that its reply says `statusCode` instead of `StatusCode`. The
 * routes themselves stay the same.
 */
function inSmallLetters(consent: Routes): Routes {
  const answers = Object.entries(consent) as [string, Answer][];
  return Object.fromEntries(
    answers.map(([route, answer]) => [
      route,
      (call: Call) => {
        // The handler must return its reply directly. A promise has no `OTPRESULT`, so it would
        // pass through with the field's name unchanged.
        const reply = answer(call) as {
          OTPRESULT?: { STATUS: { StatusCode: string; Message?: string } } | null;
        };
        if (!reply.OTPRESULT) return reply;
        const { StatusCode: statusCode, Message } = reply.OTPRESULT.STATUS;
        // The reply is built from scratch, so a field that the consent service adds later is lost
        // unless it is copied here.
        return { OTPRESULT: { STATUS: { statusCode, Message } } };
      },
    ]),
  );
}

function price(record: DevazuBrevola): Price {
  // This has to come first: `amountsOf` takes for granted that birth dates can be read and that
  // the plan, the daily benefit and the years are known.
  checkRecord(record);
  return {
    ...fromTomorrow(record.periodOfInsurance),
    due: amountsOf(record).finalPremium,
    otherPrices: [],
    referral: 'STP',
  };
}

/**
 * Calculates the price from the record each time. Price replies, saved quotes and the page model
 * all call this, so they can't disagree about the same record.
 */
function amountsOf({ insuredDetails, periodOfInsurance, proposerDetails }: DevazuBrevola) {
  const each = insuredDetails.map((one) => {
    // This is the price for a daily benefit of 500. Whoever is older than 75 pays the rate for 75.
    const cash = rateAt(Math.min(ageOf(readDate(one.dateOfBirth)!), 75)) * 0.3;
    const accident = one.isPersonalAccidentOptd === 'Yes' ? 350 : 0;
    // The benefit multiplies only the cash part, the plan multiplies both. With a benefit of 1000,
    // the accident cover and the plan Gold, the price is (cash × 2 + 350) × 1.3, of which 350 ×
    // 1.3 = 455 is for the accident cover.
    return (cash * (one.dailyBenefit! / 500) + accident) * PLANS[one.planType];
  });
  // The years multiply the sum of all persons: two persons at 1000 each cost 2000 × 1.92 = 3840
  // for two years, before taxes.
  const grossPremium = paise(each.reduce((sum, one) => sum + one, 0) * TERMS[periodOfInsurance]);
  const {
    CGST: cgst,
    IGST: igst,
    SGST: sgst,
    UTGST: utgst,
  } = taxesOn(grossPremium, proposerDetails.state ?? '');
  const finalPremium = paise(grossPremium + cgst + igst + sgst + utgst);
  return { grossPremium, finalPremium, cgst, igst, sgst, utgst };
}

/**
 * The replies spread these fields, so their names are part of the format, including the small "d"
 * in `expirydate`. `pageModel` renames them.
 */
function datesOf({ expiryDate, startDate }: Quote<DevazuBrevola>) {
  return { inceptionDate: writeDate(startDate), expirydate: writeDate(expiryDate) };
}

/**
 * Removes `emailId`, the second field for the e-mail address in requests. The app's record has only
 * `email`.
 */
const asKept = createFieldOmitter<BrevolaProposer>('emailId');

/**
 * Returns the record with the flags, prices and dates added. Flags come after the record, so they
 * win if both have a field of the same name. The prices are nested as in the reply to
 * `calculatePremium`.
 */
function pageModel(quote: Quote<DevazuBrevola>) {
  const { expirydate, inceptionDate } = datesOf(quote);
  return {
    ...quote.record,
    proposerDetails: asKept(quote.record.proposerDetails),
    ...knownFlags(quote),
    otpVerified: quote.otpVerified,
    premiumResponse: { data: { premiumDetails: { quoteDetails: amountsOf(quote.record) } } },
    policyStartDate: inceptionDate,
    policyEndDate: expirydate,
  };
}

/**
 * Returns the saved quote. It lacks the proposer until the proposer's address is known or the
 * customer has a link.
 */
function savedQuote(quote: Quote<DevazuBrevola>) {
  const known = savedFlags(quote);
  // Flags with another value than "Yes" are left out of the reply instead of being sent as "No".
  const raised = SAVED_FLAGS.filter((flag) => known[flag] === 'Yes');
  const { insuredDetails, periodOfInsurance, proposerDetails } = quote.record;
  const { cgst, finalPremium, igst, sgst, utgst } = amountsOf(quote.record);
  // Taxes are sent as text, such as "90", but `finalPremium` stays a number.
  const taxes = Object.entries({ cgst, igst, sgst, utgst }).map(([tax, sum]) => [tax, `${sum}`]);
  // Fields set to `undefined` disappear when the reply is written as JSON. That is why
  // `checkComplete` has to accept proposers without a PIN code.
  return {
    ...Object.fromEntries(raised.map((flag) => [flag, 'Yes'])),
    insuredDetails,
    ...((quote.linkSent || proposerDetails.address1) && {
      proposerDetails: { ...proposerDetails, addressCheck: undefined, pinCode: undefined },
    }),
    periodOfInsurance: String(periodOfInsurance),
    quote: { finalPremium, ...Object.fromEntries(taxes), quoteId: quote.id },
    status: known.quoteStatus,
    eKYCVerified: known.eKYCVerified,
    usertype: usertypeOf(quote.agentId),
    agentDetails: { agentId: quote.agentId },
    authenticationData: { agentId: quote.agentId },
    ...datesOf(quote),
  };
}

/**
 * The order matters: an ID that starts with "MF" and also contains "RUVIVO" belongs to a
 * `ruvivoUser`. `checkComplete` tests for the same "MF" when it refuses a PAN.
 */
function usertypeOf(agentId: string): string | null {
  if (agentId.includes('RUVIVO')) return 'ruvivoUser';
  return agentId.startsWith('MF') ? 'CallCenterUser' : null;
}
