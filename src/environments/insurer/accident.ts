/**
 * What the insurer asks and promises in the accident plans and in Repayo. **Samples:** the insurer's own words take their
 * place before anybody buys. Words that change later relabel the answers of saved quotes, which hold only "Yes" and "No".
 */

/** What the products do, on their first pages. */
export const ABOUT = {
  accident: 'Pays out when an accident disables or kills someone in the family.',
  repayo: 'Pays the instalments of a loan when the borrower can’t.',
};

/** What extra covers of the accident plans pay, beside the switch. '' says nothing. */
export const COVERS = {
  ttdSelected: 'Pays every week while an accident keeps someone from working',
  hospitalisationCoverSelected: 'Pays the hospital bills after an accident',
  educationGrantSelected: "Pays for the children's school after a fatal accident",
};

/** What Repayo asks the borrower. */
export const QUESTIONS = {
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
