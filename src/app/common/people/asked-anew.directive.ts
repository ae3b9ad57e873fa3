import { Directive, input } from '@angular/core';
import { AbstractControl, FormControl } from '@angular/forms';
import { isSomebodyElse } from '../record/who';

/**
 * Once somebody else is typed over the one whom a form knows, what else only that one could tell is empty. It is there
 * again when the first one is.
 */
@Directive({
  selector: 'ui-identity[askedAnew]',
  host: { '(focusin)': 'remember()', '(focusout)': 'settle()' },
})
export class AskedAnewDirective {
  readonly form = input.required<{
    controls: Record<'firstName' | 'dateOfBirth', FormControl<string>>;
  }>();
  /** The fields with that, where a form has them. */
  readonly askedAnew = input.required<readonly (AbstractControl<string> | null | undefined)[]>();
  private known?: ReturnType<AskedAnewDirective['read']>;
  private isOther = false;

  protected remember(): void {
    this.known ??= this.read();
  }

  /** Whoever leaves a field has typed it to its end. */
  protected settle(): void {
    const { known } = this;
    if (!known || isSomebodyElse(known, this.read()) === this.isOther) return;
    this.isOther = !this.isOther;
    this.askedAnew().forEach((control, at) => {
      const [from, to] = this.isOther ? [known.values[at], ''] : ['', known.values[at]];
      if (control?.enabled && control.value === from) control.setValue(to);
    });
  }

  private read() {
    const { dateOfBirth, firstName } = this.form().controls;
    const values = this.askedAnew().map((control) => control?.value ?? '');
    return { firstName: firstName.value, dateOfBirth: dateOfBirth.value, values };
  }
}
