import { environment } from '../../../environments/environment';
import {
  Placeholders,
  withoutPlaceholders,
  withPlaceholders,
} from '../../common/backend/request-body';
import { AuthenticationData, YesNo } from '../../common/common.model';
import { ageInYears } from '../../common/fields/dates';
import { isMinor } from '../../common/people/relations';
import { asInsured, hasOwnerCover, TOWING_SUM } from './covers';
import { liabilityBefore } from './last-policy.rules';
import { MotorEdition } from './motor-edition';
import { Channel, LocalMotor, MotorRecord, newOtherPolicy, Proposer, Vehicle } from './motor.model';
import { bonusOf, dayOf, hadPolicy, termOf } from './motor.rules';

const NO_HOME: Placeholders<Proposer> = {
  permanentAddress1: 'xxxxxxxxx',
  permanentAddress2: 'xxxxxxxxx',
  permanentPincode: '123456',
};
const NO_NOMINEE: Placeholders<Proposer> = {
  nomineeName: 'xxxxxxxxx',
  relationshipWithNominee: 'Aunt',
};
const NO_AGE: Placeholders<Proposer> = { nomineeAge: '55' };

const OWN_USERS = 'ravododuser';

/** Whoever asks for the first prices takes a quote over, also from another channel. */
export const OWN_POINT_OF_SALE = { posCode: environment.MOTOR_POS_CODE, posOpted: true };

/** Motor quotes belong to the insurer's own agent. The key still tells who sells. */
export function asOwnAgent(seller: AuthenticationData = {}): AuthenticationData {
  return { ...seller, agentId: environment.OWN_AGENT_CODE };
}

/** The channel travels field by field. */
type Sent = Exclude<keyof MotorRecord, keyof LocalMotor | 'channel'>;

/** The record as the back ends want it, with all that follows from it. */
export function asSent(known: MotorRecord, edition: MotorEdition): object {
  const record = asInsured(known);
  const { names, nobody, nobodyElse, otherPolicy, startsByDay } = edition;
  const { authenticationDetails, quoteId, vehicleDetails } = record;
  const start = vehicleDetails.policyStartDate;
  const vehicle = {
    ...withPlaceholders(vehicleToSend(record, edition), lacksLastPolicy(record) ? {} : nobody),
    policyStartDate: startsByDay ? dayOf(start) : start,
  };
  const isAlone = vehicleDetails.typeOfCover === 'StandAlone';
  const { existingTPPolicyDetails: other } = record;
  return {
    ...channelToSend(record),
    authenticationDetails,
    quoteId: quoteId || undefined,
    vehicleDetails: withNames(vehicle, names.vehicleDetails),
    proposerDetails: withNames(proposerToSend(record), names.proposerDetails),
    existingTPPolicyDetails: {
      ...otherPolicy,
      ...(isAlone ? withPlaceholders(other, nobodyElse) : newOtherPolicy()),
      tpPolicyTerm: (isAlone && other.tpPolicyTerm) || 1,
    },
  } satisfies Record<Sent, unknown>;
}

function channelToSend({ channel = {} }: MotorRecord): Partial<Channel> {
  const { campaignName = 'standard', userType = OWN_USERS } = channel;
  // Quotes of other channels tell of no point of sale where there was none.
  const { posOpted = !!channel.posCode || userType === OWN_USERS } = channel;
  const { posCode = posOpted ? OWN_POINT_OF_SALE.posCode : undefined } = channel;
  return { userType, campaignName, posCode, posOpted };
}

/** For good: once there are papers, nobody will name one. */
function lacksLastPolicy(record: MotorRecord): boolean {
  return !!record.quoteId && !!record.vehicleDetails.engineNumber && !hadPolicy(record);
}

function vehicleToSend(record: MotorRecord, edition: MotorEdition): Vehicle {
  const { cpaWaiwerReason: reason, isNewUser, price, quoteId, vehicleDetails: vehicle } = record;
  const { discountIdvPercent: change, idv, policyStartDate: start, typeOfCover } = vehicle;
  const isNew = isNewUser === 'Yes';
  const isLiability = typeOfCover === 'LiabilityOnly';
  const value = vehicle.modifiedIdv || (isNew ? undefined : idv);
  const registered = isNew ? dayOf(start) : (vehicle.vehicleRegDate ?? '');
  const isAlone = typeOfCover === 'StandAlone';
  const coversOwner = hasOwnerCover(record);
  const isOwnerElsewhere = isAlone && !coversOwner;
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
    ...edition.vehicle(record),
    ...previousPolicy(record),
    ...liabilityBefore(vehicle, hadPolicy(record)),
    ...accessories(vehicle),
    ...abroad(vehicle),
    productName: vehicle.productName || (isNew ? edition.brandNew : edition.rollOver),
    policyTerm: termOf(record),
    registrationNumber: isNew ? undefined : vehicle.registrationNumber,
    vehicleRegDate: registered,
    yearOfManufacture: vehicle.yearOfManufacture || registered.slice(-4),
    // A saved quote for damage has an answer, though it may not tell it.
    hdnDepreciation: quoteId && !isLiability ? vehicle.hdnDepreciation : !!vehicle.hdnDepreciation,
    typeOfUsage: (isLiability && edition.product.liabilityUse) || (vehicle.typeOfUsage ?? ''),
    vehicleAge: price.VEHICLE_AGE,
    modifiedIdv: value,
    discountIdvPercent: value && (idv ? Math.round((value / idv - 1) * 100) : change),
    isTwoWheelerFinanced: vehicle.financierName ? 'Yes' : 'No',
    isTwoWheelerFinancedValue: vehicle.financierName || undefined,
    cpaCoverisRequired: coversOwner ? 'Yes' : 'No',
    isValidDrivingLicenseAvailable: isOwnerElsewhere
      ? undefined
      : licenceToSend(coversOwner, reason),
    cpaSumInsured: coversOwner ? (isLiability && vehicle.cpaSumInsured) || '1500000' : '',
    cpaPolicyTerm: coversOwner ? vehicle.cpaPolicyTerm || (isNew ? 5 : 1) : undefined,
    cpaCoverDetails: isOwnerElsewhere
      ? undefined
      : {
          noEffectiveDrivingLicense: !coversOwner && reason === 'drivLicense',
          cpaCoverWithInternalAgent: !coversOwner && reason === 'otherPolicy',
          standalonePAPolicy: !coversOwner && reason === 'standPAPolicy',
        },
    paPaidDriverTerm: vehicle.accidentCoverForPaidDriver && (vehicle.paPaidDriverTerm || '1'),
    legalliabilityToEmployees: vehicle.legalliabilityToPaidDriver,
    towingChargesCover_SI: vehicle.towingChargesCover === 'Yes' ? TOWING_SUM.toFixed(1) : undefined,
    fullInvoicePlan2: vehicle.fullInvoicePlan1 && opposite(vehicle.fullInvoicePlan1),
  } as Vehicle;
}

/** A "No" could cost a claim. So only whoever has said so has none. */
function licenceToSend(coversOwner: boolean, reason: string): YesNo | undefined {
  if (coversOwner) return 'Yes';
  return reason === 'drivLicense' ? 'No' : undefined;
}

function previousPolicy(record: MotorRecord): object {
  const { vehicleDetails: vehicle } = record;
  return hadPolicy(record)
    ? {
        previousPolicyType: vehicle.previousPolicyType || 'Comprehensive',
        previousInsurerName: (vehicle.previousInsurerName ?? '').replace('UNKNOWN', ''),
        previousPolicyNo: vehicle.previousPolicyNo ?? '',
        ncbprevious: bonusOf(record),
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

function accessories({ electricalAccessories, nonElectricalAccesories }: Vehicle): object {
  return {
    cover_elec_acc: electricalAccessories && 'Yes',
    cover_non_elec_acc: nonElectricalAccesories && 'Yes',
  };
}

/** Some channels tell apart whether damage and liability are covered there, and get it back in that way. */
function abroad({ geoExtension = 'No', typeOfCover, ...told }: Vehicle): Partial<Vehicle> {
  const { geographyExtension: damage, isGeoExtension_Tp: liability } = told;
  const hasDamage = typeOfCover !== 'LiabilityOnly';
  const hasLiability = typeOfCover !== 'StandAlone';
  const isTold = geoExtension === 'Yes' && [damage, liability].includes('Yes');
  if (isTold && hasDamage && hasLiability) return {}; // perhaps only one of them
  return {
    geographyExtension: damage && (hasDamage ? geoExtension : 'No'),
    isGeoExtension_Tp: liability && (hasLiability ? geoExtension : 'No'),
  };
}

function opposite(answer: string): string {
  return answer === 'Yes' ? 'No' : 'Yes';
}

function proposerToSend({ proposerDetails: proposer, vehicleDetails }: MotorRecord): object {
  const isCompany = vehicleDetails.vehicleRegisteredInTheNameOf === 'company';
  const { carRegisteredCity: city, registrationState: state } = vehicleDetails;
  const { dateOfBirth, nomineeAge, nomineeDob, title = '' } = proposer;
  const isUnnamed = isCompany && !!vehicleDetails.companyNameForCar; // it stands for itself
  // Other channels may tell ages, and no birth dates.
  const isChild = nomineeDob ? isMinor(nomineeDob) : Number(nomineeAge) < 18;
  const guardianDob = isChild ? proposer.guardianDob : undefined;
  const sent: Proposer = {
    ...proposer,
    dateOfBirth: isCompany ? undefined : dateOfBirth,
    nomineeAge: ageToSend(nomineeDob) ?? nomineeAge,
    guardianDob,
  };
  return {
    zozezaSpCode: '',
    ...withPlaceholders(sent, {
      ...(!proposer.permanentAddress1 && NO_HOME), // an address may have only one line
      ...(!isUnnamed && NO_NOMINEE),
      ...NO_AGE,
      sameAdressReg: 'No',
      occupation: 'Others',
    }),
    ...(isUnnamed && { nomineeName: '', relationshipWithNominee: '' }),
    title: isCompany ? 'M/s' : title.replace('M/s', '') || 'Mr',
    ResidenceCity: city,
    ResidenceState: state,
    permanentCity: proposer.permanentCity || city,
    guardianDateOfBirth: guardianDob,
    guardianAge: ageToSend(guardianDob) ?? (isChild ? proposer.guardianAge : undefined),
  };
}

function ageToSend(birthDate?: string): string | undefined {
  return birthDate ? String(ageInYears(birthDate, new Date())) : undefined;
}

/** What was sent as a nominee may be one: only the name tells that nobody was named. */
export function knownProposer(sent: Proposer): Proposer {
  const isNamed = !!sent.nomineeName && sent.nomineeName !== NO_NOMINEE.nomineeName;
  return withoutPlaceholders(sent, { ...NO_HOME, ...(!isNamed && { ...NO_NOMINEE, ...NO_AGE }) });
}

export function withNames(entries: object, names: Partial<Record<string, string>>): object {
  return Object.fromEntries(
    Object.entries(entries).map(([name, value]) => [names[name] ?? name, value]),
  );
}

export function withOwnNames(entries: object, names: Partial<Record<string, string>>): object {
  return withNames(
    entries,
    Object.fromEntries(Object.entries(names).map(([own, name]) => [name, own])),
  );
}
