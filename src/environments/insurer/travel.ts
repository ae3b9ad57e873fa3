/**
 * What the insurer asks and promises in Travora and Devudud. **Samples:** the insurer's own words take their place before
 * anybody buys. Words that change later relabel the answers of saved quotes, which hold only "Yes" and "No".
 */

/** What the sums of Travora are for. '' says nothing. */
export const SUMS = {
  personalAccidentSI: 'Paid after a serious accident on the trip',
  hospitalCashSI: 'For days in hospital during the trip',
  repatriationMortalSI: 'Pays for bringing the body home',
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

/** Who can travel with Devudud: what goes out for everybody, and the customer agrees to. */
export const TRAVELLERS = 'For Indian citizens whose trip starts in India.';

/** What Devudud asks about each traveller. */
export const ILLNESS = 'Any existing illness?';
