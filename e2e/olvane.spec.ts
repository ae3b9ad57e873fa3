/*
 * Tests the sale of accident cover for students, from the first form to the receipt. The first
 * test enters everything by hand, is refused over a health answer, fails a payment and then pays;
 * the others start from prepared quotes. They check when a consent or a payment counts: changed
 * details need a new consent, and a success address counts only for a quote whose payment can be
 * matched to it. Price requests are read from `standIn` to see what was sent and how often.
 */
import { environment } from '../src/environments/environment';
import { QUESTIONS } from '../src/environments/insurer/health';
import { OLVANE } from './products';
import { attach, Entries, fill, press, section } from './support/entries';
import { expectAccessible, openTile, signIn } from './support/page';
import { ADDRESS, CONTACT } from './support/people';
import { agree, bar, message, pay } from './support/sale';
import { expect, test } from './support/test';

test.use({ product: OLVANE });

/**
 * The same service in two forms: `standIn.requests` takes the full path, `sale.fail` only the part
 * after the product's services address.
 */
const PRICE = '/api/olvane/Services/Product/PersonalAccidentService';
const CALL = 'Product/PersonalAccidentService';
const NOMINEE = {
  'Relationship to the student': 'Mother',
  'First name': 'Sunita',
  'Date of birth': '02/11/1981',
};

test('an agent insures a student after a failed payment', async ({ page, standIn, isMobile }) => {
  // The bodies are URL-encoded forms, so they are decoded into plain objects. The & in the
  // student's name shows whether it was encoded: unencoded, it would cut the name off after 'Zoé
  // '.
  const sent = async () =>
    (await standIn.requests(PRICE)).map(({ body }) =>
      Object.fromEntries(new URLSearchParams(body)),
    );
  await signIn(page);
  await openTile(page, 'Olvane Health cover for Olvane students');
  await fill(page, { 'First name': 'Zoé & Asha', 'Date of birth': '05/11/2004', Gender: 'Female' });
  await fill(page, { ...CONTACT, 'E-mail': 'asha@ruvivo.example', 'Sum insured': '₹3 lakh' });
  await expectAccessible(page);
  await press(page, 'See the price');

  await expect(page.getByRole('radio', { name: 'No', checked: true })).toHaveCount(3);
  await fill(page, { [QUESTIONS.Olvane.consultedDoctor1.ask]: 'Yes' });
  await expectAccessible(page);
  await press(page, 'Continue');
  await expect(message(page).first()).toContainText('need further scrutiny');
  // The refusal must survive a reload, and pressing Continue again must not get past it. Only one
  // price request has been sent by then, the one from the first form: a refused answer doesn't ask
  // for a price.
  await page.reload();
  await press(page, 'Continue');
  const [contact] = environment.olvane.healthContacts;
  const call = page.getByRole('link', { name: contact, exact: true });
  // The link holds only the digits of the number, so '12 34-5' would become 'tel:12345'.
  await expect(call).toHaveAttribute('href', `tel:${contact.replace(/\D/g, '')}`);
  expect(await sent()).toHaveLength(1);
  await fill(page, { [QUESTIONS.Olvane.consultedDoctor1.ask]: 'No' });
  await press(page, 'Continue');

  await fill(page, { Address: { ...ADDRESS, City: 'Pune' }, College: 'Fergusson College' });
  await fill(page, { 'Reference number': '2041187', Nominee: NOMINEE });
  await attach(page, 'Supporting document (optional)');
  await expectAccessible(page);
  await press(page, 'Continue');

  await expect(section(page, 'Student')).toContainText('Zoé & Asha');
  await expectAccessible(page);
  // The home screen offers to continue this quote, because no list of quotes contains it. A new
  // quote starts with empty forms.
  const home = isMobile ? 'Home' : 'Ravodod';
  await press(page, home);
  await openTile(page, 'Olvane Health cover for Olvane students');
  await expect(page.getByLabel('First name')).toHaveValue('');
  // By keyboard, because the app ignores a second quick click on the same spot.
  await page.getByRole('link', { name: home, exact: true }).press('Enter');
  await expectAccessible(page);
  await page.getByRole('link', { name: 'Continue with Zoé & Asha' }).click();
  await expect(section(page, 'Student')).toContainText('Zoé & Asha');
  await agree(page);
  // Starts to wait before the payment is pressed and is awaited only afterwards; otherwise the
  // request could pass unnoticed.
  const payment = page.waitForRequest(/paymentgateway/);
  await pay(page, 'Fail');
  const payer = Object.fromEntries(new URLSearchParams((await payment).postData()!));
  expect(payer).toMatchObject({
    firstName: 'Zoé & Asha',
    emailId: 'asha@ruvivo.example',
    mobileNumber: CONTACT['Mobile number'],
  });
  await expect(page.getByText('The payment has not been confirmed')).toBeVisible();
  // Leaving and returning must not hide the unconfirmed payment, and a second attempt must be
  // possible.
  await press(page, home);
  await page.getByRole('link', { name: 'Continue with Zoé & Asha' }).click();
  await expect(page.getByText('The payment has not been confirmed')).toBeVisible();
  await pay(page);
  await expect(page.getByRole('heading', { name: 'The premium has been paid' })).toBeVisible();
  await expectAccessible(page);
  // Counted before the reload, because showing a paid quote again must not send another price
  // request.
  const before = (await sent()).length;
  await page.reload();
  await expect(section(page, 'Payment')).toContainText('TXN');

  const requests = await sent();
  expect(requests).toHaveLength(before);
  expect(requests[0]).toMatchObject({
    agentId: 'RZ499680',
    olvaneReferenceNumber: '1111111111',
    adult_1FirstName: 'Zoé & Asha',
    consultedDoctor1: '',
  });
  expect(requests.at(-1)).toMatchObject({
    olvaneReferenceNumber: '2041187',
    adult_1nomrel: 'MOTHER',
    fileName: 'scan.pdf',
    strTitle: 'Ms',
  });
});

test('a new sum insured or mobile number needs a new consent', async ({ page, sale, standIn }) => {
  await sale.open('policy-summary', await sale.quote('proposer'));
  await agree(page);
  await expect(page.getByText('Arvind agreed with a code')).toBeVisible();
  const price = await bar(page).getByText('₹').first().textContent();

  // The type lets the loop treat both changes alike. A new sum insured leads through one more
  // screen, hence the extra Continue; a new mobile number goes straight to the summary.
  const changes: Entries[] = [{ 'Sum insured': '₹5 lakh' }, { 'Mobile number': '9812044322' }];
  for (const change of changes) {
    await press(page, 'Change: Cover');
    await fill(page, change);
    await press(page, 'See the price');
    if ('Sum insured' in change) await press(page, 'Continue');
    await expect(bar(page).getByRole('button', { name: 'Ask for consent' })).toBeEnabled();
    // `price` is the one from before both changes. It must not return in the second round either,
    // since the higher sum insured stays.
    await expect(bar(page)).not.toContainText(price!);
    await agree(page);
  }
  await expect(section(page, 'Cover')).toContainText('₹5 lakh');
  // Each new price was requested with a placeholder as the reference number.
  expect(await standIn.requests(PRICE, '1111111111')).toHaveLength(changes.length);
  await pay(page);
  await expect(page.getByRole('heading', { name: 'The premium has been paid' })).toBeVisible();
});

test("a payment is possible only after the insurer's reply, and only for an open quote", async ({
  page,
  sale,
}) => {
  const quote = await sale.quote('consented');
  // Set before opening, because the summary asks the insurer again even for a quote that has its
  // consent. Payment becomes possible only after that reply.
  await sale.fail(CALL, { how: 'no answer' });
  await sale.open('policy-summary', quote);
  await expect(message(page)).toContainText('We did not get a reply');
  await press(page, 'Try again');
  await expect(bar(page).getByRole('button', { name: 'Pay now' })).toBeEnabled();
  const paid = sale.at('policy-summary?status=SUCCESS'); // some payment gateways leave out the quote number
  // The same address is opened twice. The first time no payment has been started, so it doesn't
  // count and 'Pay now' is still there. The second time the payment page has been opened, so it
  // marks this quote as paid.
  await page.goto(paid); // left over from the previous student's payment
  await press(page, 'Pay now');
  await expect(page.getByRole('button', { name: 'Fail' })).toBeVisible();
  await page.goto(paid);
  await expect(page.getByRole('heading', { name: 'The premium has been paid' })).toBeVisible();

  // Without the stored record, even a success address with the right quote number has nothing to
  // apply to.
  await page.evaluate(() => sessionStorage.removeItem('Olvane'));
  await page.goto(sale.at(`policy-summary?quoteId=${quote.quoteId}&status=Success`));
  await expect(
    page.getByRole('heading', { name: 'This quote is not available here' }),
  ).toBeVisible();
});

test('a payment counts for a quote that the home screen has set aside', async ({ page, sale }) => {
  const quote = await sale.quote('consented');
  await sale.open('/', quote);
  // Waits for the home screen, which sets the quote aside while loading. The number in the success
  // address then brings it back, unlike in the test above, where the record was deleted.
  await expect(page.getByRole('heading', { level: 1 })).toContainText('Good');
  expect(await sale.record()).toBeNull();
  await page.goto(sale.at(`policy-summary?quoteId=${quote.quoteId}&status=Success`));
  await expect(page.getByRole('heading', { name: 'The premium has been paid' })).toBeVisible();
});
