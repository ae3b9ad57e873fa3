/**
 * Texts of the window “What is covered” and of Tessel's first page, and VarelTopUp's note about the
 * deductible. **Samples:** replace them with the insurer's own words before anybody buys. The
 * sample terms in public/assets/pdf say the same, so change them together.
 *
 * This is a separate file, because customers who come from a link don't need it.
 */

/**
 * Something that a policy pays for. `text` is the same for all plans, or has a text for each plan.
 */
export type Benefit = readonly [name: string, text: string | Readonly<Record<string, string>>];

export interface Benefits {
  covered: readonly Benefit[];
  /** What the policy doesn't pay for. Use '' to show nothing. */
  notCovered: string;
}

/** Benefits that depend on the plan, the same in Devazu and Tessel */
const BY_PLAN: readonly Benefit[] = [
  ['Room in hospital', { Classic: 'Shared', Supreme: 'Single', Elite: 'Any' }],
  ['Treatment before a stay', { Classic: '30 days', Supreme: '60 days', Elite: '60 days' }],
  ['Treatment after a stay', { Classic: '60 days', Supreme: '90 days', Elite: '180 days' }],
];
/**
 * What Nirvasa and Tessel don't cover. If the two differ, replace `UNTOLD` in `BENEFITS` with a
 * text for each.
 */
const UNTOLD =
  'Illnesses that were not told when the policy was bought, and treatment without a doctor’s advice';

type Name =
  | 'Brevola'
  | 'Devazu'
  | 'Domvela'
  | 'Hemavara'
  | 'Kinfold'
  | 'Nirvasa'
  | 'Repayo'
  | 'Tessel'
  | 'VarelTopUp';

/**
 * What each product covers. For health products, the window “What is covered” also lists the extra
 * covers, with the texts from `COVERS` in health.ts.
 */
export const BENEFITS: Readonly<Record<Name, Benefits>> = {
  Brevola: {
    covered: [
      ['Each day in hospital', 'The daily sum that this person has chosen'],
      [
        'Accidents, if chosen',
        { Silver: 'Up to ₹10 lakh', Gold: 'Up to ₹15 lakh', Platinum: 'Up to ₹25 lakh' },
      ],
    ],
    notCovered:
      'Stays that were planned before the policy began, and stays without a doctor’s advice',
  },
  Devazu: {
    covered: [
      ['Stays in hospital and operations', 'Up to the sum insured of each year'],
      ...BY_PLAN,
    ],
    notCovered:
      'Treatment that was planned before the policy began, injuries caused on purpose, and cosmetic treatment that no illness or accident has made necessary',
  },
  Domvela: {
    covered: [
      ['The building', 'With its compound wall and landscape, up to its sum insured'],
      ['The contents', 'Each kind up to its own sum insured'],
      [
        'What we pay for',
        'Damage by fire, lightning, explosion, storm, flood and earthquake and, for contents, burglary',
      ],
    ],
    notCovered: '',
  },
  Hemavara: {
    covered: [
      [
        'The building',
        'Walls, roof, floors and all that is fixed to them, and the compound wall if it is named',
      ],
      ['The contents', 'What stands in the home, each kind up to its own sum insured'],
      [
        'What we pay for',
        'Damage by fire, lightning, explosion, storm, flood, earthquake, bursting pipes and, for contents, burglary. By terrorism in policies for one year',
      ],
    ],
    notCovered:
      'Wear and tear, damage that was there before, war, and buildings that stand empty for more than 30 days unless we have agreed to it',
  },
  Kinfold: {
    covered: [
      ['Stays in hospital of more than 24 hours', 'Up to the sum insured, which the family shares'],
      ['Treatment within a day', 'Up to the same sum, if the insurer lists it'],
    ],
    notCovered:
      'Treatment that is not needed medically, and illnesses that were known and not told',
  },
  Nirvasa: {
    covered: [['Treatment in hospital', 'Up to the sum insured of each year']],
    notCovered: UNTOLD,
  },
  Repayo: {
    covered: [
      [
        'The instalments of a loan',
        'Up to the sum insured, when the borrower named in the policy can’t pay them',
      ],
    ],
    notCovered:
      'Illnesses that were known before the policy began and were not told, and anything done on purpose',
  },
  Tessel: {
    covered: [['Treatment in hospital', 'Up to the sum insured of each year'], ...BY_PLAN],
    notCovered: UNTOLD,
  },
  VarelTopUp: {
    covered: [
      [
        'Large hospital bills',
        'What the bills of a year come to above the deductible, up to the sum insured',
      ],
      [
        'An example',
        'The deductible is ₹2 lakh, the sum insured ₹10 lakh. A treatment costs ₹7 lakh. You or your other policy pay ₹2 lakh, VarelTopUp pays ₹5 lakh',
      ],
    ],
    notCovered: 'Illnesses that somebody has already, unless that was chosen',
  },
};

/** Explains the deductible of VarelTopUp, beside the field where the user chooses it. */
export const DEDUCTIBLE_HINT = 'What you, or another policy, pay before this plan pays';

/**
 * Texts of Tessel's first page: `about` at the top, `stays` beside “Hospital stays”. The page also
 * links to “THP Key benefits.pdf”.
 */
export const TESSEL = {
  about: 'Health cover for the family, also with asthma, blood pressure, cholesterol or diabetes.',
  stays: 'Treatment of everybody in the family, up to the sum insured of the year',
};
