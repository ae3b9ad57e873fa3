import { Json, need, Refusal, Routes } from './core';
import {
  addSampleQuotes,
  DEVAZU_STATES,
  devazuForTest,
  DevazuState,
  sampleDevazu,
} from './devazu-samples';
import { forgetKyc } from './kyc';
import { forgetReceipts } from './policy-services';
import { forgetQuotes, quoteOf } from './store';
import { Failure, forget, order, requests } from './test-controls';
import { forgetPasswords } from './users';

const FAILURES = [undefined, 'no answer', 'status 500', 'empty', 'malformed'];

export interface SampleOrder {
  product: 'Devazu';
  state: DevazuState;
  /** Laid over the record: { calculatePremiumData: { city: 'Nashik' } } */
  changes?: Json;
  loginId?: string;
}

/** Only for tests: no service of the insurer has these. */
export const TEST_CALLS: Routes = {
  'POST /api/_test/reset': () => {
    forget();
    forgetPasswords();
    forgetReceipts();
    forgetKyc();
    forgetQuotes();
    addSampleQuotes();
    return {};
  },

  'POST /api/_test/quote': ({ body }: { body: SampleOrder }) => {
    const { product, state, changes, loginId } = need(body, 'product', 'state');
    if (product !== 'Devazu' || !DEVAZU_STATES.includes(state)) {
      throw new Refusal(`"product" is Devazu, "state" one of ${DEVAZU_STATES.join(', ')}`);
    }
    return devazuForTest(sampleDevazu(state, changes, loginId));
  },

  'POST /api/_test/fail': ({ body }: { body: Failure }) => {
    const failure = need(body, 'path');
    if (!FAILURES.includes(failure.how) || !(failure.how || failure.late)) {
      throw new Refusal(`"how" is one of ${FAILURES.slice(1).join(', ')}, or "late" is given`);
    }
    order(failure);
    return {};
  },

  'GET /api/_test/code': ({ query }) => ({ code: quoteOf(query['quoteId']).code }),

  'GET /api/_test/requests': ({ query }) => requests(query['path'], query['with']),
};
