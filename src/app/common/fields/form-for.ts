import { AbstractControl, FormGroup } from '@angular/forms';

/**
 * A form that has a control for each of its entries: where one is called otherwise, what was typed there would be lost, and
 * the record would get nothing in its place.
 */
export type FormFor<E> = AbstractControl & {
  getRawValue(): { [Name in keyof E]-?: NestedEntries<E[Name]> };
};

/** Also in its groups. Some only have what one of several products asks. */
type NestedEntries<V> = V extends readonly unknown[]
  ? unknown
  : V extends object
    ? { [Name in keyof V]: NestedEntries<V[Name]> }
    : unknown;

/** What only one product asks in a form that it shares with others: these fields stand between the form's tags. */
export interface ProductFields<R, E> {
  form: FormGroup & FormFor<NoInfer<E>>;
  /** What is known of them: whoever comes back would find empty fields, and "Continue" would save them so. */
  recordedEntries(record: R): E;
}

/** The same, where nothing else in the form depends on them: they are entered after the product's others. */
export interface IndependentProductFields<R, E> extends ProductFields<R, E> {
  applyEntries(record: R, entries: E): void;
}
