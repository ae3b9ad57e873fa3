/*
 * Checks which people are reported as entered twice in a sale, with which message, and which form
 * the user is sent to. Each case runs a small record through a product stub that has just the
 * parts the search needs.
 */
import { Product } from '../product/product';
import { Nominee, UpdateNominee } from '../product/product-nominees';
import { PolicyPerson } from '../product/product-people';
import { findDuplicatePeople } from './duplicate-people';

interface Sale {
  people: readonly PolicyPerson[];
  nominee?: Nominee;
}
const PRODUCT = {
  root: '/sale',
  steps: { People: ['people'], Proposer: ['proposer'], Check: ['summary'] },
  summaryScreen: 'summary',
  insuredScreen: 'people',
  people: (sale: Sale) => sale.people,
  nominees: { updateEach: ({ nominee = {} }: Sale, follow: UpdateNominee) => void follow(nominee) },
} as unknown as Product<Sale>;

/**
 * Has no relation, so it can also serve as the nominee. Self and Father below share its name and
 * date of birth, which makes them the same person.
 */
const ARVIND = { firstName: 'Arvind', lastName: 'Mehta', dateOfBirth: '14/03/1978' };
const SELF = { ...ARVIND, relationshipWithProposer: 'Self' };
const FATHER = { ...ARVIND, relationshipWithProposer: 'Father' };

// In the second case, the later entry isn't insured, so it is the proposer and the user is sent to
// the proposer's form. Two insured entries lead to the people form instead.
it.each<[string, Sale, string, string?]>([
  ['is insured twice', { people: [SELF, FATHER] }, '/sale/people', 'is entered for two people'],
  [
    'is the proposer, and also insured as a relative',
    { people: [FATHER, { ...SELF, isNotInsured: true }] },
    '/sale/proposer',
    'is insured as Father. Enter who is buying, and their details',
  ],
  ['is their own nominee', { people: [SELF], nominee: ARVIND }, '/sale/proposer', 'own nominee'],
  ['only has a namesake', { people: [SELF, { ...FATHER, dateOfBirth: '01/01/1950' }] }, ''],
  ['has no name yet', { people: [{ relationshipWithProposer: 'Self' }], nominee: {} }, ''],
])('looks for duplicates of a person who %s', (_, sale, address, text) => {
  // Without a text, nothing may be reported, and the case's empty address isn't used.
  const duplicates = text
    ? [{ address, errorMessage: expect.stringContaining(text) as string }]
    : [];
  expect(findDuplicatePeople(PRODUCT, sale)).toMatchObject(duplicates);
  expect(findDuplicatePeople(PRODUCT, sale)).toHaveLength(duplicates.length);
});
