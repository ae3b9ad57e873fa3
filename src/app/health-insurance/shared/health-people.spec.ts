import { ageProblem } from '../../common/people/ages';
import { HEALTH_PEOPLE, peopleToPrice } from './health-people';
import { HealthPolicyRecord, InsuredDetailsData, newInsured } from './health.model';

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

it.each<[string, Partial<InsuredDetailsData>[], string[]]>([
  ['nobody is known', [{}, {}], ['14/03/1978', '']],
  [
    'a second person wants the wellness benefit',
    [{}, { isHealthNWellnessBenefitCoverageSelected: 'Yes' }],
    ['14/03/1978', '14/03/1978'],
  ],
  [
    'all are known',
    [
      { firstName: 'Arvind', dateOfBirth: '02/11/1981' },
      { firstName: 'Sunita', dateOfBirth: '14/03/1978' },
    ],
    ['02/11/1981', '14/03/1978'],
  ],
  [
    'the eldest was said to be older',
    [
      { firstName: 'Arvind', dateOfBirth: '02/11/1981' },
      { firstName: 'Sunita', dateOfBirth: '15/03/1978' },
    ],
    ['02/11/1981', '14/03/1978'],
  ],
  [
    'the eldest was said to be younger',
    [
      { firstName: 'Arvind', dateOfBirth: '13/03/1978' },
      { firstName: 'Sunita', dateOfBirth: '02/11/1981' },
    ],
    ['14/03/1978', '02/11/1981'],
  ],
])('asks for a price with birth dates that fit when %s', (_, people, births) => {
  const record = {
    calculatePremiumData: { elderMemberDob: '14/03/1978', planType: '', installmentTerm: '1' },
    insuredDetailsData: people.map((one) => ({ ...newInsured('Self'), ...one })),
  };
  const before = structuredClone(record);
  expect(peopleToPrice(record).map(({ dateOfBirth }) => dateOfBirth)).toEqual(births);
  expect(record).toEqual(before);
});
