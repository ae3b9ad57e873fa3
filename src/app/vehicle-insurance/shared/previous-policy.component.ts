/*
 * Builds the form for the previous policy and shows it as a section of the page.
 * `createPreviousPolicyForm` subscribes to the three controls that decide what is asked, and
 * enables or disables the dependent controls. The component's signals then read the enabled state,
 * so the template shows the liability fields only while they count. This keeps display and
 * validation in step, because Angular leaves disabled controls out of validation. The parent
 * creates the form and passes it in with the saved entries.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatCheckbox } from '@angular/material/checkbox';
import { merge, startWith } from 'rxjs';
import { createFormSignal } from '../../common/fields/control-state';
import { DateComponent } from '../../common/fields/date.component';
import { SelectComponent } from '../../common/fields/select.component';
import { setEnabled } from '../../common/fields/set-enabled';
import { textControl } from '../../common/fields/text-control';
import { TextComponent } from '../../common/fields/text.component';
import { dateValidator, required } from '../../common/fields/validators';
import { SectionComponent } from '../../common/look/section.component';
import { createInsurerForm, InsurerComponent } from './insurer.component';
import { OptionsLoader } from './look-up-validator';
import { Insurer } from './motor-look-ups';
import { PreviousPolicyEntries, SEPARATE_POLICIES } from './previous-policy.rules';

/**
 * Creates the form for the previous policy. `asksForLiabilityPolicy`: false if another section of the page asks for the
 * separate liability policy.
 */
export function createPreviousPolicyForm(asksForLiabilityPolicy: boolean) {
  const policyKindControl = textControl();
  const separateLiabilityControl = new FormControl(false, { nonNullable: true });
  // Starts as true, so the fields for a second insurer stay disabled until the user unticks the
  // box.
  const sameInsurerControl = new FormControl(true, { nonNullable: true });
  const liabilityInsurerForm = createInsurerForm();
  // The required fields in this group block the page only while the group is enabled.
  const liabilityPolicyForm = new FormGroup({
    isSame: sameInsurerControl,
    insurer: liabilityInsurerForm,
    number: textControl(required('Enter the policy number')),
    expiry: textControl(Validators.required, dateValidator),
  });
  // `startWith` applies the rules once at creation, before the user changes anything. The
  // subscription needs no clean-up, because it refers only to controls of this form and can be
  // discarded with them.
  merge(
    policyKindControl.valueChanges,
    separateLiabilityControl.valueChanges,
    sameInsurerControl.valueChanges,
  )
    .pipe(startWith(null))
    .subscribe(() => {
      // With `SEPARATE_POLICIES` the kind already answers the question, so the checkbox is
      // disabled and the liability fields are enabled. With another kind, the checkbox decides. If
      // `asksForLiabilityPolicy` is false, both are disabled whatever the user chose.
      const hadSeparatePolicies = policyKindControl.value === SEPARATE_POLICIES;
      setEnabled(separateLiabilityControl, !hadSeparatePolicies && asksForLiabilityPolicy);
      // Reads the checkbox's value even while it is disabled, since disabling a control doesn't
      // reset it. A tick therefore survives a switch to `SEPARATE_POLICIES` and back.
      setEnabled(
        liabilityPolicyForm,
        (hadSeparatePolicies || separateLiabilityControl.value) && asksForLiabilityPolicy,
      );
      // Must follow the call for the whole group, because enabling a group also enables its
      // children. The condition matters as well: enabling a child of a disabled group would make
      // Angular count the group as enabled again.
      if (liabilityPolicyForm.enabled) setEnabled(liabilityInsurerForm, !sameInsurerControl.value);
    });
  // The control names match the keys of `PreviousPolicyEntries`, including the nested ones, so
  // rename them in both places.
  return new FormGroup({
    insurer: createInsurerForm(),
    number: textControl(required('Enter the policy number')),
    kind: policyKindControl,
    isApart: separateLiabilityControl,
    liability: liabilityPolicyForm,
  });
}

/** Form fields for the previous policy, or for two policies if damage and liability were insured separately. */
@Component({
  selector: 'app-previous-policy',
  imports: [
    DateComponent,
    InsurerComponent,
    MatCheckbox,
    ReactiveFormsModule,
    SectionComponent,
    SelectComponent,
    TextComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = form().controls;
    @let liability = fields.liability.controls;
    <ui-section heading="Previous policy" [hint]="hint()">
      <app-insurer
        [form]="fields.insurer"
        [insurerLoader]="insurerLoader()"
        [initialEntries]="initialEntries().insurer"
      >
        <ui-text isUppercase label="Policy number" [control]="fields.number" />
        <ui-select label="Kind of policy" [options]="policyKindOptions()" [control]="fields.kind" />
      </app-insurer>
      @if (asksIfLiabilityWasSeparate()) {
        <mat-checkbox [formControl]="fields.isApart"
          >Third-party liability was covered by a separate policy</mat-checkbox
        >
      }
      @if (asksForLiabilityPolicy()) {
        <mat-checkbox [formControl]="liability.isSame">
          The liability policy was with the same insurer
        </mat-checkbox>
        @if (!hasSameLiabilityInsurer()) {
          <app-insurer
            label="Liability insurer"
            branchLabel="Branch of the liability insurer (optional)"
            [form]="liability.insurer"
            [insurerLoader]="insurerLoader()"
            [initialEntries]="initialEntries().liability.insurer"
          />
        }
        <div class="fields">
          <ui-text isUppercase label="Liability policy number" [control]="liability.number" />
          <ui-date label="End date of the liability policy" [control]="liability.expiry" />
        </div>
      }
    </ui-section>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class PreviousPolicyComponent {
  /**
   * Must come from `createPreviousPolicyForm`, whose subscription sets the enabled states that the
   * signals below read.
   */
  readonly form = input.required<ReturnType<typeof createPreviousPolicyForm>>();
  readonly hint = input('');
  readonly initialEntries = input.required<PreviousPolicyEntries>();
  /**
   * Serves both insurer fields, that of the main policy and that of the liability policy.
   */
  readonly insurerLoader = input.required<OptionsLoader<Insurer>>();
  readonly policyKinds = input.required<readonly string[]>();

  /**
   * Follows the control's state, not its value. A signal is needed because under `OnPush` a change
   * of that state alone doesn't refresh the view.
   */
  protected readonly asksIfLiabilityWasSeparate = createFormSignal(
    this.form,
    ({ controls }) => controls.isApart.enabled,
  );
  protected readonly asksForLiabilityPolicy = createFormSignal(
    this.form,
    ({ controls }) => controls.liability.enabled,
  );
  /**
   * Matters only while the liability fields are shown, as the template reads it inside that block.
   */
  protected readonly hasSameLiabilityInsurer = createFormSignal(
    this.form,
    ({ controls }) => controls.liability.controls.isSame.value,
  );
  /**
   * Puts the saved kind first, so it can still be selected if `policyKinds` lacks it. The set
   * removes the repetition: a saved "B" with kinds "A" and "B" gives "B", "A".
   */
  protected readonly policyKindOptions = computed(() => [
    ...new Set([this.initialEntries().kind, ...this.policyKinds()]),
  ]);
}
