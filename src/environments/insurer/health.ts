/**
 * What the insurer asks and promises in its health products. **Samples:** the insurer's own words take their place before
 * anybody buys. Words that change later relabel the answers of saved quotes, which hold only "Yes" and "No".
 */

/** What extra covers pay, by their names: beside the switch, and in the window “What is covered”. '' says nothing. */
export const COVERS = {
  'ABCD cover':
    'Treatment of asthma, high blood pressure, high cholesterol and diabetes, from the first day',
  'Consumable items': 'What a treatment uses up: gloves, syringes and the like',
  'Elite Plus': 'Upgrades Elite: the plan covers more, the sum insured stays',
  'Existing diseases': 'Illnesses that somebody has already',
  'Health and wellness':
    'A yearly health check-up, and advice by phone from doctors and dieticians',
  'Hospital cash':
    'A fixed sum for each full day in hospital from the second day on, for up to 30 days a year',
  'Hospital Plus': 'What a stay in hospital costs besides the treatment',
  'Supreme Plus': 'Upgrades Supreme: the plan covers more, the sum insured stays',
  'Top-up option': 'Adds to the cover of this policy, without a second one',
  'Treatment abroad': 'Treatment in hospitals outside India',
};

/** Beside the switch “Pay a share yourself”. */
export const CO_PAYMENT = 'You pay a part of each claim, and less for the policy';

/** Beside the sum insured. */
export const SUM_INSURED = 'The most that is paid out in a year';

/** Beside the choice between the two cover types. */
export const COVER_TYPE =
  'With a floater the family shares one sum insured, else each person has their own';

const ILLNESSES = {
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

/** What is asked about the health of each person, by product. */
export const QUESTIONS = {
  Devazu: {
    ...ILLNESSES,
    medicalQuestionFive: { ask: 'Has an insurer ever refused cover for anyone?' },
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
    medicalQuestionFive: { ask: 'Does anyone have a disability?' },
    medicalQuestionSix: {
      ask: 'Has an insurer ever refused cover for anyone, or asked more for it?',
    },
  },
  Olvane: {
    undergoneInvestigation1: { ask: 'Has the student had any tests or scans for an illness?' },
    isOMTreatment1: {
      ask: 'Is the student being treated for an illness, or taking medicine every day?',
    },
    consultedDoctor1: {
      ask: 'Has the student seen a doctor about an illness that is not cured yet?',
    },
  },
  /** The first two are also asked where it is sold along with another policy. */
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
    medicalQuestionFive: { ask: 'Has an insurer ever refused cover for anyone?' },
    medicalQuestionSix: { ask: 'Does anyone take medicine every day?' },
  },
};

/**
 * What customers read while they tell of an illness, after a "Yes" to a health question. `lead` stands above the illnesses.
 * `earlier` tells what to do with an illness of more than ten years ago: the insurer's system takes none so old. So the
 * month to enter is the first that it takes, which the app puts in place of ${first}; the year goes beside the name.
 */
export const ILLNESS = {
  lead: "A few words are enough. The doctor's papers help.",
  earlier: (first: string) =>
    `Earlier? Enter ${first}, and the year beside the name of the illness`,
};

/** What is asked about habits, and in which `unit` somebody tells how much: the insurer hears the bare number. */
export const HABITS = {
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

/** Kinfold wants to hear of one of them by the day. */
export const KINFOLD_HABITS = {
  ...HABITS,
  anyOtherSubstance: { ...HABITS.anyOtherSubstance, unit: 'Times a day' },
};

/** Tessel: where a reading belongs that lies between two bands. */
export function betweenBands(reading: string, band: string): string {
  return `Exactly ${reading} counts as “${band}”`;
}

/** What Tamrin's employees declare besides. */
export const TAMRIN = [
  'This plan pays only what exceeds ₹2 lakh of a year’s bills',
  'The insurer may check with Tamrin who works there',
];
