import { HomePolicyRecord } from './home.model';
import { applyPropertyEntries, propertyEntries, readPaymentDone } from './property.rules';
import { updateHomeProposerAddress } from './proposer.rules';

const ADDRESS = { address1: '14 Lake View Road', area: 'Kothrud', city: 'Pune', state: 'Goa' };

const home = (homeProduct: object, proposer: object = {}) =>
  structuredClone({ homeProduct, proposer }) as HomePolicyRecord;

it.each([
  ['a flat', { floorNumber: 2 }, '2'],
  ['a house', {}, ''],
  ['a floor that was never asked for', { floorNumber: 0 }, ''],
])('keeps the address of %s', (_, floor, shown) => {
  const record = home({ propertyDetails: { ...ADDRESS, pincode: 411038, ...floor } });
  const entries = propertyEntries(record);
  expect(entries).toMatchObject({ ...ADDRESS, pinCode: '411038', floorNumber: shown });
  applyPropertyEntries(record, { ...entries, city: 'Nagpur' });
  expect(record.homeProduct.propertyDetails).toMatchObject({
    commAddrSame: 'no',
    city: 'Nagpur',
    district: 'Nagpur',
    pincode: 411038,
    floorNumber: Number(shown) || undefined,
  });
});

it.each([
  ['yes', {}, 'yes'],
  ['yes', { address1: '9 Hill Street' }, 'no'],
  ['No', { floorNumber: '3' }, 'No'],
] as const)('a saved "%s" to the proposer\'s address and %j lead to "%s"', (saved, typed, sent) => {
  const record = home({ propertyDetails: { commAddrSame: saved, ...ADDRESS, pincode: 411038 } });
  const { city, ...entries } = propertyEntries(record);
  applyPropertyEntries(record, { ...entries, ...typed, city }); // a form has its fields in an order of its own
  expect(record.homeProduct.propertyDetails.commAddrSame).toBe(sent);
});

it.each([
  ['in Pune', 'Pune', '', 'Goa'],
  ['in Pune, whose PIN code tells another one', 'Pune', 'Maharashtra', 'Maharashtra'],
  ['in another city now', 'Nagpur', '', ''],
])(
  'while no city can be looked up, a home %s has the state that is known',
  (_, city, state, sent) => {
    const record = home({ propertyDetails: { ...ADDRESS, pincode: 411038 } });
    const entries = { ...propertyEntries(record), city, state: '' };
    applyPropertyEntries(record, entries, { state, district: '', areas: [] });
    expect(record.homeProduct.propertyDetails.state).toBe(sent);
  },
);

it.each([
  ['in the insured home', '14 Lake View Road', 'Nagpur'],
  ['elsewhere', '9 Hill Street', 'Pune'],
  ['somewhere unknown', undefined, undefined],
])('when the address is corrected, a proposer who lives %s is in %s', (_, addressLine1, city) => {
  const { address1, ...place } = ADDRESS;
  const proposer = addressLine1 ? { ...place, addressLine1 } : {};
  const record = home({ propertyDetails: { address1, ...place }, homeShield: {} }, proposer);
  const before = structuredClone(record);
  applyPropertyEntries(record, { ...propertyEntries(record), city: 'Nagpur', isOwner: 'No' });
  updateHomeProposerAddress(record, before);
  expect(record.proposer.city).toBe(city);
  expect(record.homeProduct.homeShield!.proposerOwnerSame).toBe('No');
});

it.each([
  ['Y', 'Yes'],
  ['Yes', 'Yes'],
  ['N', 'No'],
  ['No', 'No'],
  [undefined, undefined], // not every saved quote tells it
])('sends paintings saved as "%s" as the back end wants: "%s"', (saved, sent) => {
  const record = home({ homeContent: { paintingValuables: saved }, propertyDetails: {} });
  applyPropertyEntries(record, propertyEntries(record));
  expect(record.homeProduct.homeContent!.paintingValuables).toBe(sent);
});

it.each([
  ['Yes', 'No', 'Yes'],
  ['No', 'Yes', 'Yes'],
  [undefined, 'No', 'No'],
  ['No', undefined, 'No'],
] as const)('with contents "%s" and building "%s", paid is "%s"', (contents, building, paid) => {
  const section = (isPaymentDone?: 'Yes' | 'No') => isPaymentDone && { isPaymentDone };
  const homeProduct = { homeContent: section(contents), homeShield: section(building) };
  expect(readPaymentDone({ quoteId: 'Q', homeProduct } as never)).toBe(paid);
});
