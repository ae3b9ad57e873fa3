import { Directive, input } from '@angular/core';
import { AbstractControl } from '@angular/forms';
import { controlState } from './control-state';

/** Belongs to every field of a form: marks a wrong entry, so that the page lists it by its label. */
@Directive({ host: { '[class.wrong]': '!!state.error()', '[attr.data-label]': 'label()' } })
export class FieldDirective<T> {
  readonly control = input<AbstractControl<T>>();
  readonly label = input('');
  readonly state = controlState(this.control, this.label);
}
