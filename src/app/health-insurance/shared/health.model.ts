import {
  AdditionMedicalDetail,
  AuthenticationData,
  ExistingInsurerData,
  OtherInsurancePolicyDetail,
  QuoteFlags,
  YesNo,
} from '../../common/common.model';

/** Answers to the health questions: what is sent, and the ticks from which it is worked out. */
export interface MedicalDetails {
  medicalQuestionOne: string;
  medicalQuestionTwo: string;
  medicalQuestionThree: string;
  medicalQuestionFour: string;
  medicalQuestionFive: string;
  medicalQuestionSix: string;
  /** Only some back ends know a seventh question. */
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

/** A member of the insured family. */
export interface InsuredDetailsData {
  /** Back ends count whoever was ticked. */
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
  /** Of the first one: the family moves here from another insurer. A saved quote may keep it to itself. */
  isInsuredOptingForPortability?: YesNo;
  /** Old enough for the health-and-wellness benefit. */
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
  /** Only Tessel and the top-up plans send it. */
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
  /** The nominee lives at the proposer's address. */
  addressCheck: boolean;
  validatePan: YesNo;
  form60: YesNo;
  form49: YesNo;
  /** The signed Form 60 as Base64 text. */
  uploadForm?: string;
  fileName?: string;
  authenticationData?: AuthenticationData;
  /** The sales person at a bank. */
  checkerId?: string;
}

/** The price for one policy period. */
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
  /** Premium of the top-up by its sum insured. */
  vtuSumInsuredPremiums?: Record<string, number>;
  /** Only in a saved quote. */
  quoteId?: string;
  referralStatus?: string;
}

/** What every health product quotes; each adds its covers. */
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

/** The record of a health policy, from the first price to the policy. */
export interface HealthPolicyRecord extends QuoteFlags {
  process: string;
  otpVerified: boolean;
  referralStatus: string;
  quoteId: string;
  isOfflinePaymentDone: YesNo;
  declarationsReject: YesNo;
  rejectComment: string;
  /** "Zone 1" or "Zone 2" */
  referalReason: string;
  offlineConsent: YesNo;
  offline: YesNo;
  isdirectCustomer: YesNo;
  eKYCVerified: string;
  authenticationData: AuthenticationData;
  calculatePremiumData: CalculatePremiumData;
  /** Missing where nobody knows it. */
  existingInsurerData?: ExistingInsurerData[];
  insuredDetailsData: InsuredDetailsData[];
  proposerDetailsData: ProposerDetailsData;
  /** For one, two and three years; after a saved quote was read, only the chosen one. */
  premiumQuoteDetails: PremiumQuoteDetails[];
  agentdetails: { agentId?: string };
  /** "ruvivoUser", "ostrelUser" or "ravododUser" */
  userType?: string;
  campaignCode?: string;
  autoRenewal?: YesNo;
  /** Who at the bank Ruvivo looks after the customer. */
  ruvivoDetails?: {
    ruvivoAccountManagerCode?: string;
    lgName?: string;
    ruvivoCustomerId?: string;
    /** Of the customer's loan there */
    loanNumber?: string;
  };
  cKYCNumber?: string;
  /** How the saved quote stands: "B" is paid. */
  quoteStatus?: string;
  ruvivoOffline?: YesNo;
  /** Not every edition has these two. */
  isPortablePolicy?: YesNo;
  isLoanApplicable?: boolean;
  groupCompanyName?: string;
  /** The sales person at a bank. */
  spName?: string;
}

/** Back ends want to hear from the record, too, what they are asked for. */
export const PRICE_PROCESS = { process: 'calculatePremium' };
export const SAVE_PROCESS = { process: 'CalculatePremiumProposerAndInsured' };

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

/** The back end expects the text "false" of a first question that nobody has answered. */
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
