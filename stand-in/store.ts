import { Refusal } from './core';
import { AuthenticationBlock, authorise } from './users';

export type YesNo = 'Yes' | 'No';

export interface Customer {
  firstName: string;
  lastName: string;
  birthDate: string;
  mobile: string;
  email: string;
  pan: string;
  city: string;
}

/** What the services that all products share have to know about one. */
export interface Product<R> {
  name: string;
  /** Quote ids begin with it. */
  letters: string;
  customer(record: R): Customer;
  /** What the proposal still lacks, in words; empty when it can be accepted. */
  missing(record: R): string;
  /** In a zone 2 the policy waits for a proof of address. */
  zone(record: R): string;
}

export interface StoredDocument {
  documentId: string;
  documentName: string;
  fileType: string;
  /** Base64 */
  content: string;
}

/** A quote with everything that was sent for it, and how far the sale has come. */
export interface Quote<R = unknown> {
  id: string;
  product: Product<R>;
  record: R;
  agentId: string;
  createdOn: Date;
  /** What has to be paid now. */
  due: number;
  /** Prices that a request may name, such as those of the other terms. */
  prices: number[];
  /** Paid at once for the whole term, not in instalments. */
  annual: boolean;
  startDate: string;
  expiryDate: string;
  /** "STP": can be accepted without an underwriter. */
  referral: string;

  linkSent: boolean;
  declared: boolean;
  /** The one-time code last sent to the customer; empty once it was used. */
  code: string;
  /** The customer has consented with such a code. */
  otpVerified: boolean;
  formSigned: boolean;
  /** The signed proposal lies with the insurer's operations. */
  onPaper: boolean;
  /** Unset until the KYC check has ended. */
  kycVerified?: boolean;
  accepted: boolean;
  paid: '' | 'online' | 'offline';
  /** A bank's customer was asked to consent to an offline payment, and has done so. */
  offline: YesNo;
  ruvivoOffline: YesNo;
  offlineConsent: YesNo;
  documents: StoredDocument[];
}

const FIRST_NUMBER = 204385;
let quotes = new Map<string, Quote>();

type Priced = Pick<
  Quote,
  'due' | 'prices' | 'annual' | 'startDate' | 'expiryDate' | 'referral' | 'agentId'
>;

/** Creates the quote, or puts the new record and price into the one that has this id. */
export function saveQuote<R>(product: Product<R>, id: string, record: R, priced: Priced): Quote<R> {
  const quote = id ? quoteOf<R>(id, product) : newQuote(product, record, priced);
  if (quote.due !== priced.due) {
    if (quote.paid) throw new Refusal('The premium is paid and can no longer change');
    // Consent and acceptance were for the old price.
    Object.assign(quote, { accepted: false, otpVerified: false });
  }
  if (!quote.paid) Object.assign(quote, priced, { agentId: quote.agentId });
  quote.record = record;
  return quote;
}

function newQuote<R>(product: Product<R>, record: R, priced: Priced): Quote<R> {
  const quote: Quote<R> = {
    ...priced,
    id: `${product.letters}-${FIRST_NUMBER + quotes.size}`,
    product,
    record,
    createdOn: new Date(),
    linkSent: false,
    declared: false,
    code: '',
    otpVerified: false,
    formSigned: false,
    onPaper: false,
    accepted: false,
    paid: '',
    offline: 'No',
    ruvivoOffline: 'No',
    offlineConsent: 'No',
    documents: [],
  };
  quotes.set(quote.id, quote as Quote);
  return quote;
}

export function quoteOf<R>(id: string | undefined, product?: Product<R>): Quote<R> {
  const quote = quotes.get(id ?? '') as Quote<R> | undefined;
  if (!quote || (product && quote.product !== product)) {
    throw new Refusal(`There is no quote ${id || 'without a number'}`);
  }
  return quote;
}

export function allQuotes(): Quote[] {
  return [...quotes.values()];
}

/** An agent proves to be one; a customer needs the link that was sent for this quote. */
export function authoriseFor(quote: Quote, block: AuthenticationBlock | undefined): void {
  if (!quote.linkSent || block?.agentId) authorise(block);
}

export function isConsented(quote: Quote): boolean {
  return quote.otpVerified || quote.formSigned || quote.onPaper;
}

/** A policy is issued once it is paid, consented to and complete with its documents. */
export function isIssued<R>(quote: Quote<R>): boolean {
  const proven = quote.documents.some(({ fileType }) => fileType === 'AddressProof');
  const complete = proven || quote.product.zone(quote.record) !== 'Zone 2';
  return !!quote.paid && isConsented(quote) && complete;
}

export function policyCode(quote: Quote): string {
  return `P${quote.id.replace('-', '')}`;
}

/** Amounts are sent rounded, cut or with paise. */
export function isPrice(amount: unknown, prices: readonly number[]): boolean {
  return prices.some((price) => Math.abs(Number(amount) - price) < 1);
}

export function yesNo(value: boolean): YesNo {
  return value ? 'Yes' : 'No';
}

/** How far the sale has come, in the words of a saved quote. */
export function flags(quote: Quote) {
  return {
    sendLinkToCustomer: yesNo(quote.linkSent),
    isPaymentDone: yesNo(!!quote.paid),
    isOfflinePaymentDone: yesNo(quote.paid === 'offline'),
    declarations: yesNo(quote.declared),
    documentUpload: yesNo(quote.formSigned),
    offline: quote.offline,
    offlineConsent: quote.offlineConsent,
    ruvivoOffline: quote.ruvivoOffline,
    eKYCVerified: yesNo(!!quote.kycVerified),
  };
}

export function forgetQuotes(): void {
  quotes = new Map();
}
