import type { HealthPolicyRecord } from '../../src/app/health-insurance/shared/health.model';
import { lastDay, writeDate } from '../dates';
import { stateOf, zoneOf } from '../places';
import { blockOf } from '../users';
import { isOn, Term, TERMS } from './health-rates';
import { Customer, Quote } from './quote';
import { isComplete, knownFlags, savedFlags } from './store';

/**
 * Returns functions that convert a quote into parts of replies, or into the record that the app
 * stores. `priceOf` returns undefined for terms that the product doesn't offer.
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

  /** Returns the reply to a request for a saved quote. `flags` show the progress of the sale. */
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

/** Removes the values of checkboxes (true or false), because saved quotes don't contain them. */
function withoutTicks<T>(record: T): T {
  const text = JSON.stringify(record, (_, value) =>
    typeof value === 'boolean' ? undefined : value,
  );
  return JSON.parse(text) as T;
}

export function yearsOf({ calculatePremiumData: data }: HealthPolicyRecord): Term {
  return Number(data.periodOfInsurance || 1) as Term;
}

/**
 * Returns the state in the proposer's address. Until the address is known, this is the state of the
 * city for which the price was requested.
 */
export function homeState({ calculatePremiumData, proposerDetailsData }: HealthPolicyRecord) {
  return proposerDetailsData.state || stateOf(calculatePremiumData.city ?? '') || '';
}

export function homeZone(record: HealthPolicyRecord) {
  return zoneOf(homeState(record));
}

/**
 * Returns the proposer. Until the proposer's name is known, the name is that of the first insured
 * person.
 */
export function customerOf(record: HealthPolicyRecord): Customer {
  const { insuredDetailsData, proposerDetailsData: proposer } = record;
  const { firstName, lastName } = proposer.firstName ? proposer : insuredDetailsData[0];
  return { ...proposer, firstName, lastName };
}

/** Converts the answers about hospital cash and the top-up into "Y" or "N", as in saved quotes. */
export function inLetters(data: { hospitalCashbenefitOpted: string; opttopupOpted: string }) {
  const letter = (value: string) => (isOn(value) ? 'Y' : 'N');
  return {
    hospitalCashbenefitOpted: letter(data.hospitalCashbenefitOpted),
    opttopupOpted: letter(data.opttopupOpted),
  };
}

/** Removes the flags that are "No". The app reads a missing flag as "No". */
export function onlySet(flags: object): object {
  return Object.fromEntries(Object.entries(flags).filter(([, value]) => value !== 'No'));
}
