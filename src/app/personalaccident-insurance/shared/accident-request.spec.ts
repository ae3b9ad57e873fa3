/*
 * Checks the conversion of accident records into requests and of saved people back into records.
 * Sending fills missing details with placeholders, and reading removes them and unifies the
 * relationships. Some tests do both in turn or change the record through the rules in between,
 * because what is sent depends on what was read or applied before.
 */
import { readSavedInsuredPerson, readSavedProposer, toAccidentRequest } from './accident-request';
import {
  AccidentInsured,
  AccidentRecord,
  newAccidentRecord,
  newInsuredPerson,
} from './accident.model';
import { applyInsuredPeople, applyQuoteUpdate } from './accident.rules';

/**
 * `OPEN` and `BORN` equal the placeholders of other sales apps. The birth date is removed only
 * together with this placeholder name, as it could be a real one.
 */
const OPEN = { firstName: 'firstName', lastName: 'lastName', gender: 'Male' };
const BORN = { dateOfBirth: '11/10/1990' };
const NOBODY = { firstName: '', lastName: '', dateOfBirth: '' };
/**
 * The "." is enough to mark the name as real, because the reader only checks that the nominee's
 * last name isn't empty.
 */
const NAMED = { firstName: 'Isha', nomineeLastName: '.' };
// A number at the end of a relationship is cut off together with a space before it, so 'Son 2'
// becomes 'Son'. 'Child1' becomes 'Child' first and then 'Daughter', because Isha has a name and a
// gender.
it.each<[string, Partial<AccidentInsured>, Partial<AccidentInsured>]>([
  ['Daughter', { ...OPEN, ...BORN }, { ...NOBODY, relationshipWithProposer: 'Child', gender: '' }],
  ['Child2', { gender: 'Male' }, { ...NOBODY, relationshipWithProposer: 'Child', gender: '' }],
  ['Child1', { ...NAMED, gender: 'Female' }, { ...NAMED, relationshipWithProposer: 'Daughter' }],
  ['Son 2', { ...NAMED, gender: 'Male' }, { relationshipWithProposer: 'Son' }],
  [
    'Daughter',
    { firstName: 'K', lastName: 'T', gender: 'Female' },
    { ...NOBODY, gender: 'Female' },
  ],
  ['MOTHER IN LAW', OPEN, { relationshipWithProposer: 'Mother in Law', gender: 'Female' }],
  ['SPOUSE', OPEN, { relationshipWithProposer: 'Spouse', gender: '' }],
])('reads a %s %j from another app', (relation, person, known) => {
  expect(readSavedInsuredPerson({ ...newInsuredPerson(relation), ...person })).toMatchObject(known);
});

it('sends "." for a missing last name of the proposer, and removes it together with the placeholder first name', () => {
  const { proposerDetails } = toAccidentRequest(newAccidentRecord('Sampara')) as AccidentRecord;
  expect(proposerDetails).toMatchObject({ firstName: 'Customer', lastName: '.' });
  expect(readSavedProposer(proposerDetails)).toMatchObject({
    firstName: '',
    lastName: '',
  });
  expect(readSavedProposer({ firstName: 'Arvind', lastName: '.' }).lastName).toBe('.');
});

it('sends a child of unknown gender as the other app did, until the gender is entered', () => {
  const record = newAccidentRecord('Sampara');
  // Reading turns this daughter into a child of unknown gender without a name. The request below
  // has to restore the same placeholders, including 'Male' for a daughter.
  record.insuredDetails.push(readSavedInsuredPerson({ ...newInsuredPerson('Daughter'), ...OPEN }));
  expect(toAccidentRequest(record)).toMatchObject({
    insuredDetails: [{}, { relationshipWithProposer: 'Daughter', ...OPEN }],
  });
  const nominee = { relation: '', firstName: 'Mohan', lastName: '', dateOfBirth: '', gender: '' };
  // Both people get the gender 'Male', which makes the child a 'Son' but leaves 'Self' as it is.
  const typed = record.insuredDetails.map((one) => ({ ...one, gender: 'Male', nominee }));
  applyInsuredPeople(record, typed, []);
  expect(record.insuredDetails.map((one) => one.relationshipWithProposer)).toEqual(['Self', 'Son']);
});

it('sends campaign fields only in a sale that began in this browser, after its first price', () => {
  const quote = { quoteId: 'Q1', peopleSums: [], flags: {} as never };
  const record = newAccidentRecord('Sampara');
  expect(toAccidentRequest(record)).not.toHaveProperty('utmSource');
  applyQuoteUpdate(record, quote);
  expect(toAccidentRequest(record)).toMatchObject({ utmSource: 'string', source: 'string' });
  // This record has its quote ID before the update, which is how a reopened quote differs from a
  // new sale.
  const reopened = { ...newAccidentRecord('Sampara'), quoteId: 'Q1' };
  applyQuoteUpdate(reopened, quote);
  expect(toAccidentRequest(reopened)).not.toHaveProperty('utmSource');
});
