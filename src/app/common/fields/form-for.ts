import { AbstractControl, FormGroup } from '@angular/forms';

/**
 * A form with a control for each entry of `E`. If a control is missing or has another name, the form doesn't compile,
 * because that entry would be lost.
 */
export type FormFor<E> = AbstractControl & {
  getRawValue(): { [Name in keyof E]-?: NestedEntries<E[Name]> };
};

/** The controls of a nested group. Unlike in `FormFor`, controls for optional entries may be missing. */
type NestedEntries<V> = V extends readonly unknown[]
  ? unknown
  : V extends object
    ? { [Name in keyof V]: NestedEntries<V[Name]> }
    : unknown;

/** Fields that only one product adds to a shared form. Their template goes inside the form's tags. */
export interface ProductFields<R, E> {
  form: FormGroup & FormFor<NoInfer<E>>;
  /**
   * Returns the entries that the record has for these fields. They are filled in when the user comes back to the form,
   * because "Continue" would save empty fields otherwise.
   */
  recordedEntries(record: R): E;
}

/**
 * Product fields that don't affect the rest of the form. Their entries are written into the record after all others.
 */
export interface IndependentProductFields<R, E> extends ProductFields<R, E> {
  applyEntries(record: R, entries: E): void;
}
