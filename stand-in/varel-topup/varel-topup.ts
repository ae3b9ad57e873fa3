/**
 * VarelTopUp, which pays what is above a deductible. What decides:
 *
 * - A higher deductible is cheaper; employees of the insurer and its group pay a tenth less.
 * - Eldest member over 65: no price, "E-0505".
 * - "Yes" to the first two health questions by the same person: declined, "E-1111".
 * - Body-mass index over 45: "E-1111" in other words.
 * - Quotes of banks, told by their campaign, have limits of their own: see banks.ts.
 */
import type { VarelTopUpPolicyModel } from '../../src/app/health-insurance/varel-topup/varel-topup.model';
import { Call, need, refusing, Routes } from '../core';
import { ageOf, fromTomorrow, lastDay, readDate, writeDate } from '../dates';
import { stateOf } from '../places';
import { Term, TERMS, topUpPrice, withTaxes } from '../quotes/health-rates';
import { healthRoutes } from '../quotes/health-routes';
import { paise } from '../quotes/money';
import { isChild } from '../quotes/people';
import { proposalCall } from '../quotes/proposals';
import { Price, Product, Quote } from '../quotes/quote';
import { isComplete, quoteOf, savedFlags } from '../quotes/store';
import { blockOf } from '../users';
import { blockForProposal, isOfBank } from './banks';
import { checkAnswers, checkComplete, checkRecord } from './checks';

export { samples } from './samples';

const SERVICES = '/api/backend/vareltopup/Services';
const EXISTING_DISEASES = 1.35;
const STAFF = 0.9;
const WELLNESS_EACH = 410;

export const product: Product<VarelTopUpPolicyModel> = {
  name: 'VarelTopUp',
  letters: 'VTU',
  about: { text: 'pays large hospital bills above a deductible', word: 'top-up' },
  consent: { at: `${SERVICES}/OTP`, names: ['VarelTopUp', 'VTU', 'Health'] },
  block: ({ authenticationData }) => authenticationData,
  price,
  checkComplete,
  customer: ({ proposerDetailsData: proposer, insuredDetailsData: [{ firstName, lastName }] }) =>
    proposer.firstName ? proposer : { ...proposer, firstName, lastName },
  pageModel,
};

export const routes: Routes = {
  ...healthRoutes(product, SERVICES, { termOf, savedQuote }),
  [`POST ${SERVICES}/Product/VarelTopUp/GProposal`]: proposalCall(product, {
    block: blockForProposal,
    needs: ['emailId', 'isOTPVerified'],
    reply: (StatusCode, Message) => ({ SAVEDDETAILS: { StatusCode, Message } }),
  }),

  [`POST ${SERVICES}/Product/VarelTopUp/updateInsuredMedicalInfo`]: refusing(
    ({ code, message }) => ({ statusCode: code || 'E-0505', message }),
    ({ body }: Call<Pick<VarelTopUpPolicyModel, 'quoteId' | 'insuredDetailsData'>>) => {
      const { insuredDetailsData, quoteId } = need(body, 'quoteId', 'insuredDetailsData');
      const quote = quoteOf(quoteId, product);
      checkAnswers(insuredDetailsData);
      quote.record = { ...quote.record, insuredDetailsData };
      return { statusCode: 'S-1004', message: 'Successfully Updated Medical Question Details' };
    },
  ),
};

function price(record: VarelTopUpPolicyModel): Price {
  checkRecord(record);
  const prices = TERMS.map((years) => priceOf(record, years).finalPremium);
  const years = yearsOf(record);
  return { ...fromTomorrow(years), due: prices[years - 1], otherPrices: prices, referral: 'STP' };
}

function priceOf(record: VarelTopUpPolicyModel, years: Term) {
  const { calculatePremiumData: data, insuredDetailsData: members } = record;
  const age = ageOf(readDate(data.elderMemberDob)!);
  const children = members.filter(isChild).length;
  const others = 0.6 * (members.length - children - 1) + 0.2 * children;
  const family = 1 + others * (data.coverageType === 'Individual' ? 1.4 : 1);
  const wellness = members.filter((one) => one.isHealthNWellnessBenefitCoverageSelected === 'Yes');

  let price = topUpPrice(Number(data.sumInsured), age, years) * family;
  price *= (200000 / Number(data.deductibleAmount)) ** 0.4;
  if (data.optionalCoverPEDOpted === 'Yes') price *= EXISTING_DISEASES;
  if (data.isKVEmployee === 'Yes') price *= STAFF;
  const base = paise(price + WELLNESS_EACH * wellness.length * years);
  const state = record.proposerDetailsData.state || stateOf(data.city ?? '') || '';
  return {
    ...withTaxes(base, state),
    grossPremium: base,
    basePremiumwithHospitalCashCover: base,
    installmentTerm: 1,
  };
}

function yearsOf({ calculatePremiumData: data }: VarelTopUpPolicyModel): Term {
  return Number(data.periodOfInsurance || 1) as Term;
}

/** Banks sell one year only. */
function termOf({ record, startDate }: Quote<VarelTopUpPolicyModel>, years = yearsOf(record)) {
  if (isOfBank(record) && years > 1) return undefined!;
  return {
    ...priceOf(record, years),
    policyStartDate: writeDate(startDate),
    policyExpiryDate: writeDate(lastDay(startDate, years)),
  };
}

function pageModel(quote: Quote<VarelTopUpPolicyModel>) {
  const isSingle = isComplete(quote) || isOfBank(quote.record);
  const terms = isSingle ? [yearsOf(quote.record)] : TERMS;
  return {
    ...quote.record,
    ...savedFlags(quote),
    otpVerified: quote.otpVerified,
    referralStatus: quote.referral,
    calculatePremiumData: {
      ...quote.record.calculatePremiumData,
      policyStartDate: writeDate(quote.startDate),
      policyExpiryDate: writeDate(quote.expiryDate),
    },
    premiumQuoteDetails: terms.map((years) => termOf(quote, years)),
  };
}

/** A saved quote comes back in another form than it was sent. */
function savedQuote(quote: Quote<VarelTopUpPolicyModel>) {
  const { calculatePremiumData, insuredDetailsData, proposerDetailsData, ...record } = quote.record;
  return {
    ...record,
    ...savedFlags(quote),
    authenticationData: blockOf(quote.agentId),
    agentdetails: { agentId: quote.agentId },
    calcalulatePremium: {
      ...calculatePremiumData,
      sumInsured: Number(calculatePremiumData.sumInsured),
      deductibleAmount: Number(calculatePremiumData.deductibleAmount),
      installmentTerm: '0',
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
