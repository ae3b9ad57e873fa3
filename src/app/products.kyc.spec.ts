/*
 * Checks the KYC settings that the insurance products carry, driving them through tables of sample
 * records and server replies instead of a live backend. A product is looked up by its KYC key, and
 * its functions then change a plain record in place, which is compared with the expected result.
 * The tables cover the details taken from the KYC register, the save reply and the address that
 * follows it, and repricing after an address change. One test ties the first two tables to the
 * product list, so a product with a KYC key can't be added without a row in both.
 */
import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { answered } from '../testing/answered';
import { ApiClient } from './common/backend/api-client';
import { acceptedOutcome } from './common/backend/outcome';
import { applyKycDetails } from './common/kyc/kyc-details';
import { Product } from './common/product/product';
import { KycDetails } from './common/product/product-kyc';
import { getSummaryAddress } from './common/product/screen-addresses';
import * as PRODUCTS from './products';

/**
 * The two empty strings matter. The empty last name must end up as '.', while the empty PAN must
 * not overwrite the one already typed.
 */
const FOUND: KycDetails = {
  address1: '27 Station Road',
  city: 'Kochi',
  state: 'Kerala',
  firstName: 'Arvind',
  middleName: 'K',
  lastName: '',
  panNumber: '',
};
const ALL: readonly Product<object>[] = Object.values(PRODUCTS);
/**
 * The assertion only silences the compiler: an unknown key gives undefined, and the test fails at
 * the first property read. If two products shared a key, only the first would be found.
 */
const by = (key: string) => ALL.find(({ kyc }) => kyc?.key === key)!;

const TYPED = {
  lastName: 'Rao',
  panNumber: 'ABCPM4321K',
  permanentAddress2: 'Flat 2',
  city: 'Pune',
};
/**
 * What TYPED becomes once FOUND is applied. The register's address goes into the permanent fields,
 * so the typed city stays Pune while permanentCity becomes Kochi. The second permanent address
 * line and the PAN survive because FOUND offers nothing for them. The last name must follow the
 * spread, or 'Rao' would win.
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
const NUMBER = { cKYCNumber: '5001' };
/**
 * The relation field's name is a parameter because products differ in it. The Self row starts with
 * another first name than the register's, so that a rename shows up.
 */
const family = (field: string) => [
  { [field]: 'Self', firstName: 'A', lastName: 'Rao' },
  { [field]: 'Spouse', firstName: 'Sunita', lastName: 'Rao' },
];
/**
 * Only the Self row takes the register's name; the Spouse row has to come through unchanged.
 */
const renamed = (field: string) => [
  { [field]: 'Self', firstName: 'Arvind', lastName: '.' },
  { [field]: 'Spouse', firstName: 'Sunita', lastName: 'Rao' },
];
const RELATION = 'relationshipWithProposer';
const VERIFIED = { ...NUMBER, eKYCVerified: 'Yes' };

/**
 * Keys in one row share a record layout. The DM row differs from the others: its typed middle name
 * 'M' is kept although the register says 'K', no address is written, and extra flags are set
 * inside the proposer.
 */
const DETAILS: [keys: string[], before: object, after: object][] = [
  [
    ['Devazu', 'DevazuTamrin', 'THP1', 'VTU1', 'RUVIVO1'],
    { ...NUMBER, proposerDetailsData: TYPED, insuredDetailsData: family(RELATION) },
    { ...VERIFIED, proposerDetailsData: TAKEN, insuredDetailsData: renamed(RELATION) },
  ],
  [
    ['NVP', 'SPB', 'repayoplan'],
    { ...NUMBER, proposerDetails: TYPED, insuredDetails: family(RELATION) },
    { ...VERIFIED, proposerDetails: TAKEN, insuredDetails: renamed(RELATION) },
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
  [['HMV'], { proposer: TYPED }, { eKYCVerified: 'Yes', proposer: TAKEN }],
  [
    ['DM'],
    { proposer: { lastName: 'Rao', middleName: 'M', cKycNumber: '5001' }, homeProduct: {} },
    {
      homeProduct: {},
      proposer: {
        ...{ kycDone: 'Yes', eKYCVerified: 'Yes', validatePan: 'Yes' },
        firstName: 'Arvind',
        middleName: 'M',
        lastName: '.',
        cKycNumber: '5001',
      },
    },
  ],
];

it.each(DETAILS)(
  '%s: writes the details from the KYC register into the record',
  (keys, before, after) => {
    for (const key of keys) {
      const { target } = by(key).kyc!;
      // The row's record is shared by several keys and gets changed in place, so each key needs
      // its own copy. Without it the second key would start out verified.
      const record = structuredClone<object>(before);
      expect(target.isVerified(record)).toBe(false);
      applyKycDetails(record, FOUND, target);
      expect(record).toEqual(after);
      expect(target.isVerified(record)).toBe(true);
    }
  },
);

/**
 * Each list of replies holds an accepted one first and a refused one second, the order the save
 * test expects.
 */
const QUOTE = [
  { PREMIUMDETAILS: { QuoteId: 'Q1', QuoteDetails: { finalPremium: 1 } } },
  { PREMIUMDETAILS: { Result: { message: 'PAN is wrong' } } },
];
/**
 * Success alone is not enough: the second reply says true but has null data, and must be refused.
 */
const RESULT = [
  { result: { Success: true }, data: {} },
  { result: { Success: true }, data: null },
];
const CODE = [{ code: 'S-0003' }, { code: 'E-0001' }];
/**
 * The spelling of the first message is significant. It is the one that must be accepted, and the
 * second spelling must be refused.
 */
const MESSAGE = ['Propser Details Saved Successfully.', 'Proposer Details Saved Successfully.'].map(
  (Message) => ({ SAVEDDETAILS: { STATUS: { Message } } }),
);
const STATUS = [{ status: { statusCode: 'S-0003' } }, { status: { statusCode: 'E-0003' } }];

const SAVE = 'SaveProposerAndInsuredDetails';
/**
 * The failure column is a word worked out in the test from two flags of the product. Different
 * products may share a save path and still lead to different summaries, as the first two rows do.
 */
const SAVES: [key: string, path: string, replies: object[], failure: string, next: string][] = [
  ['Devazu', `/Product/Devazu/${SAVE}`, QUOTE, 'told', '/health-insurance/devazu/policy-summary'],
  ['DevazuTamrin', `/Product/Devazu/${SAVE}`, QUOTE, 'told', '/devazu/policy-summary'],
  ['THP1', `/Product/Tessel/${SAVE}`, QUOTE, 'told', '/health-insurance/thp/policy-summary'],
  [
    'VTU1',
    `/Product/VarelTopUp/${SAVE}`,
    QUOTE,
    'told',
    '/health-insurance/varel-topup/policy-summary',
  ],
  ['RUVIVO1', `/Product/VarelTopUp/${SAVE}`, QUOTE, 'told', '/health/policy-summary'],
  [
    'SPB',
    '/Product/Sampara/saveProposer',
    RESULT,
    'told',
    '/personalaccident-insurance/sampara/coverage-ready',
  ],
  [
    'repayoplan',
    '/Product/Repayo/saveProposer',
    RESULT,
    'saved',
    '/repayo/repayo-flow/coverage-ready',
  ],
  [
    'NVP',
    '/Product/Nirvasa/saveProposer',
    RESULT,
    'saved',
    '/health-insurance/nirvasa/health-summary',
  ],
  [
    'Kinfold',
    '/Product/Kinfold/SaveProposerDetails',
    MESSAGE,
    'saved',
    '/health-insurance/kinfold/policy-summary',
  ],
  ['BV', '/Product/Brevola/saveProposer', STATUS, 'saved', '/bv/health-insurance/brevola/summary'],
  ['HMV', '/Product/Hemavara/Proposer', CODE, 'saved', '/home-insurance/hemavara/quoteSummary'],
  ['DM', '/Proposer', CODE, 'kept', '/home-insurance/domvela/quoteSummary'],
];

it('has a row for the KYC check of each product in both tables', () => {
  const keys = ALL.flatMap(({ kyc }) => kyc?.key ?? []).sort();
  // Sorting makes row order irrelevant, but a missing, surplus or repeated key still fails because
  // the lists are compared in full.
  expect(DETAILS.flatMap(([keys]) => keys).sort()).toEqual(keys);
  expect(SAVES.map(([key]) => key).sort()).toEqual(keys);
});

it.each(SAVES)(
  '%s: saves at %s, reads the reply, and leads to the summary',
  (key, save, replies, failure, next) => {
    const product = by(key);
    // The reply reader is called on its own after this, detached from its object, so it can't rely
    // on `this`.
    const {
      showsFailureOnSummary,
      keepsFailureLocal,
      summaryAddress: summary,
      readSaveReply,
      ...kyc
    } = product.kyc!;
    expect(kyc.saveEndpoint.path).toBe(save);
    expect(replies.map((reply) => readSaveReply(reply).ok)).toEqual([true, false]);
    // The summary flag is looked at first, so a product with both flags set counts as 'told'.
    expect(showsFailureOnSummary ? 'told' : keepsFailureLocal ? 'kept' : 'saved').toBe(failure);
    // A product without its own address function falls back to the general lookup. An empty record
    // is passed, so this covers the default address only.
    expect(summary?.({}) ?? getSummaryAddress(product)).toBe(next);
  },
);

it('leads the individual accident plan to its own summary', () => {
  // The address depends on the record: this campaign code replaces the sampara path that the table
  // expects for an empty record.
  expect(by('SPB').kyc!.summaryAddress!({ campaignCode: 'C081' })).toBe(
    '/personalaccident-insurance/Individual-Pa/coverage-ready',
  );
});

/**
 * The name is built into the start date so that the result shows which term it was copied from.
 */
const dates = (name: string) => ({ policyStartDate: `from ${name}`, policyExpiryDate: 'to' });
const years = (name: string) => ({
  ...dates(name),
  finalPremium: 100,
  vtuSumInsuredPremiums: { 1000000: 50 },
});
const WITH_TOP_UP = { isVTUOpted: 'Yes' };
const PRICE = {
  PREMIUMDETAILS: {
    QuoteId: 'Q2',
    OneYearQuoteDetails: years('1'),
    TwoYearQuoteDetails: years('2'),
    ThreeYearQuoteDetails: years('3'),
    referalReason: 'Zone 2',
    vtuQuoteId: 'V2',
  },
};
const HEALTH = { quoteId: 'Q1', calculatePremiumData: {}, proposerDetailsData: { state: 'Goa' } };
/**
 * The three separate yearly quotes of the reply become one list, in order of term. The quote id
 * stays Q1 here; the Devazu row overrides it with Q2.
 */
const PRICED = {
  ...HEALTH,
  premiumQuoteDetails: [years('1'), years('2'), years('3')],
  referalReason: 'Zone 2',
};

// With the top-up chosen, each term costs 100 + 50 = 150; without it the price stays 100. The
// Kinfold reply has four quotes, of which the first three are kept: the premium '100.5' becomes
// the number 100.5, ids and zones become text, and the date turns into 24/12/2026.
it.each([
  [
    'Devazu',
    '/Product/Devazu/CalculatePremium',
    { ...HEALTH, ...WITH_TOP_UP },
    PRICE,
    {
      ...PRICED,
      ...WITH_TOP_UP,
      quoteId: 'Q2',
      vtuQuoteId: 'V2',
      calculatePremiumData: dates('1'),
      premiumQuoteDetails: PRICED.premiumQuoteDetails.map((quote) => ({
        ...quote,
        finalPremium: 150,
      })),
    },
  ],
  [
    'THP1',
    '/Product/Tessel/CalculatePremium',
    HEALTH,
    PRICE,
    {
      ...PRICED,
      premiumQuoteDetails: PRICED.premiumQuoteDetails.slice(0, 1), // the chosen term
      calculatePremiumData: { policyStartDate: 'from 1' },
    },
  ],
  [
    'Kinfold',
    '/Product/Kinfold/CalculatePremium',
    { quoteId: 'Q1', contactDetails: { state: 'Goa' }, product: {} },
    {
      PREMIUMDETAILS: {
        DATA: {
          QUOTEDETAILS: [1, 2, 3, 4].map((n) => ({
            QUOTE_ID: n,
            FINALPREMIUM: `${n}00.5`,
            ZONE: 2,
            POLICYSTARTDATE: '2026-12-24T00:00:00',
          })),
        },
      },
    },
    {
      quoteId: '1',
      contactDetails: { state: 'Goa' },
      product: {},
      premiumQuoteDetails: [1, 2, 3].map((n) => ({
        QUOTE_ID: `${n}`,
        FINALPREMIUM: n * 100 + 0.5,
        ZONE: '2',
        POLICYSTARTDATE: '24/12/2026',
      })),
    },
  ],
])('%s: applies the price for another address', (key, path, before, reply, after) => {
  const { endpoint, numberFields, applyPrice } = by(key).kyc!.priceRequest!;
  const record = structuredClone<object>(before);
  expect(endpoint.path).toBe(path);
  // A reply without prices must be reported as false and leave the record as it was, which the
  // next line confirms.
  expect(applyPrice(record, { PREMIUMDETAILS: {} })).toBe(false);
  expect(record).toEqual(before);
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
  // The price is applied inside the reply callback, so the record changes only when the reply is
  // handled. Compare it after that, not before.
  const asked = TestBed.inject(ApiClient).post({ ...endpoint, numbers: numberFields }, {}, (told) =>
    acceptedOutcome(applyPrice(record, told)),
  );
  expect(answered(asked, reply)).toEqual(acceptedOutcome(true));
  expect(record).toEqual(after);
});

const IN_KOCHI = {
  address1: '27 Station Road',
  address2: '',
  address3: '',
  address4: '',
  city: 'Kochi',
  state: 'Kerala',
  pinCode: '682001',
};
it.each(['Devazu', 'THP1', 'RUVIVO1', 'Kinfold', 'DM'])(
  '%s: changes the address of the proposer, and of the nominee who lives there',
  (key) => {
    const { address, target } = by(key).kyc!;
    const record = by(key).newRecord();
    // This flag on the proposer marks the nominee as living at the same address, which makes the
    // change reach the nominee too.
    Object.assign(target.proposer(record), { addressCheck: true });
    address!.applyAddress(record, IN_KOCHI);
    const { pinCode, ...place } = address!.readAddress(record);
    expect(place).toMatchObject({
      address1: '27 Station Road',
      city: key === 'RUVIVO1' ? 'KOCHI' : 'Kochi',
      state: 'Kerala',
    });
    expect(pinCode).toBe('682001');
    // Counting the city in the whole serialized record reveals a copy that was missed or added.
    // Case is ignored because RUVIVO1 stores it in capitals.
    const places = JSON.stringify(record).match(/kochi/gi);
    expect(places).toHaveLength(key === 'Kinfold' ? 3 : 2);
  },
);

// The two products differ in the capitals of both the field name and its value.
it.each([
  ['THP1', { userType: 'MicroSiteUser' }],
  ['VTU1', { usertype: 'micrositeUser' }],
])('%s: keeps micro-site customers on the proposer screen', (key, record) => {
  const { staysOnProposerScreen } = by(key).kyc!;
  expect([staysOnProposerScreen!(record), staysOnProposerScreen!({})]).toEqual([true, false]);
});

it.each([
  ['the register has none', {}],
  ['the register leaves it empty', { firstName: '', lastName: '' }],
  [
    'the register only splits it in another way',
    { firstName: 'ARVIND', middleName: 'K', lastName: 'RAO' },
  ],
])('keeps the name when %s', (_, found) => {
  // The middle initial is typed into the first name field. Joined up and ignoring case, this is
  // the same full name as in the last row, so the typed split must stay.
  const proposerDetailsData = { ...TYPED, firstName: 'Arvind K' };
  const typed = { proposerDetailsData, insuredDetailsData: family(RELATION) };
  const record = structuredClone<object>(typed);
  applyKycDetails(record, { city: 'Kochi', ...found }, by('Devazu').kyc!.target);
  // A loose match is needed because the register's city is still applied and may add fields. It
  // would also overlook an added middle name, hence the separate check below.
  expect(record).toMatchObject(typed);
  expect(record).not.toHaveProperty('proposerDetailsData.middleName');
});
