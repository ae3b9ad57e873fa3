import { DOMVELA } from './products';
import { fill, press, section } from './support/entries';
import { openTile, signIn } from './support/page';
import { ADDRESS, ARVIND, CONTACT, MOHAN } from './support/people';
import { agree, bar, CHEQUE, message, pay, payOffline, share } from './support/sale';
import { expect, test } from './support/test';

test.use({ product: DOMVELA });

const TILE = 'Domvela Building and contents, with extra covers';
const HOUSE = {
  'Built-up area': '1000',
  'Building cost': '2500',
  'How many years old is the building?': '0-10',
};

test("Ruvivo's staff enter a manager and the lender, and send a payment link", async ({
  page,
  sale,
}) => {
  await signIn(page, 'ruvivo');
  await openTile(page, TILE);
  await fill(page, { 'The building': true, ...CONTACT });
  await press(page, 'Continue');
  await fill(page, HOUSE);
  await press(page, 'See the price');
  await fill(page, { "Manager's code": '9999' });
  await press(page, 'Continue');
  await expect(page.getByText('No manager was found with this code')).toBeVisible();
  await fill(page, {
    "Manager's code": '1001',
    'Is there a loan on the home?': 'Yes',
    'Name of the lender': 'Nilgiri Bank',
  });
  await expect(page.getByText('Sunil Patwardhan')).toBeVisible();
  await press(page, 'Continue');
  await fill(page, { ...ADDRESS, Area: 'Warje', City: 'Pune' });
  await press(page, 'Continue');
  await fill(page, { Proposer: ARVIND, Nominee: { ...MOHAN, Occupation: 'Teacher' } });
  await press(page, 'Continue');
  await expect(section(page, 'Cover')).toContainText(/There is a loan on the home.*Nilgiri Bank/);
  await expect(page.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();
  await expect(page.getByRole('radio', { name: /at the bank|Cheque/ })).toHaveCount(0);
  await fill(page, { 'Send a payment link': true });
  await press(page, 'Send the link');
  await expect(page.getByRole('heading', { name: 'The link is on its way' })).toBeVisible();

  expect(await sale.sent('/api/domvela/Services/getPaymentLink')).toHaveLength(1);
  const [saved] = await sale.sent('Proposer');
  expect(saved.auth).toMatchObject({ agentId: 'RUVIVO' });
  expect(saved.homeProduct.homeShield).toMatchObject({
    isLoanApplicable: 'Yes',
    hypothecatedBankFinance: 'Yes',
    financialInstituionName: 'Nilgiri Bank',
  });
  // The seller's own id stays in session storage for the other products.
  const auth = await page.evaluate(() => JSON.parse(sessionStorage.getItem('auth')!));
  expect(auth.agentId).toBe('RUVIVO0417');
});

test("Ruvivo's staff are asked about a loan when a building is added later", async ({
  page,
  sale,
}) => {
  const changes = { homeProduct: { homeShield: null } };
  const quote = await sale.quote('proposer', { loginId: 'ruvivo', changes });
  await sale.open('quoteSummary', quote);
  await press(page, 'Change: Contents');
  await expect(page).toHaveURL(/contentsGetQuote$/);
  await press(page, 'Back');
  await fill(page, { Both: true });
  await press(page, 'Continue');
  await fill(page, HOUSE);
  await press(page, 'Continue');
  await expect(message(page)).toContainText('Is there a loan on the home?');
  await fill(page, { 'Is there a loan on the home?': 'Yes' });
  await press(page, 'Continue');
  await press(page, 'See the price');
  await expect(page.getByRole('radio', { name: 'Yes' })).toBeChecked();
  await page.evaluate((key) => sessionStorage.removeItem(key), 'domvela');
  await page.goto(sale.linkTo(quote.quoteId)); // loads the saved quote, as the session has none any more
  await expect(page.getByText('There is a loan on the home')).toBeVisible();
});

test("Zozeza's staff enter the bank's codes, for a customer with an e-mail address at Ruvivo", async ({
  page,
  sale,
}) => {
  await signIn(page, 'zozeza');
  await openTile(page, TILE);
  await fill(page, { 'The building': true, ...CONTACT, 'E-mail': 'meera@ruvivo.example' });
  await press(page, 'Continue');
  await fill(page, HOUSE);
  await press(page, 'See the price');
  const rows = { 'Account Number': '12', 'Branch Code': '3', 'LG Code': '4', 'SP Code': 'SP-5' };
  await fill(page, rows);
  await share(page, 'E-mail');
  await press(page.getByRole('dialog'), 'Cancel');
  await press(page, 'Continue');
  await fill(page, { ...ADDRESS, Area: 'Warje', City: 'Pune' });
  await press(page, 'Continue');
  await fill(page, { Proposer: ARVIND, Nominee: { ...MOHAN, Occupation: 'Teacher' } });
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Check and pay' })).toBeVisible();
  const [priced] = await sale.sent('GetQuote');
  const [saved] = await sale.sent('Proposer');
  expect(saved.proposer.email).toBe('meera@ruvivo.example');
  const told = [priced, saved].map(({ bankinfo }) =>
    bankinfo.bankDetails.map((row: { propertyValue: string }) => row.propertyValue),
  );
  expect(told).toEqual([['', '', '', ''], Object.values(rows)]);
});

test("Rozuvu's staff have a limit for the building cost, and enter their manager", async ({
  page,
  sale,
}) => {
  await signIn(page, 'rozuvu');
  await openTile(page, TILE);
  await fill(page, { 'The building': true, ...CONTACT });
  await press(page, 'Continue');
  await fill(page, { ...HOUSE, 'Building cost': '5001' });
  await press(page, 'See the price');
  await expect(page.getByText('between 1500-5000')).toBeVisible();
  await fill(page, { 'Building cost': '5000' });
  await press(page, 'See the price');
  await expect(page.getByRole('heading', { name: 'Your plan and its price' })).toBeVisible();
  const { quoteId } = (await sale.record()) as { quoteId: string };
  await page.goto(sale.linkTo(quoteId)); // the address that "Find a quote" opens
  await press(page, 'Complete the details');
  await press(page, 'Continue');
  await expect(page.getByText("Enter the manager's location")).toBeVisible();
  await fill(page, { "Manager's name": 'A. Menon', "Manager's location": 'Pune' });
  await press(page, 'Continue');
  await expect(page.getByText('Remove the full stop')).toBeVisible();
  await share(page, 'Link');
  await press(page.getByRole('dialog'), 'Cancel'); // the dialog shows that the link could be sent
  await fill(page, { "Manager's name": 'Asha Menon' });
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Where is the home?' })).toBeVisible();
});

test("Rozuvu's staff ask a customer by link to agree to an offline payment", async ({
  page,
  sale,
}) => {
  await signIn(page, 'rozuvu');
  await page.getByRole('heading', { name: /^Good/ }).waitFor();
  const { quoteId } = await sale.quote('proposer', { loginId: 'rozuvu' });
  await page.goto(sale.linkTo(quoteId));
  await fill(page, { 'Agree by link': true });
  await press(page, 'Send the link');
  await expect(page.getByText('We have asked the customer to agree')).toBeVisible();
  expect((await sale.sent('GProposalService')).at(-1)).toMatchObject({
    offline: 'Yes',
    sendLinktoCustomer: 'Yes',
  });
});

test('a customer with an unknown PAN finishes the proposal with a CKYC number', async ({
  page,
  sale,
}) => {
  const { quoteId } = await sale.quote('property');
  await page.goto(sale.linkTo(quoteId));
  await press(page, 'Complete the details');
  await fill(page, {
    Proposer: ARVIND,
    PAN: 'NOCPM4321K',
    Nominee: {
      'Relationship to you': 'Brother',
      'First name': 'Mohan',
      'Date of birth': '01/01/1980',
      Gender: 'Male',
      Occupation: 'Teacher',
    },
  });
  await press(page, 'Continue');
  await expect(message(page)).toContainText('The KYC register does not know this PAN');
  await press(page, 'Change the proposer');
  await press(page, 'Add CKYC number');
  await fill(page, { 'CKYC number': '50012345678901' });
  await press(page, 'Check');
  await expect(section(page, 'Proposer')).toContainText('Name verified in the KYC register');
  await press(page, 'Continue');
  await agree(page);
  await pay(page);
  await expect(page.getByRole('heading', { name: 'The premium has been paid' })).toBeVisible();
});

test("a customer's link shows the seller's later changes, and asks for consent again", async ({
  page,
  sale,
  other,
}) => {
  const quote = await sale.quote('proposer');
  await sale.open('quoteSummary', quote);
  await agree(page);
  await fill(page, { 'Send a payment link': true });
  await press(page, 'Send the link');
  await press(page, 'Start a new sale');
  await page.goto(sale.linkTo(quote.quoteId)); // the address that "Find a quote" opens
  await press(page, 'Change: Contents');
  await fill(page, { Jewellery: true, 'Jewellery: sum insured': '60000' });
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Your plan and its price' })).toBeVisible();
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Check and pay' })).toBeVisible();
  await other.goto(sale.linkTo(quote.quoteId));
  await expect(section(other, 'Contents')).toContainText('Jewellery');
  await expect(other.getByRole('button', { name: 'Agree by code' })).toBeEnabled();
});

test('a new PAN is checked without the CKYC number of the previous one', async ({ page, sale }) => {
  await sale.open('proposerDetails', await sale.quote('proposer'));
  await press(page, 'Continue');
  // This is the address in the KYC register. It must not replace the entered one.
  await expect(section(page, 'Proposer')).not.toContainText('27 Station Road');
  await press(page, 'Change: Proposer');
  await fill(page, { PAN: 'NOPPZ9999Z' });
  await press(page, 'Continue');
  await expect(message(page)).toContainText('The KYC register does not know this PAN');
});

test("doesn't suggest changing the proposer while an underwriter has to review the building", async ({
  page,
  sale,
}) => {
  await sale.open('quoteSummary', await sale.quote('proposer'));
  await press(page, 'Change: Building');
  await fill(page, {
    'How many years old is the building?': 'Over 30',
    'Exact age in years': '40',
  });
  await press(page, 'Continue');
  await expect(message(page)).toContainText('An underwriter has to look at this proposal');
  await expect(bar(page)).toContainText('With the insurer');
  await expect(page.getByRole('button', { name: 'Change the proposer' })).toHaveCount(0);

  await press(page, 'Change: Building');
  await fill(page, { 'How many years old is the building?': '0-10' });
  await press(page, 'Continue');
  await expect(page.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();
});

test('a cheque pays for a building only if its amount is sufficient', async ({ page, sale }) => {
  const changes = { homeProduct: { homeContent: null } };
  const payBy = async (cheque: object) => {
    await sale.open('quoteSummary', await sale.quote('proposer', { changes }));
    await fill(page, { 'Cheque or receipt Enter': true });
    await agree(page);
    await payOffline(page);
    await fill(page, { Cheque: true, ...CHEQUE, ...cheque });
    const isLess = bar(page).getByText('less than the premium');
    await expect(isLess).toHaveCount('Amount' in cheque ? 1 : 0);
    await press(page, 'Record payment');
  };
  await payBy({ Amount: '500' });
  await expect(
    page.getByRole('heading', { name: 'The offline payment has been recorded' }),
  ).toBeVisible();
  await expect(page.getByText(/^The payment is ₹[\d,.]+ less than the premium/)).toBeVisible();
  await expect(page.getByRole('article')).toContainText('Cheque 204417₹500');
  await press(page, 'Back to the proposal');
  await expect(bar(page).getByRole('button', { name: 'Pay now' })).toBeEnabled();
  await expect(message(page)).toContainText(
    /Cheque 204417 was already sent for this quote, ₹[\d,.]+ less than the premium/,
  );
  const { quoteId } = (await sale.record()) as { quoteId: string };
  await page.evaluate(() => sessionStorage.clear());
  await page.goto(sale.linkTo(quoteId));
  await expect(message(page)).toContainText('Make sure that you do not pay twice');
  await page.evaluate(() => sessionStorage.clear());
  await payBy({});
  await expect(page.getByRole('heading', { name: 'The premium has been paid' })).toBeVisible();
  // Each cheque was reported to the back end.
  expect(await sale.sent('GProposalService', 'ruvivoPayment')).toHaveLength(2);
});

test('a paid quote asks for consent only if a bank could have taken the premium before it', async ({
  page,
  sale,
}) => {
  const left = page.getByText('Consent is still missing');
  for (const [loginId, count] of [
    ['agent', 0],
    ['ruvivo', 1],
  ] as const) {
    const { quoteId } = await sale.quote('paid', { loginId });
    await page.evaluate(() => sessionStorage.clear()).catch(() => undefined);
    await page.goto(sale.linkTo(quoteId));
    await expect(page.getByRole('heading', { name: 'The premium has been paid' })).toBeVisible();
    await expect(bar(page).getByRole('button')).toBeEnabled();
    await expect(left).toHaveCount(count);
  }
});

test('a form signed elsewhere is shown as signed, not as consent by code', async ({
  page,
  sale,
}) => {
  const changes = { submitproposaltoOperations: 'Yes' };
  const { auth, record } = await sale.quote('paid offline', { changes });
  const before = { submitproposaltoOperations: 'No', isPaymentDone: 'No', quoteStatus: 'Q' };
  await sale.open('quoteSummary', { auth, record: { ...record, ...before } });
  await expect(page.getByText('The proposal form has been signed')).toBeVisible();
  await expect(page.getByText('agreed with a code')).toHaveCount(0);
});

test('a quote can be opened by its number', async ({ page, sale }) => {
  const { auth, quoteId } = await sale.quote('quoted');
  await sale.open('retrieveQuote', { auth });
  await fill(page, { 'Quote number': quoteId });
  await press(page, 'Open the quote');
  await press(page, 'Complete the details');
  await expect(page.getByRole('heading', { name: 'Where is the home?' })).toBeVisible();
  await expect(bar(page)).toContainText('₹');
  expect(await sale.record()).toMatchObject({ homeProduct: { typeOfPolicy: 'Both' } });
  expect(await sale.sent('OTP/Generate')).toEqual([]);
});

test('the term changes covers and price, and a link requires the escalation benefit', async ({
  page,
  sale,
}) => {
  await sale.open('selectPlan', await sale.quote('quoted'));
  const price = bar(page).locator('.sum');
  const first = await price.textContent();
  await fill(page, { 'For how many years?': '3' });
  await expect(bar(page)).toContainText('3 years');
  await expect(page.getByRole('switch', { name: 'Terrorism' })).toBeHidden();
  await fill(page, { 'Escalation benefit': false });
  await share(page, 'Link');
  await expect(message(page)).toContainText('Escalation Benefit is mandatory');
  await fill(page, { 'For how many years?': '1' });
  await expect(bar(page)).toContainText('1 year');
  await expect(price).toHaveText(first!);
  await fill(page, { Terrorism: false });
  await expect(price).not.toHaveText(first!);
  await expect(bar(page)).toContainText('₹');
  for (const years of ['3', '1']) {
    await fill(page, { 'For how many years?': years });
    await expect(bar(page)).toContainText(years === '1' ? '1 year' : '3 years');
  }
  await expect(page.getByRole('switch', { name: 'Terrorism' })).not.toBeChecked();

  await share(page, 'Link');
  await press(page.getByRole('dialog'), 'Send the link');
  await expect(page.getByRole('heading', { name: 'The link is on its way' })).toBeVisible();
  expect(await sale.sent('GProposalService')).toMatchObject([
    { auth: { agentId: 'VM318204' }, sendLinktoCustomer: 'Yes', sendProposerForm: 'No' },
  ]);
  await press(page, 'Back to the proposal');
  await expect(page.getByRole('button', { name: 'Complete the details' })).toBeEnabled();
});

test('two receipts pay for contents after a form was signed on paper', async ({ page, sale }) => {
  const changes = { homeProduct: { homeShield: null } };
  await sale.open('quoteSummary', await sale.quote('proposer', { changes }));
  await page.getByLabel("will be sent to the insurer's operations").check();
  await page.getByLabel('The form has been filled in and signed').click();
  await expect(page.getByText('The proposal form has been signed')).toBeVisible();
  await fill(page, { 'Cheque or receipt Enter': true });
  await press(page, 'Send the proposal');
  await expect(page.getByRole('button', { name: 'Pay offline' })).toBeEnabled();
  expect((await sale.sent('GProposalService')).at(-2)).toMatchObject({ isOTPVerified: 'No' });
  await payOffline(page);
  await fill(page, { Receipts: true, RC2604110: true, RC2604127: true });
  await page.getByRole('textbox', { name: 'Amount' }).first().fill('508');
  await page.getByRole('textbox', { name: 'Amount' }).last().fill('200');
  await press(page, 'Record payment');
  await expect(page.getByRole('heading', { name: 'The premium has been paid' })).toBeVisible();
  const [payment] = await sale.sent('/api/backend/domvela/Services/Admin');
  expect(payment).toMatchObject({ receiptNo1: 'RC2604110', receiptNo2: 'RC2604127' });
});
