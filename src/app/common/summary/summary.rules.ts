import { Consent } from '../backend/product-replies';
import { QuoteFlags, YesNo } from '../common.model';
import { ChoiceListOption } from '../fields/choice-list.component';
import { Product } from '../product/product';
import { Proof, QuoteNotes } from '../session/page-models';
import { isBankPayment, PAYMENT_TYPE_NAMES, PaymentType } from './offline-payment-rules';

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
  isOnHold?: boolean;
  /** False once it is paid, and for customers whose bank takes the premium. */
  canPayHere: boolean;
  hasAgreed: boolean;
  /** A bank's customers agree on the way to the payment there, others may have agreed by link. */
  canPayOffline?: boolean;
  /** How the back end last answered to the proposal, if it was sent from this browser. */
  isProposalAccepted?: boolean;
  /**
   * The back end still reports a consent that doesn't count any more. Whoever opens a link would be told of
   * that one.
   */
  isConsentOutdated?: boolean;
  /** The signed form lies with the insurer's operations: the proposal doesn't go out with it. */
  isSignedOnPaper?: boolean;
}

/** The one thing that comes next. */
export function findNextStep(conditions: StepConditions, paymentOption: PaymentOption): NextStep {
  if (!conditions.isComplete) return 'complete';
  const step = findPaymentStep(conditions, paymentOption);
  return conditions.isOnHold && step !== 'finish' ? 'hold' : step;
}

/** Whoever pays online needs no step before: it hands the proposal in, too. */
function findPaymentStep(conditions: StepConditions, paymentOption: PaymentOption): NextStep {
  if (
    conditions.canPayHere &&
    paymentOption !== 'online' &&
    conditions.isSignedOnPaper &&
    !conditions.isProposalAccepted
  )
    return 'submit';
  if (
    conditions.canPayHere &&
    paymentOption !== 'offline' &&
    conditions.isConsentOutdated &&
    !conditions.hasAgreed
  )
    return 'agree';
  if (
    conditions.canPayHere &&
    paymentOption === 'offline' &&
    !conditions.canPayOffline &&
    !conditions.hasAgreed
  )
    return 'agree';
  if (conditions.canPayHere && paymentOption !== 'online') return paymentOption;
  if (!conditions.hasAgreed) return 'agree';
  if (conditions.canPayHere) return 'pay';
  return conditions.isProposalAccepted === false ? 'submit' : 'finish';
}

/** By one-time code, or on paper. */
export function hasAgreed(record: Partial<SummaryRecord>): boolean {
  return !!record.otpVerified || isProposalFormSigned(record);
}

/** How the customer has chosen to pay on the summary, on the way to the code. */
export type PaymentChannel = 'online' | 'at the bank';

/** `offlineClicked`: the customer comes from the control for payments at the bank. */
export function chosenPaymentChannel(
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
  chosenChannel?: PaymentChannel,
): boolean {
  const isAsked = !!consent.offlineStatus && declarations === 'Yes' && offline === 'Yes';
  return isAsked && !chosenChannel;
}

/** The signed form was uploaded, or given to the insurer's operations. */
export function isProposalFormSigned({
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

/** What is `knownConsent` of the consent here goes on while the service doesn't tell otherwise, or doesn't answer. */
export function resolveConsent(
  reportedConsent: Consent | undefined,
  knownConsent: Consent,
  { expires }: Pick<Product<never>['consent'], 'expires'>,
): Consent {
  if (reportedConsent === 'verified' || reportedConsent === 'declared') return reportedConsent;
  const isLost =
    reportedConsent === 'none'
      ? expires !== 'never'
      : reportedConsent === 'untold' && expires === 'untold';
  return isLost ? 'none' : knownConsent;
}

/** Takes over what is known of the consent. True: the declarations are accepted. */
export function applyConsent(
  record: SummaryRecord,
  consent: Consent,
  isBankUser: boolean,
  {
    acceptsDeclarationsAtBank,
    needsBankPaymentAnswer,
  }: Pick<Product<never>['consent'], 'acceptsDeclarationsAtBank' | 'needsBankPaymentAnswer'> = {},
): boolean {
  const { ruvivoOffline = needsBankPaymentAnswer ? 'Yes' : 'No' } = record;
  const isDeclared =
    consent === 'declared' && (!!acceptsDeclarationsAtBank || ruvivoOffline !== 'Yes');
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

/** `areDeclarationsAccepted`: the declarations are accepted. */
export function readProofs(
  record: Partial<SummaryRecord>,
  areDeclarationsAccepted: boolean,
): Record<Proof, boolean> {
  return {
    code: !!record.otpVerified,
    form: record[PROOF_FIELDS.form] === 'Yes',
    paper: record[PROOF_FIELDS.paper] === 'Yes',
    link: record[PROOF_FIELDS.link] === 'Yes',
    declarations: areDeclarationsAccepted,
  };
}

/** Takes back what doesn't count for the proposal as it is now. */
export function clearInvalidProofs(
  record: Partial<SummaryRecord>,
  validProofs: Record<Proof, boolean>,
): void {
  record.otpVerified &&= validProofs.code;
  for (const [proof, field] of Object.entries(PROOF_FIELDS)) {
    if (record[field] === 'Yes' && !validProofs[proof as keyof typeof PROOF_FIELDS])
      record[field] = 'No';
  }
}

/** When the look-up of what the seller may take has failed */
export const PAYMENT_MODES_UNKNOWN_TEXT =
  'We could not load all payment methods, so receipts and cheques are not available';

/** What a seller can offer. */
interface PaymentConditions {
  isBankUser: boolean;
  /** How a premium can be paid that isn't paid online; absent for sellers who take none. */
  offlineTypes?: readonly PaymentType[];
  /** The customer can be asked by link to agree to an offline payment. */
  canAskConsentByLink: boolean;
  /** Without an address, a link would go to nobody. */
  hasEmail: boolean;
  /** Why the customer has to pay today */
  payTodayReason?: string;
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
export function customerPaymentOptions(offlineTypes: readonly PaymentType[]): ChoiceListOption[] {
  const label = offlineTypes.map((type) => PAYMENT_TYPE_NAMES[type]).join(' or ');
  const value = 'offline' satisfies PaymentOption;
  return [
    ONLINE_OPTION,
    ...(label ? [{ value, label, note: 'Enter the details on the next page' }] : []),
  ];
}

/** "Receipts, cheque or fund transfer" */
function paymentTypesText(types: readonly PaymentType[]): string {
  const [firstType, ...otherTypes] = types.map((type) => PAYMENT_TYPE_NAMES[type]);
  const names = [firstType, ...otherTypes.map((name) => name.toLowerCase())];
  return new Intl.ListFormat('en-GB', { type: 'disjunction' }).format(names);
}

/** The call centre takes transfers, too. */
function offlineOptionNote(types: readonly PaymentType[] = []): string {
  const bankTypes = types.every(isBankPayment) ? [] : types.filter(isBankPayment);
  const bankTypesText = bankTypes.length
    ? `. Also possible: ${paymentTypesText(bankTypes).toLowerCase()}`
    : '';
  return `Enter the details on the next page${bankTypesText}`;
}

export function sellerPaymentOptions(
  record: SummaryRecord,
  { isBankUser, offlineTypes, canAskConsentByLink, hasEmail, payTodayReason }: PaymentConditions,
): ChoiceListOption[] {
  const consentText = hasAgreed(record) ? '' : 'agrees and ';
  const isPaidAtBank = isBankUser || !!offlineTypes?.includes('DirectDebitFromRUVIVO');
  // While nobody tells what the office takes, transfers are all that is left.
  const officeLabel =
    offlineTypes?.length && offlineTypes.every(isBankPayment)
      ? paymentTypesText(offlineTypes)
      : 'Cheque or receipt';
  const label = isPaidAtBank ? 'Pay at the bank' : officeLabel;
  const allowsOffline = !!offlineTypes?.length || isBankUser || record.offlineConsent === 'Yes';
  const options: (ChoiceListOption & { value: PaymentOption; isOffered?: boolean })[] = [
    ONLINE_OPTION,
    {
      value: 'link',
      label: 'Send a payment link',
      note: payTodayReason || `The customer ${consentText}pays on their own phone`,
      isOffered: hasEmail,
    },
    {
      value: 'offline',
      label,
      note:
        isPaidAtBank && offlineTypes?.length
          ? paymentTypesText(offlineTypes)
          : offlineOptionNote(offlineTypes),
      isOffered: !!offlineTypes && allowsOffline,
    },
    {
      value: 'offlineLink',
      label: offlineTypes ? `${label}, agree by link` : 'Agree by link',
      note: 'The customer agrees on their own phone first',
      isOffered:
        (!offlineTypes || allowsOffline) && canAskConsentByLink && hasEmail && !hasAgreed(record),
    },
  ];
  return options.filter(({ isOffered = true }) => isOffered);
}
