// A test follows a sale step by step:
//
//     test.use({ product: DEVAZU }); // one of products.ts
//
//     test('an agent sells a policy', async ({ page, sale }) => {
//       await sale.open('proposer-details', await sale.quote('medical')); // or from the start, with signIn()
//       await fill(page, { Address: ADDRESS, PAN: 'ABCPM4321K', Nominee: MOHAN });
//       await press(page, 'Continue');
//       await agree(page);
//       await pay(page);
//       expect(await sale.sent('GProposal')).toHaveLength(1);
//     });
//
// For each product, one test goes from the first form to the thank-you page, as in devazu.spec.ts.
// The other tests start where the product is different. Features that products share are tested
// once, with one of them. Check each new screen once with expectAccessible(). Import the insurer's
// texts from src/environments/insurer, because each deployment has its own.
import { test as base, BrowserContext, expect, Page } from '@playwright/test';
import { serveBuild } from '../../tools/serve.mjs';
import { unknownFieldsOf } from './field-names';
import { Sale, Sold } from './sale';
import { StandIn } from './stand-in';

export { expect };

interface Fixtures {
  standIn: StandIn;
  product: Sold | undefined;
  sale: Sale;
  /** A page in a second browser, for another user. */
  other: Page;
  noProblems: void;
  onlyKnownFields: void;
}

/**
 * A test of the whole app in its own browser, with a stand-in back end that was reset. The test
 * fails if the browser reports an error that the test hasn't caused on purpose, or if the app sends
 * a field that the insurer doesn't know.
 */
export const test = base.extend<Fixtures, { app: string; folder: string }>({
  folder: ['', { option: true, scope: 'worker' }],
  app: [
    async ({ folder }, use) => {
      if (process.env['APP']) return use(process.env['APP']);
      const { server, url } = await import('../../stand-in/server');
      const app = await serveBuild(url, { compress: false, folder }); // compressing takes seconds
      await use(app.url);
      app.server.close();
      server.close();
    },
    { scope: 'worker' },
  ],
  baseURL: ({ app }, use) => use(app),

  standIn: async ({ request }, use) => {
    const standIn = new StandIn(request);
    await standIn.reset();
    await use(standIn);
  },

  product: [undefined, { option: true }],
  sale: ({ page, standIn, product }, use) => use(new Sale(page, standIn, product!)),

  other: async ({ browser, baseURL }, use) => {
    const phone = await browser.newContext({ baseURL, reducedMotion: 'reduce' });
    await use(await phone.newPage());
    await phone.close();
  },

  // Makes the test browser report a PDF viewer, as nearly all other browsers do.
  context: async ({ context }, use) => {
    await context.addInitScript(() =>
      Object.defineProperty(navigator, 'pdfViewerEnabled', { value: true }),
    );
    await use(context);
  },

  noProblems: [
    async ({ context, standIn }, use) => {
      const problems = watch(context);
      await use();
      const ordered = (problem: string) => standIn.failing.some((path) => problem.includes(path));
      expect(problems.filter((problem) => !ordered(problem))).toEqual([]);
    },
    { auto: true },
  ],

  onlyKnownFields: [
    async ({ context }, use) => {
      const unknown = new Set<string>();
      context.on('request', (request) => {
        for (const name of unknownFieldsOf(request)) unknown.add(`${name} in ${request.url()}`);
      });
      await use();
      expect([...unknown], 'fields that field-names.txt lacks').toEqual([]);
    },
    { auto: true },
  ],
});

/** Returns a list that collects the errors of the browser, on all pages of the test. */
function watch(context: BrowserContext): string[] {
  const problems: string[] = [];
  context.on('weberror', (problem) => problems.push(`${problem.error()}`));
  context.on('console', (message) => {
    if (message.type() === 'error') problems.push(`${message.text()} ${message.location().url}`);
  });
  context.on('requestfailed', (request) => {
    const reason = request.failure()?.errorText;
    // Ignores the requests that a closing page aborts.
    if (reason !== 'net::ERR_ABORTED') problems.push(`${reason} ${request.url()}`);
  });
  return problems;
}
