/*
 * Checks that a new student doesn't inherit the health answers of the one before.
 */
import { forgetFormer } from '../common/record/nominees';
import { OLVANE } from './olvane.product';
import { enterStudent, missingScreen, studentEntries } from './olvane.rules';

it('asks another student about her own health, though she has told all of the first form', () => {
  const healthy = { undergoneInvestigation1: 'No', isOMTreatment1: 'No', consultedDoctor1: 'No' };
  const arvind = { firstName: 'Arvind', lastName: '', dateOfBirth: '14/03/2004', gender: 'Male' };
  const record = Object.assign(OLVANE.newRecord(), healthy);
  const entries = { ...studentEntries(record), sumInsured: '300000' };
  const contact = { mobileNumber: '9812044321', emailId: 'arvind@example.com' };
  enterStudent(record, { ...entries, student: arvind, contact });
  // A deep copy, because the next call changes `record` in place, and `forgetFormer` needs the
  // earlier state to compare with.
  const before = structuredClone(record);

  // The surname and the date of birth stay the same, so the first name, the gender and the contact
  // details have to be enough to tell the two apart.
  const asha = { ...arvind, firstName: 'Asha', gender: 'Female' };
  const hers = { mobileNumber: '9822014321', emailId: 'asha@example.com' };
  enterStudent(record, { ...entries, student: asha, contact: hers });
  forgetFormer(OLVANE, record, before);
  expect(Object.keys(healthy).map((name) => record[name as keyof typeof record])).toEqual([
    '',
    '',
    '',
  ]);
  expect(missingScreen(record)).toBe('premium-details');
});
