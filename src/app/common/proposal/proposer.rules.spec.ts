/*
 * Checks how the proposer's and nominee's entries travel from a saved record to the form and back,
 * and which insured people are offered as the nominee. `start` runs the opening step on top of
 * `EMPTY` and `FAMILY`, so a case states just what differs from them. The later cases call the
 * relation and age functions directly with small families. Expected names stand for whole people,
 * so the first names have to stay distinct wherever a case tells people apart by them.
 */
import { ANY_AGE, LEGAL_AGE } from '../people/ages';
import { Insured } from './insured.rules';
import {
  findMembersWithRelation,
  findNomineesOfAllowedAge,
  findPossibleNominees,
  getInitialProposerEntries,
  getProposerEntriesToSend,
  ProposerEntries,
  RecordEntries,
  splitPossibleNomineesByRelation,
} from './proposer.rules';

/**
 * Months count from 0, so this is 15 June 2026. A fixed day keeps the ages stable: the sons below
 * are 13 and everybody else is 48.
 */
const TODAY = new Date(2026, 5, 15);
const IDENTITY = { firstName: '', lastName: '', dateOfBirth: '', gender: '' };
const ADDRESS = { address1: '', address2: '', address3: '', address4: '', pinCode: '', city: '' };
/**
 * The keys matter as much as the values: merging goes through the keys of these defaults, so a
 * field missing here would vanish from the result even if the record has it.
 */
const EMPTY: ProposerEntries = {
  proposer: {
    ...IDENTITY,
    ...ADDRESS,
    state: '',
    occupation: '',
    mobileNumber: '',
    emailId: '',
    aadharNumber: '',
    cKYCNumber: '',
  },
  nominee: { ...IDENTITY, ...ADDRESS, state: '', relation: '', sameAddress: true },
};

const member = (relationshipWithProposer: string, firstName: string, lastName = 'Mehta') =>
  ({
    relationshipWithProposer,
    firstName,
    lastName,
    gender: 'Male',
    dateOfBirth: relationshipWithProposer === 'Son' ? '21/06/2012' : '14/03/1978',
  }) as Insured;

/**
 * "Self" isn't first, so it must be found by relation and not by position. "Nice" and
 * "Daughter-In-Law" are spellings that have to be normalized before they match "Niece" and
 * "Daughter in law".
 */
const FAMILY = [
  member('Son', 'Rohan'),
  member('Self', 'Arvind', '.'),
  member('Son', 'Kiran'),
  member('Nice', 'Anika'),
  member('Daughter-In-Law', 'Meera'),
];

/**
 * A part given in `known` replaces the empty part as a whole.
 */
const start = (known: Partial<RecordEntries>, family = FAMILY, isVerified = false) =>
  getInitialProposerEntries(EMPTY, { proposer: {}, nominee: {}, ...known }, family, isVerified);

// `address1` marks a saved proposer. Without it or a KYC check, "Self" wins over the record, and
// the "." becomes an empty last name. "Rao" isn't used then, because the record has a first name
// too.
it.each([
  ['not saved yet', {}, FAMILY, false, ['Arvind', '', 'Male']],
  ['saved', { address1: '14 Lake View Road' }, FAMILY, false, ['Asha', 'Rao', 'Female']],
  ['verified', {}, FAMILY, true, ['Asha', 'Rao', 'Female']],
  ['not insured', {}, [FAMILY[0]], false, ['Asha', 'Rao', 'Female']],
])('finds the details of a proposer who is %s', (_, address, family, isVerified, expected) => {
  const known = { firstName: 'Asha', lastName: 'Rao', gender: 'Female', ...address };
  const { proposer } = start({ proposer: known }, family, isVerified);
  expect([proposer.firstName, proposer.lastName, proposer.gender]).toEqual(expected);
});

// The record has no first name here, so its last name may fill the gap: "." counts as empty and
// gives "Rao", while "Mehta" stays.
it('uses a last name that was entered alone if the insured proposer has none', () => {
  const start = (lastName: string) =>
    getInitialProposerEntries(
      EMPTY,
      { proposer: { lastName: 'Rao' }, nominee: {} },
      [member('Self', 'Arvind', lastName)],
      false,
    ).proposer.lastName;
  expect(['.', 'Mehta'].map(start)).toEqual(['Rao', 'Mehta']);
});

// The nominee's address is blanked on screen because it is the same, then copied from the proposer
// when sending. The masked Aadhaar number is replaced by the one in the record.
it('formats saved values for the screen, and sends them back unchanged', () => {
  const home = { address1: '14 Lake View Road', pinCode: '411038', city: 'Pune', state: 'Goa' };
  const known = {
    proposer: { firstName: 'Asha', lastName: '.', ...home, aadharNumber: '234123412346' },
    nominee: { relation: 'SON IN LAW', firstName: 'Om', lastName: '.', sameAddress: true, ...home },
  };
  const shown = start(known);
  expect(shown.proposer).toMatchObject({ lastName: '', aadharNumber: 'XXXXXXXX2346' });
  expect(shown.nominee).toMatchObject({ relation: 'Son in law', lastName: '', address1: '' });
  expect(getProposerEntriesToSend(shown, known, ['SON', 'SON IN LAW'])).toMatchObject(known);
});

// An explicit yes wins over differing addresses, and a missing nominee address counts as the same.
// Otherwise the addresses decide, whatever the "No" says. The PIN code isn't compared, as this
// proposer has none.
it.each([
  ['no answer, but the same address', {}, { address1: '14 Lake View Road', city: 'Pune' }, true],
  ['no answer, but another city', {}, { address1: '14 Lake View Road', city: 'Goa' }, false],
  ['"No" and another address', { sameAddress: 'No' }, { address1: '3 Hill Road' }, false],
  ['"Yes" and another address', { sameAddress: true }, { address1: '3 Hill Road' }, true],
  ['"No", but no address', { sameAddress: false }, {}, true],
])('decides whether the nominee lives with the proposer: %s', (_, told, home, isSame) => {
  const proposer = { address1: '14 Lake View Road', city: 'Pune' };
  const { nominee } = start({ proposer, nominee: { ...told, ...home } as never });
  expect(nominee).toMatchObject({ sameAddress: isSame, ...(isSame ? { address1: '' } : home) });
});

// Everybody from `member` is male, so the "Spouse" matches "Husband" but not "Wife".
it.each([
  ['Son', 'Rohan'],
  ['Niece', 'Anika'],
  ['Daughter in law', 'Meera'],
  ['Husband', 'Om'],
  ['Wife', undefined],
  ['Uncle', undefined],
])('finds the first insured "%s": %s', (relation, firstName) => {
  const family = [...FAMILY, member('Spouse', 'Om')];
  expect(findMembersWithRelation(relation, family)[0]?.firstName).toBe(firstName);
});

// The spouse has an allowed relation but no first name, so is never offered. "Self" and the
// daughter-in-law drop out because their relations aren't in the list.
it.each([
  ['adults', LEGAL_AGE, ['Anika', 'Varun']],
  ['people of any age', ANY_AGE, ['Rohan', 'Kiran', 'Anika', 'Varun']],
])('offers %s with a relation that a nominee can have', (_, ages, names) => {
  const family = [...FAMILY, member('Spouse', ''), member('Brother', 'Varun')];
  const relations = ['Son', 'Spouse', 'Niece', 'Brother'];
  const offered = findPossibleNominees(family, relations, ages, TODAY);
  expect(offered.map(({ name }) => name)).toEqual(names);
});

it('adds the relation if two people have the same first name', () => {
  const people = findNomineesOfAllowedAge(
    [member('Self', 'Nair'), member('Son', 'Nair')],
    ANY_AGE,
    TODAY,
  );
  expect(people.map(({ name }) => name)).toEqual(['Nair (Proposer)', 'Nair (Son)']);
});

// The proposer's own relations are known, so person 0 gets everybody. For the father-in-law, the
// relation is reversed: the male proposer becomes his "Son in law", and how the spouse relates to
// him stays unknown.
it.each([
  [0, ['Spouse', 'Father in Law'], []],
  [1, ['Spouse'], ['Father in Law']],
  [2, ['Son in law'], ['Spouse']],
])('finds the possible nominees of person %i by relation', (at, members, others) => {
  const family = ['Self', 'Spouse', 'Father in Law'].map(
    (relationshipWithProposer) => ({ relationshipWithProposer, gender: 'Male' }) as Insured,
  );
  const relations = (people: Insured[]) => people.map((one) => one.relationshipWithProposer);
  const fellows = splitPossibleNomineesByRelation(family, at);
  expect([relations(fellows.members), relations(fellows.peopleWithUnknownRelation)]).toEqual([
    members,
    others,
  ]);
});
