import { Directive, ElementRef, inject, input } from '@angular/core';
import { AbstractControl } from '@angular/forms';
import { controlState } from './control-state';

/**
 * Belongs to every field of a form: marks a wrong entry, so that the page lists it by its label. Nothing is
 * wrong yet while somebody types, nor in a field that was only passed.
 */
@Directive({
  host: {
    '[class.wrong]': '!!state.error()',
    '[class.invalid]': 'state.invalid()',
    '[attr.data-label]': 'label()',
    '(input)': 'control()?.markAsUntouched()',
    '(focusout)': 'untouchIfPassed()',
  },
})
export class FieldDirective<T> {
  readonly control = input<AbstractControl<T>>();
  readonly label = input('');
  readonly state = controlState(this.control, this.label);
  /** Also by a form that was refused while the field had the focus. */
  private wasTouched = false;

  constructor() {
    const field = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const capture = true; // the field itself hears of it afterwards, and touches its control
    field.addEventListener('blur', () => (this.wasTouched = !!this.control()?.touched), capture);
  }

  protected untouchIfPassed(): void {
    if (!this.wasTouched && this.control()?.pristine) this.control()!.markAsUntouched();
  }
}
