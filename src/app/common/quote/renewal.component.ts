/*
 * Builds and shows the form section for automatic renewal and the previous insurer, and carries
 * its values between a record and the form. One flat form group holds the renewal answer beside
 * the porting controls, which is why the template can hand the same group to the nested porting
 * component. Reading turns a record into form entries. Applying writes such entries back into the
 * record it is given, changing that record in place.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { ExistingInsurerData, YesNo } from '../common.model';
import { ChoiceComponent } from '../fields/choice.component';
import { textControl } from '../fields/text-control';
import { SectionComponent } from '../look/section.component';
import {
  applyPortingEntries,
  createPortingForm,
  PortingComponent,
  readPortingEntries,
} from './porting.component';
import { RequiredField } from './required-fields';

interface RenewalRecord {
  autoRenewal?: YesNo;
  existingInsurerData?: ExistingInsurerData[];
}

/**
 * Both types follow from the controls built below, so adding a control there changes what reading
 * must return and what applying receives.
 */
export type RenewalForm = ReturnType<typeof createRenewalForm>;
export type RenewalEntries = ReturnType<RenewalForm['getRawValue']>;

export function createRenewalForm() {
  return new FormGroup({ autoRenewal: textControl(), ...createPortingForm().controls });
}

export function readRenewalEntries(record: RenewalRecord): RenewalEntries {
  // An unanswered renewal question becomes '', because the text control holds a string, not
  // undefined.
  return { autoRenewal: record.autoRenewal ?? '', ...readPortingEntries(record) };
}

export function applyRenewalEntries(record: RenewalRecord, entries: RenewalEntries): void {
  // Reverses the reading step: 'Yes' stays as it is, while '' becomes undefined. The cast alone
  // would let '' into the record without a type error.
  record.autoRenewal = (entries.autoRenewal || undefined) as YesNo | undefined;
  applyPortingEntries(record, entries);
}

export function getRequiredAutoRenewalField({ controls }: RenewalForm): RequiredField {
  return [controls.autoRenewal, 'Please select if Auto Renewal is Required'];
}

@Component({
  selector: 'ui-renewal',
  imports: [ChoiceComponent, PortingComponent, SectionComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-section heading="Renewal and previous insurer">
      <ui-choice
        class="line"
        label="Renew the policy automatically each year?"
        [control]="form().controls.autoRenewal"
      />
      <ui-porting [form]="form()" />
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
}
