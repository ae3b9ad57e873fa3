import { Consent } from '../backend/product-replies';
import { QuoteFlags, YesNo } from '../common.model';
import { ChoiceListOption } from '../fields/choice-list.component';
import { Product } from '../product/product';
import { LocalQuoteState, Proof } from '../session/page-models';
import { isPartnerBankPaymentType, PAYMENT_TYPE_NAMES, PaymentType } from './offline-payment-rules';

/** The fields that the summary uses. No product has all of them. */
export interface SummaryRecord extends QuoteFlags {
  otpVerified?: boolean;
  eKYCVerified?: string;
  /** "B" if the quote is paid. */
  quoteStatus?: string;
  isOfflinePaymentDone?: YesNo;
  /** Whether the customer is asked to agree to an offline payment. `offlineConsent` has the answer. */
  offline?: YesNo;
  offlineConsent?: YesNo;
  ruvivoOffline?: YesNo;
  /** Whether the insurer's operations team has the signed form on paper. */
  submitproposaltoOperations?: YesNo;
}

/** `link`: the customer pays online by link. `offlineLink`: the customer agrees by link, then pays offline. */
export type PaymentOption = 'online' | 'link' | 'offline' | 'offlineLink';

export type NextStep =
  'complete' | 'hold' | 'agree' | 'submit' | 'pay' | 'finish' | Exclude<PaymentOption, 'online'>;

export interface StepConditions {
  isComplete: boolean;
  /** Whether something, such as a missing document, still prevents the consent and the payment. */
  isOnHold?: boolean;
  /** Whether the summary offers to pay: the premium isn't paid yet, and neither a bank nor an agent collects it. */
  canPayOnSummary: boolean;
  hasAgreed: boolean;
  /**
   * Whether the "offline" step needs no "agree" step before it. A bank's customers agree during the "offline" step.
   * Other customers may already have agreed by link.
   */
  skipsAgreeStepForOffline?: boolean;
  /** Whether the back end has accepted the proposal. Undefined if this browser hasn't sent the proposal. */
  isProposalAccepted?: boolean;
  /**
   * Whether the consent at the back end is for an earlier version of the proposal. The customer has to agree again
   * before a link is sent, because the linked page would show the old consent as valid.
   */
  isConsentOutdated?: boolean;
  /**
   * Whether the insurer's operations team has the signed form on paper. The proposal still has to be submitted then.
   */
  isSignedOnPaper?: boolean;
}

export function findNextStep(conditions: StepConditions, paymentOption: PaymentOption): NextStep {
  if (!conditions.isComplete) return 'complete';
  const stepAfterCompletion = findStepAfterCompletion(conditions, paymentOption);
  return conditions.isOnHold && stepAfterCompletion !== 'finish' ? 'hold' : stepAfterCompletion;
}

/**
 * Returns the next step of a complete proposal. An online payment needs no "submit" step, because the "pay" step also
 * submits the proposal.
 */
function findStepAfterCompletion(
  conditions: StepConditions,
  paymentOption: PaymentOption,
): NextStep {
  if (
    conditions.canPayOnSummary &&
    paymentOption !== 'online' &&
    conditions.isSignedOnPaper &&
    !conditions.isProposalAccepted
  )
    return 'submit';
  if (
    conditions.canPayOnSummary &&
    paymentOption !== 'offline' &&
    conditions.isConsentOutdated &&
    !conditions.hasAgreed
  )
    return 'agree';
  if (
    conditions.canPayOnSummary &&
    paymentOption === 'offline' &&
    !conditions.skipsAgreeStepForOffline &&
    !conditions.hasAgreed
  )
    return 'agree';
  if (conditions.canPayOnSummary && paymentOption !== 'online') return paymentOption;
  if (!conditions.hasAgreed) return 'agree';
  if (conditions.canPayOnSummary) return 'pay';
  return conditions.isProposalAccepted === false ? 'submit' : 'finish';
}

export function hasCustomerAgreed(record: Partial<SummaryRecord>): boolean {
  return !!record.otpVerified || isSignedFormSubmitted(record);
}

/** The way to pay that was chosen on the summary before the consent page opened. */
export type PaymentChannel = 'online' | 'at the bank';

export function getChosenPaymentChannel(
  { paysOnline }: LocalQuoteState,
  paysAtBank = false,
): PaymentChannel | undefined {
  if (paysOnline) return 'online';
  return paysAtBank ? 'at the bank' : undefined;
}

/**
 * Whether the customer's one-time code is also the consent to an offline payment. True if the customer was asked for
 * that consent, and has chosen no other way to pay on the summary.
 */
export function isConsentToOfflinePayment(
  { consent }: Pick<Product<never>, 'consent'>,
  { declarations, offline }: Partial<SummaryRecord>,
  channelChosenInstead?: PaymentChannel,
): boolean {
  const isOfflineConsentRequested =
    !!consent.offlineStatus && declarations === 'Yes' && offline === 'Yes';
  return isOfflineConsentRequested && !channelChosenInstead;
}

/** Whether the signed form was uploaded, or given to the insurer's operations team. */
export function isSignedFormSubmitted({
  documentUpload,
  submitproposaltoOperations,
}: Partial<SummaryRecord>): boolean {
  return documentUpload === 'Yes' || submitproposaltoOperations === 'Yes';
}

/**
 * Whether the quote is paid, but still lacks the declarations. The summary ignores a consent that the back end reports
 * for such a quote.
 */
export function isPaidWithoutDeclarations(record: SummaryRecord): boolean {
  const { declarations, isPaymentDone, quoteStatus } = record;
  return isPaymentDone === 'Yes' && declarations === 'No' && quoteStatus !== 'B';
}

/**
 * Returns the consent that the back end reports. If it reports none, `knownConsent` stays valid only if `expires` is
 * "never". If the reply doesn't say, `knownConsent` stays valid unless `expires` is "untold".
 */
export function resolveConsent(
  reportedConsent: Consent | undefined,
  knownConsent: Consent,
  { expires }: Pick<Product<never>['consent'], 'expires'>,
): Consent {
  if (reportedConsent === 'verified' || reportedConsent === 'declared') return reportedConsent;
  const isConsentLost =
    reportedConsent === 'none'
      ? expires !== 'never'
      : reportedConsent === 'untold' && expires === 'untold';
  return isConsentLost ? 'none' : knownConsent;
}

/** Writes a valid consent into the record, or clears the old one. Returns whether the declarations are accepted. */
export function applyOrClearConsent(
  record: SummaryRecord,
  consent: Consent,
  isBankUser: boolean,
  {
    acceptsDeclarationsAtBank,
    paysAtBankByDefault,
  }: Pick<Product<never>['consent'], 'acceptsDeclarationsAtBank' | 'paysAtBankByDefault'> = {},
): boolean {
  const { ruvivoOffline = paysAtBankByDefault ? 'Yes' : 'No' } = record;
  const isDeclarationValid =
    consent === 'declared' && (!!acceptsDeclarationsAtBank || ruvivoOffline !== 'Yes');
  if (consent === 'verified' || isDeclarationValid) {
    record.declarations = 'Yes';
    record.otpVerified = consent === 'verified';
    return true;
  }
  // Customers who may pay offline at the bank still have to accept the declarations there.
  if (record.ruvivoOffline === 'Yes' && isBankUser) record.declarations = 'No';
  else record.otpVerified = false;
  return false;
}

/** The record's fields that say whether the customer has agreed with an uploaded form, a form on paper or a link. */
const PROOF_FIELDS = {
  form: 'documentUpload',
  paper: 'submitproposaltoOperations',
  link: 'offlineConsent',
} as const satisfies Partial<Record<Proof, keyof SummaryRecord>>;

export function readConsentProofs(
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

export function clearInvalidConsentProofs(
  record: Partial<SummaryRecord>,
  validProofs: Record<Proof, boolean>,
): void {
  record.otpVerified &&= validProofs.code;
  for (const [proof, field] of Object.entries(PROOF_FIELDS)) {
    if (record[field] === 'Yes' && !validProofs[proof as keyof typeof PROOF_FIELDS])
      record[field] = 'No';
  }
}

export const PAYMENT_MODES_UNKNOWN_TEXT =
  'We could not load all payment methods, so receipts and cheques are not available';

interface PaymentConditions {
  isBankUser: boolean;
  /** The ways to pay offline. Undefined for sellers who can't take offline payments. */
  offlinePaymentTypes?: readonly PaymentType[];
  /** Whether a link can ask the customer to agree to an offline payment. */
  canAskConsentByLink: boolean;
  hasCustomerEmail: boolean;
  payTodayReason?: string;
}

const ONLINE_OPTION: ChoiceListOption & { value: PaymentOption } = {
  value: 'online',
  label: 'Pay online now',
  note: 'Card, UPI or net banking',
};

/** Returns the payment options for a customer who was asked to agree to an offline payment. */
export function listOfflineAndOnlineOptions(isBankUser: boolean): ChoiceListOption[] {
  const [label, note] = isBankUser
    ? ['Pay at the bank', 'Your branch collects the premium']
    : ['Your agent collects the payment', 'By cheque'];
  return [{ value: 'offline' satisfies PaymentOption, label, note }, ONLINE_OPTION];
}

/**
 * Returns the payment options for a customer who can also pay offline. The payment link is missing, because only
 * sellers can send it.
 */
export function listCustomerPaymentOptions(
  offlineTypes: readonly PaymentType[],
): ChoiceListOption[] {
  const label = offlineTypes.map((type) => PAYMENT_TYPE_NAMES[type]).join(' or ');
  const value = 'offline' satisfies PaymentOption;
  return [
    ONLINE_OPTION,
    ...(label ? [{ value, label, note: 'Enter the details on the next page' }] : []),
  ];
}

/** "Receipts, cheque or fund transfer" */
function formatPaymentTypes(types: readonly PaymentType[]): string {
  const [firstType, ...otherTypes] = types.map((type) => PAYMENT_TYPE_NAMES[type]);
  const typeNames = [firstType, ...otherTypes.map((name) => name.toLowerCase())];
  return new Intl.ListFormat('en-GB', { type: 'disjunction' }).format(typeNames);
}

/** "Enter the details on the next page. Also possible: fund transfer" */
function getOfflineOptionNote(types: readonly PaymentType[] = []): string {
  const bankTypes = types.every(isPartnerBankPaymentType)
    ? []
    : types.filter(isPartnerBankPaymentType);
  const bankTypesText = bankTypes.length
    ? `. Also possible: ${formatPaymentTypes(bankTypes).toLowerCase()}`
    : '';
  return `Enter the details on the next page${bankTypesText}`;
}

export function listSellerPaymentOptions(
  record: SummaryRecord,
  {
    isBankUser,
    offlinePaymentTypes,
    canAskConsentByLink,
    hasCustomerEmail,
    payTodayReason,
  }: PaymentConditions,
): ChoiceListOption[] {
  const agreesText = hasCustomerAgreed(record) ? '' : 'agrees and ';
  const canPayAtBank = isBankUser || !!offlinePaymentTypes?.includes('DirectDebitFromRUVIVO');
  // If receipts and cheques aren't available, the label names the other payment types.
  const nonBankPaymentLabel =
    offlinePaymentTypes?.length && offlinePaymentTypes.every(isPartnerBankPaymentType)
      ? formatPaymentTypes(offlinePaymentTypes)
      : 'Cheque or receipt';
  const offlineLabel = canPayAtBank ? 'Pay at the bank' : nonBankPaymentLabel;
  const allowsOffline =
    !!offlinePaymentTypes?.length || isBankUser || record.offlineConsent === 'Yes';
  const options: (ChoiceListOption & { value: PaymentOption; isOffered?: boolean })[] = [
    ONLINE_OPTION,
    {
      value: 'link',
      label: 'Send a payment link',
      note: payTodayReason || `The customer ${agreesText}pays on their own phone`,
      isOffered: hasCustomerEmail,
    },
    {
      value: 'offline',
      label: offlineLabel,
      note:
        canPayAtBank && offlinePaymentTypes?.length
          ? formatPaymentTypes(offlinePaymentTypes)
          : getOfflineOptionNote(offlinePaymentTypes),
      isOffered: !!offlinePaymentTypes && allowsOffline,
    },
    {
      value: 'offlineLink',
      label: offlinePaymentTypes ? `${offlineLabel}, agree by link` : 'Agree by link',
      note: 'The customer agrees on their own phone first',
      isOffered:
        (!offlinePaymentTypes || allowsOffline) &&
        canAskConsentByLink &&
        hasCustomerEmail &&
        !hasCustomerAgreed(record),
    },
  ];
  return options.filter(({ isOffered = true }) => isOffered);
}
