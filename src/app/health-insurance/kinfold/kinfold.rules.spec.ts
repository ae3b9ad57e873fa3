/*
 * Tests the rules for the family form, the saved quote, the proposer and the request on small
 * invented policies. `policyOf` builds a record from relations, names and ages, and most tests
 * start from the shared `FAMILY`. They change a clone of it, because a change to the constant
 * itself would leak into later tests. Ages are turned into birth dates relative to the current
 * year, so the age limits give the same results in later years.
 */
import { KINFOLD_HABITS } from '../../../environments/insurer/health';
import { newIllness } from '../../common/medical/medical.rules';
import { toKinfoldRequest } from './kinfold-request';
import { KinfoldModel, newKinfoldInsured, newKinfoldRecord } from './kinfold.model';
import { KINFOLD } from './kinfold.product';
import {
  applyFirstFormEntries,
  findFirstIncompleteScreen,
  readFirstFormEntries,
  setRecipientAndFillProposer,
  syncSelfAndProposer,
} from './kinfold.rules';
import { setWellnessForTwoAdults } from './people';
import { createSummarySections } from './policy-summary/sections';
import { TERM_CHOICE } from './price.rules';
import { withDefaultHealthAnswers } from './questions';

const year = new Date().getFullYear();
/**
 * With a birthday on 1 January, the person has already reached the age on whatever day the tests
 * run. In 2030, an age of 48 gives 01/01/1982.
 */
const bornAt = (age: number) => `01/01/${year - age}`;

/**
 * Everybody gets the same gender, height and occupation, even a mother or a young child, so that a
 * test only has to name what matters to it. `proposerInfo` stays as in a new record, even if the
 * relation 'Self' is among the people.
 */
function policyOf(...people: [relation: string, firstName: string, age: number][]): KinfoldModel {
  const insuredDetails = people.map(([relation, firstName, age]) => {
    const member = newKinfoldInsured(relation);
    const known = { firstName, dateOfBirth: bornAt(age), gender: 'Male' };
    Object.assign(member.insuredInformation, known, { height: 170, occupation: 'Teacher' });
    return member;
  });
  return { ...newKinfoldRecord(), insuredDetails };
}

/**
 * One person for each case of the age rules: the proposer, a son who is an adult at 20 and a son
 * who is a minor at 10.
 */
const FAMILY = policyOf(['Self', 'Arvind', 48], ['Son', 'Rohan', 20], ['Son', 'Kabir', 10]);
const namesWithBenefit = ({ insuredDetails }: KinfoldModel) =>
  insuredDetails
    .map((one) => one.insuredInformation)
    .filter((one) => one.isHealthNWellnessBenefitCoverageSelected === 'Yes')
    .map(({ firstName }) => firstName);

it('gives the wellness benefit by age, and sends it in all three places', () => {
  const record = structuredClone(FAMILY);
  setWellnessForTwoAdults(record, true);
  expect(namesWithBenefit(record)).toEqual(['Arvind', 'Rohan']);
  // Rohan counts as a child here although he is 20 and gets the benefit as an adult: 1 adult and 2
  // children make 3 members. The dot in the name stands in for the last name, which is empty.
  expect(toKinfoldRequest(record)).toMatchObject({
    noOfMembers: 3,
    noOfAdults: 1,
    noOfChilds: 2,
    proposer: { name: 'Arvind .', clientCode: 'string', isSelfInsured: 'Yes' },
    insuredDetails: Array(3).fill({ memberId: 15161 }),
    product: { isHealthNWellnessBenefitCoverageSelected: 'Yes', isInstallmentSelected: 'No' },
    insurerDetails: [
      { firstName: 'Arvind', healthAndWellnessCover: true },
      { firstName: 'Rohan', healthAndWellnessCover: true },
      { firstName: 'Kabir', healthAndWellnessCover: false },
    ],
  });
  setWellnessForTwoAdults(record, false);
  expect(namesWithBenefit(record)).toEqual([]);
});

it("keeps each person's details when another person is removed", () => {
  const record = withDefaultHealthAnswers(structuredClone(FAMILY));
  record.insuredDetails[2].medicalQuestions!.medicalQuestionOne = 'Yes';
  // Rohan is about to be removed, and Kabir then moves to his index. The benefit is set here so
  // that the last check would notice if it passed to Kabir.
  record.insuredDetails[1].insuredInformation.isHealthNWellnessBenefitCoverageSelected = 'Yes';
  const entries = readFirstFormEntries(record);
  const [self, , kabir] = entries.members;
  // Kabir is second in this list, but his `known` is still 2, which is how `applyFirstFormEntries`
  // finds his earlier details. The first member asks for the benefit with an age of 17, which has
  // to be refused.
  const members = [{ ...self, wellness: true, dateOfBirth: bornAt(17) }, kabir];
  applyFirstFormEntries(record, { ...entries, members }, record.insuredDetails);
  expect(record.insuredDetails[1]).toMatchObject({
    insuredInformation: { firstName: 'Kabir', occupation: '' }, // children have no occupation
    medicalQuestions: { medicalQuestionOne: 'Yes' },
  });
  expect(namesWithBenefit(record)).toEqual([]); // too young after the correction
});

// From 10 to 20 the birth date changes, so a missing occupation becomes '' and has to be entered.
// From 20 to 20 the date is the same, so the occupation stays undefined and isn't asked for.
it.each([
  [10, 20, ''],
  [20, 20, undefined], // a saved quote can omit it
])(
  'for a son whose age is corrected from %i to %i, has the occupation %j',
  (before, now, asked) => {
    const record = policyOf(['Son', 'Rohan', before]);
    delete record.insuredDetails[0].insuredInformation.occupation;
    const entries = readFirstFormEntries(record);
    const members = [{ ...entries.members[0], dateOfBirth: bornAt(now) }];
    applyFirstFormEntries(record, { ...entries, members }, record.insuredDetails);
    expect(record.insuredDetails[0].insuredInformation.occupation).toBe(asked);
  },
);

it('fills in the details of a proposer who joins the insured people, and copies later changes both ways', () => {
  const parents = policyOf(['Father', 'Mahesh', 75], ['Mother', 'Leela', 72]);
  const proposer = { firstName: 'Arvind', lastName: 'Rao', occupation: 'Teacher' };
  Object.assign(parents.proposerInfo, proposer);
  const family = policyOf(['Self', 'Arvind', 48], ['Father', 'Mahesh', 75]);
  // The proposer was not insured in `parents` and is insured in this record, as after adding
  // 'Self' on the first form.
  const record = { ...structuredClone(parents), insuredDetails: family.insuredDetails };
  // This is the record's own object, not a copy, so the change of birth date further down is a
  // change to the record.
  const [{ insuredInformation: self }] = record.insuredDetails;
  syncSelfAndProposer(record, parents);
  // The last name shows that the details were copied, because `policyOf` doesn't set one. The
  // birth date goes the other way, since only the insured person had it.
  expect(self).toMatchObject(proposer);
  expect(record.proposerInfo.dateOfBirth).toBe(bornAt(48));
  // Taken after the first sync and before the changes, so that the second sync can tell which of
  // the two copies was changed. Each copy then changes in a different field, and both changes have
  // to survive.
  const before = structuredClone(record);
  self.dateOfBirth = bornAt(50);
  record.proposerInfo.firstName = 'Arun';
  syncSelfAndProposer(record, before);
  expect([self.firstName, record.proposerInfo.dateOfBirth]).toEqual(['Arun', bornAt(50)]);
});

// Each row damages a complete proposal in one way and names the screen where the sale has to
// continue. An empty name means that nothing is missing.
it.each<[string, (record: KinfoldModel) => void, string]>([
  ['nobody insured', (record) => (record.insuredDetails = []), 'kinfold-premium-form'],
  [
    'no height',
    ({ insuredDetails }) => (insuredDetails[2].insuredInformation.height = undefined),
    'insured-details',
  ],
  [
    'no occupation for an adult son',
    ({ insuredDetails }) => (insuredDetails[1].insuredInformation.occupation = ''),
    'insured-details',
  ],
  [
    'no occupations, because the saved quote omits them',
    ({ insuredDetails }) =>
      insuredDetails.forEach((one) => delete one.insuredInformation.occupation),
    '',
  ],
  [
    'no answers for one person',
    ({ insuredDetails }) => delete insuredDetails[2].medicalQuestions,
    'medical-questions',
  ],
  [
    'no answer about other habits, as in older quotes',
    ({ insuredDetails }) =>
      insuredDetails.forEach(({ lifeStyleInformation: habits }) =>
        Object.assign(habits!, { otherHabits: undefined, otherHabitsPastYear: undefined }),
      ),
    '',
  ],
  [
    'an illness without a name',
    ({ insuredDetails: [, rohan] }) => {
      rohan.medicalQuestions!.medicalQuestionSix = 'Yes';
      rohan.additionalMedicalQuestions = [newIllness()];
    },
    'additional-medical',
  ],
  [
    'no gender and no answers for one person, after the link was sent',
    (record) => {
      // Only the missing answers decide the result. The rule looks neither at the gender nor at
      // whether the link was sent.
      const [one] = record.insuredDetails;
      one.insuredInformation.gender = '';
      delete one.medicalQuestions;
      record.sendLinkToCustomer = 'Yes';
    },
    'medical-questions',
  ],
  [
    'no mobile number and no address',
    ({ contactDetails, proposer }) => {
      delete proposer.mobile;
      // Without the address, the proposal no longer counts as completed before, so the missing
      // mobile number isn't excused.
      delete contactDetails.addressOne;
    },
    'insured-details',
  ],
  [
    'no heights, mobile number or PIN code, because the saved quote omits them',
    ({ contactDetails, insuredDetails, proposer }) => {
      // The heights are missing for all three people, which a saved quote can cause. In the
      // earlier row only one of three is missing, and that still leads back to the form.
      for (const one of insuredDetails) delete one.insuredInformation.height;
      delete proposer.mobile;
      delete contactDetails.pincode;
    },
    '',
  ],
  [
    'no answers at all',
    ({ insuredDetails }) => {
      // Unlike heights, missing answers are not excused by a known address.
      for (const one of insuredDetails) delete one.medicalQuestions;
    },
    'medical-questions',
  ],
  [
    'an empty PIN code after a change of city',
    ({ contactDetails }) => (contactDetails.pincode = ''),
    'proposer-details',
  ],
  ['nothing missing', () => {}, ''],
])('with %s, continues at "%s"', (_, change, screen) => {
  const record = withDefaultHealthAnswers(structuredClone(FAMILY));
  record.proposer = { mobile: '9812044321', email: 'arvind@example.com' };
  // The address makes the proposal count as complete, so the rows are checked under the lenient
  // rules unless they delete it.
  record.contactDetails = { addressOne: '14 Lake View Road', pincode: '411038' };
  record.proposerInfo.panNumber = 'ABCPM4321K';
  record.generalDetails.nomineeFirstname = 'Sunita';
  change(record);
  expect(findFirstIncompleteScreen(record)).toBe(screen);
});

it('shows on the summary who has another habit, and who has given one up', () => {
  const record = withDefaultHealthAnswers(structuredClone(FAMILY));
  const [arvind, rohan] = record.insuredDetails;
  arvind.lifeStyleInformation!.otherHabits = 'Yes';
  rohan.lifeStyleInformation!.otherHabitsPastYear = 'Yes';
  // Sections without answers count as empty, and answers that apply to nobody are dropped. The
  // exact comparison below therefore also proves that no other question names a person.
  const yesAnswers = createSummarySections(record).flatMap(({ answers = [] }) =>
    answers.filter(({ who }) => who),
  );
  expect(yesAnswers).toEqual([
    { ask: KINFOLD_HABITS.otherHabits.ask, who: 'Arvind' },
    { ask: KINFOLD_HABITS.otherHabitsPastYear.ask, who: 'Rohan' },
  ]);
});

it('sends the height of people who join a complete quote as 0 until they have answered', () => {
  const record = structuredClone(FAMILY);
  const heights = (sent: KinfoldModel) =>
    sent.insuredDetails.map((one) => one.insuredInformation.height);
  const [known, ...others] = withDefaultHealthAnswers(record).insuredDetails;
  // The others keep only their personal details, like people who were just added and have no
  // health answers yet.
  record.insuredDetails = [
    known,
    ...others.map(({ insuredInformation }) => ({ insuredInformation })),
  ];
  expect(heights(toKinfoldRequest(record) as KinfoldModel)).toEqual([170, 170, 170]);
  // The address turns the record into a complete quote. Only now are the two people without
  // answers sent with a height of 0, while the first keeps 170.
  record.contactDetails = { addressOne: '14 Lake View Road' };
  expect(heights(toKinfoldRequest(record) as KinfoldModel)).toEqual([170, 0, 0]);
});

it('treats a single price as that of the chosen term', () => {
  const line = (FINALPREMIUM: number) => ({ QUOTE_ID: 'Q1', FINALPREMIUM });
  const record = structuredClone(FAMILY);
  record.product.periodOfInsurance = '3';
  const prices = () => TERM_CHOICE.options(record).map(({ price }) => price);
  // Three prices belong to the terms 1, 2 and 3 in this order, so the chosen term '3' costs 270.
  record.premiumQuoteDetails = [line(100), line(190), line(270)];
  expect([KINFOLD.premium(record), ...prices()]).toEqual([270, 100, 190, 270]);
  // A single price has no position to go by. It is shown for term 3, and the other two terms have
  // no price.
  record.premiumQuoteDetails = [line(270)];
  expect([KINFOLD.premium(record), ...prices()]).toEqual([270, undefined, undefined, 270]);
});

it("uses the quote's recipient as the proposer, unless the proposer is insured", () => {
  const parents = policyOf(['Father', 'Mohan', 75], ['Mother', 'Leela', 72]);
  // Nobody is known as the proposer yet: `proposerInfo` is empty, and only the parents are
  // insured.
  expect(KINFOLD.customer(parents).firstName).toBe('');
  const family = structuredClone(FAMILY);
  const names = { firstName: 'Asha', lastName: 'Rao' };
  const asha = { ...names, mobile: '9822014321', email: 'asha@example.com' };
  // Both records get the contact details and the recipient. Only `parents` also gets the names in
  // `proposerInfo`, because `family` has an insured proposer.
  for (const record of [parents, family]) setRecipientAndFillProposer(record, asha);
  expect(KINFOLD.customer(parents)).toMatchObject(asha);
  // Asha's own birth date isn't known, and the date that is sent is the one of Mohan, who is 75.
  expect(toKinfoldRequest(parents)).toMatchObject({
    proposer: { name: 'Asha Rao', dob: bornAt(75), isSelfInsured: 'No' },
  });
  // The name is that of the insured proposer, but the mobile number and e-mail address are still
  // Asha's.
  expect(KINFOLD.customer(family)).toMatchObject({ ...asha, firstName: 'Arvind', lastName: '' });
  expect(toKinfoldRequest(family)).toMatchObject({ proposer: { name: 'Asha Rao' } }); // the quote's recipient
});

// Either a number or an address in `contactDetails` is enough for `applyContact` to update it.
// Otherwise an old number there would win, because `customer` reads it before the one in
// `proposer`.
it.each([{ addressOne: '', mobileNumber: '9812044321' }, { addressOne: 'Hill Road 9' }])(
  'uses the mobile number that was entered last: %j',
  (contactDetails) => {
    const record = { ...structuredClone(FAMILY), contactDetails }; // the KYC register was searched before the address was known
    const contact = { mobileNumber: '9812044322', emailId: 'arvind@example.com' };
    applyFirstFormEntries(
      record,
      { ...readFirstFormEntries(record), contact },
      record.insuredDetails,
    );
    expect(KINFOLD.customer(record).mobile).toBe('9812044322');
  },
);
