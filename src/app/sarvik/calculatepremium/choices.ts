import { assignKnownFields } from '../../common/assign-to';
import { formatRupees } from '../../common/fields/money';
import { PricedChoice, Term } from '../../common/quote/priced-choice';
import { BrevolaPrice } from '../brevola-replies';
import { DevazuBrevola, getPremiumBeforeTaxes, getPriceDetails } from '../brevola.model';
import { applyBrevolaPrice } from '../brevola.rules';

type TermPrice = Pick<
  DevazuBrevola,
  'periodOfInsurance' | 'policyEndDate' | 'policyStartDate' | 'premiumResponse'
>;

/**
 * The choice of the policy term. The back end prices one term at a time. Known prices of other terms are cached until a
 * plan changes, so that the user can compare them.
 */
export class TermChoice implements PricedChoice<DevazuBrevola, Term> {
  private priceCache: { plans: string; prices: readonly TermPrice[] };

  constructor(record: DevazuBrevola) {
    this.priceCache = { plans: createPlansCacheKey(record), prices: [pickTermPrice(record)] };
  }

  options(record: DevazuBrevola): readonly Term[] {
    return [1, 2, 3].map((years) => {
      const isChosen = years === record.periodOfInsurance;
      const termPrice = isChosen ? record : this.getCachedTermPrice(record, years);
      return {
        years: String(years),
        price: termPrice && getPriceDetails(termPrice)?.finalPremium,
        isPricedOnRequest: !isChosen,
        note: termPrice ? describeDailyPrice(termPrice) : '',
      };
    });
  }

  selection({ periodOfInsurance }: DevazuBrevola): string {
    return String(periodOfInsurance);
  }

  choose(record: DevazuBrevola, years: string): void {
    record.periodOfInsurance = Number(years);
    assignKnownFields(record, this.getCachedTermPrice(record, Number(years)));
  }

  applyAndCachePrice(record: DevazuBrevola, price: BrevolaPrice): void {
    applyBrevolaPrice(record, price);
    const plansCacheKey = createPlansCacheKey(record);
    const cachedPrices = this.priceCache.plans === plansCacheKey ? this.priceCache.prices : [];
    this.priceCache = { plans: plansCacheKey, prices: [pickTermPrice(record), ...cachedPrices] };
  }

  /** Returns the last known price of the term, or undefined if a plan has changed since. */
  private getCachedTermPrice(record: DevazuBrevola, years: number): TermPrice | undefined {
    if (this.priceCache.plans !== createPlansCacheKey(record)) return undefined;
    return this.priceCache.prices.find((price) => price.periodOfInsurance === years);
  }
}

function createPlansCacheKey({ insuredDetails }: DevazuBrevola): string {
  return JSON.stringify(insuredDetails);
}

function pickTermPrice(record: DevazuBrevola): TermPrice {
  const { periodOfInsurance, policyEndDate, policyStartDate, premiumResponse } = record;
  return { periodOfInsurance, policyEndDate, policyStartDate, premiumResponse };
}

/** Returns for example "₹3 a day + tax". Saved quotes omit the price before taxes, so it is calculated. */
function describeDailyPrice(termPrice: TermPrice): string {
  const { grossPremium = getPremiumBeforeTaxes(termPrice) } = getPriceDetails(termPrice) ?? {};
  const dailyPremium = Math.round(grossPremium / (365 * termPrice.periodOfInsurance));
  return dailyPremium ? `${formatRupees(dailyPremium)} a day + tax` : '';
}
