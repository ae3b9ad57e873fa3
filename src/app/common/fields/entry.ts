export type EntryKind = 'text' | 'digits' | 'amount' | 'letters-digits' | 'mobile' | 'date';

/**
 * Converts a typed or pasted text to its standard form, such as "14/03/1978" for "14.3.1978". A text that can't be
 * converted stays unchanged, so that the field's validator rejects it.
 */
export function normalizeEntry(entryKind: EntryKind, typedText: string): string {
  switch (entryKind) {
    case 'text':
      return typedText.trim();
    case 'letters-digits':
      return typedText.replace(/[^a-z\d]/gi, '');
    case 'amount':
      return normalizeAmount(typedText);
    case 'digits':
      return normalizeAmount(typedText).replace(/\.0*$/, '');
    case 'mobile':
      return typedText.replace(/\D/g, '').replace(/^(0*91)?0*(?=\d{10}$)/, '');
    case 'date':
      return normalizeDate(typedText);
  }
}

/** "₹ 1,00,000.50/-" → "100000.50". Letters stay, because "1 lakh" must not become 1. */
function normalizeAmount(typedText: string): string {
  return typedText.replace(/[^\w.]/g, '');
}

/** "14.3.1978", "14031978" or "1978-03-14" → "14/03/1978" */
function normalizeDate(typedText: string): string {
  const text = typedText.trim().replace(/^(\d\d)\/?(\d\d)\/?(\d{4})$/, '$1/$2/$3');
  const dateParts = text.split(/\D+/);
  if (dateParts.length === 4) dateParts.splice(0, 2, dateParts[0] + dateParts[1]); // "1978-03-14" has become "19/78-03-14" through `DateSlashesDirective`
  const [day, month, year] = dateParts[0].length === 4 ? dateParts.reverse() : dateParts;
  return dateParts.length === 3 && year.length === 4
    ? `${day.padStart(2, '0')}/${month.padStart(2, '0')}/${year}`
    : typedText;
}
