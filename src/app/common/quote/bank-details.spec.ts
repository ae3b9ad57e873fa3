/*
 * Checks that changed values win over stored ones, and that "Branch" moves ahead of "LG Name"
 * because it is in the given names.
 */
import { mergeBankDetails } from './bank-details';

it('puts its own rows first, and keeps those of other sales channels', () => {
  const row = (propertyName: string, propertyValue: string) => ({ propertyName, propertyValue });
  const told = { bankDetails: [row('LG Name', 'Anil Rao'), row('Branch', 'Pune')] };
  expect(mergeBankDetails(['Code', 'Branch'], told, { Code: '1001' })).toEqual({
    bankDetails: [row('Code', '1001'), row('Branch', 'Pune'), row('LG Name', 'Anil Rao')],
  });
});
