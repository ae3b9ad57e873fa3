/*
 * Lets a user pay a quote's premium, or decline to, on a page of its own and then sends the
 * browser back to the app. The first route checks the quote, keeps the form in `waiting` under a
 * new transaction number and shows the two buttons. The second route takes that entry out again,
 * records a successful payment and redirects. `waiting` is in memory, so a restart between the two
 * steps ends the payment.
 */
import { randomInt } from 'node:crypto';
import { Call, need, Redirect, Refusal, Routes } from '../core';
import { nameOf } from '../quotes/customer';
import { pay } from '../quotes/payments';
import { isPrice, quoteOf } from '../quotes/store';
import { escaped, facts, page } from './page';

interface PaymentForm {
  quoteId: string;
  premium: string;
  returnUrl: string;
}

/** Payments for which the user hasn't chosen "Pay" or "Fail" yet, by transaction number. */
const waiting = new Map<string, PaymentForm>();

/**
 * The payment gateway. Domvela and Olvane use the path with `test`, all other products the path
 * with `pg`.
 */
export const PAYMENT_GATEWAY: Routes = { ...gatewayAt('pg'), ...gatewayAt('test') };

function gatewayAt(name: string): Routes {
  return {
    [`POST /api/portal/web/${name}/paymentgateway`]: ({ body, origins }: Call<PaymentForm>) => {
      // Runs before the `try`, because the page for a refusal links back to this address. If the
      // address itself is refused, the `Refusal` leaves the route.
      const returnUrl = returnAddress(body.returnUrl, origins);
      try {
        const quote = quoteOf(need(body, 'quoteId', 'premium').quoteId);
        if (quote.paid) throw new Refusal('The premium has been paid already');
        if (!quote.accepted) throw new Refusal('The proposal is not accepted yet');
        if (!isPrice(body.premium, quote.due)) throw new Refusal('The premium has changed');
        // The upper bound is exclusive, so the number has ten digits, from TXN1000000000 to
        // TXN9999999999.
        const transaction = `TXN${randomInt(1e9, 1e10)}`;
        waiting.set(transaction, { ...body, returnUrl });
        return page(
          'Pay the premium',
          `${facts({
            Quote: quote.id,
            Customer: nameOf(quote.product.customer(quote.record)),
            Premium: `₹${quote.due.toLocaleString('en-IN')}`,
          })}
        <form method="post" action="result">
          <input type="hidden" name="transactionNo" value="${transaction}" />
          <button class="main" name="status" value="Success">Pay</button>
          <button name="status" value="Failure">Fail</button>
        </form>`,
        );
      } catch (problem) {
        if (!(problem instanceof Refusal)) throw problem;
        const back = withResult(returnUrl, { quoteId: body.quoteId, status: 'Failure' });
        return page(
          'This cannot be paid',
          `<p>${escaped(problem.message)}.</p><p><a href="${escaped(back)}">Back to Ravodod</a></p>`,
        );
      }
    },

    [`POST /api/portal/web/${name}/result`]: ({
      body,
    }: Call<{ transactionNo: string; status: string }>) => {
      const { transactionNo, status } = need(body, 'transactionNo', 'status');
      const payment = waiting.get(transactionNo);
      if (!payment) throw new Refusal('This payment is over');
      // Removed before `pay` runs, so a form that is sent twice gets 'This payment is over'. If
      // `pay` throws, the user has to start again at the first route.
      waiting.delete(transactionNo);
      if (status === 'Success') pay(quoteOf(payment.quoteId), 'online');
      const { quoteId, premium, returnUrl } = payment;
      return new Redirect(withResult(returnUrl, { quoteId, transactionNo, status, premium }));
    },
  };
}

/**
 * `set` replaces a parameter that is there already and keeps the others: with the status
 * 'Failure', `?a=1&status=x` becomes `?a=1&status=Failure`.
 */
function withResult(returnUrl: string, values: Record<string, string>): string {
  const address = new URL(returnUrl);
  for (const [name, value] of Object.entries(values)) address.searchParams.set(name, value);
  return address.href;
}

/**
 * Returns the address, or throws a `Refusal` if it is outside the app, so that a link can't
 * redirect users to another site.
 */
export function returnAddress(address: string, origins: string[]): string {
  // `canParse` comes first because `new URL` throws a `TypeError` for text that is no address. The
  // comparison covers the scheme, host and port together.
  if (!URL.canParse(address) || !origins.includes(new URL(address).origin)) {
    throw new Refusal('The return address does not belong to the app');
  }
  return address;
}
