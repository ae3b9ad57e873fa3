/*
 * Keeps one date in two inputs: a visible one bound to the control as text, and a hidden one that
 * hands the calendar a `Date`. Typed text reaches the control through `EntryDirective`, and
 * `enteredDate` derives the calendar's selection from it. A picked day goes the other way through
 * `enterPickedDate`, which writes text into the same control. `FieldDirective` sits on the host
 * and supplies the error and the disabled state.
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
import { provideDateFnsAdapter } from '@angular/material-date-fns-adapter';
import { MAT_DATE_LOCALE } from '@angular/material/core';
import { MatDatepickerModule } from '@angular/material/datepicker';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatInputModule } from '@angular/material/input';
import { enIN } from 'date-fns/locale/en-IN';
import { IconComponent } from '../look/icon.component';
import { DateSlashesDirective } from './date-slashes.directive';
import { formatDate, isValidDate, parseDate } from './dates';
import { EntryDirective } from './entry.directive';
import { FieldDirective } from './field.directive';
import { FORM_FIELD_DEFAULTS } from './form-field-defaults';

/**
 * The date-fns adapter expects a locale object such as `enIN` here, not a language code. The
 * patterns are case-sensitive: "MM" is the month, whereas "mm" would be minutes.
 */
const CALENDAR_PROVIDERS = [
  provideDateFnsAdapter({
    parse: { dateInput: ['dd/MM/yyyy', 'd/M/yyyy'] },
    display: {
      dateInput: 'dd/MM/yyyy',
      monthYearLabel: 'LLL yyyy',
      dateA11yLabel: 'PP',
      monthYearA11yLabel: 'LLLL yyyy',
    },
  }),
  { provide: MAT_DATE_LOCALE, useValue: enIN },
];

/** A date that the user types or picks in a calendar. The value of the control is a text: "14/03/1978". */
@Component({
  selector: 'ui-date',
  imports: [
    EntryDirective,
    IconComponent,
    MatDatepickerModule,
    MatFormFieldModule,
    MatInputModule,
    ReactiveFormsModule,
    DateSlashesDirective,
  ],
  providers: [FORM_FIELD_DEFAULTS, CALENDAR_PROVIDERS],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <mat-form-field>
      <mat-label>{{ label() }}</mat-label>
      <input
        matInput
        uiEntry="date"
        uiDateSlashes
        inputmode="numeric"
        placeholder="dd/mm/yyyy"
        autocomplete="off"
        [formControl]="control()"
      />
      <input
        hidden
        [matDatepicker]="picker"
        [min]="min()"
        [max]="max()"
        [value]="enteredDate()"
        (dateChange)="enterPickedDate($event.value)"
      />
      <mat-datepicker-toggle
        matIconSuffix
        [aria-label]="'Open calendar: ' + label()"
        [disabled]="controlState.disabled()"
        [for]="picker"
      >
        <ui-icon matDatepickerToggleIcon name="calendar-blank" />
      </mat-datepicker-toggle>
      <mat-datepicker #picker touchUi [startView]="isBirthDate() ? 'multi-year' : 'month'" />
      @if (hint() || dateLimitsHint(); as hint) {
        <mat-hint>{{ hint }}</mat-hint>
      }
      <mat-error>{{ controlState.error() }}</mat-error>
    </mat-form-field>
  `,
  hostDirectives: [{ directive: FieldDirective, inputs: ['control', 'label'] }],
})
export class DateComponent {
  readonly label = input.required<string>();
  /**
   * One binding by the parent feeds both this input and the input of the same name in
   * `FieldDirective`, so both work on the same control.
   */
  readonly control = input.required<FormControl<string>>();
  readonly hint = input('');
  /**
   * `min` and `max` limit what the calendar offers. The hidden input has no form control, so a
   * typed date outside the range is refused only if the control has its own validator for that.
   */
  readonly min = input<Date | null>(null);
  readonly max = input<Date | null>(null);
  /** Whether this is a date of birth. The calendar then starts with a list of years. */
  readonly isBirthDate = input(false, { transform: booleanAttribute });
  /**
   * Host directives are created before their component, so the directive can already be injected
   * here.
   */
  protected readonly controlState = inject(FieldDirective<string>).controlState;
  /** A hint with the first and last allowed date. Empty for dates of birth, whose hint names the allowed ages. */
  protected readonly dateLimitsHint = computed(() => {
    // Both limits are needed: with only `max` set, the hint stays empty. The template prefers the
    // text of `hint` if there is one.
    const [min, max] = [this.min(), this.max()];
    return min && max && !this.isBirthDate()
      ? `Between ${formatDate(min)} and ${formatDate(max)}`
      : '';
  });
  /**
   * Null while the text is empty, incomplete or no real date, such as "14/03/19" or "31/02/2027".
   * The calendar then has no selection.
   */
  protected readonly enteredDate = computed(() => {
    // Read through `controlState`, which follows the control's events. `control().value` is no
    // signal, so the date would go stale after typing.
    const text = this.controlState.value();
    return isValidDate(text) ? parseDate(text) : null;
  });

  protected enterPickedDate(date: Date | null): void {
    // Without a date, the text in the control stays as it is. Otherwise `setValue` also updates
    // the visible input and, through the control's event, `enteredDate`.
    if (date) this.control().setValue(formatDate(date));
  }
}
