export type PersonDetails = Partial<
  Record<'firstName' | 'lastName' | 'dateOfBirth' | 'gender' | 'occupation', string>
>;

/** A nominee's details. `relation` is the nominee's relation to the person who has named the nominee. */
export type Nominee = PersonDetails & { relation?: string };

/**
 * Returns only the nominee's fields that have to change. `nominatorIndex` is the index in `Product.people` of the
 * person who has named the nominee. By default, that is the proposer.
 */
export type UpdateNominee = (nominee: Nominee, nominatorIndex?: number) => Nominee;

export interface ProductNominees<R> {
  /** Whether each insured person names a nominee. If there is an `insuredScreen`, it asks for the nominees. */
  hasOnePerInsured?: true;
  /** Calls `update` for each nominee, and writes the changes into the record. */
  updateEach(record: R, update: UpdateNominee): void;
}
