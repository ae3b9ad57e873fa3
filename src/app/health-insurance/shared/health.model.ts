import {
  AdditionMedicalDetail,
  AuthenticationData,
  ExistingInsurerData,
  OtherInsurancePolicyDetail,
  QuoteFlags,
  YesNo,
} from '../../common/common.model';

/** Answers to the health questions. Each answer also has a `…Tem` field, which is true for a "Yes". */
export interface MedicalDetails {
  medicalQuestionOne: string;
  medicalQuestionTwo: string;
  medicalQuestionThree: string;
  medicalQuestionFour: string;
  medicalQuestionFive: string;
  medicalQuestionSix: string;
  medicalQuestionSeven?: string;
  medicalQuestionOneTem: boolean;
  medicalQuestionTwoTem: boolean;
  medicalQuestionThreeTem: boolean;
  medicalQuestionFourTem: boolean;
  medicalQuestionFiveTem: boolean;
  medicalQuestionSixTem: boolean;
  medicalQuestionSevenTem?: boolean;
}

export type Habit = 'alcohol' | 'smoking' | 'narcotics' | 'anyOtherSubstance';

export type LifestyleDetails = Record<Habit | 'otherHabits', string> &
  Partial<Record<`${Habit}1`, boolean>> &
  Partial<Record<`${Habit}Quantity` | `${Habit}NumberOfYears` | 'otherHabitsPastYear', string>>;

export interface InsuredDetailsData {
  /** True for everybody who is insured. Back ends leave out people without this flag. */
  isChecked?: boolean;
  relationshipWithProposer: string;
  firstName: string;
  lastName: string;
  dateOfBirth: string;
  gender: string;
  occupation?: string;
  insuredType?: 'Adult' | 'Child';
  heightInFeet?: number;
  heightInInch?: number;
  height?: number;
  weight?: number;
  bmi?: string;
  mobileNumber?: string;
  /**
   * Whether the family switches from another insurer. Only the first person's answer is used. Saved quotes can omit it.
   */
  isInsuredOptingForPortability?: YesNo;
  /** Whether the person is old enough for the wellness benefit. */
  visiblehealthCover: boolean;
  healthAndWellnessCover: boolean;
  isHealthNWellnessBenefitCoverageSelected: YesNo;
  medicalDetails?: MedicalDetails;
  lifestyleDetails?: LifestyleDetails;
  additionMedicalDetails?: AdditionMedicalDetail[] | null;
  otherInsurancePolicyDetails?: OtherInsurancePolicyDetail[];
  claimDetails?: object[];
  portingDetails?: object[];
}

export interface ProposerDetailsData {
  firstName?: string;
  middleName?: string;
  lastName?: string;
  dateOfBirth?: string;
  gender?: string;
  emailId?: string;
  mobileNumber?: string;
  panNumber?: string;
  proposerAadharNumber?: string;
  occupation?: string;
  nationality: string;
  address1?: string;
  address2?: string;
  address3?: string;
  address4?: string;
  city?: string;
  state?: string;
  pinCode?: string;
  /** Only Tessel and the top-up plans send this field. */
  customerCategory?: '1';
  permanentAddress1?: string;
  permanentAddress2?: string;
  permanentAddress3?: string;
  permanentAddress4?: string;
  permanentCity?: string;
  permanentState?: string;
  nomineeRelationship?: string;
  nomineeFirstName?: string;
  nomineeLastName?: string;
  nomineeDateOfBirth?: string;
  nomineeGender?: string;
  nomineeAddress1?: string;
  nomineeAddress2?: string;
  nomineeCity?: string;
  nomineeState?: string;
  nomineePincode?: string;
  /** Whether the nominee lives at the proposer's address. */
  addressCheck: boolean;
  validatePan: YesNo;
  form60: YesNo;
  form49: YesNo;
  /** The signed Form 60, which replaces a missing PAN, as Base64 text. */
  uploadForm?: string;
  fileName?: string;
  authenticationData?: AuthenticationData;
  /** The code of the bank's sales person. */
  checkerId?: string;
}

/** The price of a policy for one term. */
export interface PremiumQuoteDetails {
  finalPremium: number;
  grossPremium?: number;
  basePremiumwithHospitalCashCover?: number;
  CGST?: number;
  SGST?: number;
  IGST?: number;
  UTGST?: number;
  KERALA_FLOOD_CESS?: number;
  installmentTerm?: string;
  policyStartDate?: string;
  policyExpiryDate?: string;
  /** The price of the top-up policy for each sum insured. */
  vtuSumInsuredPremiums?: Record<string, number>;
  /** Only the prices of saved quotes have this field. */
  quoteId?: string;
  referralStatus?: string;
}

/** The fields of a price request that health products share. Each product adds its covers. */
export interface CalculatePremiumData {
  elderMemberDob: string;
  planType: string;
  sumInsured?: string;
  periodOfInsurance?: string;
  installmentTerm: string;
  noOfPersons?: number;
  noOfAdults?: number;
  noOfChilds?: number;
  city?: string;
  policyStartDate?: string;
  policyExpiryDate?: string;
  version?: string;
}

export interface HealthPolicyRecord extends QuoteFlags {
  process: string;
  otpVerified: boolean;
  referralStatus: string;
  quoteId: string;
  isOfflinePaymentDone: YesNo;
  declarationsReject: YesNo;
  rejectComment: string;
  /** "Zone 1" or "Zone 2". The documents that the customer has to upload depend on the zone. */
  referalReason: string;
  offlineConsent: YesNo;
  offline: YesNo;
  isdirectCustomer: YesNo;
  eKYCVerified: string;
  authenticationData: AuthenticationData;
  calculatePremiumData: CalculatePremiumData;
  /** Empty if there is no previous insurer. Undefined if the saved quote omits whether there is one. */
  existingInsurerData?: ExistingInsurerData[];
  insuredDetailsData: InsuredDetailsData[];
  proposerDetailsData: ProposerDetailsData;
  /** The prices for one, two and three years. A saved quote has only the price of the chosen term. */
  premiumQuoteDetails: PremiumQuoteDetails[];
  agentdetails: { agentId?: string };
  /** "ruvivoUser" or "ostrelUser" if one of these banks sells the policy, and "ravododUser" for agents. */
  userType?: string;
  campaignCode?: string;
  autoRenewal?: YesNo;
  /** The customer's relationship manager and customer number at the bank Ruvivo. */
  ruvivoDetails?: {
    ruvivoAccountManagerCode?: string;
    lgName?: string;
    ruvivoCustomerId?: string;
    loanNumber?: string;
  };
  cKYCNumber?: string;
  /** The status of the saved quote, for example "B" for a paid one. */
  quoteStatus?: string;
  ruvivoOffline?: YesNo;
  /** Whether the customer switches from another insurer. Only some products send this field. */
  isPortablePolicy?: YesNo;
  /** Whether the policy is for a loan. Only some products send this field. */
  isLoanApplicable?: boolean;
  groupCompanyName?: string;
  /** The name of the bank's sales person. */
  spName?: string;
}

/** The name of the requested operation, which back ends expect in the body of the request. */
export const PRICE_PROCESS_FIELD = { process: 'calculatePremium' };
export const SAVE_PROCESS_FIELD = { process: 'CalculatePremiumProposerAndInsured' };

export function newInsured(relationshipWithProposer: string): InsuredDetailsData {
  return {
    isChecked: true,
    relationshipWithProposer,
    firstName: '',
    lastName: '',
    dateOfBirth: '',
    gender: '',
    isInsuredOptingForPortability: 'No',
    visiblehealthCover: false,
    healthAndWellnessCover: false,
    isHealthNWellnessBenefitCoverageSelected: 'No',
  };
}

/** Returns the default answers for a person who hasn't been asked yet. Back ends expect "false" as the first answer. */
export function newMedicalDetails(): MedicalDetails {
  return {
    medicalQuestionOne: 'false',
    medicalQuestionTwo: 'No',
    medicalQuestionThree: 'No',
    medicalQuestionFour: 'No',
    medicalQuestionFive: 'No',
    medicalQuestionSix: 'No',
    medicalQuestionOneTem: false,
    medicalQuestionTwoTem: false,
    medicalQuestionThreeTem: false,
    medicalQuestionFourTem: false,
    medicalQuestionFiveTem: false,
    medicalQuestionSixTem: false,
  };
}

export function newLifestyleDetails(): LifestyleDetails {
  return {
    alcohol: 'No',
    smoking: 'No',
    narcotics: 'No',
    anyOtherSubstance: 'No',
    otherHabits: 'No',
  };
}

export function newProposer(): ProposerDetailsData {
  return {
    nationality: 'Indian',
    addressCheck: false,
    validatePan: 'No',
    form60: 'No',
    form49: 'No',
  };
}
