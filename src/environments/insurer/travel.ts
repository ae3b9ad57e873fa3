/**
 * What the insurer asks and promises in Travora and Devudud. **Samples:** the insurer's own words take their place before
 * anybody buys. Words that change later relabel the answers of saved quotes, which hold only "Yes" and "No".
 *
 * The policy terms in public/assets/pdf say the same: they change together.
 */

/**
 * What the sums of Travora are for. '' says nothing. The names before the colons are those of the insurer's system; above each
 * stands what customers read.
 */
export const SUMS = {
  // Accident cover
  personalAccidentSI: 'Paid after a serious accident on the trip',
  // Hospital cash
  hospitalCashSI: 'For days in hospital during the trip',
  // Return home after a death
  repatriationMortalSI: 'Pays for bringing the body home',
};

/** What the extra covers of Travora pay, beside the switch and above the sum insured, which the app adds. Otherwise as `SUMS`. */
export const COVERS = {
  // Compassionate allowance
  compassionateAllowance: '',
  // Missed flight connection
  missedFlightConnection: '',
  // Loss of checked-in baggage
  lossofCheckedinBaggage: '',
  // Trip delay
  tripDelay: '',
  // Cancellation by the carrier
  carrierCancellation: '',
  // Trip cancelled or cut short
  tripcancellationandInterruption: '',
};

/** What the sum insured of Devudud is for. */
export const ABROAD = 'The most that is paid for treatment abroad';

/** What Devudud's trips are. Below, the app says how old the travellers may be, where that matters. '' says nothing. */
export const TRIPS = {
  'Leisure Trip': 'One trip, for a holiday or a visit',
  'Multi Trip': 'All trips within a year',
  Asia: 'One trip within Asia',
  Student: 'Studies abroad',
  'Senior Citizen': 'One trip',
};

/** Who can travel with Devudud: above the first form, and in the summary that the customer agrees to. Nobody is asked. */
export const TRAVELLERS = 'For Indian citizens whose trip starts in India.';

/**
 * What Devudud asks about each traveller. The insurer hears the answer, and nothing more is asked after a "Yes". The summary
 * calls the answer “Illness”: so ask what healthy people answer with "No".
 */
export const ILLNESS = 'Any existing illness?';
