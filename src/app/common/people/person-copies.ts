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
  firstCopy: PersonCopy<F>,
  secondCopy: PersonCopy<F>,
): void {
  for (const field of fields) {
    if (isFieldChanged(firstCopy, field)) secondCopy.now[field] = firstCopy.now[field];
    else if (isFieldChanged(secondCopy, field)) firstCopy.now[field] = secondCopy.now[field];
    else {
      firstCopy.now[field] ||= secondCopy.now[field] ?? '';
      secondCopy.now[field] ||= firstCopy.now[field];
    }
  }
}

function isFieldChanged<F extends string>({ before, now }: PersonCopy<F>, field: F): boolean {
  return before ? (now[field] ?? '') !== (before[field] ?? '') : !!now[field];
}
