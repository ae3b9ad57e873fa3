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
import { BaseAddressKey, Endpoint } from './api-client';
import { FieldNamesOf, NumberFields } from './normalize-reply';
import { Outcome } from './outcome';
import {
  Consent,
  createOfflinePaymentReader,
  PAGE_COUNTS,
  readBankPaymentReply,
  readConsent,
  readDocumentContent,
  readDocumentList,
  readPolicyExpiry,
  readProposalDocument,
  readProposalReply,
  readQuotePage,
  readUploadStatus,
} from './product-replies';

export interface Call<In, Out> {
  /** Set if this call has another base URL than the product's other calls. */
  base?: BaseAddressKey;
  path: string;
  /** The topic of the reply in error messages, for example "the price". */
  about?: string;
  /** Set this to get the reply as it was sent. `normalizeReply` would remove null fields. */
  skipsNormalizing?: true;
  /** By default, POST. */
  method?: 'GET' | 'POST';
  query?(request: In): Endpoint['query'];
  /** By default, the request itself. */
  body?(request: In): unknown;
  /** Also gets the request, because the meaning of some replies depends on it. */
  read(reply: unknown, request: In): Outcome<Out>;
}

export interface SavedQuoteRequest {
  quoteId: string;
  /** True if a customer opens the quote, so that the back end refuses an expired link. */
  isSendlinkExpiry: boolean;
}

export interface ConsentRequest {
  mobileNo: string;
  quoteId: string;
}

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

interface CallDefaults {
  /** The base URL for calls that don't have their own. */
  base: BaseAddressKey;
  numbers: NumberFields;
}

/** The back-end calls of a product, one for each method of `ProductService`. */
export interface Calls<R, P, S, Q> extends CommonCalls, CallDefaults {
  calculatePremium: Call<R, P>;
  saveProposer: Call<R, S>;
  retrievequotedetails: Call<SavedQuoteRequest, Q>;
}

/**
 * A product's additions to `createDefaultCalls`: functions that read replies in the product's own format, and settings
 * that differ from the default.
 */
export interface ProductCalls<R, P, S, Q> extends ChangedCalls, CallDefaults {
  /** The product's name in the back end's URLs. */
  name: string;
  calculatePremium: CallWithReader<R, P>;
  saveProposer: CallWithReader<R, S>;
  retrievequotedetails: CallWithReader<SavedQuoteRequest, Q>;
  additionalCalls?: Record<string, Call<unknown, unknown>>;
}
type ChangedCalls = { [K in keyof CommonCalls]?: Partial<CommonCalls[K]> };
type CallWithReader<In, Out> = Partial<Call<In, Out>> & Pick<Call<In, Out>, 'read'>;

/** Makes the compiler reject calls and settings that don't exist, for example misspelled ones. */
export type NoUnknownKeys<T, All> = {
  [K in keyof T]: K extends keyof All ? NoUnknownKeys<T[K], NonNullable<All[K]>> : never;
};

/**
 * Makes the compiler check that `numbers` lists all number fields of the record and the replies, and no text fields.
 */
export type CheckedNumbers<
  T extends { numbers: NumberFields; additionalCalls?: unknown },
  Known extends readonly unknown[],
> = {
  [
    Name in Exclude<FieldNames<number, T, Known>, keyof T['numbers'] | keyof typeof PAGE_COUNTS>
  ]: true;
} & { [Name in FieldNames<string, T, Known>]?: never };
type FieldNames<Kind, T extends { additionalCalls?: unknown }, Known extends readonly unknown[]> =
  | { [K in keyof Known]: FieldNamesOf<Kind, Known[K]> }[number]
  | ReplyFieldNames<Kind, T>
  | ReplyFieldNames<Kind, T['additionalCalls']>;
type ReplyFieldNames<Kind, T> = { [K in keyof T]: FieldNamesOf<Kind, ReplyOf<T[K]>> }[keyof T];
type ReplyOf<C> = C extends { read: (reply: infer Reply, ...rest: never[]) => unknown }
  ? Reply
  : never;

type CallsWithoutReader = Record<
  'calculatePremium' | 'saveProposer' | 'retrievequotedetails',
  { path: string; about: string }
>;

/**
 * Returns the calls that most products use. If a single call has another product name in its request, take it from a
 * second `createDefaultCalls` with that name.
 */
export function createDefaultCalls(productName: string): CommonCalls & CallsWithoutReader {
  const productPath = `/Product/${productName}`;
  return {
    calculatePremium: { path: `${productPath}/CalculatePremium`, about: 'the price' },
    saveProposer: { path: `${productPath}/SaveProposerAndInsuredDetails`, about: 'the proposer' },
    retrievequotedetails: { path: `${productPath}/RetreiveQuoteDeatils`, about: 'the saved quote' },
    saveGProposerDetails: {
      path: `${productPath}/GProposal`,
      about: 'the proposal',
      read: readProposalReply,
    },
    searchPendingQuotes: {
      path: `${productPath}/getAgentPendingQuotes`,
      about: 'your quotes',
      read: readQuotePage,
    },
    uploadDocument: {
      path: `${productPath}/DocumentUpload`,
      about: 'the upload',
      read: readUploadStatus,
    },
    getDocumentDetails: {
      method: 'GET',
      path: `${productPath}/DocumentDetails`,
      about: 'the documents on file',
      query: (quoteId) => ({ quoteId }),
      read: readDocumentList,
    },
    getDocumentById: {
      method: 'GET',
      path: `${productPath}/GetDocument`,
      about: 'the document',
      query: (documentId) => ({ documentId }),
      read: readDocumentContent,
    },
    offlinePayments: {
      path: `/Admin/${productName}/StatusChange`,
      about: 'the payment',
      query: createOfflinePaymentQuery,
      body: () => ({}),
      read: createOfflinePaymentReader(),
    },
    ruvivoOfflinePayments: {
      path: `${productPath}/RUVIVOPaymentService`,
      about: 'the payment',
      read: readBankPaymentReply,
    },
    getexpireyDate: {
      path: `${productPath}/getExpiryDate`,
      about: 'the policy',
      body: (policyCode) => ({ policyCode }),
      read: readPolicyExpiry,
    },
    getProposaldata: {
      path: `${productPath}/SendMailPrintPolicy`,
      about: 'the proposal',
      read: readProposalDocument,
    },
    consentState: {
      path: '/OTP/Generate',
      about: 'the consent',
      body: ({ mobileNo, quoteId }) => ({
        mobileNo,
        product: productName,
        quoteId,
        requestType: 'string',
        srnumber: 'string',
        type: 'verify',
      }),
      read: readConsent,
    },
  };
}

/** Creates a `body` function for a back end that uses other names for some fields of the request. */
export function createFieldRenamer(newNames: Partial<Record<keyof GProposal, string>>) {
  const getNewName = (field: string) => newNames[field as keyof GProposal] ?? field;
  return (request: object): object =>
    Object.fromEntries(Object.entries(request).map(([field, value]) => [getNewName(field), value]));
}

/** Returns the query parameters in the order that the back end expects. */
function createOfflinePaymentQuery(offlinePayment: StatusChange): Endpoint['query'] {
  return {
    amount1: offlinePayment.amount1,
    amount2: offlinePayment.amount2,
    apikey: offlinePayment.apikey,
    premium: offlinePayment.premium,
    bankName: offlinePayment.bankName,
    branchName: offlinePayment.branchName,
    chequeDate: offlinePayment.chequeDate,
    chequeNumber: offlinePayment.chequeNumber,
    receiptNo1: offlinePayment.receiptNo1,
    receiptNo2: offlinePayment.receiptNo2,
    shortfall: 'false',
    strBusinessType: 'NB',
    strInceptionDate: offlinePayment.strInceptionDate,
    strPaymentType: offlinePayment.strPaymentType,
    strQuoteNumber: offlinePayment.strQuoteNumber,
    strUserType: 'p',
    userRole: 'ROLE_PARTNER',
  };
}
