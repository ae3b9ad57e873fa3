import { test as base, BrowserContext, expect } from '@playwright/test';
import { serveBuild } from '../../tools/serve.mjs';
import { StandIn } from './stand-in';

export { expect };

/**
 * A test of the whole app, in a browser of its own and with a stand-in back end that knows nothing
 * yet. It fails when the browser reports an error that the test has not ordered.
 */
export const test = base.extend<{ standIn: StandIn; noProblems: void }, { app: string }>({
  app: [
    async ({}, use) => {
      if (process.env['APP']) return use(process.env['APP']);
      const { server, url } = await import('../../stand-in/server');
      const app = await serveBuild(url);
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

  noProblems: [
    async ({ context, standIn }, use) => {
      const problems = watch(context);
      await use();
      const ordered = (problem: string) => standIn.failing.some((path) => problem.includes(path));
      expect(problems.filter((problem) => !ordered(problem))).toEqual([]);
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
