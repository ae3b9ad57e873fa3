import { formatDate } from '../../common/fields/dates';
import { answerEntries, newIllness } from '../../common/medical/medical.rules';
import { SellerService } from '../../common/session/seller.service';
import { FLOATER, INDIVIDUAL } from '../shared/cover-type';
import { newMedicalDetails } from '../shared/health.model';
import { FAMILY_RULES } from './family';
import {
  applyFirstTwoAnswers,
  FIRST_TWO_QUESTIONS,
  missingAnswers,
  TOP_UP_HEALTH,
} from './questions';
import { newTopUpInsured, newTopUpPolicy } from './varel-topup.model';
import { applyPrice, SELLERS_EDITION } from './varel-topup.rules';

const SELLER = { agentForQuoteBy: () => ({}) } as unknown as SellerService;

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
  ['', ['Son']], // nobody shares a cover alone
  ['at least one adult', ['Son', 'Daughter']],
])('says "%s" of the floater for %j', (problem, family) => {
  const said = FAMILY_RULES.problemText(family, FLOATER);
  expect(said).toContain(problem);
  expect(!said).toBe(!problem);
  expect(FAMILY_RULES.problemText(family, INDIVIDUAL)).toBe('');
});

it('starts a quote on the day that is known, or else today, where its price tells none', () => {
  const record = newTopUpPolicy();
  const price = (dates = {}) =>
    applyPrice(record, { quoteId: 'VTU-1', prices: [{ finalPremium: 6000, ...dates }], flags: {} });
  const start = () => record.calculatePremiumData.policyStartDate;
  price();
  expect(start()).toBe(formatDate(new Date()));
  price({ policyStartDate: '05/03/2099', policyExpiryDate: '04/03/2100' });
  price();
  expect(start()).toBe('05/03/2099');
});

it.each([
  ['', {}, 'Yes,Yes,Yes'],
  ['a "No" at one place', { medicalQuestionOne: 'No' }, 'No,No,No'],
])('keeps a "Yes" that a saved quote leaves out, unless it tells %s', (_, told, places) => {
  const record = { ...newTopUpPolicy(), quoteId: 'VTU-1' };
  const yes = { medicalQuestionOne: 'Yes', questionOneAnswer: 'Yes' };
  const arvind = { relationshipWithProposer: 'Self', firstName: 'Arvind' };
  record.insuredDetailsData = [{ ...arvind, ...yes, medicalDetails: yes } as never];
  const insuredDetailsData = [{ ...arvind, medicalDetails: told } as never];
  const { calculatePremiumData, premiumQuoteDetails } = newTopUpPolicy();
  const price = { calculatePremiumData, premiumQuoteDetails };
  const parts = { quoteId: 'VTU-1', insuredDetailsData, ...price };
  SELLERS_EDITION.applySavedQuote!(record, { agent: {}, parts }, SELLER);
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
  ['an agent who helps', { isCustomer: false, auth: {} }, ['Receipt', 'Cheque'], undefined],
])('lets %s of a group company pay offline', (_, { auth, isCustomer }, ways, forCustomers) => {
  const seller = { auth: () => auth, isCustomer: () => isCustomer } as unknown as SellerService;
  const record = { ...newTopUpPolicy(), usertype: 'micrositeUser' };
  const offline = SELLERS_EDITION.offlinePaymentRules(record, seller);
  expect([Object.keys(offline.rulesByType), offline.allowsCustomers]).toEqual([ways, forCustomers]);
});

it('sends no version of a quote that is opened again, as new ones have none', () => {
  const record = newTopUpPolicy();
  const parts = newTopUpPolicy();
  parts.calculatePremiumData.version = 'V2';
  SELLERS_EDITION.applySavedQuote!(record, { agent: {}, parts }, SELLER);
  expect(record.calculatePremiumData).not.toHaveProperty('version');
});

it.each([
  ['Yes', 'RUVIVOUser', { enableruvivoProducts: true }, 'RUVIVO'],
  ['Yes', 'CallCenterUser', { enableCallcenterProducts: true }, 'MF261276'],
  ['No', 'micrositeUser', { enableVarelTopUp: true }, 'AQQPK983'],
])(
  'sells to direct customers (%s) as %s, also once a quote is found again',
  (direct, usertype, flags, agentId) => {
    const [sold, found] = [newTopUpPolicy(), newTopUpPolicy()];
    SELLERS_EDITION.setSeller(sold, { auth: () => ({ agentId }), flags: () => flags } as never);
    expect(sold).toMatchObject({ usertype, isdirectCustomer: direct });
    const parts = { ...newTopUpPolicy(), usertype, isdirectCustomer: 'No' as const }; // as it was saved before
    SELLERS_EDITION.applySavedQuote!(found, { agent: { agentId }, parts }, SELLER);
    expect(found.isdirectCustomer).toBe(direct);
  },
);

it.each([
  [[], {}],
  [[], { medicalDetails: { questionOneAnswer: 'No', questionTwoAnswer: 'Yes' } }],
  [['medicalQuestionTwo'], { questionTwoAnswer: 'Not' }],
  [['medicalQuestionOne'], { medicalDetails: { questionOneAnswer: 'Not' } }],
])('finds the open answers (%j) in %j', (open, told) => {
  const record = newTopUpPolicy();
  const [self, spouse] = ['Self', 'Spouse'].map(newTopUpInsured);
  record.insuredDetailsData = [self, Object.assign(spouse, told)];
  expect(missingAnswers(record)).toEqual(open);
});

it.each([
  ['Yes', 'No', 'Not chosen'],
  ['Yes', 'Yes', ''],
  ['No', 'No', ''],
] as const)('tells after a "%s" that existing diseases aren’t covered', (ill, chosen, told) => {
  const record = newTopUpPolicy();
  const medicalDetails = { ...newMedicalDetails(), medicalQuestionThree: ill };
  record.insuredDetailsData = [Object.assign(newTopUpInsured('Self'), { medicalDetails })];
  record.calculatePremiumData.optionalCoverPEDOpted = chosen;
  const [{ facts }] = SELLERS_EDITION.summarySections(record);
  expect(facts).toContainEqual(['Cover for existing diseases', told]);
});

it('keeps an illness that another answer has brought when the first two are "No"', () => {
  const record = newTopUpPolicy();
  const [self, spouse] = ['Self', 'Spouse'].map(newTopUpInsured);
  const asthma = { ...newIllness(), nameOfIllness: 'Asthma' };
  const illness = { additionMedicalDetails: [asthma], questionOneAnswer: 'Not' };
  const medicalDetails = { ...newMedicalDetails(), medicalQuestionThree: 'Yes' };
  record.insuredDetailsData = [
    Object.assign(self, illness, { medicalDetails }),
    Object.assign(spouse, illness, { medicalDetails: newMedicalDetails() }),
  ];
  applyFirstTwoAnswers(record, answerEntries([FIRST_TWO_QUESTIONS], []), {});
  expect(record.insuredDetailsData).toMatchObject([
    { additionMedicalDetails: [asthma], questionOneAnswer: 'No' },
    { additionMedicalDetails: [], questionOneAnswer: 'No' },
  ]);
});

it('writes the first two answers to all their places, also when a "Yes" is taken back', () => {
  const record = newTopUpPolicy();
  record.insuredDetailsData = ['Self', 'Spouse'].map(newTopUpInsured);
  const answer = (yes: boolean) =>
    TOP_UP_HEALTH.applyAnswers(
      record,
      TOP_UP_HEALTH.people(record).map((one, at) => ({
        ...one,
        answers: { medicalQuestionOne: { yes: yes && !at } },
      })),
    );
  const places = () =>
    record.insuredDetailsData.map(({ medicalDetails: told, questionOneAnswer }) =>
      [questionOneAnswer, told?.questionOneAnswer, told?.medicalQuestionOne].join(),
    );
  answer(true);
  expect(places()).toEqual(['Yes,Yes,Yes', 'No,No,No']);
  answer(false);
  expect(places()).toEqual(['No,No,No', 'No,No,No']);
});

it.each([
  [{ questionOneAnswer: 'Yes', medicalDetails: {} }],
  [{ medicalDetails: { questionOneAnswer: 'Yes', medicalQuestionOne: 'No' } }],
  [{ medicalDetails: { medicalQuestionOne: 'Yes' } }],
])('takes a "Yes" from any of its places in a saved quote, and sends it from all: %j', (told) => {
  const record = newTopUpPolicy();
  record.insuredDetailsData = [{ ...newTopUpInsured('Self'), ...told } as never];
  TOP_UP_HEALTH.syncAnswerCopies(record);
  expect(record.insuredDetailsData).toMatchObject([
    {
      questionOneAnswer: 'Yes',
      questionTwoAnswer: 'No',
      medicalDetails: { medicalQuestionOne: 'Yes', questionOneAnswer: 'Yes' },
    },
  ]);
});

it('asks again, with the "Yes" that was told, whoever told no other answer', () => {
  const record = newTopUpPolicy();
  record.insuredDetailsData = [{ ...newTopUpInsured('Self'), questionOneAnswer: 'Yes' }];
  TOP_UP_HEALTH.syncAnswerCopies(record);
  expect(record.insuredDetailsData[0].medicalDetails).toBeUndefined();
  expect(TOP_UP_HEALTH.people(record)[0].answers['medicalQuestionOne'].yes).toBe(true);
});
