/*
 * Tests the product's rules on whole records: prices and limits, covers, bank and loan questions,
 * KYC results, and the way a quote travels to the back end and back. Many tests build a record
 * with sale(), turn it into a request, read that as if it were a reply, and apply the result to
 * the same or a new record. JSON round trips stand for the network, since they drop undefined
 * fields. Where a service is called, the HTTP backend is replaced and the test supplies the reply.
 */
import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { answered } from '../../../testing/answered';
import { applyTaxEntries } from '../../common/proposal/tax-papers.rules';
import { mergeChanges } from '../../common/saved-quote/merge';
import { SellerService } from '../../common/session/seller.service';
import { createAccidentCovers } from '../shared/accident-covers';
import { calculateBuildingCostFields, changeTermAndRentCovers } from '../shared/building.rules';
import { getContentsEntries } from '../shared/contents.rules';
import { applyPrice } from '../shared/home-replies';
import { applyStartFormEntries, getStartFormEntries } from '../shared/start.rules';
import { addEmptyBankDetails, getBankEntries } from './bank.rules';
import { CONTENTS_COVERS, TERRORISM_COVER } from './covers';
import { readSavedDomvelaQuote } from './domvela-replies';
import {
  convertSavedQuoteToRecord,
  toDomvelaRequest,
  toFullDomvelaRequest,
  toNewQuoteRequest,
} from './domvela-request';
import { Domvela, DomvelaContent, DomvelaShield, newDomvelaRecord } from './domvela.model';
import { DOMVELA } from './domvela.product';
import {
  applySavedQuote,
  findFirstIncompleteScreen,
  updateAddressAndPanCheck,
} from './domvela.rules';
import { DomvelaService } from './domvela.service';
import { createApprovalCheckRequest } from './quote-summary/proposal';
import { getBuildingEntryErrors, getWallAndLandscapeLimits, toRequestAuth } from './quote.rules';

const HOME = { address1: '14 Lake View Road', area: 'Kothrud', city: 'Pune', pincode: 411038 };

/**
 * Used as a replacer for JSON.stringify, which omits a property when the replacer returns
 * undefined. This imitates a reply that leaves out empty texts.
 */
const withoutGaps = (_: string, value: unknown) => (value === '' ? undefined : value);

/**
 * Returns a new record on each call, so a test can change it freely. It insures building and
 * contents, has a price for each section and passes the check for incomplete screens, so a test
 * needs to alter only the detail that it is about.
 */
function sale(): Domvela {
  const record = newDomvelaRecord();
  record.quoteId = 'DM-1';
  record.homeProduct.typeOfPolicy = 'Both';
  Object.assign(record.homeProduct.homeShield!, { buildingSI: 2500000, premium: 3000 });
  record.homeProduct.homeContent!.premium = 2000;
  Object.assign(record.homeProduct.propertyDetails, HOME);
  Object.assign(record.proposer, {
    firstName: 'Arvind',
    mobileNumber: '9812044321',
    email: 'arvind@example.com',
    addressLine1: HOME.address1,
    addressLine3: 'Behind the temple',
    area: HOME.area,
    pincode: HOME.pincode,
  });
  // The two relations differ on purpose: "SPOUSE" is the insured person's relation to the proposer
  // and "BROTHER" the nominee's relation. A mix-up during conversion would therefore show.
  record.homeProduct.homeContent!.listPACoverEmployees = [
    {
      relationshipWithProposer: 'SPOUSE',
      sumInsured: 500000,
      name: 'Sunita',
      insuredRelationship: 'BROTHER',
    },
  ];
  return record;
}

// The building's value is cost times area. 7500 × 667 is 5,002,500, which is accepted for the
// first agent but not for the last two ids, while 5000 × 1000, exactly 5,000,000, is still
// accepted for PO318822.
it.each([
  [1501, 823, 'VM318204', 0],
  [7500, 667, 'VM318204', 0],
  [5000, 1000, 'PO318822', 0],
  [7500, 667, 'PO318822', 1],
  [7500, 667, 'RUVIVOPO12', 1],
])(
  'a building at ₹%i a square foot with %i square feet, sold by %s, has %i problems',
  (cost, area, agentId, count) => {
    const seller = TestBed.inject(SellerService);
    vi.spyOn(seller, 'getAuthData').mockReturnValue({ agentId });
    const record = { ...newDomvelaRecord(), auth: toRequestAuth({ agentId }) };
    // Without contents, the errors can come only from the building and the sale itself.
    Object.assign(record.homeProduct, { typeOfPolicy: 'Home Building', homeContent: null });
    Object.assign(
      record.homeProduct.homeShield!,
      calculateBuildingCostFields('Square feet', area, cost),
    );
    expect(getBuildingEntryErrors(record, seller)).toHaveLength(count);
  },
);

// An empty quote number marks a new quote, which gets four rows. With a number, bankinfo stays
// unset, so the length is undefined.
it("adds Zozeza's rows to a new quote, but not to a saved one that omits them", () => {
  const seller = TestBed.inject(SellerService);
  // Keeps the other flags as the service gives them and switches on just this one.
  vi.spyOn(seller, 'getSellerFlags').mockReturnValue({
    ...seller.getSellerFlags(),
    enableZOZEZAProducts: true,
  });
  const rowsOf = (quoteId: string) => {
    const record = { ...newDomvelaRecord(), quoteId };
    addEmptyBankDetails(seller, record);
    return record.bankinfo?.bankDetails?.length;
  };
  expect(['', 'DM-1'].map(rowsOf)).toEqual([4, undefined]);
});

it('recognises the spouse by the order in the list, or by the birth date, if the relation is missing', () => {
  const record = sale();
  // Neither person has an insuredRelationship, which is where a request carries the relation. The
  // "SELF" given to both must be ignored, because the conversion replaces it with the relation by
  // order.
  record.homeProduct.homeContent!.listPACoverEmployees = ['Arvind', 'Sunita'].map((name) => ({
    name,
    relationshipWithProposer: 'SELF',
    sumInsured: 500000,
  }));
  expect(
    convertSavedQuoteToRecord(record).homeProduct.homeContent!.listPACoverEmployees,
  ).toMatchObject([{ relationshipWithProposer: 'SELF' }, { relationshipWithProposer: 'SPOUSE' }]);
  record.proposer.dateofBirth = '14/03/1978';
  // A single person would count as the proposer by order. Here the birth date differs from the
  // proposer's, so the person must be the spouse.
  record.homeProduct.homeContent!.listPACoverEmployees = [
    { relationshipWithProposer: 'SELF', sumInsured: 500000, dateofBirth: '02/11/1981' },
  ];
  expect(
    convertSavedQuoteToRecord(record).homeProduct.homeContent!.listPACoverEmployees,
  ).toMatchObject([{ relationshipWithProposer: 'SPOUSE' }]);
});

it('keeps a third person with accident cover as another sales channel has saved them', () => {
  // The equal birth dates don't matter, because dates are compared only when the list has a single
  // person.
  const people = ['Arvind', 'Sunita', 'Ravi'].map((name) => ({ name, dateofBirth: '02/11/1981' }));
  const saved = sale();
  Object.assign(saved.homeProduct.homeContent!, { listPACoverEmployees: people });
  const sent = toDomvelaRequest(convertSavedQuoteToRecord(saved)) as Domvela;
  // toMatchObject also compares the length of arrays, so a dropped third person would fail here.
  // The order gives relations for just two positions, which leaves the third undefined.
  expect(sent.homeProduct.homeContent!.listPACoverEmployees).toMatchObject([
    { name: 'Arvind', insuredRelationship: 'SELF' },
    { name: 'Sunita', insuredRelationship: 'SPOUSE' },
    { ...people[2], insuredRelationship: undefined },
  ]);
});

it('adds new accident cover to the building, which needs no birth date', () => {
  const record = sale();
  // The covers get a copy of the product as it was before the changes below, while setOn works on
  // the record itself.
  const [self, spouse] = createAccidentCovers(structuredClone(record.homeProduct), {
    addsToBuildingSection: true,
  });
  self.setOn(record, true);
  // Switching the spouse's cover off and on again must bring back the same person in the same
  // section, not add a new one to the building.
  spouse.setOn(record, false);
  spouse.setOn(record, true);
  expect(record.homeProduct).toMatchObject({
    homeShield: { listPAInsuredDetails: [{ relationshipWithProposer: 'SELF' }] },
    homeContent: { listPACoverEmployees: [{ name: 'Sunita' }] }, // her cover was already with the contents
  });
  // With no building section, there is nowhere to add the proposer's cover, so it isn't offered.
  record.homeProduct.homeShield = null;
  expect(self.isOffered!(record)).toBe(false);
});

it('insures a compound wall for 10 to 20 % of the building, in whole rupees', () => {
  // The building is worth 1,235,323. 10 % of it is 123,532.3 and 20 % is 247,064.6, so cutting off
  // the decimals of the upper limit would give 247,064 instead of the expected 247,065.
  expect(getWallAndLandscapeLimits(1501 * 823)).toEqual([123532, 247065]);
});

it('offers cover against terrorism for one year, and keeps it off after the customer has declined it', () => {
  const record = sale();
  // Each call changes the term of the same record, so the order of the years in the lists below is
  // part of the test.
  const isOn = (years: number) => {
    changeTermAndRentCovers(record, years);
    return TERRORISM_COVER.isOffered!(record) && TERRORISM_COVER.isOn(record);
  };
  // The record starts with the cover at "No". Changing from three years to one switches it on.
  expect([3, 1].map(isOn)).toEqual([false, true]);
  TERRORISM_COVER.setOn(record, false);
  // After the customer has declined, returning to one year leaves the cover off, although it is
  // offered again.
  expect([3, 5, 1].map(isOn)).toEqual([false, false, false]);
  expect(TERRORISM_COVER.isOffered!(record)).toBe(true);
  expect(JSON.stringify(toFullDomvelaRequest(record))).not.toContain('terrorismForOneYear');
});

it('converts a record for the back end, and converts the saved one back', () => {
  const record = sale();
  record.homeProduct.propertyDetails.commAddrSame = 'no'; // set when the address of the home changes
  record.homeProduct.homeShield!.totalSI = 2501750.25;
  // Shows the spellings the request uses: building covers are sent in lower case and contents
  // covers with a capital. The sum insured of 2,501,750.25 is rounded to 2,501,750, and isCombo is
  // sent as text.
  expect(toFullDomvelaRequest(record)).toMatchObject({
    proposer: { addressLine3: 'Behind the temple, Kothrud' },
    homeProduct: {
      isCombo: 'true',
      propertyDetails: { commAddrSame: 'No' },
      homeShield: { coverTerrorismRisk: 'no', totalSI: 2501750 },
      homeContent: {
        contents: 'Yes',
        listPACoverEmployees: [{ name: 'Sunita', insuredRelationship: 'SPOUSE' }],
      },
    },
  });
  record.homeProduct.homeShield!.netPremium = 3000;
  expect(toDomvelaRequest(record)).toMatchObject({ quoteId: 'DM-1' });
  expect(JSON.stringify(toDomvelaRequest(record))).not.toContain('netPremium');
  expect(toNewQuoteRequest(record)).toMatchObject({ quoteId: undefined });

  const saved = convertSavedQuoteToRecord(
    JSON.parse(JSON.stringify(toDomvelaRequest(record))) as Domvela,
  );
  // Applies the quote to the record it came from. proposerOwnerSame is never sent, so the "Yes"
  // expected below shows that the record's own value survives.
  applySavedQuote(record, saved, TestBed.inject(SellerService));
  expect(record.homeProduct).toMatchObject({
    typeOfPolicy: 'Both',
    homeShield: { proposerOwnerSame: 'Yes' },
    homeContent: {
      paRelationShipSpouse: true,
      listPACoverEmployees: [{ relationshipWithProposer: 'SPOUSE', name: 'Sunita' }],
    },
  });
  // The request has joined the area to the third line. The conversion must take it off again with
  // its comma, or it would be added once more with every save.
  expect(record.proposer).toMatchObject({ addressLine3: 'Behind the temple', area: 'Kothrud' });
});

it('sends no value for covers that a saved quote omits', () => {
  const record = sale();
  const { homeProduct } = JSON.parse(JSON.stringify(toDomvelaRequest(record))) as Domvela;
  // These fields are removed from the saved quote, but a new record has "No" for both covers.
  // Applying the quote must remove those defaults too, or the next request would state an answer
  // that the quote never gave.
  delete (homeProduct.homeShield as Partial<DomvelaShield>).lossOfRent;
  delete (homeProduct.homeContent as Partial<DomvelaContent>).baggage;
  delete homeProduct.homeContent!.listPACoverEmployees;
  const opened = newDomvelaRecord();
  const saved = convertSavedQuoteToRecord({ ...record, homeProduct });
  applySavedQuote(opened, saved, TestBed.inject(SellerService));
  // The round trip removes keys whose value is undefined. Without it, toHaveProperty could still
  // find a key that is never sent.
  const sent = JSON.parse(JSON.stringify(toDomvelaRequest(opened))) as Domvela;
  expect(sent.homeProduct.homeShield).not.toHaveProperty('lossOfRent');
  expect(sent.homeProduct.homeShield).toHaveProperty('alternateAccommodation', 'no');
  expect(sent.homeProduct.homeContent).not.toHaveProperty('baggage');
  expect(sent.homeProduct.homeContent).not.toHaveProperty('listPACoverEmployees');
});

it('sends 0 for unknown amounts', () => {
  // A new record has none of these fields, so the values come from the request's defaults. Amounts
  // in a record replace them, because it is spread after the defaults.
  expect(toNewQuoteRequest(newDomvelaRecord())).toMatchObject({
    homeProduct: {
      krishiCess: 0,
      homeShield: { landscapeSI: 0, buildingHeight: 0, buildingHeightUnits: '' },
      homeContent: { isPaymentDone: 'No' },
    },
  });
});

it('keeps details that a saved quote omits, and adds up the price', () => {
  const record = Object.assign(sale(), { otpVerified: true });
  record.proposer.kycDone = 'Yes';
  record.homeProduct.premium = 4000; // the price before another user changed the quote
  // The reply gives 4000 as the total, but the sections add up to 3000 + 2000. The repeated total
  // must be dropped and 5000 calculated. The reply also says nothing about the consent or KYC,
  // which must stay as they were.
  const data = {
    auth: { agentId: 'VM318204' },
    homeProduct: { premium: 4000, homeShield: { premium: 3000 }, homeContent: { premium: 2000 } },
    proposer: { firstName: 'Arvind', mobileNumber: '9812044321' },
  } as unknown as Domvela;
  const saved = readSavedDomvelaQuote({ code: '', data });
  sessionStorage.clear(); // otherwise the signed-in seller would take over the quote
  const seller = TestBed.inject(SellerService);
  // The reply has an agentId but no apiKey, so the "k" expected below comes from this stored
  // login.
  sessionStorage.setItem('userLoginAuth', '{"agentId":"VM318204","apiKey":"k"}');
  if (saved.ok) applySavedQuote(record, saved.value, seller);
  expect(record).toMatchObject({
    otpVerified: true,
    auth: { agentId: 'VM318204', apiKey: 'k' },
    homeProduct: { typeOfPolicy: 'Both', premium: 5000 },
    proposer: { kycDone: 'Yes', mobileNumber: '9812044321' },
  });
  expect(toRequestAuth({ apiKey: 'k' })).toEqual({ apiKey: 'k' }); // an empty `agentId` would hide the known one
});

// Each row gives the saved validatePan, the PAN entered next, the result of the KYC check, and the
// values sent after that result and after a reset to "No". In the first row, the insurer's own
// "Yes" outlives the reset because no KYC check had succeeded. In the last row one had, so the
// reset also clears validatePan.
it.each([
  ['a PAN verified by the insurer', 'Yes', 'ABCPM4321K', 'No', ['Yes', 'Yes']],
  ['another PAN', 'Yes', 'NOPPZ9999Z', 'No', ['No', 'No']],
  ['a PAN that was only entered', 'No', 'ABCPM4321K', 'No', ['No', 'No']],
  ['a PAN verified by the KYC check', 'No', 'ABCPM4321K', 'Yes', ['Yes', 'No']],
  ['a PAN verified by both', 'Yes', 'ABCPM4321K', 'Yes', ['Yes', 'No']],
] as const)(
  'sends whether the PAN is verified, before and after the KYC check is reset: %s',
  (_, told, panNumber, kycDone, expected) => {
    const opened = newDomvelaRecord();
    // Reads a reply with just the given proposer fields, applies it to the opened record and
    // returns the resulting validatePan.
    const take = (proposer: Partial<Domvela['proposer']>) => {
      const saved = readSavedDomvelaQuote({ data: { ...sale(), proposer } as Domvela });
      if (saved.ok) applySavedQuote(opened, saved.value, TestBed.inject(SellerService));
      return opened.proposer.validatePan;
    };
    take({ panNumber: 'ABCPM4321K', validatePan: told });
    // The changes are made on a copy, so that the opened record can serve as the state before them
    // and for the further replies at the end.
    const record = structuredClone(opened);
    applyTaxEntries(record.proposer, { paper: 'PAN', panNumber, fileName: '' });
    updateAddressAndPanCheck(record, opened);
    // Both steps act on the same record in order: first the result of the check, then the reset.
    const sent = ([kycDone, 'No'] as const).map((verified) => {
      DOMVELA.kyc!.target.applyVerification(record, verified);
      return (toDomvelaRequest(record) as Domvela).proposer.validatePan;
    });
    expect(sent).toEqual(expected);
    // The next reply may omit whether the PAN is verified.
    expect(['ABCPM4321K', 'NOPPZ9999Z'].map((pan) => take({ panNumber: pan }))).toEqual([
      told,
      undefined,
    ]);
  },
);

it.each([
  [
    'the PAN is entered afterwards',
    (record: Domvela) =>
      applyTaxEntries(record.proposer, { paper: 'PAN', panNumber: 'ABCPM4321K', fileName: '' }),
  ],
  [
    'an older saved quote says otherwise',
    (record: Domvela) => {
      const proposer = { panNumber: 'ABCPM4321K', validatePan: 'No' } as Domvela['proposer'];
      const saved = readSavedDomvelaQuote({ data: { ...sale(), proposer } });
      if (saved.ok) applySavedQuote(record, saved.value, TestBed.inject(SellerService));
    },
  ],
])('sends the PAN as verified after a successful KYC check, even if %s', (_, change) => {
  const record = sale();
  // Sets kycDone to "Yes". From then on, the request states validatePan as "Yes" whatever the
  // record holds, which is why neither change below may clear kycDone.
  DOMVELA.kyc!.target.applyVerification(record, 'Yes');
  const before = structuredClone(record);
  change(record);
  updateAddressAndPanCheck(record, before);
  expect((toDomvelaRequest(record) as Domvela).proposer).toMatchObject({
    kycDone: 'Yes',
    validatePan: 'Yes',
  });
});

it('asks for approval with the known quote number and CKYC number if the saved quote omits them', () => {
  // Must run before the first inject, which creates the injector. The testing provider comes after
  // provideHttpClient because it replaces that one's backend.
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
  const record = sale();
  Object.assign(record.proposer, { panNumber: 'ABCPM4321K', cKycNumber: '50012345678901' });
  const ask = (told: object) => {
    // Takes the CKYC number off the saved proposer and keeps it for the comparison below. The
    // argument changes other details of the saved proposer.
    const { cKycNumber, ...proposer } = { ...record.proposer, ...told };
    const data = { ...record, quoteId: undefined, proposer };
    const saved = answered(TestBed.inject(DomvelaService).retrievequotedetails('DM-1'), { data });
    if (!saved.ok) throw new Error(saved.messages.join());
    // Each call starts from a fresh copy, so an applied quote can't influence the next call.
    const here = structuredClone(record);
    applySavedQuote(here, saved.value, TestBed.inject(SellerService));
    const asked = createApprovalCheckRequest(saved.value, record);
    // The opened record and the approval request must agree on the number, since both decide
    // whether the proposer is still the same person.
    expect(here.proposer.cKycNumber).toBe(asked.cKycNumber);
    return [asked.quoteId, asked.cKycNumber === cKycNumber];
  };
  expect(ask({})).toEqual(['DM-1', true]);
  expect(ask({ panNumber: 'NOPPZ9999Z' })).toEqual(['DM-1', false]); // the proposer has changed
  // Without a PAN, the person is recognised by name and birth date. The same details therefore
  // keep the number, and another first name loses it.
  delete record.proposer.panNumber; // not every policy needs a PAN
  expect(ask({})).toEqual(['DM-1', true]);
  expect(ask({ firstName: 'Kamala' })).toEqual(['DM-1', false]);
});

it('before a link is sent, uses the price from the reply, or else the known one', () => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
  const record = sale();
  Object.assign(record.homeProduct, { premium: 5000 });
  const ask = (homeProduct: object) =>
    answered(TestBed.inject(DomvelaService).getPriceBeforeSendingLink(record), {
      data: { quoteId: 'DM-1', homeProduct },
    });
  // This reply has no prices, so the known 5000 and 3000 stay, while the new referral status is
  // taken over.
  expect(ask({ homeShield: { referralStatus: 'REF' } })).toMatchObject({
    value: { homeProduct: { premium: 5000, homeShield: { premium: 3000, referralStatus: 'REF' } } },
  });
  // New prices replace the known ones, and the total follows from them: 3100 + 2000 = 5100.
  const told = { homeShield: { premium: 3100 }, homeContent: { premium: 2000 } };
  expect(ask(told)).toMatchObject({ value: { homeProduct: { premium: 5100 } } });
});

it('works out the taxes of the contents from the total taxes', () => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
  const record = sale();
  // The amounts are texts, as a reply may send them, and must become numbers. The total of 1000
  // doesn't match the sections and must not be used: 2180 + 1090 gives 3270.
  const homeProduct = {
    ...{ cgst: '270', premium: '1000' },
    homeShield: { premium: '2180', cgst: '180' },
    homeContent: { premium: '1090' },
  };
  const price = answered(TestBed.inject(DomvelaService).calculatePremium(record), {
    code: 'S-0001',
    data: { quoteId: 'DM-1', homeProduct },
  });
  if (price.ok) applyPrice(record, price.value);
  // The contents' tax is the total of 270 minus the building's 180, which is 90. The lines then
  // show prices without tax: 2180 − 180 = 2000 and 1090 − 90 = 1000.
  expect(record.homeProduct).toMatchObject({ premium: 3270, homeContent: { cgst: 90 } });
  expect(DOMVELA.priceLines!(record)).toEqual([
    { label: 'Building', amount: 2000 },
    { label: 'Contents', amount: 1000 },
    { label: 'Taxes', amount: 270 },
  ]);
});

// The limit is inclusive: a PAN is first needed above 50,000. An empty name means that no screen
// is incomplete.
it.each([
  [50000, ''],
  [50000.01, 'proposerDetails'],
])('with a premium of ₹%d and no PAN, the first incomplete screen is "%s"', (premium, screen) => {
  const record = sale();
  record.homeProduct.premium = premium;
  expect(findFirstIncompleteScreen(record, TestBed.inject(SellerService))).toBe(screen);
});

const RUVIVO = { auth: { agentId: 'RUVIVO' } };
// An unanswered loan question is sent as "No", just like a real answer. After reopening, the "No"
// counts as an answer if the quote has gone to the customer or has the home's address, and only
// for a seller who is asked. Otherwise the entry is empty.
it.each<[string, object, object, string]>([
  ['a new quote', {}, RUVIVO, ''],
  ['a quote that was sent to the customer', {}, { ...RUVIVO, sendLinkToCustomer: 'Yes' }, 'No'],
  ['a quote with the address of the home', HOME, RUVIVO, 'No'],
  ['a quote whose seller was not asked', HOME, { auth: { agentId: 'VM318204' } }, ''],
])('knows whether the saved "No" about a loan is an answer in %s', (_, place, flags, answer) => {
  const record = Object.assign(sale(), flags);
  // Replaces the address from sale(), so that only the rows with HOME have one.
  record.homeProduct.propertyDetails = { commAddrSame: 'No', ...place };
  const saved = JSON.parse(JSON.stringify(toDomvelaRequest(record))) as Domvela;
  expect(saved.homeProduct.homeShield).toMatchObject({ isLoanApplicable: 'No' });
  const opened = newDomvelaRecord();
  applySavedQuote(opened, convertSavedQuoteToRecord(saved), TestBed.inject(SellerService));
  expect(getBankEntries({ detailFields: [] }, opened).hasLoan).toBe(answer);
});

it('applies a new address with fewer lines from a saved quote', () => {
  const record = sale();
  const { propertyDetails } = record.homeProduct;
  Object.assign(propertyDetails, { address2: 'Behind the temple' });
  const elsewhere = structuredClone(record);
  Object.assign(elsewhere.homeProduct.propertyDetails, { address1: '9 Hill Street', address2: '' });
  Object.assign(elsewhere.proposer, { addressLine1: '9 Hill Street', addressLine3: '', area: '' });
  // Sends a record and reads it back with the empty texts left out, then applies it to the given
  // record, or to a new one by default.
  const read = (saved: Domvela, into = newDomvelaRecord()) => {
    const data = JSON.parse(JSON.stringify(toFullDomvelaRequest(saved), withoutGaps)) as Domvela;
    const quote = readSavedDomvelaQuote({ data });
    if (quote.ok) applySavedQuote(into, quote.value, TestBed.inject(SellerService));
    return into;
  };
  // Applied over the old address, the reply simply lacks the lines that are now empty. They must
  // be cleared, or parts of both addresses would be mixed.
  const told = read(elsewhere, structuredClone(record));
  const theirs = { previous: read(record), current: read(elsewhere) };
  // The merge compares quotes that were read in the same way, so a line that became empty must
  // arrive as a change to an empty text.
  const { homeProduct, proposer } = mergeChanges(
    { previous: told, current: told },
    theirs,
    told,
  ).value;
  expect(homeProduct.propertyDetails).toMatchObject({ address1: '9 Hill Street', address2: '' });
  expect(proposer).toMatchObject({ addressLine1: '9 Hill Street', addressLine3: '', area: '' });
});

// The last row shows that a premium of 0 still counts as a price: the saved "No" stays and
// household goods aren't switched on again.
it.each<[string, Partial<DomvelaContent>, string]>([
  ['nothing chosen yet', {}, 'Yes'],
  ['only jewellery chosen', { contents: 'No', jewelleryValuables: 'Yes' }, 'No'],
  ['a price without any contents', { contents: 'No', premium: 0 }, 'No'],
])('switches household goods on by default: %s', (_, chosen, isOn) => {
  const record = newDomvelaRecord();
  Object.assign(record.homeProduct.homeContent!, chosen);
  const { covers } = getContentsEntries(record, CONTENTS_COVERS);
  expect(covers['contents'].isOn).toBe(isOn);
});

it("asks for the relation of the spouse's nominee once only the building is insured", () => {
  const record = sale();
  // Checks the same record anew on each call, so the results below follow its changes.
  const missing = () => findFirstIncompleteScreen(record, TestBed.inject(SellerService));
  delete record.homeProduct.homeContent!.listPACoverEmployees![0].insuredRelationship;
  // With contents insured, the nominee's relation isn't asked for, so its absence leaves no screen
  // incomplete.
  expect(missing()).toBe('');
  const entries = { ...getStartFormEntries(record), typeOfPolicy: 'Home Building' };
  // The last argument supplies the sections of a new record for the change to a building-only
  // policy.
  applyStartFormEntries(record, entries, newDomvelaRecord().homeProduct);
  expect(missing()).toBe('buildingGetQuote'); // the building has no price of its own yet
  record.homeProduct.homeShield!.premium = 3000;
  expect(missing()).toBe('proposerDetails');
});

const MANAGER = { managerCode: '1001' };
const NO_LOAN = { isLoanApplicable: 'No' };
// Each row gives the agent, extra proposer fields, extra building fields and the expected screen.
// Only the loan answer is required from the RUVIVO agent here, because the record already has the
// home's address. An omitted manager or lender doesn't send the seller back.
it.each<[string, string | undefined, object, object, string]>([
  ['is complete', 'RUVIVO0417', MANAGER, NO_LOAN, ''],
  ['is complete even if it omits the manager', 'RUVIVO0417', {}, NO_LOAN, ''],
  [
    'is complete even if it omits the lender',
    'RUVIVO0417',
    MANAGER,
    { isLoanApplicable: 'Yes' },
    '',
  ],
  ['lacks an answer about the loan', 'RUVIVO0417', MANAGER, {}, 'selectPlan'],
  ['needs no bank details from an agent', 'VM318204', {}, {}, ''],
  ['needs no bank details from a customer with a link', undefined, {}, {}, ''],
])('a reopened quote %s', (_, agentId, proposer, homeShield, screen) => {
  const seller = TestBed.inject(SellerService);
  const auth = agentId ? { agentId } : undefined;
  // The signed-in seller and the record's auth name the same agent. Without an agentId both are
  // undefined, as for a customer who opened a link.
  vi.spyOn(seller, 'getAuthData').mockReturnValue(auth);
  const record = { ...sale(), auth };
  Object.assign(record.proposer, proposer);
  Object.assign(record.homeProduct.homeShield!, homeShield);
  expect(findFirstIncompleteScreen(record, seller)).toBe(screen);
});

it('asks for the manager until the quote has passed the screen with the price', () => {
  const seller = TestBed.inject(SellerService);
  vi.spyOn(seller, 'getAuthData').mockReturnValue({ agentId: 'RUVIVO0417' });
  const record = { ...sale(), auth: { agentId: 'RUVIVO0417' } };
  Object.assign(record.homeProduct.homeShield!, NO_LOAN);
  // Removes the home's address, the one difference from the complete row without a manager above.
  // The quote then doesn't count as past the price screen, so the manager is still required.
  record.homeProduct.propertyDetails = { commAddrSame: 'No' };
  expect(findFirstIncompleteScreen(record, seller)).toBe('selectPlan');
});
