import { Product } from '../../common/product/product';
import { toShownProposal } from '../../common/summary/shown-proposal';
import { AccidentPrice, AccidentRecord, newAccidentRecord, newPerson } from './accident.model';
import { coverFacts, policyStartDate, sumsInsuredText } from './summary-facts';

it.each([
  [[500000, 500000], '₹5 lakh for each person'],
  [[500000, 125000], 'Arvind ₹5 lakh, Son ₹1.25 lakh'],
  [[500000, undefined], '₹5 lakh'], // nobody knows what the son gets
  [[undefined], '₹5 lakh'],
])('says for %j: %s', (sums, words) => {
  const record = newAccidentRecord('Sampara');
  record.product.sumInsured = 500000;
  record.insuredDetails = sums.map((sumInsured, at) => ({
    ...newPerson(at ? 'Son' : 'Self'),
    firstName: at ? '' : 'Arvind',
    sumInsured,
  }));
  expect(sumsInsuredText(record).replaceAll('\u00A0', ' ')).toBe(words);
});

it('needs no new consent where a saved quote keeps the last insurer to itself', () => {
  const product = { customer: () => ({}), premium: () => 9 } as unknown as Product<AccidentRecord>;
  const agreedTo = (record: AccidentRecord) =>
    toShownProposal(product, [{ heading: 'Cover', screen: '', facts: coverFacts(record) }], record)
      .facts;
  const known = newAccidentRecord('Sampara');
  const moved = { ...known, existingInsurerData: [{ insurerName: 'Konkan General' }] };
  expect(agreedTo(moved as AccidentRecord)).toBe(agreedTo(known));
});

describe('on 24/12/2026', () => {
  beforeEach(() => vi.useFakeTimers({ now: new Date(2026, 11, 24, 12) }));
  afterEach(() => vi.useRealTimers());

  it.each([
    ['24/12/2026', 'No', '24/12/2026'],
    ['23/12/2026', 'No', '24/12/2026'],
    ['23/12/2026', 'Yes', '23/12/2026'],
  ] as const)('lets a policy for %s (paid: %s) begin on %s', (startDate, isPaymentDone, begins) => {
    const record = { ...newAccidentRecord('Sampara'), isPaymentDone };
    record.price = { startDate, expiryDate: '22/12/2027' } as AccidentPrice;
    const [, text, mark] = coverFacts(record).find(([label]) => label === 'Policy term')!;
    expect(text).toBe(`${begins} to 22/12/2027`);
    expect(policyStartDate(record)).toBe('24/12/2026'); // a cheque of today is as good
    // The consent of the day before stays good.
    expect(mark ?? { agreed: text }).toEqual({ agreed: `${startDate} to 22/12/2027` });
  });
});
