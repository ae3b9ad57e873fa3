/** What one place tells of a person. */
export type PersonDetails = Partial<
  Record<'firstName' | 'lastName' | 'dateOfBirth' | 'gender' | 'occupation', string>
>;

/** `relation`: to whom the nominee is one. */
export type Nominee = PersonDetails & { relation?: string };

/**
 * What changes of a nominee with whoever was picked, or buys now. `nominatorIndex`: whose nominee it is, by their place among the people of
 * the product. Without it, whoever buys has named them.
 */
export type UpdateNominee = (nominee: Nominee, nominatorIndex?: number) => Nominee;

/** Who receives the money. */
export interface ProductNominees<R> {
  /** Each of the insured has one, and not the proposer alone. They are asked for with the insured, if a screen asks for these alone. */
  hasOnePerInsured?: true;
  /** Lets each of them `update`. */
  updateEach(record: R, update: UpdateNominee): void;
}
