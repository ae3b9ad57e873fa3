import { AuthenticationData, YesNo } from '../../common/common.model';
import { SummaryRecord } from '../../common/summary/summary.rules';

/** "Bundled" is for new two-wheelers, "StandAlone" for registered vehicles. */
export type CoverType = 'Bundled' | 'Comprehensive' | 'StandAlone' | 'LiabilityOnly';

export interface Accessory {
  /** Of whatever kind */
  NameOfElectronicAccessories: string;
  Value: string;
}

export interface Tyre {
  makeOfTyre: string;
  variant: string;
  dottyreIdentificationNo: string;
}

type VehicleText =
  | 'rtoName'
  | 'carRegisteredCity'
  | 'registrationState'
  | 'registrationNumber'
  | 'vehicleRegDate'
  | 'yearOfManufacture'
  | 'vehicleManufacturerName'
  | 'vehicleModelCode'
  | 'modelName'
  | 'typeOfBody'
  | 'fuelType'
  | 'vehicleClass'
  | 'seatingCapacity'
  | 'engineCapacityAmount'
  | 'typeOfUsage'
  | 'previousPolicyExpiryDate'
  | 'ncbprevious'
  | 'previousPolicyType'
  | 'previousInsurerName'
  | 'previousInsurerBranch'
  | 'previousinsurersCorrectAddress'
  | 'previousinsurersCorrectAddress1'
  | 'previousinsurersCorrectAddress2'
  | 'previousPolicyNo'
  | 'previousTPInsurer'
  | 'previousInsurerAddressLine1'
  | 'previousInsurerAddressLine2'
  | 'previousInsurerAddressLine3'
  | 'previousTPPolicyNo'
  | 'previousTPExpiryDate'
  | 'companyNameForCar'
  | 'cpaSumInsured'
  | 'accidentCoverForPaidDriver'
  | 'personalAccidentCoverForUnnamedPassengers'
  | 'enhancedPACoverForCpa'
  | 'enhancedPACoverForPaidDriver'
  | 'enhancedPACoverForUnnamedPassengers'
  | 'PUCnumber'
  | 'PUCValidUpto'
  | 'engineNumber'
  | 'chassisNumber'
  | 'financierName'
  | 'serviceProvider'
  | 'VIRNumber'
  | 'vIRStatus'
  | 'vehicleInspectionDate'
  | 'proposalDate'
  | 'tPState'
  | 'productName'
  | 'paPaidDriverTerm'
  | 'fastTagId'
  | 'vehicleMostlyDrivenOn'
  | 'vehicleOwnership'
  | 'tppdLimit';

export type AddOn =
  'hdnDepreciation' | 'hdnEngineProtector' | 'hdnFullInvoice' | 'hdnRoadSideAssistance';

type VehicleAnswer =
  | 'cpaCoverisRequired'
  | 'claimsMadeInPreviousPolicy'
  | 'vechileOwnerShipChanged'
  | 'sameasPreviousODPolicyDetails'
  | 'companyUse'
  | 'vehicleFittedWithSideCar'
  | 'fibreglass'
  | 'towingChargesCover'
  | 'geoExtension'
  | 'geographyExtension'
  | 'isGeoExtension_Tp'
  | 'legalliabilityToPaidDriver'
  | 'fullInvoicePlan1'
  | 'unknownParking'
  | 'coveredParkingNotBasement'
  | 'coveredParkingOrGroundParking';

/** What was chosen, under the back end's names. What follows from it is added to each request. */
export interface Vehicle
  extends
    Partial<Record<VehicleText, string>>,
    Partial<Record<AddOn, boolean>>,
    Partial<Record<VehicleAnswer, YesNo>> {
  typeOfCover: CoverType | '';
  /** dd/MM/yyyy HH:mm:ss */
  policyStartDate: string;
  /** Not every saved quote tells the next ones. */
  vehicleRegisteredInTheNameOf?: 'Individual' | 'company';
  isPreviousPolicyHolder?: 'true' | 'false';
  vehicleInspectionReport?: 'true' | 'false';
  luxuryVehicle?: boolean;
  /** Whether there is a pollution certificate. Two-wheelers tell it by its number alone. */
  validPUCAvailable?: 'yes' | 'no';
  /** Names with commas between them */
  addOnsOptedInPreviousPolicy: string;
  /** What the vehicle is worth by the first price, and what was chosen. */
  idv?: number;
  modifiedIdv?: number;
  /** By how many percent the chosen value is another one */
  discountIdvPercent?: number;
  loading?: number;
  addlDiscount?: number;
  voluntaryDeductible?: number;
  /** For how many years the owner is covered. Other channels sell more than the usual. */
  cpaPolicyTerm?: number;
  electricalAccessories?: { electronicAccessoriesDetails: Accessory[] };
  nonElectricalAccesories?: { nonelectronicAccessoriesDetails: Accessory[] };
  tyrecoverArray?: { tyreCover: Tyre[] };
}

/** The `Residence…` fields are where the vehicle is registered, the `permanent…` ones where the proposer lives. */
export type Proposer = Partial<
  Record<
    | 'title'
    | 'occupation'
    | 'zozezaSpCode'
    | 'firstName'
    | 'lastName'
    | 'dateOfBirth'
    | 'mobileNo'
    | 'emailId'
    | 'aadharNumber'
    | 'panNumber'
    | 'GSTIN'
    | 'ResidenceAddressOne'
    | 'ResidenceAddressTwo'
    | 'ResidencePinCode'
    | 'permanentAddress1'
    | 'permanentAddress2'
    | 'permanentCity'
    | 'permanentState'
    | 'permanentPincode'
    | 'nomineeName'
    | 'nomineeDob'
    | 'nomineeAge'
    | 'relationshipWithNominee'
    | 'guardianDob'
    | 'guardianAge',
    string
  >
> & { sameAdressReg?: YesNo };

/** The liability policy beside which own damage alone is insured. */
export type LiabilityPolicy = Record<
  'tpInsurer' | 'tpPolicyNumber' | 'tpAddress1' | 'tpAddress2' | 'tpPincode',
  string
> &
  Partial<Record<'tpCity' | 'tpInceptionDate' | 'tpExpiryDate', string>> & {
    /** In years */
    tpPolicyTerm?: number;
  };

export type MotorPrice = Partial<
  Record<
    | 'PREMIUM'
    | 'CGST'
    | 'SGST'
    | 'UTGST'
    | 'IGST'
    | 'IDV'
    | 'MINIMUM_IDV'
    | 'MAXIMUM_IDV'
    | 'TECHNICAL_DISCOUNT'
    | 'FINAL_DISCOUNT'
    | 'VEHICLE_AGE'
    | 'POLICY_TERM',
    number
  > &
    Record<'QUOTE_ID' | 'POLICY_START_DATE' | 'POLICY_EXPIRY_DATE', string>
>;

/** What the insurer wants to see before it sells, if it wants to. */
export interface Referral {
  isNeeded: boolean;
  /** The documents that must be there, by name */
  documents: readonly string[];
  /** Known once the quote was handed over. */
  policyId: string;
  /** The insurer has to get the quote as it is now. Whether it has, nobody here knows: it may have come from elsewhere. */
  isUnsent?: boolean;
  /** The insurer has confirmed that it got the quote. Not every confirmation has a `policyId`. */
  isReceived?: boolean;
  /** What the insurer says of it, in its own words */
  answer: string;
  reasons: readonly string[];
}

/** Through whom a quote was begun. That stays, wherever it goes on. */
export interface Channel {
  userType: string;
  campaignName: string;
  /** Of a point of sale */
  posCode: string;
  posOpted: boolean;
}

export interface MotorRecord extends LocalMotor {
  quoteId: string;
  authenticationDetails: AuthenticationData;
  vehicleDetails: Vehicle;
  proposerDetails: Proposer;
  existingTPPolicyDetails: LiabilityPolicy;
  /** As far as a saved quote tells it */
  channel: Partial<Channel>;
}

/** What stays in the browser. */
export interface LocalMotor extends SummaryRecord {
  /** The vehicle is new. */
  isNewUser: YesNo;
  occupation: string;
  /** The depreciation waiver was wanted from the start. */
  showhdnDepreciation: boolean;
  /** Why there is no cover for the owner who drives. */
  cpaWaiwerReason: string;
  /** It was chosen, but not for own damage alone, which somebody looks at now. */
  ownerCoverWaits?: true;
  /** The value that was chosen for a registered vehicle, while it is new, and the other way round. */
  atOtherAge?: Pick<Vehicle, 'modifiedIdv'>;
  /** In percent, as it was typed */
  finalDiscount: string;
  price: MotorPrice;
  /** The quote has gone on from its price. */
  isFinal: boolean;
  /** It has done so with an earlier one. */
  wasFinal?: boolean;
  /**
   * The insurer judges a vehicle whenever its details are saved, but not with a price. Only this browser knows which
   * of them came last.
   */
  isJudged?: boolean;
  /** How the insurer has decided on a referral */
  source: string;
  referral: Referral;
  /** The start that "tomorrow" stands in for */
  chosenStart?: string;
  /** It has begun with what was known from a cancelled policy. */
  isCarriedOver?: boolean;
}

export function newMotorRecord(): MotorRecord {
  return {
    quoteId: '',
    authenticationDetails: {},
    vehicleDetails: newVehicle(),
    proposerDetails: {},
    existingTPPolicyDetails: newLiabilityPolicy(),
    channel: {},
    isPaymentDone: 'No',
    sendLinkToCustomer: 'No',
    declarations: 'No',
    documentUpload: 'No',
    isNewUser: 'No',
    occupation: '',
    showhdnDepreciation: false,
    cpaWaiwerReason: '',
    finalDiscount: '',
    price: {},
    isFinal: false,
    source: '',
    referral: { isNeeded: false, documents: [], policyId: '', answer: '', reasons: [] },
  };
}

export function newVehicle(): Vehicle {
  return {
    typeOfCover: '',
    policyStartDate: '',
    vehicleRegisteredInTheNameOf: 'Individual',
    isPreviousPolicyHolder: 'true',
    vehicleInspectionReport: 'false',
    addOnsOptedInPreviousPolicy: '',
    luxuryVehicle: false,
  };
}

export function newLiabilityPolicy(): LiabilityPolicy {
  return {
    tpAddress1: '',
    tpAddress2: '',
    tpInsurer: '',
    tpPincode: '',
    tpPolicyNumber: '',
  };
}
