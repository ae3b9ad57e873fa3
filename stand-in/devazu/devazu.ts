/**
 * Simulated back end for Devazu, health insurance for families.
 *
 * - The price depends on the zone of the proposer's state. In zone 2, the policy is issued only
 *   after a proof of address was uploaded.
 * - The top-up VarelTopUp can be added. It costs 10 % less for employees, and more if it covers
 *   existing diseases.
 * - Price requests are refused if the eldest insured person is over 75 (error "E-0610") or a
 *   body-mass index is over 45 ("E-001").
 * - An underwriter has to approve the proposal if an insured person has a grave illness, such as
 *   cancer.
 */
import type { DevazuPolicyModel } from '../../src/app/health-insurance/devazu/devazu.model';
import { Routes } from '../core';
import { fromTomorrow } from '../dates';
import {
  customerOf,
  healthQuotes,
  homeZone,
  inLetters,
  onlySet,
  yearsOf,
} from '../quotes/health-quotes';
import { TERMS } from '../quotes/health-rates';
import { healthRoutes } from '../quotes/health-routes';
import { isGrave } from '../quotes/people';
import { Price, Product, Quote } from '../quotes/quote';
import { savedFlags } from '../quotes/store';
import { checkProposal, checkRecord } from './checks';
import { priceOf, withTopUp } from './price';

export { samples } from './samples';

const SERVICES = '/api/backend/devazu/Services';

const quotes = healthQuotes(priceOf);

export const product: Product<DevazuPolicyModel> = {
  name: 'Devazu',
  letters: 'DVZ',
  about: { text: 'covers hospital stays of the whole family', word: 'health' },
  consent: { at: `${SERVICES}/OTP`, names: ['Devazu', 'DevazuTamrin'] },
  tells: {
    uploaded: 'Details Uploaded Successfully',
    documentsByName: true,
    counts: true,
    quoteDates: true,
  },
  block: ({ authenticationData }) => authenticationData,
  price,
  checkComplete: checkProposal,
  customer: customerOf,
  needsAddressProof: (record) => homeZone(record) === 'Zone 2',
  pageModel,
};

export const routes: Routes = healthRoutes(product, SERVICES, {
  termOf: quotes.termOf,
  more: (quote) => ({
    referalReason: homeZone(quote.record) || undefined,
    vtuQuoteId: newTopUpId(quote),
  }),
  savedQuote,
});

function price(record: DevazuPolicyModel): Price {
  checkRecord(record);
  const prices = TERMS.map((years) => priceOf(record, years));
  const years = yearsOf(record);
  const illnesses = record.insuredDetailsData.flatMap((one) => one.additionMedicalDetails ?? []);
  return {
    ...fromTomorrow(years),
    due: withTopUp(prices[years - 1]),
    otherPrices: [...prices.map(withTopUp), ...prices.map((term) => term.finalPremium)],
    inInstalments: prices[0].installmentTerm > 1,
    referral: illnesses.some(isGrave) ? 'Referred' : 'STP',
  };
}

let topUps = 0;

/** Creates a quote id for the top-up, a new one for each price request. */
function newTopUpId({ id, record }: Quote<DevazuPolicyModel>): string | undefined {
  if (record.isVTUOpted !== 'Yes') return undefined;
  record.vtuQuoteId = `${id.replace(product.letters, 'VTU')}-${++topUps}`;
  return record.vtuQuoteId;
}

function pageModel(quote: Quote<DevazuPolicyModel>) {
  const model = quotes.pageModel(quote);
  return {
    ...model,
    referalReason: homeZone(quote.record),
    premiumQuoteDetails: model.premiumQuoteDetails.map((term) => ({
      ...term,
      finalPremium: withTopUp(term),
    })),
  };
}

/**
 * Returns the saved quote, in another format than requests. If the quote has a top-up, `isVTUOpted`
 * is missing, so the app has to recognise the top-up by its price.
 */
function savedQuote(quote: Quote<DevazuPolicyModel>) {
  const { eKYCVerified, ...flags } = savedFlags(quote);
  const saved = quotes.savedQuote(quote, { ...onlySet(flags), eKYCVerified });
  const { noOfAdults, noOfChilds, noOfPersons } = quote.record.calculatePremiumData;
  const hasTopUp = quote.record.isVTUOpted === 'Yes';
  return {
    ...saved,
    isVTUOpted: hasTopUp ? undefined : 'No',
    vtuQuoteId: hasTopUp ? quote.record.vtuQuoteId : undefined,
    referralReason: homeZone(quote.record),
    calculatePremiumData: {
      ...saved.calculatePremiumData,
      ...inLetters(quote.record.calculatePremiumData),
      noOfPersons: String(noOfPersons),
      noOfAdults: String(noOfAdults),
      noOfChilds: String(noOfChilds),
    },
    insuredDetailsList: saved.insuredDetailsList.map((one) => ({
      ...one,
      heightInFeet: undefined,
      heightInInch: undefined,
      ...(!hasTopUp && { vtuMedicalQuestionOne: undefined, vtuMedicalQuestionTwo: undefined }),
    })),
  };
}
