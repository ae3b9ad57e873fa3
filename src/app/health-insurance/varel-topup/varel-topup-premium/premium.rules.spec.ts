import { newTopUpInsured, newTopUpPolicy } from '../varel-topup.model';
import { applyPremiumEntries, premiumEntries } from './premium.rules';

it("keeps the bank's number of the customer when the manager is entered", () => {
  const record = {
    ...newTopUpPolicy(),
    usertype: 'RUVIVOUser',
    insuredDetailsData: [newTopUpInsured('Self')],
    ruvivoDetails: { ruvivoCustomerId: '30114' },
  };
  const manager = { code: '1001', name: 'Sunil Patwardhan' };
  applyPremiumEntries(record, premiumEntries(record), {}); // the bank may know more than the saved quote tells
  expect(record.ruvivoDetails).toEqual({ ruvivoCustomerId: '30114' });
  applyPremiumEntries(record, { ...premiumEntries(record), manager }, {});
  expect(record.ruvivoDetails).toEqual({
    ruvivoCustomerId: '30114',
    ruvivoAccountManagerCode: '1001',
    lgName: 'Sunil Patwardhan',
  });
});

it.each([
  ['', 'Yes'],
  ['No', 'No'],
])('of an employee without a number, takes the answer "%s" for "%s"', (answer, isKVEmployee) => {
  const record = { ...newTopUpPolicy(), insuredDetailsData: [newTopUpInsured('Self')] };
  record.calculatePremiumData.isKVEmployee = 'Yes';
  const { others, ...entries } = premiumEntries(record);
  expect(others.isEmployee).toBe('');
  applyPremiumEntries(record, { ...entries, others: { ...others, isEmployee: answer } }, {});
  expect(record.calculatePremiumData.isKVEmployee).toBe(isKVEmployee);
});
