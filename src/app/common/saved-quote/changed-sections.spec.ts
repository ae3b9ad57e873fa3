import { Fact } from '../look/facts.component';
import { Section } from '../session/page-models';
import { changedSectionsText } from './changed-sections';

const section = (heading: string, ...facts: Fact[]): Section => ({ heading, facts });
const before = [
  section('People', ['Daughter', 'Isha Rao, 03/05/2012'], ['Spouse', 'Sunita Rao, 12/03/1980']),
  section('Health', ['Isha', 'Asthma, June 2020'], ['Sunita', '']),
  section('Proposer', ['Address', '14 Lake View Road, Pune 411001'], ['Nominee', 'Isha Rao']),
];

it.each<[string, string, Section[]]>([
  ['nothing', '', before],
  [
    'a corrected name, which other sections repeat',
    '“People” (Ishani Rao)',
    JSON.parse(JSON.stringify(before).replaceAll('Isha', 'Ishani')) as Section[],
  ],
  [
    'an illness that comes to somebody else',
    '“Health”',
    [before[0], section('Health', ['Isha', ''], ['Sunita', 'Asthma, June 2020']), before[2]],
  ],
  [
    'what a reply leaves out',
    '“People”',
    [section('People', ['Daughter', undefined as never]), ...before.slice(1)],
  ],
  [
    'a new address, and a section that is gone',
    '“Proposer” (16 Hill Road) and “Health”',
    [
      before[0],
      section('Proposer', ['Address', '16 Hill Road, Pune 411001'], ['Nominee', 'Isha Rao']),
    ],
  ],
  [
    'somebody under whose name a section stands',
    '“Kabir” (Illness: Yes)',
    [before[0], section('Kabir', ['Illness', 'Yes']), before[2]],
  ],
])('tells %s', (_, text, now) => {
  expect(changedSectionsText(before, now)).toBe(text);
});

it('tells of whoever comes as another one leaves, and not of who stays', () => {
  const [asha, isha, kabir] = ['Asha', 'Isha', 'Kabir'].map((name) =>
    section(name, ['Name', name]),
  );
  expect(changedSectionsText([asha, isha], [isha, kabir])).toBe('“Kabir” (Kabir)');
});

it('tells each of two people who have corrected the same answer', () => {
  const travellers = (isIll: string) =>
    ['Asha', 'Ravi'].map((name) => section(name, ['Illness', isIll]));
  expect(changedSectionsText(travellers('No'), travellers('Yes'))).toBe(
    '“Asha” (Illness: Yes) and “Ravi” (Illness: Yes)',
  );
});
