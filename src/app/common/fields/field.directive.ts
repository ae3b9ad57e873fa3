import { Directive, ElementRef, inject, input } from '@angular/core';
import { AbstractControl } from '@angular/forms';
import { createControlState } from './control-state';

/**
 * Marks a form field with an invalid entry, so that the page can list the field by its label. The field isn't marked
 * while the user types, or if the user has only tabbed through it. All form fields have this directive.
 */
@Directive({
  host: {
    '[class.wrong]': '!!controlState.error()',
    '[class.invalid]': 'controlState.invalid()',
    '[attr.data-label]': 'label()',
    '(input)': 'control()?.markAsUntouched()',
    '(focusout)': 'markUntouchedIfOnlyTabbed()',
  },
})
export class FieldDirective<T> {
  readonly control = input<AbstractControl<T>>();
  readonly label = input('');
  readonly controlState = createControlState(this.control, this.label);
  /**
   * Whether the control was already touched when the field lost the focus, for example by an attempt to submit the
   * form.
   */
  private wasTouchedBeforeBlur = false;

  constructor() {
    const field = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const capture = true; // runs before the field's own listener, which touches the control
    field.addEventListener(
      'blur',
      () => (this.wasTouchedBeforeBlur = !!this.control()?.touched),
      capture,
    );
  }

  protected markUntouchedIfOnlyTabbed(): void {
    if (!this.wasTouchedBeforeBlur && this.control()?.pristine) this.control()!.markAsUntouched();
  }
}
