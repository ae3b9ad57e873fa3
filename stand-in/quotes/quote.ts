import { AuthenticationBlock } from '../users';
import { Writing } from './writing';

export interface Numbered {
  quoteId?: string;
}

/** A product's back end: what it decides, for the services that all products share. */
export interface Product<R> {
  name: string;
  /** Quote ids begin with them. */
  letters: string;
  /** What it covers, as the chat says it, and the word by which people ask for it. */
  about: { text: string; word: string };
  /** Where its customers consent, and what the service there calls the product. */
  consent: { at: string; names: readonly string[] };
  /** The block of the agent in whose name a record is sent. */
  block(record: R): AuthenticationBlock | undefined;
  /** Refuses what no price can be given for. */
  price(record: R): Price;
  customer(record: R): Customer;
  /** Refuses a proposal that still lacks something. `paid`: how, where it is about to be. */
  checkComplete(record: R, paid?: Quote['paid']): void;
  /** Its proposals are handed in before the customer consents, and accepted with that. */
  acceptsWithConsent?(record: R): boolean;
  /** The proposal was signed on paper and lies with the insurer's operations. */
  isOnPaper?(record: R): boolean;
  /** The policy waits for a proof of address. */
  needsAddressProof?(record: R): boolean;
  /** What its replies tell beyond the least. */
  tells?: Telling;
  /** The record as the app keeps it once this quote was priced or saved. */
  pageModel(quote: Quote<R>): object;
}

/** Services promise more for some products than for others, and the app may rely on no more. */
export interface Telling {
  /** What is said of a document that was taken, where the words matter. */
  uploaded?: string;
  /** What is said of declarations that come without a document, where anything is. */
  declared?(quote: Pick<Quote, 'paid'>): string;
  /** The list of documents has their names and numbers, not only their types. */
  documentsByName?: true;
  /** A list of quotes tells how many there are. */
  counts?: true;
  /** A list of quotes tells when they were made. */
  quoteDates?: true;
  /** How it writes what other services write otherwise. */
  writing?: readonly Writing[];
}

export interface Price {
  /** What has to be paid now. */
  due: number;
  /** Further prices that a request may name, such as those of the other terms. */
  otherPrices: number[];
  /** How many rupees may be missing to the premium, if not as many as usual. */
  mayLack?: number;
  /** The premium is not paid at once for the whole term. */
  inInstalments?: boolean;
  startDate: Date;
  expiryDate: Date;
  /** "STP": can be accepted without an underwriter. */
  referral: string;
}

/** The proposer, as far as known, under the names that most products give the fields. */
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
  /** "Yes": a signed Form 60 stands in for the PAN. */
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

/** A quote with everything that was sent for it, and how far the sale has come. */
export interface Quote<R = unknown> extends Price {
  id: string;
  product: Product<R>;
  record: R;
  /** Who made it. */
  agentId: string;
  createdOn: Date;
  /** Only its price was asked for, nothing saved under its number yet: no search finds it. */
  isUnsaved?: boolean;

  linkSent: boolean;
  declared: boolean;
  /** The one-time code last sent to the customer; empty once it was used. */
  code: string;
  /** The customer has consented with such a code. */
  otpVerified: boolean;
  formSigned: boolean;
  /** Unset until the KYC check has ended. */
  kycVerified?: boolean;
  accepted: boolean;
  /** The proposal came before the consent. */
  isAhead?: boolean;
  paid: '' | 'online' | 'offline';
  /** A payment was noted that doesn't pay the premium. */
  isChequeNoted?: true;
  /** A bank's customer was asked to consent to an offline payment, and has done so. */
  offline: YesNo;
  ruvivoOffline: YesNo;
  offlineConsent: YesNo;
  documents: StoredDocument[];
}
