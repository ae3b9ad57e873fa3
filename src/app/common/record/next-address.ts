import { Product } from '../product/product';
import { formAddresses, skippedAddresses, summaryAddress } from '../product/screen-addresses';
import { QuoteNotes } from '../session/page-models';
import { hasDraft } from './drafts';
import { isSamePrice } from './last-step';

/**
 * Where a sale goes on that was complete once: past the screens between a change and the summary, but not past
 * one where something was typed and not accepted, or that is outdated, nor past the one that asks for what is `missing` now.
 * Nor past the prices, when they are other ones than in the record `before`.
 */
export function nextAddress<R>(
  product: Product<R>,
  record: R,
  notes: QuoteNotes,
  address: string,
  missing: string,
  before?: R,
): string {
  const forms = formAddresses(product);
  if (!notes.isComplete || !forms.includes(address)) return address;
  if (address === `${product.root}/${product.priceScreen}` && hasNewPrice(product, record, before))
    return address;
  const asks = missing && `${product.root}/${missing}`;
  const skipped = skippedAddresses(product, record);
  const outdated = outdatedForm(product, record, notes);
  const isDue = (form: string) =>
    form === asks || form === outdated || (!skipped.includes(form) && hasDraft(notes, form));
  return forms.slice(forms.indexOf(address)).find(isDue) ?? (asks || summaryAddress(product));
}

/** The address of the form that has to open once more before the summary; '' for none. */
export function outdatedForm<R>(
  product: Product<R>,
  record: R,
  { outdated = '' }: QuoteNotes,
): string {
  return skippedAddresses(product, record).includes(outdated) ? '' : outdated;
}

function hasNewPrice<R>({ premium }: Product<R>, record: R, before?: R): boolean {
  const last = before ? premium(before) : 0;
  const now = premium(record);
  return !!last && !!now && !isSamePrice(last, now);
}
