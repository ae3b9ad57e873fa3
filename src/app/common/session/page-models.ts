import {
  AuthenticationData,
  GProposal,
  QuoteSearch,
  ThankYouModel,
  UploadFileData,
} from '../common.model';
import { Fact } from '../look/facts.component';
import { SellerFlags } from './seller-flags';
import {
  APIKeyDetails,
  IUser,
  MotorUserSummary,
  PartnerSession,
  VMUserDetails,
} from './seller.model';

/**
 * A request that is sent after a payment or a submitted proposal. It stays stored until the back end has received it.
 */
export interface PendingRequest {
  /** The product's key in the URL of the consent page: `/otp?productName=…` */
  product: string;
  proposal?: GProposal;
  /** The customer's consent to the declarations, which is sent like a document, but without a file. */
  upload?: UploadFileData;
  /** Set if the request has to wait until the back end confirms the payment. */
  ifPaid?: true;
  /**
   * Whether the request follows a second offline payment. The back end doesn't report which of the two payments it has
   * received, so the request waits until the quote is paid.
   */
  isSecond?: boolean;
  /**
   * Set if the back end knew of the payment, but hadn't marked the quote as paid yet, when the request became due. If
   * the request only reports the payment, the app then ignores a refusal.
   */
  isOnlyNoted?: boolean;
  /** The back end's messages, if it has refused the request and no page has shown them yet. */
  refusal?: readonly string[];
}

export function getQuoteIdOfRequest({ proposal, upload }: PendingRequest): string {
  return (proposal ?? upload!).quoteId;
}

export interface SentPayment {
  /** The payment as text, for example "Cheque 204411". */
  payment: string;
  /** The part of the premium that the payment doesn't cover. */
  missing: number;
  /** Set if the quote was still unpaid after this payment, so that the customer has to pay the rest. */
  isPart?: true;
  isOnline?: true;
}

/**
 * How a customer can agree to a proposal: with a one-time code, a signed form that is uploaded ('form') or handed in
 * ('paper'), a link for an offline payment, or by ticking the declarations.
 */
export type Proof = 'code' | 'form' | 'paper' | 'link' | 'declarations';

/** Hashes of a proposal as the summary has shown it, to detect later changes. */
export interface ShownProposal {
  /** Hash of all texts that the customer agrees to, except the `details`. */
  facts: number;
  /** Hash of the facts that the summary marks as 'detail'. Some saved quotes omit them. The hash is then 0. */
  details?: number;
  premium: number;
  /** Hashes of the summary's sections, by heading. */
  sections?: Readonly<Record<string, number>>;
}

/** The proposer's details and the proposals for which a quote's KYC check, documents and consents are valid. */
export interface QuoteProofs {
  /** Hashes of the name, birth date and PAN for which the KYC check was made, and of the CKYC number that it found. */
  kyc?: readonly number[];
  /** The types of the documents about the proposer that the back end has. */
  onFile?: readonly string[];
  /**
   * The types of the documents at the back end that are about a previous proposer, each with a hash of that proposer's
   * name.
   */
  ofFormer?: Readonly<Record<string, number>>;
  /** The proposal as the summary last showed it. */
  shown?: ShownProposal;
  /**
   * The version of the proposal for which each consent is valid. For a consent that isn't given yet, this is the last
   * shown version, because the customer may be agreeing to it in another browser. Earlier releases stored only the
   * `facts` hash of the version, as a number.
   */
  given?: Partial<Record<Proof, ShownProposal | number>>;
  /** The proposal to which the customer last agreed. */
  agreed?: ShownProposal;
  /**
   * The proposal that was last sent to the insurer. `isAccepted` is undefined if no clear reply came. `isBeforeCode` is
   * set if the proposal was sent before the customer entered the one-time code.
   */
  answer?: { shown?: ShownProposal; premium: number; isAccepted?: boolean; isBeforeCode?: boolean };
}

/**
 * An unsubmitted entry: the value that the user has entered, then the field's earlier values. If the record now has a
 * value that isn't in this list, that value is newer than the entry.
 */
export type DraftEntry = [typed: unknown, ...known: unknown[]];

/**
 * The unsubmitted entries of a form, by field name. They are nested like the form's groups, but a list counts as one
 * entry.
 */
export interface DraftChanges {
  [name: string]: DraftEntry | DraftChanges;
}

/** The price of each cover, by the cover's name. The list has one amount for each policy term. */
export type PriceByCover = Readonly<Record<string, readonly number[] | undefined>>;

export interface LastStepChanges {
  /** The URL path of the screen that the user has just completed. */
  address: string;
  /**
   * Set if the price has changed. `now` is 0 until the new price is known. `isShared` is set if another user's changes
   * have also affected the price.
   */
  price?: { before: number; now: number; isShared?: true };
  /** Names of the covers that the user's entries have added to the policy. */
  added?: readonly string[];
  /** Names of the covers that the user's entries have removed from the policy. */
  dropped: readonly string[];
  /** A message about another user's changes. */
  news?: string;
}

/** An optional section of a home policy. Stored so that a user who removes it can add it again with its entries. */
export interface OptionalPart {
  /** The section as the user last entered it. */
  part: object;
  /** Whether the proposal was complete when it last included this section. */
  isComplete?: boolean;
}

export interface Section {
  heading: string;
  facts: readonly Fact[];
  /** Questions, each with the names of the people who have answered "Yes". */
  answers?: readonly { ask: string; who: string }[];
}

/**
 * How the user can reopen a quote that no list of quotes shows: by searching for its number ('number'), from the home
 * screen until the user signs out ('home'), or not at all ('nothing').
 */
export type FoundBy = 'number' | 'home' | 'nothing';

/** What this browser remembers about a quote, in addition to the quote's record. */
export interface LocalQuoteState {
  /** Entries that the user hasn't submitted yet. Each key consists of a form's URL path and its field names. */
  drafts?: Readonly<Record<string, DraftChanges | undefined>>;
  /**
   * The people in the record when the drafts were last updated. If a person's details have been corrected since, a
   * draft that names this person as the nominee gets the same correction.
   */
  people?: readonly object[];
  /**
   * The people in the record before the user entered another name for one of them. Until the customer accepts the
   * proposal, the app warns that other details may still be about the previous person.
   */
  formers?: readonly object[];
  /** Keys of drafts that conflict with another user's changes. Removed when the draft's form opens again. */
  contested?: readonly string[];
  /**
   * Whether the proposal has been complete before. After a correction, the app then skips the screens on which nothing
   * is missing.
   */
  isComplete?: boolean;
  /** The URL path of a form that the user has to check again, because a change on another screen affects it. */
  outdated?: string;
  /** Whether the record has changes that the back end hasn't saved yet. */
  isUnsaved?: boolean;
  /**
   * The earlier versions of the quote from which `SharedQuote` detects another user's changes. Empty if the stored
   * record is equal to the saved quote.
   */
  base?: object;
  /** Set if the customer has a link to the quote, or may have one because the request to send it got no reply. */
  isPerhapsSent?: true;
  /**
   * The proposer's PAN and home address in the KYC register. `livesIn` is the town and PIN code where the proposer
   * lives, as confirmed by the user.
   */
  registered?: { pan: string; home: object; livesIn?: string };
  /** How the user can open the quote again. Undefined if a list of quotes shows it. */
  foundBy?: FoundBy;
  /** The known prices of single covers. They are outdated once the quote's premium differs from this `premium`. */
  coverPrices?: { premium: number; known: PriceByCover };
  /** The effects of the last form that the user submitted, for example on the price. */
  lastStep?: LastStepChanges;
  /** The summary's sections, which the consent page shows to the customer. */
  sections?: readonly Section[];
  /**
   * Whether the last consent code was requested for an online payment. Entering the code is then no consent to an
   * offline payment, even if an earlier link asked for such a consent.
   */
  paysOnline?: boolean;
  /**
   * Set once the user has opened the payment gateway. The premium may then be paid, even if the gateway reports a
   * failure.
   */
  wasAtGateway?: true;
  /**
   * Set if the customer has accepted the proposal, but it hasn't been submitted yet. `isPaid` says whether the quote
   * was already paid at that time.
   */
  agreed?: { isPaid: boolean };
  /** Optional sections of a home policy, by their name in the record. */
  parts?: Readonly<Record<string, OptionalPart | undefined>>;
}

/** Data that screens share through session storage, by key. The products' records are stored under other keys. */
export interface PageModels {
  /** Credentials for requests to the products' back ends. Missing if a customer has opened a link. */
  auth: AuthenticationData;
  /** The products that the user may sell. */
  globals: SellerFlags;
  currentVMUserDTO: VMUserDetails;
  currentUser: IUser;
  /** The user's account in the motor back end, with its roles. */
  currentUserDTO: MotorUserSummary;
  userBlockDataResponse: unknown;
  /** The codes of the user's roles, such as 4001. */
  roleModules: readonly (string | number)[];
  /** The app's colours. `theme` is the name of a folder in assets/theme. */
  theme: { theme: string; dark: boolean };
  apiKeyDTO: APIKeyDetails;
  /** Set for users who have opened the app by a partner's start page, without signing in. */
  partnerSession: PartnerSession;
  /** The name of the employee who uses a partner's session. */
  employeeName: string;
  employeeCode: string;
  employeegroupcompanyName: string;
  /** The URL of the external website that has opened the app. The thank-you page links back to it. */
  ExternalReturnUrl: string;

  /** The agent who made the quote that a customer has opened with a link. */
  quoteAgent: AuthenticationData;
  /** The ID of the quote whose proposer the summary has to search for in the KYC register. */
  kycSearchQuoteId: string;
  /** A message that the summary shows when it opens next, for example from the KYC check. */
  summaryMessage: string;
  /**
   * Set if a home address from the KYC check has changed the price. `summaryMessage` then names the new price, so the
   * summary doesn't report it again.
   */
  hasZoneChanged: 'true';
  /**
   * The list in which a seller has found the open quote, and the search that found it. The list repeats this search
   * when the seller returns to it.
   */
  foundIn: { address: string; search: QuoteSearch };
  /** By quote ID. */
  localQuoteStates: Readonly<Record<string, LocalQuoteState | undefined>>;
  /** By quote ID. Kept after the sale, because quotes may be reopened. */
  proofs: Record<string, QuoteProofs>;
  /**
   * The declarations that the user had ticked before the KYC check or the consent page opened. They are ticked again
   * afterwards, unless `facts`, a hash of the proposal, has changed.
   */
  declarationTicks: { quoteId: string; facts?: number; ticks: readonly boolean[] };
  /** Unpaid quotes that the user can open again only from the home screen, by quote ID. */
  suspendedQuotes: Readonly<Record<string, { record: object; notes: LocalQuoteState }>>;
  /** The uploaded document of the quote that was last added to `suspendedQuotes`. Removed if session storage is full. */
  suspendedQuoteDocument: { quoteId: string; data: string };
  /** Requests that haven't reached the back end yet, or whose refusal no page has shown yet. */
  pendingRequests: readonly PendingRequest[];
  /** By quote ID: the last payment that was sent and not refused. */
  sentPayments: Readonly<Record<string, SentPayment | undefined>>;
  /** The payment method that was chosen on the summary, before the consent page opened. */
  paymentOption: 'online' | 'link' | 'offline' | 'offlineLink';
  /** Whether the customer will pay offline after agreeing to the proposal. */
  paysAtBank: boolean;
  /** The ID of the quote to which the customer has just agreed. The summary then submits its proposal. */
  agreedQuoteId: string;
  /** The URL of the page from which the user has opened "Change your password". The back arrow leads there. */
  pageBefore: string;
  /** How the sale has ended, according to the URL of the thank-you page. */
  reportedEnd: ThankYouModel;
  firstThankYouVisit: string;
  reportedStatus: string;

  /** The sum insured that the user chose on the first page of an accident plan. */
  getQuoteRequestSPB: ChosenSum;
  /** The sum insured that the user chose on the first page of Repayo. */
  getQuoteRequestEMI: ChosenSum;
  /** The edition of Tessel that was chosen on the home screen. */
  selectedProduct: 'thp' | 'thpGroup';
  /** The `status` parameter of the URL that opened a sale of Devazu. Despite its name, this isn't a user. */
  user: string | null;
  /** Whether the open quote of Hemavara was opened from a list of quotes. */
  retrieveQuoteDetails: boolean;
  /** The details of a cancelled car policy, which the user can copy into a new quote. */
  cancelledPolicy: object;
  /** Vehicle quotes as they were when the insurer received them for review, by quote ID. */
  seenByInsurer: Readonly<Record<string, object | undefined>>;
  /**
   * Vehicle quotes that were corrected after the insurer had received them, by quote ID. Kept after the sale, because
   * the back end still reports the insurer's answer to the old version.
   */
  correctedQuotes: Readonly<Record<string, CorrectedBy | undefined>>;
}

/** Which browser has to submit a corrected quote to the insurer: this browser ('here') or another one ('others'). */
export type CorrectedBy = 'here' | 'others';

export interface ChosenSum {
  product?: { sumInsured?: number };
}

/** The keys of page models in session storage, where they differ from the names in the code. */
export const STORED_KEYS = {
  agreedQuoteId: 'sendProposalForm',
  declarationTicks: 'ticked',
  firstThankYouVisit: 'transactionTime',
  hasZoneChanged: 'iszoneChanged',
  kycSearchQuoteId: 'searchesKyc',
  localQuoteStates: 'notes',
  paymentOption: 'paymentWay',
  paysAtBank: 'ruvivoofflineClicked',
  pendingRequests: 'owed',
  quoteAgent: 'userLoginAuth',
  reportedEnd: 'thankyouModel',
  reportedStatus: 'status',
  summaryMessage: 'message',
  suspendedQuoteDocument: 'documentAside',
  suspendedQuotes: 'setAside',
} as const satisfies Partial<Record<keyof PageModels, string>>;
type StoredKeys = typeof STORED_KEYS;

/** Keys in session storage that hold plain text instead of JSON. */
type PlainTextKey =
  'currentVMUser' | 'emailId' | 'from' | 'hasRolesBeenAssigned' | 'partnerAccess' | 'quorveluserId';
type StorageKeys = readonly (
  Exclude<keyof PageModels, keyof StoredKeys> | StoredKeys[keyof StoredKeys] | PlainTextKey
)[];

/**
 * Keys that stay in session storage when a partner's session replaces the current session, such as unsent requests
 * (`owed`). A logout removes these keys, too, after a warning.
 */
export const KEYS_KEPT_FOR_NEXT_USER: readonly string[] = [
  'ExternalReturnUrl',
  'correctedQuotes',
  'owed',
  'theme',
] satisfies StorageKeys;

/** Keys that stay in session storage for the next sale, such as the signed-in user and their rights. */
export const KEYS_KEPT_FOR_NEXT_SALE: readonly string[] = [
  'ExternalReturnUrl',
  'apiKeyDTO',
  'auth',
  'correctedQuotes',
  'currentUser',
  'currentUserDTO',
  'currentVMUser',
  'currentVMUserDTO',
  'documentAside',
  'emailId',
  'employeeCode',
  'employeeName',
  'employeegroupcompanyName',
  'from',
  'getQuoteRequestEMI', // the sum that was last chosen for Repayo
  'globals',
  'hasRolesBeenAssigned',
  'owed',
  'partnerAccess',
  'partnerSession',
  'proofs',
  'quorveluserId',
  'roleModules',
  'sentPayments',
  'setAside',
  'theme',
  'userBlockDataResponse',
] satisfies StorageKeys;
