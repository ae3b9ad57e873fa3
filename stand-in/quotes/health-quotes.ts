import type { HealthPolicyRecord } from '../../src/app/health-insurance/shared/health.model';
import { lastDay, writeDate } from '../dates';
import { stateOf, zoneOf } from '../places';
import { blockOf } from '../users';
import { isOn, Term, TERMS } from './health-rates';
import { Customer, Quote } from './quote';
import { isComplete, knownFlags, savedFlags } from './store';

/**
 * Converts a health product's quotes into replies and into the app's record. `priceOf` returns
 * undefined for a term that isn't sold.
 */
export function healthQuotes<R extends HealthPolicyRecord>(
  priceOf: (record: R, years: Term) => object | undefined,
) {
  const termOf = ({ record, startDate }: Quote<R>, years = yearsOf(record)) => {
    const price = priceOf(record, years);
    return (
      price && {
        ...price,
        policyStartDate: writeDate(startDate),
        policyExpiryDate: writeDate(lastDay(startDate, years)),
      }
    );
  };

  const pageModel = (quote: Quote<R>) => ({
    ...quote.record,
    ...knownFlags(quote),
    ruvivoOffline: quote.ruvivoOffline,
    otpVerified: quote.otpVerified,
    referralStatus: quote.referral,
    calculatePremiumData: {
      ...quote.record.calculatePremiumData,
      policyStartDate: writeDate(quote.startDate),
      policyExpiryDate: writeDate(quote.expiryDate),
    },
    premiumQuoteDetails: (isComplete(quote) ? [yearsOf(quote.record)] : TERMS)
      .map((years) => termOf(quote, years))
      .filter((term) => !!term),
  });

  /**
   * Returns a saved quote, which has another format than the request. `flags` say how far the sale
   * has come.
   */
  const savedQuote = (quote: Quote<R>, flags: object = savedFlags(quote)) => {
    const { autoRenewal, ruvivoDetails, userType, ...record } = withoutTicks(quote.record);
    const { calculatePremiumData, insuredDetailsData, proposerDetailsData } = record;
    return {
      ...flags,
      ruvivoOffline: quote.ruvivoOffline === 'Yes' ? 'Yes' : undefined,
      ...{ autoRenewal, ruvivoDetails, userType },
      authenticationData: blockOf(quote.agentId),
      agentdetails: { agentId: quote.agentId },
      calculatePremiumData: {
        ...calculatePremiumData,
        version: undefined,
        installmentTerm: String(calculatePremiumData.installmentTerm).replace(/^1$/, '0'),
        policyStartDate: writeDate(quote.startDate),
        policyExpiryDate: undefined,
        policyEndDate: writeDate(quote.expiryDate),
      },
      insuredDetailsList: insuredDetailsData.map((one) => ({
        ...one,
        additionMedicalDetails: { additionMedicalQuestionInfo: one.additionMedicalDetails },
      })),
      proposerDetails: proposerDetailsData,
      quoteDetails: {
        ...pick(priceOf(quote.record, yearsOf(quote.record)), SAVED_PRICE),
        quoteId: quote.id,
        referralStatus: quote.referral,
      },
    };
  };

  return { termOf, pageModel, savedQuote };
}

/** Fields of the price in a saved quote. */
const SAVED_PRICE = [
  'finalPremium',
  'CGST',
  'SGST',
  'IGST',
  'UTGST',
  'KERALA_FLOOD_CESS',
  'vtuSumInsuredPremiums',
];

function pick(from: object = {}, names: readonly string[]): object {
  return Object.fromEntries(Object.entries(from).filter(([name]) => names.includes(name)));
}

/**
 * Omits the values of checkboxes (true or false), because saved quotes contain only the answers
 * "Yes" and "No".
 */
function withoutTicks<T>(record: T): T {
  const text = JSON.stringify(record, (_, value) =>
    typeof value === 'boolean' ? undefined : value,
  );
  return JSON.parse(text) as T;
}

export function yearsOf({ calculatePremiumData: data }: HealthPolicyRecord): Term {
  return Number(data.periodOfInsurance || 1) as Term;
}

/** Returns the proposer's state or, if it isn't known yet, that of the city chosen for the price. */
export function homeState({ calculatePremiumData, proposerDetailsData }: HealthPolicyRecord) {
  return proposerDetailsData.state || stateOf(calculatePremiumData.city ?? '') || '';
}

export function homeZone(record: HealthPolicyRecord) {
  return zoneOf(homeState(record));
}

/** Returns the proposer. Until the proposer is saved, the name is that of the first insured person. */
export function customerOf(record: HealthPolicyRecord): Customer {
  const { insuredDetailsData, proposerDetailsData: proposer } = record;
  const { firstName, lastName } = proposer.firstName ? proposer : insuredDetailsData[0];
  return { ...proposer, firstName, lastName };
}

/** Returns these two switches as "Y" or "N", as saved quotes have them. */
export function inLetters(data: { hospitalCashbenefitOpted: string; opttopupOpted: string }) {
  const letter = (value: string) => (isOn(value) ? 'Y' : 'N');
  return {
    hospitalCashbenefitOpted: letter(data.hospitalCashbenefitOpted),
    opttopupOpted: letter(data.opttopupOpted),
  };
}

/** Omits the flags that are "No", because the app takes a missing flag for "No". */
export function onlySet(flags: object): object {
  return Object.fromEntries(Object.entries(flags).filter(([, value]) => value !== 'No'));
}
