import { assignTo } from '../../common/assign-to';
import { rupees } from '../../common/fields/money';
import { PricedChoice, Term } from '../../common/quote/priced-choice';
import { BrevolaPrice } from '../brevola-replies';
import { beforeTaxes, DevazuBrevola, quoteIn } from '../brevola.model';
import { takePrice } from '../brevola.rules';

type Offer = Pick<
  DevazuBrevola,
  'periodOfInsurance' | 'policyEndDate' | 'policyStartDate' | 'premiumResponse'
>;

/**
 * The back end prices one term at a time, and saves the quote for it. The prices that were seen
 * stand side by side until something else changes.
 */
export class TermChoice implements PricedChoice<DevazuBrevola, Term> {
  private seen: { plans: string; offers: readonly Offer[] };

  constructor(record: DevazuBrevola) {
    this.seen = { plans: plansIn(record), offers: [offerIn(record)] };
  }

  options(record: DevazuBrevola): readonly Term[] {
    return [1, 2, 3].map((years) => {
      const isChosen = years === record.periodOfInsurance;
      const offer = isChosen ? record : this.offerOf(record, years);
      return {
        years: String(years),
        price: offer && quoteIn(offer)?.finalPremium,
        onRequest: !isChosen,
        note: offer ? perDay(offer) : '',
      };
    });
  }

  of({ periodOfInsurance }: DevazuBrevola): string {
    return String(periodOfInsurance);
  }

  choose(record: DevazuBrevola, years: string): void {
    record.periodOfInsurance = Number(years);
    assignTo(record, this.offerOf(record, Number(years)));
  }

  take(record: DevazuBrevola, price: BrevolaPrice): void {
    takePrice(record, price);
    const plans = plansIn(record);
    const others = this.seen.plans === plans ? this.seen.offers : [];
    this.seen = { plans, offers: [offerIn(record), ...others] };
  }

  /** The newest one comes first. */
  private offerOf(record: DevazuBrevola, years: number): Offer | undefined {
    if (this.seen.plans !== plansIn(record)) return undefined;
    return this.seen.offers.find((one) => one.periodOfInsurance === years);
  }
}

/** All that a price on this screen rests on, besides the term. */
function plansIn({ insuredDetails }: DevazuBrevola): string {
  return JSON.stringify(insuredDetails);
}

function offerIn(record: DevazuBrevola): Offer {
  const { periodOfInsurance, policyEndDate, policyStartDate, premiumResponse } = record;
  return { periodOfInsurance, policyEndDate, policyStartDate, premiumResponse };
}

/** Saved quotes don't tell the price before taxes. */
function perDay(offer: Offer): string {
  const { grossPremium = beforeTaxes(offer) } = quoteIn(offer) ?? {};
  const daily = Math.round(grossPremium / (365 * offer.periodOfInsurance));
  return daily ? `${rupees(daily)} a day + tax` : '';
}
