type Fields<F extends string> = Partial<Record<F, string>>;

/** One of two copies of the same person in a record, with the fields before and after the last change. */
export interface PersonCopy<F extends string> {
  now: Fields<F>;
  /** Undefined if the person is new. */
  before?: Fields<F>;
}

/**
 * Syncs two copies of the same person in a record, such as a proposer who is also insured. A field that was changed in
 * one copy is copied to the other, and empty fields are filled in. If an old quote has two different values and neither
 * has changed, both stay.
 */
export function syncPersonCopies<F extends string>(
  fields: readonly F[],
  first: PersonCopy<F>,
  second: PersonCopy<F>,
): void {
  for (const field of fields) {
    if (isFieldChanged(first, field)) second.now[field] = first.now[field];
    else if (isFieldChanged(second, field)) first.now[field] = second.now[field];
    else {
      first.now[field] ||= second.now[field] ?? '';
      second.now[field] ||= first.now[field];
    }
  }
}

function isFieldChanged<F extends string>({ before, now }: PersonCopy<F>, field: F): boolean {
  return before ? (now[field] ?? '') !== (before[field] ?? '') : !!now[field];
}
