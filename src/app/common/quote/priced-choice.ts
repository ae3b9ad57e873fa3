/** Something that is chosen with the price in view. It goes straight into the record. */
export interface PricedChoice<R, O = string> {
  /** What is on offer can follow from the record, as the sums of a plan do. */
  options(record: R): readonly O[];
  selection(record: R): string;
  /** Any text returned is shown: what could not stay with this choice. */
  choose(record: R, option: string): readonly string[] | void;
}

export interface Term {
  years: string;
  /** Without a price it can't be chosen. */
  price?: number;
  /** It can, and is priced then, also where a price is shown already. */
  isPricedOnRequest?: boolean;
  note: string;
}

export interface Cover<R> {
  name: string;
  note(record: R): string;
  /** Left out for a cover that every plan has. */
  isOffered?(record: R): boolean;
  isOn(record: R): boolean;
  setOn(record: R, isOn: boolean): void;
  /** What it adds, where the back end tells that by itself and before the cover is on. */
  price?(record: R): number;
  /** Why it can't be turned, as long as it can't. */
  lockReason?(record: R): string;
  /** Explains it: the name of a PDF in assets/pdf. */
  document?: string;
  /** How much of it, once it is on. */
  amount?: PricedChoice<R> & { label: string };
}
