import { ageProblem } from '../../common/people/ages';
import { HEALTH_PEOPLE } from './health-people';
import { HealthPolicyRecord } from './health.model';

const TODAY = new Date(2026, 5, 15);

it.each([
  ['an adult who turns 18 today', 'Self', '15/06/2008', ''],
  ['an adult who turns 18 tomorrow', 'Self', '16/06/2008', 'at least 18'],
  ['a child of 91 days', 'Son', '16/03/2026', ''],
  ['a child of 90 days', 'Son', '17/03/2026', 'at least 91 days'],
  ['a child the day before turning 26', 'Son', '16/06/2000', ''],
  ['a child of 26', 'Son', '15/06/2000', 'at most 25'],
  ['a date that is half typed', 'Son', '15/06', ''],
])('judges the age of %s', (_, relation, birthDate, problem) => {
  const told = ageProblem(HEALTH_PEOPLE.ageLimits(relation), birthDate, TODAY);
  expect(told).toContain(problem);
  expect(!told).toBe(!problem);
});

it.each([
  ['the only adult', ['Self', 'Son'], '', ['14/03/1978', '']],
  ['one of two adults', ['Self', 'Father'], '', ['', '']],
  ['somebody with a name', ['Self', 'Father'], 'Arvind', ['14/03/1978', '14/03/1978']],
])('knows the birth date of %s', (_, relations, firstName, births) => {
  const insuredDetailsData = relations.map((relationshipWithProposer) => ({
    relationshipWithProposer,
    firstName,
    dateOfBirth: '14/03/1978',
  }));
  const people = HEALTH_PEOPLE.entries({ insuredDetailsData } as unknown as HealthPolicyRecord);
  expect(people.map(({ dateOfBirth }) => dateOfBirth)).toEqual(births);
});
