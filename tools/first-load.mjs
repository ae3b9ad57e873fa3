// npm run first-load: what a first visit downloads before the sign-in can be used, and how long that
// takes on a slow phone. Fails over the limit.
import { chromium } from '@playwright/test';
import { serveBuild } from './serve.mjs';
import { findChromium } from './setup.mjs';

const GOAL = 105;
const LIMIT = 150;
const RUNS = 3;

const { server, url } = await serveBuild();
const browser = await chromium.launch({ executablePath: findChromium() });
const visits = [];
for (let run = 0; run < RUNS; run++) visits.push(await visit());
await browser.close();
server.close();

const middle = (figure) => visits.map((visit) => visit[figure]).sort((a, b) => a - b)[RUNS >> 1];
const kB = middle('bytes') / 1000;
console.log(`First load: ${kB.toFixed(1)} kB (goal ${GOAL}, limit ${LIMIT}), ${middle('ms')} ms`);
process.exitCode = kB > LIMIT ? 1 : 0;

async function visit() {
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
  await page.addInitScript(() => {
    new MutationObserver((_, observer) => {
      if (!document.querySelector('input[type=password]')) return;
      performance.mark('usable');
      observer.disconnect();
    }).observe(document, { childList: true, subtree: true });
  });
  await page.goto(url);
  await page.getByLabel('Password', { exact: true }).waitFor();
  const figures = await page.evaluate(() => {
    const [{ startTime: ms }] = performance.getEntriesByName('usable');
    const files = ['navigation', 'resource'].flatMap((type) => performance.getEntriesByType(type));
    const before = files.filter((file) => file.responseEnd < ms);
    return { ms: Math.round(ms), bytes: before.reduce((sum, file) => sum + file.transferSize, 0) };
  });
  await page.close();
  return figures;
}
