import { assignKnownFields } from '../../common/assign-to';
import { YesNo } from '../../common/common.model';
import { ChoiceListOption } from '../../common/fields/choice-list.component';
import { hasOwnerAccidentCover, isOwnedByPerson, setOwnerAccidentCover } from './covers';
import { NO_REPORT } from './inspection.rules';
import { MotorEdition } from './motor-edition';
import { Model, ModelFacts, Place } from './motor-look-ups';
import {
  CoverType,
  MotorRecord,
  newLiabilityPolicy,
  newVehicleDetails,
  Proposer,
  Vehicle,
} from './motor.model';
import {
  areRtosInSameState,
  getPlateToSend,
  getPolicyStartToSend,
  withoutTime,
} from './motor.rules';

/** The entries of the first form, about the vehicle, its owner and the type of cover. */
export interface QuoteEntries {
  /** "Yes" if the quote uses the details of a cancelled policy. */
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

export interface VehicleLookUpResults {
  place?: Place;
  model?: Model;
  facts?: ModelFacts;
  usages?: readonly string[];
}

export const VEHICLE_AGES = ['New', 'Registered'];
export const OWNER_TYPES = ['A person', 'A company'];

const COVER_TYPE_NAMES: Readonly<Record<CoverType, string>> = {
  Bundled: 'Damage and liability',
  Comprehensive: 'Damage and liability',
  StandAlone: 'Damage only',
  LiabilityOnly: 'Liability only',
};

export function getCoverTypeName(coverType: string): string {
  return COVER_TYPE_NAMES[coverType as CoverType] ?? '';
}

/** Returns the types of cover that the form offers. A saved quote can keep a type that isn't offered any more. */
export function createCoverTypeOptions(
  vehicleAge: string,
  { newVehicleCoverType }: MotorEdition,
): readonly ChoiceListOption[] {
  const toOption = (value: CoverType, note: string) => ({
    value,
    label: COVER_TYPE_NAMES[value],
    note,
  });
  return vehicleAge === 'New'
    ? [toOption(newVehicleCoverType, 'The first year'), toOption('LiabilityOnly', '5 years')]
    : [
        toOption('Comprehensive', '1 year'),
        toOption('StandAlone', '1 year, in addition to a liability policy that stays valid'),
        toOption('LiabilityOnly', '1 year'),
      ];
}

/** Returns the name and the code, because several models can have the same name. */
export function formatModelLabel({ modelCode, modelName }: Pick<Model, 'modelCode' | 'modelName'>) {
  return `${modelName} (${modelCode})`;
}

/** Returns the model of a saved vehicle, which the insurer may no longer list. */
export function createModelFromVehicle(vehicle: Vehicle): Model {
  return {
    modelCode: vehicle.vehicleModelCode ?? '',
    modelName: vehicle.modelName ?? '',
    engineCC: vehicle.engineCapacityAmount,
    seatingCapacity: vehicle.seatingCapacity,
    typeOfBody: vehicle.typeOfBody,
    classOfVehicle: vehicle.vehicleClass,
  };
}

/** Returns the loaded details of a model. Missing details are taken from the saved vehicle. */
export function completeModelFacts(
  savedVehicle: Vehicle,
  loadedFacts: ModelFacts = {},
): ModelFacts {
  const { fuelType, seatingCapacity, vehicleClass } = savedVehicle;
  const { luxuryVehicle = savedVehicle.luxuryVehicle } = loadedFacts;
  const modelFacts = loadedFacts.fuelType
    ? loadedFacts
    : { fuelType, seatingCapacity, vehicleClass };
  return { ...modelFacts, luxuryVehicle };
}

export function toQuoteEntries(record: MotorRecord): QuoteEntries {
  const { cpaWaiwerReason: ownerCoverDeclineReason, isNewUser, proposerDetails, quoteId } = record;
  const { vehicleDetails: vehicle } = record;
  const hasVehicle = !!vehicle.vehicleModelCode;
  const isNewVehicle = isNewUser === 'Yes';
  const wasAskedForLicence =
    isOwnedByPerson(record) &&
    (hasOwnerAccidentCover(record) || !!record.ownerCoverWaits || !!ownerCoverDeclineReason);
  const toYesNoAnswer = (isYes: boolean) => (hasVehicle ? (isYes ? 'Yes' : 'No') : '');
  return {
    carriesOver: record.isCarriedOver ? 'Yes' : '',
    age: hasVehicle || quoteId ? VEHICLE_AGES[isNewVehicle ? 0 : 1] : 'Registered',
    cover: vehicle.typeOfCover,
    start: withoutTime(vehicle.policyStartDate),
    regDate: (!isNewVehicle && vehicle.vehicleRegDate) || '', // a new vehicle is registered when its policy starts
    number: vehicle.registrationNumber ?? '',
    rto: vehicle.rtoName ?? '',
    make: vehicle.vehicleManufacturerName ?? '',
    model: hasVehicle ? formatModelLabel(createModelFromVehicle(vehicle)) : '',
    usage: vehicle.typeOfUsage ?? '',
    hadPolicy:
      hasVehicle && !isNewVehicle
        ? toYesNoAnswer(vehicle.isPreviousPolicyHolder !== 'false')
        : 'Yes',
    expiry: vehicle.previousPolicyExpiryDate ?? '',
    changedHands: vehicle.vechileOwnerShipChanged ?? 'No',
    claims: vehicle.claimsMadeInPreviousPolicy ?? 'No',
    bonus: vehicle.ncbprevious ?? '',
    owner: OWNER_TYPES[vehicle.vehicleRegisteredInTheNameOf === 'company' ? 1 : 0],
    birthDate: proposerDetails.dateOfBirth ?? '',
    occupation: record.occupation,
    // The form asks about the driving licence and the depreciation waiver only for some types of cover.
    licence: wasAskedForLicence ? toYesNoAnswer(ownerCoverDeclineReason !== 'drivLicense') : '',
    waiver: vehicle.hdnDepreciation === undefined ? '' : toYesNoAnswer(vehicle.hdnDepreciation),
  };
}

export function getPreviousPolicyExpiry({ age, expiry, hadPolicy }: QuoteEntries): string {
  return age === 'Registered' && hadPolicy === 'Yes' ? expiry : '';
}

const NO_PERSONAL_DETAILS: Partial<Proposer> = {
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

/** Values that clear the details of a single vehicle, such as its engine number, but not those of its model. */
const NO_VEHICLE_IDENTITY: Partial<Vehicle> = {
  engineNumber: undefined,
  chassisNumber: undefined,
  validPUCAvailable: undefined,
  PUCnumber: undefined,
  PUCValidUpto: undefined,
  yearOfManufacture: undefined,
};

/** Fields that are cleared when the user switches between a new and a registered vehicle. */
const AGE_DEPENDENT_FIELDS: Partial<Vehicle> = { productName: undefined, cpaPolicyTerm: undefined };

const NO_DISCOUNT: Partial<Vehicle> = { loading: undefined, addlDiscount: undefined };

/**
 * Writes the entries of the first form into the record. Returns whether they may be about another vehicle than before.
 * If the model and the registration number have both changed, the old vehicle's details are cleared. If only one of
 * them has changed, this is usually a correction.
 */
export function applyQuoteEntries(
  record: MotorRecord,
  entries: QuoteEntries,
  lookUpResults: VehicleLookUpResults,
): boolean {
  const { facts, model, place, usages = [] } = lookUpResults;
  const vehicleBefore = { ...record.vehicleDetails };
  const entriesBefore = toQuoteEntries(record);
  const isOtherModel = vehicleBefore.vehicleModelCode !== model?.modelCode;
  const registrationNumber = getPlateToSend(entries.number, entries.rto);
  const isOtherNumber = registrationNumber !== getPlateToSend(entriesBefore.number, entries.rto);
  const isOtherVehicle =
    (isOtherModel && isOtherNumber) || (!!record.isCarriedOver && entries.carriesOver !== 'Yes');
  if (isOtherVehicle) {
    record.vehicleDetails = newVehicleDetails();
    record.existingTPPolicyDetails = newLiabilityPolicy();
    record.cpaWaiwerReason = '';
    record.ownerCoverWaits = undefined;
    record.atOtherAge = undefined;
    record.isCarriedOver = false;
  }
  const { vehicleDetails: vehicle, proposerDetails } = record;
  const isNewVehicle = entries.age === 'New';
  const isOwnedByCompany = entries.owner === OWNER_TYPES[1];
  const isRtoInSameState = areRtosInSameState(vehicleBefore.rtoName, entries.rto);
  // Clears the insured value if it is still the insurer's own, because the insurer calculates a new one.
  if (vehicle.modifiedIdv === vehicle.idv) vehicle.modifiedIdv = undefined;
  if (entries.age !== entriesBefore.age) {
    const { modifiedIdv } = vehicle;
    assignKnownFields(vehicle, AGE_DEPENDENT_FIELDS, {
      modifiedIdv: record.atOtherAge?.modifiedIdv,
    });
    record.atOtherAge = { modifiedIdv };
  }
  record.isNewUser = isNewVehicle ? 'Yes' : 'No';
  record.occupation = entries.occupation;
  if (!isNewVehicle && entries.regDate !== entriesBefore.regDate && !record.isCarriedOver) {
    vehicle.yearOfManufacture = undefined; // calculated from the new date
  }
  assignKnownFields(vehicle, {
    typeOfCover: entries.cover as CoverType,
    policyStartDate: getPolicyStartToSend(entries.start, '', new Date()),
    vehicleRegDate: isNewVehicle ? entries.start : entries.regDate,
    registrationNumber: isNewVehicle ? undefined : registrationNumber,
    rtoName: entries.rto,
    carRegisteredCity: place?.city,
    // If the state is the same, its official spelling from the PIN code check is kept.
    registrationState: (isRtoInSameState && vehicleBefore.registrationState) || place?.state,
    vehicleManufacturerName: entries.make,
    vehicleModelCode: model?.modelCode,
    modelName: model?.modelName,
    engineCapacityAmount: model?.engineCC,
    typeOfBody: model?.typeOfBody,
    fuelType: facts?.fuelType,
    seatingCapacity: facts?.seatingCapacity ?? model?.seatingCapacity,
    vehicleClass: facts?.vehicleClass,
    luxuryVehicle: !!facts?.luxuryVehicle,
    typeOfUsage: usages.length === 1 ? usages[0] : entries.usage,
    isPreviousPolicyHolder: !isNewVehicle && entries.hadPolicy === 'Yes' ? 'true' : 'false',
    previousPolicyExpiryDate: entries.expiry,
    vechileOwnerShipChanged: entries.changedHands as YesNo,
    claimsMadeInPreviousPolicy: entries.claims as YesNo,
    ncbprevious: entries.bonus,
    vehicleRegisteredInTheNameOf: isOwnedByCompany ? 'company' : 'Individual',
    companyNameForCar: isOwnedByCompany ? vehicleBefore.companyNameForCar : undefined,
  });
  // Requests always contain "Others". The chosen occupation is only needed to look up the model.
  assignKnownFields(proposerDetails, { dateOfBirth: entries.birthDate, occupation: 'Others' });
  if (isOwnedByCompany) assignKnownFields(proposerDetails, NO_PERSONAL_DETAILS);
  // If the answer about the driving licence hasn't changed, the owner's accident cover stays as chosen on the price
  // screen.
  const licenceAnswer = isOwnedByCompany ? 'No' : entries.licence;
  const isLicenceUnchanged =
    !isOtherVehicle && licenceAnswer === entriesBefore.licence && !record.ownerCoverWaits;
  if (entries.cover !== 'StandAlone') {
    record.ownerCoverWaits = undefined;
    if (!isLicenceUnchanged) {
      record.cpaWaiwerReason = '';
      setOwnerAccidentCover(record, licenceAnswer === 'Yes');
    }
  } else if (
    hasOwnerAccidentCover(record) &&
    (isOwnedByCompany || entriesBefore.cover !== 'StandAlone')
  ) {
    record.ownerCoverWaits = isOwnedByCompany ? undefined : true;
    vehicle.cpaCoverisRequired = 'No';
  }
  vehicle.hdnDepreciation = entries.waiver ? entries.waiver === 'Yes' : undefined;
  record.showhdnDepreciation = !!vehicle.hdnDepreciation;
  record.wasFinal ||= record.isFinal;
  record.isFinal = false;
  record.isJudged = false;
  record.chosenStart = undefined;

  if (isOtherVehicle || isOtherModel) {
    assignKnownFields(vehicle, NO_DISCOUNT);
    record.finalDiscount = '';
  }
  // New vehicles have no number plates to compare, so another model may mean another vehicle.
  const mayBeOtherVehicle = isNewVehicle && isOtherModel && !record.isCarriedOver;
  if (mayBeOtherVehicle) assignKnownFields(vehicle, NO_VEHICLE_IDENTITY);
  // Only quotes from other sales channels have a chosen value for a new vehicle. It is cleared for another model,
  // because the user can't change it in this app.
  if (isNewVehicle && isOtherModel) vehicle.modifiedIdv = undefined;
  if (entries.age !== entriesBefore.age || entries.cover !== entriesBefore.cover)
    record.price.POLICY_TERM = undefined;
  if (entries.owner !== entriesBefore.owner) {
    assignKnownFields(proposerDetails, { GSTIN: undefined, panNumber: undefined });
    // The company's name is '' instead of undefined, so that the user has to enter it. `undefined` means that the saved
    // quote omits it.
    if (record.quoteId && isOwnedByCompany) vehicle.companyNameForCar ??= '';
  }
  if (!isRtoInSameState) proposerDetails.ResidencePinCode = undefined;
  // Another registration number makes the inspection report outdated. The answer that there was an inspection is kept.
  if (vehicle.serviceProvider && isOtherNumber) assignKnownFields(vehicle, NO_REPORT);
  return isOtherVehicle || mayBeOtherVehicle;
}
