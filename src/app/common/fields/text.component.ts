/*
 * Renders a single-line Material text field around a form control that the parent owns. The host
 * directive receives the same control and label as the component, and its state supplies the error
 * text below the input. The kind of entry is derived from `type` and `format`; it configures the
 * entry directive and picks the on-screen keyboard.
 */
import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
} from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatInputModule } from '@angular/material/input';
import { EntryKind } from './entry';
import { EntryDirective } from './entry.directive';
import { FieldDirective } from './field.directive';
import { FORM_FIELD_DEFAULTS } from './form-field-defaults';

@Component({
  selector: 'ui-text',
  imports: [MatFormFieldModule, MatInputModule, EntryDirective, ReactiveFormsModule],
  providers: [FORM_FIELD_DEFAULTS],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <mat-form-field>
      <mat-label>{{ label() }}</mat-label>
      <input
        matInput
        [formControl]="control()"
        [type]="type()"
        [uiEntry]="entryKind()"
        [maxLength]="maxLength()"
        [isUppercase]="isUppercase()"
        [class.capitals]="isUppercase()"
        [readonly]="isReadOnly()"
        [attr.tabindex]="isReadOnly() ? -1 : null"
        [attr.inputmode]="
          entryKind() === 'digits' ? 'numeric' : entryKind() === 'amount' ? 'decimal' : null
        "
        [attr.autocomplete]="autocomplete()"
        [attr.autocapitalize]="isUppercase() ? 'characters' : null"
      />
      <ng-content matSuffix select="[suffix]" />
      @if (hint()) {
        <mat-hint>{{ hint() }}</mat-hint>
      }
      <mat-error>{{ controlState.error() }}</mat-error>
    </mat-form-field>
  `,
  hostDirectives: [{ directive: FieldDirective, inputs: ['control', 'label'] }],
  styles: `
    input.capitals {
      text-transform: uppercase;
    }
  `,
})
export class TextComponent {
  /**
   * `label` and `control` are also listed as inputs of the host directive, so one binding in the
   * parent's template sets both. Keep the names the same in both places.
   */
  readonly label = input.required<string>();
  readonly control = input.required<FormControl<string>>();
  readonly hint = input('');
  readonly type = input<'text' | 'tel' | 'email'>('text');
  readonly format = input<'digits' | 'amount' | 'letters-digits' | ''>('');
  /** 0 means no limit. */
  readonly maxLength = input(0);
  readonly autocomplete = input('off');
  /** Whether the entry is shown and sent in capitals. Set this for numbers with letters, such as a PAN. */
  readonly isUppercase = input(false, { transform: booleanAttribute });
  /** The Tab key skips a read-only field. */
  readonly isReadOnly = input(false, { transform: booleanAttribute });
  /**
   * The instance comes from `hostDirectives` above, so the directive has to stay listed there.
   */
  protected readonly controlState = inject(FieldDirective<string>).controlState;
  /**
   * `tel` wins over `format`: with type 'tel' and format 'digits' the kind is 'mobile', so no
   * `inputmode` is set. An empty format falls through to 'text'.
   */
  protected readonly entryKind = computed((): EntryKind =>
    this.type() === 'tel' ? 'mobile' : this.format() || 'text',
  );
}
