/*
 * Checks that shared motor code works with the settings of both cars and two-wheelers. Many tests
 * make a round trip: toMotorRequest turns a record into a request, and reopenedRecord returns that
 * request as a saved quote and rebuilds a record from it. Others read replies directly with
 * readSavedMotorQuote, or compare requests with the summary. The helper recordWithAllCovers
 * supplies a record with distinctive sums, which the patterns DAMAGE, LIABILITY and ACCIDENTS look
 * for in the resulting text.
 */
import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { answered } from '../../testing/answered';
import { mergeChanges } from '../common/saved-quote/merge';
import { SellerService } from '../common/session/seller.service';
import { CAR_EDITION } from './car-insurance/edition';
import {
  getMotorCovers,
  getOwnerCoverErrorText,
  hasOwnerAccidentCover,
  MOTOR_COVERS,
  OWNER_COVER,
} from './shared/covers';
import { MotorEdition } from './shared/motor-edition';
import { QuoteReply, readSavedMotorQuote } from './shared/motor-replies';
import { toMotorRequest } from './shared/motor-request';
import { CoverType, MotorRecord, newMotorRecord } from './shared/motor.model';
import { findFirstIncompleteScreen, hadPreviousPolicy } from './shared/motor.rules';
import { MOTOR_EDITION, MotorService } from './shared/motor.service';
import {
  applyQuoteEntries,
  createCoverTypeOptions,
  OWNER_TYPES,
  toQuoteEntries,
} from './shared/quote.rules';
import { applySavedQuote } from './shared/saved-quote';
import { createMotorSummarySections } from './shared/summary-sections';
import {
  applyVehicleEntries,
  getDetailsNotInSummary,
  toVehicleEntries,
} from './shared/vehicle.rules';
import { TWO_WHEELER_EDITION } from './two-wheeler-insurance/edition';

/** Returns the record that results when the back end returns a request unchanged. */
function reopenedRecord(request: object, edition: MotorEdition): MotorRecord {
  // TestBed refuses a new configuration once a service has been injected. The reset lets one test
  // reopen several quotes.
  TestBed.resetTestingModule();
  // The testing provider has to follow provideHttpClient, because it replaces the backend that the
  // latter sets up.
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      MotorService,
      { provide: MOTOR_EDITION, useValue: edition },
    ],
  });
  // Gives the reopened record a price, and a vehicle age of 4. Tests that compare complete
  // requests have to start with the same age.
  const response = { PREMIUMDETAILS: { DATA: { PREMIUM: 1, VEHICLE_AGE: 4 } } };
  const quote = answered(TestBed.inject(MotorService).retrievequotedetails('Q1'), {
    request,
    response,
  });
  // A refused quote fails the test with the reply's messages, instead of a less clear error
  // further on.
  if (!quote.ok) throw new Error(quote.messages.join());
  // The spread is shallow: a part from the quote replaces the whole part of the blank record, and
  // parts that the quote lacks stay blank.
  return { ...newMotorRecord(), ...quote.value.parts };
}

// The third column is the text that the edition sends for an unknown insurer and policy number.
// The fourth has the empty fields that only cars send in addition.
it.each<[string, MotorEdition, string, object]>([
  ['two-wheeler', TWO_WHEELER_EDITION, '', {}],
  ['car', CAR_EDITION, 'xxxx', { tpCity: '', tpInceptionDate: '', tpExpiryDate: '' }],
])(
  'sends nothing about a licence for own damage of a %s, and removes placeholders from the reply',
  (_, edition, placeholder, more) => {
    const record = newMotorRecord();
    Object.assign(record.vehicleDetails, {
      typeOfCover: 'StandAlone',
      policyStartDate: '24/12/2026 00:00:00',
      registrationNumber: 'MH12 AB 4320',
      vehicleModelCode: 'M1',
      // quotes that were saved by an earlier version have these fields
      isValidDrivingLicenseAvailable: 'No',
      cpaCoverDetails: { noEffectiveDrivingLicense: true },
    });
    // Converting to JSON drops undefined fields, just as a real request would.
    const sent = JSON.stringify(toMotorRequest(record, edition));
    // Matches both spellings in any letter case, and so covers both of the old fields set above.
    expect(sent).not.toMatch(/licen[sc]e/i);

    const request = JSON.parse(sent) as Required<QuoteReply>['request'];
    expect(request!.existingTPPolicyDetails).toEqual({
      tpInsurer: placeholder,
      tpPolicyNumber: placeholder,
      tpAddress1: '',
      tpAddress2: '',
      tpPincode: '',
      tpPolicyTerm: 1,
      ...more,
    });
    const known = reopenedRecord(request!, edition);
    expect(known.existingTPPolicyDetails).toEqual(
      expect.objectContaining({ tpInsurer: '', tpPolicyNumber: '' }),
    );
    // An empty text means that the question is unanswered. The old "No" must not come back as an
    // answer for a cover that does not ask for it.
    expect(toQuoteEntries(known).licence).toBe('');
  },
);

// Guards against a quote that changes merely because it was opened. The reply is altered on
// purpose, in ways that should make no difference to the next request.
it.each([TWO_WHEELER_EDITION, CAR_EDITION])(
  'sends the same request for a reopened $vehicleNoun, even if the back end has dropped empty fields',
  (edition) => {
    const record = newMotorRecord();
    const accessory = { NameOfElectronicAccessories: 'Fog lamps', Value: '4000' };
    // This is the age that reopenedRecord puts in its reply. With another age here, the two
    // requests would differ.
    Object.assign(record, { quoteId: 'Q1', price: { VEHICLE_AGE: 4 } });
    Object.assign(record.vehicleDetails, {
      typeOfCover: 'Comprehensive',
      policyStartDate: '24/12/2026',
      vehicleRegDate: '12/05/2022',
      registrationNumber: 'MH12 AB 4320',
      cpaCoverisRequired: 'Yes',
      idv: 100000,
      vehicleInspectionReport: 'true',
      electricalAccessories: { electronicAccessoriesDetails: [accessory] },
    });
    Object.assign(record.proposerDetails, { firstName: 'Arvind', sameAdressReg: 'Yes' });
    const sent = JSON.stringify(toMotorRequest(record, edition));
    expect(JSON.parse(sent).vehicleDetails).toMatchObject({ modifiedIdv: 100000, vehicleAge: 4 });
    // Some back ends turn texts into numbers, and numbers into texts.
    const request = JSON.parse(sent, (name, value: unknown) =>
      name === 'Value' ? Number(value) : typeof value === 'number' ? String(value) : value,
    ) as Required<QuoteReply>['request'];
    // Covers two more variations: null where a field was empty, and a boolean where the request
    // had the text "true".
    const known = { addOnsOptedInPreviousPolicy: null, vehicleInspectionReport: true };
    Object.assign(request!.vehicleDetails!, known);

    // The types have to be restored on the way. The value 100000 arrives as "100000" and has to
    // leave as a number again, while the accessory's "4000" arrives as 4000 and has to leave as a
    // text.
    const again = JSON.stringify(toMotorRequest(reopenedRecord(request!, edition), edition));
    // Parsing both sides makes the comparison independent of the order of the fields.
    expect(JSON.parse(again)).toEqual(JSON.parse(sent));
  },
);

it.each<[string, MotorEdition, CoverType]>([
  ['two-wheeler', TWO_WHEELER_EDITION, 'Bundled'],
  ['car', CAR_EDITION, 'Comprehensive'],
])(
  "uses the back end's own name for damage and liability cover of a new %s",
  (_, edition, cover) => {
    // The first option is the one that combines damage and liability cover.
    expect(createCoverTypeOptions('New', edition)[0].value).toBe(cover);
    const record = newMotorRecord();
    record.vehicleDetails.typeOfCover = 'Bundled'; // the name in older quotes
    // For a car, the older name "Bundled" therefore has to become "Comprehensive" on the round
    // trip. For a two-wheeler it stays.
    expect(
      reopenedRecord(toMotorRequest(record, edition), edition).vehicleDetails.typeOfCover,
    ).toBe(cover);
  },
);

// With the same entries, the two-wheeler's request says "Official", while the car's keeps "Hire or
// reward".
it.each([
  ['two-wheeler', TWO_WHEELER_EDITION, 'Official'],
  ['car', CAR_EDITION, 'Hire or reward'],
])('sends the use of a %s with liability cover as its insurer expects it', (_, edition, use) => {
  const record = newMotorRecord();
  // This constant has just two fields. Inside this test it hides the function of the same name.
  const recordWithAllCovers = { typeOfCover: 'LiabilityOnly', typeOfUsage: 'Hire or reward' };
  Object.assign(record.vehicleDetails, recordWithAllCovers);
  expect(toMotorRequest(record, edition)).toMatchObject({ vehicleDetails: { typeOfUsage: use } });
});

it('sends back the details and the channel of a quote from another channel', () => {
  const record = newMotorRecord();
  Object.assign(record.vehicleDetails, {
    typeOfCover: 'StandAlone',
    registrationNumber: 'MH12 AB 4320',
    cpaCoverisRequired: 'Yes',
  });
  const sentRequest = JSON.parse(JSON.stringify(toMotorRequest(record, TWO_WHEELER_EDITION)));
  // Starts with a request that this program creates and changes only what another channel might
  // fill in differently. A failure then points to one of these fields.
  const otherChannelRequest = {
    ...sentRequest,
    ...{ userType: 'webuser', campaignName: 'autumn', posCode: undefined, posOpted: false },
    proposerDetails: {
      ...sentRequest.proposerDetails,
      ...{ title: 'Mrs', occupation: 'SELF EMPLOYED', zozezaSpCode: 'SP1' },
      ...{ nomineeName: 'Vikram Mehta', nomineeAge: '12', guardianAge: '41' },
    },
    vehicleDetails: {
      ...sentRequest.vehicleDetails,
      ...{ vehicleFittedWithSideCar: 'Yes', productName: 'TwoWheelerRenewal', cpaPolicyTerm: 3 },
      ...{ geographyExtension: 'Yes', isGeoExtension_Tp: 'No' },
    },
    existingTPPolicyDetails: {
      ...sentRequest.existingTPPolicyDetails,
      ...{ tpAddress1: 'Pune', tpPincode: '411001', tpPolicyTerm: 5 },
    },
  };
  const known = reopenedRecord(otherChannelRequest, TWO_WHEELER_EDITION);
  // The quote number is not in the altered request. It comes from the number with which
  // reopenedRecord fetches the quote.
  expect(toMotorRequest(known, TWO_WHEELER_EDITION)).toMatchObject({
    ...otherChannelRequest,
    quoteId: 'Q1',
  });
  // A stored title is kept only as long as it suits the owner: for a company, "Mrs" gives way to
  // "M/s".
  known.vehicleDetails.vehicleRegisteredInTheNameOf = 'company';
  expect(toMotorRequest(known, TWO_WHEELER_EDITION)).toHaveProperty('proposerDetails.title', 'M/s');

  const typed = toVehicleEntries(known);
  // Entering another policy number and address makes the saved details of the other policy
  // outdated. Its term of 5 years falls back to 1, and its PIN code 411001 is emptied.
  typed.other.tpPolicyNumber = 'TP2';
  typed.other.insurer.address = 'Nagpur';
  applyVehicleEntries(known, typed, {});
  const { existingTPPolicyDetails: other } = toMotorRequest(
    known,
    TWO_WHEELER_EDITION,
  ) as MotorRecord;
  expect(other).toMatchObject({ tpPolicyNumber: 'TP2', tpPolicyTerm: 1, tpPincode: '' });
});

// The back end can send the word "null" as a text. Taken literally, it would be a number, and the
// vehicle would count as registered.
it('recognises a new vehicle by its missing number, even if the reply has "null"', () => {
  const told = { vehicleDetails: { registrationNumber: 'null' } };
  expect(reopenedRecord(told, TWO_WHEELER_EDITION).isNewUser).toBe('Yes');
});

it.each<[string, object, object]>([
  ['the number of a registered vehicle', { productName: 'RollOverCar' }, { isNewUser: 'No' }],
  [
    'the number of an insured vehicle',
    { previousPolicyExpiryDate: '01/01/2027' },
    { isNewUser: 'No' },
  ],
  ['that there was no previous policy', { previousInsurerName: 'UNKNOWN' }, { hadPolicy: false }],
  [
    'that there was a previous policy',
    { previousInsurerName: 'Sagar Assurance' },
    { hadPolicy: true },
  ],
  ['that the owner is covered', { cpaSumInsured: '1500000' }, { coversOwner: true }],
])('works out what a saved quote omits: %s', (_, told, expected) => {
  // The number is left out in the rows that expect isNewUser, because it would answer the question
  // by itself. There, the product name or the previous policy's expiry date has to show that the
  // vehicle is not new.
  const registrationNumber = 'isNewUser' in expected ? undefined : 'MH12 AB 4320';
  const known = reopenedRecord({ vehicleDetails: { registrationNumber, ...told } }, CAR_EDITION);
  // These two facts are calculated and not stored in the record. They are merged with it so that
  // one comparison can check either kind of expectation.
  const facts = { hadPolicy: hadPreviousPolicy(known), coversOwner: hasOwnerAccidentCover(known) };
  expect({ ...known, ...facts }).toMatchObject(expected);
});

it('removes the time from dates', () => {
  // The times differ on purpose: midnight and the last second of a day both have to leave the day
  // as it is.
  const known = reopenedRecord(
    {
      vehicleDetails: {
        vehicleRegDate: '12/05/2022 00:00:00',
        yearOfManufacture: '2022',
        previousPolicyExpiryDate: '23/12/2026 23:59:59',
      },
      proposerDetails: { dateOfBirth: '14/03/1978 00:00:00' },
    },
    CAR_EDITION,
  );
  const days = { regDate: '12/05/2022', expiry: '23/12/2026', birthDate: '14/03/1978' };
  expect(toQuoteEntries(known)).toMatchObject(days);
  expect(known.vehicleDetails.yearOfManufacture).toBeUndefined(); // calculated from the registration date
});

// The second record differs from the first only in form: it lacks the blank tyre row, has an empty
// variant for the other tyre, and its inspection date has no time. None of this may count as a
// correction.
it('finds no correction if the form has only reformatted the details of a saved car', () => {
  const tyre = { dottyreIdentificationNo: 'X1', makeOfTyre: 'Gripwell' };
  const known = reopenedRecord(
    {
      vehicleDetails: {
        registrationNumber: 'MH12 AB 4320',
        engineNumber: 'EN1',
        previousInsurerName: 'Sagar Assurance',
        previuosPolicyNumber: 'SA204417',
        tyrecoverArray: { tyreCover: [{ makeOfTyre: '', variant: '' }, tyre] },
        vehicleInspectionDate: '02/01/2026 10:00:00',
        validPUCAvailable: 'no',
        pucvalidUpto: '01/01/2027',
        fastTagId: 'FT1',
      },
    },
    CAR_EDITION,
  );
  const again = structuredClone(known);
  applyVehicleEntries(again, toVehicleEntries(known), {
    vehicleInspectionDate: '02/01/2026',
    tyrecoverArray: { tyreCover: [{ variant: '', ...tyre }] },
  });
  expect(getDetailsNotInSummary(again)).toEqual(getDetailsNotInSummary(known));
  // The counter-check: a real change has to be noticed. Without it, a comparison that ignores
  // everything would pass, too.
  again.vehicleDetails.fastTagId = 'FT2';
  expect(getDetailsNotInSummary(again)).not.toEqual(getDetailsNotInSummary(known));
});

it('keeps a quote final if the reply has no address', () => {
  const record = { ...newMotorRecord(), quoteId: 'Q1', isFinal: true };
  // applySavedQuote needs a seller service, but this test needs no agent from it, so an empty
  // object is enough.
  const seller = { getSellingAgent: () => ({}) } as unknown as SellerService;
  const response = { PREMIUMDETAILS: { DATA: { PREMIUM: 1 } } };
  const quote = readSavedMotorQuote(
    { request: { vehicleDetails: {} }, response },
    CAR_EDITION,
    'Q1',
  );
  if (quote.ok) applySavedQuote(record, quote.value, seller);
  // quote.ok is checked as well, because a refused reply would skip applySavedQuote and leave
  // isFinal true without testing anything.
  expect([quote.ok, record.isFinal]).toEqual([true, true]);
});

it('leaves unknown details of a vehicle out of the summary and the requests', () => {
  const vehicleDetails = { typeOfCover: 'Comprehensive', registrationNumber: 'MH12 AB 4320' };
  const lamps = { NameOfElectronicAccessories: 'Fog lamps', Value: '4000' };
  const electricalAccessories = { electronicAccessoriesDetails: [lamps] };
  const known = reopenedRecord(
    { vehicleDetails: { ...vehicleDetails, electricalAccessories } },
    CAR_EDITION,
  );
  const summaryText = JSON.stringify(createMotorSummarySections(known, CAR_EDITION));
  expect(summaryText).toContain('Fog lamps');
  // The quotation marks limit the pattern to complete values. An unknown detail must not appear as
  // if the customer had answered "No".
  expect(summaryText).not.toMatch(/"(None|No)"/);
  const sent = JSON.parse(JSON.stringify(toMotorRequest(known, CAR_EDITION))).vehicleDetails;
  // The saved quote does not contain cover_elec_acc. Its "Yes" follows from the lamps in the list.
  expect(sent).toMatchObject({ cover_elec_acc: 'Yes', electricalAccessories });
  const untold = ['hdnDepreciation', 'vehicleInspectionReport', 'vehicleRegisteredInTheNameOf'];
  for (const name of untold) expect(sent).not.toHaveProperty(name);
});

// The first row starts with a person who has a name, the second with a company. Each test then
// switches to the other type of owner, for whom the record has no name yet.
it.each<[string, object, object]>([
  [OWNER_TYPES[1], { firstName: 'Arvind', nomineeName: 'Sunita' }, {}],
  [
    OWNER_TYPES[0],
    {},
    { vehicleRegisteredInTheNameOf: 'company', companyNameForCar: 'Mehta Mills' },
  ],
])(
  "asks for the new owner's name if %s has become the owner of a finished proposal",
  (owner, proposer, vehicle) => {
    const record = newMotorRecord();
    Object.assign(record, { quoteId: 'Q1' });
    const numbers = {
      registrationNumber: 'MH12 AB 4320',
      engineNumber: 'EN1',
      chassisNumber: 'CH1',
    };
    Object.assign(record.vehicleDetails, { typeOfCover: 'Comprehensive', ...numbers, ...vehicle });
    Object.assign(record.vehicleDetails, { previousInsurerName: 'Sagar', previousPolicyNo: 'SA1' });
    const home = { ResidenceAddressOne: '14 Lake View Road', ResidencePinCode: '411038' };
    const contact = { permanentAddress1: '14 Lake View Road', mobileNo: '9822014321' };
    Object.assign(record.proposerDetails, { ...home, ...contact, ...proposer });
    // Reads the record after a round trip, so the missing name also has to be noticed when the
    // quote is reopened, not only in the current session.
    const again = () =>
      findFirstIncompleteScreen(reopenedRecord(toMotorRequest(record, CAR_EDITION), CAR_EDITION));
    // An empty text means that no screen is incomplete. This shows that the later result comes
    // from the change of owner alone.
    expect(again()).toBe('');
    applyQuoteEntries(record, { ...toQuoteEntries(record), owner }, {});
    expect(again()).toBe('proposer-details');
  },
);

// Here the record has an address and the reply has no proposer at all. That gap must not count as
// a changed proposal.
it('keeps a quote final and applies its price if the reply has no proposer', () => {
  const record = newMotorRecord();
  Object.assign(record, { quoteId: 'Q1', isFinal: true });
  record.proposerDetails.permanentAddress1 = '14 Lake View Road';
  const response = { PREMIUMDETAILS: { DATA: { PREMIUM: 1 } } };
  const quote = readSavedMotorQuote(
    { request: { vehicleDetails: {} }, response },
    CAR_EDITION,
    'Q1',
  );
  const seller = { getSellingAgent: () => ({}) } as unknown as SellerService;
  if (quote.ok) applySavedQuote(record, quote.value, seller);
  // The price of 1 proves that the reply was really applied. isFinal alone would also be true if
  // nothing had happened.
  expect(record).toMatchObject({ isFinal: true, price: { PREMIUM: 1 } });
});

// The columns are the city in the record at the second reply, the city in that reply and the
// expected PIN code. In the last row the record still has "Pune" but the reply has "NASHIK", so
// the old code no longer fits and is dropped.
it.each([
  ['stays as it was', 'Pune', 'PUNE', '411038'],
  ['was changed here', 'Nashik', 'NASHIK', '411038'],
  ['was changed by another user', 'Pune', 'NASHIK', undefined],
])(
  'keeps the PIN code that a saved quote omits only for its own city, which %s',
  (_, city, ResidenceCity, pinCode) => {
    const record = { ...newMotorRecord(), quoteId: 'Q1' };
    const seller = { getSellingAgent: () => ({}) } as unknown as SellerService;
    const response = { PREMIUMDETAILS: { DATA: { PREMIUM: 1 } } };
    // Replies with the record's own vehicle and the given proposer. No call passes a PIN code, so
    // a code found afterwards was kept from the record.
    const applyReply = (proposerDetails: object) => {
      const request = { vehicleDetails: record.vehicleDetails, proposerDetails };
      const quote = readSavedMotorQuote({ request, response }, TWO_WHEELER_EDITION, 'Q1');
      if (quote.ok) applySavedQuote(record, quote.value, seller);
    };
    const address = { ResidenceAddressOne: '14 Lake View Road' };
    record.vehicleDetails.carRegisteredCity = 'Pune';
    Object.assign(record.proposerDetails, address, { ResidencePinCode: '411038' });
    // The first reply has the same city in capitals, which must not count as a different city.
    applyReply({ ...address, ResidenceCity: 'PUNE' });
    record.vehicleDetails.carRegisteredCity = city;
    applyReply({ ...address, ResidenceCity });
    expect(record.proposerDetails.ResidencePinCode).toBe(pinCode);
  },
);

// Each pair is only half chosen: an extension without its liability part, and a second invoice
// plan without an answer about the first. Reopening must not complete or remove them.
it('sends back partial covers from another channel unchanged', () => {
  const vehicleDetails = {
    ...{ typeOfCover: 'Comprehensive', geographyExtension: 'Yes', isGeoExtension_Tp: 'No' },
    ...{ hdnFullInvoice: true, fullInvoicePlan2: 'Yes' },
  };
  const known = reopenedRecord({ vehicleDetails }, TWO_WHEELER_EDITION);
  expect(toMotorRequest(known, TWO_WHEELER_EDITION)).toMatchObject({ vehicleDetails });
});

// The saved quote has neither posCode nor posOpted, so both have to follow from the type of user.
it.each([
  ['webuser', undefined, false],
  ['ravododuser', 'MHCI71371', true],
])(
  'for a quote by a %s without a point of sale, sends the code %s',
  (userType, posCode, posOpted) => {
    const known = reopenedRecord({ userType, vehicleDetails: {} }, CAR_EDITION);
    expect(toMotorRequest(known, CAR_EDITION)).toMatchObject({ userType, posCode, posOpted });
  },
);

// The last column is the expected reason. For status E-054 the back end's own message is replaced
// by the general text and the reason is "hidden", while for E-10 the message is shown as it is.
it.each<[string, QuoteReply, string, string?]>([
  [
    'the back end has no such quote',
    { result: { statusCode: 'E-054' }, data: { Message: 'No record' } },
    'Unable to process data, please try after some time',
    'hidden',
  ],
  [
    'the back end has no such quote, and sends no message',
    { result: { statusCode: 'E-054' } },
    'Unable to process data, please try after some time',
    'hidden',
  ],
  [
    'the quote is closed',
    { result: { statusCode: 'E-10' }, data: { Message: 'Closed' } },
    'Closed',
  ],
  ['the reply is empty', {}, 'Unable to process data, please try after some time'],
])('refuses to open a quote: %s', (_, reply, message, reason) => {
  const found = readSavedMotorQuote(reply, CAR_EDITION, 'Q1');
  // toEqual treats an undefined property like a missing one, so rows without a reason fit as well.
  expect(found).toEqual({ ok: false, messages: [message], reason });
});

// The expected result follows the edition's savesQuotesWithoutPrice, which is true for cars.
it.each([
  [CAR_EDITION, true],
  [TWO_WHEELER_EDITION, false],
])(
  'opens a draft of a $vehicleNoun without a price only if its back end allows such drafts',
  (edition, isOpened) => {
    const draft = { request: { vehicleDetails: {} }, quoteStatus: 'D' };
    expect(readSavedMotorQuote(draft, edition, 'Q1').ok).toBe(isOpened);
  },
);

it('sends the pollution certificate of a car only after the form has asked for it', () => {
  const record = newMotorRecord();
  const sent = () => JSON.parse(JSON.stringify(toMotorRequest(record, CAR_EDITION))).vehicleDetails;
  // Before the question is answered, neither the answer nor the number may be sent, not even as an
  // empty field.
  expect(Object.keys(sent()).join()).not.toMatch(/puc/i);
  // Fills in the form, applies it and returns the vehicle part of the next request. On the way it
  // also checks that a reopened quote shows the same two entries.
  const enter = (hasCertificate: string, PUCnumber: string) => {
    const typed = toVehicleEntries(record);
    const certificate = { ...typed.certificate, PUCnumber };
    applyVehicleEntries(record, { ...typed, engineNumber: 'EN1', hasCertificate, certificate }, {});
    const again = reopenedRecord(toMotorRequest(record, CAR_EDITION), CAR_EDITION);
    expect(toVehicleEntries(again)).toMatchObject({ hasCertificate, certificate: { PUCnumber } });
    return sent();
  };
  expect(enter('No', '')).toMatchObject({ validPUCAvailable: 'no', pucnumber: '' });
  // A certificate without a number is a valid state while the form is unfinished. The answer "yes"
  // must survive although the number is empty.
  expect(enter('Yes', '')).toMatchObject({ validPUCAvailable: 'yes', pucnumber: '' });
  expect(enter('Yes', 'P1')).toMatchObject({ validPUCAvailable: 'yes', pucnumber: 'P1' });
});

it.each([TWO_WHEELER_EDITION, CAR_EDITION])(
  'shows the term and the last day for a $vehicleNoun, even if the insurer sends neither',
  (edition) => {
    const record = newMotorRecord();
    Object.assign(record.vehicleDetails, {
      typeOfCover: 'LiabilityOnly',
      policyStartDate: '24/12/2026 09:30:00',
    });
    const told = () => [
      edition.product.termText?.(record),
      JSON.stringify(createMotorSummarySections(record, edition)),
    ];
    // The last day is the one before the anniversary: one year from 24/12/2026 ends on 23/12/2027.
    // The start time of 09:30 must not shift it.
    expect(told().join()).toMatch(/1 year,.*24\/12\/2026 to 23\/12\/2027/);
    record.isNewUser = 'Yes';
    // Liability cover of a new vehicle runs for 5 years, which moves the last day to 23/12/2031.
    expect(told().join()).toMatch(/5 years,.*24\/12\/2026 to 23\/12\/2031/);
  },
);

it.each([TWO_WHEELER_EDITION, CAR_EDITION])(
  'shows the plan, the sums and the use of a $vehicleNoun in the summary',
  (edition) => {
    const record = recordWithAllCovers('Comprehensive');
    // Plan B is shown because the answer for plan 1 is "No". The sum 3500000 appears as ₹35 lakh,
    // as one lakh is 100,000.
    const covers = { fullInvoicePlan1: 'No', enhancedPACoverForCpa: '3500000' };
    Object.assign(record.vehicleDetails, covers, { typeOfUsage: 'Hire or reward' });
    // A single pattern also fixes the order of the entries in the summary. Parking was not
    // answered, so it has to appear as unknown.
    expect(JSON.stringify(createMotorSummarySections(record, edition))).toMatch(
      /Hire or reward.*\(parking: unknown\).*invoice \(Plan B\).*the owner \(₹35 lakh\)/,
    );
  },
);

/** A record with all covers, including some that don't apply to this type of cover. */
function recordWithAllCovers(typeOfCover: CoverType): MotorRecord {
  const record = newMotorRecord();
  // Runs before the assignment below, so that the sums and answers given there are the ones that
  // remain.
  for (const cover of MOTOR_COVERS) cover.setOn(record, true);
  const accessory = { NameOfElectronicAccessories: 'Fog lamps', Value: '4000' };
  Object.assign(record.vehicleDetails, {
    typeOfCover,
    policyStartDate: '24/12/2026 00:00:00',
    cpaSumInsured: '2000000',
    idv: 100000,
    modifiedIdv: 110000,
    addlDiscount: -0.05,
    voluntaryDeductible: 1500,
    tppdLimit: '6000',
    // Another channel has saved these answers before the cover was chosen here.
    geographyExtension: 'No',
    isGeoExtension_Tp: 'No',
    electricalAccessories: { electronicAccessoriesDetails: [accessory] },
  });
  return record;
}

/**
 * Each pattern has to recognise both the request's notation and the summary's, such as 1500 and
 * 1,500. The character after 1500 is part of the pattern, because the owner's sum 1500000 would
 * match otherwise.
 */
const DAMAGE = /"hdn\w+":true|110000|-0.05|1500[,}]|1,500|Fog lamps|Engine protector/;
const LIABILITY = /6000|6,000|"legalliabilityToPaidDriver":"Yes"|Liability to employees/;
const ACCIDENTS = /enhancedPACoverForP.*enhancedPACoverForU|paid driver.*passengers/;

// The columns after the type of cover say whether damage covers and liability covers apply, and
// which sum for the owner is sent. The record's own sum of 2000000 is sent only with liability
// cover alone.
it.each<[CoverType, boolean, boolean, string]>([
  ['Comprehensive', true, true, '1500000'],
  ['StandAlone', true, false, '1500000'],
  ['LiabilityOnly', false, true, '2000000'],
])(
  '%s: includes damage covers: %s, liability covers: %s',
  (cover, hasDamage, hasLiability, ownerSum) => {
    const record = recordWithAllCovers(cover);
    const sent = toMotorRequest(record, CAR_EDITION);
    const shown = createMotorSummarySections(record, CAR_EDITION).find(
      ({ heading }) => heading === 'Cover',
    );
    // The request and the summary go through the same checks, so that customers see the covers
    // that are really requested.
    for (const told of [sent, shown].map((one) => JSON.stringify(one))) {
      expect(DAMAGE.test(told)).toBe(hasDamage);
      expect(LIABILITY.test(told)).toBe(hasLiability);
      expect(told).toMatch(ACCIDENTS); // accident covers apply to every type of cover
    }
    // The record has "No" in both geography fields, although the cover is switched on. What is
    // sent has to follow the type of cover: liability alone gives "No" and "Yes".
    expect(sent).toMatchObject({
      vehicleDetails: {
        cpaSumInsured: ownerSum,
        geographyExtension: hasDamage ? 'Yes' : 'No',
        isGeoExtension_Tp: hasLiability ? 'Yes' : 'No',
      },
    });
    expect(record).toEqual(recordWithAllCovers(cover)); // covers that don't apply stay in the record
  },
);

it.each([TWO_WHEELER_EDITION, CAR_EDITION])(
  'applies fields that the customer has cleared, even if the reply omits them',
  (edition) => {
    const record = recordWithAllCovers('Comprehensive');
    const before = { permanentAddress1: '14 Lake View Road', permanentAddress2: 'Near the temple' };
    const known = { emailId: 'arvind@example.com', GSTIN: '27ABCPM1234K1Z5' };
    Object.assign(record.proposerDetails, before, known);
    const elsewhere = structuredClone(record);
    const emptied = { permanentAddress2: '', emailId: '', GSTIN: '' };
    const moved = { permanentAddress1: '9 Hill Street', ...emptied };
    Object.assign(elsewhere.proposerDetails, moved);
    // Imitates a back end that drops empty texts. After this, a cleared field and a field that was
    // never sent look the same in the reply.
    const read = (quote: MotorRecord) => {
      const request = JSON.stringify(toMotorRequest(quote, edition));
      const withoutGaps = (_: string, value: unknown) => (value === '' ? undefined : value);
      return reopenedRecord(JSON.parse(request, withoutGaps) as object, edition);
    };
    const otherChannelRequest = { previous: read(record), current: read(elsewhere) };
    // The local record is passed as both previous and current, so nothing was changed here and the
    // changes made elsewhere have to win. That includes the three emptied fields.
    const { value: now } = mergeChanges({ previous: record, current: record }, otherChannelRequest);
    expect(now.proposerDetails).toMatchObject(moved);
  },
);

// The first nominee is a child and needs the guardian. The second is an adult, so the guardian in
// the record has to be left out under both field names.
it.each([
  ['07/06/2016', '19/11/1980'],
  ['19/11/1980', undefined],
])('for a nominee born on %s, sends a guardian born on %s', (nomineeDob, guardian) => {
  const record = recordWithAllCovers('Comprehensive');
  // The record can have an outdated guardian: replies omit the guardian after another user has named an adult.
  Object.assign(record.proposerDetails, { nomineeDob, guardianDob: '19/11/1980' });
  const { proposerDetails } = toMotorRequest(record, CAR_EDITION) as Record<string, object>;
  expect(proposerDetails).toMatchObject({ guardianDob: guardian, guardianDateOfBirth: guardian });
});

it('recognises an add-on of the previous policy by its shorter name, too', () => {
  const record = recordWithAllCovers('Comprehensive');
  // These names lack the "prev" with which "prevEngineProtector" begins in the next test.
  record.vehicleDetails.addOnsOptedInPreviousPolicy = 'DepreciationWaiver,FullInvoice';
  const waiver = getMotorCovers(TWO_WHEELER_EDITION).find(
    ({ name }) => name === 'Depreciation waiver',
  )!;
  const wasHeld = waiver.questions!.at(-1)!;
  expect(wasHeld.selection(record)).toBe('Yes');
  // Answering "No" removes just this name from the comma-separated list and leaves the other
  // add-on in place.
  wasHeld.choose(record, 'No');
  expect(record.vehicleDetails.addOnsOptedInPreviousPolicy).toBe('FullInvoice');
});

// Both editions switch the add-on itself on again. Only the answer about the previous policy
// differs: a two-wheeler loses it, a car keeps it.
it.each([
  [TWO_WHEELER_EDITION, ''],
  [CAR_EDITION, 'prevEngineProtector'],
])(
  '$vehicleNoun: keeps or clears the answer about the previous policy when an add-on is switched off and on',
  (edition, known) => {
    const record = recordWithAllCovers('Comprehensive');
    record.vehicleDetails.addOnsOptedInPreviousPolicy = 'prevEngineProtector';
    const protector = getMotorCovers(edition).find(({ name }) => name === 'Engine protector')!;
    for (const on of [false, true]) protector.setOn(record, on);
    expect(toMotorRequest(record, edition)).toMatchObject({
      vehicleDetails: { hdnEngineProtector: true, addOnsOptedInPreviousPolicy: known },
    });
  },
);

it('requires a reason if the owner is not covered, and reports a missing licence only if that is the reason', () => {
  const record = recordWithAllCovers('Comprehensive');
  const told = () => JSON.stringify(toMotorRequest(record, CAR_EDITION));
  expect(told()).toContain('"isValidDrivingLicenseAvailable":"Yes"');
  OWNER_COVER.setOn(record, false);
  expect(getOwnerCoverErrorText(record)).toContain('why the owner is not covered');
  // Each row has a reason, the flag that it sets in the request and the expected text about the
  // licence. An empty text means that the request must not mention the licence field at all.
  for (const [reason, flag, licence] of [
    ['drivLicense', 'noEffectiveDrivingLicense', '"isValidDrivingLicenseAvailable":"No"'],
    ['otherPolicy', 'cpaCoverWithInternalAgent', ''],
    ['standPAPolicy', 'standalonePAPolicy', ''],
  ]) {
    OWNER_COVER.declineReason!.choose(record, reason);
    expect(getOwnerCoverErrorText(record)).toBe('');
    expect(told()).toContain(`"${flag}":true`);
    // Cuts the field and its value out of the request. If the field is absent, the result is "",
    // which matches the rows without a licence text.
    expect(/"isValidDriving.*?":".*?"/.exec(told())?.[0] ?? '').toBe(licence);
  }
  OWNER_COVER.setOn(record, true);
  record.vehicleDetails.vehicleRegisteredInTheNameOf = 'company';
  OWNER_COVER.setOn(record, false);
  expect(getOwnerCoverErrorText(record)).toBe(''); // a company needs no reason
});

// The record's policy starts on 24/12/2026. An expiry on 24/09/2026 leaves a gap of 91 days, too
// long for the bonus, while the usual expiry on 23/12/2026 leaves none. In the last row, the
// change of owner is sent as "No" because there was no previous policy.
it.each<[string, object, string, string]>([
  ['a previous policy without claims', {}, '25', 'No'],
  ['a new owner', { vechileOwnerShipChanged: 'Yes' }, '', 'Yes'],
  ['a claim', { claimsMadeInPreviousPolicy: 'Yes' }, '', 'No'],
  ['liability cover only', { typeOfCover: 'LiabilityOnly' }, '', 'No'],
  ['91 days without cover', { previousPolicyExpiryDate: '24/09/2026' }, '', 'No'],
  [
    'no previous policy',
    { isPreviousPolicyHolder: 'false', vechileOwnerShipChanged: 'Yes' },
    '',
    'No',
  ],
])(
  'with %s, sends a no-claim bonus of "%s" and a new owner: %s',
  (_, changes, bonus, changedHands) => {
    const record = recordWithAllCovers('Comprehensive');
    const before = { ncbprevious: '25', previousPolicyExpiryDate: '23/12/2026' };
    // The row's changes come last, so that they can replace the usual expiry date.
    Object.assign(record.vehicleDetails, before, changes);
    expect(toMotorRequest(record, CAR_EDITION)).toMatchObject({
      vehicleDetails: { ncbprevious: bonus, vechileOwnerShipChanged: changedHands },
    });
    expect(record.vehicleDetails.ncbprevious).toBe('25'); // the record keeps the bonus
  },
);

// The insurer's value is 100000 in each row. Sending the same number is no choice by the customer,
// but 110000 is.
it.each([
  [TWO_WHEELER_EDITION, 100000, undefined],
  [CAR_EDITION, 100000, undefined],
  [CAR_EDITION, 110000, 110000],
])(
  "$vehicleNoun: treats the insured value as chosen only if it differs from the insurer's value",
  (edition, value, choice) => {
    const record = recordWithAllCovers('Comprehensive');
    const vehicle = { vehicleRegDate: '12/05/2022', registrationNumber: 'MH12 AB 4320' };
    Object.assign(record.vehicleDetails, vehicle, { modifiedIdv: value });
    const request = JSON.parse(JSON.stringify(toMotorRequest(record, edition)));
    delete request.vehicleDetails.idv; // some back ends omit it
    const known = reopenedRecord(request, edition);
    const { discountIdvPercent } = request.vehicleDetails;
    // The reopened quote no longer has the insurer's value, yet the next request must have the
    // same value and percentage as before.
    expect(toMotorRequest(known, edition)).toMatchObject({
      vehicleDetails: { modifiedIdv: value, discountIdvPercent },
    });
    // A different registration date gives the vehicle another age, so the insurer's old value no
    // longer applies. A value that the customer chose has to survive.
    applyQuoteEntries(known, { ...toQuoteEntries(known), regDate: '12/05/2019' }, {});
    expect(known.vehicleDetails.modifiedIdv).toBe(choice);
  },
);

// Back ends can express "no cover" as a number, a text or a boolean. The text "0" is the risky
// one, because it is truthy in JavaScript.
it.each([0, '0', false])('reads no cover from a saved quote with sums of %j', (none) => {
  const request = JSON.parse(
    JSON.stringify(toMotorRequest(recordWithAllCovers('Comprehensive'), CAR_EDITION)),
    (name, value: unknown) => {
      // The lamps stay in the list of accessories. Only this answer says that they are not
      // covered, and it has to be enough to hide them.
      if (name === 'cover_elec_acc') return 'No';
      return /^(accident|personalAccident|enhanced|tppd|paPaid)/.test(name) ? none : value;
    },
  ) as object;
  const known = reopenedRecord(request, CAR_EDITION);
  const shown = createMotorSummarySections(known, CAR_EDITION).find(
    ({ heading }) => heading === 'Cover',
  );
  // Shows that the section still lists the remaining covers. An empty section would pass the next
  // check as well.
  expect(JSON.stringify(shown)).toContain('Engine protector');
  expect(JSON.stringify(shown)).not.toMatch(/driver|passengers|Up to|Fog lamps/);
  const sent = JSON.stringify(toMotorRequest(known, CAR_EDITION));
  expect(sent).toContain('"tppdLimit":""');
  expect(sent).not.toMatch(/"(accident|personalAccident|enhanced)|Fog lamps/);
  known.vehicleDetails.accidentCoverForPaidDriver = '10000';
  // The saved term was cleared together with the sums. Choosing a sum for the driver again has to
  // bring back the term "1".
  expect(toMotorRequest(known, CAR_EDITION)).toHaveProperty('vehicleDetails.paPaidDriverTerm', '1');
});

// Without an answer about plan A, the cover is sent as not chosen, even though it is switched on.
// The answer "No" means the second plan, so the cover is sent with plan 2.
it.each([
  [undefined, { hdnFullInvoice: false }],
  ['No', { hdnFullInvoice: true, fullInvoicePlan1: 'No', fullInvoicePlan2: 'Yes' }],
] as const)(
  'sends the full invoice cover only with a plan: answer for plan A "%s"',
  (fullInvoicePlan1, sent) => {
    const record = recordWithAllCovers('Comprehensive');
    Object.assign(record.vehicleDetails, { fullInvoicePlan1 });
    expect(toMotorRequest(record, CAR_EDITION)).toMatchObject({ vehicleDetails: sent });
  },
);

it("keeps a sum and a value that don't apply at the moment, but sends neither", () => {
  const record = recordWithAllCovers('LiabilityOnly');
  const sent = () => toMotorRequest(record, CAR_EDITION);
  OWNER_COVER.setOn(record, false);
  // Switching the cover off empties the sum in the request only. The record keeps 2000000, which
  // returns when the cover is switched on again.
  expect(sent()).toHaveProperty('vehicleDetails.cpaSumInsured', '');
  OWNER_COVER.setOn(record, true);
  expect(sent()).toHaveProperty('vehicleDetails.cpaSumInsured', '2000000');

  // Checks the request and the summary in one text. The same value is 110000 in the first and
  // 1,10,000, with Indian digit grouping, in the second.
  const told = () => JSON.stringify([sent(), createMotorSummarySections(record, CAR_EDITION)]);
  expect(told()).not.toMatch(/110000|1,10,000/);
  // The value was hidden only because liability cover has no insured value. With damage cover, the
  // kept 110000 has to appear in both places again.
  Object.assign(record.vehicleDetails, { typeOfCover: 'Bundled' });
  record.isNewUser = 'Yes'; // in another channel, the value of a new vehicle can be chosen
  expect(told()).toMatch(/110000.*1,10,000/);
});
