import type { Page } from '@playwright/test';
import { QUESTIONS } from '../src/environments/insurer/health';
import { DEVAZU } from './products';
import { fill, press } from './support/entries';
import { expectAccessible } from './support/page';
import { bar, message, openDocument, Sale, share } from './support/sale';
import { SampleOrder } from './support/stand-in';
import { expect, test } from './support/test';

const DOCUMENTS = '/api/backend/prequote/GeneratePreQuotePdfService';

const button = (page: Page, name: string) => page.getByRole('button', { name });
const cover = (page: Page, name: string) => page.getByRole('switch', { name });

async function open(page: Page, sale: Sale, state: SampleOrder['state'], loginId = 'agent') {
  await sale.open('devazu-premium', await sale.quote(state, { loginId }));
  await expect(page.getByRole('heading', { name: 'Choose the plan' })).toBeVisible();
}

test.use({ product: DEVAZU });

test('requests a price after every change, and ignores outdated replies', async ({
  page,
  sale,
}) => {
  await open(page, sale, 'quoted');
  await sale.fail('CalculatePremium', { late: 1500 });
  const overtaken = page.waitForResponse((reply) =>
    `${reply.request().postData()}`.includes('"consumableItemsCoverageOpted":"Yes"'),
  );
  await cover(page, 'Treatment abroad').click();
  await expect(bar(page)).toContainText('Getting the prices');
  await expect(button(page, 'Continue')).toBeDisabled();
  await cover(page, 'Consumable items').click();
  await expect(bar(page)).toContainText('₹18,899.01');
  await overtaken;
  await expect(bar(page)).toContainText('₹18,899.01');

  await fill(page, { Elite: true });
  await expect(bar(page)).toContainText('Choose the sum insured');
  await expect(button(page, 'Continue')).toBeDisabled();
  expect(await sale.sent('CalculatePremium')).toHaveLength(2);
  await press(page, 'Keep ₹10 lakh');
  await fill(page, { VarelTopUp: true });
  await expect(button(page, 'Continue')).toBeEnabled();
  await fill(page, { '3 years': true });
  await page.reload();
  await expect(bar(page)).toContainText('3 years, taxes included');

  await press(page, 'Continue');
  await expect(page).toHaveURL(/insurer-details/);
  expect((await sale.sent('CalculatePremium')).at(-1)).toMatchObject({
    isVTUOpted: 'Yes',
    calculatePremiumData: {
      planType: 'Elite',
      sumInsured: '1000000',
      periodOfInsurance: '3',
      internationalTreatmentOpted: 'on',
      consumableItemsCoverageOpted: 'No',
    },
  });
});

test('a top-up added to a complete quote leaves its health questions to the customer', async ({
  page,
  sale,
}) => {
  const quote = await sale.quote('link sent');
  await sale.open('policy-summary', quote);
  await press(page, 'Change: Cover');
  await fill(page, { VarelTopUp: true });
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Health questions' })).toBeVisible();

  await page.evaluate(() => sessionStorage.clear()); // the seller stops here
  await page.goto(sale.linkTo(quote.quoteId));
  await expect(page.getByText('starting with “Health questions”')).toBeVisible();
  const { medicalQuestionOne, medicalQuestionTwo } = QUESTIONS.VarelTopUp;
  const { ask } = medicalQuestionOne;
  await expect(page.getByText(ask)).toHaveCount(0); // an unanswered question must not appear as "No"
  await press(page, 'Complete the details');
  await fill(page.getByRole('group', { name: ask }), { Yes: true });
  await page.getByRole('checkbox', { name: 'Sunita' }).check();
  await press(page, 'Continue');
  await expect(message(page)).toContainText(medicalQuestionTwo.ask); // the second question is still unanswered
  await fill(page.getByRole('group', { name: medicalQuestionTwo.ask }), { No: true });
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'illnesses' })).toBeVisible();
});

test('the price of a top-up considers employees and the cover for existing diseases', async ({
  page,
  sale,
}) => {
  const quote = await sale.quote('proposer');
  await sale.open('policy-summary', quote);
  await press(page, 'Change: Cover');
  await fill(page, { VarelTopUp: true });
  await fill(page, { 'Existing diseases': true });
  await expect(cover(page, 'Existing diseases')).toHaveAccessibleName(/\+ ₹/);
  await fill(page, { 'Does the proposer work for Vudedev?': 'Yes' });
  await fill(page, { 'Employee number': 'E 4711' });
  await press(page, 'Continue');
  await expect(page).not.toHaveURL(/devazu-premium/);
  const sent = (await sale.sent('CalculatePremium')).filter((one) => one.isVTUOpted === 'Yes');
  expect(sent.map((one) => one.calculatePremiumData)).toMatchObject([
    { vtuIsKVEmployee: 'No', vtuOptionalCoveragePEDOpted: 'No' },
    { vtuIsKVEmployee: 'No', vtuOptionalCoveragePEDOpted: 'Yes' },
    { vtuIsKVEmployee: 'Yes', vtuOptionalCoveragePEDOpted: 'Yes' },
  ]);

  await sale.reopen(quote);
  await press(page, 'Complete the details');
  const { medicalQuestionOne, medicalQuestionTwo } = QUESTIONS.VarelTopUp;
  await fill(page, { [medicalQuestionOne.ask]: 'No', [medicalQuestionTwo.ask]: 'No' });
  await press(page, 'Continue');
  await expect(page.getByText('VarelTopUp of ₹10 lakh with existing diseases')).toBeVisible();
  await press(page, 'Change: Cover');
  await expect(cover(page, 'Existing diseases')).toBeChecked();
  for (const option of ['4', '1']) {
    await page
      .getByRole('group', { name: 'Payments a year' })
      .getByLabel(option, { exact: true })
      .check();
  }
  await expect(cover(page, 'Existing diseases')).toBeChecked();
});

test('a top-up can be switched off when the eldest member is too old for it', async ({
  page,
  sale,
}) => {
  const elderMemberDob = '14/03/1955';
  const quote = await sale.quote('quoted', {
    changes: { calculatePremiumData: { elderMemberDob } },
  });
  const { calculatePremiumData, premiumQuoteDetails, ...record } = quote.record as {
    calculatePremiumData: object;
    premiumQuoteDetails: object[];
  };
  const withTopUp = {
    ...record,
    isVTUOpted: 'Yes',
    calculatePremiumData: { ...calculatePremiumData, vtuSumInsured: '1000000' },
    premiumQuoteDetails: premiumQuoteDetails.slice(0, 1), // a saved quote has only the first entry
  };
  await sale.open('devazu-premium', { ...quote, record: withTopUp });
  await expect(message(page)).toContainText('The top-up is sold up to the age of 65');
  await expect(button(page, 'Share this quote')).toBeDisabled();
  await expect(button(page, 'Continue')).toBeHidden();
  await expectAccessible(page);
  await cover(page, 'VarelTopUp').click();
  await expect(button(page, 'Continue')).toBeEnabled();
  await expect(message(page)).toHaveCount(0);
  await expect(cover(page, 'VarelTopUp')).toHaveCount(0);
});

test('opens the summary if the quote was paid while the price screen was open', async ({
  page,
  sale,
}) => {
  const { record, ...quote } = await sale.quote('paid');
  const before = { isPaymentDone: 'No', sendLinkToCustomer: 'No' };
  await sale.open('devazu-premium', { ...quote, record: { ...record, ...before } });
  await cover(page, 'Treatment abroad').click();
  await expect(page.getByRole('heading', { name: 'The premium has been paid' })).toBeVisible();
  await expect(message(page)).toContainText('the proposal can no longer be changed');
});

test('mails a quote only when the user asks for it and the price is current', async ({
  page,
  sale,
}) => {
  await open(page, sale, 'quoted');
  await share(page, 'Send by e-mail');
  await press(page, 'Send the quote');
  await expect(page.getByText("Enter the customer's name")).toBeVisible();
  await fill(page, { "Customer's name": 'Arvind', 'E-mail': 'mehta@example.com' });
  await sale.fail('CalculatePremium', { how: 'no answer' });
  await press(page, 'Send the quote');
  await expect(message(page)).toContainText('The quote was not sent');
  await press(page, 'Try again');
  await expect(button(page, 'Continue')).toBeEnabled();
  expect(await sale.sent(DOCUMENTS)).toEqual([]);

  await share(page, 'Send by e-mail');
  await press(page, 'Send the quote');
  const said = 'Quote sent to meXXX@example.com. It arrives within a few minutes';
  await expect(page.getByText(said)).toBeVisible();
  expect(await sale.sent(DOCUMENTS)).toMatchObject([
    { emailId: 'mehta@example.com', sendPreQuoteEmail: 'Yes', download: '' },
  ]);
  await sale.fail(DOCUMENTS, { how: 'no answer' });
  await share(page, 'Send by e-mail');
  await press(page, 'Send the quote');
  await expect(message(page)).toContainText('The quote may have been sent anyway');
  await openDocument(page, share(page, 'Download the PDF'));
});

test('warns before sharing a quote that unsaved entries are not in it', async ({ page, sale }) => {
  await sale.open('insurer-details', await sale.quote('quoted'));
  await page.getByLabel('First name').first().fill('Arvind');
  await press(page, 'Back');
  await press(page, 'Share this quote');
  await expect(page.getByRole('dialog')).toContainText(
    'typed under “People” is not in the quote yet',
  );
  await expectAccessible(page);
  await press(page, 'Go to “People”');
  await expect(page.getByLabel('First name').first()).toHaveValue('Arvind');
});

test("keeps the proposer's name when the quote is mailed to somebody else", async ({
  page,
  sale,
}) => {
  await sale.open('policy-summary', await sale.quote('proposer'));
  await press(page, 'Change: Cover');
  await share(page, 'Send by e-mail');
  await expect(page.getByRole('dialog')).toContainText('address as the customer’s');
  await fill(page, { "Customer's name": 'Sunita Mehta', 'E-mail': 'sunita@example.com' });
  await press(page, 'Send the quote');
  await expect(page.getByText('Quote sent to')).toBeVisible();
  await press(page, 'Continue');
  await expect(page.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();
  await expect(page.getByText('Arvind Mehta, 14/03/1978')).toBeVisible();
  await expect(page.getByText('Arvind Mehta', { exact: true })).toBeVisible();
});

test('sends the customer a link to continue the quote', async ({ page, sale }) => {
  await open(page, sale, 'quoted');
  await share(page, 'Let the customer continue');
  await fill(page, { "Customer's name": 'Arvind' });
  await press(page, 'Send the link');
  await expect(page).toHaveURL(/thank-you\?status=preQuoteSendLinkToCustomer/);
  await expect(page.getByText('arXXXXXXXXXX@example.com')).toBeVisible();
  expect(await sale.sent('GProposal')).toMatchObject([
    { emailId: 'arvind.mehta@example.com', premium: 16834, sendLinktoCustomer: 'Yes' },
  ]);
});

test("asks a bank's staff for their relationship manager's code", async ({ page, sale }) => {
  await open(page, sale, 'quoted', 'ruvivo');
  await expectAccessible(page);

  const code = page.getByLabel("Manager's code");
  await code.fill('9999');
  await code.blur();
  await expect(page.getByText('No manager was found with this code')).toBeVisible();
  await press(page, 'Continue');
  await expect(message(page)).toContainText("Manager's code");
  await code.fill('1002');
  await expect(page.getByText('Asha Menon')).toBeVisible();
  await press(page, 'Continue');
  await expect(page).toHaveURL(/insurer-details/);
});
