/**
 * What the insurer asks and promises in Hemavara and Domvela. **Samples:** the insurer's own words take their place before
 * anybody buys. Words that change later relabel the answers of saved quotes, which hold only "Yes" and "No".
 *
 * The policy terms in public/assets/pdf say the same: they change together. Domvela's are those that begin with “DV”
 * and “Annexure1”.
 */

/**
 * What covers pay, by their names, beside the switch. '' says nothing. Both products show them, unless it says otherwise above.
 */
export const COVERS = {
  'Accident cover': 'Paid after a serious accident',
  // Domvela
  'Accident cover for employees': 'Pays when somebody who works in the home has an accident there',
  Appliances: 'Pays for the fridge, the washing machine, the television',
  Baggage: 'Pays for what you take along on a journey',
  Electronics: 'Pays for what you carry about: laptops, phones, cameras',
  'Escalation benefit': 'The sum insured rises with the cost of building',
  'Household goods': 'Pays for lost or damaged furniture, clothes and kitchenware',
  Jewellery: 'Pays for lost or stolen jewellery',
  // Domvela
  Liability: 'Pays when others are hurt in the home, or their things damaged',
  'Loss of rent': 'Pays the rent that you miss while damage keeps your tenants out',
  // Domvela
  'Lost cash': 'Pays for money that is stolen from the home',
  // Domvela
  'Temporary relocation': 'Pays for the move while damage keeps you out of your home',
  'Outside equipment': 'Pays for what is kept outside: solar panels, pumps, aerials',
  'Rent for another home': 'Pays your rent elsewhere while damage keeps you out of your home',
  // Domvela. Hemavara has it without a switch, in policies of one year
  Terrorism: 'Pays for damage by terrorism',
  Valuables: 'Pays for paintings and other works of art',
};

/** What is insured, where somebody chooses between the building, the contents and both. In both products. */
export const PARTS = {
  building: 'Walls, roof and all that is fixed',
  contents: 'Furniture, appliances, valuables',
};

/** What the sums stand for, in both products. Above each stands the heading that customers read before it. */
export const SUMS = {
  // Size and cost
  building: 'What it would cost to build the home again, without the land',
  // Contents
  contents: 'For each kind, enter what it would cost to buy everything again',
};

/** What Hemavara takes for granted of a building. The insurer hears that it is of concrete, and the summary says so, too. */
export const BUILDING = 'The price is for a home with walls, floors and a roof of concrete.';

/**
 * Only Hemavara asks it, once somebody insures jewellery or valuables for more than ₹1 lakh.
 * With a "Yes", jewellery or valuables can be insured for more than ₹1 lakh. `yes` tells of it in the summary.
 */
export const SMALL_PIECES = {
  ask: 'Is every single piece worth ₹1 lakh or less?',
  hint: 'This is about jewellery and valuables. After a “No”, all jewellery together is insured for up to ₹1 lakh, and so are all valuables',
  yes: 'Each worth ₹1 lakh or less',
};
