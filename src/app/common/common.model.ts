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
  portingReason?: string[];
}

/** What the thank-you screen tells, as it came with the address. */
export interface ThankYouModel {
  quoteId?: string;
  transactionNo?: string;
  status?: string;
  premium?: string;
}

/** Asks for a quote to be taken on, or for something to be done with it on the way there. */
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

/** What an agent looks for among the quotes; empty texts match everything. */
export interface QuoteSearch {
  authenticationData?: AuthenticationData;
  mobileNumber: string;
  quoteId: string;
  /** "D" draft, "Q" quoted, "B" paid */
  status: string;
  policyNumber?: string;
  /** From 0 */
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
  /** How the insurer has decided, where that says more. */
  state?: string;
  /** It has become a policy. */
  issued: boolean;
  policyCode?: string;
  expiryDate?: string;
}

export interface QuotePage {
  rows: readonly QuoteRow[];
  /** Not every back end tells these two. */
  pages?: number;
  total?: number;
  /** Only some rows of the page were wanted. Without any, it is shown all the same. */
  isNarrowed?: true;
}

/** A document of a proposal; without a file, only the consent to the declarations. */
export interface UploadFileData {
  quoteId: string;
  hasUploadFile: boolean;
  /** The customer consents online, not by a signed proposal form. */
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
  /** '' where the back end hands out none. */
  documentId: string;
  documentName: string;
  fileType: string;
}

/** A premium paid by cheque or out of an agent's receipts. What does not apply is null or ''. */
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

/** A payment that a partner bank has taken. */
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

/** Asks for the proposal document: to download, or by mail. */
export interface PrintProposal {
  authenticationData?: AuthenticationData;
  quoteId: string;
  mobileNumber: string;
  download: 'Yes' | '';
  email: 'Yes' | '';
  status?: '';
}

/** Money that an agent has paid to the insurer already. */
export interface Receipt {
  receiptNumber: string;
  amount: number;
  balanceAmount: number;
}
