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

test('the last page tells how the sale ended', async ({ page, standIn }) => {
  const open = async (state: 'proposer' | 'submitted' | 'paid', query: string) => {
    const { record, auth } = await standIn.quote({ product: 'Devazu', state });
    const address = `/health-insurance/devazu/thank-you?${query}`;
    await openWith(page, address, { devazuPolicyModel: record, auth });
  };
  const title = page.getByRole('heading', { level: 1 });

  for (const [status, words] of [
    ['preQuoteSendLinkToCustomer', 'The link is on its way'],
    ['sendLinktoCustomer', 'The link is on its way'],
    ['sendLinkFromSearchScreen', 'The link is on its way'],
    ['preofflinepayment', 'We have asked the customer'],
    ['offlinepayment', 'The offline payment is noted'],
    ['quotefinalize', 'We have all we need'],
  ]) {
    await open('proposer', `status=${status}`);
    await expect(title).toHaveText(words);
  }

  await open('submitted', 'status=Success&transactionNo=TXN1');
  await expect(title).toHaveText('The payment is not confirmed');
  await expect(page.getByRole('article')).toContainText('Success');
  await expect(button(page, 'Check again')).toBeVisible();
  await expectAccessible(page);

  await open('paid', 'status=Success&transactionNo=TXN1');
  await expect(title).toHaveText("Arvind's family is covered");
  await expect(page.getByRole('article')).toContainText('arXXXXXXXXXX@example.com');
  await expectAccessible(page);
  await noSidewaysScroll(page);
  const policy = page.waitForEvent('popup');
  await button(page, 'Download the policy').click();
  await policy;
});
