import { HomeProduct } from './home.model';
import { enterProperty, isPaid, propertyEntries } from './property.rules';

const ADDRESS = { address1: '14 Lake View Road', area: 'Kothrud', city: 'Pune', state: 'Goa' };

it.each([
  ['a flat', { floorNumber: 2 }, '2'],
  ['a house', {}, ''],
  ['a floor that was never asked for', { floorNumber: 0 }, ''],
])('keeps the address of %s', (_, floor, shown) => {
  const product = { propertyDetails: { ...ADDRESS, pincode: 411038, ...floor } } as HomeProduct;
  const entries = propertyEntries(product.propertyDetails);
  expect(entries).toMatchObject({ ...ADDRESS, pinCode: '411038', floorNumber: shown });
  enterProperty(product, { ...entries, city: 'Nagpur' });
  expect(product.propertyDetails).toMatchObject({
    commAddrSame: 'no',
    city: 'Nagpur',
    district: 'Nagpur',
    pincode: 411038,
    floorNumber: Number(shown) || undefined,
  });
});

it.each(['Y', 'Yes', 'N', 'No'])('sends paintings saved as "%s" as the back end wants', (saved) => {
  const homeProduct = { homeContent: { paintingValuables: saved }, propertyDetails: null };
  enterProperty(homeProduct as unknown as HomeProduct, propertyEntries(null));
  expect(homeProduct.homeContent.paintingValuables).toBe(saved.startsWith('Y') ? 'Yes' : 'No');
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
