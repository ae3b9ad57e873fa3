import { AuthenticationBlock } from '../users';
import { Writing } from './writing';

export interface Numbered {
  quoteId?: string;
}

/** What the shared services need to know about a product's back end. */
export interface Product<R> {
  name: string;
  /** The first letters of its quote ids. */
  letters: string;
  /** For the chat: what the product covers, and a word by which users ask for it. */
  about: { text: string; word: string };
  /** Address of the consent service, and the names of the product in its requests. */
  consent: { at: string; names: readonly string[] };
  /** Returns the agent's data in a record. */
  block(record: R): AuthenticationBlock | undefined;
  /** Returns the price, or refuses a record from which none can be calculated. */
  price(record: R): Price;
  customer(record: R): Customer;
  /** Refuses an incomplete proposal. `paid` is set when the premium is about to be paid. */
  checkComplete(record: R, paid?: Quote['paid']): void;
  /** Whether the proposal is submitted before the customer consents, and accepted with the consent. */
  acceptsWithConsent?(record: R): boolean;
  /** Whether the proposal was signed on paper and is with the insurer's operations. */
  isOnPaper?(record: R): boolean;
  /** Whether the policy is issued only with a proof of address. */
  needsAddressProof?(record: R): boolean;
  tells?: Telling;
  /** Returns the record that the app has after this quote was priced or saved. */
  pageModel(quote: Quote<R>): object;
}

/**
 * Optional parts of a product's replies. The stand-in omits them for other products, so that tests
 * notice if the app relies on them.
 */
export interface Telling {
  /** Status after the upload of a document, if the app checks the text. */
  uploaded?: string;
  /** Returns the status after declarations without a document, if there is one. */
  declared?(quote: Pick<Quote, 'paid'>): string;
  /** Set if lists of documents have names and ids, not only types. */
  documentsByName?: true;
  /** Set if lists of quotes say how many there are. */
  counts?: true;
  /** Set if lists of quotes have the dates on which they were created. */
  quoteDates?: true;
  /** How the service writes numbers, empty fields and the like. */
  writing?: readonly Writing[];
}

export interface Price {
  /** The amount to pay now. */
  due: number;
  /** Other prices that a request may contain, such as those of the other terms. */
  otherPrices: number[];
  /** Rupees that can be missing in a payment, if not `ALLOWED_SHORTFALL`. */
  mayLack?: number;
  inInstalments?: boolean;
  startDate: Date;
  expiryDate: Date;
  /** "STP" if the proposal needs no underwriter. */
  referral: string;
}

/** The known details of the proposer, with the field names of most products. */
export interface Customer {
  firstName?: string;
  lastName?: string;
  dateOfBirth?: string;
  gender?: string;
  mobileNumber?: string | number;
  emailId?: string;
  address1?: string;
  city?: string;
  state?: string;
  pinCode?: string | number;
  nomineeFirstName?: string;
  panNumber?: string;
  /** "Yes" if a signed Form 60 replaces the PAN. */
  form60?: string;
  uploadForm?: string;
}

export type YesNo = 'Yes' | 'No';

export interface StoredDocument {
  documentId: string;
  documentName: string;
  fileType: string;
  /** Base64 */
  content: string;
}

/** A quote with the record that the app has sent, and how far the sale has come. */
export interface Quote<R = unknown> extends Price {
  id: string;
  product: Product<R>;
  record: R;
  /** The agent who created the quote. */
  agentId: string;
  createdOn: Date;
  /** Set if the app has only asked for a price. Searches don't find such a quote. */
  isUnsaved?: boolean;

  linkSent: boolean;
  declared: boolean;
  /** The last code that was sent to the customer. Empty after its use. */
  code: string;
  /** Whether the customer has consented with a code. */
  otpVerified: boolean;
  formSigned: boolean;
  /** Undefined until the KYC check is finished. */
  kycVerified?: boolean;
  accepted: boolean;
  /** Set if the proposal was submitted before the customer's consent. */
  isAhead?: boolean;
  paid: '' | 'online' | 'offline';
  /** Set if a cheque was recorded that is too low to pay the premium. */
  isChequeNoted?: true;
  /** Whether a bank's customer was asked to consent to an offline payment. `offlineConsent` is the answer. */
  offline: YesNo;
  ruvivoOffline: YesNo;
  offlineConsent: YesNo;
  documents: StoredDocument[];
}
