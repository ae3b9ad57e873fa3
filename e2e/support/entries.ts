import { expect, Locator, Page } from '@playwright/test';

type Within = Page | Locator;

/** What to enter in a form, by the labels of the fields. */
export interface Entries {
  [label: string]: string | boolean | Entries;
}

/**
 * Fills in fields as a user does. A text is typed, chosen from a list or selected as an answer.
 * `true` and `false` tick and untick a box. Nested entries belong to the group with this name:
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

export function section(within: Within, name: string): Locator {
  return within.getByRole('group', { name, exact: true });
}

/** Clicks the button, link or menu item with exactly this name. */
export async function press(within: Within, name: string): Promise<void> {
  const button = within.getByRole('button', { name, exact: true });
  const link = within.getByRole('link', { name, exact: true });
  await button
    .or(link)
    .or(within.getByRole('menuitem', { name, exact: true }))
    .click();
}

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
  const found = (await box.elementHandle())!; // the element itself, because its name can change with the price
  if ((await found.isChecked()) !== on) await found.click();
  await expect.poll(() => found.isChecked()).toBe(on); // a switch changes with a short delay
}

/**
 * Focuses a field, and returns its type and role. When the focus leaves the previous field, an
 * error can appear there and move this field, so focus it before a click.
 */
function enter(field: HTMLElement | SVGElement) {
  field.focus();
  const { type, role } = field as HTMLInputElement;
  return { type, role };
}

/**
 * Returns the element whose name starts with these words, because a price can follow them: "Elite
 * ₹17,000". If several names start with them, the whole name has to match.
 */
async function called(words: string, find: (name: RegExp) => Locator): Promise<Locator> {
  const start = `^${words.replace(/[^\w\s]/g, '\\$&')}`;
  const beginning = find(new RegExp(`${start}(?!\\w)`));
  await beginning.first().waitFor({ state: 'attached' });
  return (await beginning.count()) > 1 ? find(new RegExp(`${start}$`)) : beginning;
}
