/**
 * The insurer's questions and descriptions for the health products. **Samples:** replace them with
 * the insurer's own words before anybody buys. If a question changes later, saved quotes show their
 * old "Yes" or "No" beside the new question.
 *
 * What each product covers is in benefits.ts. The policy terms in public/assets/pdf say the same,
 * so change them together.
 *
 * This file lacks the questions whose wording the insurer's system fixes: those of Tessel, and
 * those of VarelTopUp for Ruvivo's staff, the call centre and Tamrin's employees.
 */

/**
 * What the extra covers pay, by their names. Shown beside their switches and in the window “What is
 * covered”. To show nothing, use ''. The comment above a text names the products that show it.
 * Tessel's texts also appear on its first page.
 */
export const COVERS = {
  // Shown in Tessel
  'ABCD cover':
    'Treatment of asthma, high blood pressure, high cholesterol and diabetes, from the first day',
  // Shown in Devazu and Kinfold
  'Consumable items': 'What a treatment uses up: gloves, syringes and the like',
  // Shown in Devazu and Tessel
  'Elite Plus': 'Upgrades Elite: the plan covers more, the sum insured stays',
  // Shown in VarelTopUp, even if it is sold together with Devazu
  'Existing diseases': 'Illnesses that somebody has already',
  // Shown in Devazu, Kinfold, Tessel and VarelTopUp. Kinfold also links to “health and
  // wellness.pdf”
  'Health and wellness':
    'A yearly health check-up, and advice by phone from doctors and dieticians',
  // Shown in Devazu, Kinfold and Tessel, with a link to “hospital.pdf”
  'Hospital cash':
    'A fixed sum for each full day in hospital from the second day on, for up to 30 days a year',
  // Shown in Tessel
  'Hospital Plus': 'What a stay in hospital costs besides the treatment',
  // Shown in Devazu and Tessel
  'Supreme Plus': 'Upgrades Supreme: the plan covers more, the sum insured stays',
  // Shown in Devazu and Tessel
  'Top-up option': 'Adds to the cover of this policy, without a second one',
  // Shown in Devazu and Tessel
  'Treatment abroad': 'Treatment in hospitals outside India',
};

/** Shown beside the switch “Pay a share of each claim”, in Devazu, Kinfold and Tessel. */
export const CO_PAYMENT = 'You pay a part of each claim, and less for the policy';

/** Shown beside the sum insured, in Devazu, Kinfold, Nirvasa, Tessel and VarelTopUp. */
export const SUM_INSURED_HINT = 'The most that is paid out in a year';

/** Shown beside the choice between the two cover types, in Tessel and VarelTopUp. */
export const COVER_TYPE_HINT =
  'With a floater, the family shares one sum insured. Otherwise, each person has their own';

/**
 * Questions that several products share. Devazu and Kinfold ask all of them, Nirvasa all except
 * `medicalQuestionSix`, VarelTopUp only `medicalQuestionTwo` and `medicalQuestionThree`. After a
 * "Yes", the app asks who has which illness.
 *
 * If one product needs another question, leave the question here for the others. Write the
 * product's own question below its `...ILLNESSES`, in the same form: it replaces the one from here.
 */
const ILLNESSES: Omit<Six, 'medicalQuestionFive'> = {
  medicalQuestionOne: {
    ask: 'Is anyone being treated for an illness, or taking medicine every day?',
  },
  medicalQuestionTwo: { ask: 'Has anyone stayed in hospital in the last 4 years?' },
  medicalQuestionThree: {
    ask: 'Has a doctor advised anyone to have an operation or a test?',
    hint: 'Routine check-ups do not count',
  },
  medicalQuestionFour: {
    ask: 'Has anyone ever had cancer, or an illness of the heart, lungs, liver, kidneys or nerves?',
  },
  medicalQuestionSix: {
    ask: 'Does anyone have asthma, diabetes (sugar), high blood pressure (BP) or high cholesterol?',
  },
};

/**
 * Health questions, by product. What the app does after a "Yes" depends on the name before the
 * colon, not on the words, so choose a question that fits. Mostly, the app asks whom the question
 * concerns, and then for the illness.
 *
 * Word the questions so that healthy people answer "No", because a "Yes" counts as an illness and
 * most forms begin with "No". The same applies to habits.
 *
 * The insurer's system receives the name before the colon and the answer, not the question. It may
 * refuse a price because of an answer, as VarelTopUp's does if one person answers "Yes" to both of
 * the first two questions. Its operators know which question belongs to which name.
 *
 * **The number of questions is fixed,** here and in `HABITS`: without its text, a question would
 * show only “Yes” and “No”, and the compiler refuses additional questions. If you have fewer or
 * more, ask the app's developers and the operators of the insurer's system to change it.
 */
export const QUESTIONS: Asked = {
  Devazu: {
    ...ILLNESSES,
    // Answered once for the whole family. After a "Yes", the app doesn't ask whom the answer
    // concerns, nor for an illness
    medicalQuestionFive: { ask: 'Has an insurer ever refused cover for anyone?' },
    // Asked only if customers buy without a seller
    medicalQuestionSeven: {
      ask: 'Does anyone have an illness, an injury or a complaint that was not asked about?',
    },
  },
  Kinfold: {
    ...ILLNESSES,
    medicalQuestionFive: { ask: 'Does anyone have a disability, or an illness since birth?' },
  },
  Nirvasa: {
    ...ILLNESSES,
    // After a "Yes" to the next two questions, the app asks whom it concerns, but not for an
    // illness
    medicalQuestionFive: { ask: 'Does anyone have a disability?' },
    medicalQuestionSix: {
      ask: 'Has an insurer ever refused cover for anyone, or asked more for it?',
    },
  },
  // Any "Yes" ends the sale, because the student can't be insured. The names before the colons
  // belong to the insurer's system
  Olvane: {
    undergoneInvestigation1: { ask: 'Has the student had any tests or scans for an illness?' },
    isOMTreatment1: {
      ask: 'Is the student being treated for an illness, or taking medicine every day?',
    },
    consultedDoctor1: {
      ask: 'Has the student seen a doctor about an illness that is not cured yet?',
    },
  },
  // Devazu also asks the first two questions if VarelTopUp is sold together with it
  VarelTopUp: {
    medicalQuestionOne: {
      ask: 'Does anyone have an illness already, even if it is under control?',
      hint: 'After a “Yes” we ask which',
    },
    medicalQuestionTwo: {
      ask: 'Has anyone ever had a major illness, such as cancer, a heart attack or a stroke?',
    },
    medicalQuestionThree: ILLNESSES.medicalQuestionThree,
    medicalQuestionFour: ILLNESSES.medicalQuestionTwo,
    // Answered once for the whole family, as in Devazu
    medicalQuestionFive: { ask: 'Has an insurer ever refused cover for anyone?' },
    medicalQuestionSix: { ask: 'Does anyone take medicine every day?' },
  },
};

/**
 * Texts of the form for illnesses, which follows a "Yes" to a health question in all health
 * products and in Repayo. `lead` is shown above the illnesses. `earlier` says how to enter an
 * illness of more than ten years ago. Nirvasa doesn't show it, because its system accepts such
 * dates. The app replaces ${first} with the first month that is accepted.
 */
export const ILLNESS = {
  lead: "A few words are enough. The doctor's papers help.",
  earlier: (first: string) =>
    `For an earlier diagnosis, enter ${first}, and add the year after the illness name`,
};

/**
 * Questions about habits. `unit` says how to count: the insurer's system receives only the number.
 * After a "Yes", the app doesn't ask for an illness.
 *
 * The form shows the `unit` above the number, with room for about 20 letters. The summary shows it
 * after the number: “3 cigarettes a day for 8 years”.
 *
 * Devazu, Kinfold and VarelTopUp ask all six questions. Nirvasa asks the first four, without
 * amounts. Customers who buy Devazu without a seller are asked only the first four, and so are
 * customers of VarelTopUp if Ruvivo's staff or the call centre sell it. Tamrin's employees are
 * asked these four except for alcohol.
 */
export const HABITS: Habits = {
  smoking: { ask: 'Does anyone smoke?', unit: 'Cigarettes a day' },
  alcohol: { ask: 'Does anyone drink alcohol?', unit: 'Glasses a week' },
  anyOtherSubstance: {
    ask: 'Does anyone chew tobacco, gutka or betel nut?',
    unit: 'Times a week',
  },
  narcotics: { ask: 'Does anyone take narcotic drugs?', unit: 'Times a week' },
  otherHabits: { ask: 'Does anyone have another habit that may harm their health?' },
  otherHabitsPastYear: { ask: 'Has anyone given up such a habit in the past year?' },
};

/** Kinfold's questions about habits. Its system counts tobacco by the day, not by the week. */
export const KINFOLD_HABITS: Habits = {
  ...HABITS,
  anyOtherSubstance: { ...HABITS.anyOtherSubstance, unit: 'Times a day' },
};

/**
 * Tessel's hint below a medical reading, such as the blood pressure, that is exactly between two
 * ranges. The app replaces ${reading} and ${band}.
 */
export function betweenBands(reading: string, band: string): string {
  return `Exactly ${reading} counts as “${band}”`;
}

/** Additional declarations of Tamrin's employees. */
export const TAMRIN = [
  'This plan pays only what exceeds ₹2 lakh of a year’s bills',
  'The insurer may check with Tamrin who works there',
];

export interface Question {
  ask: string;
  hint?: string;
}

/**
 * A text for each question that the app asks. The compiler refuses other questions, because no
 * screen would show them.
 */
type Questions<Name extends string> = Readonly<Record<Name, Question>>;
type Six = Questions<`medicalQuestion${'One' | 'Two' | 'Three' | 'Four' | 'Five' | 'Six'}`>;
interface Asked {
  Devazu: Six & Questions<'medicalQuestionSeven'>;
  Kinfold: Six;
  Nirvasa: Six;
  Olvane: Questions<'undergoneInvestigation1' | 'isOMTreatment1' | 'consultedDoctor1'>;
  VarelTopUp: Six;
}
type Habits = Questions<'otherHabits' | 'otherHabitsPastYear'> &
  Readonly<
    Record<'smoking' | 'alcohol' | 'anyOtherSubstance' | 'narcotics', Question & { unit: string }>
  >;
