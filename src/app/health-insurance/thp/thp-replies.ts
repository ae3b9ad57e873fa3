import { assignTo } from '../../common/assign-to';
import { accepted, Outcome } from '../../common/backend/outcome';
import { isYes } from '../../common/backend/reply-values';
import { normalizeText } from '../../common/product/describe';
import { hasAgreed } from '../../common/summary/summary.rules';
import { groupCompanyOf } from '../shared/group-company';
import { newMedicalDetails } from '../shared/health.model';
import { HealthQuoteReply, readHealthQuote, SavedQuote } from '../shared/saved-quote-replies';
import { ANSWER_FIELDS, recordedQuestion } from './questions';
import { newReadings, omitsBands, Reading } from './readings';
import { isBoughtByEmployee, TesselInsured, ThpPolicyModel } from './thp.model';

const OWN_FIELDS = [
  'customerGroupCompanyName',
  'empGroupCompanyName',
  'employeeCode',
  'otherInsurancePolicyNumber',
] as const;

export type TesselQuoteReply = HealthQuoteReply &
  Partial<Pick<ThpPolicyModel, (typeof OWN_FIELDS)[number]>>;

/**
 * Where employees work may not come back: then it follows from the agent, or from what was `employer`
 * on their way in.
 */
export function readSavedQuote(
  reply: TesselQuoteReply,
  employer: { company?: string; code?: string },
): Outcome<SavedQuote<ThpPolicyModel>> {
  const outcome = readHealthQuote<ThpPolicyModel>(reply);
  if (!outcome.ok) return outcome;
  const { agent, parts } = outcome.value;
  const [otherPolicy] = parts.insuredDetailsData?.[0]?.otherInsurancePolicyDetails ?? [];
  const { company, code } = isBoughtByEmployee(reply)
    ? { ...employer, company: groupCompanyOf(agent.agentId) ?? employer.company }
    : {};
  const reportedFields = {
    ...reply,
    empGroupCompanyName: reply.empGroupCompanyName || company,
    employeeCode: reply.employeeCode || otherPolicy?.employeeNumber || code,
    otherInsurancePolicyNumber: reply.otherInsurancePolicyNumber || otherPolicy?.policyNumber,
  };
  const ownEntries = OWN_FIELDS.filter((name) => reportedFields[name]).map((name) => [
    name,
    reportedFields[name],
  ]);
  const people = parts.insuredDetailsData?.map(readRecordedAnswers);
  return accepted({
    agent,
    parts: {
      ...parts,
      ...Object.fromEntries(ownEntries),
      isFinishedAsSaved:
        parts.declarations === 'Yes' || // they are recorded after a code
        hasAgreed(parts) ||
        (!!parts.proposerDetailsData?.address1 && omitsBands(people ?? [])),
      ...(people && { insuredDetailsData: people }),
    },
  });
}

export function readRecordedAnswers(person: TesselInsured): TesselInsured {
  const recorded = person.MedicalQuestionAndAnswer ?? [];
  const isAnswered =
    recorded.length >= ANSWER_FIELDS.length && recorded.some(({ answer }) => answer);
  if (!isAnswered) return { ...person, medicalDetails: undefined };
  // Only the answers are sure to come back. The next save needs the questions, too.
  const MedicalQuestionAndAnswer = recorded.map((one, at) => ({
    ...recordedQuestion(at),
    ...withYesOrNo(one),
    ...(one.medicalQuestionSubQuestions && {
      medicalQuestionSubQuestions: readReadings(one.medicalQuestionSubQuestions),
    }),
  }));
  const medicalDetails = newMedicalDetails();
  ANSWER_FIELDS.forEach((name, at) => {
    const { answer } = MedicalQuestionAndAnswer[at];
    const tick = answer ? answer === 'Yes' : undefined;
    assignTo(medicalDetails, { [name]: answer, [`${name}Tem`]: tick } as object);
  });
  return { ...person, medicalDetails, MedicalQuestionAndAnswer };
}

/** In our order: by the condition, or by the place where none is named. */
function readReadings(readings: readonly Reading[]): Reading[] {
  if (!readings.length) return [];
  const areNamed = readings.some(({ healthCondition }) => healthCondition);
  return newReadings().map((reading, at) => {
    const isSame = (one: Reading) =>
      normalizeText(one.healthCondition) === normalizeText(reading.healthCondition);
    const savedReading = areNamed ? readings.find(isSame) : readings[at];
    return { ...reading, ...(savedReading && withYesOrNo(savedReading)) };
  });
}

/** An answer that is left out is none: it stays as it was known. */
function withYesOrNo<A extends { answer: string }>(one: A): A {
  return { ...one, answer: one.answer && (isYes(one.answer) ? 'Yes' : 'No') };
}
