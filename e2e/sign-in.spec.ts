/*
 * Signs in, changes passwords and logs out through the app's own screens, and checks what users
 * see when the login or the loading of their data goes wrong. The tests drive the browser, while
 * `standIn.fail` or a route spoils a reply of the services behind the app. A failure has to be set
 * up before the sign-in that it should hit. `signIn` returns right after pressing Enter, so the
 * step that follows has to wait for the next screen by itself.
 */
import { Page } from '@playwright/test';
import { press } from './support/entries';
import { expectAccessible, openTile, openWith, signIn } from './support/page';
import { expect, test } from './support/test';

const PORTAL = '/api/portal/portalservices/login';
const MOTOR = '/api/portal/vivodservices';
const API_KEY = '/api/backend/masterservice/Services/MasterData/getApiKey';

const home = (page: Page) => page.getByRole('heading', { name: /^Good/ });
const signInTitle = (page: Page) => page.getByRole('heading', { name: 'Sign in' });
const tile = (page: Page, name: string) =>
  page.getByRole('main').getByRole('listitem').getByText(name, { exact: true });

async function account(page: Page, action: string): Promise<void> {
  await page.getByRole('button', { name: 'Your account' }).click();
  await page.getByRole('button', { name: action }).click();
}

/**
 * The labels have to match exactly: "New password" is also the start of "New password again", so a
 * loose match would find two fields and Playwright would refuse to fill them. `again` is only
 * passed to provoke a mismatch.
 */
async function changePassword(page: Page, from: string, to: string, again = to): Promise<void> {
  await page.getByLabel('Current password', { exact: true }).fill(from);
  await page.getByLabel('New password', { exact: true }).fill(to);
  await page.getByLabel('New password again', { exact: true }).fill(again);
  await page.getByRole('button', { name: 'Change the password' }).click();
}

test('an agent signs in, changes the password and logs out', async ({ page }) => {
  await signIn(page);
  await expect(home(page)).toHaveText(/Priya/);
  await page.reload();
  await expect(home(page)).toBeVisible();

  await account(page, 'Change password');
  await changePassword(page, 'wrong', 'Welcome@2');
  await expect(page.getByText('The current password is not correct')).toBeVisible();
  // After a refusal this field is empty again, so the next attempt has to enter everything anew,
  // as `changePassword` does.
  await expect(page.getByLabel('New password', { exact: true })).toHaveValue('');
  await changePassword(page, 'Welcome@1', 'Welcome@2', 'Welcome@3');
  await expect(page.getByText('New and confirmed passwords are mismatched')).toBeVisible();
  await changePassword(page, 'Welcome@1', 'Welcome@2');
  const changed = page.getByRole('dialog', { name: 'Password changed' });
  // The new password already counts at this point. Cancel only closes the dialog: the user stays
  // signed in, and the sign-in at the end of the test needs "Welcome@2".
  await changed.getByRole('button', { name: 'Cancel' }).click();
  await expect(page.getByLabel('Current password', { exact: true })).toHaveValue('');

  await page.goBack();
  await expect(page.getByRole('heading', { name: 'Change your password' })).toBeVisible();
  await expect(page).toHaveURL('/update-password');

  await account(page, 'Log out');
  await expect(signInTitle(page)).toBeVisible();
  // This reads the storage once and doesn't retry, so it has to come after the wait for the
  // sign-in screen. Nothing of the session may stay in the tab.
  expect(await page.evaluate(() => sessionStorage.length)).toBe(0);
  // `signIn` would type the password listed in SIGN_INS, which no longer applies after the change.
  await page.getByLabel('User name').fill('agent');
  await page.getByLabel('Password', { exact: true }).fill('Welcome@2');
  await page.getByRole('button', { name: 'Sign in' }).click();
  await expect(home(page)).toBeVisible();
});

test('an open form keeps its entries until the user confirms the logout', async ({ page }) => {
  const born = page
    .getByRole('group', { name: 'Self' })
    .getByRole('textbox', { name: 'Date of birth' });
  const isSure = page.getByRole('dialog', { name: 'Leave this sale?' });
  await signIn(page);
  await openTile(page, 'Nirvasa Basic health');
  await expect(page).toHaveURL(/status=new$/); // starts a new sale
  await born.fill('14/03/1978');

  await account(page, 'Change password');
  // The second choice is made on the password screen itself. It must not add a step to the way
  // back, since a single Back has to reach the form below.
  await account(page, 'Change password');
  await changePassword(page, 'Welcome@1', 'Welcome@2');
  // OK leads on to the logout, which would end the open sale, so the app asks first. Cancel keeps
  // both the session and the entries.
  await press(page, 'OK');
  await press(isSure, 'Cancel');
  await page.reload(); // phones sometimes reload a page by themselves
  await press(page, 'Back');
  await expect(born).toHaveValue('14/03/1978');

  await account(page, 'Log out');
  await press(isSure, 'Leave');
  await expect(signInTitle(page)).toBeVisible();
});

test("the home screen opens once the user's roles have loaded", async ({ page, standIn }) => {
  // Without `how` the reply is late but still arrives. The delay leaves time to see the disabled
  // button before the home screen replaces it.
  await standIn.fail({ path: `${MOTOR}/getModuleDetails`, late: 1000 });
  await signIn(page);
  await expect(page.getByRole('button', { name: 'Signing in' })).toBeDisabled();
  await expect(tile(page, 'Devazu')).toBeVisible();
});

test('a refused sign-in shows the reason, and can be retried', async ({ page, standIn }) => {
  await page.goto('/');
  await expect(signInTitle(page)).toBeVisible();
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Sign in' }).click();
  await expect(page.getByText('Enter the password')).toBeVisible();
  await expect(page.getByLabel('User name')).toBeFocused();
  await expectAccessible(page);

  await signIn(page, 'refused');
  await expect(page.getByRole('alert')).toHaveText('Access is denied please contact Administrator');
  await expect(page.getByLabel('User name')).toHaveValue('refused');

  await standIn.fail({ path: `${PORTAL}/authenticateUser`, how: 'status 500' });
  await signIn(page);
  await expect(page.getByRole('alert')).toHaveText(/^The insurer's system has a problem/);

  // The reply can get lost at the login itself or at the request for the key. In both cases the
  // user must not end up half signed in, so the start page has to lead back to the sign-in. An
  // empty key, in contrast, lets the user in, as a later test shows.
  for (const path of [`${PORTAL}/authenticateUser`, API_KEY]) {
    await standIn.fail({ path, how: 'no answer' });
    await signIn(page);
    await expect(page.getByRole('alert')).toContainText('We did not get a reply');
    await page.goto('/');
    await expect(signInTitle(page)).toBeVisible();
  }
  // Nothing withdraws the failures above, so this succeeds only if the attempts before it have
  // used them up.
  await signIn(page);
  await expect(home(page)).toBeVisible();
});

test('an expired password is changed with a one-time code', async ({ page }) => {
  await signIn(page, 'expired');
  await expect(page.getByRole('alert')).toHaveText(
    'Password is expired, Please change your password',
  );
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByText('Enter the one-time code', { exact: true })).toBeVisible();
  await expectAccessible(page);
  const code = page.getByLabel('One-time code');
  await code.fill('K7-20x'); // some portals have codes with letters
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByRole('alert')).toHaveText('The one-time password is not correct');
  await code.fill('123456');
  await page.getByRole('button', { name: 'Continue' }).click();

  await expect(page).toHaveURL('/resetPassword');
  await page.goto('/'); // not available until the password is changed
  await expect(signInTitle(page)).toBeVisible();
  await page.goto('/resetPassword');
  await expectAccessible(page);
  await changePassword(page, 'Welcome@1', 'Welcome@2');
  // `toBeHidden` also passes while there is no dialog at all, so the test waits for the dialog
  // first. This user has no session to return to, hence no Cancel, unlike after a change by a
  // signed-in agent.
  await page.getByRole('dialog', { name: 'Password changed' }).waitFor();
  await expect(page.getByRole('button', { name: 'Cancel' })).toBeHidden();
  await page.getByRole('button', { name: 'OK' }).click();
  await page.getByLabel('User name').fill('expired');
  await page.getByLabel('Password', { exact: true }).fill('Welcome@2');
  await page.getByRole('button', { name: 'Sign in' }).click();
  await expect(home(page)).toBeVisible();
});

test('without an API key, a user can still open the portals and log out', async ({
  page,
  standIn,
}) => {
  await standIn.fail({ path: API_KEY, how: 'empty' });
  await signIn(page);
  await expect(page.getByText('We could not load your agent details')).toBeVisible();
  // The message above shows that loading has ended. Before that, a missing tile would prove
  // nothing.
  await expect(tile(page, 'Devazu')).toBeHidden();
  await expect(page.getByRole('button', { name: 'Commercial lines' })).toBeVisible();
  await account(page, 'Log out');
  await expect(signInTitle(page)).toBeVisible();
});

test('the home screen offers to load missing agent details and products again', async ({
  page,
  standIn,
}) => {
  const tryAgain = page.getByRole('button', { name: 'Try again' });
  await standIn.fail({ path: API_KEY, how: 'empty' });
  await signIn(page);
  await expect(page.getByText('What would you like to sell today?')).toBeVisible();
  await tryAgain.click();
  await expect(tile(page, 'Devazu')).toBeVisible();

  await standIn.fail({ path: `${MOTOR}/loginUserDetails`, how: 'no answer' });
  await signIn(page);
  await tryAgain.click();
  await expect(page.getByRole('alert')).toContainText(
    'We could not load the products that you can sell',
  );

  // An empty reply counts as a failure to load and not as a user without products, so the retry is
  // offered.
  await standIn.fail({ path: `${MOTOR}/getModuleDetails`, how: 'empty' });
  await signIn(page);
  await expect(tryAgain).toBeVisible();
});

test("a bank's staff see no products if their credentials for selling are missing", async ({
  page,
}) => {
  await page.route(`**${PORTAL}/authenticateUser`, async (route) => {
    const reply = await route.fetch();
    await route.fulfill({ json: { ...(await reply.json()), zividoCredentials: null } });
  });
  await signIn(page, 'ruvivo');
  await expect(page.getByText('We could not load the products that you can sell')).toBeVisible();
  // A count of zero is also true before the products load, so this has to follow the message.
  await expect(page.getByRole('main').getByRole('listitem')).toHaveCount(0);
});

test('a new user has to choose a password first', async ({ page }) => {
  await signIn(page, 'newcomer');
  await expect(page.getByRole('heading', { name: 'Choose a new password' })).toBeVisible();
  await page.getByRole('link', { name: 'Back to sign-in' }).click();
  await expect(signInTitle(page)).toBeVisible();
});

test('a user gets a new password by e-mail', async ({ page }) => {
  await page.goto('/');
  await page.getByLabel('User name').fill('agent');
  await page.getByRole('link', { name: 'Forgot password?' }).click();
  await expectAccessible(page);
  await page.getByLabel('E-mail address').fill('somebody');
  await page.getByRole('button', { name: 'Send a new password' }).click();
  await expect(page.getByRole('alert')).toContainText('No user has this login id');
  await page.getByLabel('E-mail address').fill('priya.nair@example.com');
  await page.getByRole('button', { name: 'Send a new password' }).click();
  await expect(
    page.getByText('Password reset successfully, Please check your email'),
  ).toBeVisible();
  await expect(signInTitle(page)).toBeVisible();
});

test('without a sign-in only the screens for customers open', async ({ page }) => {
  for (const address of [
    '/',
    '/health-insurance/devazu/devazu-premium?from=otp',
    '/form',
    '/Ruvivo',
  ]) {
    await page.goto(address);
    await expect(page, address).toHaveURL('/login');
  }
  await page.goto('/otp?productName=Devazu');
  await expect(
    page.getByRole('heading', { name: 'There is no proposal to agree to' }),
  ).toBeVisible();
});

test("the session's theme applies when the app starts", async ({ page }) => {
  await openWith(page, '/login', { theme: { theme: 'kv-theme', dark: true } });
  await expect(signInTitle(page)).toBeVisible();
  // A text has to match the whole class attribute, so `dark` must be the only class here and the
  // theme's name must not appear.
  await expect(page.locator('html')).toHaveClass('dark');
});
