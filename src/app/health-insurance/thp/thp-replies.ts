/*
 * Turns a saved quote from the backend into the parts of a THP record. `readSavedTesselQuote`
 * leaves the common work to the shared health reader and returns that reader's failure unchanged.
 * It then adds the group discount fields, rebuilds the medical details of each insured person and
 * decides whether the quote counts as finished. Answers are linked to fields by position, so the
 * order of `ANSWER_FIELDS` has to match the order of the saved questions.
 */
import { assignKnownFields } from '../../common/assign-to';
import { acceptedOutcome, Outcome } from '../../common/backend/outcome';
import { isYes } from '../../common/backend/reply-values';
import { normalizeForComparison } from '../../common/product/describe';
import { hasCustomerAgreed } from '../../common/summary/summary.rules';
import { findGroupCompanyByAgent } from '../shared/group-company';
import { newMedicalDetails } from '../shared/health.model';
import { HealthQuoteReply, readSavedHealthQuote, SavedQuote } from '../shared/saved-quote-replies';
import { ANSWER_FIELDS, getNumberedQuestion } from './questions';
import { lackHealthReadingValues, newReadings, Reading } from './readings';
import { isBoughtByGroupEmployee, TesselInsured, ThpPolicyModel } from './thp.model';

/**
 * Drives both the type of the reply and the copying below, so a field added here is expected in
 * the reply and copied into the record.
 */
const TESSEL_FIELDS = [
  'customerGroupCompanyName',
  'empGroupCompanyName',
  'employeeCode',
  'otherInsurancePolicyNumber',
] as const;

export type TesselQuoteReply = HealthQuoteReply &
  Partial<Pick<ThpPolicyModel, (typeof TESSEL_FIELDS)[number]>>;

/**
 * Converts a saved quote into the record's format. `sessionEmployer`: the company and employee code from the start of
 * this session. They are used if an employee's saved quote omits them.
 */
export function readSavedTesselQuote(
  reply: TesselQuoteReply,
  sessionEmployer: { company?: string; code?: string },
): Outcome<SavedQuote<ThpPolicyModel>> {
  const outcome = readSavedHealthQuote<ThpPolicyModel>(reply);
  if (!outcome.ok) return outcome;
  const { agent, parts } = outcome.value;
  // Only the first other policy of the first insured person is used, as a fallback for the
  // employee code and the policy number. Without one, `otherPolicy` is undefined.
  const [otherPolicy] = parts.insuredDetailsData?.[0]?.otherInsurancePolicyDetails ?? [];
  // The company found by the agent wins over the one from the session. For other buyers both
  // values stay undefined, so an employer from the session can't get into their quote.
  const { company, code } = isBoughtByGroupEmployee(reply)
    ? {
        ...sessionEmployer,
        company: findGroupCompanyByAgent(agent.agentId) ?? sessionEmployer.company,
      }
    : {};
  // `||` also skips empty texts, which `??` would keep. With an empty `employeeCode`, "E7" in the
  // first policy and "E9" in the session, the result is "E7".
  const completedReply = {
    ...reply,
    empGroupCompanyName: reply.empGroupCompanyName || company,
    employeeCode: reply.employeeCode || otherPolicy?.employeeNumber || code,
    otherInsurancePolicyNumber: reply.otherInsurancePolicyNumber || otherPolicy?.policyNumber,
  };
  // Empty fields are dropped, so that spreading the entries can't overwrite a value in `parts`
  // with undefined.
  const tesselEntries = TESSEL_FIELDS.filter((field) => completedReply[field]).map((field) => [
    field,
    completedReply[field],
  ]);
  const insuredPeople = parts.insuredDetailsData?.map(withMedicalDetailsFromAnswers);
  // One of three signs is enough for `isFinishedAsSaved`. The last one needs an address and looks
  // at the people after their readings were completed, not at the raw reply.
  return acceptedOutcome({
    agent,
    parts: {
      ...parts,
      ...Object.fromEntries(tesselEntries),
      isFinishedAsSaved:
        parts.declarations === 'Yes' || // they are recorded after the consent code
        hasCustomerAgreed(parts) ||
        (!!parts.proposerDetailsData?.address1 && lackHealthReadingValues(insuredPeople ?? [])),
      ...(insuredPeople && { insuredDetailsData: insuredPeople }),
    },
  });
}

/**
 * Rebuilds the medical details from the saved list of answers and returns a copy. The list counts
 * as answered only if it has an entry for each of `ANSWER_FIELDS` and at least one answer isn't
 * empty.
 */
export function withMedicalDetailsFromAnswers(person: TesselInsured): TesselInsured {
  const recordedAnswers = person.MedicalQuestionAndAnswer ?? [];
  const isAnswered =
    recordedAnswers.length >= ANSWER_FIELDS.length && recordedAnswers.some(({ answer }) => answer);
  // Undefined details mark the questions as still open; the recorded list itself is kept.
  if (!isAnswered) return { ...person, medicalDetails: undefined };
  // Some replies have only the answers, but the next save also needs the texts of the questions.
  const MedicalQuestionAndAnswer = recordedAnswers.map((recordedAnswer, index) => ({
    ...getNumberedQuestion(index),
    ...withYesNoAnswer(recordedAnswer),
    ...(recordedAnswer.medicalQuestionSubQuestions && {
      medicalQuestionSubQuestions: completeSavedReadings(
        recordedAnswer.medicalQuestionSubQuestions,
      ),
    }),
  }));
  const medicalDetails = newMedicalDetails();
  // The length check above guarantees an entry at each index used here.
  ANSWER_FIELDS.forEach((field, index) => {
    const { answer } = MedicalQuestionAndAnswer[index];
    // Three states: "Yes" gives true, "No" gives false and an empty answer gives undefined, so an
    // open question isn't taken for a "No".
    const tick = answer ? answer === 'Yes' : undefined;
    assignKnownFields(medicalDetails, { [field]: answer, [`${field}Tem`]: tick } as object);
  });
  return { ...person, medicalDetails, MedicalQuestionAndAnswer };
}

/**
 * Returns the saved health readings, such as the blood pressure, in the order of `newReadings`. They are matched by
 * condition, or by position if the reply names no conditions.
 */
function completeSavedReadings(savedReadings: readonly Reading[]): Reading[] {
  // An empty list stays empty and doesn't turn into a full set of new readings.
  if (!savedReadings.length) return [];
  // One named condition is enough to match the whole list by name.
  const haveConditionNames = savedReadings.some(({ healthCondition }) => healthCondition);
  // The result has as many readings as `newReadings`. One without a saved match keeps its initial
  // values, and a saved one that matches nothing is left out.
  return newReadings().map((reading, index) => {
    const isSameCondition = (candidate: Reading) =>
      normalizeForComparison(candidate.healthCondition) ===
      normalizeForComparison(reading.healthCondition);
    const savedReading = haveConditionNames
      ? savedReadings.find(isSameCondition)
      : savedReadings[index];
    return { ...reading, ...(savedReading && withYesNoAnswer(savedReading)) };
  });
}

/**
 * Reduces the backend's forms of an answer to "Yes" or "No". An empty answer stays empty, because
 * "No" would claim an answer that nobody gave.
 */
function withYesNoAnswer<A extends { answer: string }>(answerRecord: A): A {
  return {
    ...answerRecord,
    answer: answerRecord.answer && (isYes(answerRecord.answer) ? 'Yes' : 'No'),
  };
}
