import { QuoteFlags } from '../common.model';
import { Step } from '../record/step';
import { ManagerForm } from './manager-code.component';
import { OtherPolicies } from './other-policies.component';
import { SharingSettings } from './share.service';

/** Something that is chosen with the price in view. It goes straight into the record. */
export interface Choice<R, O = string> {
  options: readonly O[];
  of(record: R): string;
  choose(record: R, option: string): void;
}

export interface Cover<R> {
  name: string;
  note(record: R): string;
  /** Left out for a cover that every plan has. */
  isOffered?(record: R): boolean;
  isOn(record: R): boolean;
  turn(record: R, on: boolean): void;
  /** Explains it: the name of a PDF in assets/pdf. */
  document?: string;
  /** How much of it, once it is on. */
  amount?: Choice<R> & { label: string };
}

/** What is typed here. It goes into the record when the quote is submitted. */
export interface PremiumEntries {
  others: OtherPolicies;
  manager: ReturnType<ManagerForm['getRawValue']>;
}

export interface PremiumSettings<R extends QuoteFlags, P> {
  /** Puts the record in order as the screen opens. True: the price has to be asked for again. */
  settle(record: R): boolean;
  price: Step<R, P>;
  /** For one, two and three years. */
  prices(record: R): readonly number[];
  /** Of one year's price. */
  perDay(record: R): number;

  plan: Choice<R>;
  sum: Choice<R, number>;
  /** In years */
  term: Choice<R>;
  isTermOffered(record: R, years: string): boolean;
  covers: readonly Cover<R>[];
  /** How many payments a year, where there can be more than one. */
  payments?: Choice<R>;

  /** Partner banks name a relationship manager. */
  needsManager(record: R): boolean;
  entries(record: R): PremiumEntries;
  enter(record: R, entries: PremiumEntries): void;

  sharing: SharingSettings<R, P>;
  /** The screen that follows. */
  next: string;
}
