import { AuthenticationData, YesNo } from '../../common/common.model';
import { SummaryRecord } from '../../common/summary/summary.rules';

/** "Bundled": damage and liability for a new two-wheeler. "StandAlone": damage only, for registered vehicles. */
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

/** The entries under the back end's names. `toMotorRequest` adds fields that are calculated from them. */
export interface Vehicle
  extends
    Partial<Record<VehicleText, string>>,
    Partial<Record<AddOn, boolean>>,
    Partial<Record<VehicleAnswer, YesNo>> {
  typeOfCover: CoverType | '';
  /** dd/MM/yyyy HH:mm:ss */
  policyStartDate: string;
  /** Saved quotes may omit this field and the next three. */
  vehicleRegisteredInTheNameOf?: 'Individual' | 'company';
  isPreviousPolicyHolder?: 'true' | 'false';
  vehicleInspectionReport?: 'true' | 'false';
  luxuryVehicle?: boolean;
  /** Whether there is a pollution certificate. For two-wheelers, only its number is sent. */
  validPUCAvailable?: 'yes' | 'no';
  /** Names, separated by commas. */
  addOnsOptedInPreviousPolicy: string;
  /** The insurer's value of the vehicle, and the chosen one. */
  idv?: number;
  modifiedIdv?: number;
  /** The difference between the insurer's value and the chosen one, in percent. */
  discountIdvPercent?: number;
  loading?: number;
  addlDiscount?: number;
  voluntaryDeductible?: number;
  /** Term of the owner's accident cover in years. Other channels sell longer terms than this app. */
  cpaPolicyTerm?: number;
  electricalAccessories?: { electronicAccessoriesDetails: Accessory[] };
  nonElectricalAccesories?: { nonelectronicAccessoriesDetails: Accessory[] };
  tyrecoverArray?: { tyreCover: Tyre[] };
}

/**
 * The `Residence…` fields have the vehicle's registration address, the `permanent…` fields the proposer's own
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

/** The separate liability policy that own-damage cover requires. */
export type LiabilityPolicy = Record<
  'tpInsurer' | 'tpPolicyNumber' | 'tpAddress1' | 'tpAddress2' | 'tpPincode',
  string
> &
  Partial<Record<'tpCity' | 'tpInceptionDate' | 'tpExpiryDate', string>> & {
    /** In years. */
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
  /** Names of the documents that the insurer requires. */
  documents: readonly string[];
  /** Known after the quote was submitted to the insurer. */
  policyId: string;
  /** Set if the current version of the quote hasn't been submitted to the insurer, as far as this browser knows. */
  isUnsent?: boolean;
  /** Set if the insurer has confirmed that it received the quote. Some confirmations have no `policyId`. */
  isReceived?: boolean;
  /** The insurer's decision in its own words, for example "Approved". */
  answer: string;
  reasons: readonly string[];
}

/** The channel in which the quote began. It is kept when the sale continues in another channel. */
export interface Channel {
  userType: string;
  campaignName: string;
  /** Code of the point of sale. */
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

/** Fields that aren't sent to the back end. */
export interface LocalMotor extends SummaryRecord {
  /** Whether the vehicle is new. */
  isNewUser: YesNo;
  occupation: string;
  /** Whether the depreciation waiver was chosen in the first form. */
  showhdnDepreciation: boolean;
  /** Why the owner has no accident cover. */
  cpaWaiwerReason: string;
  /**
   * Set if the owner's accident cover is off only because "Damage only" is selected. It is switched on again for
   * other types of cover.
   */
  ownerCoverWaits?: true;
  /**
   * The value that was chosen before the user switched between "New" and "Registered". It applies again when the user
   * switches back.
   */
  atOtherAge?: Pick<Vehicle, 'modifiedIdv'>;
  /** In percent, as the user entered it. */
  finalDiscount: string;
  price: MotorPrice;
  /** Whether the seller has continued from the price screen. */
  isFinal: boolean;
  /** Set if the seller had continued with an earlier price. */
  wasFinal?: boolean;
  /**
   * Whether the vehicle's details were saved after the last price request. The insurer checks a vehicle only when its
   * details are saved. The back end doesn't return this.
   */
  isJudged?: boolean;
  /** The insurer's decision on a referral. */
  source: string;
  referral: Referral;
  /** The start date that applies again when "The policy starts tomorrow" is unticked. */
  chosenStart?: string;
  /** Whether the quote began with the details of a cancelled policy. */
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
