/*
 * Shows the fields about a previous insurer, bound to controls of a form that the parent creates
 * and passes in. The insurer names come from one lookup that starts when the component is created.
 * The search list and the validator added in ngOnInit both read the resulting signal, so a late
 * reply reaches both.
 */
import { ChangeDetectionStrategy, Component, inject, input, OnInit } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, Validators } from '@angular/forms';
import { map } from 'rxjs';
import { LookupClient } from '../backend/lookup-client';
import { DateComponent } from '../fields/date.component';
import { SearchSelectComponent } from '../fields/search-select.component';
import { SelectComponent } from '../fields/select.component';
import { TextComponent } from '../fields/text.component';
import { createValidator } from '../fields/validators';
import { createPreviousInsurerControls } from './previous-insurer.form';

const PORTING_REASONS = ['Better cover', 'Lower price', 'Better service', 'Another reason'];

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
      [options]="insurerNames()"
    />
    @if (fields.policyNumber; as policyNumber) {
      <ui-text label="Previous policy number (optional)" [control]="policyNumber" />
    }
    <ui-date label="Previous policy end date (optional)" [control]="fields.expiryDate" />
    <ui-select
      class="wide"
      label="Reason for switching (optional)"
      [control]="fields.portingReason"
      [options]="portingReasons"
    />
  `,
  host: { class: 'fields' },
})
export class PreviousInsurerComponent implements OnInit {
  readonly form = input.required<{
    controls: ReturnType<typeof createPreviousInsurerControls> & {
      policyNumber?: FormControl<string>;
    };
  }>();

  protected readonly portingReasons = PORTING_REASONS;
  /**
   * A failed outcome becomes an empty list, the same value as before the reply, so readers have
   * only one case of missing names to handle.
   */
  protected readonly insurerNames = toSignal(
    inject(LookupClient)
      .getPolicyService()
      .pipe(map((outcome) => (outcome.ok ? outcome.value : []))),
    { initialValue: [] as readonly string[] },
  );

  /**
   * A required input can't be read yet in the constructor, so the validator is attached here.
   */
  ngOnInit(): void {
    // Accepts any name if the list of insurers hasn't loaded.
    const insurerValidator = createValidator(
      (name) => !this.insurerNames().length || this.insurerNames().includes(name),
      'Choose an insurer from the list',
    );
    // setValidators replaces the validators from createPreviousInsurerControls, so `required` has
    // to be listed again. Without it, an empty name would pass while there are no insurer names to
    // compare with.
    this.form().controls.insurerName.setValidators([Validators.required, insurerValidator]);
  }
}
