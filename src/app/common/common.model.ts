/** Records that many products send alike. Their field names are the back end's, misspellings included. */

export type YesNo = 'Yes' | 'No';

/** Travels in the body of every request. The back ends use either spelling of the key. */
export interface AuthenticationData {
  agentId?: string;
  apiKey?: string;
  apikey?: string;
  userName?: string;
}

/** How far a quote has come. A reply only ever raises these to "Yes". */
export interface QuoteFlags {
  isPaymentDone: YesNo;
  sendLinkToCustomer: YesNo;
  declarations: YesNo;
  documentUpload: YesNo;
}

/** An illness of an insured person. */
export interface AdditionMedicalDetail {
  nameOfIllness: string;
  monthOfDiagnosis: string;
  yearOfDiagnosis: string;
  medicationDetail: string;
  treatmentOutCome: string;
}

/** What links the first insured person with the insurer already. */
export interface OtherInsurancePolicyDetail {
  policyNumber?: string;
  employeeNumber?: string;
}

/** The previous policy of somebody who moves here from another insurer. */
export interface ExistingInsurerData {
  insurerName?: string;
  policyNumber?: string;
  expiryDate?: string;
  sumInsured?: string;
  portingReason?: string[];
}

/** What the thank-you screen tells, as it came with the address. */
export interface ThankYouModel {
  quoteId?: string;
  transactionNo?: string;
  status?: string;
  premium?: string;
}
