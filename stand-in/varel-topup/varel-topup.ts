/**
 * Simulated back end for VarelTopUp, insurance that pays hospital costs above a deductible.
 *
 * - A higher deductible costs less. Employees of the insurer and its group pay 10 % less.
 * - Price requests are refused if the eldest insured person is over 65 (error "E-0505") or a
 *   body-mass index is over 45 ("E-1111").
 * - They are also refused with "E-1111" if one person answers both of the first two health
 *   questions with "Yes".
 * - Banks have their own campaigns and limits, see banks.ts.
 */
import type { VarelTopUpPolicyModel } from '../../src/app/health-insurance/varel-topup/varel-topup.model';
import type { BankInsured } from '../../src/app/health/health.model';
import { Call, need, refusing, Routes } from '../core';
import { ageOf, fromTomorrow, readDate, writeDate } from '../dates';
import { checkComplete, checkDetailsOfAll, checkMeasures } from '../quotes/health-checks';
import { customerOf, healthQuotes, homeState, yearsOf } from '../quotes/health-quotes';
import { Term, TERMS, topUpPrice, withTaxes } from '../quotes/health-rates';
import { healthRoutes } from '../quotes/health-routes';
import { paise } from '../quotes/money';
import { isChild } from '../quotes/people';
import { proposalCall } from '../quotes/proposals';
import { Price, Product, Quote } from '../quotes/quote';
import { quoteOf } from '../quotes/store';
import { withNulls } from '../quotes/writing';
import { blockForProposal, isOfBank, isOfTamrin } from './banks';
import { checkAnswers, checkRecord } from './checks';

export { samples } from './samples';

const SERVICES = '/api/backend/vareltopup/Services';
const EXISTING_DISEASES = 1.35;
const STAFF = 0.9;
const WELLNESS_EACH = 410;

/**
 * Converts quotes into replies. Banks sell policies only for one year, so their quotes have no
 * price for longer terms.
 */
const quotes = healthQuotes((record: VarelTopUpPolicyModel, years) =>
  isOfBank(record) && years > 1 ? undefined : priceOf(record, years),
);

export const product: Product<VarelTopUpPolicyModel> = {
  name: 'VarelTopUp',
  letters: 'VTU',
  about: { text: 'pays large hospital bills above a deductible', word: 'top-up' },
  consent: { at: `${SERVICES}/OTP`, names: ['VarelTopUp', 'VTU', 'Health'] },
  tells: {
    writing: [withNulls],
    declared: ({ paid }) =>
      paid ? 'Declarations are recorded' : 'Payment is pending with customer',
    documentsByName: true,
    counts: true,
  },
  block: ({ authenticationData }) => authenticationData,
  acceptsWithConsent: isOfTamrin,
  price,
  checkComplete: (record) => (isOfBank(record) ? checkDetailsOfAll : checkComplete)(record),
  customer: customerOf,
  pageModel: quotes.pageModel,
};

export const routes: Routes = {
  ...healthRoutes(product, SERVICES, {
    termOf: (quote, years) => {
      if (!isOfBank(quote.record)) return quotes.termOf(quote, years);
      const { OneYearQuoteDetails, QuoteDetails } = priceForBank(quote);
      if (!years) return QuoteDetails;
      return years === 1 ? OneYearQuoteDetails : undefined;
    },
    more: (quote) => (isOfBank(quote.record) ? priceForBank(quote) : {}),
    savedQuote,
  }),
  [`POST ${SERVICES}/Product/VarelTopUp/GProposal`]: proposalCall(product, {
    block: blockForProposal,
    needs: ['emailId', 'isOTPVerified'],
    reply: (StatusCode, Message) => ({
      SAVEDDETAILS: StatusCode === 'S-001' ? { StatusCode } : { StatusCode, Message },
    }),
  }),

  [`POST ${SERVICES}/Product/VarelTopUp/updateInsuredMedicalInfo`]: refusing(
    ({ code, message }) => ({ statusCode: code || 'E-0505', message }),
    ({ body }: Call<Pick<VarelTopUpPolicyModel, 'quoteId' | 'insuredDetailsData'>>) => {
      const { insuredDetailsData, quoteId } = need(body, 'quoteId', 'insuredDetailsData');
      const quote = quoteOf(quoteId, product);
      checkAnswers(insuredDetailsData);
      checkMeasures(insuredDetailsData);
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
  const adults = members.length - children || 1; // an adult child can be insured alone
  const others = 0.6 * (adults - 1) + 0.2 * (members.length - adults);
  const family = 1 + others * (data.coverageType === 'Individual' ? 1.4 : 1);
  const wellness = members.filter((one) => one.isHealthNWellnessBenefitCoverageSelected === 'Yes');

  let price = topUpPrice(Number(data.sumInsured), age, years) * family;
  price *= (200000 / Number(data.deductibleAmount)) ** 0.4;
  if (data.optionalCoverPEDOpted === 'Yes') price *= EXISTING_DISEASES;
  if (data.isKVEmployee === 'Yes') price *= STAFF;
  const base = paise(price + WELLNESS_EACH * wellness.length * years);
  const { KERALA_FLOOD_CESS: cess, finalPremium, ...taxes } = withTaxes(base, homeState(record));
  return {
    ...taxes,
    finalPremium: paise(finalPremium - cess), // top-ups have no flood cess
    grossPremium: base,
    basePremiumwithHospitalCashCover: base,
    installmentTerm: 1,
  };
}

/**
 * Returns the price in the format for banks. `QuoteDetails` has the amount to pay.
 * `OneYearQuoteDetails` has the dates, and a price that is wrong on purpose, so that tests notice
 * if the app uses it.
 */
function priceForBank({ expiryDate, record, startDate }: Quote<VarelTopUpPolicyModel>) {
  const price = dueFor(record);
  return {
    QuoteDetails: price,
    OneYearQuoteDetails: {
      finalPremium: price.finalPremium - 1000,
      policyStartDate: writeDate(startDate),
      policyExpiryDate: writeDate(expiryDate),
    },
  };
}

function dueFor(record: VarelTopUpPolicyModel) {
  const { finalPremium, CGST, SGST, IGST, UTGST } = priceOf(record, yearsOf(record));
  return { finalPremium, CGST, SGST, IGST, UTGST };
}

/**
 * Returns the saved quote. The chosen cover is in the misspelt field `calcalulatePremium`, without
 * the number of insured people.
 */
function savedQuote(quote: Quote<VarelTopUpPolicyModel>) {
  const { calculatePremiumData: asked, campaignCode, usertype } = quote.record;
  const { deductibleAmount, sumInsured } = asked;
  const { calculatePremiumData: data, ...saved } = quotes.savedQuote(quote);
  const amounts = Object.entries(dueFor(quote.record));
  const counts = { noOfPersons: undefined, noOfAdults: undefined, noOfChilds: undefined };
  const sums = { sumInsured: Number(sumInsured), deductibleAmount: Number(deductibleAmount) };
  return {
    ...saved,
    campaignCode,
    usertype,
    calcalulatePremium: { ...data, ...counts, ...sums, installmentTerm: '0' },
    insuredDetailsList: saved.insuredDetailsList.map((one) => ({ ...one, ...answersOf(one) })),
    quoteDetails: {
      quoteId: quote.id,
      referralStatus: quote.referral,
      ...Object.fromEntries(amounts.map(([name, amount]) => [name, String(amount)])),
    },
  };
}

/**
 * Returns a person's health answers as saved quotes have them: without duplicates, and without the
 * third answer that the bank Tamrin asks for.
 */
function answersOf({
  medicalDetails,
  MedicalQuestionAndAnswer: list,
}: Partial<Pick<BankInsured, 'medicalDetails' | 'MedicalQuestionAndAnswer'>>): object {
  if (list) {
    const listed = list.length === 3 ? list.slice(0, 2) : list;
    return { medicalDetails: undefined, MedicalQuestionAndAnswer: listed };
  }
  const firstTwo = { medicalQuestionOne: undefined, medicalQuestionTwo: undefined };
  const copies = { questionOneAnswer: undefined, questionTwoAnswer: undefined };
  return { medicalDetails: medicalDetails && { ...medicalDetails, ...firstTwo, ...copies } };
}
