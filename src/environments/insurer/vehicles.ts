/**
 * The insurer's questions and descriptions for cars and two-wheelers. **Samples:** replace them
 * with the insurer's own words before anybody buys. If a question changes later, saved quotes show
 * their old "Yes" or "No" beside the new question.
 *
 * The policy terms in public/assets/pdf say the same, so change them together.
 */

/**
 * What the covers for cars and two-wheelers pay, by their names. Shown beside their switches. To
 * show nothing, use ''.
 */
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
  // Below this text, the app shows the sum insured of ₹100
  Towing: 'Pays for the way to the garage',
};

/**
 * Examples of accessories that can be insured. Shown beside the switches “Electrical accessories”
 * and “Other accessories”.
 */
export const ACCESSORIES = {
  electrical: 'Such as lights that were fitted later',
  others: 'Such as guards and covers that were fitted later',
};

/** Question before the first price. A "Yes" switches on the cover “Depreciation waiver”. */
export const WAIVER = 'Should the insurance pay for new parts in full?';

/** Shown beside the insured value. */
export const VALUE = 'Paid after a theft or total loss';

/**
 * Label of the amount that the owner chooses to pay of each claim, in the form and in the summary.
 * The field cuts it off after about 35 letters.
 */
export const OWN_SHARE = 'The owner pays first, on each claim';

/** Shown beside the question whether the vehicle has changed hands. */
export const BONUS = 'A no-claim bonus stays with the former owner';
