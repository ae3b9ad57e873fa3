/**
 * The insurer's questions and descriptions for Hemavara and Domvela. **Samples:** replace them with
 * the insurer's own words before anybody buys. If a question changes later, saved quotes show their
 * old "Yes" or "No" beside the new question.
 *
 * The policy terms in public/assets/pdf say the same, so change them together. The names of
 * Domvela's files begin with “DV” and “Annexure1”.
 */

/**
 * What the covers pay, by their names. Shown beside their switches. To show nothing, use ''. Covers
 * without a comment are in both products.
 */
export const COVERS = {
  'Accident cover': 'Paid after a serious accident',
  // Only Domvela offers this cover
  'Accident cover for employees': 'Pays when somebody who works in the home has an accident there',
  Appliances: 'Pays for the fridge, the washing machine, the television',
  Baggage: 'Pays for what you take along on a journey',
  Electronics: 'Pays for what you carry about: laptops, phones, cameras',
  'Escalation benefit': 'The sum insured rises with the cost of building',
  'Household goods': 'Pays for lost or damaged furniture, clothes and kitchenware',
  Jewellery: 'Pays for lost or stolen jewellery',
  // Only Domvela offers this cover
  Liability: 'Pays when others are hurt in the home, or their things damaged',
  'Loss of rent': 'Pays the rent that you miss while damage keeps your tenants out',
  // Only Domvela offers this cover
  'Lost cash': 'Pays for money that is stolen from the home',
  // Only Domvela offers this cover
  'Temporary relocation': 'Pays for the move while damage keeps you out of your home',
  'Outside equipment': 'Pays for what is kept outside: solar panels, pumps, aerials',
  'Rent for another home': 'Pays your rent elsewhere while damage keeps you out of your home',
  // Only Domvela has a switch for this. Hemavara includes it in policies of one year
  Terrorism: 'Pays for damage by terrorism',
  Valuables: 'Pays for paintings and other works of art',
};

/** Describes what the user can insure with Hemavara and Domvela. */
export const PARTS = {
  building: 'Walls, roof and all that is fixed',
  contents: 'Furniture, appliances, valuables',
};

/** What the sums insured mean, in Hemavara and Domvela. */
export const SUMS = {
  // Shown below the heading “Size and cost”
  building: 'What it would cost to build the home again, without the land',
  // Shown below the heading “Contents”
  contents: 'For each kind, enter what it would cost to buy everything again',
};

/**
 * What Hemavara assumes of each building. The summary and the requests to the insurer's system also
 * say that the building is made of concrete.
 */
export const BUILDING_ASSUMPTION =
  'The price is for a home with walls, floors and a roof of concrete.';

/**
 * Hemavara's question if jewellery or valuables are insured for more than ₹1 lakh. Such sums are
 * allowed only after a "Yes", which the summary shows as `yes`.
 */
export const SMALL_PIECES = {
  ask: 'Is every single piece worth ₹1 lakh or less?',
  hint: 'This is about jewellery and valuables. After a “No”, all jewellery together is insured for up to ₹1 lakh, and so are all valuables',
  yes: 'Each worth ₹1 lakh or less',
};
