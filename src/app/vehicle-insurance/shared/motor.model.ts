import { AuthenticationData, YesNo } from '../../common/common.model';
import { SummaryRecord } from '../../common/summary/summary.rules';

/**
 * The type of cover. "Bundled": damage and liability for a new two-wheeler. "StandAlone": damage only, for a registered
 * vehicle.
 */
export type CoverType = 'Bundled' | 'Comprehensive' | 'StandAlone' | 'LiabilityOnly';

export interface Accessory {
  /** Despite its name, this field is also used for accessories that aren't electrical. */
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

/** The vehicle's details and covers, with the back end's field names. `toMotorRequest` adds calculated fields. */
export interface Vehicle
  extends
    Partial<Record<VehicleText, string>>,
    Partial<Record<AddOn, boolean>>,
    Partial<Record<VehicleAnswer, YesNo>> {
  typeOfCover: CoverType | '';
  /** Date and time as dd/MM/yyyy HH:mm:ss. */
  policyStartDate: string;
  vehicleRegisteredInTheNameOf?: 'Individual' | 'company';
  isPreviousPolicyHolder?: 'true' | 'false';
  vehicleInspectionReport?: 'true' | 'false';
  luxuryVehicle?: boolean;
  /** Whether the vehicle has a pollution certificate. For two-wheelers, only the certificate's number is sent. */
  validPUCAvailable?: 'yes' | 'no';
  /** Names of the add-ons in the previous policy, separated by commas. */
  addOnsOptedInPreviousPolicy: string;
  /** The insurer's own value of the vehicle. `modifiedIdv` is the value that the user has chosen. */
  idv?: number;
  modifiedIdv?: number;
  /** How much the chosen value differs from the insurer's own value, in percent. */
  discountIdvPercent?: number;
  loading?: number;
  addlDiscount?: number;
  voluntaryDeductible?: number;
  /** Term of the owner's accident cover in years. By default, five years for a new vehicle, otherwise one. */
  cpaPolicyTerm?: number;
  electricalAccessories?: { electronicAccessoriesDetails: Accessory[] };
  nonElectricalAccesories?: { nonelectronicAccessoriesDetails: Accessory[] };
  tyrecoverArray?: { tyreCover: Tyre[] };
}

/**
 * The `Residence…` fields contain the vehicle's registration address, the `permanent…` fields the proposer's own
 * address.
 */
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

/** The separate liability policy that a customer needs for the type of cover "Damage only". */
export type LiabilityPolicy = Record<
  'tpInsurer' | 'tpPolicyNumber' | 'tpAddress1' | 'tpAddress2' | 'tpPincode',
  string
> &
  Partial<Record<'tpCity' | 'tpInceptionDate' | 'tpExpiryDate', string>> & {
    /** Term of the policy in years. */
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

/** The insurer's review, which some quotes need before they can be sold. */
export interface Referral {
  isNeeded: boolean;
  /** Names of the documents that the insurer requires for the review. */
  documents: readonly string[];
  /** The ID that the policy gets when the quote is submitted to the insurer. Empty until then. */
  policyId: string;
  /** Whether the quote or a correction still has to be submitted to the insurer, as far as this browser knows. */
  isUnsent?: boolean;
  /** Whether the insurer has confirmed that it received the quote. Some confirmations have no `policyId`. */
  isReceived?: boolean;
  /** The insurer's decision in its own words, for example "Approved". */
  answer: string;
  reasons: readonly string[];
}

/** The sales channel in which the quote was created. It stays the same if the sale continues in another channel. */
export interface Channel {
  userType: string;
  campaignName: string;
  posCode: string;
  posOpted: boolean;
}

export interface MotorRecord extends LocalMotor {
  quoteId: string;
  authenticationDetails: AuthenticationData;
  vehicleDetails: Vehicle;
  proposerDetails: Proposer;
  existingTPPolicyDetails: LiabilityPolicy;
  channel: Partial<Channel>;
}

/** Fields of the record that the app doesn't send when it saves a quote. */
export interface LocalMotor extends SummaryRecord {
  /** Despite its name, whether the vehicle is new. */
  isNewUser: YesNo;
  occupation: string;
  /** Whether the depreciation waiver was chosen in the first form. */
  showhdnDepreciation: boolean;
  /** Why the owner has no accident cover. */
  cpaWaiwerReason: string;
  /**
   * Set if the owner's accident cover is off only because "Damage only" is selected. Another type of cover switches it
   * on again.
   */
  ownerCoverWaits?: true;
  /**
   * The insured value that was chosen before the user switched between "New" and "Registered". It is restored when the
   * user switches back.
   */
  atOtherAge?: Pick<Vehicle, 'modifiedIdv'>;
  /** The discount in percent, as the user entered it. */
  finalDiscount: string;
  price: MotorPrice;
  /** Whether the seller has continued from the price screen to the next one. */
  isFinal: boolean;
  /** Whether `isFinal` was true before the seller changed the first form again. */
  wasFinal?: boolean;
  /**
   * Whether the insurer has checked the vehicle since the last price request. This happens when the vehicle's details
   * are saved.
   */
  isJudged?: boolean;
  /**
   * The result of the insurer's review, for example "Approved". Saved quotes contain it, and the app returns it with
   * the proposal.
   */
  source: string;
  referral: Referral;
  /** The start date that is restored when the user unticks "The policy starts tomorrow". */
  chosenStart?: string;
  /** Whether the quote was created with the details of a cancelled policy. */
  isCarriedOver?: boolean;
}

export function newMotorRecord(): MotorRecord {
  return {
    quoteId: '',
    authenticationDetails: {},
    vehicleDetails: newVehicleDetails(),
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

export function newVehicleDetails(): Vehicle {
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
