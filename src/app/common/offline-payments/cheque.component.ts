import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { FormGroup, Validators } from '@angular/forms';
import { DateComponent } from '../fields/date.component';
import { SearchSelectComponent } from '../fields/search-select.component';
import { textControl } from '../fields/text-control';
import { TextComponent } from '../fields/text.component';
import { rule } from '../fields/validators';
import { wordedRule } from '../fields/worded-rule';
import { chequeDateProblem, chequeWindow, isAmount } from './offline.rules';

export type ChequeForm = ReturnType<typeof chequeForm>;

export function chequeForm(
  startDate: () => string,
  banks: () => readonly string[],
  late: () => string | undefined,
) {
  const { required } = Validators;
  return new FormGroup({
    amount: textControl(required, rule(isAmount, 'Enter an amount, for example 18467.50')),
    chequeNumber: textControl(
      required,
      rule((number) => /^\d{6}$/.test(number), 'Enter the 6-digit cheque number'),
    ),
    chequeDate: textControl(
      required,
      wordedRule((date) => chequeDateProblem(date, startDate(), late())),
    ),
    bankName: textControl(
      required,
      // Without an answer to the look-up, any name will do
      rule((name) => !banks().length || banks().includes(name), 'Choose a bank from the list'),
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
      [min]="window()?.first ?? null"
      [max]="window()?.last ?? null"
      [control]="fields.chequeDate"
    />
    <ui-search-select label="Bank" [options]="banks()" [control]="fields.bankName" />
    <ui-text label="Branch" [control]="fields.branchName" />
    <ui-text label="Amount, ₹" only="amount" [hint]="amounts()" [control]="fields.amount" />
  `,
  host: { class: 'fields' },
})
export class ChequeComponent {
  readonly form = input.required<ChequeForm>();
  readonly startDate = input.required<string>();
  readonly banks = input.required<readonly string[]>();
  /** What may be written on it. */
  readonly amounts = input.required<string>();

  protected readonly window = computed(() => chequeWindow(this.startDate()));
}
