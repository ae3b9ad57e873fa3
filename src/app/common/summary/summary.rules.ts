import { Consent } from '../backend/product-replies';
import { QuoteFlags, YesNo } from '../common.model';
import { ChoiceListOption } from '../fields/choice-list.component';
import { Product } from '../product/product';
import { Proof, QuoteNotes } from '../session/page-models';
import { isAtBank, PAYMENT_TYPE_NAMES, PaymentType } from './offline-payment-rules';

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
export type PaymentOption = 'online' | 'link' | 'offline' | 'offlineLink';

export type NextStep =
  'complete' | 'hold' | 'agree' | 'submit' | 'pay' | 'finish' | Exclude<PaymentOption, 'online'>;

export interface StepConditions {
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
export function nextStep(sale: StepConditions, option: PaymentOption): NextStep {
  if (!sale.isComplete) return 'complete';
  const step = stepToPayment(sale, option);
  return sale.isHeld && step !== 'finish' ? 'hold' : step;
}

/** Whoever pays online needs no step before: it hands the proposal in, too. */
function stepToPayment(sale: StepConditions, option: PaymentOption): NextStep {
  if (sale.paysHere && option !== 'online' && sale.isOnPaper && !sale.isAccepted) return 'submit';
  if (sale.paysHere && option !== 'offline' && sale.isOutdated && !sale.hasAgreed) return 'agree';
  if (sale.paysHere && option === 'offline' && !sale.mayPayOffline && !sale.hasAgreed)
    return 'agree';
  if (sale.paysHere && option !== 'online') return option;
  if (!sale.hasAgreed) return 'agree';
  if (sale.paysHere) return 'pay';
  return sale.isAccepted === false ? 'submit' : 'finish';
}

/** By one-time code, or on paper. */
export function hasAgreed(record: Partial<SummaryRecord>): boolean {
  return !!record.otpVerified || isSigned(record);
}

/** How the customer has chosen to pay on the summary, on the way to the code. */
export type PaymentChannel = 'online' | 'at the bank';

/** `offlineClicked`: the customer comes from the control for payments at the bank. */
export function chosenChannel(
  { paysOnline }: QuoteNotes,
  offlineClicked = false,
): PaymentChannel | undefined {
  if (paysOnline) return 'online';
  return offlineClicked ? 'at the bank' : undefined;
}

/**
 * Whether a code is for an offline payment, too. The record only tells that a link has once asked for one: what the
 * customer has chosen since counts before that.
 */
export function includesOfflineConsent(
  { consent }: Pick<Product<never>, 'consent'>,
  { declarations, offline }: Partial<SummaryRecord>,
  chosen?: PaymentChannel,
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
export function currentConsent(
  reported: Consent | undefined,
  known: Consent,
  { lapses }: Pick<Product<never>['consent'], 'lapses'>,
): Consent {
  if (reported === 'verified' || reported === 'declared') return reported;
  const isLost =
    reported === 'none' ? lapses !== 'never' : reported === 'untold' && lapses === 'untold';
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
const PROOF_FIELDS = {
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
    form: record[PROOF_FIELDS.form] === 'Yes',
    paper: record[PROOF_FIELDS.paper] === 'Yes',
    link: record[PROOF_FIELDS.link] === 'Yes',
    declarations: isDeclared,
  };
}

/** Takes back what doesn't count for the proposal as it is now. */
export function clearInvalidProofs(
  record: Partial<SummaryRecord>,
  valid: Record<Proof, boolean>,
): void {
  record.otpVerified &&= valid.code;
  for (const [proof, flag] of Object.entries(PROOF_FIELDS)) {
    if (record[flag] === 'Yes' && !valid[proof as keyof typeof PROOF_FIELDS]) record[flag] = 'No';
  }
}

/** When the look-up of what the seller may take has failed */
export const MODES_UNKNOWN =
  'We could not load all payment methods, so receipts and cheques are not available';

/** What a seller can offer. */
interface PaymentConditions {
  isBankUser: boolean;
  /** How a premium can be paid that isn't paid online; absent for sellers who take none. */
  offline?: readonly PaymentType[];
  /** The customer can be asked by link to agree to an offline payment. */
  canAskConsentByLink: boolean;
  /** Without an address, a link would go to nobody. */
  hasEmail: boolean;
  /** Why the customer has to pay today */
  dueToday?: string;
}

const ONLINE_OPTION: ChoiceListOption & { value: PaymentOption } = {
  value: 'online',
  label: 'Pay online now',
  note: 'Card, UPI or net banking',
};

/** For a customer who was asked to agree to an offline payment. */
export function offlineConsentOptions(isBankUser: boolean): ChoiceListOption[] {
  const [label, note] = isBankUser
    ? ['Pay at the bank', 'Your branch collects the premium']
    : ['Your agent collects the payment', 'By cheque'];
  return [{ value: 'offline' satisfies PaymentOption, label, note }, ONLINE_OPTION];
}

/** For a customer who may pay offline, too. Nobody sends a link to themselves. */
export function customerOptions(offline: readonly PaymentType[]): ChoiceListOption[] {
  const label = offline.map((type) => PAYMENT_TYPE_NAMES[type]).join(' or ');
  const value = 'offline' satisfies PaymentOption;
  return [
    ONLINE_OPTION,
    ...(label ? [{ value, label, note: 'Enter the details on the next page' }] : []),
  ];
}

/** "Receipts, cheque or fund transfer" */
function paymentTypesInWords(types: readonly PaymentType[]): string {
  const [first, ...others] = types.map((type) => PAYMENT_TYPE_NAMES[type]);
  const names = [first, ...others.map((name) => name.toLowerCase())];
  return new Intl.ListFormat('en-GB', { type: 'disjunction' }).format(names);
}

/** The call centre takes transfers, too. */
function offlineNote(types: readonly PaymentType[] = []): string {
  const others = types.every(isAtBank) ? [] : types.filter(isAtBank);
  const also = others.length ? `. Also possible: ${paymentTypesInWords(others).toLowerCase()}` : '';
  return `Enter the details on the next page${also}`;
}

export function sellerOptions(
  record: SummaryRecord,
  { isBankUser, offline, canAskConsentByLink, hasEmail, dueToday }: PaymentConditions,
): ChoiceListOption[] {
  const agrees = hasAgreed(record) ? '' : 'agrees and ';
  const isPaidAtBank = isBankUser || !!offline?.includes('DirectDebitFromRUVIVO');
  // While nobody tells what the office takes, transfers are all that is left.
  const atOffice =
    offline?.length && offline.every(isAtBank) ? paymentTypesInWords(offline) : 'Cheque or receipt';
  const label = isPaidAtBank ? 'Pay at the bank' : atOffice;
  const isOffline = !!offline?.length || isBankUser || record.offlineConsent === 'Yes';
  const options: (ChoiceListOption & { value: PaymentOption; isOffered?: boolean })[] = [
    ONLINE_OPTION,
    {
      value: 'link',
      label: 'Send a payment link',
      note: dueToday || `The customer ${agrees}pays on their own phone`,
      isOffered: hasEmail,
    },
    {
      value: 'offline',
      label,
      note: isPaidAtBank && offline?.length ? paymentTypesInWords(offline) : offlineNote(offline),
      isOffered: !!offline && isOffline,
    },
    {
      value: 'offlineLink',
      label: offline ? `${label}, agree by link` : 'Agree by link',
      note: 'The customer agrees on their own phone first',
      isOffered: (!offline || isOffline) && canAskConsentByLink && hasEmail && !hasAgreed(record),
    },
  ];
  return options.filter(({ isOffered = true }) => isOffered);
}
