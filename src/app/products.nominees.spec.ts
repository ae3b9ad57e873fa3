import { leadNominees } from './common/record/nominees';
import { Product } from './common/record/product';
import * as PRODUCTS from './products';

const ARVIND = { firstName: 'Arvind', dateOfBirth: '14/03/1978', height: 175 };
const SUNITA = { firstName: 'Sunita', dateOfBirth: '02/11/1981', height: 163 };

const inRow = (people: object[]) => ({ insuredDetails: people });
const inHealth = (people: object[]) => ({ insuredDetailsData: people });
const within = (people: object[]) => inRow(people.map((one) => ({ insuredInformation: one })));

it.each([
  ['DEVAZU', inHealth, 'proposerDetailsData', 'nomineeFirstName', 'nomineeDateOfBirth'],
  ['NIRVASA', inRow, 'proposerDetails', 'nomineeFirstName', 'nomineeDateOfBirth'],
  ['BREVOLA', inRow, 'proposerDetails', 'nomineeFirstName', 'nomineeDob'],
  ['KINFOLD', within, 'generalDetails', 'nomineeFirstname', 'nomineeDob'],
] as const)('%s: who changes places with the nominee is one', (name, list, part, called, born) => {
  const quoteOf = (...couple: object[]) => {
    const people = ['Self', 'Spouse'].map((relation, at) => ({
      ...couple[at],
      relationshipWithProposer: relation,
      insuredRelationshipWithProposer: relation,
    }));
    return { ...list(people), [part]: { [called]: 'Sunita', [born]: '02/11/1981' } };
  };
  const record = quoteOf(SUNITA, ARVIND);
  leadNominees(PRODUCTS[name] as Product<object>, record, quoteOf(ARVIND, SUNITA));
  expect(record).toMatchObject({ [part]: { [called]: 'Arvind', [born]: '14/03/1978' } });
});
