import { hasUnnamed } from './proposer-accident.rules';
import { enterHomeProposer, homeProposerEntries, ProposedHome } from './proposer.rules';

const PROPERTY = {
  commAddrSame: 'no',
  address1: '14 Lake View Road',
  city: 'Pune',
  pincode: 411038,
};
const SELF = { relationshipWithProposer: 'SELF', sumInsured: 500000 };
const SPOUSE = { relationshipWithProposer: 'SPOUSE', sumInsured: 500000 };

const person = (firstName: string, gender: string, lastName = 'Mehta') => ({
  firstName,
  lastName,
  dateOfBirth: '14/03/1978',
  gender,
  occupation: 'Teacher',
});

function home(sections: object = {}, proposer: object = {}): ProposedHome {
  const homeProduct = { propertyDetails: PROPERTY, homeShield: null, homeContent: null };
  return structuredClone({
    homeProduct: { ...homeProduct, ...sections },
    proposer: { validatePan: 'No', ...proposer },
  }) as ProposedHome;
}

const typed = (record: ProposedHome, gender = 'Male') => {
  const entries = homeProposerEntries(record);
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
  ['nobody yet', {}, true],
  [
    'somebody at the insured home',
    { addressLine1: '14 Lake View Road', city: 'Pune', pincode: 411038 },
    true,
  ],
  ['somebody elsewhere', { addressLine1: '9 Hill Street', city: 'Pune', pincode: 411038 }, false],
])('the proposer is %s', (_, proposer, sameAddress) => {
  expect(homeProposerEntries(home({}, proposer)).home.sameAddress).toBe(sameAddress);
});

it('sends what was typed, and shows it again', () => {
  const record = home({}, { aadharNumber: '234123412346' });
  const entries = typed(record, 'Other');
  expect(entries.proposer.aadharNumber).toBe('XXXXXXXX2346');
  enterHomeProposer(record, entries);
  expect(record).toMatchObject({
    process: 'ProposerCommunicationDetails',
    proposer: {
      dateofBirth: '14/03/1978',
      gender: 'Others',
      aadharNumber: '234123412346',
      addressLine1: '14 Lake View Road',
      district: 'Pune',
      pincode: 411038,
      nomineFirstName: 'Isha',
      nomineLastName: '',
      nomineeRelationShipWithProposer: 'DAUGHTER',
    },
  });
  const { proposer, nominee } = homeProposerEntries(record);
  expect({ proposer, nominee }).toEqual({ proposer: entries.proposer, nominee: entries.nominee });
});

it.each([
  ['Male', 'Female'],
  ['Female', 'Male'],
  ['Other', 'Others'],
])('the spouse of a proposer "%s" is "%s"', (gender, expected) => {
  const record = home({ homeShield: { listPAInsuredDetails: [SPOUSE] } });
  enterHomeProposer(record, typed(record, gender));
  expect(record.homeProduct.homeShield!.listPAInsuredDetails).toMatchObject([
    { firstName: 'Sunita', gender: expected },
  ]);
});

it('names everybody with accident cover, as each section calls it', () => {
  const building = { listPAInsuredDetails: [SELF, SPOUSE], proposerOwnerSame: 'No' };
  const contents = { listPACoverEmployees: [SELF, SPOUSE], proposerOwnerSame: 'Yes' };
  const record = home({ homeShield: building, homeContent: contents });
  const entries = typed(record);
  expect(hasUnnamed(record.homeProduct)).toBe(true);
  enterHomeProposer(record, entries);
  expect(hasUnnamed(record.homeProduct)).toBe(false);
  const { homeContent, homeShield } = record.homeProduct;
  expect(homeShield!.listPAInsuredDetails).toMatchObject([
    {
      firstName: 'Arvind',
      dateOfBirth: '14/03/1978',
      nomineeName: 'Isha ',
      relationshipWithIsnured: 'DAUGHTER',
    },
    { firstName: 'Sunita', nomineeGender: 'Others', relationshipWithIsnured: 'SON IN LAW' },
  ]);
  expect(homeContent).toMatchObject({
    proposerOwnerSame: 'No',
    listPACoverEmployees: [
      { name: 'Arvind', dateofBirth: '14/03/1978', insuredRelationship: 'DAUGHTER' },
      { name: 'Sunita', insuredRelationship: 'SON IN LAW' },
    ],
  });
  expect(homeProposerEntries(record).spouse).toMatchObject({
    firstName: 'Sunita',
    nominee: entries.spouse.nominee,
  });
});
