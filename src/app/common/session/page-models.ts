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

/** A request that follows from a payment or a submission, for the back end that has taken it. */
export interface PendingRequest {
  /** productName of /otp */
  product: string;
  proposal?: GProposal;
  /** The declarations, without a file. */
  upload?: UploadFileData;
  /** Nobody knows yet whether the payment has arrived. */
  ifPaid?: true;
  /** The insurer knew of another payment before: that it knows of one tells nothing of this. */
  isSecond?: boolean;
  /** It doesn't count as paid. So its news may be refused, as the summary says how it stands. */
  isOnlyNoted?: boolean;
  /** Why the back end has refused it, until a page has told that. */
  refusal?: readonly string[];
}

export function quoteIdOf({ proposal, upload }: PendingRequest): string {
  return (proposal ?? upload!).quoteId;
}

export interface SentPayment {
  /** "Cheque 204411" */
  payment: string;
  /** How much less than the premium it was. */
  missing: number;
  /** The premium was still unpaid after it. */
  isPart?: true;
  isOnline?: true;
}

/**
 * What speaks for a proposal: the customer's code, the signed form on file, the same on paper with the
 * insurer's operations, the yes by link to an offline payment, the declarations.
 */
export type Proof = 'code' | 'form' | 'paper' | 'link' | 'declarations';

/** A proposal as its summary shows it. */
export interface ShownProposal {
  /** Stands for all that the customer can check there. */
  facts: number;
  /** The same for what not every saved quote tells: 0 where this one doesn't. */
  details?: number;
  premium: number;
  /** The same for each section, by its heading. */
  sections?: Readonly<Record<string, number>>;
}

/** What is known of the proofs of a quote. */
export interface QuoteProofs {
  /** What the KYC check was made for, and the number that it has found. */
  kyc?: readonly number[];
  /** The types of the documents that prove something of whoever buys, as the summary has found them last. */
  onFile?: readonly string[];
  /** Those that were given for somebody who was buying before, each with what stands for the name. */
  ofFormer?: Readonly<Record<string, number>>;
  /** What the summary has shown last. */
  shown?: ShownProposal;
  /**
   * What each proof was given for: earlier releases have noted the facts alone. A proof that isn't there yet will be for what
   * is shown now.
   */
  given?: Partial<Record<Proof, ShownProposal | number>>;
  /** What the customer has agreed to last. */
  agreed?: ShownProposal;
  /** How the proposal was last answered, as it was shown, at this price. Without a yes or no, it may be accepted. */
  answer?: { shown?: ShownProposal; premium: number; isAccepted?: boolean; isBeforeCode?: boolean };
}

/** What somebody has typed over an entry, with what the record may say there: anything else is newer. */
export type DraftEntry = [typed: unknown, ...known: unknown[]];

/** Group by group; a list counts as one entry. */
export interface DraftChanges {
  [name: string]: DraftEntry | DraftChanges;
}

/** By the names of covers: what each adds in each term. */
export type PriceByCover = Readonly<Record<string, readonly number[] | undefined>>;

export interface LastStepChanges {
  /** Of its screen */
  address: string;
  /** If it is another one now. `now` is 0 until it is known. `isShared`: somebody else has changed it, too. */
  price?: { before: number; now: number; isShared?: true };
  /** The covers that have come with it, and those that could not stay, by name. */
  added?: readonly string[];
  dropped: readonly string[];
  /** What somebody else had changed meanwhile. */
  news?: string;
}

/** A part of a record that may be left out and come back. */
export interface OptionalPart {
  /** As it was told of last. */
  part: object;
  /** The summary has had everything that is asked because of it. */
  isComplete?: boolean;
}

/** A part of a summary, as far as it tells what is in the record. */
export interface Section {
  heading: string;
  facts: readonly Fact[];
  /** Questions with whom a "Yes" is about. */
  answers?: readonly { ask: string; who: string }[];
}

/** "home": only from there, until the logout. "nothing": nobody can open it again. */
export type FoundBy = 'number' | 'home' | 'nothing';

/** What this browser knows of a quote besides its record. */
export interface QuoteNotes {
  /** What was typed into its forms and not accepted yet. */
  drafts?: Readonly<Record<string, DraftChanges | undefined>>;
  /** Who was told of when the drafts last followed them. */
  people?: readonly object[];
  /** Who stood there when the first name was typed over, until somebody has agreed since. */
  formers?: readonly object[];
  /** The drafts, by key, of a form in which somebody else has changed the same, until it opens with them. */
  contested?: readonly string[];
  /** Its summary has had everything it needs: a change leads past the screens that lack nothing. */
  isComplete?: boolean;
  /** The address of a form that has to open once more before the summary, though it lacks nothing. */
  outdated?: string;
  /** The back end doesn't know all of this record yet. */
  isUnsaved?: boolean;
  /**
   * What is known of the saved quote, which somebody else may change (`SharedQuote`). Without entries: the stored record
   * is the saved quote, as it was just read.
   */
  base?: object;
  /** The customer may have a link to it, though no answer came to that, or the saved quote says "No". */
  isPerhapsSent?: true;
  /**
   * Where the KYC register says that the person with this PAN lives, and the town that was entered and that somebody has
   * said is right, with its PIN code.
   */
  registered?: { pan: string; home: object; livesIn?: string };
  /** How whoever leaves it finds it again, if not in a list. */
  foundBy?: FoundBy;
  /** What was seen of single covers. Another premium stands for other people, or another cover. */
  coverPrices?: { premium: number; known: PriceByCover };
  /** What the step that was just taken has changed besides. */
  lastStep?: LastStepChanges;
  /** What its summary tells: to be read before the customer agrees. */
  sections?: readonly Section[];
  /** The last code was asked for to pay online. A link may have asked the customer to pay offline before. */
  paysOnline?: boolean;
  /** The payment gateway was opened for it: the premium may be paid, whatever has come back. */
  wasAtGateway?: true;
  /** The customer has agreed to the proposal, paid or not, and it is still to go out for that. */
  agreed?: { isPaid: boolean };
  /** Those that were told of, by their name in the record: whoever takes one in again isn't asked anew. */
  parts?: Readonly<Record<string, OptionalPart | undefined>>;
}

/** What screens leave for one another, by key. Products keep their records under keys of their own. */
export interface PageModels {
  /** Travels in every request. There is none when a customer has opened a link. */
  auth: AuthenticationData;
  /** What may be sold. */
  globals: SellerFlags;
  currentVMUserDTO: VMUserDetails;
  currentUser: IUser;
  /** The same, as vehicles' services know them, and what those let them sell. */
  currentUserDTO: MotorUserSummary;
  userBlockDataResponse: unknown;
  /** What they may do, by the numbers of their roles. */
  roleModules: readonly (string | number)[];
  /** `theme`: a folder of assets/theme */
  theme: { theme: string; dark: boolean };
  apiKeyDTO: APIKeyDetails;
  /** How somebody came in who has no sign-in. */
  partnerSession: PartnerSession;
  /** What such people were asked on their way in. */
  employeeName: string;
  employeeCode: string;
  employeegroupcompanyName: string;
  /** The address of the outside caller who has opened the app. */
  ExternalReturnUrl: string;

  /** In a customer's session: the agent who has made the quote, with the agent's key. */
  quoteAgent: AuthenticationData;
  /** The quote whose proposer the summary has to look for in the KYC register. */
  kycSearchQuoteId: string;
  /** What a KYC check has to tell on the summary. */
  summaryMessage: string;
  /** The KYC check has led to another address, and so to another price. `message` tells it. */
  hasZoneChanged: 'true';
  /** The list in which a seller has found the quote that is open, and what was looked for there. */
  foundIn: { address: string; search: QuoteSearch };
  /** By quote */
  notes: Readonly<Record<string, QuoteNotes | undefined>>;
  /** By quote. They outlive the sale. */
  proofs: Record<string, QuoteProofs>;
  /**
   * The declarations of a quote that were ticked before the KYC check or the consent was opened, and the facts
   * that its summary showed then.
   */
  declarationTicks: { quoteId: string; facts?: number; ticks: readonly boolean[] };
  /** By quote, the unpaid ones that are found by home alone. */
  setAside: Readonly<Record<string, { record: object; notes: QuoteNotes }>>;
  /** The last document among them. It goes as soon as something else needs its room. */
  documentAside: { quoteId: string; data: string };
  /** What has not arrived yet, or was refused without anybody hearing of it. */
  pendingRequests: readonly PendingRequest[];
  /** By quote, the last payment that went out and was not refused. */
  sentPayments: Readonly<Record<string, SentPayment | undefined>>;
  /** The way to pay that was chosen before the customer was asked to agree. */
  paymentOption: 'online' | 'link' | 'offline' | 'offlineLink';
  /** The customer is asked for the consent on the way to an offline payment. */
  paysAtBank: boolean;
  /** The quote to which the customer has just agreed, so the proposal has to go out. */
  agreedQuoteId: string;
  /** The address from which somebody went to change the password. */
  pageBefore: string;
  /** How the sale has ended, and since when: the JSON text of a date. */
  reportedEnd: ThankYouModel;
  firstThankYouVisit: string;
  reportedStatus: string;

  /** The sum that was chosen on the first page of an accident plan, or of Repayo. */
  getQuoteRequestSPB: ChosenSum;
  getQuoteRequestEMI: ChosenSum;
  /** Which edition of Tessel was chosen at home. */
  selectedProduct: 'thp' | 'thpGroup';
  /** How a sale of Devazu was begun. */
  user: string | null;
  /** A quote of Hemavara was found in a list. */
  retrieveQuoteDetails: boolean;
  /** What the insurer knows of a car from its cancelled policy. */
  cancelledPolicy: object;
  /** By quote, vehicles' records as the insurer has got them. */
  seenByInsurer: Readonly<Record<string, object | undefined>>;
  /**
   * By quote, vehicles that were corrected since the insurer received them: its answer is about the quote before that. This
   * outlives the sale, because the back end goes on reporting the old answer.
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

/** These hold plain text, and no JSON. */
type PlainTextKey =
  'currentVMUser' | 'emailId' | 'from' | 'hasRolesBeenAssigned' | 'partnerAccess' | 'quorveluserId';
type StorageKeys = readonly (
  Exclude<keyof PageModels, keyof StoredKeys> | StoredKeys[keyof StoredKeys] | PlainTextKey
)[];

/**
 * What stays when somebody comes in over whoever was here: what the insurer still has to get of them, the way back to
 * an outside caller, and the colours. Only the logout, which asks, drops it.
 */
export const KEYS_KEPT_FOR_NEXT_USER: readonly string[] = [
  'ExternalReturnUrl',
  'correctedQuotes',
  'owed',
  'theme',
] satisfies StorageKeys;

/**
 * What outlives a sale: who is signed in, with what rights, and how the app was opened. When the next
 * sale begins, nothing else is left.
 */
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
  'getQuoteRequestEMI', // the sum that was chosen last on Repayo's first page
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
