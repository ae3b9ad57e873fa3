import { assignTo } from '../../common/assign-to';
import {
  AnswerEntries,
  answerEntries,
  QuestionSection,
  stillToAnswer,
  withAnswers,
} from '../../common/medical/medical.rules';
import { Family } from '../../common/people/family.rules';
import { peopleOf, Person } from '../../common/people/relations';
import { PeopleForm, peopleIn } from '../../common/proposal/insured-person.form';
import { finishedPeople, InsuredEntries } from '../../common/proposal/insured.rules';
import { isSelf } from '../../common/record/who';
import { FLOATER, INDIVIDUAL } from '../../health-insurance/shared/cover-type';
import { enterFamily } from '../../health-insurance/shared/first-price';
import { TAMRIN_COVER } from '../../health/banks-edition';
import { BankInsured, HealthPolicyModel, newBankInsured } from '../../health/health.model';
import { BANK_HEALTH } from '../../health/questions';

export interface FamilyEntries {
  family: Family;
  staying: string[];
  people: Record<string, InsuredEntries>;
  answers: AnswerEntries;
  /** Those who can come back, with the answers as they were when they left. */
  left: Record<string, { entries: InsuredEntries; answers: AnswerEntries }>;
  place: { city: string; state: string };
  panNumber: string;
}

/** Marks a quote as one of the bank's employee, by the name that the bank knows. */
export function stampEmployee(record: HealthPolicyModel, employeeName?: string): void {
  assignTo(record, {
    usertype: 'MicroSite',
    campaignCode: 'TAMRIN1',
    isdirectCustomer: 'No',
    branchCode: 'String',
    bankinfo: { bankDetails: [{ propertyName: 'employeeId', propertyValue: employeeName }] },
  });
}

export function familyEntries(record: HealthPolicyModel): FamilyEntries {
  const { calculatePremiumData: data, proposerDetailsData: proposer } = record;
  const family = record.insuredDetailsData.map((one) => one.relationshipWithProposer);
  return {
    family: family.length ? family : ['Self'], // most buy for themselves, too
    staying: [],
    people: {},
    answers: answerEntries(BANK_HEALTH.sections(record), BANK_HEALTH.people(record)),
    left: {},
    place: { city: data.city ?? '', state: proposer.state ?? '' },
    panNumber: proposer.panNumber ?? '',
  };
}

/** Whoever leaves the family takes their "Yes" along, and brings it back. `ids`: of those who are there now. */
export function answersOf(
  sections: readonly QuestionSection[],
  ids: readonly string[],
  { answers, left }: Pick<FamilyEntries, 'answers' | 'left'>,
): AnswerEntries {
  const people = ids.map((id) => {
    const person = { id, name: '', answers: {}, illnesses: [] };
    return withAnswers(person, sections, left[id]?.answers ?? answers);
  });
  const entries = Object.entries(answerEntries(sections, people)).map(([name, entry]) => {
    const before = answers[name];
    const isOpen = before.answer === 'Yes' && !before.who.length; // whose it is was not told yet
    return [name, isOpen && !entry.who.length ? before : entry];
  });
  return Object.fromEntries(entries) as AnswerEntries;
}

export function leftOf(
  ids: readonly string[],
  { answers, left, people }: Pick<FamilyEntries, 'answers' | 'left' | 'people'>,
): FamilyEntries['left'] {
  const here = Object.entries(people).map(([id, entries]) => [id, { entries, answers }] as const);
  return Object.fromEntries([...Object.entries(left), ...here].filter(([id]) => !ids.includes(id)));
}

/** Who is insured now, with what is `known` of them. `people`: by their ids. */
function insuredOf(
  people: Record<string, Pick<InsuredEntries, 'relationshipWithProposer'>>,
  known: readonly BankInsured[],
): BankInsured[] {
  const ids = peopleOf(known).map(({ id }) => id);
  return Object.entries(people).map(([id, { relationshipWithProposer }]) =>
    structuredClone(known[ids.indexOf(id)] ?? newBankInsured(relationshipWithProposer)),
  );
}

/** Who is still to answer, by the names that the form has for them. `isAnswered`: see `stillToAnswer`. */
export function joinedIn(
  record: HealthPolicyModel,
  form: PeopleForm,
  isAnswered?: boolean,
): Person[] {
  const members = insuredOf(form.getRawValue(), record.insuredDetailsData);
  const people = peopleIn(form);
  const told = BANK_HEALTH.people({ ...record, insuredDetailsData: members });
  return stillToAnswer(
    told.map((one, at) => ({ ...one, ...people[at] })),
    isAnswered,
  );
}

/** `before`: the people to whom the entries refer. */
export function enterInsured(
  record: HealthPolicyModel,
  { answers, family, people, place, panNumber }: Omit<FamilyEntries, 'left' | 'staying'>,
  before: readonly BankInsured[],
): void {
  const { calculatePremiumData: data, proposerDetailsData: proposer } = record;
  const { emailId = '', mobileNumber = '' } = proposer;
  const contact = { emailId, mobileNumber };
  const first = {
    family,
    staying: [],
    place,
    contact,
    birthDate: '',
    plan: '',
    sumInsured: '',
  };
  record.insuredDetailsData = insuredOf(people, before);
  enterFamily(record, first, newBankInsured);
  const typed = finishedPeople(record.insuredDetailsData, people);
  record.insuredDetailsData.forEach((one, at) => assignTo(one, typed[at]));
  assignTo(data, TAMRIN_COVER, {
    periodOfInsurance: '1',
    coverageType: family.length > 1 ? FLOATER : INDIVIDUAL,
  });

  const self = record.insuredDetailsData.find((one) => isSelf(one));
  if (self) assignTo(proposer, { firstName: self.firstName, lastName: self.lastName });
  proposer.panNumber = panNumber.toUpperCase();
  if (panNumber) proposer.validatePan = 'Yes';

  const sections = BANK_HEALTH.sections(record);
  const ids = Object.keys(people); // as the answers have them
  const told = BANK_HEALTH.people(record).map((one, at) =>
    withAnswers({ ...one, id: ids[at] }, sections, answers),
  );
  BANK_HEALTH.enterAnswers(record, told);
  BANK_HEALTH.enterIllnesses(record, told);
}
