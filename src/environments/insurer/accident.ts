import type { Question } from './health';

/**
 * What the insurer asks and promises in the accident plans and in Repayo. **Samples:** the insurer's own words take their
 * place before anybody buys. Words that change later relabel the answers of saved quotes, which hold only "Yes" and "No".
 *
 * The policy terms in public/assets/pdf say the same: they change together. Those of Sampara and “Personal accident” begin with
 * “Accident” and “CIS”.
 */

/** What the products do, on their first pages. Repayo's summary says it, too. */
export const ABOUT = {
  // Of Sampara and “Personal accident”. Beside it stand “BrochurePA.pdf”, “CIS-PA.pdf” and “CIS-Accident.pdf”
  accident: 'Pays out when an accident disables or kills someone in the family.',
  repayo: 'Pays the instalments of a loan when the borrower can’t.',
};

/**
 * What extra covers pay in Sampara and “Personal accident”, beside the switch. '' says nothing. The names before the colons are
 * those of the insurer's system; above each stands what customers read.
 */
export const COVERS = {
  // Income while disabled
  ttdSelected: 'Pays every week while an accident keeps someone from working',
  // Hospital expenses
  hospitalisationCoverSelected: 'Pays the hospital bills after an accident',
  // Education grant
  educationGrantSelected: "Pays for the children's school after a fatal accident",
};

/**
 * What Repayo asks the borrower. After a "Yes" to any of them, the app asks for the illness: so ask what healthy people answer
 * with "No". The number of questions is fixed, as in health.ts.
 */
export const QUESTIONS: Readonly<
  Record<`medicalQuestion${'One' | 'Two' | 'Three' | 'Four'}`, Question>
> = {
  medicalQuestionOne: {
    ask: 'Are you being treated for an illness, or taking medicine every day?',
  },
  medicalQuestionTwo: { ask: 'Have you stayed in hospital in the last 4 years?' },
  medicalQuestionThree: {
    ask: 'Has a doctor advised you to have an operation or a test?',
    hint: 'Routine check-ups do not count',
  },
  medicalQuestionFour: {
    ask: 'Have you ever had cancer, or an illness of the heart, lungs, liver, kidneys or nerves?',
  },
};
