import AxeBuilder from '@axe-core/playwright';
import { expect, Page } from '@playwright/test';
import { SIGN_INS } from '../../stand-in/sign-ins';

/** Opens the app and signs in, as a user of stand-in/sign-ins.ts. */
export async function signIn(page: Page, userName = 'agent'): Promise<void> {
  const { password } = SIGN_INS.find((user) => user.userName === userName)!;
  await page.goto('/login');
  await page.getByLabel('User name').fill(userName);
  await page.getByLabel('Password', { exact: true }).fill(password);
  await page.getByRole('button', { name: 'Sign in' }).click();
}

/**
 * Opens a screen with these page models, as the screens before it would have left them. With page model
 * `auth` a seller is signed in; without it only the screens for customers open.
 */
export async function openWith(page: Page, address: string, models: object): Promise<void> {
  await page.route('/favicon.ico', (route) => route.fulfill()); // asked for beside any lone file
  await page.goto('/favicon.svg'); // of the same origin, and no screen yet that reads the store
  const seller = 'auth' in models ? { currentVMUser: 'a seller' } : {};
  await page.evaluate(
    (models) => {
      for (const [key, model] of Object.entries(models)) {
        sessionStorage.setItem(key, JSON.stringify(model));
      }
    },
    { ...models, ...seller },
  );
  await page.goto(address);
}

/** Checks the page as it stands with an automatic checker; in the dark theme only its contrasts. */
export async function expectAccessible(page: Page): Promise<void> {
  const root = page.locator('html');
  const wasDark = await root.evaluate((html) => html.classList.contains('dark'));
  for (const dark of [false, true]) {
    await root.evaluate((html, dark) => html.classList.toggle('dark', dark), dark);
    const checker = new AxeBuilder({ page });
    if (dark) checker.withRules('color-contrast');
    else checker.withTags(['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa', 'wcag22aa']);
    const { violations } = await checker.analyze();
    const faults = violations.flatMap(({ help, nodes }) =>
      nodes.map((node) => `${help}: ${node.html} ${node.any[0]?.message ?? ''}`),
    );
    expect(faults, dark ? 'in the dark theme' : 'in the light theme').toEqual([]);
  }
  await root.evaluate((html, dark) => html.classList.toggle('dark', dark), wasDark);
}

/** Nothing may scroll sideways on the narrowest phone. */
export async function noSidewaysScroll(page: Page): Promise<void> {
  const size = page.viewportSize()!;
  await page.setViewportSize({ width: 320, height: 640 });
  await expect(async () => {
    const faults = await page.evaluate(() => {
      const { scrollWidth, clientWidth } = document.documentElement;
      if (scrollWidth <= clientWidth) return [];
      const outside = [...document.querySelectorAll('body *')]
        .filter((element) => element.getBoundingClientRect().right > clientWidth)
        .map((element) => element.outerHTML.slice(0, 80));
      return [`The page is ${scrollWidth} px wide`, ...outside];
    });
    expect(faults).toEqual([]);
  }).toPass({ timeout: 2000 });
  await page.setViewportSize(size);
}
