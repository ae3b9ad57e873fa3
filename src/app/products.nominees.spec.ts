/*
 * Checks what `leadNominees` does when a quote is edited so that the nominee becomes the buyer.
 * Both tests build an earlier and a changed record in the shape of one product, let `leadNominees`
 * update the changed one in place, and then look at who the nominee is. The first test swaps two
 * insured people and reads the record directly. The second types the nominee over the buyer and
 * reads the result through the product's own `nominees.lead`. The small builder functions put the
 * same people under the field names of each product.
 */
import { leadNominees, nomineeScreen } from './common/record/nominees';
import { Product } from './common/record/product';
import { Nominee } from './common/record/product-nominees';
import { INDIVIDUAL_PA } from './personalaccident-insurance/individual-pa/individual-pa.product';
import * as PRODUCTS from './products';

type Person = Record<'firstName' | 'dateOfBirth', string>;

const ARVIND = { firstName: 'Arvind', dateOfBirth: '14/03/1978', height: 175 };
const SUNITA = { firstName: 'Sunita', dateOfBirth: '02/11/1981', height: 163 };
const ISHA = { firstName: 'Isha', dateOfBirth: '05/02/2001' };

/**
 * The three list builders differ only in where they put the people: `inRow` under
 * `insuredDetails`, `inHealth` under `insuredDetailsData`, and `within` under `insuredDetails`
 * with each person nested in `insuredInformation`.
 */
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
    // The relation is written under both names at once, so one builder serves every product in the
    // table.
    const people = ['Self', 'Spouse'].map((relation, at) => ({
      ...couple[at],
      relationshipWithProposer: relation,
      insuredRelationshipWithProposer: relation,
    }));
    // The nominee is Sunita in both quotes. In `quoteOf(SUNITA, ARVIND)` she is also Self, so she
    // would be her own nominee until Arvind, now the Spouse, takes over.
    const nominee = { [called]: 'Sunita', [born]: '02/11/1981' };
    // The spread is shallow: `[part]` replaces the whole default object of that name, not just the
    // nominee's fields in it.
    return { ...PRODUCTS[name].newRecord(), ...list(people), [part]: nominee };
  };
  const record = quoteOf(SUNITA, ARVIND);
  leadNominees(PRODUCTS[name], record, quoteOf(ARVIND, SUNITA));
  expect(record).toMatchObject({ [part]: { [called]: 'Arvind', [born]: '14/03/1978' } });
});

/** The nominee's fields under the names that most back ends give them. */
const named = ({ dateOfBirth, firstName, relation }: Nominee, born = 'nomineeDateOfBirth') => ({
  nomineeFirstName: firstName,
  nomineeRelationship: relation,
  [born]: dateOfBirth,
});

/**
 * Builds the fields of a record that hold the buyer and the nominee. The result is a plain
 * `object`, so the compiler doesn't report a misspelled key.
 */
type Quote = (buyer: Person, nominee: Nominee) => object;

const health: Quote = (buyer, nominee) => ({
  proposerDetailsData: { ...buyer, ...named(nominee) },
});
const insured: Quote = (buyer, nominee) => inRow([{ ...buyer, ...named(nominee) }]);
const home: Quote = ({ firstName, dateOfBirth: dateofBirth }, nominee) => ({
  proposer: {
    ...{ firstName, dateofBirth },
    nomineFirstName: nominee.firstName,
    nomineeDOB: nominee.dateOfBirth,
    nomineeRelationShipWithProposer: nominee.relation,
  },
});
const vehicle: Quote = (buyer, { dateOfBirth, firstName, relation }) => ({
  proposerDetails: {
    ...buyer,
    nomineeName: firstName,
    nomineeDob: dateOfBirth,
    relationshipWithNominee: relation,
  },
});

// The optional last entry holds the nominee's relation before the change and the one expected
// after it: when the "Wife" becomes the buyer, the nominee must be the "Husband".
it.each<[string, Product<object>, Quote, spouse?: [string, string]]>([
  ['Devazu', PRODUCTS.DEVAZU, health],
  ['VarelTopUp', PRODUCTS.VAREL_TOPUP, health],
  ['/health', PRODUCTS.HEALTH, health],
  ['Tamrin', PRODUCTS.DEVAZU_TAMRIN, health],
  ['Tessel', PRODUCTS.THP, health],
  [
    'Kinfold',
    PRODUCTS.KINFOLD,
    (buyer, { dateOfBirth, firstName, relation }) => ({
      proposerInfo: buyer,
      generalDetails: {
        nomineeFirstname: firstName,
        nomineeDob: dateOfBirth,
        nomineeRelationship: relation,
      },
    }),
  ],
  [
    'Nirvasa',
    PRODUCTS.NIRVASA,
    (buyer, nominee) => ({ proposerDetails: { ...buyer, ...named(nominee) } }),
  ],
  [
    'Brevola',
    PRODUCTS.BREVOLA,
    (buyer, nominee) => ({ proposerDetails: { ...buyer, ...named(nominee, 'nomineeDob') } }),
  ],
  [
    'Olvane',
    PRODUCTS.OLVANE,
    ({ dateOfBirth, firstName }, nominee) => ({
      ...{ strFirstName: firstName, dateOfBirth },
      ...named(nominee, 'nomineeDob'),
    }),
  ],
  ['Hemavara', PRODUCTS.HEMAVARA, home],
  ['Domvela', PRODUCTS.DOMVELA, home],
  ['cars', PRODUCTS.CAR, vehicle, ['Wife', 'Husband']],
  ['two-wheelers', PRODUCTS.TWO_WHEELER, vehicle, ['Wife', 'Husband']],
  [
    'Travora',
    PRODUCTS.TRAVORA,
    (buyer, nominee) => ({ TravellerDetails: [{ ...buyer, ...named(nominee) }] }),
  ],
  [
    'Devudud',
    PRODUCTS.DEVUDUD,
    ({ dateOfBirth: dateofBirth, firstName }, { relation: relationShip, ...nominee }) => ({
      travellerDetails: [{ firstName, dateofBirth, nominee: { ...nominee, relationShip } }],
    }),
  ],
  ['the individual accident plan', INDIVIDUAL_PA, insured],
  ['Sampara', PRODUCTS.SAMPARA, insured],
  ['Repayo', PRODUCTS.REPAYO, insured],
])('%s: nobody is their own nominee', (_, product, quote, spouse = ['SPOUSE', 'SPOUSE']) => {
  const { newRecord, nominees } = product;
  /** Arvind buys, with this nominee, who is typed over him then. */
  const nomineeAfter = (nominee: Person, relation: string) => {
    // Both records name the same nominee and differ only in the buyer. For Sunita, `before` has
    // Arvind as the buyer, and `record` has Sunita as both buyer and nominee.
    const [before, record] = [ARVIND, nominee].map((buyer) => ({
      ...newRecord(),
      ...quote(buyer, { ...nominee, relation }),
    }));
    leadNominees(product, record, before);
    const heard: Nominee[] = [];
    // The callback only notes what it receives. If it is never called, `heard[0]` is undefined,
    // and spreading that adds no fields to the result.
    nominees!.lead(record, (one) => {
      heard.push(one);
      return {};
    });
    return { ...heard[0], screen: nomineeScreen(product, record) };
  };
  const { firstName, dateOfBirth } = ARVIND;
  expect(nomineeAfter(SUNITA, spouse[0])).toMatchObject({
    ...{ firstName, dateOfBirth, relation: spouse[1] },
    screen: '',
  });
  // Arvind must not replace a daughter as he replaces a spouse. The nominee has to end up without
  // a name, birth date and relation, and the filter accepts both empty and absent values.
  const nobody = nomineeAfter(ISHA, 'DAUGHTER');
  expect([nobody.firstName, nobody.dateOfBirth, nobody.relation].filter(Boolean)).toEqual([]);
});
