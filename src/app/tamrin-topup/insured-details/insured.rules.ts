import { assignTo } from '../../common/assign-to';
import {
  AnswerEntries,
  answerEntries,
  stillToAnswer,
  withAnswers,
} from '../../common/medical/medical.rules';
import { Family, membersOf } from '../../common/people/family.rules';
import { Person } from '../../common/people/relations';
import { PeopleForm, peopleIn } from '../../common/proposal/insured-person.form';
import { finishedPeople, InsuredEntries } from '../../common/proposal/insured.rules';
import { isSelf } from '../../common/record/who';
import { FLOATER, INDIVIDUAL } from '../../health-insurance/shared/cover-type';
import { enterFamily } from '../../health-insurance/shared/first-price';
import { TAMRIN_COVER } from '../../health/banks-edition';
import { HealthPolicyModel, newBankInsured } from '../../health/health.model';
import { BANK_HEALTH } from '../../health/questions';

export interface FamilyEntries {
  family: Family;
  people: Record<string, InsuredEntries>;
  answers: AnswerEntries;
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
    people: {},
    answers: answerEntries(BANK_HEALTH.sections(record), BANK_HEALTH.people(record)),
    place: { city: data.city ?? '', state: proposer.state ?? '' },
    panNumber: proposer.panNumber ?? '',
  };
}

/** Whoever leaves the family takes their "Yes" along. */
export function answersOf(people: readonly Person[], before: AnswerEntries): AnswerEntries {
  const stays = (id: string) => people.some((one) => one.id === id);
  const entries = Object.entries(before).map(([name, entry]) => {
    const who = entry.who.filter(stays);
    return [name, { ...entry, who, answer: entry.who.length && !who.length ? 'No' : entry.answer }];
  });
  return Object.fromEntries(entries) as AnswerEntries;
}

/** `back`: what was told about those who have come back into the family. */
export function withBack(entries: AnswerEntries, back: AnswerEntries): AnswerEntries {
  const all = Object.entries(entries).map(([name, entry]) => {
    const { amounts, who } = back[name];
    if (!who.length) return [name, entry];
    const others = entry.answer === 'Yes' ? entry.who.filter((id) => !who.includes(id)) : [];
    const told = { ...entry.amounts, ...amounts };
    return [name, { answer: 'Yes', who: [...others, ...who], amounts: told }];
  });
  return Object.fromEntries(all) as AnswerEntries;
}

/** Who is still to answer, by the names that the form has for them. `isAnswered`: see `stillToAnswer`. */
export function joinedIn(
  record: HealthPolicyModel,
  form: PeopleForm,
  isAnswered?: boolean,
): Person[] {
  const family = Object.values(form.getRawValue()).map((one) => one.relationshipWithProposer);
  const members = membersOf(
    family,
    record.insuredDetailsData,
    (one) => one.relationshipWithProposer,
    newBankInsured,
  );
  const people = peopleIn(form);
  const told = BANK_HEALTH.people({ ...record, insuredDetailsData: members });
  return stillToAnswer(
    told.map((one, at) => ({ ...one, ...people[at] })),
    isAnswered,
  );
}

export function enterInsured(
  record: HealthPolicyModel,
  { answers, family, people, place, panNumber }: FamilyEntries,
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
