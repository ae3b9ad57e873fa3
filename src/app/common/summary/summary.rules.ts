import { Consent } from '../backend/product-replies';
import { QuoteFlags, YesNo } from '../common.model';
import { PickOption } from '../fields/pick.component';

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
}

/** How the premium is paid. With `bankLink` at the bank, once the customer has agreed by link. */
export type Way = 'online' | 'link' | 'offline' | 'bankLink';

export type NextStep = 'complete' | 'agree' | 'submit' | 'pay' | 'finish' | Exclude<Way, 'online'>;

export interface Progress {
  isComplete: boolean;
  /** False once it is paid, and for customers whose bank takes the premium. */
  paysHere: boolean;
  hasAgreed: boolean;
  /** How the back end last answered to the proposal, if it was sent from this browser. */
  isAccepted?: boolean;
}

/** The one thing that comes next. */
export function nextStep(sale: Progress, way: Way): NextStep {
  if (!sale.isComplete) return 'complete';
  if (sale.paysHere && way !== 'online') return way;
  if (!sale.hasAgreed) return 'agree';
  if (!sale.paysHere) return sale.isAccepted === false ? 'submit' : 'finish';
  return sale.isAccepted ? 'pay' : 'submit';
}

/** By one-time code, or on paper. */
export function hasAgreed({ otpVerified, documentUpload }: SummaryRecord): boolean {
  return !!otpVerified || documentUpload === 'Yes';
}

/** Takes over what the back end knows of the consent. True: the declarations are accepted. */
export function takeConsent(record: SummaryRecord, consent: Consent, isBankUser: boolean): boolean {
  const isDeclared = consent === 'declared' && record.ruvivoOffline !== 'Yes';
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

/** The declarations are asked for once: not of a quote that is paid or was opened for payment. */
export function needsDeclarations(record: SummaryRecord): boolean {
  return !hasAgreed(record) && !['B', 'O'].includes(record.quoteStatus ?? '');
}

/** What a seller can offer. `paysOffline`: there are ways to pay other than online. */
export function waysToPay(
  record: SummaryRecord,
  isBankUser: boolean,
  paysOffline: boolean,
): PickOption[] {
  const agrees = hasAgreed(record) ? '' : 'agrees and ';
  const ways: (PickOption & { value: Way; isOffered?: boolean })[] = [
    { value: 'online', label: 'Pay online now', note: 'Card, UPI or net banking' },
    {
      value: 'link',
      label: 'Send a payment link',
      note: `The customer ${agrees}pays on their own phone`,
    },
    {
      value: 'offline',
      label: isBankUser ? 'Pay at the bank' : 'Cheque or receipt',
      note: 'You enter the details next',
      isOffered: paysOffline || isBankUser || record.offlineConsent === 'Yes',
    },
    {
      value: 'bankLink',
      label: 'Pay at the bank, agree by link',
      note: 'The customer agrees on their own phone first',
      isOffered: isBankUser && !hasAgreed(record),
    },
  ];
  return ways.filter(({ isOffered = true }) => isOffered);
}
