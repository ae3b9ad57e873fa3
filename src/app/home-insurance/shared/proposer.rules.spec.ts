/*
 * Checks how the entries for the proposer, the covered spouse and their nominees get into the
 * record, back into the form and into the request. The cases build a record with home(), complete
 * its entries with typed() and write them with applyHomeProposerEntries. What is sent is read
 * through toHomeRequest. The last three cases also hand a copy of an earlier state to
 * syncNomineesWithPeople, which needs both states to tell who was corrected and who was replaced.
 */
import { syncNomineesWithPeople } from '../../common/record-people/nominees';
import { getSameAddressLabel } from './home-address';
import { toHomeRequest } from './home-request';
import { HomePolicyRecord } from './home.model';
import { isCoveredSpouseIncomplete } from './proposer-accident.rules';
import {
  applyHomeProposerEntries,
  getHomeProposerEntries,
  getProposerAndCoveredSpouse,
  HOME_NOMINEES,
  HomeProposerRecord,
} from './proposer.rules';

/**
 * Tells syncNomineesWithPeople where a home policy keeps its nominees and which people they may
 * be.
 */
const HOME = { nominees: HOME_NOMINEES, people: getProposerAndCoveredSpouse };
const PROPERTY = {
  commAddrSame: 'no',
  address1: '14 Lake View Road',
  city: 'Pune',
  pincode: 411038,
};
const SELF = { relationshipWithProposer: 'SELF', sumInsured: 500000 };
/**
 * isSpouse compares with exactly this upper-case "SPOUSE". The person has no name yet, so the
 * names that a test finds later come from the entries.
 */
const SPOUSE = { relationshipWithProposer: 'SPOUSE', sumInsured: 500000 };

const person = (firstName: string, gender: string, lastName = 'Mehta') => ({
  firstName,
  lastName,
  dateOfBirth: '14/03/1978',
  gender,
  occupation: 'Teacher',
});

/**
 * Without arguments, neither the building nor the contents are insured. The clone keeps the
 * constants above unchanged, because the rules write into the record they are given.
 */
function home(sections: object = {}, proposer: object = {}): HomeProposerRecord {
  const homeProduct = { propertyDetails: PROPERTY, homeShield: null, homeContent: null };
  return structuredClone({
    homeProduct: { ...homeProduct, ...sections },
    proposer: { validatePan: 'No', ...proposer },
  }) as HomeProposerRecord;
}

/**
 * Starts from the record's own entries, so whatever isn't typed here, such as the address, stays
 * as the record has it. The spouse's gender is empty, as the form doesn't ask for it. The nominees
 * have no last name, which leads to full names with a space at the end.
 */
const typed = (record: HomeProposerRecord, gender = 'Male') => {
  const entries = getHomeProposerEntries(record);
  return {
    ...entries,
    proposer: { ...entries.proposer, ...person('Arvind', gender) },
    spouse: {
      ...person('Sunita', ''),
      nominee: { ...person('Om', 'Other', ''), relation: 'Son in law' },
    },
    nominee: { ...person('Isha', 'Female', ''), relation: 'Daughter' },
  };
};

it.each([
  [PROPERTY, 'Lives in the insured home: 14 Lake View Road, Pune'],
  [{ address1: '14 Lake View Road' }, 'Lives in the insured home: 14 Lake View Road'],
  [{}, 'Lives in the insured home'],
])('names the insured home as far as its address is known: %j', (propertyDetails, label) => {
  expect(getSameAddressLabel(home({ propertyDetails }) as HomePolicyRecord)).toBe(label);
});

// The saved commAddrSame is "no" in each row, so the expected values show that the box follows
// from comparing the addresses and not from that answer. A proposer without an address counts as
// living in the insured home.
it.each([
  ['nobody yet', {}, true],
  [
    'somebody at the insured home',
    { addressLine1: '14 Lake View Road', city: 'Pune', pincode: 411038 },
    true,
  ],
  ['somebody elsewhere', { addressLine1: '9 Hill Street', city: 'Pune', pincode: 411038 }, false],
])('the proposer is %s', (_, proposer, sameAddress) => {
  expect(getHomeProposerEntries(home({}, proposer)).home.sameAddress).toBe(sameAddress);
});

it('applies the entries to the record, and reads the same entries from it', () => {
  const record = home({}, { aadharNumber: '234123412346' });
  const entries = typed(record, 'Other');
  applyHomeProposerEntries(record, entries);
  // The record has its own spellings: "Other" is stored as "Others" and "Daughter" as "DAUGHTER".
  // The address comes from the insured home, and as that has no district, the city is expected in
  // its place.
  expect(record).toMatchObject({
    proposer: {
      dateofBirth: '14/03/1978',
      gender: 'Others',
      aadharNumber: '234123412346', // the form doesn't ask for this number
      addressLine1: '14 Lake View Road',
      district: 'Pune',
      pincode: 411038,
      nomineFirstName: 'Isha',
      nomineLastName: '',
      nomineeRelationShipWithProposer: 'DAUGHTER',
    },
  });
  const { proposer, nominee } = getHomeProposerEntries(record);
  expect({ proposer, nominee }).toEqual({ proposer: entries.proposer, nominee: entries.nominee });
});

// The rows differ only in kycDone. If the proposer has that field, the number is expected in the
// proposer's cKycNumber, otherwise in the record's cKYCNumber.
it.each([
  ['the record', {}, (record: HomeProposerRecord) => record.cKYCNumber],
  ['the proposer', { kycDone: 'No' }, ({ proposer }: HomeProposerRecord) => proposer.cKycNumber],
])('%s has no CKYC number until one is entered', (_, details, numberIn) => {
  const record = home({}, details);
  const enter = (cKYCNumber: string) => {
    const { proposer, ...entries } = typed(record);
    applyHomeProposerEntries(record, { ...entries, proposer: { ...proposer, cKYCNumber } });
    return numberIn(record);
  };
  // The three calls change the same record one after the other. An empty entry must not create the
  // field, but it must clear a number that was entered before.
  expect(['', '5001', ''].map(enter)).toEqual([undefined, '5001', '']);
});

/**
 * Checking the request instead of the record covers values wherever they are filled in, with the
 * entries or only when the request is built.
 */
const sent = (record: HomeProposerRecord) =>
  toHomeRequest(record as HomePolicyRecord, { product: '', building: '', contents: '' })
    .homeProduct;

// For an "Other" proposer, deriveSpouseGender returns "Other", and getGenderToSend makes that
// "Others" for the back end.
it.each([
  ['Male', 'Female'],
  ['Female', 'Male'],
  ['Other', 'Others'],
])('sends the gender of the spouse of a "%s" proposer as "%s"', (gender, expected) => {
  const record = home({ homeShield: { listPAInsuredDetails: [SPOUSE] } });
  applyHomeProposerEntries(record, typed(record, gender));
  expect(sent(record).homeShield!.listPAInsuredDetails).toMatchObject([
    { firstName: 'Sunita', gender: expected },
  ]);
});

it('sends the details of proposer and spouse with the field names of each section', () => {
  // The two sections disagree about the owner on purpose: the request must repeat the building's
  // "No" in the contents section.
  const building = { listPAInsuredDetails: [SELF, SPOUSE], proposerOwnerSame: 'No' };
  const contents = { listPACoverEmployees: [SELF, SPOUSE], proposerOwnerSame: 'Yes' };
  const record = home({ homeShield: building, homeContent: contents });
  const entries = typed(record);
  // The spouse has cover but no first name yet, which is enough to count as incomplete.
  expect(isCoveredSpouseIncomplete(record)).toBe(true);
  applyHomeProposerEntries(record, entries);
  expect(isCoveredSpouseIncomplete(record)).toBe(false);
  // The contents section has other names for the same details: firstName is name, dateOfBirth is
  // dateofBirth, and relationshipWithIsnured is insuredRelationship. "Isha " ends with a space
  // because the nominee's empty last name is still joined to the first.
  expect(sent(record)).toMatchObject({
    isCombo: true,
    homeShield: {
      twentyPersentageOfSI: 'yes',
      listPAInsuredDetails: [
        {
          firstName: 'Arvind',
          dateOfBirth: '14/03/1978',
          nomineeName: 'Isha ',
          relationshipWithIsnured: 'DAUGHTER',
        },
        { firstName: 'Sunita', nomineeGender: 'Others', relationshipWithIsnured: 'SON IN LAW' },
      ],
    },
    homeContent: {
      proposerOwnerSame: 'No',
      listPACoverEmployees: [
        { name: 'Arvind', dateofBirth: '14/03/1978', insuredRelationship: 'DAUGHTER' },
        { name: 'Sunita', insuredRelationship: 'SON IN LAW' },
      ],
    },
  });
  // Reading reverses the conversion: "Om " is split at the space into "Om" and an empty last name,
  // and "SON IN LAW" becomes "Son in law" again.
  expect(getHomeProposerEntries(record).spouse).toMatchObject({
    firstName: 'Sunita',
    nominee: entries.spouse.nominee,
  });
});

it("updates the birth dates of a couple where they are each other's nominees", () => {
  const record = home({ homeContent: { listPACoverEmployees: [SELF, SPOUSE] } });
  const entries = typed(record);
  applyHomeProposerEntries(record, {
    ...entries,
    spouse: { ...entries.spouse, nominee: { ...person('Arvind', 'Male'), relation: 'Spouse' } },
    nominee: { ...person('Sunita', 'Female'), relation: 'Spouse' },
  });
  // The copy is taken after the entries are applied, so in it both nominees still match the people
  // they stand for. Only then are the two birth dates changed.
  const before = structuredClone(record);
  record.proposer.dateofBirth = '14/03/1980';
  // Index 1 is the spouse, as the list starts with the proposer.
  record.homeProduct.homeContent!.listPACoverEmployees![1].dateofBirth = '02/11/1981';
  syncNomineesWithPeople(HOME, record, before);
  expect(record.proposer.nomineeDOB).toBe('02/11/1981');
  expect(sent(record).homeContent!.listPACoverEmployees).toMatchObject([
    { dateofBirth: '14/03/1980', nomineeDob: '02/11/1981' },
    { dateofBirth: '02/11/1981', nomineeName: 'Arvind Mehta', nomineeDob: '14/03/1980' },
  ]);
});

it('keeps the husband as the nominee after his wife has replaced him as the proposer', () => {
  const record = home({}, { firstName: 'Arvind', lastName: 'Mehta' });
  // Here the copy is older than the entries, so it has Arvind as the proposer. The nominee Arvind
  // now matches the former proposer, and he must not be renamed to Sunita as if her name were a
  // correction of his.
  const before = structuredClone(record);
  const entries = typed(record);
  applyHomeProposerEntries(record, {
    ...entries,
    proposer: { ...entries.proposer, ...person('Sunita', 'Female') },
    nominee: { ...person('Arvind', 'Male'), relation: 'Spouse' },
  });
  syncNomineesWithPeople(HOME, record, before);
  expect(record.proposer).toMatchObject({ firstName: 'Sunita', nomineFirstName: 'Arvind' });
});

it("corrects a spouse's nominee whose first name has two words", () => {
  const record = home({ homeContent: { listPACoverEmployees: [SELF, SPOUSE] } });
  const { proposer, spouse, ...entries } = typed(record);
  // The record keeps a spouse's nominee as one full name. toSpouseEntries splits "Arvind Kumar
  // Mehta" into "Arvind" and "Kumar Mehta", while the proposer has "Arvind Kumar" and "Mehta".
  // Comparing first and last names separately would therefore miss that they are the same person.
  const arvind = person('Arvind Kumar', 'Male');
  const nominee = { ...arvind, relation: 'Spouse' };
  applyHomeProposerEntries(record, {
    ...entries,
    proposer: { ...proposer, ...arvind },
    spouse: { ...spouse, nominee },
  });
  const before = structuredClone(record);
  record.proposer.firstName = 'Arwind Kumar';
  syncNomineesWithPeople(HOME, record, before);
  // The empty object matches whatever the proposer's own entry contains, so only the spouse's
  // nominee is checked.
  expect(sent(record).homeContent!.listPACoverEmployees).toMatchObject([
    {},
    { nomineeName: 'Arwind Kumar Mehta' },
  ]);
});
