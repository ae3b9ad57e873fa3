import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatDatepickerModule } from '@angular/material/datepicker';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatInputModule } from '@angular/material/input';
import { format, isValid } from 'date-fns';
import { startWith, switchMap } from 'rxjs';
import { toDate } from './dates';

/** A date as its dd/MM/yyyy text, typed or picked. */
@Component({
  selector: 'ui-date',
  imports: [MatDatepickerModule, MatFormFieldModule, MatInputModule, ReactiveFormsModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <mat-form-field>
      <mat-label>{{ label() }}</mat-label>
      <input matInput inputmode="numeric" [formControl]="control()" />
      <input hidden [matDatepicker]="picker" [value]="date()" (dateChange)="pick($event.value)" />
      <mat-datepicker-toggle matIconSuffix [for]="picker" />
      <mat-datepicker #picker touchUi />
    </mat-form-field>
  `,
})
export class DateComponent {
  readonly label = input.required<string>();
  readonly control = input.required<FormControl<string>>();
  private readonly text = toSignal(
    toObservable(this.control).pipe(switchMap((c) => c.valueChanges.pipe(startWith(c.value)))),
    { initialValue: '' },
  );
  protected readonly date = computed(() => {
    const date = toDate(this.text());
    return isValid(date) ? date : null;
  });
  protected pick(date: Date | null) {
    if (date) this.control().setValue(format(date, 'dd/MM/yyyy'));
  }
}
