/*
 * Checks which side wins, field by field, when "Self" and the proposer have different details.
 */
import { mergeSelfAndProposer } from './self-and-proposer';

const ARVIND = {
  firstName: 'Arvind',
  lastName: 'Mehta',
  dateOfBirth: '14/03/1978',
  gender: 'Male',
};
/**
 * A person who has just joined has empty texts, which the merge treats as missing.
 */
const JOINS = { firstName: '', lastName: '', dateOfBirth: '', gender: '' };
const corrected = { ...ARVIND, dateOfBirth: '14/03/1960' };
/**
 * The last name "." isn't empty, so it replaces "Mehta".
 */
const renamed = { ...ARVIND, firstName: 'Arvinda', lastName: '.' };

// After the title, each row has "Self" and the proposer before the merge, then both after it.
// Names come from the proposer, but the date of birth and gender come from "Self" if present.
it.each([
  ['the proposer is renamed', ARVIND, renamed, renamed, renamed],
  ['the date of birth is corrected on the first form', corrected, ARVIND, corrected, corrected],
  ['a saved quote has two dates', ARVIND, corrected, ARVIND, ARVIND],
  ['"Self" joins later', JOINS, ARVIND, ARVIND, ARVIND],
  [
    '"Self" joins later with a date',
    { ...JOINS, dateOfBirth: '14/03/1960' },
    ARVIND,
    corrected,
    corrected,
  ],
  [
    'the gender of "Self" is missing',
    { ...ARVIND, gender: '' },
    { ...ARVIND, gender: 'Other' },
    { ...ARVIND, gender: '' },
    { ...ARVIND, gender: 'Other' },
  ],
  ['the proposer is not saved yet', ARVIND, { firstName: 'Meera' }, ARVIND, { firstName: 'Meera' }],
  ['the proposer has no name', ARVIND, { ...ARVIND, firstName: '' }, ARVIND, ARVIND],
  ['the proposer is not insured', undefined, renamed, undefined, renamed],
] as const)(
  'merges "Self" and the proposer when %s',
  (_, self, proposer, selfAfter, proposerAfter) => {
    // The merge changes its arguments, and the rows share constants, so each test works on a copy.
    const merged = structuredClone({ self, proposer });
    mergeSelfAndProposer(merged.self, merged.proposer);
    expect(merged).toEqual({ self: selfAfter, proposer: proposerAfter });
  },
);
