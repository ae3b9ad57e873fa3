/*
 * Checks how a proposer's identity gets confirmed, by a search in the KYC register or on the KYC
 * provider's own page, and what that does to the quote. A test usually prepares a quote at some
 * stage, opens it on a screen or through the customer's link, and then compares two things: what
 * the page shows and which requests were sent. The saved eKYCVerified value links them, since a
 * later change of name or PAN has to reset it. Most tests run with Devazu; groups that need
 * another product override it with their own test.use.
 */
import { KYC_DECLARATION } from '../src/environments/insurer/declarations';
import { DEVAZU, HEALTH, HEMAVARA, KINFOLD, REPAYO, SAMPARA, THP } from './products';
import { fill, press, section } from './support/entries';
import { expectAccessible } from './support/page';
import { agree, message, pay } from './support/sale';
import { expect, test } from './support/test';

const START = '/ekyc?productName=Devazu';
const SUMMARY = 'policy-summary';
const SAVE = 'SaveProposerAndInsuredDetails';

test.use({ product: DEVAZU });

test.describe('a check in the KYC register', () => {
  // The PAN selects the register's answer. An empty told means that no message may appear, as for
  // the city without a state, which still counts as verified; NOCPM4321K has to give both the
  // message and a saved No.
  for (const [name, panNumber, told, saved] of [
    ['finds the proposer', 'ABCPM4321K', '', { eKYCVerified: 'Yes' }],
    ['finds nobody', 'NOCPM4321K', 'Kyc Verification Failed', { eKYCVerified: 'No' }],
    ['finds a city without a state', 'OCCPM4321K', '', { eKYCVerified: 'Yes' }],
  ] as const) {
    test(name, async ({ page, sale }) => {
      const changes = { proposerDetailsData: { panNumber } };
      const quote = await sale.quote('proposer', { changes });
      await sale.open(START, quote);
      await press(page, 'Check now');
      await expect(page).toHaveURL(sale.at(SUMMARY));
      await expect(page.getByRole('heading', { level: 1 })).toHaveText('Check and pay');
      if (told) await expect(message(page)).toContainText(told);
      else await expect(message(page)).toHaveCount(0);

      // The summary can open before the result of the check has been saved.
      await expect.poll(async () => (await sale.sent(SAVE, quote.quoteId))[0]).toMatchObject(saved);
    });
  }

  test('is repeated when the name is corrected from the summary', async ({ page, sale }) => {
    const quote = await sale.quote('proposer');
    await sale.open('proposer-details', quote);
    await press(page, 'Continue');
    await press(page, 'Change: People');
    await page.getByRole('button', { name: 'Arvind' }).click();
    await page.getByLabel('First name').first().fill('Arvindh');
    await press(page, 'Continue');
    await expect(page.getByRole('heading', { level: 1 })).toHaveText('Check and pay');
    await expect(page.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();
    await expect(page.getByRole('button', { name: 'Check the identity' })).toHaveCount(0);
    const sent = (await sale.sent(SAVE, quote.quoteId)).map(({ eKYCVerified }) => eKYCVerified);
    // Each Continue saves the proposer as No before the search and as Yes after it, so two passes
    // give four saves. A third value of Yes would mean that the check of the old name had been
    // carried over to Arvindh.
    expect(sent).toEqual(['No', 'Yes', 'No', 'Yes']);
  });

  // Both pages work on the same quote, and the order matters: the agent's form is already open
  // when the customer confirms Arvind, and is sent with Rohan afterwards. The confirmation belongs
  // to the old name, so it must not cover the new one.
  test('is repeated when the agent changes the name while the customer confirms the previous one', async ({
    page: agent,
    sale,
    other: customer,
  }) => {
    const quote = await sale.quote('link sent');
    await sale.reopen(quote);
    await press(agent, 'Change: People');
    await agent.getByRole('button', { name: 'Arvind' }).click();

    await customer.goto(sale.linkTo(quote.quoteId));
    await press(customer, 'Confirm your identity');
    await press(customer, 'Verified');
    await expect(customer.getByText('The identity has been confirmed')).toBeVisible();

    await agent.getByLabel('First name').first().fill('Rohan');
    await press(agent, 'Continue');
    await expect(agent.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();
    const searches = await sale.sent('/api/ekyc/v1/searchDownloadKYCDetails', quote.quoteId);
    // Matching against an array also fixes its length, so exactly one search may have been sent.
    // Its customerName is the first and last name joined without a space: Rohan and Mehta give
    // RohanMehta.
    expect(searches).toMatchObject([{ customerName: 'RohanMehta' }]);
  });

  test('is repeated for a new PAN', async ({ page, sale }) => {
    const { record, ...quote } = await sale.quote('proposer');
    const firstName = section(page, 'Proposer').getByLabel('First name');
    // The record is taken out of the quote so that it can be opened as already verified. That
    // state locks the first name, and entering another PAN below has to unlock it again.
    await sale.open('proposer-details', { ...quote, record: { ...record, eKYCVerified: 'Yes' } });
    await expect(firstName).not.toBeEditable();
    await fill(page, { PAN: 'NOCPM4321K' });
    await expect(firstName).toBeEditable();
    await press(page, 'Continue');
    await expect(message(page)).toContainText('Kyc Verification Failed');
    await expect(message(page)).toContainText('check the identity below');
    await expect(page.getByRole('button', { name: 'Check the identity' })).toBeVisible();
    // Exactly two saves are expected and neither may say Yes, although the record was opened with
    // that value: the earlier result doesn't hold for the new PAN.
    expect(await sale.sent(SAVE, quote.quoteId)).toMatchObject([
      { eKYCVerified: 'No' },
      { eKYCVerified: 'No' },
    ]);
  });

  test('explains its purpose first, and can be repeated after an error', async ({ page, sale }) => {
    const quote = await sale.quote('proposer', { changes: { eKYCVerified: 'No' } });
    await sale.open(SUMMARY, quote);
    await page.getByRole('button', { name: 'Search the KYC register again' }).press('Enter');
    await expect(page.getByText('XXXXXX321K')).toBeVisible();
    await expectAccessible(page);
    await press(page, 'Read the declaration');
    await expect(page.getByRole('dialog')).toContainText(KYC_DECLARATION);
    await expectAccessible(page);
    await press(page, 'Close');
    // Opening the search and reading the declaration must not contact the KYC service; requests
    // may start with Check now.
    expect(await sale.sent('/api/ekyc')).toEqual([]);

    // A failure set up here hits one request and has to be set before the press that sends it. The
    // first attempt gets no token and stays on the summary with a message. The second gets past
    // that point but can't save its result, and the agent must still be able to ask for consent.
    await sale.fail('/api/ekyc/generateKYCToken', { how: 'no answer' });
    await press(page, 'Check now');
    await expect(message(page)).toContainText('The KYC check gave no result');
    await expect(page).toHaveURL(sale.at(SUMMARY));
    await press(page, 'Search the KYC register again');
    await sale.fail(SAVE, { how: 'status 500' });
    await press(page, 'Check now');
    await expect(page.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();
    const [search] = await sale.sent('/api/ekyc/v1/searchDownloadKYCDetails');
    // The return address has to name both the summary and the quote, so that coming back leads to
    // the same sale.
    expect(search.returnURL).toContain(`${sale.at(SUMMARY)}?quoteNo=${quote.quoteId}`);
  });

  test("keeps the customer's latest changes, and doesn't change a paid quote", async ({
    page: agent,
    sale,
    other: customer,
  }) => {
    const changes = { eKYCVerified: 'No', proposerDetailsData: { panNumber: 'NOCPM4321K' } };
    const quote = await sale.quote('link sent', { changes });
    await sale.open(SUMMARY, quote);
    // The agent's search is opened before the customer edits the address, so this page holds older
    // data. Check now must pick up 15 Hill Road rather than write the old address back.
    await press(agent, 'Search the KYC register again');
    await customer.goto(sale.linkTo(quote.quoteId));
    await press(customer, 'Change: Proposer');
    await fill(section(customer, 'Address'), { 'House and street': '15 Hill Road' });
    await press(customer, 'Continue');
    await expect(message(customer)).toContainText('Kyc Verification Failed');

    await press(agent, 'Check now');
    await expect(message(agent)).toContainText('Kyc Verification Failed');
    await expect(section(agent, 'Proposer')).toContainText('15 Hill Road');

    await press(agent, 'Search the KYC register again');
    await agree(customer);
    await pay(customer);
    await expect(customer.getByText('is covered')).toBeVisible();
    // The list is taken after the payment and compared after the agent's late check. Equal lists
    // prove that the check saved nothing more, while the agent sees that the premium has been
    // paid.
    const saves = await sale.sent(SAVE);
    await press(agent, 'Check now');
    await expect(agent.getByRole('heading', { level: 1 })).toHaveText('The premium has been paid');
    expect(await sale.sent(SAVE)).toEqual(saves);
  });
});

test.describe('Sampara', () => {
  test.use({ product: SAMPARA });

  test('the summary offers another search in the KYC register', async ({ page, sale }) => {
    await sale.open('coverage-ready', await sale.quote('proposer'));
    await press(page, 'Search the KYC register again');
    await press(page, 'Check now');
    await expect(page.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();
    await expect(page.getByRole('button', { name: 'Check the identity' })).toHaveCount(0);
    // The result is shown in place: for this product the summary itself is coverage-ready, and the
    // search must not lead away from it.
    await expect(page).toHaveURL(sale.at('coverage-ready'));
  });
});

test.describe('Repayo', () => {
  test.use({ product: REPAYO });

  test('the KYC register is searched only on request, also without a number', async ({
    page,
    sale,
  }) => {
    await sale.open('proposer-details', await sale.quote('proposer'));
    await press(page, 'Continue');
    await expect(page.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();
    await expect(page.getByRole('button', { name: 'Check the identity' })).toHaveCount(0);
    // Continue alone reaches the summary without a search, and consent can be asked for all the
    // same.
    expect(await sale.sent('/api/ekyc/v1/searchDownloadKYCDetails')).toEqual([]);

    await press(page, 'Change: Proposer');
    await expect(page.getByRole('heading', { name: 'Who is buying?' })).toBeVisible();
    // By keyboard, because the app ignores a second quick click on the same spot.
    await page.getByRole('button', { name: 'Check', exact: true }).press('Enter');
    await expect(page.getByText('Name verified in the KYC register')).toBeVisible();
    await press(page, 'Continue');
    await expect(page.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();
    const saved = (await sale.sent('saveProposer')).map(({ eKYCVerified }) => eKYCVerified);
    // The first Continue saves No because nothing was searched; the second saves Yes after the
    // search requested with the Check button.
    expect(saved).toEqual(['No', 'Yes']);
  });
});

const IN_KOCHI = '27 Station Road, Opposite the bank, Kochi';
// The second value tells whether moving to Kochi must announce another price. With HEALTH the
// address changes as well, but no such message may appear.
for (const [product, hasOtherPrice] of [
  [DEVAZU, true],
  [THP, true],
  [KINFOLD, true],
  [HEALTH, false],
] as const) {
  test.describe(`a proposer who has moved since the PAN was issued: ${product.name}`, () => {
    test.use({ product });
    const question = 'Where does Arvind live now?';

    test('can keep the entered address, and is asked only once', async ({ page, sale }) => {
      const title = page.getByRole('heading', { level: 1 });
      await sale.open('proposer-details', await sale.quote('proposer'));
      await fill(page, { PAN: 'MVKPK1234L' });
      await press(page, 'Continue');
      await expect(page.getByRole('dialog', { name: question })).toContainText(IN_KOCHI);
      // Continuing without a choice in the dialog keeps the entered address, 14 Lake View Road.
      await press(page, 'Continue');
      // The second round proves that the question isn't repeated: the title can only be reached if
      // no dialog holds up Continue. The loop stops there, before it would go back to the proposer
      // again. The word in way is shown when the title check fails, to tell the rounds apart.
      for (const way of ['the first time', 'again']) {
        await expect(title, way).toHaveText('Check and pay');
        await expect(section(page, 'Proposer')).toContainText('14 Lake View Road');
        await expect(message(page)).toHaveCount(0);
        if (way === 'again') break;
        await press(page, 'Change: Proposer');
        await press(page, 'Continue');
      }
    });

    test('can choose the address from the KYC register', async ({ page, sale }) => {
      const quote = await sale.quote('link sent', { changes: { eKYCVerified: 'No' } });
      await page.goto(sale.linkTo(quote.quoteId));
      await press(page, 'Change: Proposer');
      // Only the PIN code is changed, because some customers can't change the city on this screen.
      await fill(section(page, 'Address'), { 'PIN code': '682001' });
      await fill(page, { PAN: 'MVKPK1234L' });
      await press(page, 'Continue');
      const dialog = page.getByRole('dialog', { name: question });
      await fill(dialog, { [IN_KOCHI]: true });
      await expectAccessible(page);
      await press(dialog, 'Continue');
      // The register's address ends with the city and has no PIN code, so choosing it isn't
      // enough: the dialog must stay open and ask for the code first.
      await expect(dialog).toContainText('Enter the PIN code');
      await fill(dialog, { 'PIN code': '682001' });
      await press(dialog, 'Continue');
      await expect(page.getByRole('heading', { level: 1 })).toHaveText('Check and pay');
      // Case and the space before the code are left open, so both "Kochi 682001" and "KOCHI682001"
      // match.
      await expect(section(page, 'Proposer')).toContainText(/27 Station Road.*kochi ?682001/i);
      // Filtering by text leaves other messages out of the count, so 0 means no price message
      // rather than no message at all.
      const price = message(page).filter({
        hasText: /In Kochi, the price is now ₹[\d,.]+ instead of ₹/,
      });
      await expect(price).toHaveCount(hasOtherPrice ? 1 : 0);
      await expect(page.getByText('meanwhile')).toHaveCount(0);
    });
  });
}

test.describe("the KYC provider's own check", () => {
  // The result is both the test's title and the button pressed on the provider's page. Verified
  // must also save the KYC number; Not verified must leave the way open for another check.
  for (const [result, told, saved] of [
    ['Verified', '', { eKYCVerified: 'Yes', cKYCNumber: '50012345678901' }],
    ['Not verified', 'Kyc Verification Failed', { eKYCVerified: 'No' }],
  ] as const) {
    test(result, async ({ page, sale }) => {
      const quote = await sale.quote('proposer');
      await sale.open(SUMMARY, quote);
      await press(page, 'Check the identity');
      await expect(page.getByRole('heading', { level: 1 })).toHaveText('KYC check');
      await press(page, result);

      // The provider's page sends the browser back with this mark in the address, so waiting for
      // it shows that the return has happened.
      await expect(page).toHaveURL(/fromKyc=true/);
      await expect(page.getByRole('heading', { level: 1 })).toHaveText('Check and pay');
      const again = page.getByRole('button', { name: 'Check the identity' });
      if (told) {
        await expect(message(page)).toContainText(told);
        await expect(message(page)).toContainText('check the identity below');
        await expect(again).toBeVisible();
      } else {
        await expect(page.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();
        await expect(again).toHaveCount(0);
      }
      expect((await sale.sent(SAVE, quote.quoteId))[0]).toMatchObject(saved);
    });
  }

  // Payment doesn't depend on the identity check here: a paid quote still lists it as missing, and
  // the customer can complete it through the link.
  test('is still needed after the payment', async ({ page, sale }) => {
    await page.goto(sale.linkTo((await sale.quote('paid')).quoteId));
    await expect(page.getByText('Still missing: identity check')).toBeVisible();
    await press(page, 'Confirm your identity');
    await press(page, 'Verified');
    await expect(page.getByText('The identity has been confirmed')).toBeVisible();
    await expect(page.getByText('Nothing is missing')).toBeVisible();
  });

  test('can be retried until its result is saved', async ({ page, sale }) => {
    const quote = await sale.quote('proposer');
    await sale.open(SUMMARY, quote);
    await press(page, 'Check the identity');
    // Both failures are set before the return from the provider but show up one after the other.
    // First the status request gets no answer; after Try again the status arrives and saving fails
    // with 500; the next Try again succeeds.
    await sale.fail('/api/ekyc/v1/getKycStatusResults', { how: 'no answer' });
    await sale.fail(SAVE, { how: 'status 500' });
    await press(page, 'Verified');
    for (const problem of ['We did not get a reply', 'has a problem']) {
      await expect(message(page)).toContainText(problem);
      await expect(page.getByRole('button', { name: 'Ask for consent' })).toBeEnabled(); // everything else has loaded
      await press(page, 'Try again');
    }
    await expect(page.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();
    // Two saves are the refused one and the successful one. The attempt without a status must not
    // have saved anything.
    expect(await sale.sent(SAVE, quote.quoteId)).toHaveLength(2);
  });
});

test.describe('an identity that the KYC provider has confirmed', () => {
  test.use({ product: HEMAVARA });

  test('is valid even if the provider has another name', async ({ page, sale }) => {
    await sale.open('quoteSummary', await sale.quote('proposer'));
    await press(page, 'Change: Proposer');
    // The register finds nobody for this PAN, which makes the provider's own check necessary.
    await fill(page, { PAN: 'NOCPM4321K' });
    await fill(section(page, 'Proposer'), { 'First name': 'Arvind Kumar' });
    await press(page, 'Continue');
    await press(page, 'Check the identity');
    await press(page, 'Verified');
    // Getting through consent and payment shows that the different first name, Arvind Kumar,
    // didn't undo the confirmation.
    await agree(page);
    await pay(page);
    await expect(page.getByRole('heading', { name: 'is covered' })).toBeVisible();
  });

  test('stays valid after a correction of the proposer', async ({ page, sale }) => {
    await sale.open('quoteSummary', await sale.quote('proposer'));
    await press(page, 'Change: Proposer');
    await fill(page, { PAN: 'NOCPM4321K' });
    await press(page, 'Continue');
    await press(page, 'Check the identity');
    await press(page, 'Verified');
    await press(page, 'Change: Proposer');
    // Occupation isn't part of the identity. Unlike a new name or PAN in the Devazu tests above,
    // changing it must not ask for the check again.
    await fill(section(page, 'Proposer'), { Occupation: 'Teacher' });
    await press(page, 'Continue');
    await expect(page.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();
    await expect(page.getByRole('button', { name: 'Check the identity' })).toHaveCount(0);
  });
});
