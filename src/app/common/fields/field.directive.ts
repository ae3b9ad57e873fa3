import { Directive, ElementRef, inject, input } from '@angular/core';
import { AbstractControl } from '@angular/forms';
import { controlState } from './control-state';

/**
 * Belongs to every field of a form: marks a wrong entry, so that the page lists it by its label. Nothing is
 * wrong yet while somebody types, nor in a field that was only passed.
 */
@Directive({
  host: {
    '[class.wrong]': '!!fieldState.error()',
    '[class.invalid]': 'fieldState.invalid()',
    '[attr.data-label]': 'label()',
    '(input)': 'control()?.markAsUntouched()',
    '(focusout)': 'untouchIfPristine()',
  },
})
export class FieldDirective<T> {
  readonly control = input<AbstractControl<T>>();
  readonly label = input('');
  readonly fieldState = controlState(this.control, this.label);
  /** Also by a form that was refused while the field had the focus. */
  private wasTouchedOnBlur = false;

  constructor() {
    const field = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const capture = true; // the field itself hears of it afterwards, and touches its control
    field.addEventListener(
      'blur',
      () => (this.wasTouchedOnBlur = !!this.control()?.touched),
      capture,
    );
  }

  protected untouchIfPristine(): void {
    if (!this.wasTouchedOnBlur && this.control()?.pristine) this.control()!.markAsUntouched();
  }
}
