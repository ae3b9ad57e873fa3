/** What one place tells of a person. */
export type Told = Partial<
  Record<'firstName' | 'lastName' | 'dateOfBirth' | 'gender' | 'occupation', string>
>;

/** `isProposer`: whose nominee it is, who can't be picked. */
export type Known = Told & { isProposer?: boolean };

/** `relation`: to whom the nominee is one. */
export type Nominee = Told & { relation?: string };

/** What changes of a nominee with whoever was picked, or buys now. */
export type Follow = (nominee: Nominee) => Nominee;

/** Who receives the money, where people can be picked who are told of elsewhere, too. */
export interface ProductNominees<R> {
  /** From whom they are picked, beside whoever `isProposer`. Whoever has just joined has no name. */
  among(record: R): readonly Known[];
  /** Each of these people has one, and not the proposer alone. */
  isForEach?: true;
  /** Lets each of them `follow`, in the order of the people. */
  lead(record: R, follow: Follow): void;
}
