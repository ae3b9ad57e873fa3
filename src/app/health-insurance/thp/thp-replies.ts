import { assignTo } from '../../common/assign-to';
import { accepted, Outcome } from '../../common/backend/outcome';
import { isYes } from '../../common/backend/reply-values';
import { lettersIn } from '../../common/record/describe';
import { hasAgreed } from '../../common/summary/summary.rules';
import { groupCompanyOf } from '../shared/group-company';
import { newMedicalDetails } from '../shared/health.model';
import { HealthQuoteReply, readHealthQuote, SavedQuote } from '../shared/saved-quote-replies';
import { ANSWERS, questionAt } from './questions';
import { keepsBands, newReadings, Reading } from './readings';
import { isEmployee, TesselInsured, ThpPolicyModel } from './thp.model';

const OWN = [
  'customerGroupCompanyName',
  'empGroupCompanyName',
  'employeeCode',
  'otherInsurancePolicyNumber',
] as const;

export type OwnReply = HealthQuoteReply & Partial<Pick<ThpPolicyModel, (typeof OWN)[number]>>;

/**
 * Where employees work may not come back: then it follows from the agent, or from what was `asked`
 * on their way in.
 */
export function readSavedQuote(
  reply: OwnReply,
  asked: { company?: string; code?: string },
): Outcome<SavedQuote<ThpPolicyModel>> {
  const outcome = readHealthQuote<ThpPolicyModel>(reply);
  if (!outcome.ok) return outcome;
  const { agent, parts } = outcome.value;
  const [tie] = parts.insuredDetailsData?.[0]?.otherInsurancePolicyDetails ?? [];
  const { company, code } = isEmployee(reply)
    ? { ...asked, company: groupCompanyOf(agent.agentId) ?? asked.company }
    : {};
  const known = {
    ...reply,
    empGroupCompanyName: reply.empGroupCompanyName || company,
    employeeCode: reply.employeeCode || tie?.employeeNumber || code,
    otherInsurancePolicyNumber: reply.otherInsurancePolicyNumber || tie?.policyNumber,
  };
  const own = OWN.filter((name) => known[name]).map((name) => [name, known[name]]);
  const people = parts.insuredDetailsData?.map(withAnswers);
  return accepted({
    agent,
    parts: {
      ...parts,
      ...Object.fromEntries(own),
      isFinishedAsSaved:
        parts.declarations === 'Yes' || // they are recorded after a code
        hasAgreed(parts) ||
        (!!parts.proposerDetailsData?.address1 && keepsBands(people ?? [])),
      ...(people && { insuredDetailsData: people }),
    },
  });
}

export function withAnswers(person: TesselInsured): TesselInsured {
  const recorded = person.MedicalQuestionAndAnswer ?? [];
  const isTold = recorded.length >= ANSWERS.length && recorded.some(({ answer }) => answer);
  if (!isTold) return { ...person, medicalDetails: undefined };
  // Only the answers are sure to come back. The next save needs the questions, too.
  const MedicalQuestionAndAnswer = recorded.map((one, at) => ({
    ...questionAt(at),
    ...inOurLetters(one),
    ...(one.medicalQuestionSubQuestions && {
      medicalQuestionSubQuestions: readingsIn(one.medicalQuestionSubQuestions),
    }),
  }));
  const medicalDetails = newMedicalDetails();
  ANSWERS.forEach((name, at) => {
    const { answer } = MedicalQuestionAndAnswer[at];
    const tick = answer ? answer === 'Yes' : undefined;
    assignTo(medicalDetails, { [name]: answer, [`${name}Tem`]: tick } as object);
  });
  return { ...person, medicalDetails, MedicalQuestionAndAnswer };
}

/** In our order: by the condition, or by the place where none is named. */
function readingsIn(told: readonly Reading[]): Reading[] {
  if (!told.length) return [];
  const areNamed = told.some(({ healthCondition }) => healthCondition);
  return newReadings().map((reading, at) => {
    const isSame = (one: Reading) =>
      lettersIn(one.healthCondition) === lettersIn(reading.healthCondition);
    const known = areNamed ? told.find(isSame) : told[at];
    return { ...reading, ...(known && inOurLetters(known)) };
  });
}

/** An answer that is left out is none: it stays as it was known. */
function inOurLetters<A extends { answer: string }>(one: A): A {
  return { ...one, answer: one.answer && (isYes(one.answer) ? 'Yes' : 'No') };
}
