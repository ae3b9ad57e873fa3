/**
 * What the insurer asks and promises in its health products. **Samples:** the insurer's own words take their place before
 * anybody buys. Words that change later relabel the answers of saved quotes, which hold only "Yes" and "No".
 *
 * What each product covers stands in benefits.ts, Brevola's with it. The policy terms in public/assets/pdf say the same: they
 * change together.
 *
 * Not here, as the insurer's system fixes their words: the health questions of Tessel, and those of VarelTopUp where Ruvivo's
 * staff, the call centre or Tamrin's employees use it.
 */

/**
 * What extra covers pay, by their names: beside the switch, and in the window “What is covered”. '' says nothing. Each text
 * stands in all the products that are named above it, and Tessel's also on its first page.
 */
export const COVERS = {
  // Tessel
  'ABCD cover':
    'Treatment of asthma, high blood pressure, high cholesterol and diabetes, from the first day',
  // Devazu, Kinfold
  'Consumable items': 'What a treatment uses up: gloves, syringes and the like',
  // Devazu, Tessel
  'Elite Plus': 'Upgrades Elite: the plan covers more, the sum insured stays',
  // VarelTopUp, also where it is sold along with Devazu
  'Existing diseases': 'Illnesses that somebody has already',
  // Devazu, Kinfold, Tessel, VarelTopUp. Kinfold opens “health and wellness.pdf” beside it
  'Health and wellness':
    'A yearly health check-up, and advice by phone from doctors and dieticians',
  // Devazu, Kinfold, Tessel. Each opens “hospital.pdf” beside it
  'Hospital cash':
    'A fixed sum for each full day in hospital from the second day on, for up to 30 days a year',
  // Tessel
  'Hospital Plus': 'What a stay in hospital costs besides the treatment',
  // Devazu, Tessel
  'Supreme Plus': 'Upgrades Supreme: the plan covers more, the sum insured stays',
  // Devazu, Tessel
  'Top-up option': 'Adds to the cover of this policy, without a second one',
  // Devazu, Tessel
  'Treatment abroad': 'Treatment in hospitals outside India',
};

/** Beside the switch “Pay a share of each claim”, in Devazu, Kinfold and Tessel. */
export const CO_PAYMENT = 'You pay a part of each claim, and less for the policy';

/** Beside the sum insured, in Devazu, Kinfold, Nirvasa, Tessel and VarelTopUp. */
export const SUM_INSURED = 'The most that is paid out in a year';

/** Beside the choice between the two cover types, in Tessel and VarelTopUp. */
export const COVER_TYPE =
  'With a floater, the family shares one sum insured. Otherwise, each person has their own';

/**
 * Questions of several products: the first four of Devazu, Kinfold and Nirvasa, the sixth of Devazu and Kinfold. The second and
 * the third are also VarelTopUp's. A "Yes" leads to the page that asks who has which illness.
 *
 * If one product asks something else, leave the question here to the others, and write its own below its `...ILLNESSES`, in the
 * form of these: that takes the place of the one here.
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
 * What is asked about the health of the family, by product. What happens after a "Yes" belongs to the place, not to the words:
 * so put a question where that fits. Mostly the app asks whom it is about, and then for the illness.
 *
 * Ask so that healthy people say "No": a "Yes" counts as an illness, and most forms begin with "No". The same goes for habits.
 *
 * The insurer's system hears the name before the colon and the answer, not the words, and may refuse a price for it: VarelTopUp's
 * does so after the first two. Whoever runs it knows which question belongs to which name.
 *
 * **The number of questions is fixed,** here and in `HABITS`: an emptied one would leave “Yes” and “No” without a question, and the
 * compiler refuses another. If you have fewer or more, let the app's developers change it, with whoever runs the insurer's system.
 */
export const QUESTIONS: Asked = {
  Devazu: {
    ...ILLNESSES,
    // One answer for everybody at once: the app asks neither whom a "Yes" is about, nor for an illness
    medicalQuestionFive: { ask: 'Has an insurer ever refused cover for anyone?' },
    // Only asked of customers who buy by themselves, without a seller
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
    // After a "Yes" to these two, the app asks whom it is about, but for no illness
    medicalQuestionFive: { ask: 'Does anyone have a disability?' },
    medicalQuestionSix: {
      ask: 'Has an insurer ever refused cover for anyone, or asked more for it?',
    },
  },
  // Any "Yes" ends the sale: the student can't be insured. The names before the colons are those of the insurer's system
  Olvane: {
    undergoneInvestigation1: { ask: 'Has the student had any tests or scans for an illness?' },
    isOMTreatment1: {
      ask: 'Is the student being treated for an illness, or taking medicine every day?',
    },
    consultedDoctor1: {
      ask: 'Has the student seen a doctor about an illness that is not cured yet?',
    },
  },
  // The first two are also asked in Devazu, where VarelTopUp is sold along with it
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
    // One answer for everybody at once, as in Devazu
    medicalQuestionFive: { ask: 'Has an insurer ever refused cover for anyone?' },
    medicalQuestionSix: { ask: 'Does anyone take medicine every day?' },
  },
};

/**
 * What customers read while they tell of an illness, after a "Yes" to a health question, in all health products and in Repayo.
 * `lead` stands above the illnesses. `earlier` tells what to do with an illness of more than ten years ago, as only Nirvasa's
 * system takes one so old. So the month to enter is the first that is taken, which the app puts in place of ${first}, and the
 * year goes beside the name.
 */
export const ILLNESS = {
  lead: "A few words are enough. The doctor's papers help.",
  earlier: (first: string) =>
    `For an earlier diagnosis, enter ${first}, and add the year after the illness name`,
};

/**
 * What is asked about habits, and in which `unit` somebody tells how much: the insurer hears the bare number. No illness is
 * asked after a "Yes".
 *
 * The form has the `unit` above the number, with room for about 20 letters. The summary has it behind: “3 cigarettes a day for 8
 * years”.
 *
 * Devazu, Kinfold and VarelTopUp ask all six. Nirvasa asks the first four, and not how much. The first four are
 * also all that is asked of customers who buy Devazu by themselves, and in VarelTopUp where Ruvivo's staff or the call centre sell
 * it. Tamrin's employees are asked these but for alcohol.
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

/** Kinfold wants to hear of one of them by the day. */
export const KINFOLD_HABITS: Habits = {
  ...HABITS,
  anyOtherSubstance: { ...HABITS.anyOtherSubstance, unit: 'Times a day' },
};

/** Tessel: where a reading belongs that lies between two bands. The app puts both in place of ${reading} and ${band}. */
export function betweenBands(reading: string, band: string): string {
  return `Exactly ${reading} counts as “${band}”`;
}

/** What Tamrin's employees declare besides. */
export const TAMRIN = [
  'This plan pays only what exceeds ₹2 lakh of a year’s bills',
  'The insurer may check with Tamrin who works there',
];

/** A question, with what a `hint` says below it. */
export interface Question {
  ask: string;
  hint?: string;
}

/** What the app asks. Other questions would never be shown. */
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
