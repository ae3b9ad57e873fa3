/*
 * Follows a seller from choosing what to insure, through the forms for building and contents, to
 * the price, and on to a PDF or a link for the customer. The tests start with the same sign-in and
 * choice, except for one that reopens a saved quote. They check what the screen shows and, where
 * the calculation or the hand-over matters, the latest request to a service. Much of the checking
 * concerns what happens to a price or an entry when the seller goes back and changes something.
 */
import type { Page } from '@playwright/test';
import { SMALL_PIECES } from '../src/environments/insurer/homes';
import { HEMAVARA } from './products';
import { fill, press } from './support/entries';
import { expectAccessible, signIn } from './support/page';
import { bar, message, openDocument, Sale, share } from './support/sale';
import { expect, test } from './support/test';

/**
 * The sum insured is area times cost: 1000 × 2500 gives 2500000. Tests that need another cost
 * spread this object first and then override that entry.
 */
const BUILDING = {
  'Built-up area': '1000',
  'Building cost': '2500',
  'How many years old is the building?': '0-10',
};

/** Signs in and starts a quote for "The building", "The contents" or "Both". */
async function begin(page: Page, what: string, seller = 'agent') {
  await signIn(page, seller);
  await page.getByRole('link', { name: 'Hemavara Building' }).click();
  // The key is computed, so `what` has to be the exact label of one of the choices.
  await fill(page, { [what]: true });
}

/** Returns the body of the latest request to a service. */
const last = async (sale: Sale, call: string) => (await sale.sent(call)).at(-1);

test.use({ product: HEMAVARA });

test('building and contents have one price, which follows every change', async ({ page, sale }) => {
  await begin(page, 'Both');
  await expectAccessible(page);
  await press(page, 'Continue');

  // A cost of 1999 is just below the allowed 2000. The bar still shows 1000 × 1999 = 1999000, or
  // 19.99 lakh, because the range is enforced only on "Continue".
  await fill(page, {
    ...BUILDING,
    'Building cost': '1999',
    'For how many years should the building be insured?': '3',
    'Loss of rent': true,
  });
  // 18 months are accepted for three years of insurance but exceed the 12 allowed for one year.
  // The change to one year further down relies on this to switch the cover off.
  await fill(page, { 'Months of lost rent': '18' });
  await expect(bar(page)).toContainText('Building ₹19.99 lakh');
  await expectAccessible(page);
  await press(page, 'Continue');
  await expect(page.getByText('between 2000-7500')).toBeVisible();
  await fill(page, { 'Building cost': '2500', 'Built-up area': '1000 sq ft' });
  await press(page, 'Continue');
  await expect(page.getByText('Enter a number above 0, using only digits')).toBeVisible();
  await fill(page, { 'Built-up area': '1000' });
  await press(page, 'Continue');

  await fill(page, {
    'Household goods: sum insured': '50000',
    Jewellery: true,
    'Jewellery: sum insured': '150000',
    'Accident cover for the spouse': true,
  });
  await expectAccessible(page);
  // Taken from the app's own settings, so the test follows a change in the wording. The same text
  // serves as the error message and as the label of the entry.
  const question = SMALL_PIECES.ask;
  await press(page, 'See the price');
  await expect(message(page)).toContainText(question);
  await fill(page, { [question]: 'No' });
  await press(page, 'See the price');
  await expect(page.getByText('Because of the “No” below, all jewellery')).toBeVisible();
  // One rupee above the limit of 500000, so this fails whereas the limit itself would not be
  // exceeded.
  await fill(page, { [question]: 'Yes', 'Jewellery: sum insured': '500001' });
  await press(page, 'See the price');
  await expect(message(page).last()).toContainText('SI should not exceed 500000');
  // A locator is evaluated anew at each use, so this one can check both that the hint appears and
  // that it goes away.
  const tooMuch = page.getByText('can be insured for up to ₹5 lakh in total');
  await expect(tooMuch).toBeVisible();
  await fill(page, { 'Jewellery: sum insured': '150000' });
  await expect(tooMuch).toHaveCount(0);
  await press(page, 'See the price');

  await expect(bar(page)).toContainText('3 years, taxes included');
  await expectAccessible(page);
  // The building's sum is 1000 × 2500, and `perItemLimit` holds the answer "Yes" to the question
  // about jewellery. The test has entered neither a name nor a mobile number, but the request for
  // a price still contains both.
  expect(await last(sale, 'GetQuote')).toMatchObject({
    usertype: 'ravododUser',
    proposer: { firstName: 'Customer', mobileNumber: 1111111111 },
    homeProduct: {
      isCombo: true,
      homeShield: { periodOfInsurance: 3, buildingSI: 2500000, esclationBenefits: 'Yes' },
      homeContent: { periodOfInsurance: 3, jewelleryValuablesValue: 150000, perItemLimit: 'yes' },
    },
  });

  await fill(page, { 'Accident cover for the proposer': true });
  await expect(bar(page)).toContainText('₹');
  await fill(page, { 'For how many years?': '1' });
  await expect(message(page)).toHaveText(
    'Loss of rent cannot be greater than 12, so this cover is off',
  );
  await expect(bar(page)).toContainText('1 year, taxes included');
  await expect(page.getByRole('button', { name: 'Continue' })).toBeEnabled();
  // A list given to `toHaveText` checks the number and the order of the lines too, so a leftover
  // line for loss of rent would fail here.
  await expect(page.locator('#price-lines dt')).toHaveText([
    'Building',
    'Terrorism',
    'Accident cover',
    'Household goods',
    'Jewellery',
    'Taxes',
  ]);
  // The 18 months must be cleared to null along with the cover. Accident cover is split between
  // the parts: the proposer's goes with the building, and the spouse's with the contents.
  expect(await last(sale, 'CalculatePremium')).toMatchObject({
    homeProduct: {
      homeShield: {
        ...{ periodOfInsurance: 1, noOfMonths: null, coverTerrorismRisk: 'Yes' },
        listPAInsuredDetails: [{ relationshipWithProposer: 'SELF' }],
      },
      homeContent: {
        periodOfInsurance: 1,
        listPACoverEmployees: [{ relationshipWithProposer: 'SPOUSE' }],
      },
    },
  });

  await press(page, 'Back');
  await press(page, 'Back');
  // Changing the cost from 2500 to 3000 makes the calculated price out of date.
  await fill(page, { 'Building cost': '3000' });
  await press(page, 'Continue');
  await expect(page).toHaveURL(/contentsGetQuote$/);
  await expect(bar(page).getByRole('button')).toHaveCount(1); // the price of the cheaper building is gone
});

test('the home link asks before it discards entries that have no price yet', async ({
  page,
  isMobile,
}) => {
  // The link's name depends on the layout. "Cancel" keeps the seller on the form, so the test can
  // carry on from there. When no question is expected, the greeting checked afterwards shows that
  // nothing held the seller up.
  const leave = async (isAsked: boolean) => {
    await press(page, isMobile ? 'Home' : 'Ravodod');
    if (isAsked) await press(page.getByRole('dialog', { name: 'Leave this sale?' }), 'Cancel');
  };
  await begin(page, 'Both');
  await press(page, 'Continue');
  await expect(page).toHaveURL(/buildingGetQuote$/);
  // Asked even though the building form is still empty, since the choice made before it would be
  // lost as well.
  await leave(true);
  await fill(page, BUILDING);
  await press(page, 'Continue');
  await expect(page).toHaveURL(/contentsGetQuote$/);
  await leave(true);
  await fill(page, { 'Household goods: sum insured': '300000' });
  await press(page, 'See the price');
  await expect(page).toHaveURL(/selectPlan$/);
  await leave(false);
  await expect(page.getByRole('heading', { name: /^Good/ })).toBeVisible();
});

// Each row holds the choice, its own form, the form it must skip and the entries that are enough
// for a price. `as const` keeps the rows as tuples, so that each column has its own type.
for (const [what, screen, other, entries] of [
  ['The building', 'buildingGetQuote', 'contentsGetQuote', BUILDING],
  [
    'The contents',
    'contentsGetQuote',
    'buildingGetQuote',
    { 'Household goods: sum insured': '300000' },
  ],
] as const) {
  test(`"${what}" alone: “Back” skips the form for the other part`, async ({ page, sale }) => {
    const chosen = page.getByRole('radio', { name: new RegExp(`^${what}`) });
    await begin(page, what);
    await press(page, 'Continue');
    await expect(page).toHaveURL(sale.at(screen));
    await fill(page, entries);
    await press(page, 'See the price');
    await expect(page).toHaveURL(/selectPlan$/);
    await press(page, 'Back');
    await expect(page).toHaveURL(sale.at(screen));
    await expect(bar(page)).toContainText('₹');
    await press(page, 'Back');
    await expect(chosen).toBeChecked();
    // Opening the skipped form by its address must lead back to the choice too, not only the
    // buttons.
    await page.goto(sale.at(other));
    await expect(chosen).toBeChecked();
  });
}

test('asks about the owner when a building is added later', async ({ page, sale }) => {
  // The quote starts with contents only, and `homeShield` is null, so it has no answer about the
  // owner. Adding the building must raise that question before the proposer's details.
  const changes = { homeProduct: { typeOfPolicy: 'Home Content', homeShield: null } };
  await sale.reopen(await sale.quote('proposer', { changes }));
  await press(page, 'Change: Contents');
  await expect(page).toHaveURL(/contentsGetQuote$/);
  await press(page, 'Back');
  await fill(page, { Both: true });
  await press(page, 'Continue');
  await fill(page, BUILDING);
  await press(page, 'Continue');
  await press(page, 'See the price');
  await press(page, 'Continue');
  await fill(page, { 'Does the proposer own the home?': 'No' });
  await press(page, 'Continue');
  await expect(page).toHaveURL(/proposerDetails$/);
  await press(page, 'Continue');
  await expect(page.getByText('Somebody else')).toBeVisible();
  await expect(page.getByText('on the home')).toHaveCount(0); // the seller wasn't asked about a loan
});

test("Zozeza's staff enter an agent code and the bank's codes", async ({ page, sale }) => {
  await begin(page, 'The building', 'zozeza');
  const agents = '/api/backend/masterservice/Services/MasterData/getZozezaAgentCodeDetails';
  // Only the next lookup fails. The one for "ZA9999" gets an answer again, which is why that code
  // can be refused.
  await sale.fail(agents, { how: 'status 500' });
  await fill(page, { 'Agent code': 'ZA2041' });
  await press(page, 'Continue'); // continues, because the code can't be checked now
  await expect(page).toHaveURL(/buildingGetQuote/);
  await press(page, 'Back');
  await fill(page, { 'Agent code': 'ZA9999' });
  await press(page, 'Continue');
  await expect(message(page)).toHaveText('Unknown agent code');
  await fill(page, { 'Agent code': 'za2041' });
  await press(page, 'Continue');
  // 900 is accepted for this seller, although an ordinary agent has to stay between 2000 and 7500.
  await fill(page, { ...BUILDING, 'Building cost': '900' });
  await press(page, 'See the price');
  await fill(page, { 'Account Number': '123' });
  // `share` is passed without `await`, so `openDocument` can already watch for the document while
  // the click is under way.
  await openDocument(page, share(page, 'Download the PDF'));
  await share(page, 'Let the customer continue');
  // The four are the entries filled in next: three codes and the answer about the loan. The
  // account number "123" isn't among them and stops only "Continue".
  await expect(message(page)).toContainText('Please correct 4 entries');
  await expectAccessible(page);
  await fill(page, {
    'Branch Code': '2041',
    'LG Code': '100200',
    'SP Code': 'SP0123456789',
    'Is there a loan on the home?': 'No',
  });
  await press(page, 'Continue');
  await expect(message(page)).toContainText('Account Number');
  await share(page, 'Let the customer continue'); // a link doesn't need a valid account number
  await fill(page, {
    "Customer's name": 'Arvind',
    'Mobile number': '9812044321',
    'E-mail': 'arvind.mehta@example.com',
  });
  await press(page, 'Send the link');
  await expect(page).toHaveURL(/thank-you\?status=preQuoteSendLinkToCustomer$/);
  // The test enters only the agent's code, so the name expected below has to come from the lookup.
  const { usertype, campaignCode, bankinfo } = await last(sale, 'CalculatePremium');
  expect({ usertype, campaignCode }).toEqual({ usertype: 'zozezaUser', campaignCode: 'HV05' });
  expect(bankinfo.bankDetails).toContainEqual({
    propertyName: 'Agent Name',
    propertyValue: 'Firoz Shaikh',
  });
  // Checks the position as well as the content: the SP code has to be the fourth pair in the list.
  expect(bankinfo.bankDetails[3]).toEqual({
    propertyName: 'SP Code',
    propertyValue: 'SP0123456789',
  });
});

test('a seller downloads a quote, and sends the customer a link', async ({ page, sale }) => {
  await begin(page, 'The building', 'ruvivo');
  await press(page, 'Continue');
  await fill(page, { ...BUILDING, 'Building cost': '900' });
  await press(page, 'See the price');
  await openDocument(page, share(page, 'Download the PDF'));
  expect(await last(sale, '/api/backend/prequote/GeneratePreQuotePdfService')).toMatchObject({
    productName: 'HMV',
    download: 'Yes',
    emailId: '',
    mobileNo: '',
  });

  await fill(page, { 'For how many years?': '2' });
  await expect(bar(page)).toContainText('2 years');
  await fill(page, { 'Escalation benefit': false });
  await expect(page.getByRole('button', { name: 'Continue' })).toBeEnabled();
  await share(page, 'Let the customer continue');
  // Two messages are open at once, and their order counts: the first lists missing entries, the
  // last is about the escalation benefit.
  await expect(message(page).last()).toContainText('Escalation Benefit is mandatory');
  await expect(message(page).first()).toContainText('Is there a loan on the home?');
  await expect(message(page).first()).toContainText("Manager's code");

  await fill(page, { "Manager's code": '1002' });
  await expect(page.getByText('Asha Menon')).toBeVisible();
  await fill(page, { 'Is there a loan on the home?': 'No', 'Escalation benefit': true });
  await expect(page.getByRole('button', { name: 'Continue' })).toBeEnabled();
  await share(page, 'Let the customer continue');
  // The name has to start empty. "Customer", which the first test finds in the request for a
  // price, must not turn up as if it had been entered.
  await expect(page.getByLabel("Customer's name")).toHaveValue('');
  await fill(page, {
    "Customer's name": 'Arvind',
    'Mobile number': '9812044321',
    'E-mail': 'arvind.mehta@example.com',
  });
  await press(page, 'Send the link');
  await expect(page).toHaveURL(/thank-you\?status=preQuoteSendLinkToCustomer$/);
  // The two services spell this field differently, `sendLinkToCustomer` here and
  // `sendLinktoCustomer` below, so a common constant would break one of them.
  expect(await last(sale, 'CalculatePremium')).toMatchObject({ sendLinkToCustomer: 'Yes' });
  expect(await last(sale, 'GProposalService')).toMatchObject({
    auth: { agentId: 'RUVIVO0417' },
    strEmail: 'arvind.mehta@example.com',
    isOTPVerified: 'Not',
    sendLinktoCustomer: 'Yes',
  });
});
