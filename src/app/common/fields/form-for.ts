import { AbstractControl, FormGroup } from '@angular/forms';

/**
 * A form with a control for each entry of `E`. If a control is missing or has another name, the form doesn't compile,
 * because that entry would be lost.
 */
export type FormFor<E> = AbstractControl & {
  getRawValue(): { [Name in keyof E]-?: NestedEntries<E[Name]> };
};

/** The same for nested groups, except that controls for optional entries may be missing. */
type NestedEntries<V> = V extends readonly unknown[]
  ? unknown
  : V extends object
    ? { [Name in keyof V]: NestedEntries<V[Name]> }
    : unknown;

/** Fields that only one product adds to a shared form. Their template goes inside the form's tags. */
export interface ProductFields<R, E> {
  form: FormGroup & FormFor<NoInfer<E>>;
  /**
   * Returns the entries in the record, to fill in the fields when the user comes back. "Continue" would save them empty
   * otherwise.
   */
  recordedEntries(record: R): E;
}

/** Product fields on which nothing else in the form depends. They are applied after the product's other entries. */
export interface IndependentProductFields<R, E> extends ProductFields<R, E> {
  applyEntries(record: R, entries: E): void;
}
