/*
 * Tests how a sale moves between screens, and how its details survive a change of policy type, a
 * saved quote and a request. Most cases start from a complete proposal, change one thing, and
 * check which screen is reported as incomplete. The bank cases follow the entries through the same
 * functions that the screens use. An empty screen name means that nothing is missing.
 */
import { TestBed } from '@angular/core/testing';
import { SellerService } from '../../common/session/seller.service';
import { LocalQuoteState } from '../../common/session/page-models';
import { ACCIDENT_COVERS } from '../shared/accident-covers';
import { changeTermAndRentCovers } from '../shared/building.rules';
import { HomeContent, TypeOfPolicy } from '../shared/home.model';
import {
  applyStartFormEntries,
  getLastEnteredSections,
  getLastEnteredOrNewSections,
  getStartFormEntries,
} from '../shared/start.rules';
import { getBankEntries, applyBankEntries, applyBankDetails } from './bank.rules';
import { toHemavaraRequest } from './hemavara-request';
import { HomePolicyDetails, newHemavaraRecord } from './hemavara.model';
import { findFirstIncompleteScreen, applySavedQuote } from './hemavara.rules';
import { createSummarySections } from './quote-summary/sections';

const PLACE = { address1: '14 Lake View Road', pincode: 411038 };

/** A complete proposal. */
function sale(type: TypeOfPolicy): HomePolicyDetails {
  // The loan flag is set here because a new record leaves it out. homeProduct and proposer are
  // references into this record, so the assignments below fill it.
  const record: HomePolicyDetails = { ...newHemavaraRecord(), isLoanApplicable: false };
  const { homeProduct, proposer } = record;
  const building = { buildingSI: 2500000, premium: 3000, periodOfInsurance: 3 };
  const contents = { contentsValue: 200000, premium: 2000, periodOfInsurance: 3 };
  // A part that the policy type doesn't cover becomes null, while an insured part keeps its
  // defaults and gains a sum, a price and a term of 3 years.
  Object.assign(homeProduct, {
    typeOfPolicy: type,
    propertyDetails: PLACE,
    homeShield: type === 'Home Content' ? null : { ...homeProduct.homeShield, ...building },
    homeContent: type === 'Home Building' ? null : { ...homeProduct.homeContent, ...contents },
  });
  const contact = { gender: 'Male', mobileNumber: '9812044321', email: 'arvind@example.com' };
  Object.assign(proposer, contact, { addressLine1: PLACE.address1, pincode: PLACE.pincode });
  proposer.validatePan = 'Yes';
  return record;
}

/**
 * The service is looked up on each call, so the lookup happens inside a running test rather than
 * while the file loads.
 */
const missing = (record: HomePolicyDetails) =>
  findFirstIncompleteScreen(record, TestBed.inject(SellerService));

// Each row gives the old type, the new type and the screen that needs an answer next. Removing a
// part also leads back to a price screen, because the old total no longer applies.
it.each<[TypeOfPolicy, TypeOfPolicy, string]>([
  ['Home Building', 'Both', 'contentsGetQuote'],
  ['Home Content', 'Both', 'buildingGetQuote'],
  ['Home Building', 'Home Content', 'contentsGetQuote'],
  ['Home Content', 'Home Building', 'buildingGetQuote'],
  ['Both', 'Home Building', 'buildingGetQuote'],
  ['Both', 'Home Content', 'contentsGetQuote'],
])(
  'after a change from "%s" to "%s", continues at "%s" with the same term',
  (before, typeOfPolicy, screen) => {
    const record = sale(before);
    // The old total, 5000 = 4237 + 763, has to be present before the change, or the check that it
    // is cleared would prove nothing.
    Object.assign(record.homeProduct, { premium: 5000, grossPremium: 4237, serviceTax: 763 });
    expect(missing(record)).toBe('');
    applyStartFormEntries(
      record,
      { ...getStartFormEntries(record), typeOfPolicy },
      newHemavaraRecord().homeProduct,
    );
    expect(missing(record)).toBe(screen);
    // Without the two sections, the remainder holds the fields of the product itself, among them
    // the three parts of the total.
    const { homeContent, homeShield, ...sum } = record.homeProduct;
    expect([sum.premium, sum.grossPremium, sum.serviceTax]).toEqual([
      undefined,
      undefined,
      undefined,
    ]);
    // The building is read if there is one, otherwise the contents. From "Home Content" to "Home
    // Building", this shows that the new building section takes over the 3 years of the removed
    // contents.
    expect((homeShield ?? homeContent)!.periodOfInsurance).toBe(3);
  },
);

// After the return to both parts, 2 years give 24 months, which is enough for 18 months of rent
// cover, so the contents come next. One year gives 12 months, so the building must be corrected
// first.
it.each([
  [2, 'contentsGetQuote'],
  [1, 'buildingGetQuote'], // too short for the 18 months of rent cover
])('restores the last details of a building, now for %i years', (years, screen) => {
  const record = sale('Home Building');
  const told = { hypothecatedBankFinance: 'Yes', lossOfRent: 'yes', noOfMonths: 18 } as const;
  const localState: LocalQuoteState = {};
  // Acts like the start form: it remembers the sections entered so far, then applies the chosen
  // type with those sections, or new ones where none were entered.
  const choose = (typeOfPolicy: TypeOfPolicy) => {
    // The clone keeps later edits of the record from changing the remembered sections.
    localState.parts = structuredClone(getLastEnteredSections(record, localState));
    const sections = getLastEnteredOrNewSections(localState.parts, newHemavaraRecord().homeProduct);
    applyStartFormEntries(record, { ...getStartFormEntries(record), typeOfPolicy }, sections);
  };
  const [self, spouse] = ACCIDENT_COVERS;
  Object.assign(record.homeProduct.homeShield!, told);
  spouse.setOn(record, true);

  choose('Home Content');
  // The term and the accident covers change while the building is out of the record. The restored
  // building must take these newer answers and not bring back its old ones.
  changeTermAndRentCovers(record, years);
  self.setOn(record, true);
  spouse.setOn(record, false);
  choose('Home Building');
  expect(record.homeProduct.homeShield).toMatchObject({ ...told, periodOfInsurance: years });
  expect(missing(record)).toBe('buildingGetQuote'); // the building's price is outdated
  // The spouse's cover was on when the building was removed, but the later choice counts: on for
  // self, off for the spouse.
  expect(ACCIDENT_COVERS.map((cover) => cover.isOn(record))).toEqual([true, false]);
  choose('Both');
  expect(missing(record)).toBe(screen);
});

// An empty result means unanswered. False becomes "No" only in the row where a seller of Ruvivo's
// quote also has an address; without one, false or "No" doesn't yet count as an answer. True gives
// "Yes" in both rows that have it.
it.each<[string, object, boolean | string, string]>([
  ['ruvivoUser', {}, false, ''],
  ['ruvivoUser', {}, 'No', ''],
  ['ruvivoUser', {}, true, 'Yes'],
  ['ruvivoUser', PLACE, false, 'No'],
  ['ravododUser', PLACE, false, ''], // this seller wasn't asked
  ['ravododUser', PLACE, true, 'Yes'],
])(
  'in the saved quote of a %s with the address %j, reads the loan %s as "%s"',
  (usertype, place, told, answer) => {
    const saved = Object.assign(sale('Home Building'), { usertype, isLoanApplicable: told });
    // Replaces the address set by sale(), so that an empty place really leaves the saved quote
    // without one.
    saved.homeProduct.propertyDetails = { commAddrSame: 'no', ...place };
    const record = newHemavaraRecord();
    applySavedQuote(record, saved, TestBed.inject(SellerService));
    expect(getBankEntries(record).hasLoan).toBe(answer);
  },
);

// The record starts with the Zozeza loan flag set to true. The "No" case matters most: that flag
// must not turn the answer back into "Yes" when the quote is opened again.
it.each(['Yes', 'No'])(
  'saves "%s" for the loan when a seller of Ruvivo continues a quote of Zozeza',
  (hasLoan) => {
    const record = sale('Home Building');
    Object.assign(record, { usertype: 'ruvivoUser', isZozezaLoanApplicable: true });
    applyBankEntries(record, { ...getBankEntries(record), hasLoan });
    const opened = newHemavaraRecord();
    // The clone stands for the back end's reply, so the opened record can't share objects with the
    // one that was saved.
    applySavedQuote(opened, structuredClone(record), TestBed.inject(SellerService));
    expect(getBankEntries(opened).hasLoan).toBe(hasLoan);
  },
);

it.each([
  ['a valid account number is complete', '1'.repeat(15), ''],
  ['an invalid account number stays at the price', '123', 'selectPlan'],
])('a quote of Zozeza with %s', (_, account, screen) => {
  sessionStorage.setItem('auth', JSON.stringify({ agentId: 'ZOZEZA' }));
  // Registered before the checks, so the stored seller is removed even if an expectation fails and
  // doesn't reach later tests.
  onTestFinished(() => sessionStorage.clear());
  const record = Object.assign(sale('Home Building'), { usertype: 'zozezaUser' });
  // Puts back the property section of a new record, which has no address. The case with a valid
  // account number must be complete even so.
  record.homeProduct.propertyDetails = newHemavaraRecord().homeProduct.propertyDetails;
  // The values follow the order of the names in ROWS: account number, branch code, LG code, SP
  // code. The first is 15 digits long in the valid case and 3 in the invalid one.
  const rows = [account, '2041', '100200', 'SP0123456789'];
  applyBankEntries(record, { ...getBankEntries(record), hasLoan: 'No', rows });
  expect(missing(record)).toBe(screen);
});

const ROWS = ['Account Number', 'Branch Code', 'LG Code', 'SP Code'];
const filled = ROWS.map((propertyName) => ({ propertyName, propertyValue: '204417' }));

// A new quote sends seven rows, with blanks for what isn't known. A saved quote sends the rows it
// has plus the agent code. If the reply omitted the rows, the record holds the agent code without
// an account number, so no bank details are sent and the saved ones aren't erased.
it.each([
  ['a new quote', '', undefined, ['', '', '', '', 'ZA2041', '', '']],
  ['a saved quote that has them', 'HV-1', filled, [...ROWS.map(() => '204417'), 'ZA2041']],
  ['a saved quote that omits them', 'HV-1', undefined, undefined],
])(
  "sends Zozeza's rows for %s, and all known rows after they are entered",
  (_, quoteId, told, sent) => {
    const bankinfo = told && { bankDetails: told };
    const record = Object.assign(sale('Home Building'), {
      usertype: 'zozezaUser',
      quoteId,
      bankinfo,
    });
    // A function, because the request must be built again after each change to the record.
    const rows = () =>
      toHemavaraRequest(record).bankinfo?.bankDetails?.map((row) => row.propertyValue);
    applyBankDetails(record, { 'Agent Code': 'ZA2041' });
    expect(rows()).toEqual(sent);
    applyBankEntries(record, { ...getBankEntries(record), rows: ['1', '2', '3', '4'] });
    // Once the account number is entered, the list counts as complete and is sent for the saved
    // quote too. The slice ignores the last two rows, which only the new quote has.
    expect(rows()!.slice(0, 5)).toEqual(['1', '2', '3', '4', 'ZA2041']);
  },
);

// Each change spoils or varies one detail of a complete sale. A price of 0 is incomplete while
// contents of 200000 are insured, but valid when the sum is null. The contents sum of 99999 is one
// rupee below the minimum of ₹1 lakh.
it.each<[string, TypeOfPolicy, (record: HomePolicyDetails) => void, string]>([
  [
    'a building above the limit for both parts',
    'Both',
    ({ homeProduct }) => (homeProduct.homeShield!.buildingSI = 5000001),
    'buildingGetQuote',
  ],
  [
    'a building with a price and contents without one',
    'Both',
    ({ homeProduct }) => (homeProduct.homeContent!.premium = undefined),
    'contentsGetQuote',
  ],
  [
    'insured contents with a price of 0',
    'Both',
    ({ homeProduct }) => (homeProduct.homeContent!.premium = 0),
    'contentsGetQuote',
  ],
  [
    'contents with a price of 0 because no goods are insured',
    'Both',
    ({ homeProduct }) =>
      Object.assign(homeProduct.homeContent!, { contentsValue: null, premium: 0 }),
    '',
  ],
  [
    'contents below the minimum sum',
    'Home Content',
    ({ homeProduct }) => (homeProduct.homeContent!.contentsValue = 99999),
    'contentsGetQuote',
  ],
  [
    'a proposer without a PIN code',
    'Both',
    ({ proposer }) => (proposer.pincode = 0),
    'proposerDetails',
  ],
  [
    'a finished quote that omits some details',
    'Both',
    ({ homeProduct, proposer }) => {
      delete homeProduct.propertyDetails.pincode;
      delete proposer.pincode;
      delete proposer.email;
    },
    '',
  ],
])('finds the incomplete screen, if any, for %s', (_, type, change, screen) => {
  const record = sale(type);
  change(record);
  expect(missing(record)).toBe(screen);
});

// The entries override contents of 200000, shown as "₹2 lakh". A null sum reads "None insured",
// but an undefined one stays blank, because the summary can't tell what was chosen.
it.each<[string, Partial<HomeContent>, string]>([
  ['₹2 lakh', {}, '₹2 lakh'],
  ['no insured contents', { contentsValue: null, premium: 0 }, 'None insured'],
  ['a sum that the reply omits', { contents: 'yes', contentsValue: undefined }, ''],
  ['no contents chosen yet', { contentsValue: undefined, premium: undefined }, ''],
])('shows the total of the contents in the summary: %s', (_, told, total) => {
  const record = sale('Both');
  Object.assign(record.homeProduct.homeContent!, told);
  const contents = createSummarySections(record).find(({ heading }) => heading === 'Contents');
  expect(contents!.facts).toContainEqual(['Total', total]);
});
