/*
 * Checks how personal details travel between the proposer and “Self” when a record is saved. Each
 * case builds two records, one from before the change and one as entered, runs the sync on them
 * and compares the people and the proposer with what is expected. Both states are needed because
 * the sync has to tell which copy has changed.
 */
import { syncProposerWithSelf } from './derive';
import { HealthPolicyRecord, InsuredDetailsData, newInsured, newProposer } from './health.model';

const ARVIND = {
  firstName: 'Arvind',
  lastName: 'Mehta',
  dateOfBirth: '14/03/1978',
  gender: 'Male',
};
/**
 * Shares the last name with ARVIND through the spread; the other three details differ, so a mix-up
 * of the two people would show.
 */
const SUNITA = { ...ARVIND, firstName: 'Sunita', dateOfBirth: '02/11/1981', gender: 'Female' };
const PROPOSER = ARVIND;
type People = Record<string, Partial<InsuredDetailsData>>;

/**
 * Starts from blank people and a blank proposer, so a case names only the fields it is about.
 * Leaving out `proposer` means PROPOSER, while {} means one who has not filled in anything yet.
 */
function recordOf(people: People, proposer: object = PROPOSER) {
  return {
    insuredDetailsData: Object.entries(people).map(([relation, known]) => ({
      ...newInsured(relation),
      ...known,
    })),
    proposerDetailsData: { ...newProposer(), ...proposer },
  } as HealthPolicyRecord;
}

const younger = { dateOfBirth: '14/03/1980' };

// The columns are the title, the state before, the state as entered and the expected result. In
// the first case, “Self” goes from 1978 to 1980 while the proposer still has 1978, and both must
// end up with 1980.
it.each<[string, [People, object?], [People, object?], [People, object]]>([
  [
    'a corrected date of birth of “Self” is copied to the proposer',
    [{ Self: ARVIND }],
    [{ Self: { ...ARVIND, ...younger } }],
    [{ Self: younger }, younger],
  ],
  [
    'a new “Self” gets the details of the proposer',
    [{ Spouse: SUNITA }],
    [{ Self: {}, Spouse: SUNITA }],
    [{ Self: ARVIND, Spouse: SUNITA }, PROPOSER],
  ],
  [
    'an insured person does not get the gender “Other” from the proposer',
    [{ Spouse: SUNITA }, { ...PROPOSER, gender: 'Other' }],
    [
      { Self: {}, Spouse: SUNITA },
      { ...PROPOSER, gender: 'Other' },
    ],
    [{ Self: { firstName: 'Arvind', gender: '' } }, { gender: 'Other' }],
  ],
  [
    '“Self” gets a last name that only the proposer has',
    [{ Self: { ...ARVIND, lastName: '.' } }, { lastName: 'Rao' }],
    [{ Self: { ...ARVIND, lastName: '.' } }, { ...PROPOSER, lastName: 'Rao' }],
    [{ Self: { lastName: 'Rao' } }, { lastName: 'Rao' }],
  ],
  [
    'a misspelt name of “Self” is corrected from the proposer’s form',
    [{ Self: { ...ARVIND, firstName: 'Arvnd' } }, { firstName: 'Arvind', lastName: 'Mehta' }],
    [{ Self: { ...ARVIND, firstName: 'Arvnd' } }],
    [{ Self: ARVIND }, PROPOSER],
  ],
  [
    'a date of birth that was corrected while the proposer’s form was open stays corrected',
    [{ Self: { ...ARVIND, ...younger } }, {}],
    [{ Self: { ...ARVIND, ...younger } }],
    [{ Self: younger }, younger],
  ],
  [
    'the name of the quote’s recipient is not copied before the proposer’s form',
    [{ Self: {} }, { firstName: 'Meera' }],
    [{ Self: ARVIND }, { firstName: 'Meera' }],
    [{ Self: ARVIND }, { firstName: 'Meera' }],
  ],
])('%s', (_, before, entered, [people, proposer]) => {
  const record = recordOf(...entered);
  // Changes the first record in place and returns nothing, so the checks below read `record`
  // again.
  syncProposerWithSelf(record, recordOf(...before));
  for (const [relation, known] of Object.entries(people)) {
    const one = record.insuredDetailsData.find((it) => it.relationshipWithProposer === relation);
    // Compares only the fields that the case names. It also fails if the person is missing, as
    // `one` is undefined then.
    expect(one).toMatchObject(known);
  }
  expect(record.proposerDetailsData).toMatchObject(proposer);
});
