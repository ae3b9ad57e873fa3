import { Locator, Page } from '@playwright/test';
import { expectAccessible, noSidewaysScroll, openWith } from './support/page';
import { expect, test } from './support/test';

const PAYS_OFFLINE = { declarations: 'Yes', offline: 'Yes' };

const boxes = (page: Page) =>
  page.getByRole('group', { name: 'Enter the code we sent to XXXXXX4321' }).getByRole('textbox');
const button = (page: Page, name: string) => page.getByRole('button', { name });

async function paste(into: Locator, text: string): Promise<void> {
  await into.evaluate((box, text) => {
    const clipboardData = new DataTransfer();
    clipboardData.setData('text', text);
    box.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true }));
  }, text);
}

test('a customer agrees with a code, at the second try', async ({ page, standIn }) => {
  const { quoteId, record, auth } = await standIn.quote({ product: 'Devazu', state: 'proposer' });
  const agree = button(page, 'I agree');
  await page.clock.install();
  await openWith(page, '/otp?productName=Devazu', {
    devazuPolicyModel: { ...record, ...PAYS_OFFLINE },
    auth,
  });

  await expect(page.getByRole('main')).toContainText('2 adults and 1 child, Supreme, ₹10 lakh');
  await expect(page.getByText('You can ask for a new code in')).toBeVisible();
  await boxes(page).first().focus();
  await page.keyboard.type('11x1');
  await agree.click();
  await expect(page.getByText('Enter all 6 digits')).toBeVisible();
  await expectAccessible(page);
  await noSidewaysScroll(page);

  await boxes(page).nth(3).focus();
  await page.keyboard.type('111');
  await agree.click();
  await expect(page.getByRole('alert')).toHaveText('The code is not correct');
  await expect(boxes(page).last()).toHaveValue('1');

  await page.clock.runFor(31_000);
  await button(page, 'Send a new code').click();
  await expect(boxes(page).first()).toBeFocused();
  await expect(boxes(page).first()).toHaveValue('');
  await expect(page.getByText('You can ask for a new code in')).toBeVisible();
  await paste(boxes(page).first(), await standIn.code(quoteId));
  await agree.click();

  await expect(page).toHaveURL(
    `/health-insurance/devazu/thank-you?status=afterotp&quoteId=${quoteId}`,
  );
  await expect(page.getByRole('heading', { name: 'Thank you for agreeing' })).toBeFocused();
  const [upload] = await standIn.requests('/api/backend/devazu/Services/Product/Devazu/Document');
  expect(JSON.parse(upload.body)).toMatchObject({ quoteId, declarations: 'Yes' });
});

test('a code that could not be sent can be asked for again', async ({ page, standIn }) => {
  const { record, auth } = await standIn.quote({ product: 'Hemavara', state: 'proposer' });
  await standIn.fail({ path: '/api/backend/hemavara/Services/OTP/Generate', how: 'no answer' });
  await openWith(page, '/otp?productName=HMV', {
    homePolicyDetails: { ...record, ...PAYS_OFFLINE },
    auth,
  });
  await expect(page.getByRole('alert')).toContainText('No answer came');
  await button(page, 'Send a new code').click();
  await expect(page.getByText('You can ask for a new code in')).toBeVisible();
  await boxes(page).first().focus();
  await page.keyboard.type('123456');
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL(/hemavara\/thank-you\?status=afterotp/);
});

const thankYou = (status: string) => `/health-insurance/devazu/thank-you?status=${status}`;
const title = (page: Page) => page.getByRole('heading', { level: 1 });

test('the last page tells how the sale ended', async ({ page, standIn }) => {
  const { record, auth } = await standIn.quote({ product: 'Devazu', state: 'proposer' });
  await openWith(page, thankYou('sendLinktoCustomer'), { devazuPolicyModel: record, auth });
  await expect(title(page)).toHaveText('The link is on its way');
  for (const [status, words] of [
    ['preQuoteSendLinkToCustomer', 'The link is on its way'],
    ['sendLinkFromSearchScreen', 'The link is on its way'],
    ['preofflinepayment', 'We have asked the customer'],
    ['offlinepayment', 'The offline payment is noted'],
    ['quotefinalize', 'We have all we need'],
    ['Success', 'The payment is not confirmed'],
  ]) {
    await page.goto(thankYou(status));
    await expect(title(page)).toHaveText(words);
  }
  await expect(page.getByRole('article')).toContainText('Success');
  await expect(button(page, 'Check again')).toBeVisible();
  await expectAccessible(page);
});

test('the last page hands out the policy', async ({ page, standIn }) => {
  const { record, auth } = await standIn.quote({ product: 'Devazu', state: 'paid' });
  await openWith(page, thankYou('Success'), { devazuPolicyModel: record, auth });
  await expect(title(page)).toHaveText("Arvind's family is covered");
  await expect(page.getByRole('article')).toContainText('arXXXXXXXXXX@example.com');
  await expectAccessible(page);
  await noSidewaysScroll(page);
  const policy = page.waitForEvent('popup');
  await button(page, 'Download the policy').click();
  await policy;
});
