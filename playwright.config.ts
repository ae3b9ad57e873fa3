/*
 * Each browser test runs twice, on a touch phone screen and on a desktop screen. The fixed locale
 * and time zone keep dates and number formats independent of the machine. The time limits are
 * nested: an expectation gives up after 10 seconds and an action after 30, well within the 120
 * seconds of a test.
 */
import { defineConfig } from '@playwright/test';
import { findChromium } from './tools/setup.mjs';

const atWidth = (width: number, height: number) => ({ viewport: { width, height } });

export default defineConfig({
  testDir: 'e2e',
  fullyParallel: true,
  workers: process.env['APP'] ? 1 : '100%', // all tests share the stand-in of that app
  forbidOnly: !!process.env['CI'],
  timeout: 120_000,
  expect: { timeout: 10_000 },
  reporter: [['list'], ['junit', { outputFile: 'dist/reports/browser.xml' }]],
  use: {
    actionTimeout: 30_000,
    launchOptions: { executablePath: findChromium() },
    contextOptions: { reducedMotion: 'reduce' },
    locale: 'en-IN',
    timezoneId: 'Asia/Kolkata',
    screenshot: 'only-on-failure',
    trace: { mode: 'retain-on-failure', screenshots: false }, // they would take a fifth of the time
  },
  projects: [
    { name: 'phone', use: { ...atWidth(390, 844), hasTouch: true, isMobile: true } },
    { name: 'desktop', use: atWidth(1280, 800) },
  ],
});
