/*
 * Drives a browser through changes to a quote, and checks what the app keeps, what it asks for
 * next and which price it shows. A test usually gets a quote at a named stage from the `sale`
 * fixture, opens a screen with it, and then uses the buttons and labels that a person would see.
 * `test.use` sets the product for each group, and the fixture and the screen names have to fit
 * that product. The checks look mainly at the page, and at the recorded requests where the page
 * alone can't prove what was saved.
 */
import { Page } from '@playwright/test';
import type { DevazuPolicyModel } from '../src/app/health-insurance/devazu/devazu.model';
import { HABITS, QUESTIONS } from '../src/environments/insurer/health';
import { DEVAZU, HEMAVARA } from './products';
import { fill, press, section } from './support/entries';
import { expectAccessible } from './support/page';
import { ADDRESS, CONTACT } from './support/people';
import { bar, message } from './support/sale';
import { expect, test } from './support/test';

/**
 * The main heading tells the tests which screen is open. Playwright's checks fail if a locator
 * finds several elements, so a screen may have just one heading of level 1.
 */
const title = (page: Page) => page.getByRole('heading', { level: 1 });
/**
 * The tests take this button, once enabled, as the sign that a change is saved and the summary is
 * ready. Waiting for it keeps the next step from racing the save.
 */
const consent = (page: Page) => page.getByRole('button', { name: 'Ask for consent' });
/**
 * `hasText` finds any question that contains these words, ignoring case. The words therefore have
 * to be specific enough to match one question.
 */
const question = (page: Page, words: string) => page.locator('ui-question', { hasText: words });

test.describe('a change from the summary', () => {
  test.use({ product: DEVAZU });

  test('returns to the summary once it is saved, and can be retried after an error', async ({
    page,
    sale,
  }) => {
    // One name for both uses: the call that is made to fail has to be the one whose requests are
    // counted at the end.
    const save = 'SaveProposerAndInsuredDetails';
    const { quoteId, ...quote } = await sale.quote('proposer');
    await sale.open('policy-summary', { quoteId, ...quote });
    await press(page, 'Change: People');
    await page.getByRole('button', { name: 'Sunita' }).click();
    // `nth` counts from 0, so this is the second “First name” on the page, which belongs to the
    // second insured person.
    await page.getByLabel('First name').nth(1).fill('Sunitha');
    // This has to come before “Continue”, which sends the save. It affects one call: the retry
    // below succeeds without any reset.
    await sale.fail(save, { how: 'no answer' });
    await press(page, 'Continue');
    await expect(page.getByText('We did not get a reply')).toBeVisible();
    // A count of 0 means that the button is gone, not just disabled. Nobody can ask for consent
    // while it is unknown whether the change was saved.
    await expect(consent(page)).toHaveCount(0);
    // The declarations are hidden, because saving them now would overwrite the change with the old
    // quote.
    await expect(page.getByRole('heading', { name: 'Declarations' })).toBeHidden();
    await press(page, 'Try again');
    await expect(consent(page)).toBeEnabled();
    await expect(page.getByText('Sunitha Mehta, 02/11/1981')).toBeVisible();
    await expect(page.getByText('Sunitha Mehta, spouse')).toBeVisible(); // the nominee
    // One request that got no reply and one retry. Three would mean that the app also saved by
    // itself, and one that the retry sent nothing.
    expect(await sale.sent(save, quoteId)).toHaveLength(2);
  });

  test('is kept when the seller leaves the form with “Back”', async ({ page, sale }) => {
    await sale.open('policy-summary', await sale.quote('proposer'));
    await press(page, 'Change: Proposer');
    const address = section(page, 'Address');
    await fill(address, { 'House and street': '15 Hill Road' });
    // “Back” is pressed without “Continue”, so the new street has not been submitted with the form
    // when the seller leaves it.
    await press(page, 'Back');
    await expect(title(page)).toHaveText('Health questions');
    await press(page, 'Continue');
    // `address` is a locator, which searches the page anew at each use. It therefore finds the
    // form that is open now, not the one that was left.
    await expect(address.getByLabel('House and street')).toHaveValue('15 Hill Road');
    await press(page, 'Continue');
    await expect(consent(page)).toBeEnabled();
    await expect(page.getByText('15 Hill Road').first()).toBeVisible();
  });

  test('opens the forms that need more details before it returns to the summary', async ({
    page,
    sale,
  }) => {
    // Each part of this test starts with its own call for a quote, so that the illnesses, covers
    // or people of one part don't influence the next.
    const open = async () => sale.open('policy-summary', await sale.quote('proposer'));
    await open();
    await press(page, 'Change: Health and habits');
    await fill(question(page, QUESTIONS.Devazu.medicalQuestionTwo.ask), {
      Yes: true,
      Sunita: true,
    });
    await press(page, 'Continue');
    await expect(title(page)).toHaveText('Tell us more about the illnesses');
    await fill(page, {
      'Name of the illness': 'Asthma',
      'Diagnosed in': '06/2020',
      'Current state of the illness': 'Under control',
    });
    await press(page, 'Continue');
    await press(page, 'Change: Health and habits');
    // A second “Yes” for Sunita adds a second illness to her form. The asthma that was entered for
    // the first “Yes” has to stay in first place.
    await fill(question(page, QUESTIONS.Devazu.medicalQuestionThree.ask), {
      Yes: true,
      Sunita: true,
    });
    await press(page, 'Continue');
    await expect(page.getByLabel('Name of the illness').first()).toHaveValue('Asthma');
    await press(page, 'Remove illness 2 of Sunita'); // both answers were about the asthma
    await press(page, 'Continue');
    await expect(consent(page)).toBeEnabled();

    await open();
    await press(page, 'Change: Cover');
    // The added cover has a health question of its own, so the app has to stop at the questions
    // before it returns to the summary.
    await fill(page, { VarelTopUp: true });
    await press(page, 'Continue');
    await expect(question(page, QUESTIONS.VarelTopUp.medicalQuestionOne.ask)).toBeVisible();
    await press(page, 'Continue');
    await expect(consent(page)).toBeEnabled();

    await open();
    await press(page, 'Add or remove: People');
    // The new son has no details yet. After the new price, the app therefore has to open the form
    // for the insured people instead of the summary.
    await press(page, 'One more: Sons');
    await press(page, 'See prices');
    await expect(page.getByText('The price has changed because of your entries')).toBeVisible();
    await press(page, 'Continue');
    await expect(title(page)).toHaveText('Who are the insured people?');

    await open();
    await press(page, 'Add or remove: People');
    // Arvind was born on 14/03/1978, so the eldest member can't be born on 14/03/2000. The app has
    // to show the contradiction on the form where his date of birth can be corrected.
    await fill(page, { "Eldest member's date of birth": '14/03/2000' });
    await press(page, 'See prices');
    await expect(title(page)).toHaveText('Who are the insured people?');
    await expect(message(page)).toContainText('ARVIND dob is greater than Elder Member Dob');
    await expect(page.getByRole('textbox', { name: 'Date of birth' }).first()).toBeVisible();

    await open();
    await press(page, 'Add or remove: People');
    // The street survives a move to another city, but the PIN code doesn't, because it belongs to
    // the old city. The empty field makes the seller enter a new one.
    await fill(page, { City: 'Nagpur' });
    await press(page, 'See prices');
    await expect(title(page)).toHaveText('Who is buying?');
    await expect(page.getByLabel('House and street').first()).toHaveValue('14 Lake View Road');
    await expect(page.getByLabel('PIN code').first()).toHaveValue('');
  });

  test("can correct or remove a single illness, also from a customer's link", async ({
    page,
    sale,
  }) => {
    // This first quote just supplies the data. Its insured people are changed below and then go
    // into a second quote, which is the one that gets opened.
    const { record } = await sale.quote('proposer');
    const { insuredDetailsData } = record as unknown as DevazuPolicyModel;
    const [, sunita] = insuredDetailsData;
    Object.assign(sunita.medicalDetails!, {
      medicalQuestionSix: 'Yes',
      medicalQuestionSixTem: true,
    });
    // Both illnesses get the same date and state, so the name alone tells them apart. The first
    // one has to appear on the summary as “Asthma, June 2020, now: Cured”.
    sunita.additionMedicalDetails = ['Asthma', 'Broken arm'].map((nameOfIllness) => ({
      ...{ nameOfIllness, monthOfDiagnosis: 'June', yearOfDiagnosis: '2020' },
      ...{ medicationDetail: '', treatmentOutCome: 'Cured' },
    }));
    const quote = await sale.quote('link sent', { changes: { insuredDetailsData } });
    const health = section(page, 'Health and habits');

    await sale.open('policy-summary', quote);
    await press(page, 'Illnesses: Health and habits');
    await press(page, 'Remove illness 2 of Sunita');
    await press(page, 'Continue');
    await expect(consent(page)).toBeEnabled();
    await expect(health).toContainText('Asthma, June 2020, now: Cured');
    await expect(health).not.toContainText('Broken arm');
    // At this stage single illnesses can still be corrected, but the link for adding or removing
    // people is gone.
    await expect(page.getByRole('link', { name: 'Add or remove: People' })).toHaveCount(0);

    // Without the stored session, the page has only the link to start from, as in a customer's
    // browser. The asthma it shows then has to come from the saved quote.
    await page.evaluate(() => sessionStorage.clear());
    await page.goto(sale.linkTo(quote.quoteId));
    await press(page, 'Illnesses: Health and habits');
    await fill(page, { 'Diagnosed in': '05/2019' });
    await press(page, 'Continue');
    await expect(page.getByRole('button', { name: 'Agree by code' })).toBeEnabled();
    await expect(health).toContainText('Asthma, May 2019');
    const saved = await sale.sent('SaveProposerAndInsuredDetails', quote.quoteId);
    const asthma = { nameOfIllness: 'Asthma', yearOfDiagnosis: '2019' };
    // `toMatchObject` ignores extra fields in an object, but arrays need the same length. One
    // expected illness therefore also proves that the broken arm was not saved again.
    expect(saved.at(-1).insuredDetailsData[1].additionMedicalDetails).toMatchObject([asthma]);
  });

  test("of the proposer's name also changes the insured person, where date of birth and gender are edited", async ({
    page,
    sale,
  }) => {
    await sale.open('policy-summary', await sale.quote('proposer'));
    await press(page, 'Change: Proposer');
    // The proposer is also an insured person. His date of birth is locked here, so that the two
    // forms can't contradict each other.
    await expect(page.getByRole('textbox', { name: 'Date of birth' }).first()).toBeDisabled();
    await fill(section(page, 'Proposer'), { 'First name': 'Arvinda' });
    await press(page, 'Continue');
    await expect(consent(page)).toBeEnabled();
    // Once as the proposer and once as an insured person.
    await expect(page.getByText('Arvinda Mehta')).toHaveCount(2);

    await press(page, 'Change: Proposer');
    await press(page, 'Correct them under “People”');
    await page.getByRole('button', { name: 'Arvinda' }).click();
    // Now the other direction: a gender that is changed under “People” has to reach the proposer's
    // form, too.
    await fill(page.locator('mat-expansion-panel').first(), { Gender: 'Female' });
    await press(page, 'Continue');
    await expect(page.getByText('Arvinda Mehta, 14/03/1978, female')).toBeVisible();
    await press(page, 'Change: Proposer');
    await expect(page.getByRole('radio', { name: 'Female' }).first()).toBeChecked();
  });

  test('to fewer sons asks which son stays covered, and keeps his details', async ({
    page,
    sale,
  }) => {
    const { quoteId, ...quote } = await sale.quote('proposer');
    // This is the same object as `quote.record`, under another type. The new list of people below
    // therefore changes the quote that is opened later.
    const record = quote.record as unknown as DevazuPolicyModel;
    const [self, spouse, daughter] = record.insuredDetailsData;
    // The sons are copies of the daughter, so they have complete details and the app has no other
    // reason to ask for more. They take her place in the list.
    const son = { ...daughter, relationshipWithProposer: 'Son', gender: 'Male' };
    record.insuredDetailsData = [
      ...[self, spouse],
      { ...son, firstName: 'Rohan' },
      { ...son, firstName: 'Kabir', weight: 41 },
    ];
    await sale.open('devazu-premium-form', { quoteId, ...quote });
    await press(page, 'One less: Sons');
    await press(page, 'See prices');
    await expect(message(page)).toContainText('Who should stay covered?');
    // Kabir is the second son. An app that simply dropped the last one would keep Rohan, and his
    // weight of 41 shows that his own details were kept, not just his name.
    await fill(page, { Kabir: true });
    await expectAccessible(page);
    await press(page, 'See prices');
    await press(page, 'Continue');
    await page.getByRole('button', { name: 'Kabir' }).click();
    await expect(page.getByRole('button', { name: 'Rohan' })).toHaveCount(0);
    await expect(page.getByLabel('Weight, kg').last()).toHaveValue('41');
  });

  test("of people doesn't switch hospital cash on again for a bank's customer", async ({
    page,
    sale,
  }) => {
    const atBank = { partnerAccess: 'true' };
    const cash = page.getByRole('switch', { name: 'Hospital cash' });
    const quote = await sale.quote('proposer', { loginId: 'ruvivo' });
    // Just the login is passed on, without the quote, so this is a new sale.
    await sale.open('devazu-premium-form?status=new', { auth: quote.auth }, atBank);
    await fill(page, { Self: true, "Eldest member's date of birth": '14/03/1978', City: 'Pune' });
    await fill(page, CONTACT);
    await press(page, 'See prices');
    // Hospital cash is on by default in a new sale for this bank. Without this check, finding it
    // switched off later would prove nothing about the default.
    await expect(cash).toBeChecked();

    await sale.open('policy-summary', quote, atBank);
    await press(page, 'Change: Cover');
    await fill(page, { 'Hospital cash': false });
    await press(page, 'Continue');
    await expect(consent(page)).toBeEnabled();
    // `textContent` reads the text once and doesn't wait for a new price. The check above has to
    // come first, because it waits until the change is saved.
    const price = (await bar(page).getByText('₹').first().textContent())!;

    await press(page, 'Change: Cover');
    await expect(cash).not.toBeChecked();
    await press(page, 'Continue');
    await press(page, 'Change: People');
    await page.getByRole('button', { name: 'Sunita' }).click();
    await page.getByLabel('First name').nth(1).fill('Sunitha');
    await press(page, 'Continue');
    await expect(page.getByText('Sunitha Mehta, 02/11/1981')).toBeVisible();
    await expect(consent(page)).toBeEnabled();
    // The same price after an unrelated change shows that hospital cash was not added again behind
    // the seller's back.
    await expect(bar(page)).toContainText(price);
  });
});

test.describe('an insured home', () => {
  test.use({ product: HEMAVARA });

  test('can be corrected from the summary', async ({ page, sale }) => {
    await sale.open('quoteSummary', await sale.quote('proposer'));
    await press(page, 'Change: Insured home');
    await fill(page, { 'House and street': '15 Lake View Road' });
    await press(page, 'Continue');
    // The home has a form of its own, and saving it has to lead straight back to the summary.
    await expect(title(page)).toHaveText('Check and pay');
    await expect(page.getByText('15 Lake View Road').first()).toBeVisible();
    await expect(consent(page)).toBeEnabled();
  });
});

test.describe('during a sale', () => {
  test.use({ product: DEVAZU });

  test('the next screen shows a new price, and the home link asks before it discards entries', async ({
    page,
    isMobile,
    sale,
  }) => {
    const home = isMobile ? 'Home' : 'Ravodod';
    const apiKeyDTO = { apikey: 'key' };
    await sale.open('medical-questions', await sale.quote('medical'), { apiKeyDTO });
    await fill(question(page, HABITS.smoking.ask), { Yes: true, Arvind: true });
    await question(page, HABITS.smoking.ask).getByRole('textbox').first().fill('3');
    await question(page, HABITS.smoking.ask).getByRole('textbox').last().fill('8');
    await press(page, 'Continue');
    // The notice belongs on the screen after the one where the price changed, and names the cause.
    // A part of the sentence is enough for `getByText`.
    await expect(page.getByText('changed because of your entries under “Health q')).toBeVisible();

    // These entries are not submitted, so leaving now would lose them. “Cancel” has to keep them,
    // and “Leave” has to open the start page.
    await fill(page, ADDRESS);
    await press(page, home);
    await press(page, 'Cancel');
    await expect(page.getByLabel('House and street')).toHaveValue('14 Lake View Road');
    await press(page, home);
    await press(page, 'Leave');
    await expect(page).toHaveURL(/\/$/);
  });

  test('a new price is shown with the old price and the dropped covers, only for the changed quote', async ({
    page,
    sale,
  }) => {
    // Opened at the very end, to show that the notices belong to one quote and not to the browser
    // tab.
    const other = await sale.quote('proposer');
    await sale.open('policy-summary', await sale.quote('proposer'));
    await press(page, 'Change: Cover');
    await fill(page, { 'Hospital cash': true, VarelTopUp: true });
    // This price includes both added covers. It is the old price in the notice below, so it has to
    // be on the page before the sale goes on.
    await expect(bar(page)).toContainText('₹18,163.01');
    await press(page, 'Continue');
    await expect(title(page)).toHaveText('Health questions');
    await press(page, 'Continue');
    await press(page, 'Add or remove: People');
    await fill(page, { Elite: true, 'Sum insured': '₹25 lakh' });
    // The first calculation fails on purpose. The retry still has to compare with ₹18,163.01 and
    // report the dropped cover.
    await sale.fail('CalculatePremium', { how: 'no answer' });
    await press(page, 'See prices');
    await expect(message(page)).toContainText('We did not get a reply');
    await press(page, 'See prices');
    await press(page, 'Continue');
    await expect(consent(page)).toBeEnabled();
    const changed = 'because of your entries under “Family”: ';
    await expect(page.getByText(`The price has changed ${changed}`)).toContainText(
      'not ₹18,163.01',
    );
    const dropped = page.getByText(`Switched off ${changed}VarelTopUp of ₹10 lakh`);
    await expect(dropped).toBeVisible();

    await page.goto(sale.linkTo(other.quoteId));
    // Waits for the other quote first. On a page that is still loading, the next check would pass
    // without proving anything.
    await expect(page.getByText(`Quote ${other.quoteId}`)).toBeVisible();
    await expect(page.getByText(changed)).toHaveCount(0);
  });

  test('finished steps are links on a desktop', async ({ page, isMobile, sale }) => {
    test.skip(isMobile);
    await sale.open('proposer-details', await sale.quote('medical'));
    const steps = page.getByRole('navigation', { name: 'Steps' });
    await expect(steps.getByRole('link')).toHaveCount(4);
    await press(steps, 'People');
    await expect(title(page)).toHaveText('Who are the insured people?');
  });
});
