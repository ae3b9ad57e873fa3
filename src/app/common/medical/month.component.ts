/*
 * Shows a text input for a month and a year that is bound to a form control. Typing updates the
 * control with the raw text, and the browser's `change` event then replaces it with the result of
 * `normalizeMonth`. `FieldDirective` sits on the host element and supplies the error text.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatInputModule } from '@angular/material/input';
import { DateSlashesDirective } from '../fields/date-slashes.directive';
import { FieldDirective } from '../fields/field.directive';
import { FORM_FIELD_DEFAULTS } from '../fields/form-field-defaults';
import { normalizeMonth } from './diagnosis';

/** A field for a month and a year. The control's value is a text such as "06/2023". */
@Component({
  selector: 'ui-month',
  imports: [MatFormFieldModule, MatInputModule, ReactiveFormsModule, DateSlashesDirective],
  providers: [FORM_FIELD_DEFAULTS],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <mat-form-field>
      <mat-label>{{ label() }}</mat-label>
      <input
        #field
        matInput
        uiDateSlashes
        inputmode="numeric"
        placeholder="mm/yyyy"
        autocomplete="off"
        [formControl]="control()"
        (change)="control().setValue(normalizeMonth(field.value))"
      />
      @if (hint()) {
        <mat-hint>{{ hint() }}</mat-hint>
      }
      <mat-error>{{ controlState.error() }}</mat-error>
    </mat-form-field>
  `,
  hostDirectives: [{ directive: FieldDirective, inputs: ['control', 'label'] }],
})
export class MonthComponent {
  readonly label = input.required<string>();
  /**
   * The host directive exposes `control` and `label` as well, so a single binding by the parent
   * sets them both here and there.
   */
  readonly control = input.required<FormControl<string>>();
  readonly hint = input('');
  /**
   * Host directives are created before the component, so the directive can already be injected
   * here.
   */
  protected readonly controlState = inject(FieldDirective<string>).controlState;
  /**
   * A template can reach members of its class but not imports, hence this field.
   */
  protected readonly normalizeMonth = normalizeMonth;
}
