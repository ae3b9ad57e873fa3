/*
 * Defines the cheque part of the offline payment page: a factory for the form with its validation
 * rules, and a component that shows the fields. The parent page creates the form and passes it in,
 * so the entries outlast this component when the user switches to another payment method and back.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { FormGroup, Validators } from '@angular/forms';
import { DateComponent } from '../fields/date.component';
import { createErrorTextValidator } from '../fields/problem-validator';
import { SearchSelectComponent } from '../fields/search-select.component';
import { textControl } from '../fields/text-control';
import { TextComponent } from '../fields/text.component';
import { createValidator } from '../fields/validators';
import { getChequeDateErrorText, getChequeDateRange, isValidAmount } from './offline.rules';

export type ChequeForm = ReturnType<typeof createChequeForm>;

/**
 * Takes functions instead of values, because the page creates the form before its own inputs are
 * set and before the banks are loaded. The validators call them at each run and so use the current
 * values.
 */
export function createChequeForm(
  getPolicyStartDate: () => string,
  getBankNames: () => readonly string[],
  getLateChequeMessage: () => string | undefined,
) {
  // The cheque number is checked as text, so leading zeros count: "012345" passes, but "12345"
  // fails.
  const { required } = Validators;
  return new FormGroup({
    amount: textControl(
      required,
      createValidator(isValidAmount, 'Enter an amount, for example 18467.50'),
    ),
    chequeNumber: textControl(
      required,
      createValidator((number) => /^\d{6}$/.test(number), 'Enter the 6-digit cheque number'),
    ),
    chequeDate: textControl(
      required,
      createErrorTextValidator((date) =>
        getChequeDateErrorText(date, getPolicyStartDate(), getLateChequeMessage()),
      ),
    ),
    bankName: textControl(
      required,
      // Any name is accepted if the list of banks didn't load.
      createValidator(
        (name) => !getBankNames().length || getBankNames().includes(name),
        'Choose a bank from the list',
      ),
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
    <ui-text
      label="Cheque number"
      format="digits"
      [maxLength]="6"
      [control]="fields.chequeNumber"
    />
    <ui-date
      label="Date on the cheque"
      [min]="allowedDateRange()?.first ?? null"
      [max]="allowedDateRange()?.last ?? null"
      [control]="fields.chequeDate"
    />
    <ui-search-select label="Bank" [options]="bankNames()" [control]="fields.bankName" />
    <ui-text label="Branch" [control]="fields.branchName" />
    <ui-text
      label="Amount, ₹"
      format="amount"
      [hint]="allowedAmountsText()"
      [control]="fields.amount"
    />
  `,
  host: { class: 'fields' },
})
export class ChequeComponent {
  readonly form = input.required<ChequeForm>();
  readonly policyStartDate = input.required<string>();
  readonly bankNames = input.required<readonly string[]>();
  /** For example "₹7,259.66 to ₹7,359.66" */
  readonly allowedAmountsText = input.required<string>();

  /**
   * Limits the date picker. The form checks the typed date separately, with
   * `getChequeDateErrorText`. Without a range, both limits become null and the picker has none.
   */
  protected readonly allowedDateRange = computed(() => getChequeDateRange(this.policyStartDate()));
}
