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

/** A request that follows a payment or a submitted proposal, and still has to reach the back end. */
export interface PendingRequest {
  /** The product's key on the consent page, as in `/otp?productName=…`. */
  product: string;
  proposal?: GProposal;
  /** The customer's declarations, without a file. */
  upload?: UploadFileData;
  /** Set while it is unknown whether the payment has arrived. The request is sent only after that. */
  ifPaid?: true;
  /**
   * Whether the back end already had another offline payment for this quote. An offline payment in its replies may then
   * be the earlier one, so the request waits until the quote is paid.
   */
  isSecond?: boolean;
  /**
   * Set if the payment is recorded, but the quote doesn't count as paid yet. The back end may then refuse the report of
   * the payment, and the user doesn't see that refusal.
   */
  isOnlyNoted?: boolean;
  /** Why the back end has refused the request. Removed once a page has shown it. */
  refusal?: readonly string[];
}

export function quoteIdOf({ proposal, upload }: PendingRequest): string {
  return (proposal ?? upload!).quoteId;
}

export interface SentPayment {
  /** "Cheque 204411" */
  payment: string;
  /** How much of the premium the payment does not cover. */
  missing: number;
  /** Set if the premium was still unpaid after this payment. */
  isPart?: true;
  isOnline?: true;
}

/**
 * How a customer can agree to a proposal: by one-time code, by a signed form on file or on paper, by a link for an
 * offline payment, or by ticking the declarations.
 */
export type Proof = 'code' | 'form' | 'paper' | 'link' | 'declarations';

/** Fingerprints of a proposal as its summary has shown it, to find out later whether it has changed. */
export interface ShownProposal {
  /** Fingerprint of everything that the customer agrees to. */
  facts: number;
  /** Fingerprint of the facts that are marked as 'detail', or 0 if the saved quote lacks them. */
  details?: number;
  premium: number;
  /** Fingerprints of the sections, by their headings. */
  sections?: Readonly<Record<string, number>>;
}

/** Notes to find out whether the KYC check, the documents and the consent of a quote are still valid after a change. */
export interface QuoteProofs {
  /** Hashes of the name, birth date and PAN that the KYC check was made for, and of the CKYC number that it found. */
  kyc?: readonly number[];
  /** Types of the documents on file that prove something about the proposer. */
  onFile?: readonly string[];
  /** Documents on file that were given for an earlier proposer: their types, each with a hash of that person's name. */
  ofFormer?: Readonly<Record<string, number>>;
  /** The proposal that the summary has shown last. */
  shown?: ShownProposal;
  /**
   * The proposal for which each proof was given. Earlier releases have stored only its `facts`. For a proof that is
   * still missing, this is the proposal that was shown last.
   */
  given?: Partial<Record<Proof, ShownProposal | number>>;
  /** The proposal to which the customer has agreed last. */
  agreed?: ShownProposal;
  /**
   * The insurer's last reply to the proposal, and what was sent. `isAccepted` is missing if no clear reply came,
   * because the insurer may have accepted the proposal. `isBeforeCode` is set if the customer agreed by code only after
   * that.
   */
  answer?: { shown?: ShownProposal; premium: number; isAccepted?: boolean; isBeforeCode?: boolean };
}

/**
 * What the user has typed into a field, followed by the values that the record had then. If the record has another
 * value by now, that value is newer than the draft.
 */
export type DraftEntry = [typed: unknown, ...known: unknown[]];

/** Drafts by field name, nested like the form's groups. A list counts as one field. */
export interface DraftChanges {
  [name: string]: DraftEntry | DraftChanges;
}

/** How much each cover adds to the price of each term, by the name of the cover. */
export type PriceByCover = Readonly<Record<string, readonly number[] | undefined>>;

export interface LastStepChanges {
  /** The address of the step's screen. */
  address: string;
  /**
   * Set if the price has changed. `now` is 0 until the new price is known. `isShared` is set if another user has
   * changed the price, too.
   */
  price?: { before: number; now: number; isShared?: true };
  /** Names of covers that were `added` or `dropped` because of the user's entries. */
  added?: readonly string[];
  dropped: readonly string[];
  /** What another user has changed meanwhile, as a message. */
  news?: string;
}

/** A part of the record that the user can leave out and add again, for example the contents of a home. */
export interface OptionalPart {
  /** The part as the user has last entered it. */
  part: object;
  /** Whether the summary was complete with this part. */
  isComplete?: boolean;
}

/** The part of a summary section that comes from the record. */
export interface Section {
  heading: string;
  facts: readonly Fact[];
  /** Questions, each with the people who have answered "Yes". */
  answers?: readonly { ask: string; who: string }[];
}

/**
 * How to open a quote again that is in no list: by its number, from the home screen until the logout, or not at all.
 */
export type FoundBy = 'number' | 'home' | 'nothing';

/** What this browser knows about a quote besides its record. */
export interface QuoteNotes {
  /** What the user has typed into forms that are not accepted yet. */
  drafts?: Readonly<Record<string, DraftChanges | undefined>>;
  /**
   * The people in the record when the drafts were last updated. If one of them has been corrected since, a nominee in a
   * draft who is the same person is corrected, too.
   */
  people?: readonly object[];
  /**
   * The people in the record before any of them was replaced by somebody with another name. The app warns that other
   * details may still be about them. Removed when the customer agrees.
   */
  formers?: readonly object[];
  /** Keys of the drafts that conflict with another user's changes, until their form opens again. */
  contested?: readonly string[];
  /** Whether the summary was complete before. After a change, the user then skips the screens that lack nothing. */
  isComplete?: boolean;
  /**
   * The address of a form that the user has to check again before the summary, because a change elsewhere affects it.
   */
  outdated?: string;
  /** Whether the back end still lacks a part of this record. */
  isUnsaved?: boolean;
  /**
   * The merge base of `SharedQuote`, to find out what another user has changed in the saved quote. If it is empty, the
   * stored record equals the saved quote.
   */
  base?: object;
  /**
   * Set if the customer has a link to the quote, or may have one because the request got no reply. The saved quote may
   * still say "No".
   */
  isPerhapsSent?: true;
  /**
   * The address in the KYC register for the person with this PAN. `livesIn` is the town that the user has confirmed,
   * with its PIN code.
   */
  registered?: { pan: string; home: object; livesIn?: string };
  /** How the user can open the quote again, if it is in no list. */
  foundBy?: FoundBy;
  /**
   * Prices of single covers. They are outdated once the premium is another one, because the people or the covers have
   * changed.
   */
  coverPrices?: { premium: number; known: PriceByCover };
  /** What the last step has changed besides the user's entries, such as the price. */
  lastStep?: LastStepChanges;
  /** The sections of the summary, which the customer reads before agreeing. */
  sections?: readonly Section[];
  /**
   * Whether the last consent code was requested for an online payment. This overrides an earlier link for an offline
   * payment.
   */
  paysOnline?: boolean;
  /** Set once the payment gateway was opened: the premium may be paid, whatever the gateway has reported. */
  wasAtGateway?: true;
  /**
   * Set if the customer has agreed, but the proposal hasn't been submitted since. `isPaid` says whether the quote was
   * already paid when the customer agreed.
   */
  agreed?: { isPaid: boolean };
  /** Optional parts by their name in the record. A part that is left out and added again keeps its entries. */
  parts?: Readonly<Record<string, OptionalPart | undefined>>;
}

/** Data that screens leave for one another, by key. Products store their records under keys of their own. */
export interface PageModels {
  /** Sent in every request. Undefined if a customer has opened a link. */
  auth: AuthenticationData;
  /** What the user may sell. */
  globals: SellerFlags;
  currentVMUserDTO: VMUserDetails;
  currentUser: IUser;
  /** The user's account in the motor back end, with its roles. */
  currentUserDTO: MotorUserSummary;
  userBlockDataResponse: unknown;
  /** The codes of the user's roles. */
  roleModules: readonly (string | number)[];
  /** `theme` is a folder in assets/theme. */
  theme: { theme: string; dark: boolean };
  apiKeyDTO: APIKeyDetails;
  /** Set for users who came in through a partner's entry, without a sign-in. */
  partnerSession: PartnerSession;
  /** What users have entered at a partner's entry: their name, code and company. */
  employeeName: string;
  employeeCode: string;
  employeegroupcompanyName: string;
  /** The address of the external site that has opened the app. */
  ExternalReturnUrl: string;

  /** In a customer's session: the agent who made the quote, with the agent's key. */
  quoteAgent: AuthenticationData;
  /** The id of the quote whose proposer the summary has to search for in the KYC register. */
  kycSearchQuoteId: string;
  /** A message for the next summary, for example from the KYC check. */
  summaryMessage: string;
  /** Set if the KYC check has changed the address, and so the price. `summaryMessage` names the new price. */
  hasZoneChanged: 'true';
  /** The list in which a seller has found the open quote, and the search there. */
  foundIn: { address: string; search: QuoteSearch };
  /** What this browser knows about each quote, by quote id. */
  notes: Readonly<Record<string, QuoteNotes | undefined>>;
  /** What is known about the proofs of each quote, by quote id. Kept after the sale. */
  proofs: Record<string, QuoteProofs>;
  /**
   * The declarations that were ticked before the KYC check or the consent page opened, with a fingerprint of the
   * summary at that time.
   */
  declarationTicks: { quoteId: string; facts?: number; ticks: readonly boolean[] };
  /** Unpaid quotes that only the home screen can open again, by quote id. */
  setAside: Readonly<Record<string, { record: object; notes: QuoteNotes }>>;
  /** The document of the last quote in `setAside`. It is removed if the session storage is full. */
  documentAside: { quoteId: string; data: string };
  /** Requests that haven't reached the back end yet, or whose refusal no page has shown. */
  pendingRequests: readonly PendingRequest[];
  /** The last payment that was sent and not refused, by quote id. */
  sentPayments: Readonly<Record<string, SentPayment | undefined>>;
  /** The payment method that was chosen before the customer was asked to agree. */
  paymentOption: 'online' | 'link' | 'offline' | 'offlineLink';
  /** Whether an offline payment follows once the customer has agreed. */
  paysAtBank: boolean;
  /** The id of the quote to which the customer has just agreed. Its proposal has to be submitted. */
  agreedQuoteId: string;
  /** The address from which the user has opened the page for a new password. */
  pageBefore: string;
  /** How the sale has ended. `firstThankYouVisit` is a date as JSON text. */
  reportedEnd: ThankYouModel;
  firstThankYouVisit: string;
  reportedStatus: string;

  /** The sum chosen on the first page of an accident plan (SPB) or of Repayo (EMI). */
  getQuoteRequestSPB: ChosenSum;
  getQuoteRequestEMI: ChosenSum;
  /** The edition of Tessel that was chosen on the home screen. */
  selectedProduct: 'thp' | 'thpGroup';
  /** Despite its name, the `status` parameter with which a sale of Devazu was opened. */
  user: string | null;
  /** Set if a quote of Hemavara was opened from a list. */
  retrieveQuoteDetails: boolean;
  /** Details of a car from its cancelled policy. */
  cancelledPolicy: object;
  /** Vehicle quotes as the insurer has received them, by quote id. */
  seenByInsurer: Readonly<Record<string, object | undefined>>;
  /**
   * Vehicle quotes that were corrected after the insurer had received them, by quote id. They are kept after the sale,
   * because the back end goes on reporting the insurer's answer to the old quote.
   */
  correctedQuotes: Readonly<Record<string, CorrectedBy | undefined>>;
}

/** "here": this browser has to send the correction to the insurer. "others": another browser does that. */
export type CorrectedBy = 'here' | 'others';

export interface ChosenSum {
  product?: { sumInsured?: number };
}

/** The keys under which some page models are stored, by their names in code. */
export const STORED_KEYS = {
  agreedQuoteId: 'sendProposalForm',
  declarationTicks: 'ticked',
  firstThankYouVisit: 'transactionTime',
  hasZoneChanged: 'iszoneChanged',
  kycSearchQuoteId: 'searchesKyc',
  paymentOption: 'paymentWay',
  paysAtBank: 'ruvivoofflineClicked',
  pendingRequests: 'owed',
  quoteAgent: 'userLoginAuth',
  reportedEnd: 'thankyouModel',
  reportedStatus: 'status',
  summaryMessage: 'message',
} as const satisfies Partial<Record<keyof PageModels, string>>;
type StoredKeys = typeof STORED_KEYS;

/** Keys that hold plain text instead of JSON. */
type PlainTextKey =
  'currentVMUser' | 'emailId' | 'from' | 'hasRolesBeenAssigned' | 'partnerAccess' | 'quorveluserId';
type StorageKeys = readonly (
  Exclude<keyof PageModels, keyof StoredKeys> | StoredKeys[keyof StoredKeys] | PlainTextKey
)[];

/**
 * Keys that stay when another session starts without a logout before: requests that the back end still has to get,
 * corrected vehicle quotes, the way back to an external site, and the theme. The logout removes them, too, but asks
 * before.
 */
export const KEYS_KEPT_FOR_NEXT_USER: readonly string[] = [
  'ExternalReturnUrl',
  'correctedQuotes',
  'owed',
  'theme',
] satisfies StorageKeys;

/** Keys that stay when the next sale begins, such as the signed-in user and their rights. All others are removed. */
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
