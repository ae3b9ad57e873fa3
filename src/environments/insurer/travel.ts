/**
 * The insurer's questions and descriptions for Travora and Devudud. **Samples:** replace them with
 * the insurer's own words before anybody buys. If a question changes later, saved quotes show their
 * old "Yes" or "No" beside the new question.
 *
 * The policy terms in public/assets/pdf say the same, so change them together.
 */

/**
 * What Travora's sums insured are for. To show nothing, use ''. The names before the colons belong
 * to the insurer's system. Customers see the names in the comments.
 */
export const SUMS = {
  // Text for “Accident cover”
  personalAccidentSI: 'Paid after a serious accident on the trip',
  // Text for “Hospital cash”
  hospitalCashSI: 'For days in hospital during the trip',
  // Text for “Return home after a death”
  repatriationMortalSI: 'Pays for bringing the body home',
};

/**
 * What Travora's extra covers pay. Shown beside their switches, above the sum insured, which the
 * app adds. To show nothing, use ''.
 */
export const COVERS = {
  compassionateAllowance: '',
  missedFlightConnection: '',
  lossofCheckedinBaggage: '',
  tripDelay: '',
  carrierCancellation: '',
  // Text for “Trip cancelled or cut short”
  tripcancellationandInterruption: '',
};

/** Shown beside Devudud's sum insured. */
export const TREATMENT_ABROAD_HINT = 'The most that is paid for treatment abroad';

/**
 * Describes Devudud's kinds of trips. To show nothing, use ''. Below the text, the app adds the age
 * limits, if there are any.
 */
export const TRIPS = {
  'Leisure Trip': 'One trip, for a holiday or a visit',
  'Multi Trip': 'All trips within a year',
  Asia: 'One trip within Asia',
  Student: 'Studies abroad',
  'Senior Citizen': 'One trip',
};

/**
 * Who can travel with Devudud. Shown above the first form and in the summary that the customer
 * accepts. The app doesn't check this.
 */
export const TRAVELLERS = 'For Indian citizens whose trip starts in India.';

/**
 * Devudud's question about each traveller. The insurer's system receives the answer, and the app
 * asks nothing more after a "Yes". The summary calls the answer “Illness”, so word the question in
 * such a way that healthy people answer "No".
 */
export const ILLNESS = 'Any existing illness?';
