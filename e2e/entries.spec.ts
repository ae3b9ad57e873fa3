/*
 * Enters the app through links with `?from=Rozuvu` and through pages that ask for an employee
 * number, then follows the sales that start there. Several tests use an entry more than once in
 * the same browser page, because they check what an earlier visitor leaves behind. The agent
 * number in a sent request shows in whose session a price was asked for. `sale` reads those
 * requests, and `standIn` makes a service fail.
 */
import { DEVAZU, DOMVELA, REPAYO } from './products';
import { BORROWER, nameBorrower } from './repayo';
import { nameInsured } from './sampara';
import { fill, press } from './support/entries';
import { expectAccessible, openTile, signIn } from './support/page';
import { ADDRESS, ARVIND, CONTACT, MOHAN } from './support/people';
import { agree, bar, message, pay } from './support/sale';
import { SampleQuote } from './support/stand-in';
import { expect, test } from './support/test';

// Users without a sign-in: what their start page opens, and that they can't see the quotes of
// others.
test.use({ product: DOMVELA });

const HOUSE = {
  'Built-up area': '1000',
  'Building cost': '2500',
  'How many years old is the building?': '0-10',
};
const MANAGER = { "Manager's name": 'Asha Menon', "Manager's location": 'Pune' };
/**
 * The name of the service, `check` in the table of employees below, is added to this path.
 */
const CHECKS = '/api/backend/masterservice/Services/MasterData';
const STAFF = '/health-insurance/ruvivo/devazu';

test('a customer sent by Rozuvu insures a home, and then buys accident cover', async ({
  page,
  sale,
}) => {
  // The value of `from` is case-sensitive: 'rozuvu' ends at the login page, while 'Rozuvu' opens
  // the form.
  await page.goto('/rozuvu-dv?from=rozuvu');
  await expect(page).toHaveURL(/\/login$/);

  await page.goto('/rozuvu-dv?from=Rozuvu');
  await expectAccessible(page);
  await fill(page, { 'The building': true, ...CONTACT });
  await press(page, 'Continue');
  await fill(page, HOUSE);
  await press(page, 'See the price');
  await expect(page.getByRole('heading', { name: 'Your plan and its price' })).toBeVisible();
  // A reload discards what the page holds in memory, so the price must come back from what was
  // saved.
  await page.reload();
  await expect(bar(page)).toContainText('₹');
  await fill(page, MANAGER);
  await press(page, 'Continue');
  await fill(page, { ...ADDRESS, Area: 'Warje', City: 'Pune' });
  await press(page, 'Continue');
  // `MOHAN` has the label that agents see, but this form speaks to the customer as “you”. The
  // relationship is taken out and put back under the other label, and the rest stays as it is.
  const { 'Relationship to the proposer': relation, ...mohan } = MOHAN;
  const nominee = { 'Relationship to you': relation, ...mohan, Occupation: 'Teacher' };
  await fill(page, { Proposer: ARVIND, Nominee: nominee });
  await press(page, 'Continue');
  await agree(page);
  await pay(page);
  await expect(page.getByRole('heading', { name: 'The premium has been paid' })).toBeVisible();
  const [price] = await sale.sent('GetQuote');
  // Nobody has signed in, so the price must be asked for under the agent number that belongs to
  // the link.
  expect(price.auth).toMatchObject({ agentId: 'LL557474' });

  // The next customer uses the same tablet, and must not see the entries of the previous one.
  await page.goto('/rozuvu-dv?from=Rozuvu');
  await expect(page.getByLabel('Mobile number')).toHaveValue('');

  await page.goto('/health-insurance/devazu');
  // This address doesn't open for the customer but leads to the start page, whose URL ends in a
  // slash. The accident cover is then reached through its tile.
  await expect(page).toHaveURL(/\/$/);
  await openTile(page, 'Personal accident Individual plan');
  await press(page, 'Start a quote');
  await fill(page, {
    Self: { 'Date of birth': '14/03/1978', Occupation: 'Teacher' },
    'Gender of the proposer': 'Male',
    'Yearly income in rupees': '600000',
  });
  await press(page, 'See prices');
  await fill(page, { 'Renew the policy automatically each year?': 'No', ...MANAGER });
  await press(page, 'Continue');
  await nameInsured(page, 0, 'Arvind');
  await press(page, 'Continue');
  await fill(page, { ...CONTACT, PAN: 'ABCPM4321K', Address: { ...ADDRESS, City: 'Pune' } });
  await press(page, 'Continue');
  await agree(page);
  await pay(page);
  await expect(page.getByText('Arvind is covered')).toBeVisible();
});

test('the next customer at the same tablet starts with empty forms and a new quote', async ({
  page,
  sale,
}) => {
  const openLink = async () => {
    await page.goto('/rozuvu-dv?from=Rozuvu');
    await expect(page.getByLabel('Mobile number')).toHaveValue('');
  };
  // Takes one customer from the link to a price and returns the quote number. The record is read
  // only after the price has come back from a reload, so the number belongs to a quote that was
  // kept.
  const getPrice = async (mobile: string) => {
    await openLink();
    await fill(page, { 'The building': true, ...CONTACT, 'Mobile number': mobile });
    await press(page, 'Continue');
    await fill(page, HOUSE);
    await press(page, 'See the price');
    await expect(bar(page)).toContainText('₹');
    await page.reload();
    await expect(bar(page)).toContainText('₹');
    const { homeProduct } = (await sale.record()) as Record<string, Record<string, SampleQuote>>;
    return homeProduct['homeShield'].quoteId;
  };
  const first = await getPrice('9812044321');
  // The second sale runs in the same browser page without a log-out between them. If it took over
  // the stored quote, it would return the number in `first` again.
  expect(await getPrice('9822014322')).not.toBe(first);

  await openLink(); // the first customer returns
  await press(page, 'Find a quote');
  // The number and the mobile number must both be those of the first sale; the second sale used
  // another mobile number.
  await fill(page, { 'Quote number': first, 'Mobile number': '9812044321' });
  await press(page, 'Open the quote');
  await expect(bar(page)).toContainText('₹');
});

test('a customer sent by Rozuvu insures a loan', async ({ page, sale }) => {
  await page.goto('/rozuvu-emi?from=Rozuvu');
  // One press brings the sum insured down to ₹4.5 lakh. The quote must take over this amount, and
  // the page must still show it at the end of the test.
  await press(page, 'Lower: Sum insured');
  await expectAccessible(page);
  await press(page, 'Start a quote');
  await expect(page.getByRole('status').getByText('₹4.5 lakh')).toBeVisible();
  await fill(page, BORROWER);
  await press(page, 'See prices');
  // Keep this wait before the next check: `toBeHidden` also passes for text that isn't there yet,
  // so it would prove nothing while the screen loads.
  await expect(page.getByRole('heading', { name: 'What the cover costs' })).toBeVisible();
  // The quote number is hidden, because a search would also need the mobile number, which isn't
  // entered yet.
  await expect(page.getByText('the number of this quote')).toBeHidden();
  await page.reload();
  await fill(page, MANAGER);
  await press(page, 'Continue');
  await nameBorrower(page);
  await press(page, 'Continue');
  await fill(page, {
    ...CONTACT,
    Address: { 'House and street': '14 Lake View Road', City: 'Pune' },
  });
  await press(page, 'Continue');
  await agree(page);
  await pay(page);
  await expect(page.getByText('Arvind is covered')).toBeVisible();
  // The product set for these tests is `DOMVELA`, so the request of the loan cover is looked up by
  // its full path.
  const [price] = await sale.sent(`${REPAYO.services}/Product/Repayo/calculatePremium`);
  expect(price.authenticationDetails).toMatchObject({ agentId: 'LL557474' });

  await page.goto('/rozuvu-emi?from=Rozuvu'); // the next customer sees only the last sum insured
  await expect(page.getByText('₹4.5 lakh')).toBeVisible();
});

test.describe('employees need their employee number to enter', () => {
  // In each row, `home` is where an accepted number leads, and `other` is a page that must stay
  // closed until then. `unknown` is '204410' unless the row has its own.
  for (const { entry, number, unknown = '204410', check, home, other } of [
    {
      entry: '/rozuvu',
      number: 'Employee number',
      check: 'validateTAMRINEmployeeId',
      home: /\/$/,
      other: '/home-insurance/domvela',
    },
    {
      entry: '/tamrintopup',
      number: 'Employee number',
      check: 'validateTAMRINEmployeeId',
      home: /\/tamrin-topup\/insured-details$/,
      other: '/health/search-pending-quotes',
    },
    {
      entry: STAFF,
      number: 'Staff number (HRMS)',
      unknown: 'K204417', // staff numbers can contain letters
      check: 'validateEmployeeId',
      home: /\/$/,
      other: '/health-insurance/devazu/search-pending-quotes',
    },
  ]) {
    test(`at ${entry}`, async ({ page, standIn }) => {
      await page.goto(entry);
      await expectAccessible(page);
      await press(page, 'Continue');
      await expect(page.getByText('Enter your number')).toBeVisible();
      await fill(page, { [number]: unknown });
      await press(page, 'Continue');
      await expect(message(page)).toHaveText('Unknown employee number');
      // A refused number must not leave a session behind, so a page opened by its address still
      // ends at the login.
      await page.goto(other);
      await expect(page).toHaveURL(/\/login$/);

      await page.goto(entry);
      // The failure is set up only now, because the unknown number above would otherwise have met
      // it. It affects the first Continue; the second sends the same entry again and gets in.
      await standIn.fail({ path: `${CHECKS}/${check}`, how: 'no answer' });
      await fill(page, { [number]: ' 204 417 ' }); // with spaces, as if pasted
      await press(page, 'Continue');
      await expect(message(page)).toContainText('We did not get a reply');
      await press(page, 'Continue');
      await expect(page).toHaveURL(home);
      await page.goto(other);
      // Right after `goto` the URL is `other` in any case. Waiting for the heading gives the app
      // time to redirect, so that the next check means something.
      await page.getByRole('heading', { level: 1 }).waitFor();
      await expect(page).toHaveURL(other);
    });
  }
});

test("the next employee sees none of the previous employee's entries", async ({ page }) => {
  // Expects the page with the number field to be open already, so most calls follow a `goto`.
  // After a redirect to that page none is needed.
  const comeIn = async (number: string) => {
    await fill(page, { 'Employee number': number });
    await press(page, 'Continue');
  };
  // A locator searches anew each time it is used, so this one also works after the page loads
  // below.
  const name = page.getByLabel('First name');
  await page.goto('/tamrintopup');
  await comeIn('204417');
  await fill(page, { Self: true, 'First name': 'Arvind' });
  await expect(page.getByRole('link', { name: 'Back' })).toHaveCount(0); // this form is the employees' start page
  await page.goto('/tamrintopup');
  await comeIn('204417'); // the same employee continues
  await expect(name).toHaveValue('Arvind');

  await page.goto('/tamrintopup');
  await comeIn('204410');
  await expect(message(page)).toHaveText('Unknown employee number');
  // After the refused number, nothing may be left of the session of 204417: the account button is
  // gone, and a later screen leads back to the entry.
  await expect(page.getByRole('button', { name: 'Your account' })).toHaveCount(0);
  await page.goto('/tamrin-topup/proposer-details');
  await expect(page).toHaveURL(/\/tamrintopup$/);

  await comeIn('204418');
  await expect(name).toHaveValue('');
  await press(page, 'Your account');
  await press(page, 'Log out');
  // Employees return to their own entry after logging out, not to the login page of the agents.
  await expect(page).toHaveURL(/\/tamrintopup$/);
});

test("a link from Rozuvu ends an agent's session, and a sign-in ends the one from Rozuvu", async ({
  page,
  sale,
}) => {
  const start = async () => {
    await fill(page, { 'The building': true, ...CONTACT });
    await press(page, 'Continue');
    await fill(page, HOUSE);
  };
  // Needs a sale in progress, because the dialog it confirms asks about leaving one. That is why
  // `start` runs before each call.
  const leaveBy = async (name: string) => {
    await press(page, 'Your account');
    await press(page, name);
    await press(page.getByRole('dialog', { name: 'Leave this sale?' }), 'Leave');
  };
  await signIn(page);
  await openTile(page, 'Domvela Building and contents, with extra covers');
  await start();
  // The agent is still signed in and has entries in the form. The link must clear both.
  await page.goto('/rozuvu-dv?from=Rozuvu');
  await expect(page.getByLabel('Mobile number')).toHaveValue('');
  await start();
  // Reloading halfway checks that the new session lasts, and doesn't fall back to the agent's.
  await page.reload();
  await press(page, 'See the price');
  await expect(bar(page)).toContainText('₹');
  // The agent stopped before asking for a price, so the list must hold just one request, and that
  // one under the number of the link.
  expect(await sale.sent('GetQuote')).toMatchObject([{ auth: { agentId: 'LL557474' } }]);

  await leaveBy('Log out');
  // Logging out leads back to the link with its `from` value, so the next customer can start at
  // once.
  await expect(page).toHaveURL('/rozuvu-dv?from=Rozuvu');
  await expect(page.getByLabel('Mobile number')).toHaveValue('');
  await start();
  await leaveBy('Sign in with a user name');
  await expect(page).toHaveURL('/login');
  await signIn(page);
  await openTile(page, 'Domvela Building and contents, with extra covers');
  await expect(page.getByLabel('Mobile number')).toHaveValue('');
  // Session storage survives page changes and reloads within a tab, so the key is gone only if the
  // app removed it.
  const keys = await page.evaluate(() => Object.keys(sessionStorage));
  expect(keys).not.toContain('partnerSession');
});

test.describe("Ruvivo's staff", () => {
  // Replaces the product set at the top, for this group only.
  test.use({ product: DEVAZU });

  test('find a quote only with its mobile number, and a receipt only by its full number', async ({
    page,
    sale,
  }) => {
    const { quoteId } = await sale.quote('consented', { loginId: 'RUVIVO' });
    await page.goto(STAFF);
    await fill(page, { 'Staff number': '204417' });
    await press(page, 'Continue');
    await page.getByRole('heading', { name: /^Good/ }).waitFor();
    await page.goto(sale.at('search-pending-quotes'));
    // The focus on the heading shows that the screen has opened. Without this wait, the empty list
    // of requests below could just mean that nothing had loaded yet.
    await expect(page.getByRole('heading', { name: 'Find a quote' })).toBeFocused();
    expect(await sale.sent('getAgentPendingQuotes')).toEqual([]);
    await fill(page, { 'Quote number': quoteId, 'Mobile number': '9822014321' });
    await press(page, 'Search');
    await press(page, `Open quote ${quoteId}`);
    await expect(page.getByText('agreed with a code')).toBeVisible();
    await page.goto(sale.at('offlinepayments'));
    await fill(page, { Receipts: true });
    const receipts = page.getByRole('checkbox', { name: /^RC/ });
    const search = page.getByLabel('Search by receipt number');
    await expect(search).toBeVisible();
    await expect(receipts).toHaveCount(0);
    // The search text is the full number without its last digit, so it must find nothing. With the
    // final 0 added, exactly one receipt appears.
    await search.fill('RC260411');
    await expect(page.getByText('no Results Found')).toBeVisible();
    await search.fill('RC2604110');
    await expect(receipts).toHaveCount(1);
  });
});
