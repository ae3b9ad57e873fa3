/*
 * Checks the rules of the sellers' edition: which families can share a cover, how prices and saved
 * quotes change a record, who can pay offline, and how health answers are kept. The tests start
 * from a new record or a list of relations, run a rule, and look at the record or the returned
 * value. Several of them depend on one fact: the answer to the first health question has three
 * places, `questionOneAnswer` on the person and in `medicalDetails`, and `medicalQuestionOne` in
 * `medicalDetails`, and these have to agree.
 */
import { formatDate } from '../../common/fields/dates';
import { createAnswerEntries, newIllness } from '../../common/medical/medical.rules';
import { SellerService } from '../../common/session/seller.service';
import { FLOATER, INDIVIDUAL } from '../shared/cover-type';
import { newMedicalDetails } from '../shared/health.model';
import { FAMILY_RULES } from './family';
import {
  applyFirstTwoHealthAnswers,
  findMissingAnswerFields,
  FIRST_TWO_HEALTH_QUESTIONS,
  TOP_UP_HEALTH,
} from './questions';
import { newTopUpInsured, newVarelTopUpRecord } from './varel-topup.model';
import { applyPriceAndDates, SELLERS_TOP_UP_EDITION } from './varel-topup.rules';

/**
 * The cast lets an object with a single method stand for the whole service. A rule that calls
 * another method of this seller makes its test fail with a type error.
 */
const SELLER = { getSellingAgent: () => ({}) } as unknown as SellerService;

it.each([
  ['', ['Self']],
  ['', ['Self', 'Spouse', 'Son', 'Son', 'Daughter', 'Son']],
  ['', ['Father', 'Mother', 'Son']],
  ['', ['Father in Law', 'Mother in Law']],
  ['', ['Others']],
  ['Remove self or father', ['Self', 'Father']],
  ['Remove father or father in law', ['Father', 'Father in Law']],
  ['Remove mother, or self and spouse', ['Self', 'Spouse', 'Mother', 'Son']],
  ['Children can’t be insured', ['Mother in Law', 'Son']],
  ['Children can’t be insured', ['Others', 'Daughter']],
  ['Remove self or others', ['Self', 'Others']],
  ['', ['Son']], // a single person doesn't share the cover
  ['at least one adult', ['Son', 'Daughter']],
])('shows the problem "%s" for a family floater with %j', (problem, family) => {
  const problemText = FAMILY_RULES.findFamilyProblem(family, FLOATER);
  expect(problemText).toContain(problem);
  // Every string contains the empty string, so the check above passes for any text if no problem
  // is expected. This one requires the text to be empty in exactly those rows.
  expect(!problemText).toBe(!problem);
  // The limits belong to the shared cover: the same families, even self with father, have no
  // problem if each person is insured individually.
  expect(FAMILY_RULES.findFamilyProblem(family, INDIVIDUAL)).toBe('');
});

it('starts a policy on the known date or today if its price has no start date', () => {
  const record = newVarelTopUpRecord();
  const price = (dates = {}) =>
    applyPriceAndDates(record, {
      quoteId: 'VTU-1',
      prices: [{ finalPremium: 6000, ...dates }],
      flags: {},
    });
  // A function, because the date has to be read again after each price.
  const start = () => record.calculatePremiumData.policyStartDate;
  price();
  expect(start()).toBe(formatDate(new Date()));
  // The price after this one has no dates. The start must then still be 05/03/2099, so a missing
  // date can't reset a known one to today.
  price({ policyStartDate: '05/03/2099', policyExpiryDate: '04/03/2100' });
  price();
  expect(start()).toBe('05/03/2099');
});

it.each([
  ['another answer', {}, 'Yes,Yes,Yes'],
  ['a "No" in one field', { medicalQuestionOne: 'No' }, 'No,No,No'],
])('keeps a "Yes" that a saved quote omits, unless it has %s', (_, savedAnswers, places) => {
  const record = { ...newVarelTopUpRecord(), quoteId: 'VTU-1' };
  const yes = { medicalQuestionOne: 'Yes', questionOneAnswer: 'Yes' };
  const arvind = { relationshipWithProposer: 'Self', firstName: 'Arvind' };
  record.insuredDetailsData = [{ ...arvind, ...yes, medicalDetails: yes } as never];
  const insuredDetailsData = [{ ...arvind, medicalDetails: savedAnswers } as never];
  const { calculatePremiumData, premiumQuoteDetails } = newVarelTopUpRecord();
  const price = { calculatePremiumData, premiumQuoteDetails };
  const parts = { quoteId: 'VTU-1', insuredDetailsData, ...price };
  // The saved answers are first copied to all their fields, and only then does the record fill the
  // gaps. In the second row, the "No" in `medicalQuestionOne` therefore reaches all three places.
  // In the other order, the old "Yes" would fill the two omitted fields and contradict it. In the
  // first row there is nothing to copy, so the "Yes" of the record stays.
  SELLERS_TOP_UP_EDITION.applySavedQuote!(record, { agent: {}, parts }, SELLER);
  const [{ medicalDetails, questionOneAnswer }] = record.insuredDetailsData;
  const all = [medicalDetails?.medicalQuestionOne, medicalDetails?.questionOneAnswer];
  expect([...all, questionOneAnswer].join()).toBe(places);
});

it.each([
  ['an employee', { isCustomer: true, auth: {} }, ['Cheque'], true],
  [
    'an employee with only a link',
    { isCustomer: true, auth: undefined },
    ['Receipt', 'Cheque'],
    undefined,
  ],
  [
    'an agent who helps an employee',
    { isCustomer: false, auth: {} },
    ['Receipt', 'Cheque'],
    undefined,
  ],
])(
  'for a sale to a group company, lets %s pay offline',
  (_, { auth, isCustomer }, paymentTypes, forCustomers) => {
    // An empty `auth` object counts as signed in, and undefined means that the person only has a
    // link. Payment by cheque alone needs both a customer and a sign-in, so the other two rows get
    // the normal payment types of agents.
    const seller = {
      getAuthData: () => auth,
      isCustomer: () => isCustomer,
    } as unknown as SellerService;
    const record = { ...newVarelTopUpRecord(), usertype: 'micrositeUser' };
    const offline = SELLERS_TOP_UP_EDITION.offlinePaymentRules(record, seller);
    // The keys are compared as a list, so the order of the payment types counts too.
    expect([Object.keys(offline.rulesByType), offline.allowsCustomers]).toEqual([
      paymentTypes,
      forCustomers,
    ]);
  },
);

it('sends no version for a saved quote, like for new ones', () => {
  const record = newVarelTopUpRecord();
  const parts = newVarelTopUpRecord();
  parts.calculatePremiumData.version = 'V2';
  SELLERS_TOP_UP_EDITION.applySavedQuote!(record, { agent: {}, parts }, SELLER);
  // The field has to be deleted: `toHaveProperty` also finds a field whose value is undefined.
  expect(record.calculatePremiumData).not.toHaveProperty('version');
});

it.each([
  ['Yes', 'RUVIVOUser', { enableruvivoProducts: true }, 'RUVIVO'],
  ['Yes', 'CallCenterUser', { enableCallcenterProducts: true }, 'MF261276'],
  ['No', 'micrositeUser', { enableVarelTopUp: true }, 'AQQPK983'],
])(
  'sets the direct customer to "%s" for a sale as %s, also in a saved quote',
  (direct, usertype, flags, agentId) => {
    const [sold, found] = [newVarelTopUpRecord(), newVarelTopUpRecord()];
    // The first row is recognised as a bank sale by its agent id, the second by its call centre
    // flag. For both, `setSeller` leaves `isdirectCustomer` as the new record has it; it writes
    // "No" only for the group employee.
    SELLERS_TOP_UP_EDITION.setSeller(sold, {
      getAuthData: () => ({ agentId }),
      getSellerFlags: () => flags,
    } as never);
    expect(sold).toMatchObject({ usertype, isdirectCustomer: direct });
    const parts = { ...newVarelTopUpRecord(), usertype, isdirectCustomer: 'No' as const }; // as it was saved earlier
    // For the two bank rows, the saved "No" must become "Yes" after the quote is applied. The
    // group employee's quote keeps its "No".
    SELLERS_TOP_UP_EDITION.applySavedQuote!(found, { agent: { agentId }, parts }, SELLER);
    expect(found.isdirectCustomer).toBe(direct);
  },
);

it.each([
  [[], {}],
  [[], { medicalDetails: { questionOneAnswer: 'No', questionTwoAnswer: 'Yes' } }],
  [['medicalQuestionTwo'], { questionTwoAnswer: 'Not' }],
  [['medicalQuestionOne'], { medicalDetails: { questionOneAnswer: 'Not' } }],
])('finds the missing answers %j in %j', (open, savedFields) => {
  const record = newVarelTopUpRecord();
  const [self, spouse] = ['Self', 'Spouse'].map(newTopUpInsured);
  // Only the second person gets the open answer, so a search that stops at the first person would
  // miss it. A "Not" counts on the person as well as in `medicalDetails`, and is reported under
  // the name of the question, such as `medicalQuestionTwo`.
  record.insuredDetailsData = [self, Object.assign(spouse, savedFields)];
  expect(findMissingAnswerFields(record)).toEqual(open);
});

it.each([
  ['Yes', 'No', 'Not chosen'],
  ['Yes', 'Yes', ''],
  ['No', 'No', ''],
] as const)(
  'after a "%s" to an illness, with the cover for it "%s", shows "%s"',
  (ill, chosen, summaryText) => {
    const record = newVarelTopUpRecord();
    const medicalDetails = { ...newMedicalDetails(), medicalQuestionThree: ill };
    record.insuredDetailsData = [Object.assign(newTopUpInsured('Self'), { medicalDetails })];
    record.calculatePremiumData.optionalCoverPEDOpted = chosen;
    // Only the first section is searched, so the fact about existing diseases must stay there.
    const [{ facts }] = SELLERS_TOP_UP_EDITION.summarySections(record);
    expect(facts).toContainEqual(['Cover for existing diseases', summaryText]);
  },
);

it('keeps an illness that belongs to another answer when the first two are "No"', () => {
  const record = newVarelTopUpRecord();
  const [self, spouse] = ['Self', 'Spouse'].map(newTopUpInsured);
  const asthma = { ...newIllness(), nameOfIllness: 'Asthma' };
  // Both people get the same `additionMedicalDetails` array. Emptying it in place for the spouse
  // would also remove the asthma of the first person, so the rule has to assign a new list.
  const illness = { additionMedicalDetails: [asthma], questionOneAnswer: 'Not' };
  const medicalDetails = { ...newMedicalDetails(), medicalQuestionThree: 'Yes' };
  record.insuredDetailsData = [
    Object.assign(self, illness, { medicalDetails }),
    Object.assign(spouse, illness, { medicalDetails: newMedicalDetails() }),
  ];
  // The first person still has a "Yes" to the third question, so the asthma stays. The spouse has
  // no "Yes" left, so the list is emptied. The "Not" of both becomes "No".
  applyFirstTwoHealthAnswers(record, createAnswerEntries([FIRST_TWO_HEALTH_QUESTIONS], []), {});
  expect(record.insuredDetailsData).toMatchObject([
    { additionMedicalDetails: [asthma], questionOneAnswer: 'No' },
    { additionMedicalDetails: [], questionOneAnswer: 'No' },
  ]);
});

it('writes the first two answers to all their fields, also when a "Yes" changes to "No"', () => {
  const record = newVarelTopUpRecord();
  record.insuredDetailsData = ['Self', 'Spouse'].map(newTopUpInsured);
  // Only the person at index 0 can get a "Yes", which shows that the answers of one person don't
  // reach the other.
  const answer = (yes: boolean) =>
    TOP_UP_HEALTH.applyAnswers(
      record,
      TOP_UP_HEALTH.people(record).map((one, at) => ({
        ...one,
        answers: { medicalQuestionOne: { yes: yes && !at } },
      })),
    );
  const places = () =>
    record.insuredDetailsData.map(({ medicalDetails: health, questionOneAnswer }) =>
      [questionOneAnswer, health?.questionOneAnswer, health?.medicalQuestionOne].join(),
    );
  answer(true);
  expect(places()).toEqual(['Yes,Yes,Yes', 'No,No,No']);
  // Runs on the record that already holds "Yes" in three places. One that remained would count as
  // a "Yes" when the answers are read again, as the next test shows.
  answer(false);
  expect(places()).toEqual(['No,No,No', 'No,No,No']);
});

it.each([
  [{ questionOneAnswer: 'Yes', medicalDetails: {} }],
  [{ medicalDetails: { questionOneAnswer: 'Yes', medicalQuestionOne: 'No' } }],
  [{ medicalDetails: { medicalQuestionOne: 'Yes' } }],
])(
  'reads a "Yes" from any of its fields in a saved quote, and writes it to all: %j',
  (savedFields) => {
    const record = newVarelTopUpRecord();
    record.insuredDetailsData = [{ ...newTopUpInsured('Self'), ...savedFields } as never];
    // A "Yes" in one field outweighs a "No" in the others. In the second row, `medicalQuestionOne`
    // and the person's own field both say "No", yet all three end as "Yes".
    TOP_UP_HEALTH.syncAnswerCopies(record);
    expect(record.insuredDetailsData).toMatchObject([
      {
        questionOneAnswer: 'Yes',
        questionTwoAnswer: 'No',
        medicalDetails: { medicalQuestionOne: 'Yes', questionOneAnswer: 'Yes' },
      },
    ]);
  },
);

it('keeps a single "Yes" from a saved quote, but asks all questions again', () => {
  const record = newVarelTopUpRecord();
  record.insuredDetailsData = [{ ...newTopUpInsured('Self'), questionOneAnswer: 'Yes' }];
  TOP_UP_HEALTH.syncAnswerCopies(record);
  // Without `medicalDetails`, the copying must not create them, unlike in the first row above,
  // where an empty object is filled. The form still shows the "Yes", because `people` also reads
  // the person's own field.
  expect(record.insuredDetailsData[0].medicalDetails).toBeUndefined();
  expect(TOP_UP_HEALTH.people(record)[0].answers['medicalQuestionOne'].yes).toBe(true);
});
