/*
 * Handles requests under `/api/_test` that clear stored data, create sample quotes, order failures
 * and read back what has arrived. The handlers keep no state of their own: they call the modules
 * that hold it, so a module with new state needs its own call in the reset.
 */
import { Call, need, Refusal, Routes } from './core';
import * as products from './products';
import { forgetReceipts } from './quotes/receipts';
import { authOf, SampleDetails, sampleQuote, SampleState } from './quotes/samples';
import { forgetQuotes, quoteOf } from './quotes/store';
import { forgetKyc } from './services/kyc';
import { Failure, forget, order, requests } from './test-controls';
import { forgetPasswords } from './users';

/**
 * `undefined` means that the reply is only late. It must stay first, because the error message
 * leaves out the first entry.
 */
const FAILURES = [undefined, 'no answer', 'status 500', 'empty', 'malformed'];

type Products = typeof products;

/** A test's request for a sample quote in a certain state, such as "paid". */
export type SampleOrder = {
  /**
   * Pairs each product with the states of its own samples, so a state that only another product
   * has doesn't compile.
   */
  [P in keyof Products]: { product: P; state: SampleState<Products[P]['samples']> };
}[keyof Products] &
  SampleDetails;

/** Routes with which tests control the simulated back end. */
export const TEST_CALLS: Routes = {
  'POST /api/_test/reset': () => {
    forget();
    forgetPasswords();
    forgetReceipts();
    forgetKyc();
    forgetQuotes();
    return {};
  },

  'POST /api/_test/quote': ({ body }: Call<SampleOrder>) => {
    const { state, changes, loginId } = need(body, 'product', 'state');
    const sold = products[body.product];
    if (!sold) throw new Refusal(`The products are ${Object.keys(products).join(', ')}`);
    const quote = sampleQuote(sold, state, { changes, loginId });
    return {
      quoteId: quote.id,
      record: quote.product.pageModel(quote),
      auth: authOf(quote.agentId),
    };
  },

  'POST /api/_test/fail': ({ body }: Call<Failure>) => {
    const failure = need(body, 'path');
    // Without `how`, a delay is required: a path alone is refused, and so is a `late` of 0.
    if (!FAILURES.includes(failure.how) || !(failure.how || failure.late)) {
      throw new Refusal(`"how" is one of ${FAILURES.slice(1).join(', ')}, or "late" is given`);
    }
    order(failure);
    return {};
  },

  'GET /api/_test/code': ({ query }) => ({ code: quoteOf(query['quoteId']).code }),

  'GET /api/_test/requests': ({ query }) => requests(query['path'], query['with']),
};
