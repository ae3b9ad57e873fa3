/**
 * Devazu, health cover for families. What decides:
 *
 * - The proposer's state gives the zone, and with it the price. In zone 2 the policy waits for a
 *   proof of address.
 * - Eldest member over 75: no price, "E-0610".
 * - Body-mass index over 45: "Premium calculation failed", "E-001".
 * - An illness named cancer, heart, kidney or stroke: an underwriter has to look at the proposal.
 */
import type { DevazuPolicyModel } from '../../src/app/health-insurance/devazu/devazu.model';
import { Routes } from '../core';
import { fromTomorrow, lastDay, writeDate } from '../dates';
import { zoneOf } from '../places';
import { isOn, Term, TERMS } from '../quotes/health-rates';
import { healthRoutes } from '../quotes/health-routes';
import { isGrave } from '../quotes/people';
import { Price, Product, Quote } from '../quotes/quote';
import { isComplete, savedFlags } from '../quotes/store';
import { blockOf } from '../users';
import { checkComplete, checkRecord } from './checks';
import { homeState, priceOf, withTopUp } from './price';

export { samples } from './samples';

const SERVICES = '/api/backend/devazu/Services';

export const product: Product<DevazuPolicyModel> = {
  name: 'Devazu',
  letters: 'DVZ',
  about: { text: 'covers hospital stays of the whole family', word: 'health' },
  consent: { at: `${SERVICES}/OTP`, names: ['Devazu', 'DevazuTamrin'] },
  block: ({ authenticationData }) => authenticationData,
  price,
  checkComplete,
  customer: ({ proposerDetailsData: proposer, insuredDetailsData: [{ firstName, lastName }] }) =>
    proposer.firstName ? proposer : { ...proposer, firstName, lastName },
  needsAddressProof: (record) => zoneOf(homeState(record)) === 'Zone 2',
  pageModel,
};

export const routes: Routes = healthRoutes(product, SERVICES, {
  termOf,
  more: (quote) => ({
    referalReason: zoneOf(homeState(quote.record)),
    vtuQuoteId: topUpId(quote),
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

function yearsOf({ calculatePremiumData: { periodOfInsurance = '1' } }: DevazuPolicyModel): Term {
  return Number(periodOfInsurance) as Term;
}

/** The price of a term, the chosen one unless told, with its dates. */
function termOf({ record, startDate }: Quote<DevazuPolicyModel>, years = yearsOf(record)) {
  return {
    ...priceOf(record, years),
    policyStartDate: writeDate(startDate),
    policyExpiryDate: writeDate(lastDay(startDate, years)),
  };
}

function topUpId({ id, record }: Quote<DevazuPolicyModel>): string | undefined {
  return record.isVTUOpted === 'Yes' ? id.replace(product.letters, 'VTU') : undefined;
}

function pageModel(quote: Quote<DevazuPolicyModel>) {
  const terms = isComplete(quote) ? [yearsOf(quote.record)] : TERMS;
  return {
    ...quote.record,
    ...savedFlags(quote),
    otpVerified: quote.otpVerified,
    referralStatus: quote.referral,
    referalReason: zoneOf(homeState(quote.record)),
    calculatePremiumData: {
      ...quote.record.calculatePremiumData,
      policyStartDate: writeDate(quote.startDate),
      policyExpiryDate: writeDate(quote.expiryDate),
    },
    premiumQuoteDetails: terms
      .map((years) => termOf(quote, years))
      .map((term) => ({ ...term, finalPremium: withTopUp(term) })),
  };
}

/** A saved quote comes back in another form than it was sent. */
function savedQuote(quote: Quote<DevazuPolicyModel>) {
  const { insuredDetailsData, proposerDetailsData, ...record } = quote.record;
  const data = record.calculatePremiumData;
  const letter = (value: string) => (isOn(value) ? 'Y' : 'N');
  return {
    ...record,
    ...savedFlags(quote),
    vtuQuoteId: topUpId(quote),
    referralReason: zoneOf(homeState(quote.record)),
    authenticationData: blockOf(quote.agentId),
    agentdetails: { agentId: quote.agentId },
    calculatePremiumData: {
      ...data,
      hospitalCashbenefitOpted: letter(data.hospitalCashbenefitOpted),
      opttopupOpted: letter(data.opttopupOpted),
      installmentTerm: String(data.installmentTerm).replace(/^1$/, '0'),
      policyStartDate: writeDate(quote.startDate),
      policyEndDate: writeDate(quote.expiryDate),
    },
    insuredDetailsList: insuredDetailsData.map((one) => ({
      ...one,
      additionMedicalDetails: { additionMedicalQuestionInfo: one.additionMedicalDetails },
    })),
    proposerDetails: proposerDetailsData,
    quoteDetails: { ...termOf(quote), quoteId: quote.id, referralStatus: quote.referral },
  };
}
