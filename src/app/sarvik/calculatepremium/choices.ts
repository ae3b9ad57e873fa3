import { rupees } from '../../common/fields/money';
import { PricedChoice, Term } from '../../common/quote/priced-choice';
import { DevazuBrevola, quoteIn } from '../brevola.model';
import { BREVOLA } from '../brevola.product';

/** The back end tells the price of one term at a time. */
export const TERM: PricedChoice<DevazuBrevola, Term> = {
  options: (record) =>
    [1, 2, 3].map((years) =>
      years === record.periodOfInsurance
        ? { years: String(years), price: quoteIn(record)?.finalPremium, note: perDay(record) }
        : { years: String(years), onRequest: true, note: '' },
    ),
  of: ({ periodOfInsurance }) => String(periodOfInsurance),
  choose: (record, years) => {
    record.periodOfInsurance = Number(years);
  },
};

/** Saved quotes don't tell the price before taxes. */
function perDay(record: DevazuBrevola): string {
  const [cover] = BREVOLA.priceLines!(record);
  const { grossPremium = cover.amount } = quoteIn(record) ?? {};
  const daily = Math.round(grossPremium / (365 * record.periodOfInsurance));
  return daily ? `${rupees(daily)} a day + tax` : '';
}
