type Amount = number | '';

export interface OlvanePrice {
  quoteId: string;
  premium: Amount;
  SGST: Amount;
  UGST: Amount;
  CGST: Amount;
  IGST: Amount;
  /** This date and `policyEndDate` have the back end's date format. */
  policyStartDate: string;
  policyEndDate: string;
}

type Answer = '' | 'Yes' | 'No';

export interface HealthAnswers {
  undergoneInvestigation1: Answer;
  isOMTreatment1: Answer;
  consultedDoctor1: Answer;
}

/** The record of a sale. `toPriceRequest` adds the other fields that the service requires. */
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
  /** Requests contain the nominee's age instead of this date. */
  nomineeDob: string;
  /** Requests contain the title "Mr" or "Ms" instead of the gender. */
  nomineeGender: string;

  fileName: string;
  /** The content of the uploaded document in Base64. */
  uploadForm: string;

  otpVerified: boolean;
  isPaymentDone: 'Yes' | 'No';
  transactionNumber: string;
}
