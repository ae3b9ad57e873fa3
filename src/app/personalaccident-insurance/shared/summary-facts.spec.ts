/*
 * Checks the texts of the summary and, above all, that the facts a customer has agreed to stay the
 * same when only their display changes.
 */
import { Product } from '../../common/product/product';
import { hashShownProposal } from '../../common/summary/shown-proposal';
import {
  AccidentPrice,
  AccidentRecord,
  newAccidentRecord,
  newInsuredPerson,
} from './accident.model';
import { describeSumsInsured, getCoverFacts, getStartDateNotInPast } from './summary-facts';

// Equal sums are merged, different ones are listed by person. If a sum is missing, the requested
// 500000 is shown instead.
it.each([
  [[500000, 500000], '₹5 lakh for each person'],
  [[500000, 125000], 'Arvind ₹5 lakh, Son ₹1.25 lakh'],
  [[500000, undefined], '₹5 lakh'], // the son's sum is unknown
  [[undefined], '₹5 lakh'],
])('describes the sums %j as "%s"', (sums, expectedText) => {
  const record = newAccidentRecord('Sampara');
  record.product.sumInsured = 500000;
  // The son has no first name, so the list has to fall back to his label, "Son".
  record.insuredDetails = sums.map((sumInsured, at) => ({
    ...newInsuredPerson(at ? 'Son' : 'Self'),
    firstName: at ? '' : 'Arvind',
    sumInsured,
  }));
  // The texts join amounts and names with non-breaking spaces. Replacing them lets the expected
  // texts use plain ones.
  expect(describeSumsInsured(record).replaceAll('\u00A0', ' ')).toBe(expectedText);
});

it('needs no new consent if a saved quote omits the previous insurer', () => {
  const product = { customer: () => ({}), premium: () => 9 } as unknown as Product<AccidentRecord>;
  const agreedFacts = (record: AccidentRecord) =>
    hashShownProposal(
      product,
      [{ heading: 'Cover', screen: '', facts: getCoverFacts(record) }],
      record,
    ).facts;
  const known = newAccidentRecord('Sampara');
  // The insurer's name is a fact marked "detail", so a record with it must give the same hash as
  // one without it.
  const switchedRecord = { ...known, existingInsurerData: [{ insurerName: 'Konkan General' }] };
  expect(agreedFacts(switchedRecord as AccidentRecord)).toBe(agreedFacts(known));
});

describe('on 24/12/2026', () => {
  // Months count from 0, so 11 is December.
  beforeEach(() => vi.useFakeTimers({ now: new Date(2026, 11, 24, 12) }));
  afterEach(() => vi.useRealTimers());

  it.each([
    ['24/12/2026', 'No', '24/12/2026'],
    ['23/12/2026', 'No', '24/12/2026'],
    ['23/12/2026', 'Yes', '23/12/2026'],
  ] as const)(
    'shows a policy that starts on %s (paid: %s) as starting on %s',
    (startDate, isPaymentDone, expectedStart) => {
      const record = { ...newAccidentRecord('Sampara'), isPaymentDone };
      record.price = { startDate, expiryDate: '22/12/2027' } as AccidentPrice;
      // The third entry exists only if the shown term differs from the agreed one.
      const [, text, mark] = getCoverFacts(record).find(([label]) => label === 'Policy term')!;
      expect(text).toBe(`${expectedStart} to 22/12/2027`);
      // This function doesn't look at the payment, so it returns today even for the paid policy of
      // 23/12/2026, whose term still shows the original date.
      expect(getStartDateNotInPast(record)).toBe('24/12/2026');
      // The consent of the day before stays valid.
      expect(mark ?? { agreed: text }).toEqual({ agreed: `${startDate} to 22/12/2027` });
    },
  );
});
