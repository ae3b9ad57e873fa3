import { QuoteNotes } from '../session/page-models';
import { hasDraft } from './drafts';
import { formsOf, skippedIn, summaryOf } from './place';
import { Product } from './product';

/**
 * Where a sale goes on that was complete once: past the screens between a change and the summary, but not past
 * one where something was typed and not accepted, nor past the one that asks for what is `missing` now.
 */
export function nextAddress<R>(
  product: Product<R>,
  record: R,
  notes: QuoteNotes,
  address: string,
  missing: string,
): string {
  const forms = formsOf(product);
  if (!notes.isComplete || !forms.includes(address)) return address;
  const asks = missing && `${product.root}/${missing}`;
  const skipped = skippedIn(product, record);
  const isDue = (form: string) =>
    form === asks || (!skipped.includes(form) && hasDraft(notes, form));
  return forms.slice(forms.indexOf(address)).find(isDue) ?? (asks || summaryOf(product));
}
