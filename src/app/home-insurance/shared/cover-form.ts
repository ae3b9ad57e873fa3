import { FormGroup } from '@angular/forms';
import { isYes } from '../../common/backend/reply-values';
import { enableOrClearDetailsByAnswer } from '../../common/fields/enable-after-yes';
import { textControl } from '../../common/fields/text-control';
import { createValidator, required } from '../../common/fields/validators';
import { YesNoAnyCase } from './home.model';

export const aboveZeroValidator = createValidator(
  (amount) => Number(amount) > 0,
  'Enter a number above 0, using only digits',
);

export type CoverEntries = ReturnType<ReturnType<typeof createCoverForm>['getRawValue']>;

/** Creates the controls for a cover and its amount. `amountName`: for error texts, such as "the sum insured". */
export function createCoverForm(amountName: string) {
  const form = new FormGroup({
    isOn: textControl(),
    amount: textControl(required(`Enter ${amountName}`), aboveZeroValidator),
  });
  enableOrClearDetailsByAnswer(form.controls.isOn, form.controls.amount);
  return form;
}

export function toCoverEntries(answer?: YesNoAnyCase, amount?: number | null): CoverEntries {
  return isYes(answer) ? { isOn: 'Yes', amount: String(amount || '') } : { isOn: 'No', amount: '' };
}

export function getChosenAmount({ isOn, amount }: CoverEntries): number | null {
  return isOn === 'Yes' ? Number(amount) : null;
}
