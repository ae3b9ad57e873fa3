/** A choice that the price depends on, such as the sum insured. */
export interface PricedChoice<R, O = string> {
  /** Returns the options for this record. For example, each plan has its own sums insured. */
  options(record: R): readonly O[];
  selection(record: R): string;
  /**
   * Writes the chosen option into the record. If that changes other choices, too, returns texts that tell the user
   * about it.
   */
  choose(record: R, option: string): readonly string[] | void;
}

export interface Term {
  years: string;
  /** Undefined if the price isn't known. The term can then be chosen only if `isPricedOnRequest` is set. */
  price?: number;
  /** Whether choosing the term requests its price, even if a price is already shown. */
  isPricedOnRequest?: boolean;
  note: string;
}

export interface Cover<R> {
  name: string;
  getHint(record: R): string;
  /** Whether the record's plan offers the cover. By default, every plan does. */
  isOffered?(record: R): boolean;
  isOn(record: R): boolean;
  setOn(record: R, isOn: boolean): void;
  /** What the cover adds to the price. Omitted if the back end returns only the total price. */
  getPrice?(record: R): number;
  /** Returns why the cover can't be switched on or off at the moment, or '' if it can. */
  getLockReason?(record: R): string;
  /** The name of a PDF in assets/pdf that explains the cover. */
  pdfName?: string;
  /** Set if the user can choose an amount for the cover. This choice is shown while the cover is on. */
  amountChoice?: PricedChoice<R> & { label: string };
}
