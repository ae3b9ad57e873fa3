import {
  BankPayment,
  GProposal,
  PolicyExpiry,
  PrintProposal,
  QuotePage,
  QuoteSearch,
  StatusChange,
  StoredDocument,
  UploadFileData,
} from '../common.model';
import { Base, Endpoint } from './api-client';
import { Outcome } from './outcome';
import {
  Consent,
  PAGES,
  paymentReader,
  readBankPayment,
  readConsent,
  readDocument,
  readDocuments,
  readExpiry,
  readProposal,
  readProposalDocument,
  readSearch,
  readUpload,
} from './product-replies';
import { NamesOf, Numbers } from './reply-form';

/** A call to a back end: where it goes, what travels, and how the reply is read. */
export interface Call<In, Out> {
  /** Where it goes elsewhere than the product's other calls. */
  base?: Base;
  path: string;
  /** What the reply is about, for when it can't be read: "the price" */
  about?: string;
  /** See `Endpoint`. */
  isOfNames?: true;
  /** POST, unless given. */
  method?: 'GET' | 'POST';
  query?(request: In): Endpoint['query'];
  /** Without it, the request travels as it is. */
  body?(request: In): unknown;
  /** Also gets the request: some calls are answered in several ways, by what was asked. */
  read(reply: unknown, request: In): Outcome<Out>;
}

export interface SavedQuoteRequest {
  quoteId: string;
  /** True when a customer asks: their link is refused once it has expired. */
  isSendlinkExpiry: boolean;
}

export interface ConsentRequest {
  mobileNo: string;
  quoteId: string;
}

/** The calls that most back ends answer alike. */
export interface CommonCalls {
  saveGProposerDetails: Call<GProposal, string>;
  searchPendingQuotes: Call<QuoteSearch, QuotePage>;
  uploadDocument: Call<UploadFileData, string>;
  getDocumentDetails: Call<string, readonly StoredDocument[]>;
  getDocumentById: Call<string, string>;
  offlinePayments: Call<StatusChange, boolean>;
  ruvivoOfflinePayments: Call<BankPayment, void>;
  getexpireyDate: Call<string, PolicyExpiry>;
  getProposaldata: Call<PrintProposal, string>;
  consentState: Call<ConsentRequest, Consent>;
}

interface Settings {
  /** Where calls go that name no other base. */
  base: Base;
  numbers: Numbers;
}

/** A product's back-end table: an entry for each method of `ProductService`. */
export interface Calls<R, P, S, Q> extends CommonCalls, Settings {
  calculatePremium: Call<R, P>;
  saveProposer: Call<R, S>;
  retrievequotedetails: Call<SavedQuoteRequest, Q>;
}

/** What a product says for its table: how it reads its own replies, and what else isn't as usual. */
export interface OwnCalls<R, P, S, Q> extends Changed, Settings {
  /** As its back end has it in the addresses. */
  name: string;
  calculatePremium: Own<R, P>;
  saveProposer: Own<R, S>;
  retrievequotedetails: Own<SavedQuoteRequest, Q>;
  /** The calls that only this product makes. */
  more?: Record<string, Call<unknown, unknown>>;
}
type Changed = { [K in keyof CommonCalls]?: Partial<CommonCalls[K]> };
type Own<In, Out> = Partial<Call<In, Out>> & Pick<Call<In, Out>, 'read'>;

/** Refuses names in a product's table that nobody would look at. */
export type OnlyKnown<T, All> = {
  [K in keyof T]: K extends keyof All ? OnlyKnown<T[K], NonNullable<All[K]>> : never;
};

/** Refuses `numbers` that lack one of the record or of a reply, or name what is a text there. */
export type OnlyNumbers<
  T extends { numbers: Numbers; more?: unknown },
  Known extends readonly unknown[],
> = {
  [Name in Exclude<Names<number, T, Known>, keyof T['numbers'] | keyof typeof PAGES>]: true;
} & { [Name in Names<string, T, Known>]?: never };
type Names<Kind, T extends { more?: unknown }, Known extends readonly unknown[]> =
  | { [K in keyof Known]: NamesOf<Kind, Known[K]> }[number]
  | NamesRead<Kind, T>
  | NamesRead<Kind, T['more']>;
type NamesRead<Kind, T> = { [K in keyof T]: NamesOf<Kind, ReplyOf<T[K]>> }[keyof T];
type ReplyOf<C> = C extends { read: (reply: infer Reply, ...rest: never[]) => unknown }
  ? Reply
  : never;

type WithoutReader = Record<
  'calculatePremium' | 'saveProposer' | 'retrievequotedetails',
  { path: string; about: string }
>;

/**
 * The calls as most back ends have them. Where a service knows the product by another name, its call comes from the
 * usual ones of that name.
 */
export function usualCalls(name: string): CommonCalls & WithoutReader {
  const product = `/Product/${name}`;
  return {
    calculatePremium: { path: `${product}/CalculatePremium`, about: 'the price' },
    saveProposer: { path: `${product}/SaveProposerAndInsuredDetails`, about: 'the proposer' },
    retrievequotedetails: { path: `${product}/RetreiveQuoteDeatils`, about: 'the saved quote' },
    saveGProposerDetails: {
      path: `${product}/GProposal`,
      about: 'the proposal',
      read: readProposal,
    },
    searchPendingQuotes: {
      path: `${product}/getAgentPendingQuotes`,
      about: 'your quotes',
      read: readSearch,
    },
    uploadDocument: {
      path: `${product}/DocumentUpload`,
      about: 'the upload',
      read: readUpload,
    },
    getDocumentDetails: {
      method: 'GET',
      path: `${product}/DocumentDetails`,
      about: 'the documents on file',
      query: (quoteId) => ({ quoteId }),
      read: readDocuments,
    },
    getDocumentById: {
      method: 'GET',
      path: `${product}/GetDocument`,
      about: 'the document',
      query: (documentId) => ({ documentId }),
      read: readDocument,
    },
    offlinePayments: {
      path: `/Admin/${name}/StatusChange`,
      about: 'the payment',
      query: statusQuery,
      body: () => ({}),
      read: paymentReader(),
    },
    ruvivoOfflinePayments: {
      path: `${product}/RUVIVOPaymentService`,
      about: 'the payment',
      read: readBankPayment,
    },
    getexpireyDate: {
      path: `${product}/getExpiryDate`,
      about: 'the policy',
      body: (policyCode) => ({ policyCode }),
      read: readExpiry,
    },
    getProposaldata: {
      path: `${product}/SendMailPrintPolicy`,
      about: 'the proposal',
      read: readProposalDocument,
    },
    consentState: {
      path: '/OTP/Generate',
      about: 'the consent',
      body: ({ mobileNo, quoteId }) => ({
        mobileNo,
        product: name,
        quoteId,
        requestType: 'string',
        srnumber: 'string',
        type: 'verify',
      }),
      read: readConsent,
    },
  };
}

/** The body for a back end that has other names for some fields. */
export function renamed(names: Partial<Record<keyof GProposal, string>>) {
  const nameOf = (field: string) => names[field as keyof GProposal] ?? field;
  return (request: object): object =>
    Object.fromEntries(Object.entries(request).map(([field, value]) => [nameOf(field), value]));
}

/** The order is the back end's. */
function statusQuery(change: StatusChange): Endpoint['query'] {
  return {
    amount1: change.amount1,
    amount2: change.amount2,
    apikey: change.apikey,
    premium: change.premium,
    bankName: change.bankName,
    branchName: change.branchName,
    chequeDate: change.chequeDate,
    chequeNumber: change.chequeNumber,
    receiptNo1: change.receiptNo1,
    receiptNo2: change.receiptNo2,
    shortfall: 'false',
    strBusinessType: 'NB',
    strInceptionDate: change.strInceptionDate,
    strPaymentType: change.strPaymentType,
    strQuoteNumber: change.strQuoteNumber,
    strUserType: 'p',
    userRole: 'ROLE_PARTNER',
  };
}
