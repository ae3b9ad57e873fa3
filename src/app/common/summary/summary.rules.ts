import { Consent } from '../backend/product-replies';
import { QuoteFlags, YesNo } from '../common.model';
import { PickOption } from '../fields/pick.component';
import { Product } from '../record/product';
import { Proof, QuoteNotes } from '../session/page-models';
import { isAtBank, PaymentType, WAY_NAMES } from './offline-ways';

/** What a summary reads of the records; no product has all of it. */
export interface SummaryRecord extends QuoteFlags {
  otpVerified?: boolean;
  eKYCVerified?: string;
  /** "B" is paid. */
  quoteStatus?: string;
  isOfflinePaymentDone?: YesNo;
  /** A partner bank's customer is asked to agree to an offline payment, and has done so. */
  offline?: YesNo;
  offlineConsent?: YesNo;
  ruvivoOffline?: YesNo;
  /** The signed form lies with the insurer's operations. */
  submitproposaltoOperations?: YesNo;
}

/** How the premium is paid. With `offlineLink` offline, once the customer has agreed by link. */
export type PaymentWay = 'online' | 'link' | 'offline' | 'offlineLink';

export type NextStep =
  'complete' | 'hold' | 'agree' | 'submit' | 'pay' | 'finish' | Exclude<PaymentWay, 'online'>;

export interface Progress {
  isComplete: boolean;
  /** Something else has to be settled first. */
  isHeld?: boolean;
  /** False once it is paid, and for customers whose bank takes the premium. */
  paysHere: boolean;
  hasAgreed: boolean;
  /** A bank's customers agree on the way to the payment there, others may have agreed by link. */
  mayPayOffline?: boolean;
  /** How the back end last answered to the proposal, if it was sent from this browser. */
  isAccepted?: boolean;
  /**
   * The back end still reports a consent that doesn't count any more. Whoever opens a link would be told of
   * that one.
   */
  isOutdated?: boolean;
  /** The signed form lies with the insurer's operations: the proposal doesn't go out with it. */
  isOnPaper?: boolean;
}

/** The one thing that comes next. */
export function nextStep(sale: Progress, way: PaymentWay): NextStep {
  if (!sale.isComplete) return 'complete';
  const step = stepTo(sale, way);
  return sale.isHeld && step !== 'finish' ? 'hold' : step;
}

/** Whoever pays online needs no step before: it hands the proposal in, too. */
function stepTo(sale: Progress, way: PaymentWay): NextStep {
  if (sale.paysHere && way !== 'online' && sale.isOnPaper && !sale.isAccepted) return 'submit';
  if (sale.paysHere && way !== 'offline' && sale.isOutdated && !sale.hasAgreed) return 'agree';
  if (sale.paysHere && way === 'offline' && !sale.mayPayOffline && !sale.hasAgreed) return 'agree';
  if (sale.paysHere && way !== 'online') return way;
  if (!sale.hasAgreed) return 'agree';
  if (sale.paysHere) return 'pay';
  return sale.isAccepted === false ? 'submit' : 'finish';
}

/** By one-time code, or on paper. */
export function hasAgreed(record: Partial<SummaryRecord>): boolean {
  return !!record.otpVerified || isSigned(record);
}

/** How the customer has chosen to pay on the summary, on the way to the code. */
export type ChosenWay = 'online' | 'at the bank';

/** `offlineClicked`: the customer comes from the control for payments at the bank. */
export function chosenWay(
  { paysOnline }: QuoteNotes,
  offlineClicked = false,
): ChosenWay | undefined {
  if (paysOnline) return 'online';
  return offlineClicked ? 'at the bank' : undefined;
}

/**
 * Whether a code is for an offline payment, too. The record only tells that a link has once asked for one: what the
 * customer has chosen since counts before that.
 */
export function agreesOffline(
  { consent }: Pick<Product<never>, 'consent'>,
  { declarations, offline }: Partial<SummaryRecord>,
  chosen?: ChosenWay,
): boolean {
  const isAsked = !!consent.offlineStatus && declarations === 'Yes' && offline === 'Yes';
  return isAsked && !chosen;
}

/** The signed form was uploaded, or given to the insurer's operations. */
export function isSigned({
  documentUpload,
  submitproposaltoOperations,
}: Partial<SummaryRecord>): boolean {
  return documentUpload === 'Yes' || submitproposaltoOperations === 'Yes';
}

/** Some back ends report a consent to a paid quote whose declarations are still to be accepted. */
export function awaitsDeclarations(record: SummaryRecord): boolean {
  const { declarations, isPaymentDone, quoteStatus } = record;
  return isPaymentDone === 'Yes' && declarations === 'No' && quoteStatus !== 'B';
}

/** What is `known` of the consent here goes on while the service doesn't tell otherwise, or doesn't answer. */
export function consentNow(
  told: Consent | undefined,
  known: Consent,
  { lapses }: Pick<Product<never>['consent'], 'lapses'>,
): Consent {
  if (told === 'verified' || told === 'declared') return told;
  const isLost = told === 'none' ? lapses !== 'never' : told === 'untold' && lapses === 'untold';
  return isLost ? 'none' : known;
}

/** Takes over what is known of the consent. True: the declarations are accepted. */
export function takeConsent(
  record: SummaryRecord,
  consent: Consent,
  isBankUser: boolean,
  {
    declaresAtBank,
    saysWhoPaysAtBank,
  }: Pick<Product<never>['consent'], 'declaresAtBank' | 'saysWhoPaysAtBank'> = {},
): boolean {
  const { ruvivoOffline = saysWhoPaysAtBank ? 'Yes' : 'No' } = record;
  const isDeclared = consent === 'declared' && (!!declaresAtBank || ruvivoOffline !== 'Yes');
  if (consent === 'verified' || isDeclared) {
    record.declarations = 'Yes';
    record.otpVerified = consent === 'verified';
    return true;
  }
  // A bank's customer who is asked about an offline payment accepts the declarations at the bank.
  if (record.ruvivoOffline === 'Yes' && isBankUser) record.declarations = 'No';
  else record.otpVerified = false;
  return false;
}

/** Where a record has the proofs that the saved quote and its documents tell of. */
const FLAGS = {
  form: 'documentUpload',
  paper: 'submitproposaltoOperations',
  link: 'offlineConsent',
} as const satisfies Partial<Record<Proof, keyof SummaryRecord>>;

/** `isDeclared`: the declarations are accepted. */
export function proofsIn(
  record: Partial<SummaryRecord>,
  isDeclared: boolean,
): Record<Proof, boolean> {
  return {
    code: !!record.otpVerified,
    form: record[FLAGS.form] === 'Yes',
    paper: record[FLAGS.paper] === 'Yes',
    link: record[FLAGS.link] === 'Yes',
    declarations: isDeclared,
  };
}

/** Takes back what doesn't count for the proposal as it is now. */
export function leaveProofs(record: Partial<SummaryRecord>, counts: Record<Proof, boolean>): void {
  record.otpVerified &&= counts.code;
  for (const [proof, flag] of Object.entries(FLAGS)) {
    if (record[flag] === 'Yes' && !counts[proof as keyof typeof FLAGS]) record[flag] = 'No';
  }
}

/** When the look-up of what the seller may take has failed */
export const WAYS_UNKNOWN =
  'We could not load all payment methods, so receipts and cheques are not available';

/** What a seller can offer. */
interface Offer {
  isBankUser: boolean;
  /** How a premium can be paid that isn't paid online; absent for sellers who take none. */
  offline?: readonly PaymentType[];
  /** The customer can be asked by link to agree to an offline payment. */
  asksByLink: boolean;
  /** Without an address, a link would go to nobody. */
  hasEmail: boolean;
  /** Why the customer has to pay today */
  dueToday?: string;
}

const ONLINE: PickOption & { value: PaymentWay } = {
  value: 'online',
  label: 'Pay online now',
  note: 'Card, UPI or net banking',
};

/** For a customer who was asked to agree to an offline payment. */
export function customersWays(isBankUser: boolean): PickOption[] {
  const [label, note] = isBankUser
    ? ['Pay at the bank', 'Your branch collects the premium']
    : ['Your agent collects the payment', 'By cheque'];
  return [{ value: 'offline' satisfies PaymentWay, label, note }, ONLINE];
}

/** For a customer who may pay offline, too. Nobody sends a link to themselves. */
export function ownWays(offline: readonly PaymentType[]): PickOption[] {
  const label = offline.map((type) => WAY_NAMES[type]).join(' or ');
  const value = 'offline' satisfies PaymentWay;
  return [ONLINE, ...(label ? [{ value, label, note: 'Enter the details on the next page' }] : [])];
}

/** "Receipts, cheque or fund transfer" */
function namesOf(ways: readonly PaymentType[]): string {
  const [first, ...others] = ways.map((way) => WAY_NAMES[way]);
  const names = [first, ...others.map((name) => name.toLowerCase())];
  return new Intl.ListFormat('en-GB', { type: 'disjunction' }).format(names);
}

/** The call centre takes transfers, too. */
function detailsOf(ways: readonly PaymentType[] = []): string {
  const others = ways.every(isAtBank) ? [] : ways.filter(isAtBank);
  const also = others.length ? `. Also possible: ${namesOf(others).toLowerCase()}` : '';
  return `Enter the details on the next page${also}`;
}

export function waysToPay(
  record: SummaryRecord,
  { isBankUser, offline, asksByLink, hasEmail, dueToday }: Offer,
): PickOption[] {
  const agrees = hasAgreed(record) ? '' : 'agrees and ';
  const isPaidAtBank = isBankUser || !!offline?.includes('DirectDebitFromRUVIVO');
  // While nobody tells what the office takes, transfers are all that is left.
  const atOffice =
    offline?.length && offline.every(isAtBank) ? namesOf(offline) : 'Cheque or receipt';
  const label = isPaidAtBank ? 'Pay at the bank' : atOffice;
  const isOffline = !!offline?.length || isBankUser || record.offlineConsent === 'Yes';
  const ways: (PickOption & { value: PaymentWay; isOffered?: boolean })[] = [
    ONLINE,
    {
      value: 'link',
      label: 'Send a payment link',
      note: dueToday || `The customer ${agrees}pays on their own phone`,
      isOffered: hasEmail,
    },
    {
      value: 'offline',
      label,
      note: isPaidAtBank && offline?.length ? namesOf(offline) : detailsOf(offline),
      isOffered: !!offline && isOffline,
    },
    {
      value: 'offlineLink',
      label: offline ? `${label}, agree by link` : 'Agree by link',
      note: 'The customer agrees on their own phone first',
      isOffered: (!offline || isOffline) && asksByLink && hasEmail && !hasAgreed(record),
    },
  ];
  return ways.filter(({ isOffered = true }) => isOffered);
}
