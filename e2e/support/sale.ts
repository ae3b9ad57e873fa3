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

/** What a test has to know of the product that it sells. */
export interface Sold extends InApp {
  name: SampleOrder['product'];
  /** Where its back end answers */
  services: string;
}

/**
 * A product of the app, by its name in the stand-in. Its services are where its customers consent, unless
 * told otherwise.
 */
export function sold(
  name: Sold['name'],
  { plainLinks, recordKey, root, steps, summaryScreen }: InApp,
  services = products[name].product.consent.at.replace(/\/OTP$/, ''),
): Sold {
  return { name, plainLinks, recordKey, root, steps, summaryScreen, services };
}

/** Quotes of the product, its screens, and what its back end hears. */
export class Sale {
  constructor(
    private readonly page: Page,
    private readonly standIn: StandIn,
    private readonly product: Sold,
  ) {}

  /** A quote that has come as far as told. */
  quote(
    state: SampleOrder['state'],
    details: Pick<SampleOrder, 'changes' | 'loginId'> = {},
  ): Promise<SampleQuote> {
    return this.standIn.quote({ product: this.product.name, state, ...details } as SampleOrder);
  }

  /** Opens a screen as the seller of a quote has it before him. Without `record` no quote is open. */
  async open(
    screen: string,
    { record, auth }: Pick<SampleQuote, 'auth'> & Partial<SampleQuote>,
    models: object = {},
  ): Promise<void> {
    const open = record && { [this.product.recordKey]: record };
    await openWith(this.page, this.at(screen), { ...open, auth, ...models });
  }

  /** Opens a quote again, from the list of its seller. */
  async reopen({ auth, quoteId }: SampleQuote): Promise<void> {
    await this.open('search-pending-quotes', { auth });
    await press(this.page, `Open quote ${quoteId}`);
  }

  /** Quotes left in these states go on at the screens with these titles. */
  async goesOn(titles: Partial<Record<SampleOrder['state'], string>>): Promise<void> {
    for (const [state, name] of Object.entries(titles)) {
      await this.reopen(await this.quote(state as SampleOrder['state']));
      await expect(this.page.getByRole('heading', { name })).toBeVisible();
    }
  }

  /** The address of a screen. */
  at(screen: string): string {
    return screen.startsWith('/') ? screen : `${this.product.root}/${screen}`;
  }

  /** The link that a customer gets. */
  linkTo(quoteId: string): string {
    const { plainLinks, summaryScreen } = this.product;
    const quote = encodeURIComponent(plainLinks ? quoteId : btoa(quoteId));
    return this.at(`${summaryScreen}?quoteid=${quote}`);
  }

  /** Lets the customer agree by code, far from this browser. */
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

  /** The record as the browser holds it now. */
  async record(): Promise<object | null> {
    const key = this.product.recordKey;
    return JSON.parse((await this.page.evaluate((key) => sessionStorage.getItem(key), key))!);
  }

  /**
   * What was sent with a call, each time: "GProposal" or "OTP/Generate" of the product's back end,
   * "/api/ekyc" of another service.
   */
  async sent(call: string, text = '') {
    return (await this.standIn.requests(this.address(call), text)).map(({ query, body }) => ({
      ...Object.fromEntries(new URLSearchParams(query)),
      ...JSON.parse(body || '{}'),
    }));
  }

  /** Lets the next such call fail or come late. */
  async fail(call: string, failure: Omit<Failure, 'path'>): Promise<void> {
    await this.standIn.fail({ path: this.address(call), ...failure });
  }

  private address(call: string): string {
    if (call.startsWith('/')) return call;
    const { name, services } = this.product;
    return `${services}/${call.includes('/') ? call : `Product/${name}/${call}`}`;
  }
}

/** The price and the one next step, at the foot of the page. */
export function bar(page: Page): Locator {
  return page.getByRole('region', { name: 'Price and next step' });
}

/** What the page says above its title: entries to correct, a refusal, a missing answer. */
export function message(page: Page): Locator {
  return page.locator('main > ui-message, main > [role=status] > ui-message:not(.ok)');
}

/** The quotes that a search has found. */
export function results(page: Page): Locator {
  return page.getByRole('region', { name: 'Results' }).getByRole('listitem');
}

/** The proposer of a family: the address, what else is asked, and the spouse as the nominee. */
export async function enterProposer(
  page: Page,
  more: Entries = { PAN: 'ABCPM4321K' },
): Promise<void> {
  await fill(page, { Address: ADDRESS, ...more });
  await press(page, 'Sunita, spouse');
  await press(page, 'Continue');
}

/** The customer's two declarations, and the consent by code. */
export async function agree(page: Page): Promise<void> {
  const ask = page.getByRole('button', { name: /consent|Agree by code/ });
  await ask.waitFor(); // the page before may ask for declarations, too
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

/** Pays on the bank's page, or fails to. */
export async function pay(page: Page, result: 'Pay' | 'Fail' = 'Pay'): Promise<void> {
  await press(page, 'Pay now');
  await press(page, result);
}

/** Opens the ways to pay offline. The summary names them, too: it must be gone before one is chosen. */
export async function payOffline(page: Page): Promise<void> {
  await press(page, 'Pay offline');
  await page.getByRole('heading', { name: 'How will the premium be paid?' }).waitFor();
}

/** By keyboard at first, as in openTile: the way may come up where a tap was. */
export async function share(page: Page, way: string): Promise<void> {
  const button = page.getByRole('button', { name: 'Share this quote' });
  await expect(button).toBeEnabled(); // a key doesn't wait for the price
  await button.press('Enter');
  await page.getByRole('dialog').getByRole('button', { name: way }).click();
}

/** Takes a step that opens a document in a page of its own. */
export async function openDocument(page: Page, step: Promise<void>): Promise<void> {
  const [document] = await Promise.all([page.context().waitForEvent('page'), step]);
  await document.close();
}

/** The day so many days from today: a fixed one would be over some day. */
export function inDays(days: number): string {
  const day = new Date(Date.now() + days * 86_400_000);
  return day.toLocaleDateString('en-GB', { timeZone: 'Asia/Kolkata' });
}

/** Today, when the tests began: a policy that starts `inDays(0)` does so after midnight, too. */
export const TODAY = inDays(0);

/** A cheque that the bank accepts. */
export const CHEQUE = {
  'Cheque number': '204417',
  'Date on the cheque': TODAY,
  Bank: 'Nilgiri Bank',
  Branch: 'Ooty',
};
