import { newPerson } from './accident.model';
import { accidentPlan } from './plan.product';
import { enterFamily, everybody, familyEntries, turn } from './plan.rules';

const PLAN = accidentPlan({ name: 'Plan', root: '/plan', coverScreen: 'covers' });

function family() {
  const record = PLAN.newRecord();
  record.insuredDetails = ['Arvind', 'Rohan', 'Karan'].map((firstName, at) => ({
    ...{ ...newPerson(at ? 'Son' : 'Self'), firstName, sumInsured: 500000 },
  }));
  return record;
}

const names = (people: readonly { firstName: string }[]) => people.map((one) => one.firstName);

it('gives everybody their place back, in whatever order they go and come', () => {
  const record = family();
  turn(record, 1, false);
  turn(record, 2, false);
  expect([names(record.insuredDetails), names(everybody(record))]).toEqual([
    ['Arvind'],
    ['Arvind', 'Rohan', 'Karan'],
  ]);
  turn(record, 2, true);
  expect(names(record.insuredDetails)).toEqual(['Arvind', 'Karan']);
  turn(record, 1, true);
  expect(names(record.insuredDetails)).toEqual(['Arvind', 'Rohan', 'Karan']);
});

it('insures each person for a new sum too', () => {
  const record = family();
  const entries = { ...familyEntries(record, 0), sumInsured: '1000000' };
  enterFamily(record, entries, record.insuredDetails);
  expect(record.insuredDetails.map(({ sumInsured }) => sumInsured)).toEqual(Array(3).fill(1000000));
});
