import { AbstractControl, FormGroup } from '@angular/forms';

/**
 * The type of a form with a control for each property of `E`. A missing or misspelt control is a compile error, because
 * its entry would be lost.
 */
export type FormFor<E> = AbstractControl & {
  getRawValue(): { [Name in keyof E]-?: NestedEntries<E[Name]> };
};

/** The value of a nested form group. Unlike the form itself, the group may lack controls for optional properties. */
type NestedEntries<V> = V extends readonly unknown[]
  ? unknown
  : V extends object
    ? { [Name in keyof V]: NestedEntries<V[Name]> }
    : unknown;

/**
 * Fields that a single product adds to a shared form. The product's page puts their template between the tags of the
 * shared form's component.
 */
export interface ProductFields<R, E> {
  form: FormGroup & FormFor<NoInfer<E>>;
  /**
   * Returns the entries for these fields from the record. The form shows them when the user comes back, because
   * "Continue" would otherwise overwrite them with empty entries.
   */
  getRecordedEntries(record: R): E;
}

/**
 * Product fields that the rest of the form doesn't depend on. Their entries are written into the record separately,
 * after those of the shared fields.
 */
export interface IndependentProductFields<R, E> extends ProductFields<R, E> {
  applyEntries(record: R, entries: E): void;
}
