/**
 * What the insurer asks and promises for cars and two-wheelers. **Samples:** the insurer's own words take their place before
 * anybody buys. Words that change later relabel the answers of saved quotes, which hold only "Yes" and "No".
 *
 * The policy terms in public/assets/pdf say the same: they change together.
 */

/** What covers pay, by their names, beside the switch, for cars and two-wheelers alike. '' says nothing. */
export const COVERS = {
  'Accident cover for a paid driver': '',
  'Accident cover for passengers': 'Pays after an accident of whoever rides along',
  'Accident cover for the owner': 'Pays if the owner dies or is disabled in an accident',
  'Depreciation waiver': 'Pays for new parts in full, whatever the age of the old ones',
  'Engine protector': 'Pays for an engine damaged by water or lost oil',
  Fibreglass: 'Pays for a tank of fibreglass',
  'Full invoice': 'Pays the price on the invoice after a theft or total loss',
  'Liability to employees': 'Pays what the law gives a paid driver',
  'More accident cover for a paid driver': 'On top of the cover for a paid driver',
  'More accident cover for passengers': 'On top of the cover for passengers',
  'More accident cover for the owner': 'On top of the cover for the owner who drives',
  'Other countries': 'The policy is valid in neighbouring countries, too',
  'Roadside assistance': 'Help after a breakdown, at any hour',
  // Insured for ₹100, which the app says below
  Towing: 'Pays for the way to the garage',
};

/** What can be insured besides the vehicle itself, beside the switches of these names. */
export const ACCESSORIES = {
  electrical: 'Such as lights that were fitted later',
  others: 'Such as guards and covers that were fitted later',
};

/** Asks for the depreciation waiver, before the first price. A "Yes" switches that cover on. */
export const WAIVER = 'Should the insurance pay for new parts in full?';

/** Beside the insured value. */
export const VALUE = 'Paid after a theft or total loss';

/**
 * Names what the owner chooses to pay of each claim: the field, which has room for about 35 letters and cuts the rest, and the line
 * of the summary.
 */
export const OWN_SHARE = 'The owner pays first, on each claim';

/** Beside the question whether the vehicle has changed hands. */
export const BONUS = 'A no-claim bonus stays with the former owner';
