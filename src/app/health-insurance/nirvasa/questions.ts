import { QUESTIONS } from '../../../environments/insurer/health';
import {
  hasOnlyNoAnswers,
  readAnswers,
  withConsistentAnswers,
  writeAnswers,
} from '../../common/medical/answer-fields';
import {
  HealthPart,
  lacksIllnessDetails,
  QuestionSection,
} from '../../common/medical/medical.rules';
import { toLabelledPeople } from '../../common/people/relations';
import { isEntryMissingForSome } from '../../common/saved-quote/missing-entries';
import {
  createHealthQuestionList,
  FIRST_FOUR_QUESTIONS,
  getAnswerAndTickFields,
  getHealthAnswersUnlessEmpty,
  HABIT_QUESTIONS,
} from '../shared/health-questions';
import { LifestyleDetails, MedicalDetails } from '../shared/health.model';
import { NirvasaInsured, RootObject } from './nirvasa.model';

const QUESTION_TEXTS = QUESTIONS.Nirvasa;

/** The health questions after which a person with a "Yes" has to enter the illness. */
const ILLNESS_QUESTIONS: QuestionSection<keyof MedicalDetails> = {
  heading: 'Health',
  isHealth: true,
  questions: createHealthQuestionList(QUESTION_TEXTS, ...FIRST_FOUR_QUESTIONS),
};

/** Health questions without a follow-up question about an illness. */
const OTHER_QUESTIONS: QuestionSection<keyof MedicalDetails> = {
  heading: 'Other questions',
  questions: [
    { ...QUESTION_TEXTS.medicalQuestionFive, answer: 'medicalQuestionFive' },
    { ...QUESTION_TEXTS.medicalQuestionSix, ...getAnswerAndTickFields('medicalQuestionSix') },
  ],
};

const LIFESTYLE_QUESTIONS: QuestionSection<keyof LifestyleDetails> = {
  heading: HABIT_QUESTIONS.heading,
  questions: HABIT_QUESTIONS.questions
    .slice(0, 4)
    .map(({ answer, ask, hint, tick }) => ({ answer, ask, hint, tick })),
};

const MEDICAL_QUESTIONS = [...ILLNESS_QUESTIONS.questions, ...OTHER_QUESTIONS.questions];

export const NIRVASA_HEALTH: HealthPart<RootObject> = {
  sections: () => [ILLNESS_QUESTIONS, OTHER_QUESTIONS, LIFESTYLE_QUESTIONS],
  people: ({ insuredDetails }) =>
    toLabelledPeople(insuredDetails).map((person, index) => {
      const { additionMedicalDetails, lifestyleDetailsData, medicalDetailsData } =
        insuredDetails[index];
      return {
        ...person,
        answers: {
          ...readAnswers(medicalDetailsData, MEDICAL_QUESTIONS),
          ...readAnswers(lifestyleDetailsData, LIFESTYLE_QUESTIONS.questions),
        },
        illnesses: additionMedicalDetails?.additionMedicalQuestionInfo ?? [],
      };
    }),
  applyAnswers: ({ insuredDetails }, people) =>
    people.forEach(({ answers }, index) => {
      const member = insuredDetails[index];
      member.medicalDetailsData ??= {};
      member.lifestyleDetailsData ??= {};
      writeAnswers(member.medicalDetailsData, MEDICAL_QUESTIONS, answers);
      writeAnswers(member.lifestyleDetailsData, LIFESTYLE_QUESTIONS.questions, answers);
    }),
  applyIllnesses: ({ insuredDetails }, people) =>
    people.forEach(({ illnesses }, index) => {
      insuredDetails[index].additionMedicalDetails = {
        additionMedicalQuestionInfo: illnesses.map((illness) => ({
          ...illness,
          required1: 'true',
        })),
      };
    }),
};

export function readSavedHealthAnswers({
  lifestyleDetailsData: habits,
  medicalDetailsData,
}: SavedAnswers): SavedAnswers {
  const givenAnswers = getHealthAnswersUnlessEmpty(medicalDetailsData);
  return {
    medicalDetailsData: givenAnswers && withConsistentAnswers(givenAnswers, MEDICAL_QUESTIONS),
    ...(hasOnlyNoAnswers(givenAnswers) && {
      additionMedicalDetails: { additionMedicalQuestionInfo: [] },
    }),
    ...(habits && {
      lifestyleDetailsData: withConsistentAnswers(habits, LIFESTYLE_QUESTIONS.questions),
    }),
  };
}

type SavedAnswers = Pick<
  NirvasaInsured,
  'additionMedicalDetails' | 'lifestyleDetailsData' | 'medicalDetailsData'
>;

export function haveAllHealthAnswers(people: readonly NirvasaInsured[]): boolean {
  return people.every((person) => person.medicalDetailsData);
}

/**
 * Returns the first screen with missing details, or '' if the proposal is complete. `isSeller`: whether a seller
 * continues the sale. Details that the saved quote of a complete proposal can omit, such as heights, are required only
 * if a form has changed the quote (`isQuoteChanged`).
 */
export function findFirstIncompleteScreen(
  record: RootObject,
  isSeller: boolean,
  isQuoteChanged = false,
): string {
  const { autoRenewal, insuredDetails: insuredPeople, proposerDetails: proposer } = record;
  const maySavedQuoteOmitEntries = hasProposerAddress(record) && !isQuoteChanged;
  const areAllNamed = insuredPeople.every(({ firstName, lastName }) => firstName || lastName);
  if (isSeller && !proposer.address1 && !autoRenewal && !areAllNamed) return 'premium-details';
  if (
    !areAllNamed ||
    isEntryMissingForSome(insuredPeople, ({ height }) => height, maySavedQuoteOmitEntries)
  )
    return 'insured-details';
  // Checked even for a complete proposal, because its insured people may have been replaced by new ones.
  if (!haveAllHealthAnswers(insuredPeople)) return 'medical-questions';
  const { people, sections } = NIRVASA_HEALTH;
  if (lacksIllnessDetails(sections(record), people(record), maySavedQuoteOmitEntries))
    return 'additional-medical';
  return hasProposerAddress(record) && ![proposer.mobileNumber, proposer.emailId].includes('')
    ? ''
    : 'proposer-details';
}

/**
 * Whether the proposer's address is known. If so, the proposal was complete at least once, because the address is
 * entered last.
 */
export function hasProposerAddress({ proposerDetails }: RootObject): boolean {
  return !!proposerDetails.address1;
}
