// npm run first-load: measures first visits on a slow phone, until the page can be used. Fails if too much is downloaded,
// but never because of the time, which depends on what else the machine does.
import { chromium } from '@playwright/test';
import { tsImport } from 'tsx/esm/api';
import { serveBuild } from './serve.mjs';
import { findChromium } from './setup.mjs';

const RUNS = 3;

const backEnd = await tsImport('../stand-in/server.ts', import.meta.url);
const app = await serveBuild(backEnd.url);
const browser = await chromium.launch({ executablePath: findChromium() });

const VISITS = [
  {
    name: 'Sign-in',
    address: '/',
    usable: 'input[type=password]',
    kB: { goal: 105, limit: 150 },
  },
  {
    name: "Customer's link",
    address: `/health-insurance/devazu/policy-summary?quoteid=${btoa(await linkedQuote())}`,
    usable: 'ui-quote-bar .next:not(.mat-mdc-button-disabled)', // has no `disabled` attribute, as it keeps the focus
    kB: { goal: 260, limit: 290 },
    ms: { goal: 2500, limit: 3500 },
    files: { goal: 24, limit: 30 },
  },
];
// Both kinds of visits take turns, so that other work on the machine slows them down equally.
const visits = VISITS.map(() => []);
for (let run = 0; run < RUNS; run++) {
  for (const [at, { address, usable }] of VISITS.entries()) {
    visits[at].push(await visit(address, usable));
  }
}
const middle = (at, unit) => visits[at].map((one) => one[unit]).sort((a, b) => a - b)[RUNS >> 1];
for (const [at, { name, ...bounds }] of VISITS.entries()) {
  const figureTexts = ['kB', 'ms', 'files'].map((unit) => {
    const figure = middle(at, unit);
    const { goal, limit } = bounds[unit] ?? {};
    if (unit !== 'ms' && figure > limit) process.exitCode = 1;
    return `${figure} ${unit}${goal ? ` (goal ${goal}, limit ${limit})` : ''}`;
  });
  console.log(`${name}: ${figureTexts.join(', ')}`);
}
const times = (middle(1, 'ms') / middle(0, 'ms')).toFixed(2);
console.log(`The customer's link takes ${times} times as long as the sign-in (goal 2.1)`);
await browser.close();
app.server.close();
backEnd.server.close();

/** Creates a quote whose customer has the link, and returns its number. */
async function linkedQuote() {
  const reply = await fetch(`${backEnd.url}/api/_test/quote`, {
    method: 'POST',
    body: JSON.stringify({ product: 'Devazu', state: 'link sent' }),
  });
  return (await reply.json()).quoteId;
}

async function visit(address, usable) {
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  const network = await page.context().newCDPSession(page);
  await network.send('Network.enable');
  await network.send('Network.emulateNetworkConditions', {
    offline: false,
    latency: 150,
    downloadThroughput: 1.6e6 / 8,
    uploadThroughput: 0.75e6 / 8,
  });
  await network.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  await page.addInitScript((usable) => {
    new MutationObserver((_, observer) => {
      if (!document.querySelector(usable)) return;
      performance.mark('usable');
      observer.disconnect();
    }).observe(document, { attributes: true, childList: true, subtree: true });
  }, usable);
  await page.goto(app.url + address);
  await page.waitForFunction(() => performance.getEntriesByName('usable').length);
  const figures = await page.evaluate(() => {
    const [{ startTime: ms }] = performance.getEntriesByName('usable');
    const files = ['navigation', 'resource'].flatMap((type) => performance.getEntriesByType(type));
    const before = files.filter((file) => file.responseEnd < ms);
    const bytes = before.reduce((sum, file) => sum + file.transferSize, 0);
    return { ms: Math.round(ms), kB: Math.round(bytes / 100) / 10, files: before.length };
  });
  await page.close();
  return figures;
}
