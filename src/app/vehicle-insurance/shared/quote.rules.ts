import { YesNo } from '../../common/common.model';
import { coverOwner } from './covers';
import { Model, ModelFacts, Place } from './motor-look-ups';
import { CoverType, MotorRecord, newVehicle } from './motor.model';
import { dayOf, plateOf, startToSend } from './motor.rules';

/** What the first form asks. */
export interface QuoteEntries {
  /** Whether to begin with what is known from a cancelled policy */
  carriesOver: string;
  age: string;
  cover: string;
  start: string;
  regDate: string;
  number: string;
  rto: string;
  make: string;
  model: string;
  usage: string;
  hadPolicy: string;
  expiry: string;
  claims: string;
  bonus: string;
  owner: string;
  birthDate: string;
  occupation: string;
  licence: string;
  waiver: string;
}

/** What the back ends know about the entries. */
export interface FoundVehicle {
  place?: Place;
  model?: Model;
  facts?: ModelFacts;
}

export const AGES = ['New', 'Registered'];
export const OWNERS = ['A person', 'A company'];

/** By the age of the vehicle */
export const COVERS: Readonly<
  Record<string, readonly { value: CoverType; label: string; note: string }[]>
> = {
  New: [
    { value: 'Bundled', label: 'Damage and liability', note: 'The first year' },
    { value: 'LiabilityOnly', label: 'Liability only', note: '5 years, as the law asks' },
  ],
  Registered: [
    { value: 'Comprehensive', label: 'Damage and liability', note: '1 year' },
    {
      value: 'StandAlone',
      label: 'Damage only',
      note: '1 year, beside a liability policy that goes on',
    },
    { value: 'LiabilityOnly', label: 'Liability only', note: '1 year, as the law asks' },
  ],
};

/** Models can have the same name. */
export function nameOfModel({ modelCode, modelName }: Pick<Model, 'modelCode' | 'modelName'>) {
  return `${modelName} (${modelCode})`;
}

export function quoteEntries(record: MotorRecord): QuoteEntries {
  const { isNewUser, proposerDetails, quoteId, showhdnDepreciation, vehicleDetails: car } = record;
  const isKnown = !!car.vehicleModelCode;
  const { modelName = '', vehicleModelCode: modelCode = '' } = car;
  const answered = (yes: boolean) => (isKnown ? (yes ? 'Yes' : 'No') : '');
  return {
    carriesOver: record.isCarriedOver ? 'Yes' : '',
    age: isKnown || quoteId ? AGES[isNewUser === 'Yes' ? 0 : 1] : 'Registered',
    cover: car.typeOfCover,
    start: dayOf(car.policyStartDate),
    regDate: car.vehicleRegDate ?? '',
    number: car.registrationNumber ?? '',
    rto: car.rtoName ?? '',
    make: car.vehicleManufacturerName ?? '',
    model: isKnown ? nameOfModel({ modelCode, modelName }) : '',
    usage: car.typeOfUsage ?? '',
    hadPolicy: isKnown ? answered(car.isPreviousPolicyHolder === 'true') : 'Yes',
    expiry: car.previousPolicyExpiryDate ?? '',
    claims: car.claimsMadeInPreviousPolicy ?? 'No',
    bonus: car.ncbprevious ?? '',
    owner: OWNERS[car.vehicleRegisteredInTheNameOf === 'company' ? 1 : 0],
    birthDate: proposerDetails.dateOfBirth ?? '',
    occupation: record.occupation,
    licence: answered(car.cpaCoverisRequired === 'Yes' || record.cpaWaiwerReason !== 'drivLicense'),
    waiver: answered(showhdnDepreciation),
  };
}

/** With another vehicle or cover nothing of the old one is left. */
export function enterQuote(record: MotorRecord, typed: QuoteEntries, found: FoundVehicle): void {
  const { facts, model, place } = found;
  const before = record.vehicleDetails;
  const isOther =
    before.vehicleModelCode !== model?.modelCode ||
    before.typeOfCover !== typed.cover ||
    (record.isCarriedOver && typed.carriesOver !== 'Yes');
  if (isOther) {
    record.vehicleDetails = newVehicle();
    record.isCarriedOver = false;
    record.finalDiscount = '';
  }
  const { vehicleDetails: vehicle, proposerDetails } = record;
  const isNew = typed.age === 'New';
  const isCompany = typed.owner === OWNERS[1];
  record.isNewUser = isNew ? 'Yes' : 'No';
  record.occupation = typed.occupation;
  Object.assign(vehicle, {
    typeOfCover: typed.cover,
    policyStartDate: startToSend(typed.start, before.policyStartDate, new Date()),
    vehicleRegDate: isNew ? typed.start : typed.regDate,
    registrationNumber: isNew ? undefined : plateOf(typed.number),
    rtoName: typed.rto,
    carRegisteredCity: place?.city,
    registrationState: place?.state,
    vehicleManufacturerName: typed.make,
    vehicleModelCode: model?.modelCode,
    modelName: model?.modelName,
    // What the insurer knows of this very vehicle counts more than what is known of its model.
    ...(!record.isCarriedOver && {
      engineCapacityAmount: model?.engineCC,
      typeOfBody: model?.typeOfBody,
      fuelType: facts?.fuelType,
      seatingCapacity: facts?.seatingCapacity,
    }),
    vehicleClass: facts?.vehicleClass,
    luxuryVehicle: !!facts?.luxuryVehicle,
    typeOfUsage: typed.usage || (facts?.usages[0] ?? ''),
    isPreviousPolicyHolder: !isNew && typed.hadPolicy === 'Yes' ? 'true' : 'false',
    previousPolicyExpiryDate: typed.expiry,
    claimsMadeInPreviousPolicy: typed.claims as YesNo,
    ncbprevious: typed.bonus,
    vehicleRegisteredInTheNameOf: isCompany ? 'company' : 'Individual',
    companyNameForCar: isCompany ? before.companyNameForCar : undefined,
  });
  proposerDetails.dateOfBirth = isCompany ? undefined : typed.birthDate;
  // Whoever has chosen otherwise with the price in view keeps that.
  const wasAsked = !isOther && before.cpaCoverisRequired;
  if (!wasAsked || typed.licence === 'No') coverOwner(record, typed.licence === 'Yes');
  const wantsWaiver = typed.waiver === 'Yes';
  if (isOther || wantsWaiver !== record.showhdnDepreciation) vehicle.hdnDepreciation = wantsWaiver;
  record.showhdnDepreciation = wantsWaiver;
  record.isFinal = false;
  record.chosenStart = undefined;
}
