import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { FormGroup, Validators } from '@angular/forms';
import { DateComponent } from '../fields/date.component';
import { problemValidator } from '../fields/problem-validator';
import { SearchSelectComponent } from '../fields/search-select.component';
import { textControl } from '../fields/text-control';
import { TextComponent } from '../fields/text.component';
import { validator } from '../fields/validators';
import { chequeDateProblem, chequeDateRange, isAmount } from './offline.rules';

export type ChequeForm = ReturnType<typeof chequeForm>;

export function chequeForm(
  startDate: () => string,
  banks: () => readonly string[],
  lateMessage: () => string | undefined,
) {
  const { required } = Validators;
  return new FormGroup({
    amount: textControl(required, validator(isAmount, 'Enter an amount, for example 18467.50')),
    chequeNumber: textControl(
      required,
      validator((number) => /^\d{6}$/.test(number), 'Enter the 6-digit cheque number'),
    ),
    chequeDate: textControl(
      required,
      problemValidator((date) => chequeDateProblem(date, startDate(), lateMessage())),
    ),
    bankName: textControl(
      required,
      // Without an answer to the look-up, any name will do
      validator((name) => !banks().length || banks().includes(name), 'Choose a bank from the list'),
    ),
    branchName: textControl(required),
  });
}

@Component({
  selector: 'ui-cheque',
  imports: [DateComponent, SearchSelectComponent, TextComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = form().controls;
    <ui-text label="Cheque number" only="digits" [max]="6" [control]="fields.chequeNumber" />
    <ui-date
      label="Date on the cheque"
      [min]="dateRange()?.first ?? null"
      [max]="dateRange()?.last ?? null"
      [control]="fields.chequeDate"
    />
    <ui-search-select label="Bank" [options]="banks()" [control]="fields.bankName" />
    <ui-text label="Branch" [control]="fields.branchName" />
    <ui-text label="Amount, ₹" only="amount" [hint]="allowedAmounts()" [control]="fields.amount" />
  `,
  host: { class: 'fields' },
})
export class ChequeComponent {
  readonly form = input.required<ChequeForm>();
  readonly startDate = input.required<string>();
  readonly banks = input.required<readonly string[]>();
  /** What may be written on it. */
  readonly allowedAmounts = input.required<string>();

  protected readonly dateRange = computed(() => chequeDateRange(this.startDate()));
}
