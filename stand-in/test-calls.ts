import { Call, Json, need, Refusal, Routes } from './core';
import {
  addDevazuQuotes,
  DEVAZU_STATES,
  devazuForTest,
  DevazuState,
  sampleDevazu,
} from './devazu-samples';
import {
  addHemavaraQuotes,
  HEMAVARA_STATES,
  hemavaraForTest,
  HemavaraState,
  sampleHemavara,
} from './hemavara-samples';
import { forgetKyc } from './kyc';
import { forgetReceipts } from './policy-services';
import { forgetQuotes, quoteOf } from './store';
import { Failure, forget, order, requests } from './test-controls';
import { forgetPasswords } from './users';

const FAILURES = [undefined, 'no answer', 'status 500', 'empty', 'malformed'];

export type SampleOrder = (
  { product: 'Devazu'; state: DevazuState } | { product: 'Hemavara'; state: HemavaraState }
) & {
  /** Laid over the record: { calculatePremiumData: { city: 'Nashik' } } */
  changes?: Json;
  /** The seller */
  loginId?: string;
};

/** What the search finds before anybody has made a quote. */
export function addSampleQuotes(): void {
  addDevazuQuotes();
  addHemavaraQuotes();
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

  'POST /api/_test/quote': ({ body }: Call<SampleOrder>) => {
    const { changes, loginId } = need(body, 'product', 'state');
    if (body.product === 'Devazu' && DEVAZU_STATES.includes(body.state)) {
      return devazuForTest(sampleDevazu(body.state, changes, loginId));
    }
    if (body.product === 'Hemavara' && HEMAVARA_STATES.includes(body.state)) {
      return hemavaraForTest(sampleHemavara(body.state, changes, loginId));
    }
    throw new Refusal(
      `Devazu has the states ${DEVAZU_STATES.join(', ')}; Hemavara ${HEMAVARA_STATES.join(', ')}`,
    );
  },

  'POST /api/_test/fail': ({ body }: Call<Failure>) => {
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
