import { subDays } from 'date-fns';
import { Outcome } from '../backend/outcome';
import { Receipt, StatusChange } from '../common.model';
import { ChoiceListOption } from '../fields/choice-list.component';
import { formatDate, INVALID_DATE_TEXT, isValidDate, parseDate } from '../fields/dates';
import { formatRupees, toPaise } from '../fields/money';
import { PAYMENT_TYPE_NAMES, PaymentType } from '../summary/offline-payment-rules';

/** A payment method that the user can choose. With `link`, the customer gets a link for paying online. */
export type OfflineOption = PaymentType | 'link';

const OFFLINE_OPTIONS: readonly (ChoiceListOption & { value: OfflineOption })[] = [
  {
    value: 'Receipt',
    label: PAYMENT_TYPE_NAMES.Receipt,
    note: 'Money that you have already deposited with the insurer',
  },
  {
    value: 'Cheque',
    label: PAYMENT_TYPE_NAMES.Cheque,
    note: 'You need the number and date of the cheque',
  },
  {
    value: 'FundsTransfer',
    label: PAYMENT_TYPE_NAMES.FundsTransfer,
    note: 'You need the payment reference',
  },
  {
    value: 'ApprovedReference',
    label: PAYMENT_TYPE_NAMES.ApprovedReference,
    note: 'You need the payment reference',
  },
  {
    value: 'DirectDebitFromRUVIVO',
    label: PAYMENT_TYPE_NAMES.DirectDebitFromRUVIVO,
    note: "From the customer's account at your bank",
  },
  { value: 'link', label: 'Send a payment link', note: 'The customer pays on their own phone' },
];

export function listOfflinePaymentOptions(
  allowedTypes: readonly PaymentType[],
): readonly ChoiceListOption[] {
  return OFFLINE_OPTIONS.filter(({ value }) => value === 'link' || allowedTypes.includes(value));
}

export function isValidAmount(text: string): boolean {
  return /^\d+(\.\d{1,2})?$/.test(text) && Number(text) > 0;
}

/** Formats an amount for an input field: 10616.6 → "10616.60" */
export function formatAmountForField(amount: number): string {
  return Number.isInteger(amount) ? String(amount) : amount.toFixed(2);
}

/** Returns how much of the premium the payments don't cover, in rupees. Negative if the payments exceed the premium. */
export function calculateMissingAmount(
  premium: number,
  payments: readonly { amount: string }[],
): number {
  const paidPaise = payments.reduce(
    (sum, { amount }) => sum + (isValidAmount(amount) ? toPaise(amount) : 0),
    0,
  );
  return (toPaise(premium) - paidPaise) / 100;
}

/**
 * Returns how the payment differs from the premium: "₹100 still missing". `allowedShortfall` is how many rupees may be
 * missing.
 */
export function getAmountDifferenceText(missingAmount: number, allowedShortfall: number): string {
  if (missingAmount < 0) return `${formatRupees(-missingAmount)} too much`;
  if (missingAmount > allowedShortfall) return `${formatRupees(missingAmount)} still missing`;
  return missingAmount ? `${formatRupees(missingAmount)} less than the premium` : '';
}

/** "₹7,259.66 to ₹7,359.66" */
export function getAllowedAmountsText(premium: number, allowedShortfall: number): string {
  if (!allowedShortfall) return `Exactly ${formatRupees(premium)}`;
  return allowedShortfall < premium
    ? `${formatRupees(premium - allowedShortfall)} to ${formatRupees(premium)}`
    : `Up to ${formatRupees(premium)}`;
}

export function getChequeDateRange(
  policyStartDate: string,
): { first: Date; last: Date } | undefined {
  if (!isValidDate(policyStartDate)) return undefined;
  const last = parseDate(policyStartDate);
  return { first: subDays(last, 85), last };
}

export function getChequeDateErrorText(
  date: string,
  policyStartDate: string,
  lateChequeMessage = 'Cheque Date should be on or before policy start Date',
): string {
  if (!isValidDate(date)) return INVALID_DATE_TEXT;
  const range = getChequeDateRange(policyStartDate);
  if (!range) return '';
  if (parseDate(date) < range.first) return `Enter a date on or after ${formatDate(range.first)}`;
  return parseDate(date) <= range.last ? '' : `${lateChequeMessage} (${policyStartDate})`;
}

export interface ChosenReceipt {
  receiptNumber: string;
  balanceAmount: number;
  /** The amount to pay from this receipt, as the text in the form field. */
  amount: string;
  /** The premium at the time when the app filled in the amount. */
  premium: number;
}

/**
 * Returns the amount to fill in for a receipt. This is the part of the premium that is still missing, or the balance of
 * the receipt if that is less.
 */
function getDefaultReceiptAmount(
  { balanceAmount }: Pick<Receipt, 'balanceAmount'>,
  otherReceipts: readonly ChosenReceipt[],
  premium: number,
): string {
  const missingAmount = calculateMissingAmount(premium, otherReceipts);
  return missingAmount > 0 ? formatAmountForField(Math.min(missingAmount, balanceAmount)) : '';
}

/** Adjusts the amounts that the app filled in for an earlier premium. Keeps amounts that the user has typed. */
export function updateDefaultReceiptAmounts(
  premium: number,
  chosenReceipts: readonly ChosenReceipt[],
): ChosenReceipt[] {
  return chosenReceipts.reduce<ChosenReceipt[]>((updatedReceipts, receipt, index) => {
    const isAmountTyped =
      receipt.amount !==
      getDefaultReceiptAmount(receipt, chosenReceipts.slice(0, index), receipt.premium);
    return [
      ...updatedReceipts,
      isAmountTyped
        ? receipt
        : {
            ...receipt,
            amount: getDefaultReceiptAmount(receipt, updatedReceipts, premium),
            premium,
          },
    ];
  }, []);
}

export function getAmountForNewReceipt(
  receipt: Pick<Receipt, 'balanceAmount'>,
  chosenReceipts: readonly ChosenReceipt[],
  premium: number,
  maxReceipts: number,
): Outcome<string> {
  if (chosenReceipts.length >= maxReceipts) {
    return { ok: false, messages: [`please select only ${maxReceipts} receipts`] };
  }
  return { ok: true, value: getDefaultReceiptAmount(receipt, chosenReceipts, premium) };
}

export function getReceiptAmountErrorText(
  amount: string,
  balance: number,
  invalidAmountMessage = 'Receipt amount is mandatory',
): string {
  if (!isValidAmount(amount)) return invalidAmountMessage;
  return toPaise(amount) > toPaise(balance) ? 'please give less than balance amount' : '';
}

/** The fields of the payment request that say how the premium is paid. */
type PaymentFields = Omit<
  StatusChange,
  'apikey' | 'premium' | 'strInceptionDate' | 'strQuoteNumber'
>;

export function createReceiptPaymentFields([
  firstReceipt,
  secondReceipt,
]: readonly ChosenReceipt[]): PaymentFields {
  return {
    strPaymentType: 'Receipt',
    amount1: Number(firstReceipt.amount),
    amount2: secondReceipt ? Number(secondReceipt.amount) : '',
    receiptNo1: firstReceipt.receiptNumber,
    receiptNo2: secondReceipt?.receiptNumber ?? '',
    bankName: '',
    branchName: '',
    chequeDate: '',
    chequeNumber: null,
  };
}

export interface Cheque {
  amount: string;
  chequeNumber: string;
  chequeDate: string;
  bankName: string;
  branchName: string;
}

export function createChequePaymentFields({ amount, ...cheque }: Cheque): PaymentFields {
  return {
    strPaymentType: 'Cheque',
    amount1: Number(amount),
    amount2: null,
    receiptNo1: '',
    receiptNo2: '',
    ...cheque,
  };
}

export interface PaymentEntries {
  Receipt: { chosen: readonly ChosenReceipt[] };
  Cheque: Cheque;
  FundsTransfer: string;
  ApprovedReference: string;
}

/** "Cheque 204411" or "Receipts R-1 and R-2" */
export function describePayment(type: PaymentType, entries: PaymentEntries): string {
  const receiptNumbers = entries.Receipt.chosen.map(({ receiptNumber }) => receiptNumber);
  switch (type) {
    case 'Receipt':
      return `${receiptNumbers.length > 1 ? 'Receipts' : 'Receipt'} ${receiptNumbers.join(' and ')}`;
    case 'Cheque':
      return `Cheque ${entries.Cheque.chequeNumber}`;
    case 'DirectDebitFromRUVIVO':
      return 'A direct debit';
    default:
      return `${type === 'FundsTransfer' ? 'Fund transfer' : 'Approved payment'} ${entries[type]}`;
  }
}

export function getOrCreateTransactionNumber(
  type: PaymentType,
  entries: PaymentEntries,
  quoteId: string,
): string {
  switch (type) {
    case 'Receipt':
      return entries.Receipt.chosen[0].receiptNumber;
    case 'Cheque':
      return entries.Cheque.chequeNumber;
    case 'DirectDebitFromRUVIVO': // has no number of its own
      return Math.random().toFixed(6).slice(2) + quoteId;
    default:
      return entries[type];
  }
}
