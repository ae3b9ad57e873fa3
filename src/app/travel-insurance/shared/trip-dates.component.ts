/*
 * Builds the form for a trip's first and last day and shows it. The `endRule` decides whether the
 * last day is typed or calculated, and it reaches the code twice: as a function for the validators
 * and as an input for the component. Signals derived from the raw form values supply the date
 * range or the calculated text, while an effect keeps the state of the last-day field in step with
 * the rule.
 */
import { ChangeDetectionStrategy, Component, computed, effect, input } from '@angular/core';
import { AbstractControl, FormGroup, Validators } from '@angular/forms';
import { createFormSignal } from '../../common/fields/control-state';
import { DateComponent } from '../../common/fields/date.component';
import { isValidDate, parseDate } from '../../common/fields/dates';
import { setEnabled } from '../../common/fields/set-enabled';
import { textControl } from '../../common/fields/text-control';
import { dateValidator } from '../../common/fields/validators';
import {
  getEndDateErrorText,
  getLastTripDay,
  getStartDateErrorText,
  StartLimits,
  TripEndRule,
} from './trip-dates';

type TripDatesForm = ReturnType<typeof createTripDatesForm>;

/**
 * Creates the fields for the dates. `endRule` is a function, because the rule can depend on another entry, such as the
 * plan.
 */
export function createTripDatesForm(startLimits: StartLimits, endRule: () => TripEndRule) {
  const toErrors = (problem: string) => (problem ? { dates: problem } : null);
  const start = textControl(
    Validators.required,
    dateValidator,
    ({ value }: AbstractControl<string>) => toErrors(getStartDateErrorText(value, startLimits)),
  );
  // Reads the first day and the rule at the moment of validation, so a change of either shows only
  // once this field is validated again.
  const end = textControl(
    Validators.required,
    dateValidator,
    ({ value }: AbstractControl<string>) =>
      toErrors(getEndDateErrorText({ start: start.value, end: value }, endRule())),
  );
  // Angular doesn't validate a sibling control when a value changes. Without this, the last day
  // would keep a verdict based on the old first day.
  start.valueChanges.subscribe(() => end.updateValueAndValidity());
  return new FormGroup({ start, end });
}

/**
 * Fields for the first and the last day of a trip. If the last day follows from the first, it is only shown as text.
 */
@Component({
  selector: 'app-trip-dates',
  imports: [DateComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-date
      label="First day"
      [min]="startDateLimits().first"
      [max]="startDateLimits().last"
      [control]="form().controls.start"
    />
    @if (endDateLimits(); as limits) {
      <ui-date
        label="Last day"
        [min]="limits.first"
        [max]="limits.last"
        [control]="form().controls.end"
      />
    } @else if (lastTripDay()) {
      <p class="end">
        <small class="soft">Covered until</small>
        <strong class="num">{{ lastTripDay() }}</strong>
      </p>
    }
  `,
  host: { class: 'fields' },
  styles: `
    .end {
      display: grid;
      align-content: center;
      min-block-size: 3.75rem; /* as high as the field */
      padding-inline: 16px;
    }
  `,
})
export class TripDatesComponent {
  readonly form = input.required<TripDatesForm>();
  /** Must be the limits that were passed to `createTripDatesForm`. */
  readonly startDateLimits = input.required<StartLimits>();
  readonly endRule = input.required<TripEndRule>();

  /**
   * `getRawValue` also includes `end` while it is disabled; the form's `value` would leave it out.
   */
  private readonly dateEntries = createFormSignal(this.form, (form) => form.getRawValue());
  protected readonly lastTripDay = computed(() =>
    getLastTripDay(this.dateEntries(), this.endRule()),
  );
  /**
   * Undefined hides the field. Until the first day is valid, the range is based on the earliest
   * allowed start. With a limit of one month, a start on 10/06 allows an end up to 10/07.
   */
  protected readonly endDateLimits = computed(() => {
    const endRule = this.endRule();
    if ('fixedEnd' in endRule) return undefined;
    const { start } = this.dateEntries();
    const firstDay = isValidDate(start) ? parseDate(start) : this.startDateLimits().first;
    return { first: endRule.earliestEnd(firstDay), last: endRule.latestEnd?.(firstDay) ?? null };
  });

  constructor() {
    // Required inputs can't be read yet in the constructor itself, but the effect runs once they
    // are set. A disabled control doesn't count towards the form's validity, so an empty last day
    // can't block a trip whose end is calculated.
    effect(() => {
      const { end } = this.form().controls;
      setEnabled(end, !('fixedEnd' in this.endRule()));
      end.updateValueAndValidity();
    });
  }
}
