import { Page } from '@playwright/test';
import { QUESTIONS } from '../src/environments/insurer/health';
import { CAR, DEVAZU, HEMAVARA, KINFOLD, NIRVASA, SAMPARA, TRAVORA, VAREL_TOPUP } from './products';
import { fill, press } from './support/entries';
import { agree, CHEQUE, declare, enterCode, message, pay, payOffline, Sale } from './support/sale';
import { StandIn } from './support/stand-in';
import { expect, test } from './support/test';

/** Returns how many requests have priced or saved a quote. */
const writes = async (standIn: StandIn) =>
  (await standIn.requests()).filter(({ path }) => /save|calculate|proposer/i.test(path)).length;
/**
 * A locator is evaluated anew at each use, so this heading can be awaited across a change of
 * screen, without asking for it again after the navigation.
 */
const title = (page: Page) => page.getByRole('heading', { level: 1 });

test.skip(({ isMobile }) => !isMobile, 'The rules are the same at each width');

// The agent's summary stays open while the customer (from the link) or a second seller (from the
// list) changes the quote on another phone. Then the agent opens a form, or enters the bank's sales
// person.
for (const [product, other, theirs, agents] of [
  [DEVAZU, 'customer', 'Proposer', 'People'],
  [DEVAZU, 'seller', 'Proposer', 'People'],
  [KINFOLD, 'customer', 'Proposer', 'People'],
  [TRAVORA, 'customer', 'Proposer', 'Sunita'],
  [SAMPARA, 'customer', 'Proposer', 'People'],
  [HEMAVARA, 'customer', 'Insured home', 'Proposer'],
  [VAREL_TOPUP, 'customer', 'Proposer', ''],
] as const) {
  // The role is part of the title because DEVAZU occurs twice in the table. Playwright refuses to
  // run a file in which two tests have the same full title.
  test.describe(`an agent and a ${other} at the same quote of ${product.name}`, () => {
    test.use({ product });

    // The fixture `other` is renamed here because the loop variable `other` holds the role.
    // Without the new name it would hide the role, and the comparison with 'customer' below would
    // test a page.
    test("see each other's changes", async ({ page: agent, sale, standIn, other: theirPage }) => {
      const isLinked = other === 'customer';
      // The row of VAREL_TOPUP names no form for the agent. Its quote is made with a login id, and
      // `change` enters a sales person instead of opening a form.
      const loginId = agents ? undefined : 'ruvivo';
      const quote = await sale.quote(isLinked ? 'link sent' : 'proposer', { loginId });
      await sale.open(product.summaryScreen, quote);
      // Wait until the summary has loaded. The agent's page then holds the state from before the
      // other user's change, which is what the rest of the test depends on.
      await expect(agent.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();

      // This step runs twice: once after the other user's change, when it has to succeed, and once
      // after the payment, when it has to lead to the page of a paid quote without writing
      // anything.
      const change = async () => {
        if (agents) return press(agent, `Change: ${agents}`);
        await fill(agent, { 'Name or employee code': 'Meena Rao (SF30114)' });
        await press(agent, 'Save the sales person');
      };

      if (isLinked) await theirPage.goto(sale.linkTo(quote.quoteId));
      else await new Sale(theirPage, standIn, product).reopen(quote);
      await press(theirPage, `Change: ${theirs}`);
      await theirPage.getByLabel('House and street').first().fill('15 Hill Road');
      await press(theirPage, 'Continue');
      await agree(theirPage);
      await expect(theirPage.getByRole('button', { name: 'Pay now' })).toBeEnabled();

      // The agent's copy is stale now. With a form, `change` merely opens it and Continue saves
      // it; with the sales person, `change` has saved already. Either way the agent must then see
      // the other user's street.
      await change();
      if (agents) await press(agent, 'Continue');
      await expect(agent.getByText('15 Hill Road').first()).toBeVisible();
      await expect(agent.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();

      // The other page pays without a second `agree`, so the agent's step above must not have
      // cancelled the consent given there.
      await pay(theirPage);
      await expect(theirPage.getByText(/is covered|premium has been paid/).first()).toBeVisible();
      // Count after the payment is visible. Requests that belong to the other user's sale are then
      // part of the number, and any increase comes from the agent's next step.
      const written = await writes(standIn);
      await change();
      await expect(title(agent)).toHaveText('The premium has been paid');
      expect(await writes(standIn)).toBe(written);
    });
  });
}

// One user has a form open while the other one saves another form.
for (const [product, name, home] of [
  [DEVAZU, 'People', 'Proposer'],
  [CAR, 'Proposer', 'Proposer'],
  [HEMAVARA, 'Proposer', 'Insured home'],
  [TRAVORA, 'Sunita', 'Proposer'],
] as const) {
  // `name` is the form with the last name and `home` the one with the address. For CAR both are
  // the same form, so there the two users change different fields of one form.
  test.describe(`two open forms of ${product.name}`, () => {
    test.use({ product });

    test("don't overwrite each other's changes", async ({ page: agent, sale, other: customer }) => {
      const quote = await sale.quote('link sent');
      await sale.reopen(quote);
      await customer.goto(sale.linkTo(quote.quoteId));
      const rename = async (page: Page, to: string) => {
        // The People form needs a click on the person first. The filter then leaves the visible
        // fields, so that `last()` can't pick a last name in a panel that is closed.
        if (name === 'People') await page.getByRole('button', { name: 'Sunita' }).click();
        await page.getByLabel('Last name').filter({ visible: true }).last().fill(to);
      };
      const move = (page: Page, to: string) => page.getByLabel('House and street').first().fill(to);

      // The second round swaps the roles. It also uses another name and street, so that what the
      // first round left on the page can't satisfy its checks.
      for (const [one, two, names, street] of [
        [agent, customer, 'Agrawal', '15 Hill Road'],
        [customer, agent, 'Banerjee', '16 Hill Road'],
      ] as const) {
        await press(one, `Change: ${name}`);
        await press(two, `Change: ${home}`);
        // The first form has to be open before the other page saves. If it loaded later, it would
        // already contain the new street and there would be no conflict to test.
        await expect(title(one)).not.toHaveText('Check and pay');
        await move(two, street);
        await press(two, 'Continue');
        await expect(two.getByText(street).first()).toBeVisible();
        await rename(one, names);
        await press(one, 'Continue');
        // The summary of the page that saved last must show both values: the street from the other
        // page and its own last name. A form that sent back its old copy would lose the street.
        await expect(one.getByText(street).first()).toBeVisible();
        await expect(one.getByText(names).first()).toBeVisible();
      }
    });
  });
}

// The seller saves another address while the customer waits for the code. Then the customer enters
// the code, or reloads the page.
for (const [product, home, then, news] of [
  [DEVAZU, 'Proposer', 'enters it', 'The proposal has changed'],
  [CAR, 'Proposer', 'enters it', 'The proposal has changed'],
  [DEVAZU, 'Proposer', 'reloads the page', 'The page with the code was closed'],
] as const) {
  test.describe(`${product.name}: a customer who waits for the code and ${then}`, () => {
    test.use({ product });

    // The consent is taken apart into `declare`, the button and `enterCode`, so that the test can
    // stop on the page with the code while the seller saves another address.
    test('agrees only to what the page has shown', async ({
      page: seller,
      sale,
      other: customer,
    }) => {
      const quote = await sale.quote('link sent');
      await customer.goto(sale.linkTo(quote.quoteId));
      await declare(customer);
      await press(customer, 'Agree by code');
      await expect(title(customer)).toHaveText('Do you agree?');

      await sale.reopen(quote);
      await press(seller, `Change: ${home}`);
      await seller.getByLabel('House and street').first().fill('15 Hill Road');
      await press(seller, 'Continue');
      // The new street has to be saved before the customer goes on. Otherwise the code could still
      // arrive for the old proposal, and the consent would be right.
      await expect(seller.getByText('15 Hill Road').first()).toBeVisible();

      if (then === 'enters it') await enterCode(customer);
      else await customer.reload();
      await expect(customer.getByText(news)).toBeVisible();
      await expect(customer.getByText('15 Hill Road').first()).toBeVisible();
      // After the reload the seller is still offered to ask for consent, which shows that the code
      // entered for the old address was not taken as a consent to the new one. A fresh `agree`
      // then has to work.
      await seller.reload();
      await expect(seller.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();
      await agree(customer);
      await expect(customer.getByRole('button', { name: 'Pay now' })).toBeEnabled();
      await seller.reload();
      await expect(seller.getByText('agreed with a code')).toBeVisible();
    });
  });
}

test.describe('a daughter whom the seller renames while the customer adds an illness', () => {
  test.use({ product: DEVAZU });

  test('keeps the illness after the seller has confirmed the change', async ({
    page: seller,
    sale,
    other: customer,
  }) => {
    const quote = await sale.quote('link sent');
    await sale.reopen(quote);
    await press(seller, 'Change: People');
    // `nth` counts from zero, so this is the third element with `data-of`. It is looked up when
    // `fill` uses it, after the click on the person.
    const son = seller.locator('[data-of]').nth(2);
    await seller.getByRole('button', { name: 'Isha' }).click();
    // These entries stay unsaved in the seller's form until Continue is pressed further down.
    // Meanwhile the customer saves answers for the same person under the old first name.
    await fill(son, { 'First name': 'Ishani', 'Date of birth': '03/05/2012' });

    await customer.goto(sale.linkTo(quote.quoteId));
    await press(customer, 'Change: Health and habits');
    // The wording of the question comes from the application's own settings, so the test still
    // finds the question after a change of its text.
    const { ask } = QUESTIONS.Devazu.medicalQuestionTwo;
    const hospital = customer.locator('ui-question', { hasText: ask });
    await fill(hospital, { Yes: true, Isha: true });
    await press(customer, 'Continue');
    const illness = { 'Name of the illness': 'Asthma', 'Diagnosed in': '06/2020' };
    await fill(customer, { ...illness, 'Current state of the illness': 'Under control' });
    await press(customer, 'Continue');
    await expect(customer.getByText('Asthma, June 2020')).toBeVisible();

    // The first Continue is held back: the message names the health section as changed, and the
    // form stays open. The second one confirms, and the result must contain the new name as well
    // as the illness.
    await press(seller, 'Continue');
    await expect(message(seller)).toContainText('The proposal has changed: “Health');
    await expect(title(seller)).toHaveText('Who are the insured people?');
    await press(seller, 'Continue');
    await expect(title(seller)).toHaveText('Check and pay');
    await expect(seller.getByText('Ishani').first()).toBeVisible();
    await expect(seller.getByText('Asthma, June 2020')).toBeVisible();
  });
});

test.describe('a child whom the seller adds without a name', () => {
  test.use({ product: NIRVASA });

  test('can be completed by the customer, and both users see the result', async ({
    page: seller,
    sale,
    other: customer,
  }) => {
    const quote = await sale.quote('link sent');
    await sale.reopen(quote);
    await customer.goto(sale.linkTo(quote.quoteId));
    await press(customer, 'Change: Proposer');
    // The customer's form is open before the seller adds the child, so it knows nothing of a
    // fourth person when it is saved.
    await expect(title(customer)).toHaveText('Who is buying?');
    await press(seller, 'Add or remove: People');
    await press(seller, 'One more: Daughters');
    await seller.getByRole('textbox', { name: 'Date of birth' }).last().fill('03/05/2016');
    await press(seller, 'See prices');
    await expect(title(seller)).toHaveText('Choose the cover');

    await customer.getByLabel('House and street').first().fill('16 Hill Road');
    await fill(customer, { Occupation: 'Teacher' });
    await press(customer, 'Continue');
    // The saved quote now has a child without a name. Instead of the summary, the customer
    // therefore gets the page of the insured people, with a notice that the entries wait until it
    // is complete.
    await expect(title(customer)).toHaveText('Who are the insured people?');
    await expect(customer.getByText('will be saved when this page is complete')).toBeVisible();
    const child = customer.locator('[data-of]').nth(3);
    await fill(child, { 'First name': 'Kavya', 'Height, feet': '4', Inches: '2' });
    await press(customer, 'Continue');
    await expect(title(customer)).toHaveText('Health questions');
    await press(customer, 'Continue');
    // The button is looked up inside the dialog because the page has a Continue button of its own,
    // which was pressed just before.
    await customer.getByRole('dialog').getByRole('button', { name: 'Continue' }).click();
    await expect(title(customer)).toHaveText('Check and pay');

    await press(seller, 'Continue');
    await expect(title(seller)).toHaveText('Check and pay');
    // A reload drops what the pages hold in memory, so the name and the street must come from the
    // stored quote. The seller's Continue, from a page older than the customer's entries, must not
    // have removed them.
    for (const page of [seller, customer]) {
      await page.reload();
      await expect(page.getByText('Kavya').first()).toBeVisible();
      await expect(page.getByText('16 Hill Road').first()).toBeVisible();
    }
  });
});

test.describe('a customer who buys alone', () => {
  test.use({ product: DEVAZU });

  test('sees no message about changes by another user', async ({ page, sale }) => {
    const quote = await sale.quote('link sent');
    await page.goto(sale.linkTo(quote.quoteId));
    for (const street of ['15 Hill Road', '16 Hill Road']) {
      await press(page, 'Change: Proposer');
      await page.getByLabel('House and street').first().fill(street);
      // Without a reply the page can't know whether its change was saved. When it tries again, it
      // must not mistake its own earlier attempt for a change by somebody else.
      await sale.fail('SaveProposerAndInsuredDetails', { how: 'no answer' });
      await press(page, 'Continue');
      await expect(message(page)).toContainText('We did not get a reply');
      await press(page, 'Continue');
      await expect(page.getByText(street).first()).toBeVisible();
      // The absence of the message is checked after the street has appeared. Checked earlier, it
      // would hold simply because the page had not finished.
      await expect(page.getByText('The proposal has changed')).toHaveCount(0);
    }
  });
});

// The customer changes the quote on another phone while the agent records a cheque.
for (const [product, theirs] of [
  [DEVAZU, 'Proposer'],
  [TRAVORA, 'Proposer'],
  [HEMAVARA, 'Insured home'],
] as const) {
  test.describe(`a cheque for ${product.name}`, () => {
    test.use({ product });

    test('pays only for what the customer has agreed to', async ({
      page: agent,
      sale,
      standIn,
      other: customer,
    }) => {
      const payments = async () =>
        (await standIn.requests()).filter(({ path }) => path.endsWith('/StatusChange')).length;
      // Goes as far as the details of the cheque but leaves out “Record payment”, so that the
      // customer can change or pay the quote in between.
      const takeCheque = async () => {
        await fill(agent, { 'Cheque or receipt': true });
        await payOffline(agent);
        await fill(agent, { Cheque: true, ...CHEQUE });
      };
      // Besides the notice, this checks that no payment has been recorded so far. It ends with a
      // new consent, so that the next attempt starts from a valid one.
      const isAskedAgain = async (street: string) => {
        await expect(agent.getByText(street).first()).toBeVisible();
        await expect(agent.getByText(`consent is needed again: see “${theirs}”`)).toBeVisible();
        expect(await payments()).toBe(0);
        await agree(agent);
      };

      const quote = await sale.quote('link sent');
      await sale.open(product.summaryScreen, quote);
      await agree(agent);
      await expect(agent.getByRole('button', { name: 'Pay now' })).toBeEnabled();
      await fill(agent, { 'Cheque or receipt': true });

      await customer.goto(sale.linkTo(quote.quoteId));
      // Returns when “Agree by code” can be pressed, which means that the change is saved and that
      // the earlier consent no longer covers the quote.
      const moveTo = async (street: string) => {
        await press(customer, `Change: ${theirs}`);
        await customer.getByLabel('House and street').first().fill(street);
        await press(customer, 'Continue');
        await expect(customer.getByText(street).first()).toBeVisible();
        await expect(customer.getByRole('button', { name: 'Agree by code' })).toBeEnabled();
      };

      // The customer gets in between at two points: first before “Pay offline”, then when the
      // cheque is filled in and just “Record payment” is left. Both have to notice the change.
      await moveTo('15 Hill Road');
      await press(agent, 'Pay offline');
      await isAskedAgain('15 Hill Road');
      await takeCheque();
      await moveTo('16 Hill Road');
      await press(agent, 'Record payment');
      await isAskedAgain('16 Hill Road');
      await takeCheque();

      // This time the customer pays. The agent's cheque is complete, yet recording it must lead to
      // the page of a paid quote, and the number of status changes stays at zero.
      await agree(customer);
      await pay(customer);
      await expect(customer.getByText(/is covered|premium has been paid/).first()).toBeVisible();
      await press(agent, 'Record payment');
      await expect(title(agent)).toHaveText('The premium has been paid');
      expect(await payments()).toBe(0);
    });
  });
}

test.describe('a summary that was left open', () => {
  test.use({ product: DEVAZU });

  test('is updated when the agent returns to it', async ({ page, sale }) => {
    // The page in the test isn't really hidden and shown again, so the event that a browser sends
    // in that case is dispatched by hand.
    const comeBack = () =>
      page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
    const quote = await sale.quote('link sent');
    await sale.open(DEVAZU.summaryScreen, quote);
    await expect(page.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();
    // The consent is given without using this page, which can therefore learn of it only by
    // loading the quote again.
    await sale.consent(quote.quoteId);
    await comeBack();
    await expect(page.getByText('agreed with a code')).toBeVisible();
  });

  test("doesn't ask for consent after the quote was paid on another phone", async ({
    page,
    sale,
    other,
  }) => {
    const { quoteId } = await sale.quote('link sent');
    // Both phones load the quote and tick the declarations before either of them pays. The first
    // phone thus still offers its button after the payment on the other one.
    for (const phone of [page, other]) {
      await phone.goto(sale.linkTo(quoteId));
      await declare(phone);
    }
    await agree(other);
    await pay(other);
    await expect(other.getByRole('heading', { name: 'is covered' })).toBeVisible();

    await press(page, 'Agree by code');
    await expect(title(page)).toHaveText('The premium has been paid');
    await expect(page.getByRole('button', { name: 'See the receipt' })).toBeEnabled();
    // One request is the payment on the other phone. A second would mean that this page had sent
    // the paid proposal again.
    expect(await sale.sent('GProposal', quoteId)).toHaveLength(1);
  });

  test("doesn't save a change after the customer has paid", async ({
    page,
    sale,
    standIn,
    other: customer,
  }) => {
    const quote = await sale.quote('link sent');
    await sale.open(DEVAZU.summaryScreen, quote);
    await press(page, 'Change: People');
    await page.getByRole('button', { name: 'Sunita' }).click();
    await page.getByLabel('First name').nth(1).fill('Sunitha');
    // The missing reply leaves the agent with an unsaved change and the button “Try again”, which
    // is pressed after the customer has paid.
    await sale.fail('SaveProposerAndInsuredDetails', { how: 'no answer' });
    await press(page, 'Continue');
    await expect(page.getByText('We did not get a reply')).toBeVisible();

    await customer.goto(sale.linkTo(quote.quoteId));
    await agree(customer);
    await pay(customer);
    await expect(customer.getByRole('heading', { name: 'is covered' })).toBeVisible();

    // Taken after the payment, so that just a request caused by “Try again” could raise the
    // number. The retry has to look at the state of the quote before it writes.
    const written = await writes(standIn);
    await press(page, 'Try again');
    await expect(title(page)).toHaveText('The premium has been paid');
    await expect(page.getByText('the proposal can no longer be changed')).toBeVisible();
    expect(await writes(standIn)).toBe(written);
  });
});
