import { ChangeDetectionStrategy, Component, computed, effect, input } from '@angular/core';
import { AbstractControl, FormGroup, Validators } from '@angular/forms';
import { follow } from '../../common/fields/control-state';
import { DateComponent } from '../../common/fields/date.component';
import { isDate, toDate } from '../../common/fields/dates';
import { enable } from '../../common/fields/enable';
import { textControl } from '../../common/fields/text-control';
import { realDate } from '../../common/fields/validators';
import { endOf, endProblem, StartDates, startProblem, TripEnd } from './trip-dates';

type TripForm = ReturnType<typeof tripForm>;

/** `ends`: the limits can follow from another answer. */
export function tripForm(starts: StartDates, ends: () => TripEnd) {
  const told = (problem: string) => (problem ? { dates: problem } : null);
  const start = textControl(Validators.required, realDate, ({ value }: AbstractControl<string>) =>
    told(startProblem(value, starts)),
  );
  const end = textControl(Validators.required, realDate, ({ value }: AbstractControl<string>) =>
    told(endProblem({ start: start.value, end: value }, ends())),
  );
  start.valueChanges.subscribe(() => end.updateValueAndValidity());
  return new FormGroup({ start, end });
}

/** The first and the last day of a trip. The last one is only shown where it follows. */
@Component({
  selector: 'app-trip-dates',
  imports: [DateComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-date
      label="First day"
      [min]="starts().first"
      [max]="starts().last"
      [control]="form().controls.start"
    />
    @if (limits(); as limits) {
      <ui-date
        label="Last day"
        [min]="limits.first"
        [max]="limits.last"
        [control]="form().controls.end"
      />
    } @else if (end()) {
      <p class="end">
        <small class="soft">Covered until</small>
        <strong class="num">{{ end() }}</strong>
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
  readonly form = input.required<TripForm>();
  /** The limits with which the form was made. */
  readonly starts = input.required<StartDates>();
  readonly ends = input.required<TripEnd>();

  private readonly entries = follow(this.form, (form) => form.getRawValue());
  protected readonly end = computed(() => endOf(this.entries(), this.ends()));
  protected readonly limits = computed(() => {
    const ends = this.ends();
    if ('follows' in ends) return undefined;
    const { start } = this.entries();
    const from = isDate(start) ? toDate(start) : this.starts().first;
    return { first: ends.first(from), last: ends.last?.(from) ?? null };
  });

  constructor() {
    effect(() => {
      const { end } = this.form().controls;
      enable(end, !('follows' in this.ends()));
      end.updateValueAndValidity();
    });
  }
}
