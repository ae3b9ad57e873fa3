import { firstValueFrom, of } from 'rxjs';
import { refused } from '../../common/backend/outcome';
import { formatDate } from '../../common/fields/dates';
import { SellerService } from '../../common/session/seller.service';
import { FLOATER } from '../shared/cover-type';
import { firstPriceStep, premiumFormEntries } from '../shared/first-price';
import { FAMILY_RULES } from './family';
import { ANSWER_FIELDS, questionWithNumber, TESSEL_HEALTH } from './questions';
import { conditionNames, newReadings, Reading, readingsOf } from './readings';
import { newTesselInsured, newTesselPolicy, TesselInsured } from './thp.model';
import { THP } from './thp.product';
import { applyFirstFormEntries, applyPrice, TESSEL_SALE_SETTINGS } from './thp.rules';
import { TesselQuoteReply, readSavedQuote, readRecordedAnswers } from './thp-replies';

it('starts a policy at once whose price tells no start, and ends it with the chosen term', () => {
  const record = newTesselPolicy();
  record.calculatePremiumData.periodOfInsurance = '2';
  const prices = ['31/12/2026', '31/12/2027'].map((policyExpiryDate) => ({
    finalPremium: 9000,
    policyExpiryDate,
  }));
  applyPrice(record, { quoteId: 'T1', prices, flags: {} });
  expect(record.calculatePremiumData).toMatchObject({
    policyStartDate: formatDate(new Date()),
    policyExpiryDate: '31/12/2027',
  });
});

it.each([
  ['', ['Son']],
  ['', ['Self', 'Spouse', 'Son', 'Daughter']],
  ['Remove self or mother', ['Self', 'Mother']],
  ['Children can’t be insured', ['Father', 'Mother', 'Son']],
  ['at least one adult', ['Son', 'Son']],
])('says "%s" of the floater for %j', (problem, family) => {
  const said = FAMILY_RULES.problem(family, FLOATER);
  expect(said).toContain(problem);
  expect(!said).toBe(!problem);
});

it('takes the last name of a buyer only until the whole name is known', () => {
  const record = newTesselPolicy();
  const entries = { ...premiumFormEntries(record), family: ['Self'] };
  const enter = (lastName?: string) =>
    applyFirstFormEntries(record, { ...entries, own: { coverage: FLOATER, lastName } });
  enter('Mehta ');
  enter(); // not asked
  expect(record.proposerDetailsData.lastName).toBe('Mehta');
  record.proposerDetailsData.dateOfBirth = '14/03/1978';
  enter('Rao');
  expect(record.proposerDetailsData.lastName).toBe('Mehta');
});

it.each([
  ['No', undefined, 'insurer-details'],
  ['Yes', undefined, 'thp-premium-form'],
  ['Yes', 'E204', 'insurer-details'],
] as const)('opens a quote with a discount for employees: %s, of number %s, at %s', (...told) => {
  const [isKVEmployee, employeeCode, screen] = told;
  const record = { ...newTesselPolicy(), employeeCode };
  record.calculatePremiumData.isKVEmployee = isKVEmployee;
  expect(TESSEL_SALE_SETTINGS.startScreen({} as SellerService, record)).toBe(screen);
});

it.each([
  [{ loanNumber: '4711' }, true],
  [{ ruvivoAccountNumber: '4711' }, undefined],
])('a saved quote with %j at the bank is for a loan: %s', (ruvivoDetails, isForLoan) => {
  const { calculatePremiumData } = newTesselPolicy();
  const reply = {
    calculatePremiumData: { ...calculatePremiumData, policyEndDate: '31/12/2026' },
    quoteDetails: { finalPremium: 9000, quoteId: 'T1', referralStatus: 'STP' },
    ruvivoDetails,
  } as TesselQuoteReply;
  const outcome = readSavedQuote(reply, {});
  expect(outcome.ok && outcome.value.parts.isLoanApplicable).toBe(isForLoan);
});

it.each(['Yes', 'yes', 'Y'])('knows the readings after a "%s"', (answer) => {
  const readings = newReadings();
  Object.assign(readings[4], { answer, value: 'Below 8%' });
  const person = readRecordedAnswers({
    ...newTesselInsured('Self'),
    MedicalQuestionAndAnswer: ANSWER_FIELDS.map((_, at) => ({
      ...{ answer: at === 5 ? answer : 'N', question: '', questionNumber: String(at + 1) },
      ...(at === 5 && { medicalQuestionSubQuestions: readings }),
    })),
  });
  expect(conditionNames(person)).toEqual(['Diabetes']);
  const record = { ...newTesselPolicy(), insuredDetailsData: [person] };
  expect(TESSEL_HEALTH.firstIncompleteScreen!(record)).toBe('');
});

it('knows the questions and readings whose answers alone come back', () => {
  const readings = newReadings();
  Object.assign(readings[0], { answer: 'Yes' });
  const told = {
    ...newTesselInsured('Self'),
    MedicalQuestionAndAnswer: ANSWER_FIELDS.map((_, at) => ({
      answer: at === 5 ? 'Yes' : 'No',
      ...(at === 5 && {
        medicalQuestionSubQuestions: readings.map(({ answer, criteria, healthCondition }) => ({
          answer,
          criteria,
          healthCondition,
        })),
      }),
    })),
  } as TesselInsured;
  const asked = readRecordedAnswers(told).MedicalQuestionAndAnswer!;
  expect(asked).toMatchObject(ANSWER_FIELDS.map((_, at) => questionWithNumber(at)));
  expect(asked[5].medicalQuestionSubQuestions).toEqual(readings);
});

it('takes a list without a single answer for none: its people are still to be asked', () => {
  const questions = ANSWER_FIELDS.map((_, at) => questionWithNumber(at));
  const told = { ...newTesselInsured('Self'), MedicalQuestionAndAnswer: questions };
  expect(readRecordedAnswers(told as TesselInsured).medicalDetails).toBeUndefined();
});

it('knows each reading by its condition, in whatever order they come', () => {
  const readings = newReadings();
  Object.assign(readings[4], { answer: 'Yes', value: 'Below 8%' });
  const MedicalQuestionAndAnswer = ANSWER_FIELDS.map((_, at) => ({
    ...{ answer: at === 5 ? 'Yes' : 'No', question: '', questionNumber: '' },
    ...(at === 5 && { medicalQuestionSubQuestions: [...readings].reverse() }),
  }));
  const person = readRecordedAnswers({ ...newTesselInsured('Self'), MedicalQuestionAndAnswer });
  expect(readingsOf(person)).toEqual(readings);
});

it.each<[string, Partial<Reading>[] | undefined, string]>([
  ['without a word on how severe it is', [{ answer: 'Yes' }], ''],
  ['without any readings', undefined, ''],
  ['with readings that nobody has given', [{ answer: 'No' }], 'subquestions'],
])('goes on with an illness of a finished quote %s at "%s"', (_, told, screen) => {
  const { calculatePremiumData } = newTesselPolicy();
  const last = { answer: 'Yes', medicalQuestionSubQuestions: told };
  const answers = ANSWER_FIELDS.map((_, at) => (at === 5 ? last : { answer: 'No' }));
  const reply = {
    calculatePremiumData: { ...calculatePremiumData, policyEndDate: '31/12/2026' },
    insuredDetailsList: [{ ...newTesselInsured('Self'), MedicalQuestionAndAnswer: answers }],
    proposerDetails: { address1: '14 Lake View Road' },
    quoteDetails: { finalPremium: 9000, quoteId: 'T1', referralStatus: 'STP' },
  } as unknown as TesselQuoteReply;
  const outcome = readSavedQuote(reply, {});
  const record = { ...newTesselPolicy(), ...(outcome.ok && outcome.value.parts) };
  expect(TESSEL_HEALTH.firstIncompleteScreen!(record)).toBe(screen);
  TESSEL_SALE_SETTINGS.updateFieldsFromPeople(record, structuredClone(record)); // how severe it is, sets the price
  expect(TESSEL_HEALTH.firstIncompleteScreen!(record)).toBe('subquestions');
});

it.each([
  ['stays as it was told here', {}, '181 and above', ''],
  ['stays so where names come back in capitals', { firstName: 'ARVIND' }, '181 and above', ''],
  ['is asked again of another quote', { quoteId: 'T2' }, '', 'subquestions'],
  ['is asked again of somebody else', { firstName: 'Sunita' }, '', 'subquestions'],
])('how severe an illness is, which does not come back, %s', (_, known, value, screen) => {
  const readings = newReadings();
  for (const at of [1, 2]) Object.assign(readings[at], { answer: 'Yes', value: '181 and above' });
  const answersWith = (told: object[]) =>
    ANSWER_FIELDS.map((_, at) => ({
      answer: at === 5 ? 'Yes' : 'No',
      ...(at === 5 && { medicalQuestionSubQuestions: told }),
    }));
  const person = { ...newTesselInsured('Self'), firstName: 'Arvind' };
  const told = readings.map(({ answer, healthCondition }) => ({ answer, healthCondition }));
  const saved = { ...person, MedicalQuestionAndAnswer: answersWith(told) } as TesselInsured;
  const before = { ...person, ...known, MedicalQuestionAndAnswer: answersWith(readings) };
  const record = {
    ...newTesselPolicy(),
    ...{ quoteId: 'T1', ...known },
    insuredDetailsData: [before as TesselInsured],
  };
  const parts = {
    ...newTesselPolicy(),
    quoteId: 'T1',
    insuredDetailsData: [readRecordedAnswers(saved)],
  };
  const seller = { agentForQuoteBy: () => ({}) } as unknown as SellerService;
  TESSEL_SALE_SETTINGS.applySavedQuote!(record, { agent: {}, parts }, seller);
  const [now] = record.insuredDetailsData;
  expect(readingsOf(now).map((one) => one.value)).toEqual(['', value, value, '', '']);
  expect(TESSEL_HEALTH.firstIncompleteScreen!(record)).toBe(screen);
});

it.each([
  ['opens the prices', 'No', true],
  ['stays where it is once the customer has the link, and term and family are fixed', 'Yes', false],
] as const)(
  'a family for whom the chosen term has no price %s',
  async (_, sendLinkToCustomer, ok) => {
    const record = { ...newTesselPolicy(), quoteId: 'T1', sendLinkToCustomer };
    const backEnd = { calculatePremium: () => of(refused('No price', '', 'other-term')) };
    const outcome = await firstValueFrom(
      firstPriceStep(THP, backEnd, { applyPrice }).send(record)!,
    );
    expect(outcome).toMatchObject({ ok, ...(ok && { value: { quoteId: 'T1', prices: [] } }) });
  },
);
