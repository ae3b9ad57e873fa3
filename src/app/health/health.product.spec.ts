/*
 * Checks what the banks' top-up sends to the back end after a record is filled in, restored from a
 * saved quote, priced or answered. The first test covers the step that copies a proposer's address
 * into the record. The others change a few fields of a new record and compare part of what
 * `requestBody` returns. As `toMatchObject` ignores fields that aren't listed, these tests catch
 * wrong or missing values, but not additional ones.
 */
import { SellerService } from '../common/session/seller.service';
import { findMemberContradictingEldestDate } from '../health-insurance/shared/health-people';
import { SavedReply } from '../health-insurance/shared/health-replies';
import { VAREL_TOPUP } from '../health-insurance/varel-topup/varel-topup.product';
import { BANKS_TOP_UP_EDITION } from './banks-edition';
import { newBankTopUpInsured, newBankTopUpRecord } from './health.model';
import { BANKS_TOP_UP } from './health.product';
import { BANK_HEALTH } from './questions';

it.each([
  [true, '27 Station Road'],
  [false, '3 Hill Road'],
])(
  'for a nominee who lives with the proposer (%s), has the address %s after the proposer moves',
  (addressCheck, address) => {
    const record = BANKS_TOP_UP.newRecord();
    const { proposerDetailsData: proposer } = record;
    // The nominee starts at 3 Hill Road in both rows, so the address after the move shows whether
    // `addressCheck` made the nominee follow the proposer.
    Object.assign(proposer, { addressCheck, nomineeAddress1: '3 Hill Road', pinCode: '411038' });
    const lines = { address1: '27 Station Road', address2: '', address3: '', address4: '' };
    const town = { city: 'Pune', state: 'Maharashtra', pinCode: '411001' };
    BANKS_TOP_UP.kyc!.address!.applyAddress(record, { ...lines, ...town });
    expect(proposer).toMatchObject({ address1: '27 Station Road', nomineeAddress1: address });
  },
);

const SELF = { ...newBankTopUpInsured('Self'), firstName: 'Arvind', dateOfBirth: '14/03/1978' };
/**
 * The spouse, born in 1971, is older than the employee, born in 1978. So the expected date tells
 * the eldest member's age apart from the employee's own.
 */
const SPOUSE = { ...newBankTopUpInsured('Spouse'), firstName: 'Sunita', dateOfBirth: '02/11/1971' };
it.each([
  ['an employee', 'MicroSite', [SELF, SPOUSE], SELF.dateOfBirth],
  ["an employee's spouse", 'MicroSite', [SPOUSE], SPOUSE.dateOfBirth],
  ['the eldest member, if the bank sells', 'TAMRINUser', [SELF, SPOUSE], SPOUSE.dateOfBirth],
])('prices a saved Tamrin quote by the age of %s', (_, usertype, insuredDetailsData, born) => {
  const saved = { ...newBankTopUpRecord(), usertype, insuredDetailsData };
  saved.calculatePremiumData.elderMemberDob = born;
  const record = newBankTopUpRecord();
  // The seller has no agent details and no flags, so the rows can differ in their results only
  // through the saved quote.
  const seller = {
    getSellingAgent: () => ({}),
    getSellerFlags: () => ({}),
  } as unknown as SellerService;
  BANKS_TOP_UP_EDITION.applySavedQuote!(record, { agent: {}, parts: saved }, seller);
  expect(findMemberContradictingEldestDate(record)).toBeUndefined();
  expect(BANKS_TOP_UP.requestBody!(record)).toMatchObject({
    calculatePremiumData: { elderMemberDob: born },
  });
});

it.each([VAREL_TOPUP, BANKS_TOP_UP])("sends the checker's id in both places: $root", (product) => {
  const record = product.newRecord();
  // The id is entered once, among the proposer's details. The request must repeat it at the top
  // level without losing it there.
  record.proposerDetailsData.checkerId = 'SF30114';
  const proposerDetailsData = { checkerId: 'SF30114' };
  expect(product.requestBody!(record)).toMatchObject({
    checkerId: 'SF30114',
    proposerDetailsData,
  });
});

it('sends the one-year price back unchanged, next to the payable price', () => {
  const year = {
    finalPremium: 9000,
    policyStartDate: '05/03/2027',
    policyExpiryDate: '04/03/2028',
  };
  const bothPrices = {
    OneYearQuoteDetails: year,
    QuoteDetails: { finalPremium: 10000, CGST: 900 },
  };
  const reply = {
    PREMIUMDETAILS: { ...bothPrices, QuoteId: 'VTU-1', ReferralStatus: 'STP', Result: {} },
  };
  const record = newBankTopUpRecord();
  // The second round has no one-year price in its reply. The expected 9000 must then come from the
  // quote that the first round stored in the same record.
  for (const OneYearQuoteDetails of [year, undefined]) {
    const answer = { PREMIUMDETAILS: { ...reply.PREMIUMDETAILS, OneYearQuoteDetails } };
    const { QuoteDetails: quote } = BANKS_TOP_UP_EDITION.normalizePriceReply!(
      answer as SavedReply,
      record,
    ).PREMIUMDETAILS;
    // `requestBody` takes the first entry of this list and splits it into the payable price and
    // the one-year price.
    record.premiumQuoteDetails = [quote!];
    expect(BANKS_TOP_UP.requestBody!(record)).toMatchObject({ premiumQuoteDetails: bothPrices });
  }
});

it.each(['MicroSite', 'RUVIVOUser'])(
  'sends all answer fields of a %s, but none before the questions are answered',
  (usertype) => {
    const record = {
      ...newBankTopUpRecord(),
      usertype,
      insuredDetailsData: [newBankTopUpInsured('Self')],
    };
    // A function, because the request must be built again after the answers are applied.
    const sent = () => BANKS_TOP_UP.requestBody!(record) as typeof record;
    expect(sent().insuredDetailsData[0].medicalDetails).toBeUndefined();
    // The people are applied just as they were read, with nothing ticked, so the health answers
    // become "No" and the alcohol amounts stay empty.
    BANK_HEALTH.applyAnswers(record, BANK_HEALTH.people(record));
    expect(sent().insuredDetailsData).toMatchObject([
      {
        medicalDetails: { questionOneAnswer: 'No', questionFourAnswer: 'No' },
        lifestyleDetails: { alcoholQuantity: '', alcoholNumberOfYears: '' },
      },
    ]);
  },
);
