/*
 * Shows the questions about a previous insurer, another policy and employment, with the details
 * after each "Yes". The parent owns the form and passes it in. `otherPoliciesEntries` follows the
 * form's value, and the template reads the answers from it to decide which detail fields to show.
 * Disabling `hasPolicy` or `isEmployee` in the form takes that question off the page.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { ChoiceComponent } from '../fields/choice.component';
import { createFormSignal } from '../fields/control-state';
import { TextComponent } from '../fields/text.component';
import { getTextForUser } from '../session/text-for-user';
import { OtherPoliciesForm } from './other-policies.form';
import { PreviousInsurerComponent } from './previous-insurer.component';

@Component({
  selector: 'ui-other-policies',
  imports: [ChoiceComponent, PreviousInsurerComponent, TextComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = form().controls;
    @let answers = otherPoliciesEntries();
    <ui-choice
      class="line"
      label="Is the family switching from another insurer?"
      [control]="fields.isMoving"
    />
    @if (answers.isMoving === 'Yes') {
      <ui-previous-insurer [form]="fields.previous" />
    }
    @if (fields.hasPolicy.enabled) {
      <ui-choice
        class="line"
        [label]="questionStart + ' hold another policy with us?'"
        [control]="fields.hasPolicy"
      />
    }
    @if (answers.hasPolicy === 'Yes') {
      <ui-text label="Policy number" [control]="fields.policyNumber" />
    }
    @if (fields.isEmployee.enabled) {
      <ui-choice
        class="line"
        [label]="questionStart + ' work for Vudedev?'"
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
  protected readonly questionStart = getTextForUser('Do you', 'Does the proposer');
  /**
   * The value of an enabled group leaves out its disabled controls. With `hasPolicy` disabled, its
   * answer is undefined here, so the policy number field is hidden along with the question.
   */
  protected readonly otherPoliciesEntries = createFormSignal(this.form, ({ value }) => value);
}
