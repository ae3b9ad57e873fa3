/*
 * Checks what users find on the home screen: their tiles and greeting, the ways into products and
 * terms, the chat with its enquiry form, and the account menu. Sellers enter through `signIn`,
 * while `openWith` starts from a prepared session. Tests of failures call `standIn.fail` before
 * the action that sends the request, then repeat the action and expect it to succeed. The lists of
 * tiles double as a record of what each kind of user may sell, so a change to those rights has to
 * be made there as well.
 */
import { HEMAVARA } from './products';
import { press } from './support/entries';
import { expectAccessible, openTile, openWith, signIn } from './support/page';
import { openDocument } from './support/sale';
import { expect, test } from './support/test';

const CHAT = '/api/ChatBotServices/Chatform';
const ENQUIRY = '/api/ChatBotServices/form/employee';

test.use({ product: HEMAVARA });

// ● a tile with a link to the quotes, ○ a tile without
for (const [user, tiles] of [
  [
    'agent',
    '● Devazu ● VarelTopUp ● Tessel ● Tessel Group ● Kinfold ● Nirvasa ● Brevola ○ Olvane ' +
      '● Car ● Two-wheeler ● Hemavara ● Domvela ● Travora ● Devudud ● Sampara ● Repayo ' +
      '○ Travel ○ Travel policies ○ Group Covid ○ Group Covid policies ○ Commercial lines',
  ],
  [
    'ruvivo',
    '● Devazu ● VarelTopUp ● Tessel ● Tessel Group ● Brevola ● Hemavara ● Domvela ' +
      "○ Ruvivo's terms",
  ],
  ['ostrel', '● Devazu ● Hemavara ○ Commercial lines'],
  ['rozuvu', '● Domvela ● Personal accident ● Repayo'],
  ['zozeza', '● Hemavara ● Domvela'],
  ['callcentre', "● Devazu ● VarelTopUp ● Brevola ● Hemavara ○ Ruvivo's terms"],
] as const) {
  test(`shows user "${user}" the right tiles, also after a reload`, async ({ page }) => {
    // Rebuilds the notation of the table from the page and compares it as one string, so missing,
    // additional and reordered tiles all fail. A tile `Car` with a link named `Car quotes` becomes
    // `● Car`; without that link it would be `○ Car`.
    const expectTiles = async () => {
      // `all` returns the tiles present at that moment and does not wait, so the greeting has to
      // be there first.
      await expect(page.getByRole('heading', { level: 1 })).toHaveText(/^Good .+, [A-Z]/);
      const shown = await page.getByRole('main').getByRole('listitem').all();
      const names = shown.map(async (tile) => {
        const name = await tile.locator('strong').textContent();
        const quotes = tile.getByRole('link', { name: `${name} quotes`, exact: true });
        return `${(await quotes.count()) ? '●' : '○'} ${name}`;
      });
      // `Promise.all` keeps the order of the tiles, whichever of them is read first.
      expect((await Promise.all(names)).join(' ')).toBe(tiles);
    };
    await signIn(page, user);
    await expectTiles();
    await expectAccessible(page);
    await page.reload();
    await expectTiles();

    // Visiting a product, and even reloading there, must not change which tiles the user gets
    // afterwards. The link is opened by keyboard, which covers that way in as well.
    await page.getByRole('main').getByRole('link').first().press('Enter');
    await expect(page.getByRole('heading', { level: 1 })).not.toHaveText(/^Good/);
    await page.reload();
    await page.goto('/');
    await expectTiles();
  });
}

test('a tile opens the quotes for users who can only search', async ({ page, sale }) => {
  const { auth } = await sale.quote('quoted');
  await openWith(page, '/', { auth, globals: { enableHomeSearch: true } });
  // A list in `toHaveText` fixes the number of links too: there are two tiles, each with its
  // quotes and no way to start a sale.
  await expect(page.getByRole('main').getByRole('link')).toHaveText(['Quotes', 'Quotes']);
  await expectAccessible(page);
  // The click is forced, because the link covers the text.
  await page.getByText('Building and contents', { exact: true }).click({ force: true });
  await expect(page).toHaveURL(sale.at('search-pending-quotes'));
});

test('greets users without a sign-in by name, and offers the products of their start page', async ({
  page,
}) => {
  // The same flags go into the globals and into the partner session, so the two cannot contradict
  // each other.
  const flags = { enableZOZEZAProducts: true };
  await openWith(page, '/', {
    auth: { agentId: 'RORO' },
    globals: flags,
    employeeName: 'Asha Kulkarni',
    partnerSession: {
      entry: '/rozuvu',
      flags,
      opens: ['/home-insurance/domvela'],
      isCustomer: true,
    },
  });
  // Only the first word of `employeeName` may appear: the `$` in the pattern rules out a surname
  // after it.
  await expect(page.getByRole('heading', { level: 1 })).toHaveText(/^Good .+, Asha$/);
  await expect(page.getByText('What would you like to insure today?')).toBeVisible();
  // `opens` names a single product, so its own link and its quotes are all that remains.
  await expect(page.getByRole('main').getByRole('link')).toHaveText([/^Domvela/, 'Quotes']);
});

test("leads sellers for Ruvivo's customers to Ruvivo's terms", async ({ page }) => {
  await signIn(page, 'callcentre');
  await openTile(page, "Ruvivo's terms For customers of the bank");
  await expect(page).toHaveURL('/Ruvivo');
  await expectAccessible(page);
  // Listening starts before the click, as the request could otherwise be missed. The context is
  // used instead of the page because it also reports requests from other tabs.
  const asked = page.context().waitForEvent('request', (one) => one.url().endsWith('.pdf'));
  await openDocument(page, press(page, 'Annexures'));
  expect((await asked).url()).toContain('Annexures_RUVIVO');
  await page.getByRole('link', { name: 'All products' }).click();
  await expect(page.getByRole('heading', { name: /^Good/ })).toBeVisible();
  // Two further addresses have to end at the same terms.
  for (const address of ['/tamrin', '/devazuruvivologin']) {
    await page.goto(address);
    await expect(page.getByRole('heading', { name: "Ruvivo's terms" })).toBeVisible();
  }
});

test('discards the last sale, and keeps the seller signed in', async ({ page }) => {
  const tile = page.getByRole('link', { name: 'Devazu Family health' });
  await signIn(page);
  await expect(tile).toBeVisible();
  // Leaves entries of an earlier sale in the browser's storage. The inner quotes make each value
  // valid JSON.
  await page.evaluate(() => {
    for (const key of ['devazuPolicyModel', 'isIncometax', 'draft DVZ-1 /proposer-details name']) {
      sessionStorage.setItem(key, '"left over"');
    }
  });
  // An address that no longer exists leads to the home screen, and arriving there has to clear the
  // old sale.
  await page.goto('/health-insurance/an-old-bookmark');
  await expect(tile).toBeVisible();
  const keys = await page.evaluate(() => Object.keys(sessionStorage));
  // Other keys may exist next to the three of the sign-in. The filter below then shows that none
  // of the planted ones survived.
  expect(keys).toEqual(expect.arrayContaining(['auth', 'globals', 'currentVMUser']));
  expect(keys.filter((key) => /devazu|isIncometax|draft/.test(key))).toEqual([]);
});

test('the home screen opens for addresses that name only a line of products', async ({ page }) => {
  await signIn(page);
  const heading = page.getByRole('heading', { name: /^Good/ });
  await expect(heading).toBeVisible();
  for (const line of ['health', 'home', 'vehicle', 'personalaccident', 'travel']) {
    await page.goto(`/${line}-insurance`);
    // The second argument puts the line of products into the failure message, which tells the
    // rounds of the loop apart.
    await expect(heading, line).toBeVisible();
  }
});

test('opens the agent portal and the commercial lines', async ({ page, standIn }) => {
  const token = '/api/portal/orvexpolicyservices/getTokenForOSTRELByUserId';
  await signIn(page);

  // The first click gets an empty reply and must lead to an alert on the tile itself. The second
  // click gets a proper one.
  await standIn.fail({ path: token, how: 'empty' });
  await page.getByRole('button', { name: 'Commercial lines' }).click();
  const tile = page.getByRole('listitem').filter({ hasText: 'Cover for companies' });
  // A ratio of 1 requires the whole alert to be visible without scrolling.
  await expect(tile.getByRole('alert')).toBeInViewport({ ratio: 1 });

  // The promise is stored and not awaited yet: the window opens only after the click below, so
  // awaiting it here would block the test.
  const portal = page.waitForEvent('popup');
  await page.getByRole('button', { name: 'Commercial lines' }).click();
  await expect(await portal).toHaveURL(/commercial\?ctoken=.+/);
  // The new window must hold no reference to the one that opened it.
  expect(await (await portal).evaluate(() => window.opener)).toBeNull();
  await expect(page.getByRole('alert')).toHaveCount(0);

  await page.getByRole('button', { name: 'Travel Price' }).click();
  await expect(page).toHaveURL(/policy\/health\/quickcalc\?status=new&subline=Travel/);
});

test('the chat answers questions, and can retry a failed one', async ({ page, standIn }) => {
  await signIn(page);
  const help = page.getByRole('button', { name: 'Ask for help' });
  await help.focus();
  await page.keyboard.press('Enter');
  const talk = page.getByRole('log');
  await talk.getByRole('button', { name: 'Claims' }).click();
  await expect(talk).toContainText('have the policy number at hand');
  await expect(talk).not.toContainText('hello');
  await expectAccessible(page);

  await standIn.fail({ path: CHAT, how: 'no answer' });
  await page.getByLabel('Your question').fill('What is DEVAZU?');
  await page.keyboard.press('Enter');
  // The field is emptied although the question failed, because the question now stands in the
  // conversation together with its retry.
  await expect(page.getByLabel('Your question')).toHaveValue('');
  await talk.getByRole('button', { name: 'Try again' }).click();
  await expect(talk).toContainText('Devazu covers hospital stays');
  // Trying again must reuse the question already shown. A count of 2 would mean that it was added
  // a second time.
  await expect(talk.getByText('What is DEVAZU?')).toHaveCount(1);

  // Closing by keyboard has to return the focus to the button that opened the chat, or keyboard
  // users would lose their place.
  await page.keyboard.press('Escape');
  await expect(talk).toHaveCount(0);
  await expect(help).toBeFocused();
});

test('the chat sends an enquiry, which can be retried after an error', async ({
  page,
  standIn,
}) => {
  await signIn(page);
  await page.getByRole('button', { name: 'Ask for help' }).click();
  // This text is typed only here, yet the enquiry sent at the end has to contain it as its
  // question.
  await page.getByLabel('Your question').fill('Is my mother covered?');
  await page.keyboard.press('Enter');
  await press(page, 'Send an enquiry instead');
  // The name is still empty, so nothing is confirmed and the focus moves to the field that needs
  // an entry.
  await press(page, 'Send the enquiry');
  await expect(page.getByLabel('Name')).toBeFocused();
  await expectAccessible(page);

  await page.getByLabel('Name').fill('Arvind Mehta');
  // Going to the chat and back must not lose what was entered in the form.
  await press(page, 'Back to the chat');
  await press(page, 'Send an enquiry instead');
  await expect(page.getByLabel('Name')).toHaveValue('Arvind Mehta');
  // Typing key by key lets the field filter each character: the plus sign, the space and the `x`
  // are dropped, and 9812044321 remains.
  await page.getByLabel('Mobile number').pressSequentially('+98120 4432x1');
  await page.getByRole('radio', { name: '4 stars' }).focus();
  await page.keyboard.press('Space');
  await standIn.fail({ path: ENQUIRY, how: 'status 500' });
  await page.getByRole('button', { name: 'Send the enquiry' }).click();
  await expect(page.getByRole('alert')).toContainText('has a problem');
  await page.getByRole('button', { name: 'Send the enquiry' }).click();
  await expect(page.getByText('Your enquiry was sent')).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(0);

  // The first request is the one that got status 500, so the second, the retry, is examined. The
  // e-mail address was left out and is sent as an empty string, and the rating is a number.
  const [, { body }] = await standIn.requests(ENQUIRY);
  expect(JSON.parse(body)).toEqual({
    name: 'Arvind Mehta',
    mobileNumber: '9812044321',
    emailId: '',
    question: 'Is my mother covered?',
    rating: 4,
  });
});

test('the account menu opens by keyboard', async ({ page }) => {
  await signIn(page);
  // This wait also protects the next step: a title focused late would take the focus away from the
  // account button.
  await expect(page.getByRole('heading', { level: 1 })).toBeFocused(); // each new screen focuses its title
  const account = page.getByRole('button', { name: 'Your account' });
  await account.focus();
  await page.keyboard.press('Enter');
  await expect(page.getByRole('button', { name: 'Change password' })).toBeVisible();
  await page.keyboard.press('Tab');
  await expect(page.getByRole('button', { name: 'Change password' })).toBeFocused();
  await expectAccessible(page);
  await page.keyboard.press('Escape');
  await expect(page.getByRole('button', { name: 'Change password' })).toHaveCount(0);
  await expect(account).toBeFocused();
});
