import { noOwnerCoverReason, setOwnerCover } from './covers';
import { ModelFacts } from './motor-look-ups';
import { MotorRecord, newMotorRecord } from './motor.model';
import { isCoverTypeFixed, policyTermInYears } from './motor.rules';
import {
  applyQuote,
  OWNER_TYPES,
  QuoteEntries,
  quoteEntries,
  withSavedModelFacts,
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
const OTHER_MODEL = { ...MODEL, modelCode: 'M2' };

/** With the price in view, another value was chosen and the owner not covered. */
function priced(): MotorRecord {
  const record = newMotorRecord();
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

it.each<[string, Partial<QuoteEntries>, number | undefined, string, typeof MODEL]>([
  ['the same', {}, 110000, 'otherPolicy', MODEL],
  ['another registration date', { regDate: '12/05/2020' }, 110000, 'otherPolicy', MODEL],
  ['another start', { start: '25/12/2026' }, 110000, 'otherPolicy', MODEL],
  ['no licence', { licence: 'No' }, 110000, 'drivLicense', MODEL],
  ['another number', { number: 'MH12 AB 4326' }, 110000, 'otherPolicy', MODEL],
  ['another model', {}, 110000, 'otherPolicy', OTHER_MODEL],
  ['damage only', { cover: 'StandAlone' }, 110000, 'otherPolicy', MODEL],
  ['liability only', { cover: 'LiabilityOnly' }, 110000, 'otherPolicy', MODEL],
  ['another model and number', { number: 'MH12 AB 4326' }, undefined, '', OTHER_MODEL],
])('after %s, a value of %s is left', (_, changes, value, reason, model) => {
  const record = priced();
  applyQuote(record, { ...quoteEntries(record), ...changes }, { place: PLACE, model });
  expect(record.vehicleDetails.modifiedIdv).toBe(value);
  expect(record.cpaWaiwerReason).toBe(reason);
  expect(record.existingTPPolicyDetails.tpPolicyNumber).toBe(value ? 'TP1' : '');
});

it.each<[Partial<QuoteEntries>, number]>([
  [{ start: '25/12/2026' }, 2],
  [{ cover: 'StandAlone' }, 1],
  [{ age: 'New', cover: 'LiabilityOnly' }, 5],
])('after a change to %o, a policy for two years is for %i', (changes, years) => {
  const record = priced();
  record.price.POLICY_TERM = 2;
  applyQuote(record, { ...quoteEntries(record), ...changes }, { place: PLACE, model: MODEL });
  expect(policyTermInYears(record)).toBe(years);
});

it('keeps the chosen value of a registered vehicle while somebody looks at a new one', () => {
  const record = priced();
  const call = (age: string, cover: string) => {
    applyQuote(record, { ...quoteEntries(record), age, cover }, { place: PLACE, model: MODEL });
    return record.vehicleDetails.modifiedIdv;
  };
  expect(call('New', 'Bundled')).toBeUndefined();
  expect(record).toMatchObject({
    cpaWaiwerReason: 'otherPolicy',
    existingTPPolicyDetails: { tpPolicyNumber: 'TP1' },
  });
  expect(call('Registered', 'Comprehensive')).toBe(110000);
});

it('keeps the value of a new vehicle that was chosen elsewhere, but not for another model', () => {
  const record = { ...priced(), isNewUser: 'Yes' as const };
  record.vehicleDetails.typeOfCover = 'Bundled';
  const values = [MODEL, OTHER_MODEL].map((model) => {
    applyQuote(record, quoteEntries(record), { place: PLACE, model });
    return record.vehicleDetails.modifiedIdv;
  });
  expect(values).toEqual([110000, undefined]);
});

it.each<[string, ModelFacts | undefined, ModelFacts]>([
  ['nothing', undefined, { fuelType: 'Petrol', luxuryVehicle: true }],
  ['only a notice', { notice: 'Discontinued' }, { fuelType: 'Petrol', luxuryVehicle: true }],
  ['the fuel alone', { fuelType: 'Diesel' }, { fuelType: 'Diesel', luxuryVehicle: true }],
  ['all', { fuelType: 'Diesel', luxuryVehicle: false }, { luxuryVehicle: false }],
])('keeps what is known of a model of which the insurer tells %s', (_, found, facts) => {
  const vehicle = { ...priced().vehicleDetails, fuelType: 'Petrol', luxuryVehicle: true };
  expect(withSavedModelFacts(vehicle, found)).toMatchObject(facts);
});

it('fixes the kind of cover once the quote has gone on from its prices, also for another look at them', () => {
  const record = { ...priced(), quoteId: 'Q1', isFinal: false };
  expect(isCoverTypeFixed(record)).toBe(false);
  record.isFinal = true;
  expect(isCoverTypeFixed(record)).toBe(true);
  applyQuote(record, quoteEntries(record), { place: PLACE, model: MODEL });
  expect([record.isFinal, isCoverTypeFixed(record)]).toEqual([false, true]);
});

it('leaves the covers when only the model is corrected, but not the discount, nor a value that nobody chose', () => {
  const record = priced();
  record.vehicleDetails.modifiedIdv = record.vehicleDetails.idv;
  applyQuote(record, quoteEntries(record), { place: PLACE, model: OTHER_MODEL });
  expect(record).toMatchObject({
    finalDiscount: '',
    vehicleDetails: { hdnEngineProtector: true, addlDiscount: undefined, modifiedIdv: undefined },
  });
});

it.each([
  ['another model', OTHER_MODEL, false, undefined],
  ['another model that was carried over', OTHER_MODEL, true, 'EN1'],
  ['the same model', MODEL, false, 'EN1'],
])('a new vehicle of %s has no plate to tell it apart', (_, model, isCarriedOver, number) => {
  const record = priced();
  Object.assign(record, { isNewUser: 'Yes', isCarriedOver });
  const papers = { engineNumber: 'EN1', chassisNumber: 'CH1', PUCnumber: 'P1' };
  Object.assign(record.vehicleDetails, { registrationNumber: undefined, ...papers });
  const typed = { ...quoteEntries(record), cover: 'Bundled' };
  applyQuote(record, typed, { place: PLACE, model });
  expect(record.vehicleDetails).toMatchObject({ engineNumber: number, hdnEngineProtector: true });
  expect(record.vehicleDetails.PUCnumber).toBe(number && 'P1');
});

it('names a vehicle anew, and asks for the usual years, once it is a new one', () => {
  const record = priced();
  const told = { productName: 'RollOverTwoWheeler', cpaPolicyTerm: 1 };
  Object.assign(record.vehicleDetails, told);
  const place = { place: PLACE, model: MODEL };
  applyQuote(record, quoteEntries(record), place);
  expect(record.vehicleDetails).toMatchObject(told);
  applyQuote(record, { ...quoteEntries(record), age: 'New' }, place);
  expect(record.vehicleDetails).not.toMatchObject(told);
});

it('asks for a price for whatever occupation, also where another channel has told one', () => {
  const record = priced();
  record.proposerDetails.occupation = 'SELF EMPLOYED';
  applyQuote(record, quoteEntries(record), { place: PLACE, model: MODEL });
  expect(record.proposerDetails.occupation).toBe('Others');
});

it('still knows of the last policy when somebody has only looked at a new vehicle', () => {
  const record = priced();
  Object.assign(record.vehicleDetails, { isPreviousPolicyHolder: 'true', ncbprevious: '25' });
  const seen = { ...quoteEntries(record), age: 'New', cover: 'Bundled' };
  applyQuote(record, seen, { place: PLACE, model: MODEL });
  expect(quoteEntries(record)).toMatchObject({ hadPolicy: 'Yes', bonus: '25' });
});

it('knows whether new parts are paid in full now, not only what was wanted at first', () => {
  const record = priced();
  const found = { place: PLACE, model: MODEL };
  applyQuote(record, { ...quoteEntries(record), cover: 'LiabilityOnly' }, found);
  expect(quoteEntries(record).waiver).toBe(''); // not asked yet
  applyQuote(record, { ...quoteEntries(record), cover: 'Comprehensive', waiver: 'Yes' }, found);
  expect(record.vehicleDetails.hdnDepreciation).toBe(true);
  record.vehicleDetails.hdnDepreciation = false;
  expect(quoteEntries(record).waiver).toBe('No');
});

it('begins a policy of today when its new price is asked for', () => {
  vi.useFakeTimers({ now: new Date(2026, 11, 24, 15) });
  const record = priced();
  record.vehicleDetails.policyStartDate = '24/12/2026 09:30:00';
  applyQuote(record, quoteEntries(record), { place: PLACE, model: MODEL });
  expect(record.vehicleDetails.policyStartDate).toBe('24/12/2026 15:00:00');
  vi.useRealTimers();
});

it('hears of a licence that was denied before, and asks for it where it was not asked yet', () => {
  const record = priced();
  record.cpaWaiwerReason = 'drivLicense';
  const found = { place: PLACE, model: MODEL };
  applyQuote(record, { ...quoteEntries(record), licence: 'Yes' }, found);
  expect(record.vehicleDetails.cpaCoverisRequired).toBe('Yes');
  const another = { number: 'MH12 AB 4326', cover: 'StandAlone', licence: '' };
  applyQuote(record, { ...quoteEntries(record), ...another }, { place: PLACE, model: OTHER_MODEL });
  expect(quoteEntries(record).licence).toBe('');
});

it('leaves the cover of the owner behind while somebody looks at damage alone', () => {
  const record = priced();
  const found = { place: PLACE, model: MODEL };
  const enter = (changes: Partial<QuoteEntries>) => {
    applyQuote(record, { ...quoteEntries(record), ...changes }, found);
    return record.vehicleDetails.cpaCoverisRequired;
  };
  setOwnerCover(record, true);
  expect(enter({ cover: 'StandAlone' })).toBe('No');
  expect(enter({ cover: 'Comprehensive' })).toBe('Yes');
  enter({ cover: 'StandAlone' });
  setOwnerCover(record, true); // here, too
  expect(enter({ birthDate: '14/03/1979' })).toBe('Yes');
  expect(enter({ owner: OWNER_TYPES[1] })).toBe('No');
});

it('takes a company to have neither licence nor identity number, whatever was known before, and asks a person for one', () => {
  const record = priced();
  const found = { place: PLACE, model: MODEL };
  Object.assign(record.proposerDetails, { aadharNumber: '234567890124', nomineeAge: '41' });
  applyQuote(record, { ...quoteEntries(record), owner: OWNER_TYPES[1], licence: 'Yes' }, found);
  expect(record.proposerDetails).toMatchObject({ aadharNumber: undefined, nomineeAge: undefined });
  expect(record.vehicleDetails.cpaCoverisRequired).toBe('No');
  expect(noOwnerCoverReason(record)).toBe('');
  expect(quoteEntries(record).licence).toBe('');
});

it.each([
  ['MH01-MUMBAI', 'Mumbai', '411038', 'MAHARASHTRA'],
  ['TN01-CHENNAI', 'Chennai', undefined, 'Tamil Nadu'],
])('%s: keeps the PIN code in the same state, however that is spelt', (rto, city, pin, state) => {
  const record = priced();
  record.vehicleDetails.registrationState = 'MAHARASHTRA';
  record.proposerDetails.ResidencePinCode = '411038';
  const place = { city, state: pin ? PLACE.state : state };
  applyQuote(record, { ...quoteEntries(record), rto }, { place, model: MODEL });
  expect(record.proposerDetails.ResidencePinCode).toBe(pin);
  expect(record.vehicleDetails.registrationState).toBe(state);
});

it('has the number begin as the list writes its office, which makes it no other one', () => {
  const record = priced();
  const known = { serviceProvider: 'Axion service', registrationNumber: 'DL01 CAB 1234' };
  Object.assign(record.vehicleDetails, known);
  const typed = { ...quoteEntries(record), number: 'DL1CAB1234', rto: 'DL01-DELHI' };
  applyQuote(record, typed, { place: PLACE, model: MODEL });
  expect(record.vehicleDetails).toMatchObject(known);
});
