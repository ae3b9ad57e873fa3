/*
 * Tests that reading the price screen's entries from a record and applying them again loses
 * nothing. The cases cover the bank's customer number and an employee discount whose employee
 * number is missing.
 */
import { newTopUpInsured, newVarelTopUpRecord } from '../varel-topup.model';
import { applyPriceScreenEntries, getPriceScreenEntries } from './premium.rules';

it("keeps the bank's customer number when the manager is entered", () => {
  const record = {
    ...newVarelTopUpRecord(),
    usertype: 'RUVIVOUser',
    insuredDetailsData: [newTopUpInsured('Self')],
    ruvivoDetails: { ruvivoCustomerId: '30114' },
  };
  const manager = { code: '1001', name: 'Sunil Patwardhan' };
  applyPriceScreenEntries(record, getPriceScreenEntries(record), {}); // the bank can have a manager whom the saved quote omits
  expect(record.ruvivoDetails).toEqual({ ruvivoCustomerId: '30114' });
  // Replaces only the manager in the entries, so a change in any other field would come from the
  // merge.
  applyPriceScreenEntries(record, { ...getPriceScreenEntries(record), manager }, {});
  expect(record.ruvivoDetails).toEqual({
    ruvivoCustomerId: '30114',
    ruvivoAccountManagerCode: '1001',
    lgName: 'Sunil Patwardhan',
  });
});

it.each([
  ['', 'Yes'],
  ['No', 'No'],
])(
  'for an employee discount without an employee number, reads the answer "%s" as "%s"',
  (answer, isKVEmployee) => {
    const record = { ...newVarelTopUpRecord(), insuredDetailsData: [newTopUpInsured('Self')] };
    record.calculatePremiumData.isKVEmployee = 'Yes';
    const { others, ...entries } = getPriceScreenEntries(record);
    // The discount alone doesn't give an answer without an employee number. Applying this empty
    // answer has to keep the recorded "Yes", while an explicit "No" overwrites it.
    expect(others.isEmployee).toBe('');
    applyPriceScreenEntries(record, { ...entries, others: { ...others, isEmployee: answer } }, {});
    expect(record.calculatePremiumData.isKVEmployee).toBe(isKVEmployee);
  },
);
