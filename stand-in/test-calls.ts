import { need, Refusal, Routes } from './core';
import { Failure, forget, order, requests } from './test-controls';
import { forgetPasswords } from './users';

const FAILURES = [undefined, 'no answer', 'status 500', 'empty', 'malformed'];

/** Only for tests: no service of the insurer has these. */
export const TEST_CALLS: Routes = {
  'POST /api/_test/reset': () => {
    forget();
    forgetPasswords();
    return {};
  },

  'POST /api/_test/fail': ({ body }: { body: Failure }) => {
    const failure = need(body, 'path');
    if (!FAILURES.includes(failure.how) || !(failure.how || failure.late)) {
      throw new Refusal(`"how" is one of ${FAILURES.slice(1).join(', ')}, or "late" is given`);
    }
    order(failure);
    return {};
  },

  'GET /api/_test/requests': ({ query }) => requests(query['path'], query['with']),
};
