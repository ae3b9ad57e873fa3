import { environment } from '../../../environments/environment';
import {
  addPlaceholders,
  Placeholders,
  removePlaceholders,
} from '../../common/backend/request-body';
import { AuthenticationData, YesNo } from '../../common/common.model';
import { getAgeInYears } from '../../common/fields/dates';
import { isMinor } from '../../common/people/relations';
import { hasOwnerAccidentCover, TOWING_SUM, withoutInapplicableCovers } from './covers';
import { MotorEdition } from './motor-edition';
import {
  Channel,
  LocalMotor,
  MotorRecord,
  newLiabilityPolicy,
  Proposer,
  Vehicle,
} from './motor.model';
import {
  getPolicyTermInYears,
  getValidNoClaimBonus,
  hadPreviousPolicy,
  withoutTime,
} from './motor.rules';
import { getPreviousLiabilityPolicyToSend } from './previous-policy.rules';

const ADDRESS_PLACEHOLDERS: Placeholders<Proposer> = {
  permanentAddress1: 'xxxxxxxxx',
  permanentAddress2: 'xxxxxxxxx',
  permanentPincode: '123456',
};
const NOMINEE_PLACEHOLDERS: Placeholders<Proposer> = {
  nomineeName: 'xxxxxxxxx',
  relationshipWithNominee: 'Aunt',
};
const AGE_PLACEHOLDERS: Placeholders<Proposer> = { nomineeAge: '55' };

const RAVODOD_USER_TYPE = 'ravododuser';

/** The point of sale in all price requests of this app, even for quotes from another sales channel. */
export const MOTOR_POINT_OF_SALE = { posCode: environment.MOTOR_POS_CODE, posOpted: true };

/**
 * Returns the seller's data with the agent ID of the insurer itself, to whom all vehicle quotes belong. The other
 * fields still identify the seller.
 */
export function withInsurerAsAgent(seller: AuthenticationData = {}): AuthenticationData {
  return { ...seller, agentId: environment.OWN_AGENT_CODE };
}

/** Fields of the record that requests contain. In place of `channel`, they contain its fields. */
type SentKey = Exclude<keyof MotorRecord, keyof LocalMotor | 'channel'>;

/** Returns the body of the requests that calculate the price or save the quote. */
export function toMotorRequest(originalRecord: MotorRecord, edition: MotorEdition): object {
  const record = withoutInapplicableCovers(originalRecord);
  const {
    backEndFieldNames,
    vehiclePlaceholders,
    liabilityPolicyPlaceholders,
    emptyLiabilityPolicy,
    omitsStartTime,
  } = edition;
  const { authenticationDetails, quoteId, vehicleDetails } = record;
  const start = vehicleDetails.policyStartDate;
  const vehicle = {
    ...addPlaceholders(
      getVehicleToSend(record, edition),
      isSavedWithoutPreviousPolicy(record) ? {} : vehiclePlaceholders,
    ),
    policyStartDate: omitsStartTime ? withoutTime(start) : start,
  };
  const isStandAlone = vehicleDetails.typeOfCover === 'StandAlone';
  const { existingTPPolicyDetails: liabilityPolicy } = record;
  return {
    ...getSalesChannelToSend(record),
    authenticationDetails,
    quoteId: quoteId || undefined,
    vehicleDetails: renameFields(vehicle, backEndFieldNames.vehicleDetails),
    proposerDetails: renameFields(getProposerToSend(record), backEndFieldNames.proposerDetails),
    existingTPPolicyDetails: {
      ...emptyLiabilityPolicy,
      ...(isStandAlone
        ? addPlaceholders(liabilityPolicy, liabilityPolicyPlaceholders)
        : newLiabilityPolicy()),
      tpPolicyTerm: (isStandAlone && liabilityPolicy.tpPolicyTerm) || 1,
    },
  } satisfies Record<SentKey, unknown>;
}

function getSalesChannelToSend({ channel = {} }: MotorRecord): Partial<Channel> {
  const { campaignName = 'standard', userType = RAVODOD_USER_TYPE } = channel;
  // `posOpted`: whether the quote has a point of sale. If a saved quote omits this flag, its `posCode` shows it.
  const { posOpted = !!channel.posCode || userType === RAVODOD_USER_TYPE } = channel;
  const { posCode = posOpted ? MOTOR_POINT_OF_SALE.posCode : undefined } = channel;
  return { userType, campaignName, posCode, posOpted };
}

/** Whether the vehicle's details are saved and it had no previous policy. Requests then omit `vehiclePlaceholders`. */
function isSavedWithoutPreviousPolicy(record: MotorRecord): boolean {
  return !!record.quoteId && !!record.vehicleDetails.engineNumber && !hadPreviousPolicy(record);
}

function getVehicleToSend(record: MotorRecord, edition: MotorEdition): Vehicle {
  const {
    cpaWaiwerReason: ownerCoverDeclineReason,
    isNewUser,
    price,
    quoteId,
    vehicleDetails: vehicle,
  } = record;
  const {
    discountIdvPercent: valueChangePercent,
    idv,
    policyStartDate: start,
    typeOfCover,
  } = vehicle;
  const isNew = isNewUser === 'Yes';
  const isLiabilityOnly = typeOfCover === 'LiabilityOnly';
  const insuredValue = vehicle.modifiedIdv || (isNew ? undefined : idv);
  const registrationDate = isNew ? withoutTime(start) : (vehicle.vehicleRegDate ?? '');
  const isStandAlone = typeOfCover === 'StandAlone';
  const coversOwner = hasOwnerAccidentCover(record);
  const isOwnerCoveredElsewhere = isStandAlone && !coversOwner;
  return {
    vehicleSubLine: edition.subline,
    region: 'East Region',
    vehicleMostlyDrivenOn: '',
    vechileOwnerShipChanged: 'No',
    carFittedWithAntiTheftDevice: 'false',
    vehicleIsImported: 'No',
    isSecondHandPurchase: '',
    tppdLimit: '',
    voluntaryDeductible: 0,
    ...vehicle,
    ...edition.getExtraVehicleFields(record),
    ...getPreviousPolicyToSend(record),
    ...getPreviousLiabilityPolicyToSend(vehicle, hadPreviousPolicy(record)),
    ...getAccessoryFlagsToSend(vehicle),
    ...getGeoExtensionToSend(vehicle),
    productName:
      vehicle.productName || (isNew ? edition.newVehicleProduct : edition.registeredVehicleProduct),
    policyTerm: getPolicyTermInYears(record),
    registrationNumber: isNew ? undefined : vehicle.registrationNumber,
    vehicleRegDate: registrationDate,
    yearOfManufacture: vehicle.yearOfManufacture || registrationDate.slice(-4),
    // If the saved quote omits the depreciation waiver, the request omits it, too, because "false" would overwrite the
    // answer at the back end.
    hdnDepreciation:
      quoteId && !isLiabilityOnly ? vehicle.hdnDepreciation : !!vehicle.hdnDepreciation,
    typeOfUsage: (isLiabilityOnly && edition.product.liabilityUse) || (vehicle.typeOfUsage ?? ''),
    vehicleAge: price.VEHICLE_AGE,
    modifiedIdv: insuredValue,
    discountIdvPercent:
      insuredValue && (idv ? Math.round((insuredValue / idv - 1) * 100) : valueChangePercent),
    isTwoWheelerFinanced: vehicle.financierName ? 'Yes' : 'No',
    isTwoWheelerFinancedValue: vehicle.financierName || undefined,
    cpaCoverisRequired: coversOwner ? 'Yes' : 'No',
    isValidDrivingLicenseAvailable: isOwnerCoveredElsewhere
      ? undefined
      : getLicenceAnswerToSend(coversOwner, ownerCoverDeclineReason),
    cpaSumInsured: coversOwner ? (isLiabilityOnly && vehicle.cpaSumInsured) || '1500000' : '',
    cpaPolicyTerm: coversOwner ? vehicle.cpaPolicyTerm || (isNew ? 5 : 1) : undefined,
    cpaCoverDetails: isOwnerCoveredElsewhere
      ? undefined
      : {
          noEffectiveDrivingLicense: !coversOwner && ownerCoverDeclineReason === 'drivLicense',
          cpaCoverWithInternalAgent: !coversOwner && ownerCoverDeclineReason === 'otherPolicy',
          standalonePAPolicy: !coversOwner && ownerCoverDeclineReason === 'standPAPolicy',
        },
    paPaidDriverTerm: vehicle.accidentCoverForPaidDriver && (vehicle.paPaidDriverTerm || '1'),
    legalliabilityToEmployees: vehicle.legalliabilityToPaidDriver,
    towingChargesCover_SI: vehicle.towingChargesCover === 'Yes' ? TOWING_SUM.toFixed(1) : undefined,
    fullInvoicePlan2: vehicle.fullInvoicePlan1 && getOppositeAnswer(vehicle.fullInvoicePlan1),
  } as Vehicle;
}

/**
 * Returns whether the owner has a driving licence, or undefined if this is unknown, because a wrong "No" could cost the
 * customer a claim.
 */
function getLicenceAnswerToSend(coversOwner: boolean, declineReason: string): YesNo | undefined {
  if (coversOwner) return 'Yes';
  return declineReason === 'drivLicense' ? 'No' : undefined;
}

function getPreviousPolicyToSend(record: MotorRecord): object {
  const { vehicleDetails: vehicle } = record;
  return hadPreviousPolicy(record)
    ? {
        previousPolicyType: vehicle.previousPolicyType || 'Comprehensive',
        previousInsurerName: (vehicle.previousInsurerName ?? '').replace('UNKNOWN', ''),
        previousPolicyNo: vehicle.previousPolicyNo ?? '',
        ncbprevious: getValidNoClaimBonus(record),
      }
    : {
        isPreviousPolicyHolder: 'false',
        previousPolicyType: '',
        previousPolicyExpiryDate: '',
        previousInsurerName: 'UNKNOWN',
        previousInsurerBranch: undefined,
        previousinsurersCorrectAddress: undefined,
        previousinsurersCorrectAddress1: undefined,
        previousinsurersCorrectAddress2: undefined,
        previousPolicyNo: '',
        vechileOwnerShipChanged: 'No',
        claimsMadeInPreviousPolicy: 'No',
        ncbprevious: '',
        addOnsOptedInPreviousPolicy: '',
      };
}

function getAccessoryFlagsToSend({
  electricalAccessories,
  nonElectricalAccesories,
}: Vehicle): object {
  return {
    cover_elec_acc: electricalAccessories && 'Yes',
    cover_non_elec_acc: nonElectricalAccesories && 'Yes',
  };
}

/**
 * Returns the two fields for damage and liability in other countries, if the saved quote has them. Only some sales
 * channels use these fields.
 */
function getGeoExtensionToSend({
  geoExtension = 'No',
  typeOfCover,
  ...otherVehicleFields
}: Vehicle): Partial<Vehicle> {
  const { geographyExtension: damageAnswer, isGeoExtension_Tp: liabilityAnswer } =
    otherVehicleFields;
  const coversDamage = typeOfCover !== 'LiabilityOnly';
  const coversLiability = typeOfCover !== 'StandAlone';
  const hasSavedGeoExtension =
    geoExtension === 'Yes' && [damageAnswer, liabilityAnswer].includes('Yes');
  if (hasSavedGeoExtension && coversDamage && coversLiability) return {}; // keeps both fields, because only one of them may be "Yes"
  return {
    geographyExtension: damageAnswer && (coversDamage ? geoExtension : 'No'),
    isGeoExtension_Tp: liabilityAnswer && (coversLiability ? geoExtension : 'No'),
  };
}

function getOppositeAnswer(answer: string): string {
  return answer === 'Yes' ? 'No' : 'Yes';
}

function getProposerToSend({ proposerDetails: proposer, vehicleDetails }: MotorRecord): object {
  const isCompany = vehicleDetails.vehicleRegisteredInTheNameOf === 'company';
  const { carRegisteredCity: city, registrationState: state } = vehicleDetails;
  const { dateOfBirth, nomineeAge, nomineeDob, title = '' } = proposer;
  const isNamedCompany = isCompany && !!vehicleDetails.companyNameForCar; // needs no nominee
  // Quotes from other sales channels may have the nominee's age, but no date of birth.
  const isNomineeMinor = nomineeDob ? isMinor(nomineeDob) : Number(nomineeAge) < 18;
  const guardianDob = isNomineeMinor ? proposer.guardianDob : undefined;
  const proposerFields: Proposer = {
    ...proposer,
    dateOfBirth: isCompany ? undefined : dateOfBirth,
    nomineeAge: getAgeToSend(nomineeDob) ?? nomineeAge,
    guardianDob,
  };
  return {
    zozezaSpCode: '',
    ...addPlaceholders(proposerFields, {
      ...(!proposer.permanentAddress1 && ADDRESS_PLACEHOLDERS), // a real address may have only one line
      ...(!isNamedCompany && NOMINEE_PLACEHOLDERS),
      ...AGE_PLACEHOLDERS,
      sameAdressReg: 'No',
      occupation: 'Others',
    }),
    ...(isNamedCompany && { nomineeName: '', relationshipWithNominee: '' }),
    title: isCompany ? 'M/s' : title.replace('M/s', '') || 'Mr',
    ResidenceCity: city,
    ResidenceState: state,
    permanentCity: proposer.permanentCity || city,
    guardianDateOfBirth: guardianDob,
    guardianAge: getAgeToSend(guardianDob) ?? (isNomineeMinor ? proposer.guardianAge : undefined),
  };
}

function getAgeToSend(birthDate?: string): string | undefined {
  return birthDate ? String(getAgeInYears(birthDate, new Date())) : undefined;
}

/**
 * Removes the placeholders that requests contain for missing details. If the nominee's name is real, age and
 * relationship are kept, because they may be real even if they equal a placeholder.
 */
export function withoutProposerPlaceholders(proposer: Proposer): Proposer {
  const hasNomineeName =
    !!proposer.nomineeName && proposer.nomineeName !== NOMINEE_PLACEHOLDERS.nomineeName;
  return removePlaceholders(proposer, {
    ...ADDRESS_PLACEHOLDERS,
    ...(!hasNomineeName && { ...NOMINEE_PLACEHOLDERS, ...AGE_PLACEHOLDERS }),
  });
}

export function renameFields(fields: object, newNames: Partial<Record<string, string>>): object {
  return Object.fromEntries(
    Object.entries(fields).map(([name, value]) => [newNames[name] ?? name, value]),
  );
}

export function restoreFieldNames(
  fields: object,
  newNames: Partial<Record<string, string>>,
): object {
  return renameFields(
    fields,
    Object.fromEntries(
      Object.entries(newNames).map(([originalName, name]) => [name, originalName]),
    ),
  );
}
