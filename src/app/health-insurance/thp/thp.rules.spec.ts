/*
 * Tests how the product's rules change a record: dates and prices, the entries of the first form,
 * the allowed families, the screen where a quote continues, and the health readings of saved
 * quotes. Most tests start from `newTesselRecord`, apply one function and compare fields. In the
 * health tests, saved answers pass through `withMedicalDetailsFromAnswers` or
 * `readSavedTesselQuote` before other functions look for illnesses or gaps. The sixth question, at
 * index 5, is the one with readings, which is why `at === 5` recurs.
 */
import { firstValueFrom, of } from 'rxjs';
import { refusedOutcome } from '../../common/backend/outcome';
import { formatDate } from '../../common/fields/dates';
import { SellerService } from '../../common/session/seller.service';
import { FLOATER } from '../shared/cover-type';
import { createFirstPriceStep, readPremiumFormEntries } from '../shared/first-price';
import { FAMILY_RULES } from './family';
import { ANSWER_FIELDS, getNumberedQuestion, TESSEL_HEALTH } from './questions';
import { conditionNames, newReadings, Reading, getMedicalReadings } from './readings';
import { newTesselInsured, newTesselRecord, TesselInsured } from './thp.model';
import { THP } from './thp.product';
import { applyFirstFormEntries, applyTesselPriceAndDates, TESSEL_SALE_SETTINGS } from './thp.rules';
import {
  TesselQuoteReply,
  readSavedTesselQuote,
  withMedicalDetailsFromAnswers,
} from './thp-replies';

it('starts a policy today if its price has no start date, and ends it with the chosen term', () => {
  const record = newTesselRecord();
  record.calculatePremiumData.periodOfInsurance = '2';
  // The entries stand for terms of one and two years, in that order. With the term "2", the second
  // one has to supply the end date, 31/12/2027.
  const prices = ['31/12/2026', '31/12/2027'].map((policyExpiryDate) => ({
    finalPremium: 9000,
    policyExpiryDate,
  }));
  applyTesselPriceAndDates(record, { quoteId: 'T1', prices, flags: {} });
  expect(record.calculatePremiumData).toMatchObject({
    policyStartDate: formatDate(new Date()),
    policyExpiryDate: '31/12/2027',
  });
});

// The first column is a part of the expected message, and an empty string marks a family that is
// allowed.
it.each([
  ['', ['Son']],
  ['', ['Self', 'Spouse', 'Son', 'Daughter']],
  ['Remove self or mother', ['Self', 'Mother']],
  ['Children can’t be insured', ['Father', 'Mother', 'Son']],
  ['at least one adult', ['Son', 'Son']],
])('shows the problem "%s" for a family floater with %j', (problem, family) => {
  const problemText = FAMILY_RULES.findFamilyProblem(family, FLOATER);
  expect(problemText).toContain(problem);
  // Each string contains the empty string, so the check above can't fail for an allowed family
  // with a wrong message. This one requires the message to be empty exactly when the row names no
  // problem.
  expect(!problemText).toBe(!problem);
});

it("applies the last name from the first form only until the proposer's details are complete", () => {
  const record = newTesselRecord();
  const entries = { ...readPremiumFormEntries(record), family: ['Self'] };
  // The entries stay the same between calls except for the last name, so a changed name can come
  // from nothing else.
  const submitLastName = (lastName?: string) =>
    applyFirstFormEntries(record, { ...entries, own: { coverage: FLOATER, lastName } });
  submitLastName('Mehta ');
  submitLastName(); // not asked
  expect(record.proposerDetailsData.lastName).toBe('Mehta');
  // `applyFirstFormEntries` takes a date of birth as the sign that the proposer's own form is
  // filled in. From here on, it ignores the last name from the first form.
  record.proposerDetailsData.dateOfBirth = '14/03/1978';
  submitLastName('Rao');
  expect(record.proposerDetailsData.lastName).toBe('Mehta');
});

it.each([
  ['No', undefined, 'insurer-details'],
  ['Yes', undefined, 'thp-premium-form'],
  ['Yes', 'E204', 'insurer-details'],
] as const)(
  'continues a quote with the employee discount "%s" and the employee code %s at %s',
  (...row) => {
    const [isKVEmployee, employeeCode, screen] = row;
    const record = { ...newTesselRecord(), employeeCode };
    record.calculatePremiumData.isKVEmployee = isKVEmployee;
    // `getStartScreen` doesn't use the seller, so an empty object will do. The discount "Yes"
    // without an employee code is the one row that has to go back to the first form, where the
    // code can be entered.
    expect(TESSEL_SALE_SETTINGS.getStartScreen({} as SellerService, record)).toBe(screen);
  },
);

// An account number alone gives undefined, not false, and `toBe` tells the two apart.
it.each([
  [{ loanNumber: '4711' }, true],
  [{ ruvivoAccountNumber: '4711' }, undefined],
])('for a saved quote with %j at the bank, has the loan flag %s', (ruvivoDetails, isForLoan) => {
  const { calculatePremiumData } = newTesselRecord();
  const reply = {
    calculatePremiumData: { ...calculatePremiumData, policyEndDate: '31/12/2026' },
    quoteDetails: { finalPremium: 9000, quoteId: 'T1', referralStatus: 'STP' },
    ruvivoDetails,
  } as TesselQuoteReply;
  const outcome = readSavedTesselQuote(reply, {});
  // If the reply can't be read, the expression is false. That equals neither expected value, so a
  // failed outcome can't pass as a quote without a loan.
  expect(outcome.ok && outcome.value.parts.isLoanApplicable).toBe(isForLoan);
});

it.each(['Yes', 'yes', 'Y'])('finds the readings after the answer "%s"', (answer) => {
  const readings = newReadings();
  // Index 4 is the reading for diabetes, as the expected condition name below shows.
  Object.assign(readings[4], { answer, value: 'Below 8%' });
  const person = withMedicalDetailsFromAnswers({
    ...newTesselInsured('Self'),
    MedicalQuestionAndAnswer: ANSWER_FIELDS.map((_, at) => ({
      ...{ answer: at === 5 ? answer : 'N', question: '', questionNumber: String(at + 1) },
      ...(at === 5 && { medicalQuestionSubQuestions: readings }),
    })),
  });
  expect(conditionNames(person)).toEqual(['Diabetes']);
  const record = { ...newTesselRecord(), insuredDetailsData: [person] };
  // An empty string means that no health screen has gaps. The reading has both an answer and a
  // value, so nothing is left to ask.
  expect(TESSEL_HEALTH.findFirstIncompleteScreen!(record)).toBe('');
});

it('adds the texts of questions and readings if the saved quote has only the answers', () => {
  const readings = newReadings();
  Object.assign(readings[0], { answer: 'Yes' });
  // The saved copy has no question texts or numbers, and its readings keep just three fields. What
  // is missing has to come from the product's own lists, matched to the answers.
  const savedPerson = {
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
  const asked = withMedicalDetailsFromAnswers(savedPerson).MedicalQuestionAndAnswer!;
  expect(asked).toMatchObject(ANSWER_FIELDS.map((_, at) => getNumberedQuestion(at)));
  // Comparing with the full readings shows that the texts are back and that the "Yes" of the first
  // reading has survived.
  expect(asked[5].medicalQuestionSubQuestions).toEqual(readings);
});

it('treats a list without any answers as not answered', () => {
  const questions = ANSWER_FIELDS.map((_, at) => getNumberedQuestion(at));
  const savedPerson = { ...newTesselInsured('Self'), MedicalQuestionAndAnswer: questions };
  // The details have to stay undefined. If missing answers were read as "No", the questions would
  // count as answered although nobody was asked.
  expect(
    withMedicalDetailsFromAnswers(savedPerson as TesselInsured).medicalDetails,
  ).toBeUndefined();
});

it('finds each reading by its condition, in any order', () => {
  const readings = newReadings();
  Object.assign(readings[4], { answer: 'Yes', value: 'Below 8%' });
  // Reversing a copy moves the reading for diabetes from index 4 to index 0 and leaves `readings`
  // in its usual order for the comparison. Matching by position would give its value to another
  // condition.
  const MedicalQuestionAndAnswer = ANSWER_FIELDS.map((_, at) => ({
    ...{ answer: at === 5 ? 'Yes' : 'No', question: '', questionNumber: '' },
    ...(at === 5 && { medicalQuestionSubQuestions: [...readings].reverse() }),
  }));
  const person = withMedicalDetailsFromAnswers({
    ...newTesselInsured('Self'),
    MedicalQuestionAndAnswer,
  });
  expect(getMedicalReadings(person)).toEqual(readings);
});

// The last column is the screen where the quote continues before any change. Gaps in a finished
// quote are accepted in the first two rows, but readings that all say "No" contradict the "Yes" to
// the question itself, so they have to be entered.
it.each<[string, Partial<Reading>[] | undefined, string]>([
  ['without a value', [{ answer: 'Yes' }], ''],
  ['without any readings', undefined, ''],
  ['with readings that were not entered yet', [{ answer: 'No' }], 'subquestions'],
])('continues a finished quote that has an illness %s at "%s"', (_, savedReadings, screen) => {
  const { calculatePremiumData } = newTesselRecord();
  const last = { answer: 'Yes', medicalQuestionSubQuestions: savedReadings };
  const answers = ANSWER_FIELDS.map((_, at) => (at === 5 ? last : { answer: 'No' }));
  const reply = {
    calculatePremiumData: { ...calculatePremiumData, policyEndDate: '31/12/2026' },
    insuredDetailsList: [{ ...newTesselInsured('Self'), MedicalQuestionAndAnswer: answers }],
    proposerDetails: { address1: '14 Lake View Road' },
    quoteDetails: { finalPremium: 9000, quoteId: 'T1', referralStatus: 'STP' },
  } as unknown as TesselQuoteReply;
  const outcome = readSavedTesselQuote(reply, {});
  // A failed outcome spreads nothing, which would leave a new record without people.
  const record = { ...newTesselRecord(), ...(outcome.ok && outcome.value.parts) };
  expect(TESSEL_HEALTH.findFirstIncompleteScreen!(record)).toBe(screen);
  TESSEL_SALE_SETTINGS.updateFieldsFromPeople(record, structuredClone(record)); // a change needs the readings, because the price depends on them
  // The clone has the same people, so nothing differs between the two records. The call still
  // deletes `isFinishedAsSaved`, and without that mark the missing readings are required in all
  // three rows.
  expect(TESSEL_HEALTH.findFirstIncompleteScreen!(record)).toBe('subquestions');
});

// The second column overrides the quote number or the first name that the record had before the
// saved quote arrives. The third is the value expected for the two readings with "Yes".
it.each([
  ['stays as it was entered here', {}, '181 and above', ''],
  [
    'stays, although the saved quote has the name in capitals',
    { firstName: 'ARVIND' },
    '181 and above',
    '',
  ],
  ['is asked for again in another quote', { quoteId: 'T2' }, '', 'subquestions'],
  ['is asked for again for another person', { firstName: 'Sunita' }, '', 'subquestions'],
])('a reading that the saved quote omits %s', (_, known, value, screen) => {
  const readings = newReadings();
  for (const at of [1, 2]) Object.assign(readings[at], { answer: 'Yes', value: '181 and above' });
  const answersWith = (subQuestions: object[]) =>
    ANSWER_FIELDS.map((_, at) => ({
      answer: at === 5 ? 'Yes' : 'No',
      ...(at === 5 && { medicalQuestionSubQuestions: subQuestions }),
    }));
  const person = { ...newTesselInsured('Self'), firstName: 'Arvind' };
  // Leaves out the values, as the saved quote does, so a value found at the end can come only from
  // the record's earlier state.
  const readingsWithoutValues = readings.map(({ answer, healthCondition }) => ({
    answer,
    healthCondition,
  }));
  const saved = {
    ...person,
    MedicalQuestionAndAnswer: answersWith(readingsWithoutValues),
  } as TesselInsured;
  const before = { ...person, ...known, MedicalQuestionAndAnswer: answersWith(readings) };
  const record = {
    ...newTesselRecord(),
    ...{ quoteId: 'T1', ...known },
    insuredDetailsData: [before as TesselInsured],
  };
  const parts = {
    ...newTesselRecord(),
    quoteId: 'T1',
    insuredDetailsData: [withMedicalDetailsFromAnswers(saved)],
  };
  // The stub offers a single method. Any other call on the seller while the quote is applied would
  // throw.
  const seller = { getSellingAgent: () => ({}) } as unknown as SellerService;
  // With T2 in the record and T1 in the saved quote, the numbers differ afterwards, so the
  // function returns before it restores readings. With T1 in both, it looks for the same person
  // among the earlier people, and capitals in the name make no difference.
  TESSEL_SALE_SETTINGS.applySavedQuote!(record, { agent: {}, parts }, seller);
  const [personAfterQuote] = record.insuredDetailsData;
  expect(getMedicalReadings(personAfterQuote).map((one) => one.value)).toEqual([
    '',
    value,
    value,
    '',
    '',
  ]);
  expect(TESSEL_HEALTH.findFirstIncompleteScreen!(record)).toBe(screen);
});

it.each([
  ['offers other terms', 'No', true],
  [
    'shows the refusal if the customer has the link, because term and family are fixed then',
    'Yes',
    false,
  ],
] as const)(
  'for a family without a price for the chosen term, %s',
  async (_, sendLinkToCustomer, ok) => {
    const record = { ...newTesselRecord(), quoteId: 'T1', sendLinkToCustomer };
    // The back end refuses in both rows with the same reason, 'other-term', so the different
    // outcomes come from `sendLinkToCustomer` alone.
    const backEnd = { calculatePremium: () => of(refusedOutcome('No price', '', 'other-term')) };
    const outcome = await firstValueFrom(
      createFirstPriceStep(THP, backEnd, { applyPrice: applyTesselPriceAndDates }).send(record)!,
    );
    // When other terms can be offered, the refusal becomes a success with the known quote number
    // and no prices. In the other row, `ok && …` spreads nothing, and just the failure is checked.
    expect(outcome).toMatchObject({ ok, ...(ok && { value: { quoteId: 'T1', prices: [] } }) });
  },
);
