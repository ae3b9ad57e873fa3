type Amount = number | '';

/** What the insurer's service answers. */
export interface OlvanePrice {
  quoteId: string;
  premium: Amount;
  SGST: Amount;
  UGST: Amount;
  CGST: Amount;
  IGST: Amount;
  /** As the service writes them. */
  policyStartDate: string;
  policyEndDate: string;
}

type Answer = '' | 'Yes' | 'No';

export interface HealthAnswers {
  undergoneInvestigation1: Answer;
  isOMTreatment1: Answer;
  consultedDoctor1: Answer;
}

/** What people enter and what replies say. All else that the service wants is added on the way there. */
export interface OlvaneModel extends OlvanePrice, HealthAnswers {
  suminsured: string;
  strFirstName: string;
  strLastName: string;
  dateOfBirth: string;
  adult_1Gender: string;
  strMobileNo: string;
  strEmail: string;

  contactAddress1: string;
  contactAddress2: string;
  contactPincode: string;
  contactCity: string;
  adult_1College_Name: string;
  olvaneReferenceNumber: string;

  nomineeFirstName: string;
  nomineeLastName: string;
  nomineeRelationship: string;
  /** The service knows the age only. */
  nomineeDob: string;
  /** The service knows the title only. */
  nomineeGender: string;

  fileName: string;
  /** Base64 */
  uploadForm: string;

  otpVerified: boolean;
  isPaymentDone: 'Yes' | 'No';
  transactionNumber: string;
}
