/**
 * Types that the requests and replies of many products share. Their field names are the back end's, misspellings
 * included.
 */

export type YesNo = 'Yes' | 'No';

/** Sent in the body of every request. Some back ends read `apiKey`, others `apikey`. */
export interface AuthenticationData {
  agentId?: string;
  apiKey?: string;
  apikey?: string;
  userName?: string;
}

/** How far a quote has come. Replies only change a flag to "Yes", never back to "No". */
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

/** Ties between the first insured person and the insurer: another policy, or a job there. */
export interface OtherInsurancePolicyDetail {
  policyNumber?: string;
  employeeNumber?: string;
}

/** The previous policy of an insured person who moves from another insurer. */
export interface ExistingInsurerData {
  insurerName?: string;
  policyNumber?: string;
  expiryDate?: string;
  portingReason?: string[];
}

/** How a sale has ended, as read from the page's query parameters. */
export interface ThankYouModel {
  quoteId?: string;
  transactionNo?: string;
  status?: string;
  premium?: string;
}

/** Submits a proposal, or sends the customer a link or the proposal form. */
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

/** A search for saved quotes. Empty texts match everything. */
export interface QuoteSearch {
  authenticationData?: AuthenticationData;
  mobileNumber: string;
  quoteId: string;
  /** "D" draft, "Q" quoted, "B" paid */
  status: string;
  policyNumber?: string;
  /** The first page is 0. */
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
  /** The insurer's decision on a referred vehicle quote: "AP" for approved. */
  state?: string;
  /** Whether the quote has become a policy. */
  issued: boolean;
  policyCode?: string;
  expiryDate?: string;
}

export interface QuotePage {
  rows: readonly QuoteRow[];
  /** Some back ends omit `pages` and `total`. */
  pages?: number;
  total?: number;
  /** Set if the app has filtered the rows, so that an empty page may be followed by pages with matches. */
  isNarrowed?: true;
}

/** A document of a proposal. Without `fileData`, the request only reports the customer's declarations. */
export interface UploadFileData {
  quoteId: string;
  hasUploadFile: boolean;
  /** Whether the customer consents online, and not with a signed proposal form. */
  isDigitalUpload: boolean;
  /** "Proposal Form", "AddressProof" … */
  fileType?: string;
  fileName?: string;
  /** Base64 */
  fileData?: string;
  declarations?: YesNo;
  offlineConsent?: YesNo;
  submitproposaltoOperations?: YesNo;
}

export interface StoredDocument {
  /** '' if the back end sends no id. */
  documentId: string;
  documentName: string;
  fileType: string;
}

/** Reports a premium that was paid by cheque or from an agent's receipts. Fields that don't apply are null or ''. */
export interface StatusChange {
  strPaymentType: 'Receipt' | 'Cheque';
  strQuoteNumber: string;
  /** dd/MM/yyyy */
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

/** A premium that a partner bank has collected. */
export interface BankPayment {
  paymentType: string;
  paymentTransactionNumber: string;
  amount: number;
  /** dd/MM/yyyy */
  date: string;
  quoteid: string;
  receiptExpiaryDate?: string;
  receiptCheck?: YesNo;
}

export interface PolicyExpiry {
  policyCode: string;
  expiryDate: string;
}

/** Requests the proposal as a PDF, to download or by e-mail. */
export interface PrintProposal {
  authenticationData?: AuthenticationData;
  quoteId: string;
  mobileNumber: string;
  download: 'Yes' | '';
  email: 'Yes' | '';
  status?: '';
}

/** A payment from an agent to the insurer. Its balance can pay premiums. */
export interface Receipt {
  receiptNumber: string;
  amount: number;
  balanceAmount: number;
}
