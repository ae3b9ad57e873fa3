/*
 * Wraps a Material select for a short list of options and binds it to a form control. Options may
 * be plain texts or objects; `normalizedOptions` turns both into objects, so the template handles
 * one shape. The error text comes from the host directive, which receives the same `control` and
 * `label` as the component.
 */
import { CDK_CONNECTED_OVERLAY_DEFAULT_CONFIG } from '@angular/cdk/overlay';
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatSelectModule } from '@angular/material/select';
import { FieldDirective } from './field.directive';
import { FORM_FIELD_DEFAULTS } from './form-field-defaults';
import { QUOTE_BAR_MARGIN } from './quote-bar-margin';

export interface Option {
  /**
   * Goes into the form control and serves as the tracking key, so it has to be unique within a
   * list. Users see the label instead.
   */
  value: string;
  label: string;
}

/**
 * One margin object serves every instance. Its `top` is a getter, so the bar is measured when the
 * margin is read, not when this constant is created.
 */
const LIST_POSITION_PROVIDER = {
  provide: CDK_CONNECTED_OVERLAY_DEFAULT_CONFIG,
  useValue: { viewportMargin: QUOTE_BAR_MARGIN },
};

/** A drop-down list. For more than 15 options, use ui-search-select. */
@Component({
  selector: 'ui-select',
  imports: [MatFormFieldModule, MatSelectModule, ReactiveFormsModule],
  providers: [FORM_FIELD_DEFAULTS, LIST_POSITION_PROVIDER],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <mat-form-field>
      <mat-label>{{ label() }}</mat-label>
      <mat-select [formControl]="control()">
        @for (option of normalizedOptions(); track option.value) {
          <mat-option [value]="option.value">{{ option.label }}</mat-option>
        }
      </mat-select>
      <mat-error>{{ controlState.error() }}</mat-error>
    </mat-form-field>
  `,
  hostDirectives: [{ directive: FieldDirective, inputs: ['control', 'label'] }],
})
export class SelectComponent {
  readonly label = input.required<string>();
  readonly control = input.required<FormControl<string>>();
  /** Plain texts, or objects for options whose label differs from their value. */
  readonly options = input.required<readonly (string | Option)[]>();
  /**
   * Angular creates host directives before their component, so the directive can already be
   * injected here.
   */
  protected readonly controlState = inject(FieldDirective<string>).controlState;
  /**
   * "Pune" becomes an object with "Pune" as both value and label, while objects pass through
   * unchanged.
   */
  protected readonly normalizedOptions = computed(() =>
    this.options().map((option) =>
      typeof option === 'string' ? { value: option, label: option } : option,
    ),
  );
}
