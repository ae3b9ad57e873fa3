import { expect, Page } from '@playwright/test';
import axe from 'axe-core';
import { SIGN_INS } from '../../stand-in/sign-ins';

/**
 * Signs in as a user of stand-in/sign-ins.ts. Presses Enter, because the app ignores a second quick
 * click on the same spot.
 */
export async function signIn(page: Page, userName = 'agent'): Promise<void> {
  const { password } = SIGN_INS.find((user) => user.userName === userName)!;
  await page.goto('/login');
  await page.getByLabel('User name').fill(userName);
  await page.getByLabel('Password', { exact: true }).fill(password);
  await page.getByRole('button', { name: 'Sign in' }).press('Enter');
}

/**
 * Opens a product from the home screen. Presses Enter, because the app ignores a second quick click
 * on the same spot.
 */
export async function openTile(page: Page, name: string): Promise<void> {
  await page.getByRole('link', { name, exact: true }).press('Enter');
}

/**
 * Opens a screen with these page models in session storage, as the previous screens would leave
 * them. With the page model `auth`, a seller is signed in. Without it, only the screens for
 * customers open.
 */
export async function openWith(page: Page, address: string, models: object): Promise<void> {
  const seller = 'auth' in models ? { currentVMUser: 'a seller' } : {};
  const before = await page.addInitScript(
    (models) => {
      for (const [key, model] of Object.entries(models)) {
        sessionStorage.setItem(key, JSON.stringify(model));
      }
    },
    { ...models, ...seller },
  );
  await page.goto(address);
  await before.dispose(); // so that a reload keeps what the app has stored since
}

/** Holds back the requests to this address until the returned function is called. */
export async function hold(page: Page, address: string): Promise<() => void> {
  let release = () => {};
  const isReleased = new Promise<void>((resolve) => (release = resolve));
  await page.route(address, async (call) => {
    await isReleased;
    await call.continue();
  });
  return release;
}

/**
 * Removes the price for three years from replies to price requests. With `eldest`, only if the
 * eldest member was born on this date.
 */
export async function dropThreeYears(page: Page, eldest?: string): Promise<void> {
  await page.route('**/CalculatePremium', async (route) => {
    const reply = await (await route.fetch()).json();
    const { elderMemberDob } = route.request().postDataJSON().calculatePremiumData;
    if (!eldest || elderMemberDob === eldest) reply.PREMIUMDETAILS.ThreeYearQuoteDetails = null;
    await route.fulfill({ json: reply });
  });
}

/**
 * Checks the accessibility of the page with axe, and the contrasts in the dark theme, too. On
 * narrow phones and with letters of double size, the page must not scroll sideways or cut off a
 * date.
 */
export async function expectAccessible(page: Page): Promise<void> {
  if (!(await page.evaluate(() => 'axe' in window))) await page.evaluate(axe.source);
  const faults = await page.evaluate(async () => {
    const { axe } = window as unknown as { axe: typeof import('axe-core') };
    const theme = document.documentElement.classList;
    const wasDark = theme.contains('dark');
    const faults: string[] = [];
    for (const dark of [false, true]) {
      theme.toggle('dark', dark);
      do await new Promise(requestAnimationFrame);
      while (document.getAnimations().some((one) => one instanceof CSSTransition));
      const { violations } = await axe.run({
        runOnly: dark
          ? ['color-contrast']
          : ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa', 'wcag22aa'],
        resultTypes: ['violations'],
      });
      for (const { help, nodes } of violations) {
        for (const { html, any } of nodes) {
          faults.push(`${dark ? 'Dark theme: ' : ''}${help}: ${html} ${any[0]?.message ?? ''}`);
        }
      }
    }
    theme.toggle('dark', wasDark);
    return faults;
  });
  expect(faults).toEqual([]);
  await fitsPhones(page);
}

async function fitsPhones(page: Page): Promise<void> {
  const size = page.viewportSize()!;
  for (const [width, letters] of [
    [320, '100%'],
    [360, '200%'],
  ] as const) {
    await page.setViewportSize({ width, height: 640 });
    await expect(async () => {
      const faults = await page.evaluate((letters) => {
        document.documentElement.style.fontSize = letters;
        const ruler = document.createElement('canvas').getContext('2d')!;
        const cutOff = [...document.querySelectorAll<HTMLInputElement>('[placeholder$="yyyy"]')]
          .filter((field) => {
            ruler.font = getComputedStyle(field).font;
            const { width } = ruler.measureText(field.placeholder.replace(/\w/g, '0'));
            return field.clientWidth && field.clientWidth < width;
          })
          .map((date) => `With letters of ${letters}, ${date.labels![0].innerText} is cut off`);
        const { scrollWidth, clientWidth } = document.documentElement;
        if (scrollWidth <= clientWidth) return cutOff;
        const outside = [...document.querySelectorAll('body *')]
          .filter((element) => element.getBoundingClientRect().right > clientWidth)
          .map((element) => element.outerHTML.slice(0, 80));
        const wide = `With letters of ${letters} the page is ${scrollWidth} px wide`;
        return [...cutOff, wide, ...outside];
      }, letters);
      expect(faults).toEqual([]);
    }).toPass({ timeout: 2000 });
  }
  await page.evaluate(() => (document.documentElement.style.fontSize = ''));
  await page.setViewportSize(size);
  // Reset the zoom, which the small sizes can change on a phone. Menus and dialogs need a moment to
  // move back.
  const phone = await page.context().newCDPSession(page);
  await phone.send('Emulation.setPageScaleFactor', { pageScaleFactor: 1 });
  await phone.detach();
  await page.waitForTimeout(100);
}
