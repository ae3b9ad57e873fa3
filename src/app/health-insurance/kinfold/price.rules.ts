/*
 * Reads and updates the prices in a Kinfold record and offers the choices that affect them.
 * `applyPrice` stores a reply, and the other functions find the price of the chosen term by its
 * position in the list. The choices change only the product in the record; requesting a new price
 * is left to their caller.
 */
import { assignKnownFields } from '../../common/assign-to';
import { copyYesFlags } from '../../common/backend/quote-flags';
import { PricedChoice, Term } from '../../common/quote/priced-choice';
import { createTermOptions } from '../shared/price-choices';
import type { KinfoldPrice } from './kinfold-replies';
import type { KinfoldModel, KinfoldQuote } from './kinfold.model';

type PricedRecord = Pick<KinfoldModel, 'premiumQuoteDetails' | 'product'>;

/** If the record has only one price, it is the price of the chosen term. */
export function getChosenPrice({
  premiumQuoteDetails,
  product,
}: PricedRecord): KinfoldQuote | undefined {
  // Prices are in order of term: '2' reads index 1. With a single price, '3' finds nothing at
  // index 2 and falls back to index 0. An empty list gives undefined.
  return premiumQuoteDetails[Number(product.periodOfInsurance) - 1] ?? premiumQuoteDetails[0];
}

/**
 * Changes the record in place and replaces the whole price list, so no price of an earlier quote
 * remains.
 */
export function applyPrice(record: KinfoldModel, price: KinfoldPrice): void {
  record.quoteId = price.quoteId;
  record.premiumQuoteDetails = price.prices;
  copyYesFlags(record, price.flags);
  assignKnownFields(record, price.rejection);
}

/** Some terms aren't available for every family or with every cover. They have no price. */
export function isChosenTermUnavailable(record: PricedRecord): boolean {
  // A record without prices gives false: the term counts as unavailable only if its entry exists
  // but `FINALPREMIUM` is missing or 0.
  const price = getChosenPrice(record);
  return !!price && !price.FINALPREMIUM;
}

/** Returns the zone on which the price depends, such as "Zone 1", or '' if it is unknown. */
export function getZone({ premiumQuoteDetails: [quote] }: PricedRecord): string {
  // Keeps only the digits, so 'ZONE-2' becomes "Zone 2".
  return quote?.ZONE ? `Zone ${quote.ZONE.replace(/\D/g, '')}` : '';
}

export const TERM_CHOICE: PricedChoice<KinfoldModel, Term> = {
  options: (record) => {
    const { premiumQuoteDetails: priceDetails, product } = record;
    // Three entries mean one price for each term. With fewer, the position doesn't tell the term,
    // so only the chosen term shows a price.
    const hasAllPrices = priceDetails.length === 3;
    // Uses the first entry: 7300 gives 7300 / 365 = 20 a day. Without prices it is 0.
    const dailyPremium = Math.round((priceDetails[0]?.BASEPREMIUMWITHTPASTAX ?? 0) / 365);
    // NaN holds the place of a term without a price, so that later prices stay with their terms.
    // It becomes undefined below.
    const prices = hasAllPrices ? priceDetails.map((quote) => quote.FINALPREMIUM ?? NaN) : [];
    return createTermOptions(prices, product.installmentTerm > 1, dailyPremium).map((term) => {
      if (hasAllPrices) return { ...term, price: term.price || undefined };
      return term.years === product.periodOfInsurance
        ? { ...term, price: getChosenPrice(record)?.FINALPREMIUM }
        : { ...term, isPricedOnRequest: true };
    });
  },
  selection: ({ product }) => product.periodOfInsurance,
  choose: ({ product }, years) => {
    product.periodOfInsurance = years;
  },
};

export const PAYMENTS_PER_YEAR_CHOICE: PricedChoice<KinfoldModel> = {
  options: () => ['1', '2', '4', '12'],
  // A missing or 0 value is shown as one payment a year.
  selection: ({ product }) => String(product.installmentTerm || 1),
  choose: ({ product }, payments) => {
    product.installmentTerm = Number(payments);
  },
};

export function createSumInsuredChoice(
  sums: readonly number[],
): PricedChoice<KinfoldModel, number> {
  return {
    options: () => sums,
    selection: ({ product }) => product.sumInsured,
    choose: ({ product }, sum) => {
      product.sumInsured = sum;
    },
  };
}
