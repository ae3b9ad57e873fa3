/*
 * Checks how form controls react to typing, pasting, clicks and a moving focus. Most tests get a
 * record and a sign-in from `standIn.quote` and pass them to `openWith`, which opens a screen
 * without the steps before it. The state named in the quote decides which entries are already
 * there. Where the layout is still moving, positions are measured repeatedly until they fit.
 */
import type { Locator, Page } from '@playwright/test';
import { press } from './support/entries';
import { openWith } from './support/page';
import { expect, test } from './support/test';

const PLAN = '/health-insurance/devazu/devazu-premium';
const PEOPLE = '/health-insurance/devazu/insurer-details';
const PROPOSER = '/health-insurance/devazu/proposer-details';
const PRICES = '/api/backend/devazu/Services/Product/Devazu/CalculatePremium';

/**
 * Pastes with the keyboard, so the field handles it as it would for a user. Selecting everything
 * first makes the text replace the old entry. The inner function runs in the browser and can't see
 * variables of the test, so `text` is also handed over as an argument.
 */
async function paste(page: Page, field: Locator, text: string): Promise<void> {
  await field.press('ControlOrMeta+A');
  await page.evaluate((text) => navigator.clipboard.writeText(text), text);
  await field.press('ControlOrMeta+V');
}

/** Places the cursor before the character at this index. */
async function pointAt(field: Locator, place: number): Promise<void> {
  await field.evaluate((input: HTMLInputElement, place) => {
    // Equal start and end give a cursor without a selection. In '14/03/1978', 0 is before the
    // first character and 10 after the last.
    input.focus();
    input.setSelectionRange(place, place);
  }, place);
}

test('accepts mobile numbers, PANs and dates in all usual formats', async ({
  context,
  page,
  standIn,
}) => {
  // `paste` writes to the clipboard from within the page, which needs this permission.
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  const { record, auth } = await standIn.quote({ product: 'Devazu', state: 'medical' });
  await openWith(page, PROPOSER, { devazuPolicyModel: record, auth });

  // Takes the first field with this label that can be edited, since a label can occur more than
  // once on the screen.
  const box = (label: string) =>
    page.getByRole('textbox', { name: label, disabled: false }).first();
  await page.getByRole('radio', { name: 'PAN' }).check();

  // Each row holds the label, the entry and the value expected afterwards. In '919822034321' the
  // leading 91 is dropped even without a plus sign, and '4.3.1978' is read with the day first and
  // filled up with zeros.
  for (const [label, typed, read] of [
    ['Mobile number', '+91 98220 14321', '9822014321'],
    ['Mobile number', '919822034321', '9822034321'],
    ['PAN', 'ABCDE 1234-F', 'ABCDE1234F'],
    ['Date of birth', '14/03/1978', '14/03/1978'],
    ['Date of birth', '14031978', '14/03/1978'],
    ['Date of birth', '4.3.1978', '04/03/1978'],
  ]) {
    const field = box(label);
    await field.clear();
    await field.pressSequentially(typed);
    // Values are compared after leaving the field, when the entry is complete.
    await field.press('Tab');
    await expect(field, `${label} ${typed} is typed`).toHaveValue(read);
    await expect(field).toHaveAttribute('aria-invalid', 'false');
    await paste(page, field, typed);
    await field.press('Tab');
    await expect(field, `${label} ${typed} is pasted`).toHaveValue(read);
  }

  const mobile = box('Mobile number');
  const born = box('Date of birth');
  // Each row holds the field, its value, the cursor position, the keys and the result. With the
  // cursor at 5 in '9822014321', Backspace removes the 0 and 7 takes its place: '9822714321'. In
  // the last row, eight Backspaces also remove the slashes and leave '14', so the six digits that
  // follow complete 14/04/1981.
  for (const [field, before, place, keys, read] of [
    [mobile, '9822014321', 0, ['+', '9', '1', ' '], '9822014321'],
    [mobile, '9822014321', 5, ['Backspace', '7'], '9822714321'],
    [born, '14/03/1978', 2, ['Backspace', 'Backspace', '5'], '05/03/1978'],
    [born, '14/03/1978', 5, ['Backspace', 'Backspace', '1', '2'], '14/12/1978'],
    [born, '14/03/1978', 10, ['Backspace', 'Backspace', '8', '1'], '14/03/1981'],
    [born, '14/03/1978', 10, ['1', '2', '0', '4', '1', '9', '8', '1'], '12/04/1981'],
    [
      born,
      '14/03/1978',
      10,
      Array(8).fill('Backspace').concat(['0', '4', '1', '9', '8', '1']),
      '14/04/1981',
    ],
  ] as const) {
    await field.fill(before);
    await field.press('Tab');
    // The cursor is placed after Tab, because `pointAt` also brings the focus back into the field.
    await pointAt(field, place);
    for (const key of keys) await field.press(key);
    await field.press('Tab');
    await expect(field, `${before} with ${keys} at ${place}`).toHaveValue(read);
  }

  // Eleven digits must lead to an error. Cutting them to ten would quietly save a wrong number.
  await mobile.fill('98220143210');
  await mobile.press('Tab');
  await expect(page.getByText('Enter a 10-digit mobile number')).toBeVisible();
});

test('typing replaces the chosen entry of a list', async ({ page, standIn }) => {
  const { record, auth } = await standIn.quote({ product: 'Devazu', state: 'medical' });
  await openWith(page, PROPOSER, { devazuPolicyModel: record, auth });
  const city = page.getByLabel('City').first();
  await expect(city).toHaveValue('Pune');
  await city.click();
  await expect(page.getByRole('option', { name: 'Nagpur' })).toBeAttached();
  // `fill` would empty the field by itself and so hide a fault. Plain typing goes to whatever has
  // the focus, and must replace 'Pune' without help.
  await page.keyboard.type('Nag');
  await page.getByRole('option', { name: 'Nagpur' }).click();
  await expect(city).toHaveValue('Nagpur');
  await expect(page.getByRole('option')).toHaveCount(0);

  const relation = page.getByRole('combobox', { name: 'Relationship to the proposer' });
  await relation.fill('wife');
  await relation.press('Enter');
  await expect(relation).toHaveValue('Spouse');
  // The focus moves elsewhere first, so the click on the icon has to bring it back. Otherwise
  // 'Aun' would end up in the first name.
  await page.getByLabel('First name').last().focus();
  await page.locator('ui-search-select', { has: relation }).locator('ui-icon').click();
  await expect(page.getByRole('option', { name: 'Spouse' })).toBeVisible();
  await page.keyboard.type('Aun');
  await expect(relation).toHaveValue('Aun');
});

test('Tab moves to the next field that the typed relationship requires', async ({
  page,
  standIn,
}) => {
  const { record, auth } = await standIn.quote({ product: 'Devudud', state: 'insured' });
  await openWith(page, '/travel-insurance/devudud/wf-insured-details', {
    devududModel: record,
    auth,
  });
  await page.getByRole('button', { name: /^Sunita/ }).click();
  const sunita = page.locator('mat-expansion-panel').nth(1);
  // No option is clicked, so Tab itself must settle the relationship and then find the next field.
  // After 'son' that is the passport number, but after 'wife' the gender comes first.
  for (const [typed, next] of [
    ['son', sunita.getByLabel('Passport number')],
    ['wife', sunita.getByRole('radio', { name: 'Female' })],
  ] as const) {
    await sunita.getByLabel('Relationship to the proposer').fill(typed);
    await page.keyboard.press('Tab');
    await expect(next).toBeFocused();
  }
});

test('a click below an open list is not lost when the list closes', async ({ page, standIn }) => {
  const { auth } = await standIn.quote({ product: 'Devazu', state: 'quoted' });
  await openWith(page, '/health-insurance/devazu/devazu-premium-form', { auth });
  await page.getByLabel('City').click();
  await page.keyboard.type('nagp');
  await expect(page.getByRole('option')).toHaveText(['Nagpur']);
  const elite = page.getByRole('radio', { name: 'Elite' });
  // The mouse button stays down for 100 ms, so the list can close before it is released. If the
  // page moved in that time, the release would hit another element and the click would be lost.
  await elite.click({ delay: 100 });
  await expect(elite).toBeChecked();
  // Leaving the field turned the typed 'nagp' into the only option that matched.
  await expect(page.getByLabel('City')).toHaveValue('Nagpur');
});

test('an open list ends above the price bar', async ({ page, standIn }) => {
  const { auth } = await standIn.quote({ product: 'Devazu', state: 'quoted' });
  await openWith(page, '/health-insurance/devazu/devazu-premium-form', { auth });
  const bar = page.getByRole('region', { name: 'Price and next step' });
  const list = page.getByRole('listbox');
  // Measures both boxes again on each try, because the list may still be opening or moving. A box
  // that is missing throws an error, which `toPass` also answers with another try. Half a pixel is
  // allowed for rounding.
  const isAboveBar = () =>
    expect(async () => {
      const [open, below] = await Promise.all([list.boundingBox(), bar.boundingBox()]);
      expect(open!.height).toBeGreaterThan(100); // room for about three entries
      expect(open!.y + open!.height).toBeLessThanOrEqual(below!.y + 0.5);
    }).toPass({ timeout: 5000 });
  const open = async (label: string, height: number) => {
    await page.setViewportSize({ width: 600, height });
    const field = page.getByRole('combobox', { name: label });
    await field.evaluate((field) => {
      // Brings the lower edge of the field to the middle of the window where the page can scroll
      // that far. At a height of 500 that is 250, and the list has to share the rest with the
      // price bar.
      scrollBy(0, field.getBoundingClientRect().bottom - innerHeight / 2);
    });
    await field.click();
    await isAboveBar();
  };

  await open('Sum insured', 500);
  await page.keyboard.press('Escape');
  await open('City', 500);
  await page.keyboard.type('nagp');
  await expect(page.getByRole('option')).toHaveText(['Nagpur']);
  // Clearing the text brings back the other cities while the list is open. It grows from one entry
  // and must still end above the bar.
  await page.keyboard.press('ControlOrMeta+A');
  await page.keyboard.press('Backspace');
  await isAboveBar();
});

test('icons are aligned', async ({ page, standIn }) => {
  const { auth } = await standIn.quote({ product: 'Devazu', state: 'quoted' });
  await openWith(page, '/health-insurance/devazu/devazu-premium-form', { auth });
  // Returns the centre of the first match and, as `end`, its right edge. `fromEnd` subtracts one
  // from the other, so fields of different widths can be compared.
  const middle = async (part: Locator) => {
    const { x, y, width, height } = (await part.first().boundingBox())!;
    return { x: x + width / 2, y: y + height / 2, end: x + width };
  };
  const fromEnd = async (field: string) => {
    const icon = await middle(page.locator(`${field} ui-icon svg`));
    return (await middle(page.locator(field))).end - icon.x;
  };
  // With 0 as the precision, `toBeCloseTo` accepts a difference of less than half a pixel.
  expect(await fromEnd('ui-city')).toBeCloseTo(await fromEnd('ui-date'), 0);
  const [minus, number] = [page.locator('ui-counter svg'), page.locator('ui-counter output')];
  expect((await middle(minus)).y).toBeCloseTo((await middle(number)).y, 0);
});

test("the browser's back button keeps the entries and the scroll position", async ({
  page,
  standIn,
}) => {
  const { record, auth } = await standIn.quote({ product: 'Devazu', state: 'medical' });
  // Gives the back button somewhere to go. Without an earlier page, staying on the form would
  // prove nothing.
  await page.goto('data:text/html,'); // a page outside the app
  await openWith(page, PROPOSER, { devazuPolicyModel: record, auth });
  const street = page.getByLabel('House and street');
  await street.click();
  await street.pressSequentially('14 Lake Road');
  // Measured after typing, because the click may have scrolled to the field. It must be above 0,
  // or a jump to the top would go unnoticed.
  const scrolled = await page.evaluate(() => scrollY);
  expect(scrolled).toBeGreaterThan(0);
  // The second round checks that the first didn't use up what keeps the user on the page.
  for (const time of ['once', 'twice']) {
    await page.evaluate(() => history.back());
    // Nothing on the page is meant to change, so there is no event to wait for. Without a pause,
    // the checks could pass before the browser had gone back.
    await page.waitForTimeout(300);
    await expect(street, time).toHaveValue('14 Lake Road');
    await expect(page).toHaveURL(PROPOSER);
    expect(await page.evaluate(() => scrollY)).toBe(scrolled);
  }
});

test('a panel that opens near the bottom scrolls into view', async ({ page, standIn }) => {
  await page.setViewportSize({ width: 390, height: 560 });
  const { record, auth } = await standIn.quote({ product: 'Devazu', state: 'insured' });
  await openWith(page, PEOPLE, { devazuPolicyModel: record, auth });
  await page.getByRole('button', { name: /^Isha/ }).click();
  const bar = page.getByRole('region', { name: 'Price and next step' });
  const last = page.getByLabel('Weight, kg').last();
  // Repeated until the panel has opened and scrolled. The whole of the last field must then be
  // above the bar, not just within the window.
  await expect(async () => {
    const [field, cover] = await Promise.all([last.boundingBox(), bar.boundingBox()]);
    expect(field!.y + field!.height).toBeLessThan(cover!.y);
  }).toPass({ timeout: 5000 });
});

test("suggests the eldest member's date of birth until a person has it", async ({
  page,
  standIn,
}) => {
  const { record, auth } = await standIn.quote({ product: 'Devazu', state: 'quoted' });
  await openWith(page, PEOPLE, { devazuPolicyModel: record, auth });
  const offered = page.getByRole('button', { name: '14/03/1978, the eldest member' });
  const born = page.getByRole('textbox', { name: 'Date of birth' });
  await born.click();
  await offered.click();
  await expect(born).toHaveValue('14/03/1978');
  await page.keyboard.press('Tab');
  // `exact` is needed because names otherwise match by a part and regardless of case, so 'Male'
  // would also find 'Female'.
  await expect(page.getByRole('radio', { name: 'Male', exact: true })).toBeFocused();
  await page.getByRole('button', { name: /^Spouse/ }).click();
  await expect(born).toHaveCount(2);
  // The first person now has the date, so it is offered to nobody. Once it is cleared below, both
  // open panels offer it again.
  await expect(offered).toHaveCount(0);
  await born.first().clear();
  await expect(offered).toHaveCount(2);
});

test("a second tap doesn't press the next screen's button", async ({ page, standIn }) => {
  const { record, auth } = await standIn.quote({ product: 'Devazu', state: 'insured' });
  await openWith(page, PEOPLE, { devazuPolicyModel: record, auth });
  const next = page.getByRole('button', { name: 'Continue' });
  await expect(next).toBeEnabled();
  const { x, y, width, height } = (await next.boundingBox())!;
  // Not awaited here, because the promise is fulfilled only after the click below. The observer
  // must be watching before that click, or it could miss the change of screen.
  const underFinger = page.evaluate(
    ([x, y]) =>
      new Promise((resolve) => {
        const left = document.querySelector('h1');
        new MutationObserver((_, observer) => {
          const opened = document.querySelector('h1');
          // Ignores changes until a different heading element is there, which marks the new
          // screen.
          if (!opened || opened === left) return;
          observer.disconnect();
          // Looks at what lies under the tapped point as soon as the new screen appears. The
          // result is true if it is the button or something inside it, such as its text, and false
          // if nothing is there.
          resolve(!!document.elementFromPoint(x, y)?.closest('button.next'));
        }).observe(document.body, { childList: true, subtree: true });
      }),
    [x + width / 2, y + height / 2],
  );
  await next.click();
  expect(await underFinger).toBe(false);
  await next.click();
  await expect(page).not.toHaveURL(PEOPLE);
});

test('returns the focus after a dialog, and moves it to the next person after a removal', async ({
  page,
  standIn,
}) => {
  const { record, auth } = await standIn.quote({ product: 'Devazu', state: 'quoted' });
  await openWith(page, PLAN, { devazuPolicyModel: record, auth });
  const share = page.getByRole('button', { name: 'Share this quote' });
  await share.press('Enter');
  await expect(page.getByRole('dialog', { name: 'Share this quote' })).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(share).toBeFocused();

  await openWith(page, '/health-insurance/kinfold/kinfold-premium-form', { auth });
  for (const one of ['Self', 'Spouse', 'Father']) await page.getByLabel(one).first().check();
  const group = (name: string) => page.getByRole('group', { name, exact: true });
  // The order matters: removing the spouse moves the focus on to the father, but nobody follows
  // the father, so it goes back to the first person.
  for (const [removed, next] of [
    ['Spouse', 'Father'],
    ['Father', 'Self'],
  ]) {
    await page.getByRole('button', { name: `Remove ${removed}` }).press('Enter');
    await expect(group(next)).toBeFocused();
  }
  await page.keyboard.press('Tab');
  await expect(group('Self').getByRole('textbox').first()).toBeFocused();
  // With an entry made, the removal asks for confirmation. The two empty people above were removed
  // without a question.
  await group('Self').getByRole('textbox', { name: 'Date of birth' }).fill('14/03/1978');
  await page.getByRole('button', { name: 'Remove Self' }).press('Enter');
  await press(page.getByRole('dialog', { name: 'Remove Self?' }), 'Remove');
  // No person is left to take the focus, so it goes to the checkbox that adds this one again.
  await expect(page.getByRole('checkbox', { name: 'Self', exact: true })).toBeFocused();
});

test('announces prices and errors without losing the focus', async ({ page, standIn }) => {
  const { record, auth } = await standIn.quote({ product: 'Devazu', state: 'quoted' });
  await openWith(page, PLAN, { devazuPolicyModel: record, auth });
  await expect(page).toHaveTitle('Choose the plan · Devazu · Ravodod');
  const bar = page.getByRole('region', { name: 'Price and next step' });
  const slider = page.getByRole('slider', { name: 'Sum insured' });
  await expect(bar.getByRole('status')).toContainText(/1 year.*₹/);
  await expect(slider).toHaveAttribute('aria-valuetext', '₹10 lakh');

  await page.getByRole('radio', { name: 'Elite' }).check();
  await page.getByRole('button', { name: 'Keep ₹10 lakh' }).press('Enter');
  // Choosing to keep the sum insured hands the focus from the button to the slider and leaves the
  // amount as it was.
  await expect(slider).toBeFocused();
  await expect(slider).toHaveAttribute('aria-valuetext', '₹10 lakh');
  const lower = page.getByRole('button', { name: 'Lower: Sum insured' });
  // Presses until the lowest sum is reached. The button then counts as disabled but must keep the
  // focus, or keyboard users would lose their place.
  while (await lower.isEnabled()) await lower.press('Enter');
  await expect(lower).toBeFocused();

  // Waits until the price is settled, so that the failure set up next meets the request from
  // Continue and not an earlier one.
  await expect(page.getByRole('button', { name: 'Continue' })).toBeEnabled();
  // The delay of 1000 ms leaves time to check the busy message before the failure arrives.
  await standIn.fail({ path: PRICES, late: 1000, how: 'no answer' });
  await page.getByRole('button', { name: 'Continue' }).press('Enter');
  await expect(page.getByText('Saving the quote')).toBeVisible();
  // While the quote is being saved, these keys must not reach the form behind the message, so the
  // focus has to stay on `ui-busy`.
  await page.keyboard.press('Shift+Tab');
  await page.keyboard.press('Enter');
  await expect(page.locator('ui-busy')).toBeFocused();
  await expect(page.getByRole('group', { name: /^We did not get a reply/ })).toBeFocused();
  await expect(page.getByRole('alert')).toHaveCount(0); // a screen reader would read the message twice
});
