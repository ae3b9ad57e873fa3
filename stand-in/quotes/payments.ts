/*
 * Marks quotes as paid, after a cheque or receipts (statusChange) or a reported bank payment
 * (bankPayment). Both find the quote, compare the stated premium with its price, run checks that
 * throw a Refusal, and end in pay, which sets `paid` as its last step. A refused payment therefore
 * leaves the quote unpaid. Receipt balances, shared through receiptsOf, are lowered only after pay
 * has succeeded.
 */
import { addDays } from 'date-fns';
import { Answer, need, Refusal, refusing } from '../core';
import { readDate, writeDate } from '../dates';
import { agentOfKey } from '../users';
import { Quote } from './quote';
import { BANKS, receiptsOf } from './receipts';
import { isConsented, isPrice, quoteOf } from './store';

/** Cheques and bank payments with this number always fail, for tests of refused payments. */
const REFUSED_BY_BANK = '000000';
/** Rupees that can be missing from a payment. Instalments must be paid in full. */
const ALLOWED_SHORTFALL = 100;

/**
 * An empty `paid` counts as unpaid, so a second payment of either kind is refused. Only online
 * payments need an accepted proposal. checkComplete receives `how`, which tells the product that
 * the check is for a payment.
 */
export function pay<R>(quote: Quote<R>, how: 'online' | 'offline'): void {
  if (quote.paid) throw new Refusal('The premium has been paid already');
  if (how === 'online' && !quote.accepted) throw new Refusal('The proposal is not accepted yet');
  quote.product.checkComplete(quote.record, how);
  quote.paid = how;
}

/** Records a payment by cheque, or from money that the agent has paid in advance (a "receipt"). */
export const statusChange: Answer = refusing(
  ({ message }) => ({ statusCode: 'E-0002', message }),
  ({ query }) => {
    need(query, 'apikey', 'premium', 'strInceptionDate', 'strPaymentType', 'strQuoteNumber');
    const quote = quoteOf(query['strQuoteNumber']);
    const agentId = agentOfKey(query['apikey']);
    // `premium` is the price that the sender knows, not the money handed over. The amounts are
    // compared later, by checkAmount.
    checkPremium(quote, query['premium']);
    if (query['strPaymentType'] === 'Receipt') payByReceipts(quote, agentId, query);
    else if (query['strPaymentType'] === 'Cheque') payByCheque(quote, query);
    else throw new Refusal('Unknown type of payment');
    return { statusCode: 'S-0005' };
  },
);

function payByReceipts(quote: Quote, agentId: string, query: Record<string, string>): void {
  // Up to two receipts can share a payment. A number left empty is skipped, and one that the agent
  // doesn't have gives an undefined receipt, which the loop below refuses.
  const chosen = [1, 2]
    .filter((number) => query[`receiptNo${number}`])
    .map((number) => ({
      receipt: receiptsOf(agentId).find((one) => one.receiptNumber === query[`receiptNo${number}`]),
      amount: Number(query[`amount${number}`]),
    }));
  for (const { receipt, amount } of chosen) {
    if (!receipt) throw new Refusal('There is no such receipt');
    // The condition is negated so that a missing or unreadable amount, which Number turns into
    // NaN, is refused too.
    if (!(amount > 0 && amount <= receipt.balanceAmount)) {
      throw new Refusal(`Receipt ${receipt.receiptNumber} does not hold this amount`);
    }
  }
  checkAmount(
    quote,
    chosen.reduce((sum, { amount }) => sum + amount, 0),
  );
  pay(quote, 'offline');
  // This comes after pay because pay can still throw, and the agent would then lose money for an
  // unpaid quote. The receipts are the stored objects, so the new balance lasts.
  for (const { receipt, amount } of chosen) receipt!.balanceAmount -= amount;
}

function payByCheque(quote: Quote, query: Record<string, string>): void {
  need(query, 'chequeNumber', 'chequeDate', 'bankName', 'branchName', 'amount1');
  if (!/^\d{6}$/.test(query['chequeNumber'])) {
    throw new Refusal('The cheque number must have 6 digits');
  }
  if (query['chequeNumber'] === REFUSED_BY_BANK) throw new Refusal('The bank refuses this cheque');
  if (!BANKS.includes(query['bankName'])) throw new Refusal('Unknown bank');
  const signed = readDate(query['chequeDate']);
  const start = readDate(query['strInceptionDate']);
  // A cheque dated on the first day of the policy is still accepted. A date that can't be read is
  // refused here as well.
  if (!signed || !start || signed > start) {
    throw new Refusal('The cheque must be dated on or before the start of the policy');
  }
  checkAmount(quote, Number(query['amount1']));
  pay(quote, 'offline');
}

function checkPremium(quote: Quote, premium: unknown): void {
  if (!isPrice(premium, quote.due)) throw new Refusal('The premium has changed');
}

function checkAmount(quote: Quote, amount: number): void {
  // With 5000 due and no `mayLack`, `least` is 4900, so 4900 passes and 4899 is refused. A
  // `mayLack` of 0 is respected, because ?? replaces only null and undefined.
  const least = quote.due - (quote.inInstalments ? 0 : (quote.mayLack ?? ALLOWED_SHORTFALL));
  if (!(amount > least - 0.01 && amount < quote.due + 0.01)) {
    throw new Refusal('The amount does not match the premium');
  }
}

interface BankPayment {
  paymentType: string;
  paymentTransactionNumber: string;
  amount: number;
  date: string;
  quoteid: string;
}

/** Records a payment that the customer has made at the bank Ruvivo. */
export const bankPayment: Answer<BankPayment> = refusing(
  () => ({ errorCode: 'E00015', status: 'Transaction Failed' }),
  ({ body }) => {
    need(body, 'paymentType', 'paymentTransactionNumber', 'amount', 'date', 'quoteid');
    const quote = quoteOf(body.quoteid);
    // The amount is checked as a price here, not by checkAmount, so ALLOWED_SHORTFALL doesn't
    // apply to bank payments.
    checkPremium(quote, body.amount);
    // Some screens send the date without leading zeros, such as "3/5/2026".
    const date = body.date.replace(/\b\d\b/g, '0$&');
    // Yesterday and tomorrow are accepted, because the seller's device may be in another time zone.
    const today = [-1, 0, 1].map((days) => writeDate(addDays(new Date(), days)));
    // Dates are compared as text, which is why single digits had to be padded first: "3/5/2026"
    // becomes "03/05/2026".
    if (!today.includes(date)) throw new Refusal('The date is not today');
    if (!isConsented(quote)) throw new Refusal('The customer has not consented');
    if (body.paymentTransactionNumber === REFUSED_BY_BANK) throw new Refusal('Refused');
    pay(quote, 'offline');
    return { errorCode: 'S00015', status: 'Transaction Successful' };
  },
);
