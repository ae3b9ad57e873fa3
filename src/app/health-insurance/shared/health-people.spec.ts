import { ageErrorText } from '../../common/people/ages';
import {
  findBirthDateMismatch,
  HEALTH_INSURED_SETTINGS,
  peopleForPriceRequest,
} from './health-people';
import { HealthPolicyRecord, InsuredDetailsData, newInsured } from './health.model';

const TODAY = new Date(2026, 5, 15);

it.each([
  ['an adult who turns 18 today', 'Self', '15/06/2008', ''],
  ['an adult who turns 18 tomorrow', 'Self', '16/06/2008', 'at least 18'],
  ['a child of 91 days', 'Son', '16/03/2026', ''],
  ['a child of 90 days', 'Son', '17/03/2026', 'at least 91 days'],
  ['a child the day before turning 26', 'Son', '16/06/2000', ''],
  ['a child of 26', 'Son', '15/06/2000', '25 or younger'],
  ['a date that is half typed', 'Son', '15/06', ''],
])('judges the age of %s', (_, relation, birthDate, problem) => {
  const told = ageErrorText(HEALTH_INSURED_SETTINGS.ageLimits(relation), birthDate, TODAY);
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
  const people = HEALTH_INSURED_SETTINGS.insuredPeople({
    insuredDetailsData,
  } as unknown as HealthPolicyRecord);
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
    'the eldest joins later',
    [{ firstName: 'Arvind', dateOfBirth: '02/11/1981' }, {}, {}],
    ['02/11/1981', '14/03/1978', ''],
  ],
])('asks for a price with true birth dates, and the eldest’s, when %s', (_, people, births) => {
  const record = {
    calculatePremiumData: { elderMemberDob: '14/03/1978', planType: '', installmentTerm: '1' },
    insuredDetailsData: people.map((one) => ({ ...newInsured('Self'), ...one })),
  };
  const before = structuredClone(record);
  expect(peopleForPriceRequest(record).map(({ dateOfBirth }) => dateOfBirth)).toEqual(births);
  expect(record).toEqual(before);
});

const born = (firstName: string, dateOfBirth: string, relation = 'Spouse') => ({
  ...newInsured(relation),
  ...{ firstName, dateOfBirth },
});
const ARVIND = born('Arvind', '14/03/1978', 'Self');
const SUNITA = born('Sunita', '02/11/1981');

it.each([
  ['one of them', '14/03/1978', [ARVIND, SUNITA], undefined],
  ['nobody so old', '01/02/1952', [ARVIND, SUNITA], 'Arvind'],
  ['somebody who is not named yet', '01/02/1952', [ARVIND, newInsured('Father')], undefined],
  ['no child', '01/02/1952', [ARVIND, newInsured('Son')], 'Arvind'],
  ['somebody too young', '14/03/2000', [ARVIND, newInsured('Spouse')], 'Arvind'],
  ['nobody yet', '14/03/2000', [newInsured('Self')], undefined],
  ['whom a saved quote does not tell', '', [ARVIND], undefined],
])('finds who does not fit when the eldest is %s', (_, elderMemberDob, people, misfit) => {
  const calculatePremiumData = { elderMemberDob, planType: '', installmentTerm: '1' };
  const found = findBirthDateMismatch({ calculatePremiumData, insuredDetailsData: people });
  expect(found?.firstName).toBe(misfit);
});
