import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { OtherInsurancePolicyDetail } from '../common.model';
import { askAfterYes } from '../fields/ask-after-yes';
import { ChoiceComponent } from '../fields/choice.component';
import { follow } from '../fields/control-state';
import { TextComponent } from '../fields/text.component';
import { toReader } from '../session/reader';
import { PreviousInsurerComponent, previousInsurerFields } from './previous-insurer.component';

export type OtherPoliciesForm = ReturnType<typeof otherPoliciesForm>;
export type OtherPolicies = ReturnType<OtherPoliciesForm['getRawValue']>;

/** What ties the customer to this insurer or another one already. */
export function otherPoliciesForm() {
  const answer = () => new FormControl('No', { nonNullable: true });
  const number = () => new FormControl('', { nonNullable: true, validators: Validators.required });
  const form = new FormGroup({
    isMoving: answer(),
    previous: new FormGroup({ ...previousInsurerFields(), policyNumber: number() }),
    hasPolicy: answer(),
    policyNumber: number(),
    isEmployee: answer(),
    employeeNumber: number(),
  });
  const { isMoving, previous, hasPolicy, policyNumber, isEmployee, employeeNumber } = form.controls;
  askAfterYes(isMoving, previous);
  askAfterYes(hasPolicy, policyNumber);
  askAfterYes(isEmployee, employeeNumber);
  return form;
}

export function otherInsurancePolicyDetails(entries: OtherPolicies): OtherInsurancePolicyDetail[] {
  const { hasPolicy, policyNumber, isEmployee, employeeNumber } = entries;
  return [hasPolicy, isEmployee].includes('Yes') ? [{ policyNumber, employeeNumber }] : [];
}

@Component({
  selector: 'ui-other-policies',
  imports: [ChoiceComponent, PreviousInsurerComponent, TextComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = form().controls;
    @let answers = entries();
    <ui-choice
      class="line"
      label="Is the family moving here from another insurer?"
      [control]="fields.isMoving"
    />
    @if (answers.isMoving === 'Yes') {
      <ui-previous-insurer [form]="fields.previous" />
    }
    @if (fields.hasPolicy.enabled) {
      <ui-choice
        class="line"
        [label]="proposerDoes + ' hold another policy with us?'"
        [control]="fields.hasPolicy"
      />
    }
    @if (answers.hasPolicy === 'Yes') {
      <ui-text label="Policy number" [control]="fields.policyNumber" />
    }
    @if (fields.isEmployee.enabled) {
      <ui-choice
        class="line"
        [label]="proposerDoes + ' work for Vudedev?'"
        [control]="fields.isEmployee"
      />
    }
    @if (answers.isEmployee === 'Yes') {
      <ui-text label="Employee number" [control]="fields.employeeNumber" />
    }
  `,
  host: { class: 'stack' },
})
export class OtherPoliciesComponent {
  readonly form = input.required<OtherPoliciesForm>();
  protected readonly proposerDoes = toReader('Do you', 'Does the proposer');
  protected readonly entries = follow(this.form, ({ value }) => value);
}
