import { assignTo } from '../../common/assign-to';
import { YesNo } from '../../common/common.model';
import { PickOption } from '../../common/fields/pick.component';
import { coverOwner, hasOwnerCover, ownedByPerson } from './covers';
import { NO_REPORT } from './inspection.rules';
import { MotorEdition } from './motor-edition';
import { Model, ModelFacts, Place } from './motor-look-ups';
import {
  CoverType,
  MotorRecord,
  newOtherPolicy,
  newVehicle,
  Proposer,
  Vehicle,
} from './motor.model';
import { dayOf, isSameState, numberToSend, startToSend } from './motor.rules';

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
  changedHands: string;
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
  usages?: readonly string[];
}

export const AGES = ['New', 'Registered'];
export const OWNERS = ['A person', 'A company'];

const COVER_NAMES: Readonly<Record<CoverType, string>> = {
  Bundled: 'Damage and liability',
  Comprehensive: 'Damage and liability',
  StandAlone: 'Damage only',
  LiabilityOnly: 'Liability only',
};

export function nameOfCover(cover: string): string {
  return COVER_NAMES[cover as CoverType] ?? '';
}

/** What is offered, by the age of the vehicle. A quote may have been saved with another cover. */
export function coversFor(age: string, { newPackage }: MotorEdition): readonly PickOption[] {
  const offered = (value: CoverType, note: string) => ({ value, label: COVER_NAMES[value], note });
  return age === 'New'
    ? [offered(newPackage, 'The first year'), offered('LiabilityOnly', '5 years')]
    : [
        offered('Comprehensive', '1 year'),
        offered('StandAlone', '1 year, in addition to a liability policy that stays valid'),
        offered('LiabilityOnly', '1 year'),
      ];
}

/** Models can have the same name. */
export function nameOfModel({ modelCode, modelName }: Pick<Model, 'modelCode' | 'modelName'>) {
  return `${modelName} (${modelCode})`;
}

/** The one in a record, which the insurer may not list any more. */
export function modelIn(vehicle: Vehicle): Model {
  return {
    modelCode: vehicle.vehicleModelCode ?? '',
    modelName: vehicle.modelName ?? '',
    engineCC: vehicle.engineCapacityAmount,
    seatingCapacity: vehicle.seatingCapacity,
    typeOfBody: vehicle.typeOfBody,
    classOfVehicle: vehicle.vehicleClass,
  };
}

/** What nobody tells now stays as it is known of the model. */
export function withKnownFacts(vehicle: Vehicle, found: ModelFacts = {}): ModelFacts {
  const { fuelType, seatingCapacity, vehicleClass } = vehicle;
  const { luxuryVehicle = vehicle.luxuryVehicle } = found;
  const told = found.fuelType ? found : { fuelType, seatingCapacity, vehicleClass };
  return { ...told, luxuryVehicle };
}

export function quoteEntries(record: MotorRecord): QuoteEntries {
  const { cpaWaiwerReason: reason, isNewUser, proposerDetails, quoteId } = record;
  const { vehicleDetails: car } = record;
  const isKnown = !!car.vehicleModelCode;
  const isNew = isNewUser === 'Yes';
  const wasAskedForLicence =
    ownedByPerson(record) && (hasOwnerCover(record) || !!record.ownerCoverWaits || !!reason);
  const answered = (yes: boolean) => (isKnown ? (yes ? 'Yes' : 'No') : '');
  return {
    carriesOver: record.isCarriedOver ? 'Yes' : '',
    age: isKnown || quoteId ? AGES[isNew ? 0 : 1] : 'Registered',
    cover: car.typeOfCover,
    start: dayOf(car.policyStartDate),
    regDate: (!isNew && car.vehicleRegDate) || '', // a new one has none of its own
    number: car.registrationNumber ?? '',
    rto: car.rtoName ?? '',
    make: car.vehicleManufacturerName ?? '',
    model: isKnown ? nameOfModel(modelIn(car)) : '',
    usage: car.typeOfUsage ?? '',
    hadPolicy: isKnown && !isNew ? answered(car.isPreviousPolicyHolder !== 'false') : 'Yes',
    expiry: car.previousPolicyExpiryDate ?? '',
    changedHands: car.vechileOwnerShipChanged ?? 'No',
    claims: car.claimsMadeInPreviousPolicy ?? 'No',
    bonus: car.ncbprevious ?? '',
    owner: OWNERS[car.vehicleRegisteredInTheNameOf === 'company' ? 1 : 0],
    birthDate: proposerDetails.dateOfBirth ?? '',
    occupation: record.occupation,
    // Some kinds of cover do without these two: they stay open until they were asked.
    licence: wasAskedForLicence ? answered(reason !== 'drivLicense') : '',
    waiver: car.hdnDepreciation === undefined ? '' : answered(car.hdnDepreciation),
  };
}

/** When the last policy ends; '' where there was none. */
export function insuredUntil({ age, expiry, hadPolicy }: QuoteEntries): string {
  return age === 'Registered' && hadPolicy === 'Yes' ? expiry : '';
}

/** Nobody of a company's is asked for. */
const NO_PERSON: Partial<Proposer> = {
  title: undefined,
  firstName: '',
  lastName: '',
  dateOfBirth: undefined,
  aadharNumber: undefined,
  nomineeName: undefined,
  nomineeDob: undefined,
  nomineeAge: undefined,
  relationshipWithNominee: undefined,
  guardianDob: undefined,
  guardianAge: undefined,
};

/** What is asked of the very vehicle */
const NO_NUMBERS: Partial<Vehicle> = {
  engineNumber: undefined,
  chassisNumber: undefined,
  validPUCAvailable: undefined,
  PUCnumber: undefined,
  PUCValidUpto: undefined,
  yearOfManufacture: undefined,
};

/** What a saved quote tells otherwise for new vehicles and registered ones. */
const OF_ITS_AGE: Partial<Vehicle> = { productName: undefined, cpaPolicyTerm: undefined };

const NO_DISCOUNT: Partial<Vehicle> = { loading: undefined, addlDiscount: undefined };

/**
 * With another vehicle nothing of the old one is left. It has another model and number: one of them alone is
 * mostly corrected. True: it is another one, or may be.
 */
export function enterQuote(record: MotorRecord, typed: QuoteEntries, found: FoundVehicle): boolean {
  const { facts, model, place, usages = [] } = found;
  const before = { ...record.vehicleDetails };
  const known = quoteEntries(record);
  const isOtherModel = before.vehicleModelCode !== model?.modelCode;
  const number = numberToSend(typed.number, typed.rto);
  const isOtherNumber = number !== numberToSend(known.number, typed.rto);
  const isOther =
    (isOtherModel && isOtherNumber) || (!!record.isCarriedOver && typed.carriesOver !== 'Yes');
  if (isOther) {
    record.vehicleDetails = newVehicle();
    record.existingTPPolicyDetails = newOtherPolicy();
    record.cpaWaiwerReason = '';
    record.ownerCoverWaits = undefined;
    record.atOtherAge = undefined;
    record.isCarriedOver = false;
  }
  const { vehicleDetails: vehicle, proposerDetails } = record;
  const isNew = typed.age === 'New';
  const isCompany = typed.owner === OWNERS[1];
  const staysInState = isSameState(before.rtoName, typed.rto);
  // The next page keeps a value also where nobody has chosen one. The insurer tells its own anew.
  if (vehicle.modifiedIdv === vehicle.idv) vehicle.modifiedIdv = undefined;
  if (typed.age !== known.age) {
    const { modifiedIdv } = vehicle;
    assignTo(vehicle, OF_ITS_AGE, { modifiedIdv: record.atOtherAge?.modifiedIdv });
    record.atOtherAge = { modifiedIdv };
  }
  record.isNewUser = isNew ? 'Yes' : 'No';
  record.occupation = typed.occupation;
  if (!isNew && typed.regDate !== known.regDate && !record.isCarriedOver) {
    vehicle.yearOfManufacture = undefined; // it follows from the new date
  }
  assignTo(vehicle, {
    typeOfCover: typed.cover as CoverType,
    policyStartDate: startToSend(typed.start, '', new Date()),
    vehicleRegDate: isNew ? typed.start : typed.regDate,
    registrationNumber: isNew ? undefined : number,
    rtoName: typed.rto,
    carRegisteredCity: place?.city,
    // The register of addresses may spell it otherwise.
    registrationState: (staysInState && before.registrationState) || place?.state,
    vehicleManufacturerName: typed.make,
    vehicleModelCode: model?.modelCode,
    modelName: model?.modelName,
    engineCapacityAmount: model?.engineCC,
    typeOfBody: model?.typeOfBody,
    fuelType: facts?.fuelType,
    seatingCapacity: facts?.seatingCapacity ?? model?.seatingCapacity,
    vehicleClass: facts?.vehicleClass,
    luxuryVehicle: !!facts?.luxuryVehicle,
    typeOfUsage: usages.length === 1 ? usages[0] : typed.usage,
    isPreviousPolicyHolder: !isNew && typed.hadPolicy === 'Yes' ? 'true' : 'false',
    previousPolicyExpiryDate: typed.expiry,
    vechileOwnerShipChanged: typed.changedHands as YesNo,
    claimsMadeInPreviousPolicy: typed.claims as YesNo,
    ncbprevious: typed.bonus,
    vehicleRegisteredInTheNameOf: isCompany ? 'company' : 'Individual',
    companyNameForCar: isCompany ? before.companyNameForCar : undefined,
  });
  // The chosen one is for the look-up of the model only.
  assignTo(proposerDetails, { dateOfBirth: typed.birthDate, occupation: 'Others' });
  if (isCompany) assignTo(proposerDetails, NO_PERSON);
  // Whoever has chosen otherwise with the price in view keeps that.
  const licence = isCompany ? 'No' : typed.licence;
  const isAnswered = !isOther && licence === known.licence && !record.ownerCoverWaits;
  if (typed.cover !== 'StandAlone') {
    record.ownerCoverWaits = undefined;
    if (!isAnswered) {
      record.cpaWaiwerReason = '';
      coverOwner(record, licence === 'Yes');
    }
  } else if (hasOwnerCover(record) && (isCompany || known.cover !== 'StandAlone')) {
    record.ownerCoverWaits = isCompany ? undefined : true;
    vehicle.cpaCoverisRequired = 'No';
  }
  vehicle.hdnDepreciation = typed.waiver ? typed.waiver === 'Yes' : undefined;
  record.showhdnDepreciation = !!vehicle.hdnDepreciation;
  record.wasFinal ||= record.isFinal;
  record.isFinal = false;
  record.isJudged = false;
  record.chosenStart = undefined;

  if (isOther || isOtherModel) {
    assignTo(vehicle, NO_DISCOUNT);
    record.finalDiscount = '';
  }
  // Without a plate, nothing tells a corrected model from another vehicle.
  const isPerhapsOther = isNew && isOtherModel && !record.isCarriedOver;
  if (isPerhapsOther) assignTo(vehicle, NO_NUMBERS);
  // Chosen elsewhere: here, nobody could change it.
  if (isNew && isOtherModel) vehicle.modifiedIdv = undefined;
  // Each kind of cover has a term of its own.
  if (typed.age !== known.age || typed.cover !== known.cover) record.price.POLICY_TERM = undefined;
  if (typed.owner !== known.owner) {
    assignTo(proposerDetails, { GSTIN: undefined, panNumber: undefined });
    // Empty, and not only left out: a finished quote would pass for complete without the name.
    if (record.quoteId && isCompany) vehicle.companyNameForCar ??= '';
  }
  if (!staysInState) proposerDetails.ResidencePinCode = undefined;
  // The report was about another vehicle. That there has to be one stays.
  if (vehicle.serviceProvider && isOtherNumber) assignTo(vehicle, NO_REPORT);
  return isOther || isPerhapsOther;
}
