/** A choice that changes the price. It is written into the record at once. */
export interface PricedChoice<R, O = string> {
  /** The options may depend on the record: each plan has its own sums insured. */
  options(record: R): readonly O[];
  selection(record: R): string;
  /** Writes the chosen option into the record. Returns texts for the user if something else had to change, too. */
  choose(record: R, option: string): readonly string[] | void;
}

export interface Term {
  years: string;
  /** A term without a price can't be chosen, unless `isPricedOnRequest` is set. */
  price?: number;
  /** Requests the price when the term is chosen, even if one is shown already. */
  isPricedOnRequest?: boolean;
  note: string;
}

export interface Cover<R> {
  name: string;
  note(record: R): string;
  /** By default, the cover is offered with every plan. */
  isOffered?(record: R): boolean;
  isOn(record: R): boolean;
  setOn(record: R, isOn: boolean): void;
  /** What the cover adds to the price, if the back end returns that before the cover is on. */
  price?(record: R): number;
  /** Why the cover can't be switched on or off at the moment. */
  lockReason?(record: R): string;
  /** The name of a PDF in assets/pdf that explains the cover. */
  document?: string;
  /** The choice of an amount, shown while the cover is on. */
  amount?: PricedChoice<R> & { label: string };
}
