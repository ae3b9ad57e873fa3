import { expect, Locator, Page } from '@playwright/test';

type Within = Page | Locator;

/** What a person enters, by the words that stand there. */
export interface Entries {
  [label: string]: string | boolean | Entries;
}

/**
 * Makes entries as a person does. A text is typed, picked from a list or given as the answer to a
 * question; `true` and `false` tick and untick; entries within entries belong to a named part:
 *
 *     fill(page, { Cheque: true, Bank: 'Nilgiri Bank', Nominee: { 'First name': 'Mohan', Gender: 'Male' } })
 */
export async function fill(within: Within, entries: Entries): Promise<void> {
  for (const [label, entry] of Object.entries(entries)) {
    if (typeof entry === 'object') await fill(section(within, label), entry);
    else if (typeof entry === 'string') await write(within, label, entry);
    else await tick(within, label, entry);
  }
}

/** A named part of a screen. */
export function section(within: Within, name: string): Locator {
  return within.getByRole('group', { name, exact: true });
}

/** Presses a button, a link or an entry of a menu. */
export async function press(within: Within, name: string): Promise<void> {
  const button = within.getByRole('button', { name, exact: true });
  const link = within.getByRole('link', { name, exact: true });
  await button
    .or(link)
    .or(within.getByRole('menuitem', { name, exact: true }))
    .click();
}

/** Adds a file. */
export async function attach(
  page: Page,
  label: string,
  name = 'scan.pdf',
  size = 8,
): Promise<void> {
  const file = { name, mimeType: 'application/pdf', buffer: Buffer.alloc(size, '%PDF-1.4') };
  await page.getByLabel(label, { exact: true }).setInputFiles(file);
}

async function write(within: Within, label: string, entry: string): Promise<void> {
  const field = await called(label, (name) =>
    within
      .getByRole('textbox', { name })
      .or(within.getByRole('combobox', { name }))
      .or(within.getByRole('group', { name }).getByRole('radio', { name: entry, exact: true })),
  );
  const { type, role } = await field.evaluate(enter);
  if (type === 'radio') return field.check();
  if (type) await field.fill(entry);
  else await field.click();
  if (role === 'combobox') {
    await field.page().getByRole('option', { name: entry, exact: true }).click();
  }
}

async function tick(within: Within, label: string, on: boolean): Promise<void> {
  const box = await called(label, (name) =>
    within
      .getByRole('checkbox', { name })
      .or(within.getByRole('radio', { name }))
      .or(within.getByRole('switch', { name })),
  );
  const found = (await box.elementHandle())!; // its name may change with the price
  if ((await found.isChecked()) !== on) await found.click();
  await expect.poll(() => found.isChecked()).toBe(on); // a switch turns a moment later
}

/**
 * Goes to a field, and tells what it is. What the field before then says of its entry may move this one: a
 * tap in that moment would miss it.
 */
function enter(field: HTMLElement | SVGElement) {
  field.focus();
  const { type, role } = field as HTMLInputElement;
  return { type, role };
}

/**
 * What is called so; or what alone begins so, for a choice tells its price too, as "Elite ₹17,000", once
 * there is one.
 */
async function called(words: string, find: (name: RegExp) => Locator): Promise<Locator> {
  const start = `^${words.replace(/[^\w\s]/g, '\\$&')}`;
  const beginning = find(new RegExp(`${start}(?!\\w)`));
  await beginning.first().waitFor({ state: 'attached' });
  return (await beginning.count()) > 1 ? find(new RegExp(`${start}$`)) : beginning;
}
