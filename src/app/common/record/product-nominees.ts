/** What one place tells of a person. */
export type Told = Partial<
  Record<'firstName' | 'lastName' | 'dateOfBirth' | 'gender' | 'occupation', string>
>;

/** What changes of a nominee with whoever was picked. */
export type Follow = (nominee: Told) => Told;

/** Who receives the money, where people can be picked who are told of elsewhere, too. */
export interface ProductNominees<R> {
  /** From whom they are picked: each stays in place until others join or leave. Whoever has just joined has no name. */
  among(record: R): readonly Told[];
  /** Lets each of them `follow`. */
  lead(record: R, follow: Follow): void;
}
