import { expect, Locator, Page } from '@playwright/test';
import type { Product } from '../../src/app/common/product/product';
import * as products from '../../stand-in/products';
import { Entries, fill, press, section } from './entries';
import { openWith } from './page';
import { ADDRESS } from './people';
import { Failure, SampleOrder, SampleQuote, StandIn } from './stand-in';

type InApp = Pick<
  Product<unknown>,
  'plainLinks' | 'recordKey' | 'root' | 'steps' | 'summaryScreen'
>;

export interface Sold extends InApp {
  name: SampleOrder['product'];
  /** The path of the product's services, such as "/api/backend/privatecarnew/Services". */
  services: string;
}

/**
 * Describes a product for the tests. `name` is its name in the stand-in. By default, `services` is
 * the path to which the product sends consent codes, without "/OTP".
 */
export function sold(
  name: Sold['name'],
  { plainLinks, recordKey, root, steps, summaryScreen }: InApp,
  services = products[name].product.consent.at.replace(/\/OTP$/, ''),
): Sold {
  return { name, plainLinks, recordKey, root, steps, summaryScreen, services };
}

/** Makes quotes of a product, opens its screens, and returns the requests to its back end. */
export class Sale {
  constructor(
    private readonly page: Page,
    private readonly standIn: StandIn,
    private readonly product: Sold,
  ) {}

  /** Creates a sample quote in this state, such as `proposer` or `paid`. */
  quote(
    state: SampleOrder['state'],
    details: Pick<SampleOrder, 'changes' | 'loginId'> = {},
  ): Promise<SampleQuote> {
    return this.standIn.quote({ product: this.product.name, state, ...details } as SampleOrder);
  }

  /**
   * Opens a screen as the seller of a quote, with the quote's record in session storage. If
   * `record` is omitted, the seller has no open quote.
   */
  async open(
    screen: string,
    { record, auth }: Pick<SampleQuote, 'auth'> & Partial<SampleQuote>,
    models: object = {},
  ): Promise<void> {
    const open = record && { [this.product.recordKey]: record };
    await openWith(this.page, this.at(screen), { ...open, auth, ...models });
  }

  /** Opens a saved quote from its seller's list. */
  async reopen({ auth, quoteId }: SampleQuote): Promise<void> {
    await this.open('search-pending-quotes', { auth });
    await press(this.page, `Open quote ${quoteId}`);
  }

  /** Checks that saved quotes in these states open at the screens with these titles. */
  async goesOn(titles: Partial<Record<SampleOrder['state'], string>>): Promise<void> {
    for (const [state, name] of Object.entries(titles)) {
      await this.reopen(await this.quote(state as SampleOrder['state']));
      await expect(this.page.getByRole('heading', { name })).toBeVisible();
    }
  }

  /** Returns the address of a screen of the product. */
  at(screen: string): string {
    return screen.startsWith('/') ? screen : `${this.product.root}/${screen}`;
  }

  /** Returns the link that a customer gets for a quote. */
  linkTo(quoteId: string): string {
    const { plainLinks, summaryScreen } = this.product;
    const quote = encodeURIComponent(plainLinks ? quoteId : btoa(quoteId));
    return this.at(`${summaryScreen}?quoteid=${quote}`);
  }

  /** Sends the customer's consent to the back end, as if from another device. */
  async consent(quoteId: string): Promise<void> {
    const { name: product } = this.product;
    const customer = { quoteId, product, mobileNo: '9822014321', requestType: 'string' };
    for (const [call, more] of Object.entries({
      Generate: { type: 'generateOtp' },
      Validate: { message: '123456' },
    })) {
      await this.page.request.post(this.address(`OTP/${call}`), { data: { ...customer, ...more } });
    }
  }

  /** Returns the record in session storage, or null if no quote is open. */
  async record(): Promise<object | null> {
    const key = this.product.recordKey;
    return JSON.parse((await this.page.evaluate((key) => sessionStorage.getItem(key), key))!);
  }

  /**
   * Returns the query parameters and the body of each request to a service so far: "GProposal" or
   * "OTP/Generate" for the product's own services, or a path such as "/api/ekyc".
   */
  async sent(call: string, text = '') {
    return (await this.standIn.requests(this.address(call), text)).map(({ query, body }) => ({
      ...Object.fromEntries(new URLSearchParams(query)),
      ...JSON.parse(body || '{}'),
    }));
  }

  /** Makes the next request to a service fail, or delays its reply. */
  async fail(call: string, failure: Omit<Failure, 'path'>): Promise<void> {
    await this.standIn.fail({ path: this.address(call), ...failure });
  }

  private address(call: string): string {
    if (call.startsWith('/')) return call;
    const { name, services } = this.product;
    return `${services}/${call.includes('/') ? call : `Product/${name}/${call}`}`;
  }
}

/** Returns the bar at the bottom of the page, with the price and the next step. */
export function bar(page: Page): Locator {
  return page.getByRole('region', { name: 'Price and next step' });
}

/**
 * Returns the message above the title, which reports wrong entries, a refusal or a missing reply.
 */
export function message(page: Page): Locator {
  return page.locator('main > ui-message, main > [role=status] > ui-message:not(.ok)');
}

export function results(page: Page): Locator {
  return page.getByRole('region', { name: 'Results' }).getByRole('listitem');
}

/**
 * Fills in the proposer's form, and continues. The entries are the address, `more`, and the spouse
 * as the nominee.
 */
export async function enterProposer(
  page: Page,
  more: Entries = { PAN: 'ABCPM4321K' },
): Promise<void> {
  await fill(page, { Address: ADDRESS, ...more });
  await press(page, 'Sunita, spouse');
  await press(page, 'Continue');
}

/** Gives the customer's consent: ticks the two declarations, and enters the one-time code. */
export async function agree(page: Page): Promise<void> {
  const ask = page.getByRole('button', { name: /consent|Agree by code/ });
  await ask.waitFor(); // the previous page can have declarations, too
  await declare(page);
  await ask.click();
  await enterCode(page);
}

export async function declare(page: Page): Promise<void> {
  const boxes = section(page, 'Declarations').getByRole('checkbox');
  for (const at of [0, 1]) await boxes.nth(at).check();
}

export async function enterCode(page: Page): Promise<void> {
  await page.getByLabel('Digit 1 of 6').click();
  await page.keyboard.type('123456');
  await press(page, 'I agree');
}

/** Opens the payment page, and pays there or lets the payment fail. */
export async function pay(page: Page, result: 'Pay' | 'Fail' = 'Pay'): Promise<void> {
  await press(page, 'Pay now');
  await press(page, result);
}

/**
 * Opens the page for offline payments. Waits for its title, because the summary before it has the
 * same options.
 */
export async function payOffline(page: Page): Promise<void> {
  await press(page, 'Pay offline');
  await page.getByRole('heading', { name: 'How will the premium be paid?' }).waitFor();
}

/**
 * Shares the quote with the button `way` of the dialog. Opens the dialog by keyboard, because the
 * app ignores a second quick click on the same spot.
 */
export async function share(page: Page, way: string): Promise<void> {
  const button = page.getByRole('button', { name: 'Share this quote' });
  await expect(button).toBeEnabled(); // press() doesn't wait for the button, which needs a price
  await button.press('Enter');
  await page.getByRole('dialog').getByRole('button', { name: way }).click();
}

/** Waits until `step` has opened a document in a new tab, and closes the tab. */
export async function openDocument(page: Page, step: Promise<void>): Promise<void> {
  const [document] = await Promise.all([page.context().waitForEvent('page'), step]);
  await document.close();
}

/** Returns the date this many days from today: `inDays(1)` is tomorrow. */
export function inDays(days: number): string {
  const day = new Date(Date.now() + days * 86_400_000);
  return day.toLocaleDateString('en-GB', { timeZone: 'Asia/Kolkata' });
}

/** The date when the tests started. It stays the same after midnight, unlike `inDays(0)`. */
export const TODAY = inDays(0);

export const CHEQUE = {
  'Cheque number': '204417',
  'Date on the cheque': TODAY,
  Bank: 'Nilgiri Bank',
  Branch: 'Ooty',
};
