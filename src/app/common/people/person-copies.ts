type Fields<F extends string> = Partial<Record<F, string>>;

/** A person as a record tells of them at one place, `now` and `before` the last change. */
export interface PersonCopy<F extends string> {
  now: Fields<F>;
  /** Undefined for somebody who has just joined. */
  before?: Fields<F>;
}

/**
 * Somebody of whom a record tells at two places, such as a proposer who is insured too ("Self"), is one person.
 * Each field counts as it was changed last. What nobody has changed stays as it is, also in an old quote where it
 * differs; only what is empty is filled in. Whoever has just joined empties nothing.
 */
export function syncPersonCopies<F extends string>(
  fields: readonly F[],
  one: PersonCopy<F>,
  other: PersonCopy<F>,
): void {
  for (const field of fields) {
    if (isChanged(one, field)) other.now[field] = one.now[field];
    else if (isChanged(other, field)) one.now[field] = other.now[field];
    else {
      one.now[field] ||= other.now[field] ?? '';
      other.now[field] ||= one.now[field];
    }
  }
}

function isChanged<F extends string>({ before, now }: PersonCopy<F>, field: F): boolean {
  return before ? (now[field] ?? '') !== (before[field] ?? '') : !!now[field];
}
