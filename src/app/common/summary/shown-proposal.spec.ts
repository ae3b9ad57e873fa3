/*
 * Checks which changes to a proposal need another consent and which sections are reported as
 * changed. The two tables at the start compare the `facts` hash from `hashShownProposal` before
 * and after a change; equal hashes mean that the consent stays valid. The group at the end uses
 * travellers' names as headings, so that a heading can change along with its section.
 */
import { Product } from '../product/product';
import { Nominee } from '../product/product-nominees';
import { createProposerFacts } from './facts';
import {
  getHeadingsOfChangedSections,
  getProposalChangedMessage,
  hashShownProposal,
} from './shown-proposal';
import { SummarySection } from './summary-settings';

const RECORD = {
  firstName: 'Arvind',
  middleName: '',
  lastName: 'Mehta',
  mobile: '9812044321',
  premium: 16_834,
};
const PRODUCT = {
  premium: ({ premium }: typeof RECORD) => premium,
  // The record is its own customer, so a case can change the name or the mobile number directly in
  // the record.
  customer: (record: typeof RECORD) => record,
} as unknown as Product<typeof RECORD>;

const people: SummarySection = {
  heading: 'People',
  screen: 'people',
  facts: [
    ['Self', 'Arvind Mehta, 14/03/1978'],
    ['Spouse', 'Sunita Mehta'],
    ['Income', '₹1.5 lakh'],
  ],
};
/**
 * The empty nominee and the empty answer are left out of the hash. Filling in either one therefore
 * adds a text and makes the consent invalid.
 */
const proposer: SummarySection = {
  heading: 'Proposer',
  screen: 'proposer',
  facts: [
    ['Name', 'Arvind Mehta'],
    ['E-mail', 'neX@example.com', 'masked'],
    ['Address', '14 Lake View Road, Pune'],
    ['Nominee', ''],
  ],
  answers: [
    { ask: 'Who smokes?', who: 'Arvind' },
    { ask: 'Who is ill?', who: '' },
  ],
};
/**
 * Keeps the mark of the fact, so a masked fact stays masked with its new text.
 */
const withFact = (section: SummarySection, label: string, text: string): SummarySection => ({
  ...section,
  facts: section.facts.map((fact) => (fact[0] === label ? [label, text, fact[2]] : fact)),
});

it.each<[boolean, string, SummarySection[], Partial<typeof RECORD>?]>([
  [true, 'the order', [proposer, { ...people, facts: [...people.facts].reverse() }]],
  [true, 'the spelling', [people, withFact(proposer, 'Address', '14, LAKE VIEW ROAD , Pune')]],
  [true, 'a masked fact', [people, withFact(proposer, 'E-mail', 'meX@example.com')]],
  [
    true,
    'the middle name, which the KYC register has added',
    [people, withFact(proposer, 'Name', 'ARVIND KUMAR MEHTA')],
    { firstName: 'ARVIND', middleName: 'KUMAR', lastName: 'MEHTA' },
  ],
  [
    false,
    'the first name together with the middle name',
    [people, withFact(proposer, 'Name', 'Anil Kumar Mehta')],
    { firstName: 'Anil', middleName: 'Kumar' },
  ],
  [false, 'the name of an insured person', [withFact(people, 'Spouse', 'Sunitha Mehta'), proposer]],
  [false, 'the nominee', [people, withFact(proposer, 'Nominee', 'Sunita Mehta')]],
  [false, 'a decimal point', [withFact(people, 'Income', '₹15 lakh'), proposer]],
  [false, 'an answer', [people, { ...proposer, answers: [{ ask: 'Who is ill?', who: 'Arvind' }] }]],
  [false, 'the price', [people, proposer], { premium: 16_835 }],
  [false, 'the mobile number in full', [people, proposer], { mobile: '9712044321' }],
])('the consent stays valid (%s) after a change of %s', (goesOn, _, sections, change) => {
  // The sections and the record vary separately: the price and mobile cases keep the same
  // sections, so only the values taken from the record can change the hash.
  const { facts } = hashShownProposal(PRODUCT, [people, proposer], RECORD);
  expect(hashShownProposal(PRODUCT, sections, { ...RECORD, ...change }).facts === facts).toBe(
    goesOn,
  );
});

it.each<[boolean, string, Nominee]>([
  [true, 'no birth date', { dateOfBirth: undefined }],
  [true, 'another birth date', { dateOfBirth: '03/11/1981' }],
  [false, 'another name', { firstName: 'Anita' }],
  [false, 'another relationship', { relation: 'Sister' }],
])('the consent stays valid (%s) if the nominee in the saved quote has %s', (goesOn, _, told) => {
  const nominee = {
    ...{ firstName: 'Sunita', lastName: 'Mehta', dateOfBirth: '02/11/1981' },
    relation: 'SPOUSE',
  };
  // Both hashes use the same record and section, so a difference can come only from the nominee.
  const [before, now] = [nominee, { ...nominee, ...told }].map((one) => {
    const facts = createProposerFacts(PRODUCT.customer(RECORD), { address: '', nominee: one });
    return hashShownProposal(PRODUCT, [{ ...proposer, facts }], RECORD).facts;
  });
  expect(now === before).toBe(goesOn);
});

describe('with a section for each traveller, under their name', () => {
  const traveller = (heading: string, nominee: string): SummarySection => ({
    heading,
    screen: 'people',
    facts: [['Nominee', nominee]],
  });
  // Isha is both a nominee and a traveller, so the cases show that a name in a fact isn't confused
  // with a heading.
  const agreed = [traveller('Asha', 'Isha'), traveller('Isha', 'Ravi'), proposer];

  // With Eesha, both sections are reported: Asha's because the nominee differs, and Eesha's
  // because the heading is part of the hashed text. Kabir has no agreed section to compare with,
  // so he is reported as new. A removed traveller has no current section that could be named.
  it.each<[string, string[], SummarySection[]]>([
    ['no change', [], agreed],
    [
      'a corrected name, which is also the name of a nominee',
      ['Asha', 'Eesha'],
      [traveller('Asha', 'Eesha'), traveller('Eesha', 'Ravi'), proposer],
    ],
    ['a new traveller', ['Kabir'], [...agreed, traveller('Kabir', 'Ravi')]],
    ['a removed traveller', [], [agreed[0], proposer]],
  ])('%s: reports changes in %j', (_, headings, sections) => {
    const [before, now] = [agreed, sections].map((all) => hashShownProposal(PRODUCT, all, RECORD));
    expect(getHeadingsOfChangedSections(before, now)).toEqual(headings);
  });

  it('names the section of a corrected traveller by the new name', () => {
    // Asha's nominee is still Isha here, so only one section differs. The full stop right after
    // the name in the expected text proves that no other heading follows.
    const now = [agreed[0], traveller('Eesha', 'Ravi'), proposer];
    expect(getProposalChangedMessage(agreed, now)).toContain('see “Eesha”. Check');
  });
});
