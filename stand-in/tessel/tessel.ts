/**
 * Simulated back end for Tessel, health insurance for families, also for people with asthma, high
 * blood pressure, high cholesterol or diabetes.
 *
 * - The price depends on the zone of the proposer's state. In zone 2, the policy is issued only
 *   after a proof of address was uploaded.
 * - A measurement, such as the blood pressure, raises the price by 5 % in its middle range and by
 *   10 % in its highest range.
 * - Employees of the insurer's group pay 10 % less, customers of the group 5 % less.
 * - Price requests are refused if the eldest insured person is over 65 (error "E-0610") or a
 *   body-mass index is over 45 ("E-1111").
 * - A premium above 50,000 rupees needs a PAN.
 * - Quotes have the campaign code "THP1" or, in the edition for groups, "GHP1". A search with
 *   "GHP1" finds both kinds, any other search only those with "THP1".
 */
import { getMedicalReadings } from '../../src/app/health-insurance/thp/readings';
import { ThpPolicyModel } from '../../src/app/health-insurance/thp/thp.model';
import { Call, Routes } from '../core';
import { ageOf, fromTomorrow, readDate } from '../dates';
import {
  customerOf,
  healthQuotes,
  homeState,
  homeZone,
  inLetters,
  yearsOf,
} from '../quotes/health-quotes';
import { isOn, netPremium, rateAt, Term, withTaxes, zoneFactor } from '../quotes/health-rates';
import { healthRoutes } from '../quotes/health-routes';
import { isChild } from '../quotes/people';
import { Price, Product, Quote } from '../quotes/quote';
import { Search, search } from '../quotes/search';
import { inTexts, withoutGaps } from '../quotes/writing';
import { checkComplete, checkRecord } from './checks';

export { samples } from './samples';

const SERVICES = '/api/backend/tessel/Services';
const PLANS: Record<string, number> = { Classic: 1.05, Supreme: 1.25, Elite: 1.6 };
/** The price of each cover in rupees a year. */
const COVERS = {
  hospitalCashbenefitOpted: 1150,
  internationalTreatmentOpted: 2240,
  opttopupOpted: 980,
  supremePlusCoverSelected: 1680,
  elitePlusCoverSelected: 2350,
  isAbcdCoverageSelected: 2100,
  hospitalPlusCoverage: 870,
  isHealthNWellnessBenefitCoverageSelected: 640,
};
/** Policy numbers that belong to customers of the insurer's group. */
const GROUP_POLICIES = ['KV204417', 'KV204418'];

const quotes = healthQuotes(priceOf);

export const product: Product<ThpPolicyModel> = {
  name: 'Tessel',
  letters: 'THP',
  about: {
    text: 'covers hospital stays of the family, also with diabetes or asthma',
    word: 'diabetes',
  },
  consent: { at: `${SERVICES}/OTP`, names: ['THP1', 'Devazu'] },
  tells: {
    writing: [withoutGaps, inTexts],
    uploaded: 'Details Uploaded Successfully',
    documentsByName: true,
    counts: true,
  },
  block: ({ authenticationData }) => authenticationData,
  price,
  checkComplete: (record) => checkComplete(record, priceOf(record, yearsOf(record)).finalPremium),
  customer: customerOf,
  needsAddressProof: (record) => homeZone(record) === 'Zone 2',
  pageModel,
};

export const routes: Routes = {
  ...healthRoutes(product, SERVICES, {
    termOf: quotes.termOf,
    more: ({ record }) => ({ referalReason: homeZone(record) || undefined }),
    savedQuote,
  }),
  [`POST ${SERVICES}/Product/Tessel/getAgentPendingQuotes`]: (call: Call<Search>) => {
    const body = { ...call.body, campaignCode: call.body.campaignCode === 'GHP1' ? '' : 'THP1' };
    return search(product, 'authenticationData')({ ...call, body } as never);
  },
  'POST /api/portal/DorventUATServices/getPolicyDetails': ({
    body,
  }: Call<{ policyNo: string }>) => ({
    newResDto: { status: GROUP_POLICIES.includes(body.policyNo) ? 'Success' : 'Failure' },
  }),
};

function price(record: ThpPolicyModel): Price {
  checkRecord(record);
  const years = yearsOf(record);
  return {
    ...fromTomorrow(years),
    due: priceOf(record, years).finalPremium,
    otherPrices: [],
    inInstalments: Number(record.calculatePremiumData.installmentTerm) > 1,
    referral: 'STP',
  };
}

function priceOf(record: ThpPolicyModel, years: Term) {
  const { calculatePremiumData: data, insuredDetailsData: members } = record;
  const state = homeState(record);
  const children = members.filter(isChild).length;
  const adults = members.length - children || 1; // an adult child can be insured alone
  const others = 0.6 * (adults - 1) + 0.2 * (members.length - adults);
  let year = rateAt(ageOf(readDate(data.elderMemberDob)!));
  year *= 1 + others * (data.coverageType === 'Individual' ? 1.4 : 1);
  year *= (Number(data.sumInsured) / 500000) ** 0.4 * PLANS[data.planType] * zoneFactor(state);
  for (const { answer, optionThree, optionTwo, value } of members.flatMap(getMedicalReadings)) {
    if (answer === 'Yes') year *= { [optionTwo]: 1.05, [optionThree]: 1.1 }[value] ?? 1;
  }
  if (isOn(data.isVoluntaryCoPaymentSelected)) year *= 1 - data.voluntaryCoPaymentPercentage / 100;
  for (const [cover, price] of Object.entries(COVERS)) {
    if (isOn(data[cover as keyof typeof COVERS])) year += price;
  }
  if (isOn(data.isKVEmployee)) year *= 0.9;
  if (isOn(data.isKVCustomer)) year *= 0.95;

  const instalments = Number(data.installmentTerm);
  const base = netPremium(year, years, instalments);
  return {
    ...withTaxes(base, state),
    KERALA_FLOOD_CESS: undefined, // included in the premium, but not listed
    grossPremium: base,
    installmentTerm: instalments,
  };
}

function pageModel(quote: Quote<ThpPolicyModel>) {
  return { ...quotes.pageModel(quote), referalReason: homeZone(quote.record) };
}

/**
 * Returns the saved quote. The health answers are in `MedicalQuestionAndAnswer`, not in
 * `medicalDetails`. The employee's details and the previous insurer are left out.
 */
function savedQuote(quote: Quote<ThpPolicyModel>) {
  const saved = quotes.savedQuote(quote);
  const { agentId, apikey, userName: agentName } = saved.authenticationData;
  const { mobileNumber, pinCode } = saved.proposerDetails;
  return {
    ...saved,
    authenticationData: { agentId, apikey },
    agentdetails: { agentId, agentName },
    proposerDetails: {
      ...saved.proposerDetails,
      mobileNumber: mobileNumber && Number(mobileNumber),
      pinCode: pinCode && Number(pinCode),
    },
    cKYCNumber: quote.record.cKYCNumber,
    referralReason: homeZone(quote.record),
    calculatePremiumData: {
      ...saved.calculatePremiumData,
      ...inLetters(quote.record.calculatePremiumData),
    },
    insuredDetailsList: saved.insuredDetailsList.map((one) => ({
      ...one,
      medicalDetails: undefined,
      isInsuredOptingForPortability: undefined,
    })),
  };
}
