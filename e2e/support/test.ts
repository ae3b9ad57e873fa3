// The test of a product reads like the tale of a sale:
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
// One test goes the whole way from the first question to the thanks, as devazu.spec.ts does; others begin
// where the product is different. What a shared block can do beside that is tested once, with one product.
// Each new screen is looked at once with expectAccessible(). Words of the insurer are taken from
// src/environments/insurer by their names, as each deployment has its own.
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
  /** The phone of somebody else. */
  other: Page;
  noProblems: void;
  onlyKnownFields: void;
}

/**
 * A test of the whole app, in a browser of its own and with a stand-in back end that knows nothing
 * yet. It fails when the browser reports an error that the test has not ordered, or when the app sends a
 * field that the insurer doesn't know.
 */
export const test = base.extend<Fixtures, { app: string; folder: string }>({
  folder: ['', { option: true, scope: 'worker' }],
  app: [
    async ({ folder }, use) => {
      if (process.env['APP']) return use(process.env['APP']);
      const { server, url } = await import('../../stand-in/server');
      const app = await serveBuild(url, { compress: false, folder }); // to compress takes seconds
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

  // As nearly all browsers have one; this one hasn't.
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

/** Collects what the browser complains about, in all pages of the test. */
function watch(context: BrowserContext): string[] {
  const problems: string[] = [];
  context.on('weberror', (problem) => problems.push(`${problem.error()}`));
  context.on('console', (message) => {
    if (message.type() === 'error') problems.push(`${message.text()} ${message.location().url}`);
  });
  context.on('requestfailed', (request) => {
    const reason = request.failure()?.errorText;
    // Requests that a page leaves behind when it closes
    if (reason !== 'net::ERR_ABORTED') problems.push(`${reason} ${request.url()}`);
  });
  return problems;
}
