/** What one place tells of a person. */
export type Told = Partial<
  Record<'firstName' | 'lastName' | 'dateOfBirth' | 'gender' | 'occupation', string>
>;

/** `isProposer`: can't be picked, as only the proposer has a nominee. */
export type Known = Told & { isProposer?: boolean };

/** What changes of a nominee with whoever was picked. */
export type Follow = (nominee: Told) => Told;

/** Who receives the money, where people can be picked who are told of elsewhere, too. */
export interface ProductNominees<R> {
  /** From whom they are picked, beside whoever `isProposer`. Whoever has just joined has no name. */
  among(record: R): readonly Known[];
  /** Lets each of them `follow`. */
  lead(record: R, follow: Follow): void;
}
