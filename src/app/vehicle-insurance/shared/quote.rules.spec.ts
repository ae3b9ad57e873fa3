/*
 * Checks how the entries of the first form change a saved motor record. A typical test builds a
 * priced record, reads its entries back with toQuoteEntries, overrides a few of them and passes
 * them to applyQuoteEntries together with the look-up results. Entries that aren't overridden
 * therefore count as unchanged, and the test shows the effect of its own change. applyQuoteEntries
 * modifies the record in place, so where a test makes several calls, their order matters.
 */
import { getOwnerCoverDeclineReason, setOwnerAccidentCover } from './covers';
import { ModelFacts } from './motor-look-ups';
import { MotorRecord, newMotorRecord } from './motor.model';
import { getPolicyTermInYears, isCoverTypeFixed } from './motor.rules';
import {
  applyQuoteEntries,
  completeModelFacts,
  OWNER_TYPES,
  QuoteEntries,
  toQuoteEntries,
} from './quote.rules';

const PLACE = { city: 'Pune', state: 'Maharashtra' };
const MODEL = {
  modelCode: 'M1',
  modelName: 'Trail',
  engineCC: '349',
  seatingCapacity: '2',
  typeOfBody: 'Motorcycle',
  classOfVehicle: 'Private',
};
/**
 * Another code is enough to make this another model, because applyQuoteEntries compares nothing
 * but the model codes.
 */
const OTHER_MODEL = { ...MODEL, modelCode: 'M2' };

/** A record for which another value was chosen on the price screen, and no cover for the owner. */
function createPricedRecord(): MotorRecord {
  const record = newMotorRecord();
  // The insured value of 110000 counts as chosen because it differs from the insurer's own 100000.
  // If the two were equal, the next submission would clear it.
  Object.assign(record.vehicleDetails, {
    typeOfCover: 'Comprehensive',
    policyStartDate: '24/12/2026 00:00:00',
    vehicleRegDate: '12/05/2022',
    registrationNumber: 'MH12 AB 4320',
    rtoName: 'MH12-PUNE',
    registrationState: PLACE.state,
    vehicleModelCode: MODEL.modelCode,
    cpaCoverisRequired: 'No',
    idv: 100000,
    modifiedIdv: 110000,
    hdnEngineProtector: true,
    addlDiscount: -0.05,
  });
  record.price = { VEHICLE_AGE: 4 };
  record.finalDiscount = '-40';
  record.cpaWaiwerReason = 'otherPolicy';
  record.existingTPPolicyDetails.tpPolicyNumber = 'TP1';
  return record;
}

// The last row changes both the model code and the number, so the record gets new vehicle details
// and a new liability policy. In the other rows at most one of them differs, and 110000 stays. The
// reason "otherPolicy" reads back as the licence answer "Yes", so it survives until "No" is
// entered or the vehicle is replaced.
it.each<[string, Partial<QuoteEntries>, number | undefined, string, typeof MODEL]>([
  ['no change', {}, 110000, 'otherPolicy', MODEL],
  ['another registration date', { regDate: '12/05/2020' }, 110000, 'otherPolicy', MODEL],
  ['another start', { start: '25/12/2026' }, 110000, 'otherPolicy', MODEL],
  ['no licence', { licence: 'No' }, 110000, 'drivLicense', MODEL],
  ['another number', { number: 'MH12 AB 4326' }, 110000, 'otherPolicy', MODEL],
  ['another model', {}, 110000, 'otherPolicy', OTHER_MODEL],
  ['damage only', { cover: 'StandAlone' }, 110000, 'otherPolicy', MODEL],
  ['liability only', { cover: 'LiabilityOnly' }, 110000, 'otherPolicy', MODEL],
  ['another model and number', { number: 'MH12 AB 4326' }, undefined, '', OTHER_MODEL],
])('after %s, keeps the chosen value %s', (_, changes, value, reason, model) => {
  const record = createPricedRecord();
  applyQuoteEntries(record, { ...toQuoteEntries(record), ...changes }, { place: PLACE, model });
  expect(record.vehicleDetails.modifiedIdv).toBe(value);
  expect(record.cpaWaiwerReason).toBe(reason);
  // An undefined value marks the row with another vehicle, whose liability policy has to be empty
  // again.
  expect(record.existingTPPolicyDetails.tpPolicyNumber).toBe(value ? 'TP1' : '');
});

// Another start date leaves the term of 2 years alone. Another age or type of cover clears
// POLICY_TERM, and the term then follows from the new entries: 1 year for damage only, 5 years for
// a new vehicle with liability only.
it.each<[Partial<QuoteEntries>, number]>([
  [{ start: '25/12/2026' }, 2],
  [{ cover: 'StandAlone' }, 1],
  [{ age: 'New', cover: 'LiabilityOnly' }, 5],
])('after a change to %o, a two-year term becomes %i years', (changes, years) => {
  const record = createPricedRecord();
  record.price.POLICY_TERM = 2;
  applyQuoteEntries(
    record,
    { ...toQuoteEntries(record), ...changes },
    { place: PLACE, model: MODEL },
  );
  expect(getPolicyTermInYears(record)).toBe(years);
});

// The insured values of the two ages are swapped through atOtherAge. The first call stores 110000
// there and leaves no value for the new vehicle, and the second call puts 110000 back.
it('keeps the chosen value of a registered vehicle while a new one is selected', () => {
  const record = createPricedRecord();
  const call = (age: string, cover: string) => {
    applyQuoteEntries(
      record,
      { ...toQuoteEntries(record), age, cover },
      { place: PLACE, model: MODEL },
    );
    return record.vehicleDetails.modifiedIdv;
  };
  expect(call('New', 'Bundled')).toBeUndefined();
  // Model and number are the same as before, so this isn't another vehicle, and the details
  // outside the swap stay.
  expect(record).toMatchObject({
    cpaWaiwerReason: 'otherPolicy',
    existingTPPolicyDetails: { tpPolicyNumber: 'TP1' },
  });
  expect(call('Registered', 'Comprehensive')).toBe(110000);
});

it('keeps the value of a new vehicle from another channel, but not for another model', () => {
  const record = { ...createPricedRecord(), isNewUser: 'Yes' as const };
  record.vehicleDetails.typeOfCover = 'Bundled';
  // Both calls change the same record, so the saved model has to come first. The first call also
  // removes the registration number, so the second one sees no other number. The value is then
  // cleared by the rule for new vehicles, not by replacing the vehicle details.
  const values = [MODEL, OTHER_MODEL].map((model) => {
    applyQuoteEntries(record, toQuoteEntries(record), { place: PLACE, model });
    return record.vehicleDetails.modifiedIdv;
  });
  expect(values).toEqual([110000, undefined]);
});

// The fuel type decides which source is used: without it, the saved details replace the whole
// reply, including a notice. The luxury flag is completed separately and only if it is undefined,
// so a loaded "false" wins over the saved "true".
it.each<[string, ModelFacts | undefined, ModelFacts]>([
  ['nothing', undefined, { fuelType: 'Petrol', luxuryVehicle: true }],
  [
    'only a notice',
    { insurerMessage: 'Discontinued' },
    { fuelType: 'Petrol', luxuryVehicle: true },
  ],
  ['only the fuel type', { fuelType: 'Diesel' }, { fuelType: 'Diesel', luxuryVehicle: true }],
  ['all details', { fuelType: 'Diesel', luxuryVehicle: false }, { luxuryVehicle: false }],
])('keeps the saved details of a model if the reply has %s', (_, found, facts) => {
  const vehicle = {
    ...createPricedRecord().vehicleDetails,
    fuelType: 'Petrol',
    luxuryVehicle: true,
  };
  expect(completeModelFacts(vehicle, found)).toMatchObject(facts);
});

it('fixes the type of cover after the price screen, even if the first form is submitted again', () => {
  const record = { ...createPricedRecord(), quoteId: 'Q1', isFinal: false };
  expect(isCoverTypeFixed(record)).toBe(false);
  record.isFinal = true;
  expect(isCoverTypeFixed(record)).toBe(true);
  // Submitting the form resets isFinal but first remembers it in wasFinal, so the type of cover
  // stays fixed.
  applyQuoteEntries(record, toQuoteEntries(record), { place: PLACE, model: MODEL });
  expect([record.isFinal, isCoverTypeFixed(record)]).toEqual([false, true]);
});

it("after a corrected model, keeps the covers, but neither the discount nor the insurer's own value", () => {
  const record = createPricedRecord();
  // Makes the insured value equal to the insurer's own, 100000. It is then cleared as outdated,
  // whereas a chosen value would survive the corrected model of a registered vehicle.
  record.vehicleDetails.modifiedIdv = record.vehicleDetails.idv;
  applyQuoteEntries(record, toQuoteEntries(record), { place: PLACE, model: OTHER_MODEL });
  expect(record).toMatchObject({
    finalDiscount: '',
    vehicleDetails: { hdnEngineProtector: true, addlDiscount: undefined, modifiedIdv: undefined },
  });
});

// A new vehicle has no number to compare, so another model alone clears the engine, chassis and
// PUC numbers. The details of a cancelled policy are exempt, because there the vehicle is known to
// be the same.
it.each([
  ['another model', OTHER_MODEL, false, undefined],
  ['another model with the details of a cancelled policy', OTHER_MODEL, true, 'EN1'],
  ['the same model', MODEL, false, 'EN1'],
])(
  'after %s for a new vehicle, keeps its numbers only if it is the same vehicle',
  (_, model, isCarriedOver, number) => {
    const record = createPricedRecord();
    Object.assign(record, { isNewUser: 'Yes', isCarriedOver });
    const papers = { engineNumber: 'EN1', chassisNumber: 'CH1', PUCnumber: 'P1' };
    // Without a registration number, the comparison of numbers finds no difference, so the vehicle
    // details aren't replaced as a whole and the engine protector stays.
    Object.assign(record.vehicleDetails, { registrationNumber: undefined, ...papers });
    const typed = { ...toQuoteEntries(record), cover: 'Bundled' };
    applyQuoteEntries(record, typed, { place: PLACE, model });
    expect(record.vehicleDetails).toMatchObject({ engineNumber: number, hdnEngineProtector: true });
    expect(record.vehicleDetails.PUCnumber).toBe(number && 'P1');
  },
);

it("clears the product name and the term of the owner's cover when a registered vehicle becomes a new one", () => {
  const record = createPricedRecord();
  const told = { productName: 'RollOverTwoWheeler', cpaPolicyTerm: 1 };
  Object.assign(record.vehicleDetails, told);
  const place = { place: PLACE, model: MODEL };
  // Submits the same age first, to show that the change of age clears the two fields and not the
  // submission itself.
  applyQuoteEntries(record, toQuoteEntries(record), place);
  expect(record.vehicleDetails).toMatchObject(told);
  applyQuoteEntries(record, { ...toQuoteEntries(record), age: 'New' }, place);
  expect(record.vehicleDetails).not.toMatchObject(told);
});

it("replaces an occupation from another channel, because the price doesn't depend on it", () => {
  const record = createPricedRecord();
  record.proposerDetails.occupation = 'SELF EMPLOYED';
  applyQuoteEntries(record, toQuoteEntries(record), { place: PLACE, model: MODEL });
  expect(record.proposerDetails.occupation).toBe('Others');
});

// For a new vehicle the record itself says "false" about a previous policy. toQuoteEntries ignores
// that and returns "Yes", so the answer and the bonus of 25 are still there when the user switches
// back.
it('keeps the previous policy while a new vehicle is selected', () => {
  const record = createPricedRecord();
  Object.assign(record.vehicleDetails, { isPreviousPolicyHolder: 'true', ncbprevious: '25' });
  const newVehicleEntries = { ...toQuoteEntries(record), age: 'New', cover: 'Bundled' };
  applyQuoteEntries(record, newVehicleEntries, { place: PLACE, model: MODEL });
  expect(toQuoteEntries(record)).toMatchObject({ hadPolicy: 'Yes', bonus: '25' });
});

// The waiver has three states: undefined reads back as no answer, true as "Yes" and false as "No".
// The last step changes the record directly, so the entry has to come from hdnDepreciation.
it('shows the current answer about the depreciation waiver instead of the first one', () => {
  const record = createPricedRecord();
  const found = { place: PLACE, model: MODEL };
  applyQuoteEntries(record, { ...toQuoteEntries(record), cover: 'LiabilityOnly' }, found);
  expect(toQuoteEntries(record).waiver).toBe(''); // not asked yet
  applyQuoteEntries(
    record,
    { ...toQuoteEntries(record), cover: 'Comprehensive', waiver: 'Yes' },
    found,
  );
  expect(record.vehicleDetails.hdnDepreciation).toBe(true);
  record.vehicleDetails.hdnDepreciation = false;
  expect(toQuoteEntries(record).waiver).toBe('No');
});

it('starts a policy for today at the time of its new price request', () => {
  // Months count from 0, so this is 24 December 2026 at 15:00, the same day as the saved start.
  // The saved time of 09:30 has to give way to the current one.
  vi.useFakeTimers({ now: new Date(2026, 11, 24, 15) });
  const record = createPricedRecord();
  record.vehicleDetails.policyStartDate = '24/12/2026 09:30:00';
  applyQuoteEntries(record, toQuoteEntries(record), { place: PLACE, model: MODEL });
  expect(record.vehicleDetails.policyStartDate).toBe('24/12/2026 15:00:00');
  vi.useRealTimers();
});

it('covers the owner after a corrected answer about the licence, and asks again for another vehicle', () => {
  const record = createPricedRecord();
  // This reason reads back as the licence answer "No", so entering "Yes" is a change and switches
  // the cover on.
  record.cpaWaiwerReason = 'drivLicense';
  const found = { place: PLACE, model: MODEL };
  applyQuoteEntries(record, { ...toQuoteEntries(record), licence: 'Yes' }, found);
  expect(record.vehicleDetails.cpaCoverisRequired).toBe('Yes');
  // With damage-only cover, applyQuoteEntries doesn't pass the empty answer on as a refusal.
  // Nothing about the licence is recorded for the new vehicle, so the question is open again.
  const another = { number: 'MH12 AB 4326', cover: 'StandAlone', licence: '' };
  applyQuoteEntries(
    record,
    { ...toQuoteEntries(record), ...another },
    { place: PLACE, model: OTHER_MODEL },
  );
  expect(toQuoteEntries(record).licence).toBe('');
});

it("switches the owner's cover off while damage-only cover is selected", () => {
  const record = createPricedRecord();
  const found = { place: PLACE, model: MODEL };
  const enter = (changes: Partial<QuoteEntries>) => {
    applyQuoteEntries(record, { ...toQuoteEntries(record), ...changes }, found);
    return record.vehicleDetails.cpaCoverisRequired;
  };
  setOwnerAccidentCover(record, true);
  // The cover is switched off but marked as waiting in ownerCoverWaits. That mark makes the next
  // call switch it on again, although the licence answer is the same.
  expect(enter({ cover: 'StandAlone' })).toBe('No');
  expect(enter({ cover: 'Comprehensive' })).toBe('Yes');
  enter({ cover: 'StandAlone' });
  setOwnerAccidentCover(record, true); // the cover can also be chosen with damage-only cover
  // The cover was already damage-only before this call, so the newer choice stays. A company as
  // the owner overrides it in the next step.
  expect(enter({ birthDate: '14/03/1979' })).toBe('Yes');
  expect(enter({ owner: OWNER_TYPES[1] })).toBe('No');
});

it("clears a company's personal details and the accident cover for the owner", () => {
  const record = createPricedRecord();
  const found = { place: PLACE, model: MODEL };
  Object.assign(record.proposerDetails, { aadharNumber: '234567890124', nomineeAge: '41' });
  // The licence answer "Yes" is entered on purpose: for a company it is treated as "No", and it
  // doesn't read back afterwards.
  applyQuoteEntries(
    record,
    { ...toQuoteEntries(record), owner: OWNER_TYPES[1], licence: 'Yes' },
    found,
  );
  expect(record.proposerDetails).toMatchObject({ aadharNumber: undefined, nomineeAge: undefined });
  expect(record.vehicleDetails.cpaCoverisRequired).toBe('No');
  expect(getOwnerCoverDeclineReason(record)).toBe('');
  expect(toQuoteEntries(record).licence).toBe('');
});

// MH01 and MH12 belong to the same state, so the PIN code and the saved spelling in capitals stay,
// although the look-up returns "Maharashtra". TN01 is in another state, so the PIN code is cleared
// and the state comes from the look-up.
it.each([
  ['MH01-MUMBAI', 'Mumbai', '411038', 'MAHARASHTRA'],
  ['TN01-CHENNAI', 'Chennai', undefined, 'Tamil Nadu'],
])(
  '%s: keeps the PIN code only within the same state, however the state is spelled',
  (rto, city, pin, state) => {
    const record = createPricedRecord();
    record.vehicleDetails.registrationState = 'MAHARASHTRA';
    record.proposerDetails.ResidencePinCode = '411038';
    const place = { city, state: pin ? PLACE.state : state };
    applyQuoteEntries(record, { ...toQuoteEntries(record), rto }, { place, model: MODEL });
    expect(record.proposerDetails.ResidencePinCode).toBe(pin);
    expect(record.vehicleDetails.registrationState).toBe(state);
  },
);

it('writes the code in a number plate as it is listed, without treating the vehicle as another one', () => {
  const record = createPricedRecord();
  const known = { serviceProvider: 'Axion service', registrationNumber: 'DL01 CAB 1234' };
  Object.assign(record.vehicleDetails, known);
  // Both numbers are brought into the listed form before they are compared, so "DL1CAB1234" equals
  // the saved "DL01 CAB 1234". Otherwise the inspection report would be treated as outdated.
  const typed = { ...toQuoteEntries(record), number: 'DL1CAB1234', rto: 'DL01-DELHI' };
  applyQuoteEntries(record, typed, { place: PLACE, model: MODEL });
  expect(record.vehicleDetails).toMatchObject(known);
});
