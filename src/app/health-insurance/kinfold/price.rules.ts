import { assignTo } from '../../common/assign-to';
import { raiseFlags } from '../../common/backend/quote-flags';
import { PricedChoice, Term } from '../../common/quote/priced-choice';
import { termsAt } from '../shared/price-choices';
import type { KinfoldPrice } from './kinfold-replies';
import type { KinfoldModel, KinfoldQuote } from './kinfold.model';

type Quoted = Pick<KinfoldModel, 'premiumQuoteDetails' | 'product'>;

/** The line of the chosen term. When there is only one line, it is for that term. */
export function chosenQuote({ premiumQuoteDetails, product }: Quoted): KinfoldQuote | undefined {
  return premiumQuoteDetails[Number(product.periodOfInsurance) - 1] ?? premiumQuoteDetails[0];
}

export function takePrice(record: KinfoldModel, price: KinfoldPrice): void {
  record.quoteId = price.quoteId;
  record.premiumQuoteDetails = price.quotes;
  raiseFlags(record, price.flags);
  assignTo(record, price.rejection);
}

/** Not every term can be had by every family, nor with every cover. */
export function lacksPrice(record: Quoted): boolean {
  const quote = chosenQuote(record);
  return !!quote && !quote.FINALPREMIUM;
}

/** "Zone 1" or "Zone 2" */
export function zoneOf({ premiumQuoteDetails: [quote] }: Quoted): string {
  return quote?.ZONE ? `Zone ${quote.ZONE.replace(/\D/g, '')}` : '';
}

export const TERM: PricedChoice<KinfoldModel, Term> = {
  options: (record) => {
    const { premiumQuoteDetails: quotes, product } = record;
    const all = quotes.length === 3;
    const daily = Math.round((quotes[0]?.BASEPREMIUMWITHTPASTAX ?? 0) / 365);
    const prices = all ? quotes.map((quote) => quote.FINALPREMIUM ?? NaN) : [];
    return termsAt(prices, product.installmentTerm > 1, daily).map((term) => {
      if (all) return { ...term, price: term.price || undefined };
      return term.years === product.periodOfInsurance
        ? { ...term, price: chosenQuote(record)?.FINALPREMIUM }
        : { ...term, onRequest: true };
    });
  },
  of: ({ product }) => product.periodOfInsurance,
  choose: ({ product }, years) => {
    product.periodOfInsurance = years;
  },
};

export const PAYMENTS: PricedChoice<KinfoldModel> = {
  options: () => ['1', '2', '4', '12'],
  of: ({ product }) => String(product.installmentTerm || 1),
  choose: ({ product }, payments) => {
    product.installmentTerm = Number(payments);
  },
};

export function sumChoice(sums: readonly number[]): PricedChoice<KinfoldModel, number> {
  return {
    options: () => sums,
    of: ({ product }) => product.sumInsured,
    choose: ({ product }, sum) => {
      product.sumInsured = sum;
    },
  };
}
