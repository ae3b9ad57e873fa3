import { newTopUpInsured, newTopUpPolicy } from '../varel-topup.model';
import { applyPremiumEntries, readPremiumEntries } from './premium.rules';

it("keeps the bank's customer number when the manager is entered", () => {
  const record = {
    ...newTopUpPolicy(),
    usertype: 'RUVIVOUser',
    insuredDetailsData: [newTopUpInsured('Self')],
    ruvivoDetails: { ruvivoCustomerId: '30114' },
  };
  const manager = { code: '1001', name: 'Sunil Patwardhan' };
  applyPremiumEntries(record, readPremiumEntries(record), {}); // the bank can have a manager whom the saved quote omits
  expect(record.ruvivoDetails).toEqual({ ruvivoCustomerId: '30114' });
  applyPremiumEntries(record, { ...readPremiumEntries(record), manager }, {});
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
    const record = { ...newTopUpPolicy(), insuredDetailsData: [newTopUpInsured('Self')] };
    record.calculatePremiumData.isKVEmployee = 'Yes';
    const { others, ...entries } = readPremiumEntries(record);
    expect(others.isEmployee).toBe('');
    applyPremiumEntries(record, { ...entries, others: { ...others, isEmployee: answer } }, {});
    expect(record.calculatePremiumData.isKVEmployee).toBe(isKVEmployee);
  },
);
