/*
 * Checks the message that tells which sections of a quote differ between two versions. Cases start
 * from `before` or from small sections built on the spot, and compare the whole text, so order,
 * quotation marks and the facts in brackets all count.
 */
import { Fact } from '../look/facts.component';
import { Section } from '../session/page-models';
import { describeChangedSections } from './changed-sections';

const section = (heading: string, ...facts: Fact[]): Section => ({ heading, facts });
const before = [
  section('People', ['Daughter', 'Isha Rao, 03/05/2012'], ['Spouse', 'Sunita Rao, 12/03/1980']),
  section('Health', ['Isha', 'Asthma, June 2020'], ['Sunita', '']),
  section('Proposer', ['Address', '14 Lake View Road, Pune 411001'], ['Nominee', 'Isha Rao']),
];

// The current sections set the order, and missing ones come last, hence Proposer before Health.
// Only new parts of a fact appear: "Pune 411001" was there before, so "16 Hill Road" remains.
it.each<[string, string, Section[]]>([
  ['no change', '', before],
  [
    'a corrected name, which other sections repeat',
    '“People” (Ishani Rao)',
    JSON.parse(JSON.stringify(before).replaceAll('Isha', 'Ishani')) as Section[],
  ],
  [
    'an illness that moves to another person',
    '“Health”',
    [before[0], section('Health', ['Isha', ''], ['Sunita', 'Asthma, June 2020']), before[2]],
  ],
  [
    'a fact that the reply omits',
    '“People”',
    [section('People', ['Daughter', undefined as never]), ...before.slice(1)],
  ],
  [
    'a new address and a missing section',
    '“Proposer” (16 Hill Road) and “Health”',
    [
      before[0],
      section('Proposer', ['Address', '16 Hill Road, Pune 411001'], ['Nominee', 'Isha Rao']),
    ],
  ],
  [
    'a section that has the name of a person as its heading',
    '“Kabir” (Illness: Yes)',
    [before[0], section('Kabir', ['Illness', 'Yes']), before[2]],
  ],
])('describes %s', (_, text, now) => {
  expect(describeChangedSections(before, now)).toBe(text);
});

it('describes a person who replaces another one, but not the one who stays', () => {
  const [asha, isha, kabir] = ['Asha', 'Isha', 'Kabir'].map((name) =>
    section(name, ['Name', name]),
  );
  // Isha pairs by heading. Both lists have two sections, so the leftover Asha pairs with Kabir
  // instead of being listed as removed.
  expect(describeChangedSections([asha, isha], [isha, kabir])).toBe('“Kabir” (Kabir)');
});

it('describes the same new answer for each of two people', () => {
  const travellers = (isIll: string) =>
    ['Asha', 'Ravi'].map((name) => section(name, ['Illness', isIll]));
  // Both sections change from "No" to "Yes". If that counted as a repeated correction, Ravi would
  // be left out.
  expect(describeChangedSections(travellers('No'), travellers('Yes'))).toBe(
    '“Asha” (Illness: Yes) and “Ravi” (Illness: Yes)',
  );
});
