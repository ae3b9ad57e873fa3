type Amount = number | '';

/** The values that come from replies. */
export interface OlvanePrice {
  quoteId: string;
  premium: Amount;
  SGST: Amount;
  UGST: Amount;
  CGST: Amount;
  IGST: Amount;
  /** The next two dates have the format of the reply. */
  policyStartDate: string;
  policyEndDate: string;
}

type Answer = '' | 'Yes' | 'No';

export interface HealthAnswers {
  undergoneInvestigation1: Answer;
  isOMTreatment1: Answer;
  consultedDoctor1: Answer;
}

/** Entries, and values from replies. `toRequest` adds all other fields that the service wants. */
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
  /** Only the age is sent. */
  nomineeDob: string;
  /** Only the title is sent. */
  nomineeGender: string;

  fileName: string;
  /** The document as Base64 text. */
  uploadForm: string;

  otpVerified: boolean;
  isPaymentDone: 'Yes' | 'No';
  transactionNumber: string;
}
