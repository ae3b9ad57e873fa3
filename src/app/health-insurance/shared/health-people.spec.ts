/*
 * Tests the rules for insured people's ages and dates of birth. The main subject is the eldest
 * member's date: when the form may show it, who gets it in a price request, and which named person
 * contradicts it. The cases build small records around the same few dates, so a changed rule shows
 * up as a changed list of dates or a different name.
 */
import { getAgeErrorText } from '../../common/people/ages';
import {
  findMemberContradictingEldestDate,
  getPeopleForPriceRequest,
  HEALTH_INSURED_SETTINGS,
} from './health-people';
import { HealthPolicyRecord, InsuredDetailsData, newInsured } from './health.model';

/**
 * Months count from 0 here, so this is 15 June 2026. The ages below depend on this fixed day, not
 * on the day of the test run.
 */
const TODAY = new Date(2026, 5, 15);

// Most cases sit in pairs on both sides of a limit. From 16/03/2026 to 15/06/2026 is 91 days,
// which is accepted; a birth one day later gives 90 and is refused.
it.each([
  ['an adult who turns 18 today', 'Self', '15/06/2008', ''],
  ['an adult who turns 18 tomorrow', 'Self', '16/06/2008', 'at least 18'],
  ['a child of 91 days', 'Son', '16/03/2026', ''],
  ['a child of 90 days', 'Son', '17/03/2026', 'at least 91 days'],
  ['a child the day before turning 26', 'Son', '16/06/2000', ''],
  ['a child of 26', 'Son', '15/06/2000', '25 or younger'],
  ['an incomplete date', 'Son', '15/06', ''],
])('checks the age of %s', (_, relation, birthDate, problem) => {
  const errorText = getAgeErrorText(
    HEALTH_INSURED_SETTINGS.getAgeLimits(relation),
    birthDate,
    TODAY,
  );
  expect(errorText).toContain(problem);
  // Every text contains an empty text, so the line above can't fail when no problem is expected.
  // This one makes sure that the error text is then really empty.
  expect(!errorText).toBe(!problem);
});

// All members start with the same date. It stays for a person with a name or for the only adult,
// and becomes empty for two unnamed adults, because either could be the eldest.
it.each([
  ['the only adult', ['Self', 'Son'], '', ['14/03/1978', '']],
  ['one of two adults', ['Self', 'Father'], '', ['', '']],
  ['people with names', ['Self', 'Father'], 'Arvind', ['14/03/1978', '14/03/1978']],
])('shows only dates of birth that are certain, for %s', (_, relations, firstName, births) => {
  const insuredDetailsData = relations.map((relationshipWithProposer) => ({
    relationshipWithProposer,
    firstName,
    dateOfBirth: '14/03/1978',
  }));
  const people = HEALTH_INSURED_SETTINGS.getInsuredPeople({
    insuredDetailsData,
  } as unknown as HealthPolicyRecord);
  expect(people.map(({ dateOfBirth }) => dateOfBirth)).toEqual(births);
});

it.each<[string, Partial<InsuredDetailsData>[], string[]]>([
  ['nobody has a name yet', [{}, {}], ['14/03/1978', '']],
  [
    'a second person has the wellness benefit',
    [{}, { isHealthNWellnessBenefitCoverageSelected: 'Yes' }],
    ['14/03/1978', '14/03/1978'],
  ],
  [
    'everybody has a name',
    [
      { firstName: 'Arvind', dateOfBirth: '02/11/1981' },
      { firstName: 'Sunita', dateOfBirth: '14/03/1978' },
    ],
    ['02/11/1981', '14/03/1978'],
  ],
  [
    'the eldest member joins later',
    [{ firstName: 'Arvind', dateOfBirth: '02/11/1981' }, {}, {}],
    ['02/11/1981', '14/03/1978', ''],
  ],
])(
  'requests a price with the known dates of birth, and with the eldest member’s, if %s',
  (_, people, births) => {
    // Everybody here is an adult ("Self"), so any person without a name can take the eldest
    // member's date.
    const record = {
      calculatePremiumData: { elderMemberDob: '14/03/1978', planType: '', installmentTerm: '1' },
      insuredDetailsData: people.map((one) => ({ ...newInsured('Self'), ...one })),
    };
    // The copy proves that the request gets new objects: dates filled in for the back end must not
    // end up in the record.
    const before = structuredClone(record);
    expect(getPeopleForPriceRequest(record).map(({ dateOfBirth }) => dateOfBirth)).toEqual(births);
    expect(record).toEqual(before);
  },
);

const born = (firstName: string, dateOfBirth: string, relation = 'Spouse') => ({
  ...newInsured(relation),
  ...{ firstName, dateOfBirth },
});
const ARVIND = born('Arvind', '14/03/1978', 'Self');
const SUNITA = born('Sunita', '02/11/1981');

// An unnamed adult excuses a date that nobody has, but not a named person who is older. With
// "14/03/2000" as the eldest date, Arvind, born in 1978, is reported although his spouse has no
// name yet.
it.each([
  ['it is that of a named person', '14/03/1978', [ARVIND, SUNITA], undefined],
  ['nobody is so old', '01/02/1952', [ARVIND, SUNITA], 'Arvind'],
  [
    'an adult without a name can be the eldest',
    '01/02/1952',
    [ARVIND, newInsured('Father')],
    undefined,
  ],
  ['only a child has no name', '01/02/1952', [ARVIND, newInsured('Son')], 'Arvind'],
  ['a named person is older', '14/03/2000', [ARVIND, newInsured('Spouse')], 'Arvind'],
  ['nobody has a name yet', '14/03/2000', [newInsured('Self')], undefined],
  ['the saved quote omits it', '', [ARVIND], undefined],
])(
  'finds a person who contradicts the eldest member’s date of birth if %s',
  (_, elderMemberDob, people, misfit) => {
    const calculatePremiumData = { elderMemberDob, planType: '', installmentTerm: '1' };
    const found = findMemberContradictingEldestDate({
      calculatePremiumData,
      insuredDetailsData: people,
    });
    expect(found?.firstName).toBe(misfit);
  },
);
