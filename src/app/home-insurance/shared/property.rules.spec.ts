import { enterProperty, isPaid, propertyEntries } from './property.rules';

const ADDRESS = { address1: '14 Lake View Road', area: 'Kothrud', city: 'Pune', state: 'Goa' };

it.each([
  ['a flat', { floorNumber: 2 }, '2'],
  ['a house', {}, ''],
  ['a floor that was never asked for', { floorNumber: 0 }, ''],
])('keeps the address of %s', (_, floor, shown) => {
  const property = { commAddrSame: 'yes' as const, ...ADDRESS, pincode: 411038, ...floor };
  const entries = propertyEntries(property);
  expect(entries).toMatchObject({
    ...ADDRESS,
    address2: '',
    pinCode: '411038',
    floorNumber: shown,
  });
  enterProperty(property, { ...entries, city: 'Nagpur' });
  expect(property).toMatchObject({
    commAddrSame: 'no',
    city: 'Nagpur',
    district: 'Nagpur',
    pincode: 411038,
    floorNumber: Number(shown) || undefined,
  });
});

it.each([
  ['Yes', 'No', 'Yes'],
  ['No', 'Yes', 'Yes'],
  [undefined, 'No', 'No'],
  ['No', undefined, 'No'],
] as const)('with contents "%s" and building "%s", paid is "%s"', (contents, building, paid) => {
  const section = (isPaymentDone?: 'Yes' | 'No') => isPaymentDone && { isPaymentDone };
  const homeProduct = { homeContent: section(contents), homeShield: section(building) };
  expect(isPaid({ quoteId: 'Q', homeProduct } as never)).toBe(paid);
});
