import type { Question } from './health';

/**
 * The insurer's questions and descriptions for the accident plans and Repayo. **Samples:** replace
 * them with the insurer's own words before anybody buys. If a question changes later, saved quotes
 * show their old "Yes" or "No" beside the new question.
 *
 * The policy terms in public/assets/pdf say the same, so change them together. The names of the
 * files for Sampara and “Personal accident” begin with “Accident” and “CIS”.
 */

/** What each product is for. Shown on its first page and in Repayo's summary. */
export const ABOUT = {
  // For Sampara and “Personal accident”. Their first page also links to “BrochurePA.pdf”,
  // “CIS-PA.pdf” and “CIS-Accident.pdf”
  accident: 'Pays out when an accident disables or kills someone in the family.',
  repayo: 'Pays the instalments of a loan when the borrower can’t.',
};

/**
 * What the extra covers of Sampara and “Personal accident” pay. Shown beside their switches. To
 * show nothing, use ''. The names before the colons belong to the insurer's system. Customers see
 * the names in the comments.
 */
export const COVERS = {
  // Text for “Income while disabled”
  ttdSelected: 'Pays every week while an accident keeps someone from working',
  // Text for “Hospital expenses”
  hospitalisationCoverSelected: 'Pays the hospital bills after an accident',
  // Text for “Education grant”
  educationGrantSelected: "Pays for the children's school after a fatal accident",
};

/**
 * Health questions of Repayo. After a "Yes" to any of them, the app asks for the illness, so word
 * them in such a way that healthy people answer "No". The number of questions is fixed, as in
 * health.ts.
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
