/*
 * Runs the KYC product table against small sample records and replies. The first test applies one
 * register result through each product's target and compares the whole record, so a value in the
 * wrong place fails as well as a missing one. The second feeds every product a reply that means
 * saved and one that doesn't, then checks the address of the next screen. Both look up their rows
 * by key.
 */
import { applyKycDetails, KycDetails } from './kyc-details';
import { KYC_PRODUCTS } from './kyc-products';

/**
 * The gaps are deliberate: null, '' and absent fields such as `ckycNo` show which of them may
 * replace a typed value.
 */
const FOUND: KycDetails = {
  address1: '27 Station Road',
  address2: null,
  city: 'Kochi',
  state: 'Kerala',
  firstName: 'Arvind',
  middleName: 'K',
  lastName: '',
  panNumber: '',
};
/**
 * An unknown key gives undefined despite the `!`, and the test then fails at its first use of the
 * row.
 */
const rowOf = (wanted: string) => KYC_PRODUCTS.find(({ key }) => key === wanted)!;

const TYPED = {
  lastName: 'Rao',
  panNumber: 'ABCPM4321K',
  permanentAddress2: 'Flat 2',
  city: 'Pune',
};
/**
 * 'Flat 2' stays because the register has null there, and the typed PAN stays because the
 * register's is ''. `city` remains 'Pune' while `permanentCity` becomes 'Kochi'. The register has
 * a first name but no last name, so '.' replaces 'Rao'.
 */
const TAKEN = {
  ...TYPED,
  permanentAddress1: '27 Station Road',
  permanentCity: 'Kochi',
  permanentState: 'Kerala',
  firstName: 'Arvind',
  middleName: 'K',
  lastName: '.',
};
/**
 * For targets with `WHOLE`, the address for letters is overwritten too, with its city in capitals.
 */
const TAKEN_WHOLE = { ...TAKEN, address1: '27 Station Road', city: 'KOCHI', state: 'Kerala' };
const NUMBER = { cKYCNumber: '5001' };
/**
 * The name of the relationship field and the spelling of "self" are parameters, because products
 * differ in both.
 */
const family = (field: string, self = 'Self') => [
  { [field]: self, firstName: 'A', lastName: 'Rao' },
  { [field]: 'Spouse', firstName: 'Sunita', lastName: 'Rao' },
];
/**
 * Only the proposer's own entry takes the new name; the spouse's must stay as it was.
 */
const renamed = (field: string, self = 'Self') => [
  { [field]: self, firstName: 'Arvind', lastName: '.' },
  { [field]: 'Spouse', firstName: 'Sunita', lastName: 'Rao' },
];
const RELATION = 'relationshipWithProposer';
const VERIFIED = { ...NUMBER, eKYCVerified: 'Yes' };

// A row holds the keys, the record before and the record expected after. The register result has
// no CKYC number, so '5001' stays in most rows but becomes '' for RUVIVO1 and repayoplan. HMV
// comes twice, to cover a record whose `homeShield` is null. DM keeps the typed middle name 'M',
// as its target doesn't map that field.
it.each([
  [
    ['Devazu', 'DevazuTamrin', 'THP1', 'VTU1'],
    { ...NUMBER, proposerDetailsData: TYPED, insuredDetailsData: family(RELATION) },
    { ...VERIFIED, proposerDetailsData: TAKEN, insuredDetailsData: renamed(RELATION) },
  ],
  [
    ['RUVIVO1'],
    { ...NUMBER, proposerDetailsData: TYPED, insuredDetailsData: family(RELATION) },
    {
      eKYCVerified: 'Yes',
      cKYCNumber: '',
      proposerDetailsData: TAKEN_WHOLE,
      insuredDetailsData: renamed(RELATION),
    },
  ],
  [
    ['NVP', 'SPB'],
    { ...NUMBER, proposerDetails: TYPED, insuredDetails: family(RELATION) },
    { ...VERIFIED, proposerDetails: TAKEN, insuredDetails: renamed(RELATION) },
  ],
  [
    ['repayoplan'],
    { ...NUMBER, proposerDetails: TYPED, insuredDetails: family(RELATION) },
    {
      eKYCVerified: 'Yes',
      cKYCNumber: '',
      proposerDetails: TAKEN_WHOLE,
      insuredDetails: renamed(RELATION),
    },
  ],
  [
    ['BV'],
    { proposerDetails: TYPED, insuredDetails: family('insuredRelationshipWithProposer') },
    {
      eKYCVerified: 'Yes',
      proposerDetails: TAKEN,
      insuredDetails: renamed('insuredRelationshipWithProposer'),
    },
  ],
  [
    ['Kinfold'],
    {
      proposerInfo: TYPED,
      contactDetails: { city: 'Pune' },
      insuredDetails: family(RELATION).map((insuredInformation) => ({ insuredInformation })),
    },
    {
      eKYCVerified: 'Yes',
      proposerInfo: TAKEN,
      contactDetails: { city: 'Pune' },
      insuredDetails: renamed(RELATION).map((insuredInformation) => ({ insuredInformation })),
    },
  ],
  [
    ['HMV'],
    {
      proposer: TYPED,
      homeProduct: { homeShield: { listPAInsuredDetails: family(RELATION, 'SELF') } },
    },
    {
      eKYCVerified: 'Yes',
      proposer: TAKEN,
      homeProduct: { homeShield: { listPAInsuredDetails: renamed(RELATION, 'SELF') } },
    },
  ],
  [
    ['HMV'],
    { proposer: TYPED, homeProduct: { homeShield: null } },
    { eKYCVerified: 'Yes', proposer: TAKEN, homeProduct: { homeShield: null } },
  ],
  [
    ['DM'],
    { proposer: { lastName: 'Rao', middleName: 'M', cKycNumber: '5001' } },
    {
      proposer: {
        kycDone: 'Yes',
        addressLine1: '27 Station Road',
        city: 'Kochi',
        state: 'Kerala',
        firstName: 'Arvind',
        middleName: 'M',
        lastName: '.',
        cKycNumber: '5001',
      },
    },
  ],
])('%s: puts the details where they belong', (keys, before, after) => {
  for (const key of keys) {
    const { target } = rowOf(key);
    // Applying the details changes the record in place. Without a copy for each key, the second
    // key of a row would start with a verified record and fail the next check.
    const record = structuredClone<object>(before);
    expect(target.isVerified(record)).toBe(false);
    applyKycDetails(record, FOUND, target);
    // `toEqual` treats an undefined property as absent, so the BV row needs no `cKYCNumber`.
    expect(record).toEqual(after);
    expect(target.isVerified(record)).toBe(true);
  }
});

const QUOTE = [{ PREMIUMDETAILS: { QuoteDetails: {} } }, { PREMIUMDETAILS: { Result: {} } }];
/**
 * Both replies report success; the missing `data` alone makes the second one a refusal.
 */
const RESULT = [
  { result: { Success: true }, data: {} },
  { result: { Success: true }, data: null },
];
const CODE = [{ code: 'S-0003' }, { code: 'S-0001' }];

// Replies come in pairs, the saved one first. SPB appears twice because its next screen depends on
// the campaign code.
it.each([
  ['Devazu', QUOTE, {}, '/health-insurance/devazu/policy-summary'],
  ['DevazuTamrin', QUOTE, {}, '/devazu/policy-summary'],
  ['THP1', QUOTE, {}, '/health-insurance/thp/policy-summary'],
  ['VTU1', QUOTE, {}, '/health-insurance/varel-topup/policy-summary'],
  ['RUVIVO1', QUOTE, {}, '/health/policy-summary'],
  ['SPB', RESULT, {}, '/personalaccident-insurance/sampara/coverage-ready'],
  [
    'SPB',
    RESULT,
    { campaignCode: 'C081' },
    '/personalaccident-insurance/Individual-Pa/coverage-ready',
  ],
  ['repayoplan', RESULT, {}, '/repayo/repayo-flow/coverage-ready'],
  ['NVP', RESULT, {}, '/health-insurance/nirvasa/health-summary'],
  [
    'Kinfold',
    [
      { SAVEDDETAILS: { STATUS: { Message: 'Propser Details Saved Successfully.' } } },
      { SAVEDDETAILS: { STATUS: { Message: 'Proposer Details Saved Successfully.' } } },
    ],
    {},
    '/health-insurance/kinfold/policy-summary',
  ],
  [
    'BV',
    [{ status: { statusCode: 'S-0003' } }, { status: { statusCode: 'E-0003' } }],
    {},
    '/bv/health-insurance/brevola/summary',
  ],
  ['HMV', CODE, {}, '/home-insurance/hemavara/quoteSummary'],
  ['DM', CODE, {}, '/home-insurance/domvela/quoteSummary'],
])('%s: knows whether a record is saved, and what comes next', (key, replies, record, next) => {
  const row = rowOf(key);
  expect(replies.map((reply) => row.readSaved(reply).ok)).toEqual([true, false]);
  expect(row.summary(record)).toBe(next);
});
