import { DEVUDUD, newTraveller } from './devudud.model';
import { enterProposer, enterTravellers, missingScreen, travellersIn } from './devudud.rules';

const LISTS = { relations: ['Self', 'Son'], nominees: ['Spouse'] };

it.each([
  ['Self', 'Arvind', ''],
  ['Son', '', 'wf-proposer-details'],
])('a traveller who is "%s" leaves %j as proposer', (relation, proposer, missing) => {
  const record = DEVUDUD.newRecord();
  const arvind = { firstName: 'Arvind', lastName: 'Mehta', dateofBirth: '14/03/1978' };
  record.travellerDetails = [
    {
      ...newTraveller(),
      ...arvind,
      relationshipWithProposer: 'Self',
      passportNo: 'N2044171',
      nominee: { relationShip: 'Spouse', firstName: 'Sunita', dateOfBirth: '02/11/1981' },
    },
  ];
  enterProposer(record, { ...arvind, addressLine1: '14 Lake View Road', city: 'Pune' });

  const [known] = travellersIn(record);
  enterTravellers(record, [{ ...known, relation, sex: 'Male' }], LISTS);
  expect(record.proposer).toMatchObject({ firstName: proposer, addressLine1: '14 Lake View Road' });
  expect(missingScreen(record)).toBe(missing);
});
