/*
 * Moves the family, personal details and health answers between the policy record and the entries
 * of the first page. `readFamilyEntries` fills the entries from the record, and
 * `applyFamilyEntries` writes them back. In between, `collectRemovedPeople` and
 * `getAnswerEntriesForPeople` keep the answers in step with the people in the form, and
 * `findMembersWithoutAnswers` reports who still has to answer. Person IDs link it all: they are
 * the keys of `people` and `left` and the values in each answer's `who`. The order of `people`
 * also decides the order of the insured people in the record.
 */
import { assignKnownFields } from '../../common/assign-to';
import {
  AnswerEntries,
  createAnswerEntries,
  findPeopleStillToAnswer,
  QuestionSection,
  withAnswers,
} from '../../common/medical/medical.rules';
import { Family } from '../../common/people/family.rules';
import { Person, toLabelledPeople } from '../../common/people/relations';
import { getLabelledPeople, PeopleForm } from '../../common/proposal/insured-person.form';
import { InsuredEntries, mergeEntriesIntoPeople } from '../../common/proposal/insured.rules';
import { isProposer } from '../../common/record-people/people';
import { FLOATER, INDIVIDUAL } from '../../health-insurance/shared/cover-type';
import { applyFamilyCityAndContact } from '../../health-insurance/shared/first-price';
import { TAMRIN_COVER } from '../../health/banks-edition';
import { BankInsured, HealthPolicyModel, newBankTopUpInsured } from '../../health/health.model';
import { BANK_HEALTH } from '../../health/questions';

export interface FamilyEntries {
  family: Family;
  staying: string[];
  /**
   * By person ID. An ID stays the same while its person's birth date is edited, so that answers
   * and earlier details can still be found.
   */
  people: Record<string, InsuredEntries>;
  answers: AnswerEntries;
  /** People who were removed from the family, by ID. Their entries and answers are restored if they are added again. */
  left: Record<string, { entries: InsuredEntries; answers: AnswerEntries }>;
  place: { city: string; state: string };
  panNumber: string;
}

/** `employeeName`: the name that the bank has returned for the employee number. */
export function markAsEmployeeSale(record: HealthPolicyModel, employeeName?: string): void {
  assignKnownFields(record, {
    usertype: 'MicroSite',
    campaignCode: 'TAMRIN1',
    isdirectCustomer: 'No',
    branchCode: 'String',
    bankinfo: { bankDetails: [{ propertyName: 'employeeId', propertyValue: employeeName }] },
  });
}

/**
 * `people` starts empty and has to be filled from the form before `applyFamilyEntries`, which
 * takes the insured people from its keys.
 */
export function readFamilyEntries(record: HealthPolicyModel): FamilyEntries {
  const { calculatePremiumData: premiumData, proposerDetailsData: proposer } = record;
  const relations = record.insuredDetailsData.map((insured) => insured.relationshipWithProposer);
  return {
    family: relations.length ? relations : ['Self'], // most employees insure themselves
    staying: [],
    people: {},
    answers: createAnswerEntries(BANK_HEALTH.sections(record), BANK_HEALTH.people(record)),
    left: {},
    place: { city: premiumData.city ?? '', state: proposer.state ?? '' },
    panNumber: proposer.panNumber ?? '',
  };
}

/** People who were removed and added again get their previous answers back. */
export function getAnswerEntriesForPeople(
  sections: readonly QuestionSection[],
  currentPersonIds: readonly string[],
  { answers, left: removedPeople }: Pick<FamilyEntries, 'answers' | 'left'>,
): AnswerEntries {
  // Each person starts blank and takes answers from one source: the ones saved at removal if the
  // ID is in `left`, otherwise the current ones. `left` must therefore still contain a person who
  // is just coming back.
  const people = currentPersonIds.map((id) => {
    const person = { id, name: '', answers: {}, illnesses: [] };
    return withAnswers(person, sections, removedPeople[id]?.answers ?? answers);
  });
  const currentAnswerEntries = Object.entries(createAnswerEntries(sections, people)).map(
    ([name, entry]) => {
      // `answers` needs an entry for every question in `sections`, as a missing one would throw on
      // the next line.
      const entryBefore = answers[name];
      // Rebuilding entries from people loses a “Yes” that names nobody, so that entry is carried
      // over. A “Yes” whose only person was removed does become “No”.
      const lacksChosenPerson = entryBefore.answer === 'Yes' && !entryBefore.who.length; // no person is chosen yet
      return [name, lacksChosenPerson && !entry.who.length ? entryBefore : entry];
    },
  );
  return Object.fromEntries(currentAnswerEntries) as AnswerEntries;
}

/**
 * Expects `people` and `answers` as they were before the removal, because the answers without the
 * removed person no longer say what to restore.
 */
export function collectRemovedPeople(
  currentPersonIds: readonly string[],
  { answers, left: removedBefore, people }: Pick<FamilyEntries, 'answers' | 'left' | 'people'>,
): FamilyEntries['left'] {
  // Everyone gets the whole set of answers, not just their own. `withAnswers` picks out a person's
  // part when it is restored.
  const peopleInForm = Object.entries(people).map(
    ([id, entries]) => [id, { entries, answers }] as const,
  );
  // For an ID in both lists the later one wins, so the form's entries replace older saved ones.
  // People who are in the family now are dropped from the result.
  return Object.fromEntries(
    [...Object.entries(removedBefore), ...peopleInForm].filter(
      ([id]) => !currentPersonIds.includes(id),
    ),
  );
}

/**
 * Returns one insured person for each key of `enteredPeople`, in that order. The copies keep later
 * changes away from `peopleBefore`, which `applyFamilyEntries` can then use again.
 */
function reuseOrCreateInsuredPeople(
  enteredPeople: Record<string, Pick<InsuredEntries, 'relationshipWithProposer'>>,
  peopleBefore: readonly BankInsured[],
): BankInsured[] {
  // An unknown ID gives index -1 and so `undefined`, which leads to a new insured person with the
  // entered relationship.
  const previousPersonIds = toLabelledPeople(peopleBefore).map(({ id }) => id);
  return Object.entries(enteredPeople).map(([id, { relationshipWithProposer }]) =>
    structuredClone(
      peopleBefore[previousPersonIds.indexOf(id)] ?? newBankTopUpInsured(relationshipWithProposer),
    ),
  );
}

/**
 * Returns the people in the form who lack health answers although the family has answered. Set `hasFamilyAnswered` if
 * everybody with answers may have been removed.
 */
export function findMembersWithoutAnswers(
  record: HealthPolicyModel,
  peopleForm: PeopleForm,
  hasFamilyAnswered?: boolean,
): Person[] {
  // Works on copies and a new record object, so checking doesn't change the insured people of
  // `record`.
  const insuredPeople = reuseOrCreateInsuredPeople(
    peopleForm.getRawValue(),
    record.insuredDetailsData,
  );
  const labelledPeople = getLabelledPeople(peopleForm);
  const currentRecord = { ...record, insuredDetailsData: insuredPeople };
  // An answer in `alcohol` alone isn't enough, because saved quotes can have it without the other answers.
  const requiredQuestionSections = BANK_HEALTH.sections(currentRecord).map((section) => ({
    ...section,
    questions: section.questions.filter(({ answer }) => answer !== 'alcohol'),
  }));
  // Health data and labels are joined by index, as both follow the order of the form. The labels
  // come last, so that the name is the one in the form.
  return findPeopleStillToAnswer(
    BANK_HEALTH.people(currentRecord).map((healthOfPerson, index) => ({
      ...healthOfPerson,
      ...labelledPeople[index],
    })),
    requiredQuestionSections,
    hasFamilyAnswered,
  );
}

/** Writes the entries of the first page into the record. `peopleBefore`: the insured people when the form opened. */
export function applyFamilyEntries(
  record: HealthPolicyModel,
  { answers, family, people, place, panNumber }: Omit<FamilyEntries, 'left' | 'staying'>,
  peopleBefore: readonly BankInsured[],
): void {
  const { calculatePremiumData: premiumData, proposerDetailsData: proposer } = record;
  // The first page doesn't ask for contact details, so the record's own are passed on.
  const { emailId = '', mobileNumber = '' } = proposer;
  const contact = { emailId, mobileNumber };
  const firstPriceEntries = {
    family,
    staying: [],
    place,
    contact,
    birthDate: '',
    plan: '',
    sumInsured: '',
  };
  // Starts from `peopleBefore`, not from the record, so that the page can be submitted repeatedly.
  // After a first submit the record has the son's new date 21/07/2012, but the form still calls
  // him `Son 21/06/2012`.
  record.insuredDetailsData = reuseOrCreateInsuredPeople(people, peopleBefore);
  applyFamilyCityAndContact(record, firstPriceEntries, newBankTopUpInsured);
  const completedEntries = mergeEntriesIntoPeople(record.insuredDetailsData, people);
  record.insuredDetailsData.forEach((insured, index) =>
    assignKnownFields(insured, completedEntries[index]),
  );
  // `['Self', 'Son', 'Son']` gives a floater, `['Self']` an individual cover.
  assignKnownFields(premiumData, TAMRIN_COVER, {
    periodOfInsurance: '1',
    coverageType: family.length > 1 ? FLOATER : INDIVIDUAL,
  });

  // If the employee isn't among the insured people, the proposer's name stays as it was.
  const insuredEmployee = record.insuredDetailsData.find((insured) => isProposer(insured));
  if (insuredEmployee)
    assignKnownFields(proposer, {
      firstName: insuredEmployee.firstName,
      lastName: insuredEmployee.lastName,
    });
  proposer.panNumber = panNumber.toUpperCase();
  if (panNumber) proposer.validatePan = 'Yes';

  const healthQuestionSections = BANK_HEALTH.sections(record);
  const enteredPersonIds = Object.keys(people); // the answers refer to people by these ids
  // The record's people are in the order of `people`, so the index gives each one the ID from the
  // form. With IDs derived from edited dates, `withAnswers` would miss their answers.
  const answeredPeople = BANK_HEALTH.people(record).map((person, index) =>
    withAnswers({ ...person, id: enteredPersonIds[index] }, healthQuestionSections, answers),
  );
  BANK_HEALTH.applyAnswers(record, answeredPeople);
  BANK_HEALTH.applyIllnesses(record, answeredPeople);
}
