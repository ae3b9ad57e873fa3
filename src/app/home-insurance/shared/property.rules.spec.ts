/*
 * Checks the rules that move a home's address, floor, owner answer and paid flag between the saved
 * record and the form. Most cases build a small record, read entries from it with
 * getPropertyEntries, change some of them, write them back with applyPropertyEntries and then look
 * at the record. As applyPropertyEntries changes the record in place, a case that needs the former
 * state has to copy it beforehand.
 */
import { HomePolicyRecord } from './home.model';
import { applyPropertyEntries, getPropertyEntries, readPaymentDoneFlag } from './property.rules';
import { syncProposerAddressWithHome } from './proposer.rules';

const ADDRESS = { address1: '14 Lake View Road', area: 'Kothrud', city: 'Pune', state: 'Goa' };

const home = (homeProduct: object, proposer: object = {}) =>
  structuredClone({ homeProduct, proposer }) as HomePolicyRecord;

// An unknown floor survives the round trip as a missing value: 0 is shown as an empty text,
// Number('') is 0 again, and applyPropertyEntries turns that into undefined.
it.each([
  ['a flat', { floorNumber: 2 }, '2'],
  ['a house', {}, ''],
  ['a home whose floor is unknown', { floorNumber: 0 }, ''],
])('keeps the address of %s', (_, floor, shown) => {
  const record = home({ propertyDetails: { ...ADDRESS, pincode: 411038, ...floor } });
  const entries = getPropertyEntries(record);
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

// Only a changed address resets the answer to "no". The floor isn't part of that comparison, so
// typing floor 3 leaves the saved "No" as it was, capital letter included.
it.each([
  ['yes', {}, 'yes'],
  ['yes', { address1: '9 Hill Street' }, 'no'],
  ['No', { floorNumber: '3' }, 'No'],
] as const)(
  'sends whether the proposer lives in the home: saved "%s", entries %j, sent "%s"',
  (saved, typed, sent) => {
    const record = home({ propertyDetails: { commAddrSame: saved, ...ADDRESS, pincode: 411038 } });
    const { city, ...entries } = getPropertyEntries(record);
    applyPropertyEntries(record, { ...entries, ...typed, city }); // a form may have its fields in another order
    expect(record.homeProduct.propertyDetails.commAddrSame).toBe(sent);
  },
);

// The state of the PIN code comes first, then the typed one, then the recorded one. The recorded
// "Goa" counts only while the city is still Pune, so Nagpur is sent without a state.
it.each([
  ['in Pune', 'Pune', '', 'Goa'],
  ['in Pune whose PIN code is in another state', 'Pune', 'Maharashtra', 'Maharashtra'],
  ['that is now in another city', 'Nagpur', '', ''],
])(
  'if the city lookup fails, sends the state that is known for a home %s',
  (_, city, state, sent) => {
    const record = home({ propertyDetails: { ...ADDRESS, pincode: 411038 } });
    const entries = { ...getPropertyEntries(record), city, state: '' };
    applyPropertyEntries(record, entries, { state, district: '', areas: [] });
    expect(record.homeProduct.propertyDetails.state).toBe(sent);
  },
);

it.each([
  ['in the insured home', '14 Lake View Road', 'Nagpur'],
  ['elsewhere', '9 Hill Street', 'Pune'],
  ['at an unknown address', undefined, undefined],
])(
  'moves the proposer with a corrected address of the home only if the proposer lives there: %s',
  (_, addressLine1, city) => {
    const { address1, ...place } = ADDRESS;
    const proposer = addressLine1 ? { ...place, addressLine1 } : {};
    // The empty homeShield is needed, because the owner answer is written only if the record has a
    // building section.
    const record = home({ propertyDetails: { address1, ...place }, homeShield: {} }, proposer);
    const before = structuredClone(record);
    applyPropertyEntries(record, { ...getPropertyEntries(record), city: 'Nagpur', isOwner: 'No' });
    syncProposerAddressWithHome(record, before);
    expect(record.proposer.city).toBe(city);
    expect(record.homeProduct.homeShield!.proposerOwnerSame).toBe('No');
  },
);

it.each([
  ['Y', 'Yes'],
  ['Yes', 'Yes'],
  ['N', 'No'],
  ['No', 'No'],
  [undefined, undefined], // some saved quotes omit the answer
])('sends the answer "%s" about paintings from a saved quote as "%s"', (saved, sent) => {
  // An empty propertyDetails is the minimum here, because getPropertyEntries reads the floor from
  // it without a check.
  const record = home({ homeContent: { paintingValuables: saved }, propertyDetails: {} });
  applyPropertyEntries(record, getPropertyEntries(record));
  expect(record.homeProduct.homeContent!.paintingValuables).toBe(sent);
});

it.each([
  ['Yes', 'No', 'Yes'],
  ['No', 'Yes', 'Yes'],
  [undefined, 'No', 'No'],
  ['No', undefined, 'No'],
] as const)(
  'reads whether the quote is paid: contents "%s", building "%s", so "%s"',
  (contents, building, paid) => {
    // Without an answer the whole section is undefined, as in a quote that covers only the
    // building or only the contents.
    const section = (isPaymentDone?: 'Yes' | 'No') => isPaymentDone && { isPaymentDone };
    const homeProduct = { homeContent: section(contents), homeShield: section(building) };
    expect(readPaymentDoneFlag({ quoteId: 'Q', homeProduct } as never)).toBe(paid);
  },
);
