import { AuthenticationBlock } from '../users';
import { Writing } from './writing';

export interface Numbered {
  quoteId?: string;
}

/** What the shared services need to know about a product, such as how to calculate its price. */
export interface Product<R> {
  name: string;
  /** Prefix of the quote ids, such as "VTU". */
  letters: string;
  /**
   * Texts for the chat: what the product covers, and a word by which users ask for it, such as
   * "car".
   */
  about: { text: string; word: string };
  /** Path of the consent service, and the names that its requests use for this product. */
  consent: { at: string; names: readonly string[] };
  /** Returns the agent's id and API key from a record. */
  block(record: R): AuthenticationBlock | undefined;
  /** Returns the price, or throws a `Refusal` if no price can be calculated. */
  price(record: R): Price;
  customer(record: R): Customer;
  /**
   * Throws a `Refusal` if the proposal is incomplete. `paid` is set only if the check is for a
   * payment.
   */
  checkComplete(record: R, paid?: Quote['paid']): void;
  /**
   * Whether the agent can submit the proposal before the customer has consented. The proposal is
   * then accepted as soon as the customer consents.
   */
  acceptsWithConsent?(record: R): boolean;
  /** Whether the proposal was signed on paper, so that no other consent is needed. */
  isOnPaper?(record: R): boolean;
  /** Whether the policy is issued only after a proof of address was uploaded. */
  needsAddressProof?(record: R): boolean;
  tells?: Telling;
  /** Returns the record in the format in which the app stores it. */
  pageModel(quote: Quote<R>): object;
}

/**
 * Settings for optional parts of the replies. By default, replies omit them, so that tests notice
 * if the app relies on them.
 */
export interface Telling {
  /** Status text in the reply to an upload. Set if the app checks this text. */
  uploaded?: string;
  /** Returns the reply's status text after the customer has accepted the declarations. */
  declared?(quote: Pick<Quote, 'paid'>): string;
  /** Set if lists of documents have names and ids, not only types. */
  documentsByName?: true;
  /** Set if lists of quotes contain the total number of quotes. */
  counts?: true;
  /** Set if lists of quotes contain the date on which each quote was created. */
  quoteDates?: true;
  /** Conversions of all values in the replies, for example of numbers into text. */
  writing?: readonly Writing[];
}

export interface Price {
  /** The amount to pay now, such as one instalment. */
  due: number;
  /**
   * Prices that a submitted proposal can contain in place of `due`, such as the price of another
   * term.
   */
  otherPrices: number[];
  /** Rupees that can be missing from a payment. By default, `ALLOWED_SHORTFALL`. */
  mayLack?: number;
  inInstalments?: boolean;
  startDate: Date;
  expiryDate: Date;
  /** "STP" if no underwriter has to approve the proposal, otherwise for example "REF". */
  referral: string;
}

/** The proposer's details, as far as they are known, with the same field names for all products. */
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
  /** "Yes" if the customer signs Form 60 instead of giving a PAN. */
  form60?: string;
  uploadForm?: string;
}

export type YesNo = 'Yes' | 'No';

export interface StoredDocument {
  documentId: string;
  documentName: string;
  fileType: string;
  /** The file's content in Base64. */
  content: string;
}

export interface Quote<R = unknown> extends Price {
  id: string;
  product: Product<R>;
  record: R;
  agentId: string;
  createdOn: Date;
  /**
   * Set if the app has requested a price, but not saved the quote. Searches don't find such quotes.
   */
  isUnsaved?: boolean;

  linkSent: boolean;
  declared: boolean;
  /** The last consent code that was sent to the customer. Empty after its use. */
  code: string;
  /** Whether the customer has consented by entering a one-time code. */
  otpVerified: boolean;
  formSigned: boolean;
  /** Whether the KYC check was successful. Undefined until it is finished. */
  kycVerified?: boolean;
  accepted: boolean;
  /** Set if the agent has submitted the proposal before the customer's consent. */
  isAhead?: boolean;
  paid: '' | 'online' | 'offline';
  /** Set if a cheque was recorded that is too low to pay the premium. */
  isChequeNoted?: true;
  /** "Yes" if the customer was asked to consent to an offline payment. */
  offline: YesNo;
  /** "Yes" if the customer still has to consent to a payment at the bank Ruvivo. */
  ruvivoOffline: YesNo;
  offlineConsent: YesNo;
  documents: StoredDocument[];
}
