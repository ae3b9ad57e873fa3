import { newAccidentRecord, newPerson } from './accident.model';
import { sumsInWords } from './summary-facts';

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
  expect(sumsInWords(record).replaceAll('\u00A0', ' ')).toBe(words);
});
