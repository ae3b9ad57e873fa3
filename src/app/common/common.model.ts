/** The types of requests and replies that many products share. The back end defines the field names. */

export type YesNo = 'Yes' | 'No';

/** Identifies the seller in the body of every request. Some back ends read `apiKey`, others `apikey`. */
export interface AuthenticationData {
  agentId?: string;
  apiKey?: string;
  apikey?: string;
  userName?: string;
}

/** Which steps of a sale are done. */
export interface QuoteFlags {
  isPaymentDone: YesNo;
  sendLinkToCustomer: YesNo;
  declarations: YesNo;
  documentUpload: YesNo;
}

export interface AdditionMedicalDetail {
  nameOfIllness: string;
  monthOfDiagnosis: string;
  yearOfDiagnosis: string;
  medicationDetail: string;
  treatmentOutCome: string;
}

/** Filled in if the first insured person has another policy with this insurer, or works for it. */
export interface OtherInsurancePolicyDetail {
  policyNumber?: string;
  employeeNumber?: string;
}

/** The previous policy of a customer who is moving from another insurer. */
export interface ExistingInsurerData {
  insurerName?: string;
  policyNumber?: string;
  expiryDate?: string;
  portingReason?: string[];
}

/** How a sale has ended, from the query parameters of the thank-you page. */
export interface ThankYouModel {
  quoteId?: string;
  transactionNo?: string;
  status?: string;
  premium?: string;
}

/** A request to submit a proposal, or to send the customer a link or the proposal form. */
export interface GProposal {
  authenticationData?: AuthenticationData;
  premium: number;
  quoteId: string;
  emailId?: string;
  isOTPVerified: 'Not' | YesNo;
  referralStatus?: string;
  sendLinktoCustomer?: YesNo | 'YES' | 'NO';
  sendProposerForm?: YesNo;
  isOfflinePaymentDone?: YesNo;
  offline?: 'Yes';
  ruvivoPayment?: 'Yes';
}

/** An empty field matches every quote. */
export interface QuoteSearch {
  authenticationData?: AuthenticationData;
  mobileNumber: string;
  quoteId: string;
  /** "D" for drafts, "Q" for finished quotes, "B" for paid quotes. */
  status: string;
  policyNumber?: string;
  /** The number of the page, starting with 0. */
  pageNumber: number;
  campaignCode?: string;
}

export interface QuoteRow extends QuoteFlags {
  quoteId: string;
  quoteCreatedOn: string;
  proposerName: string;
  proposerEmailId?: string;
  proposerMobileNo?: string;
  status: string;
  /** The insurer's decision on a vehicle quote that needs its approval: "AP" for approved. */
  state?: string;
  /** Whether the quote has become a policy. */
  issued: boolean;
  policyCode?: string;
  expiryDate?: string;
}

export interface QuotePage {
  rows: readonly QuoteRow[];
  /** The number of pages. Some back ends omit `pages` and `total`. */
  pages?: number;
  total?: number;
  /** Set if the app has removed rows from the reply. Even if no row is left, the next page may have rows. */
  hasRemovedRows?: true;
}

/**
 * A request to upload a document. Without `fileData`, it only reports whether the customer accepts the declarations.
 */
export interface UploadFileData {
  quoteId: string;
  hasUploadFile: boolean;
  /** Whether the customer agrees online, instead of signing a proposal form on paper. */
  isDigitalUpload: boolean;
  /** The type of the document, such as "Proposal Form" or "AddressProof". */
  fileType?: string;
  fileName?: string;
  /** The content of the file, encoded in Base64. */
  fileData?: string;
  declarations?: YesNo;
  offlineConsent?: YesNo;
  submitproposaltoOperations?: YesNo;
}

export interface StoredDocument {
  /** '' if the back end has sent none. */
  documentId: string;
  documentName: string;
  fileType: string;
}

/** Reports a premium that was paid by cheque or from an agent's `Receipt`. Fields that don't apply are null or ''. */
export interface StatusChange {
  strPaymentType: 'Receipt' | 'Cheque';
  strQuoteNumber: string;
  /** The first day of the policy, or the date on the receipt if there is one, as dd/MM/yyyy. */
  strInceptionDate: string;
  apikey?: string;
  premium: number;
  amount1: number;
  amount2: number | '' | null;
  receiptNo1: string;
  receiptNo2: string;
  bankName: string;
  branchName: string;
  chequeDate: string;
  chequeNumber: string | null;
}

/** A premium that a partner bank has collected from the customer. */
export interface BankPayment {
  paymentType: string;
  paymentTransactionNumber: string;
  amount: number;
  /** The date of the payment, as dd/MM/yyyy. */
  date: string;
  quoteid: string;
  receiptExpiaryDate?: string;
  receiptCheck?: YesNo;
}

export interface PolicyExpiry {
  policyCode: string;
  expiryDate: string;
}

/** A request for the proposal as a PDF, to download or by e-mail. */
export interface PrintProposal {
  authenticationData?: AuthenticationData;
  quoteId: string;
  mobileNumber: string;
  download: 'Yes' | '';
  email: 'Yes' | '';
  status?: '';
}

/** Money that an agent has paid to the insurer in advance. The agent can pay premiums from the balance. */
export interface Receipt {
  receiptNumber: string;
  amount: number;
  balanceAmount: number;
}
