import { ChangeDetectionStrategy, Component, computed, input, signal } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { ExistingInsurerData, YesNo } from '../common.model';
import { askAfterYes } from '../fields/ask-after-yes';
import { ChoiceComponent } from '../fields/choice.component';
import { controlState } from '../fields/control-state';
import { textControl } from '../fields/text-control';
import { SectionComponent } from '../look/section.component';
import {
  existingInsurerData,
  PreviousInsurerComponent,
  previousInsurerFields,
  previousInsurerIn,
} from './previous-insurer.component';

interface Renewed {
  autoRenewal?: YesNo;
  existingInsurerData?: ExistingInsurerData[];
}

export type RenewalForm = ReturnType<typeof renewalForm>;
export type RenewalEntries = ReturnType<RenewalForm['getRawValue']>;

export function renewalForm() {
  const isMoving = new FormControl('No', { nonNullable: true });
  const previous = new FormGroup(previousInsurerFields());
  askAfterYes(isMoving, previous);
  return new FormGroup({ autoRenewal: textControl(), isMoving, previous });
}

export function renewalEntries(record: Renewed): RenewalEntries {
  const { autoRenewal = '', existingInsurerData: existing = [] } = record;
  return {
    autoRenewal,
    isMoving: existing.length ? 'Yes' : 'No',
    previous: previousInsurerIn(existing),
  };
}

export function enterRenewal(record: Renewed, entries: RenewalEntries): void {
  const { autoRenewal, isMoving, previous } = entries;
  record.autoRenewal = (autoRenewal || undefined) as YesNo | undefined;
  record.existingInsurerData = isMoving === 'Yes' ? existingInsurerData(previous) : [];
}

/** For a desk's `toGoOn`. */
export function renewalProblems({ autoRenewal }: Renewed): readonly string[] {
  return autoRenewal ? [] : ['Please select if Auto Renewal is Required'];
}

/** What comes after the policy, and what there was before it. */
@Component({
  selector: 'ui-renewal',
  imports: [ChoiceComponent, PreviousInsurerComponent, SectionComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = form().controls;
    <ui-section heading="Renewal and previous insurer">
      <ui-choice
        class="line"
        label="Renew the policy automatically each year?"
        [control]="fields.autoRenewal"
      />
      <ui-choice
        class="line"
        label="Is the family moving here from another insurer?"
        [control]="fields.isMoving"
      />
      @if (isMoving.value() === 'Yes') {
        <ui-previous-insurer [form]="fields.previous" />
      }
    </ui-section>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class RenewalComponent {
  readonly form = input.required<RenewalForm>();
  protected readonly isMoving = controlState(
    computed(() => this.form().controls.isMoving),
    signal(''),
  );
}
