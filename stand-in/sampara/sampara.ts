/**
 * Simulated back end for Sampara and the individual accident plan, which pay after accidents.
 *
 * - The price depends on the sum insured and the risk of each person's occupation. It is half as
 *   high for children.
 * - If the sum insured is over 1 crore, an underwriter has to approve the proposal.
 * - If the sum insured is over 25 lakh, a proof of income is needed. For agents of the group's
 *   finance company, the limit is 40 lakh.
 *
 * In replies to price requests, the insured people are called "SELF", "SPOUSE", "Child1" and so on,
 * and `periodOfInsurance` is always "1".
 */
import {
  BANK_CAMPAIGN_CODE,
  CalculatePremiumRequest,
} from '../../src/app/personalaccident-insurance/shared/plan.model';
import { Refusal, Routes } from '../core';
import { fromTomorrow } from '../dates';
import {
  accidentPrice,
  accidentProposal,
  accidentSearch,
  dates,
  premiumDetails,
  pricedModel,
  proposerCall,
} from '../quotes/accident';
import { paise } from '../quotes/money';
import { isChild } from '../quotes/people';
import { Price, Product, Quote } from '../quotes/quote';
import { savedFlags, savedQuoteCall } from '../quotes/store';
import { usualRoutes } from '../quotes/usual-routes';
import { inTexts, withNulls } from '../quotes/writing';
import { checkComplete, checkRecord, customerOf, RISKS } from './checks';

export { samples } from './samples';

/**
 * The trailing underscore leaves TypeScript's built-in `Record` reachable under its own name.
 */
type Record_ = CalculatePremiumRequest;

const SERVICES = '/api/backend/sampara/Services';
const ROOT = `${SERVICES}/Product/Sampara`;

export const product: Product<Record_> = {
  name: 'Sampara',
  letters: 'SPB',
  about: { text: 'pays after an accident', word: 'accident' },
  consent: { at: `${SERVICES}/OTP`, names: ['Sampara'] },
  tells: { writing: [inTexts, withNulls], documentsByName: true },
  // Sampara's page sends the sign-in block as `authenticationDetails`; the same name is passed to
  // `usualRoutes` below, so the two have to change together.
  block: ({ authenticationDetails }) => authenticationDetails,
  price,
  checkComplete,
  customer: customerOf,
  // Uses the same `answer` as the calculatePremium route, so a reopened page and a fresh price
  // request show figures worked out in one place.
  pageModel: (quote) => pricedModel(quote, answer(quote)),
};

/**
 * The usual routes are spread first, so a route below with the same key replaces the usual one.
 * Moving the spread to the end would reverse that.
 */
export const routes: Routes = {
  ...usualRoutes(product, SERVICES, 'authenticationDetails'),

  // Hands out the same table that `costOf` reads, so an occupation picked from this list has a
  // risk factor.
  [`POST ${ROOT}/MasterDataService/getOccupations`]: () => RISKS,

  [`POST ${ROOT}/calculatePremium`]: accidentPrice(product, answer),
  [`POST ${ROOT}/saveProposer`]: proposerCall(product),
  [`POST ${ROOT}/getAgentPendingQuotes`]: accidentSearch(product),

  [`POST ${ROOT}/gProposalService`]: accidentProposal(product, (quote, { sendLinktoCustomer }) => {
    // One document with exactly this `fileType` is enough, and its content is not looked at.
    const isProven = quote.documents.some(({ fileType }) => fileType === 'Incometax Proof');
    // The proof is demanded only when the proposal is handed in with 'NO'. Sending the customer a
    // link goes through without it, so the document can follow later.
    if (sendLinktoCustomer === 'NO' && needsProof(quote) && !isProven) {
      throw new Refusal('The proof of income is missing');
    }
  }),

  'POST /api/backend/sampara/retreiveQuoteDetails': savedQuoteCall(product, savedQuote),
};

/**
 * The limits themselves are still free of proof: 2500000 needs none, 2500001 does. With 3000000 an
 * agent whose id starts with "QG" needs no proof, while others do.
 */
function needsProof({ agentId, record }: Quote<Record_>): boolean {
  return Number(record.product.sumInsured) > (agentId.startsWith('QG') ? 4000000 : 2500000);
}

/**
 * Checks the record before anything is calculated, because `figures` relies on usable occupations
 * and sums.
 */
function price(record: Record_): Price {
  checkRecord(record);
  // A period that is empty, zero or not a number counts as 1, since `||` skips both 0 and NaN.
  // `due` includes the taxes. A sum insured of exactly 10000000 still gives 'STP'.
  return {
    ...fromTomorrow(Number(record.product.periodOfInsurance) || 1),
    due: figures(record).finalPremium,
    otherPrices: [],
    mayLack: 25,
    referral: Number(record.product.sumInsured) > 10000000 ? 'Referred' : 'STP',
  };
}

/**
 * Prices one person per 1000 of the sum insured. With a sum of 500000 and a risk of 2, an adult's
 * base is 500 * 2 = 1000 and the three extras are 200, 150 and 100; a child's are 500, 100, 75 and
 * 50. The extras are returned whether or not they were chosen; `figures` decides which of them
 * count.
 */
function costOf(person: Record_['insuredDetails'][0], { product: { sumInsured } }: Record_) {
  // An occupation without an entry in `RISKS` would make the risk NaN and spoil the sums built on
  // it.
  const risk = RISKS[person.occupation!] * (isChild(person) ? 0.5 : 1);
  const base = paise((Number(sumInsured) / 1000) * risk);
  return {
    baseCoverPremium: base,
    baseCoverPremiumAfterInstallmentLoading: base,
    TTDPremiumAfterInstallmentLoading: paise(base * 0.2),
    HEPremiumAfterInstallmentLoading: paise(base * 0.15),
    EGPremiumAfterInstallmentLoading: paise(base * 0.1),
  };
}

/**
 * Adds up the people's costs. The premiums of the three extras are reported even if they were not
 * chosen, so the app can show what each would cost, but only chosen ones enter `totalBasePremium`
 * and the tax.
 */
function figures(record: Record_) {
  const each = record.insuredDetails.map((person) => costOf(person, record));
  // Totals one field over the insured people; an empty list gives 0 because the reduction starts
  // there.
  const sum = (name: keyof (typeof each)[0]) =>
    paise(each.reduce((total, one) => total + one[name], 0));
  const premiumForTTD = sum('TTDPremiumAfterInstallmentLoading');
  const premiumForHE = sum('HEPremiumAfterInstallmentLoading');
  const premiumForEG = sum('EGPremiumAfterInstallmentLoading');
  const { educationGrantSelected, hospitalisationCoverSelected, ttdSelected } = record.product;
  // With a base of 1000 and only `ttdSelected` on 'Yes', whose premium is 200, the total is 1200.
  const totalBasePremium = paise(
    sum('baseCoverPremium') +
      (ttdSelected === 'Yes' ? premiumForTTD : 0) +
      (hospitalisationCoverSelected === 'Yes' ? premiumForHE : 0) +
      (educationGrantSelected === 'Yes' ? premiumForEG : 0),
  );
  // Each of the two taxes is 9%. The final premium adds this same half twice, so it agrees with
  // the `sgst` and `cgst` shown: 1200 gives 108 each and 1416 in all.
  const half = paise(totalBasePremium * 0.09);
  return {
    baseCoverPremium: sum('baseCoverPremium'),
    baseCoverPremiumAfterInstallmentLoading: sum('baseCoverPremium'),
    TTDPremiumAfterInstallmentLoading: premiumForTTD,
    HEPremiumAfterInstallmentLoading: premiumForHE,
    EGPremiumAfterInstallmentLoading: premiumForEG,
    ...{ premiumForTTD, premiumForHE, premiumForEG, totalBasePremium },
    ...{ sgst: half, cgst: half, igst: 0, utgst: 0 },
    finalPremium: paise(totalBasePremium + 2 * half),
  };
}

/**
 * A child is insured for a quarter of the sum: 125000 when the plan has 500000. `costOf` doesn't
 * use this figure; it halves the risk and works with the full sum.
 */
function sumOf(person: Record_['insuredDetails'][0], { product }: Record_): number {
  return Number(product.sumInsured) * (isChild(person) ? 0.25 : 1);
}

function answer(quote: Quote<Record_>) {
  const { record } = quote;
  // Starts again at 0 for every answer, so children are numbered by their place in the list: the
  // first becomes "Child1", the second "Child2". Reordering the list would change which child a
  // name stands for.
  let children = 0;
  return {
    quoteId: quote.id,
    data: {
      quoteId: quote.id,
      referalStatus: quote.referral,
      product: { ...record.product, periodOfInsurance: '1' },
      insuredDetails: record.insuredDetails.map((person) => ({
        relationshipWithProposer: isChild(person)
          ? `Child${++children}`
          : person.relationshipWithProposer.toUpperCase(),
        sumInsured: sumOf(person, record),
        premiumDetails: { quoteDetails: costOf(person, record) },
      })),
      premiumDetails: premiumDetails(quote, figures(record)),
    },
  };
}

/**
 * Returns the saved quote, including placeholders that the app has sent, such as the last name ".".
 * The campaign code, the bank's details and the proofs of income are left out. `status` shows
 * whether the premium is paid.
 */
function savedQuote(quote: Quote<Record_>) {
  const { autoRenewal, campaignCode, cKYCNumber, insuredDetails, product, proposerDetails } =
    quote.record;
  // `known` keeps the flags that aren't picked out here; three of them are used below.
  const { eKYCVerified, offline, offlineConsent, quoteStatus, ...known } = savedFlags(quote);
  // The choice of extras is stored once on the product, but this reply carries it on each insured
  // person, so it is taken out of `product` here.
  const { educationGrantSelected, hospitalisationCoverSelected, ttdSelected, ...sold } = product;
  const covers = { educationGrantSelected, hospitalisationCoverSelected, ttdSelected };
  // `sumInsured` comes after the person's own fields and so replaces any value there.
  // `deathCoverLimit` appears only for the bank's campaign, and `ekycverified` only once a KYC
  // check has had a result, as undefined means there is none yet.
  return {
    quoteId: quote.id,
    status: quoteStatus,
    authenticationDetails: { agentId: quote.agentId },
    product: sold,
    insuredDetails: insuredDetails.map((person) => ({
      ...{ ...person, uploadIncomeProof: undefined },
      ...covers,
      sumInsured: sumOf(person, quote.record),
      ...(campaignCode === BANK_CAMPAIGN_CODE && { deathCoverLimit: sumOf(person, quote.record) }),
    })),
    proposerDetails: { ...proposerDetails, aadharNumber: proposerDetails.aadharNumber || 0 },
    quotedata: { ...figures(quote.record), ...dates(quote) },
    autoRenewal,
    referralStatus: quote.referral,
    offline,
    offlineConsent,
    sendLinkToCustomer: known.sendLinkToCustomer,
    declarations: known.declarations,
    documentUpload: known.documentUpload,
    ...(quote.kycVerified !== undefined && { ekycverified: eKYCVerified }),
    ckycnumber: cKYCNumber,
  };
}
