import { expect, Page } from '@playwright/test';
import axe from 'axe-core';
import { SIGN_INS } from '../../stand-in/sign-ins';

/** Opens the app and signs in, as a user of stand-in/sign-ins.ts. By keyboard, for the reason below. */
export async function signIn(page: Page, userName = 'agent'): Promise<void> {
  const { password } = SIGN_INS.find((user) => user.userName === userName)!;
  await page.goto('/login');
  await page.getByLabel('User name').fill(userName);
  await page.getByLabel('Password', { exact: true }).fill(password);
  await page.getByRole('button', { name: 'Sign in' }).press('Enter');
}

/**
 * Opens a product from home. By keyboard: a tap would make the app take the next one on the same spot, so
 * soon on a new screen, for a second tap.
 */
export async function openTile(page: Page, name: string): Promise<void> {
  await page.getByRole('link', { name, exact: true }).press('Enter');
}

/**
 * Opens a screen with these page models, as the screens before it would have left them. With page model
 * `auth` a seller is signed in; without it only the screens for customers open.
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
  await before.dispose(); // the next load finds what the app has stored since
}

/** Lets no answer to such a call arrive before the function that comes back is called. */
export async function hold(page: Page, address: string): Promise<() => void> {
  let release = () => {};
  const isReleased = new Promise<void>((resolve) => (release = resolve));
  await page.route(address, async (call) => {
    await isReleased;
    await call.continue();
  });
  return release;
}

/** Has no price for three years from then on, or only for an eldest who was born that day. */
export async function dropThreeYears(page: Page, eldest?: string): Promise<void> {
  await page.route('**/CalculatePremium', async (route) => {
    const reply = await (await route.fetch()).json();
    const { elderMemberDob } = route.request().postDataJSON().calculatePremiumData;
    if (!eldest || elderMemberDob === eldest) reply.PREMIUMDETAILS.ThreeYearQuoteDetails = null;
    await route.fulfill({ json: reply });
  });
}

/**
 * Checks the page as it stands: by the rules of an automatic checker, by its contrasts in the dark theme
 * too, and that nothing scrolls sideways and no date is cut off on the narrowest phone, nor with letters
 * twice as large.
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
  // A phone may have zoomed the page meanwhile. Menus and dialogs have to find their place again.
  const phone = await page.context().newCDPSession(page);
  await phone.send('Emulation.setPageScaleFactor', { pageScaleFactor: 1 });
  await phone.detach();
  await page.waitForTimeout(100);
}
