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
  first: PersonCopy<F>,
  second: PersonCopy<F>,
): void {
  for (const field of fields) {
    if (isChanged(first, field)) second.now[field] = first.now[field];
    else if (isChanged(second, field)) first.now[field] = second.now[field];
    else {
      first.now[field] ||= second.now[field] ?? '';
      second.now[field] ||= first.now[field];
    }
  }
}

function isChanged<F extends string>({ before, now }: PersonCopy<F>, field: F): boolean {
  return before ? (now[field] ?? '') !== (before[field] ?? '') : !!now[field];
}
