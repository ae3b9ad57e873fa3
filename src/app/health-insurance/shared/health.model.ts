import {
  AdditionMedicalDetail,
  AuthenticationData,
  ExistingInsurerData,
  OtherInsurancePolicyDetail,
  QuoteFlags,
  YesNo,
} from '../../common/common.model';

/** Answers to the health questions. The `…Tem` fields are the answers' ticks, which are true for a "Yes". */
export interface MedicalDetails {
  medicalQuestionOne: string;
  medicalQuestionTwo: string;
  medicalQuestionThree: string;
  medicalQuestionFour: string;
  medicalQuestionFive: string;
  medicalQuestionSix: string;
  /** Only some back ends have a seventh question. */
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
  /** Back ends count only people with this flag. */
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
  /** Whether the family switches from another insurer. Only the first person has this, and saved quotes can omit it. */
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
  /** Only sent by Tessel and the top-up plans. */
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
  /** The signed Form 60 as Base64 text. */
  uploadForm?: string;
  fileName?: string;
  authenticationData?: AuthenticationData;
  /** The code of the bank's sales person. */
  checkerId?: string;
}

/** The price of one term. */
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
  /** The price of the top-up for each sum insured. */
  vtuSumInsuredPremiums?: Record<string, number>;
  /** Only in saved quotes. */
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
  /** "Zone 1" or "Zone 2" */
  referalReason: string;
  offlineConsent: YesNo;
  offline: YesNo;
  isdirectCustomer: YesNo;
  eKYCVerified: string;
  authenticationData: AuthenticationData;
  calculatePremiumData: CalculatePremiumData;
  /** [] if there is no previous insurer, undefined if the saved quote omits it. */
  existingInsurerData?: ExistingInsurerData[];
  insuredDetailsData: InsuredDetailsData[];
  proposerDetailsData: ProposerDetailsData;
  /** The prices for one, two and three years. A saved quote has only the price of the chosen term. */
  premiumQuoteDetails: PremiumQuoteDetails[];
  agentdetails: { agentId?: string };
  /** "ruvivoUser", "ostrelUser" or "ravododUser" */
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
  /** Only some editions have this field and the next one. */
  isPortablePolicy?: YesNo;
  isLoanApplicable?: boolean;
  groupCompanyName?: string;
  /** The name of the bank's sales person. */
  spName?: string;
}

/** Back ends also expect the name of the requested operation in the record. */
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

/** The back end expects the text "false" if the first question has no answer. */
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
