import { ChangeDetectionStrategy, Component, inject, input, OnInit } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, Validators } from '@angular/forms';
import { map } from 'rxjs';
import { LookupClient } from '../backend/lookup-client';
import { ExistingInsurerData } from '../common.model';
import { DateComponent } from '../fields/date.component';
import { SearchSelectComponent } from '../fields/search-select.component';
import { SelectComponent } from '../fields/select.component';
import { textControl } from '../fields/text-control';
import { TextComponent } from '../fields/text.component';
import { realDate, rule } from '../fields/validators';

const REASONS = ['Better cover', 'Lower price', 'Better service', 'Another reason'];

export type PreviousInsurer = Record<'insurerName' | 'expiryDate' | 'portingReason', string> & {
  policyNumber?: string;
};

/** Where the number of the old policy is asked too, `policyNumber` stands beside them. */
export function previousInsurerFields() {
  return {
    insurerName: textControl(Validators.required),
    expiryDate: textControl(Validators.required, realDate),
    portingReason: textControl(Validators.required),
  };
}

/** Records keep the previous insurer as the only entry of a list, and so its reason. */
export function previousInsurerIn([data]: readonly ExistingInsurerData[]) {
  const { insurerName = '', expiryDate = '', portingReason = [] } = data ?? {};
  return { insurerName, expiryDate, portingReason: portingReason[0] ?? '' };
}

export function existingInsurerData({
  portingReason,
  ...previous
}: PreviousInsurer): ExistingInsurerData[] {
  return [{ ...previous, portingReason: [portingReason] }];
}

/** The policy that a family brings along from another insurer. */
@Component({
  selector: 'ui-previous-insurer',
  imports: [DateComponent, SearchSelectComponent, SelectComponent, TextComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = form().controls;
    <ui-search-select
      class="wide"
      label="Previous insurer"
      [control]="fields.insurerName"
      [options]="insurers()"
    />
    @if (fields.policyNumber; as policyNumber) {
      <ui-text label="Number of that policy" [control]="policyNumber" />
    }
    <ui-date label="End of that policy" [control]="fields.expiryDate" />
    <ui-select
      class="wide"
      label="Reason for moving"
      [control]="fields.portingReason"
      [options]="reasons"
    />
  `,
  host: { class: 'fields' },
})
export class PreviousInsurerComponent implements OnInit {
  readonly form = input.required<{
    controls: ReturnType<typeof previousInsurerFields> & { policyNumber?: FormControl<string> };
  }>();

  protected readonly reasons = REASONS;
  protected readonly insurers = toSignal(
    inject(LookupClient)
      .getPolicyService()
      .pipe(map((outcome) => (outcome.ok ? outcome.value : []))),
    { initialValue: [] as readonly string[] },
  );

  ngOnInit(): void {
    // Without the list, any name is better than none.
    const known = rule(
      (name) => !this.insurers().length || this.insurers().includes(name),
      'Choose an insurer of the list',
    );
    this.form().controls.insurerName.setValidators([Validators.required, known]);
  }
}
