/*
 * Builds the form for the previous policy and shows the fields that currently apply. The form
 * itself decides this: a subscription enables or disables controls when the kind of policy or a
 * checkbox changes. The component turns those states into signals, and its template shows or hides
 * fields accordingly, so the rules exist in one place. Disabled controls don't count towards
 * validity, so hidden required fields can't block the form.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatCheckbox } from '@angular/material/checkbox';
import { merge, startWith } from 'rxjs';
import { follow } from '../../common/fields/control-state';
import { DateComponent } from '../../common/fields/date.component';
import { enable } from '../../common/fields/enable';
import { SelectComponent } from '../../common/fields/select.component';
import { textControl } from '../../common/fields/text-control';
import { TextComponent } from '../../common/fields/text.component';
import { filled, realDate } from '../../common/fields/validators';
import { SectionComponent } from '../../common/look/section.component';
import { InsurerComponent, insurerForm } from './insurer.component';
import { LastPolicyEntries, SEPARATE_POLICIES } from './last-policy.rules';
import { Offered } from './looked-up';
import { Insurer } from './motor-look-ups';

/** `hadLiability`: not where a liability policy goes on, which is asked for elsewhere. */
export function lastPolicyForm(hadLiability: boolean) {
  const kind = textControl();
  const isApart = new FormControl(false, { nonNullable: true });
  // Starts as true, so a second insurer is asked for only after the user clears the checkbox.
  const isSame = new FormControl(true, { nonNullable: true });
  const insurer = insurerForm();
  const liability = new FormGroup({
    isSame,
    insurer,
    number: textControl(filled('Enter the policy number')),
    expiry: textControl(Validators.required, realDate),
  });
  // `startWith` applies the rules once at creation. Without it, the liability fields would start
  // enabled and required, even if `hadLiability` is false.
  merge(kind.valueChanges, isApart.valueChanges, isSame.valueChanges)
    .pipe(startWith(null))
    .subscribe(() => {
      const wereSeparate = kind.value === SEPARATE_POLICIES;
      // If the kind already says that the policies were separate, the checkbox has nothing to ask.
      // Disabling it keeps its value, so an earlier tick is back when the user chooses another
      // kind.
      enable(isApart, !wereSeparate && hadLiability);
      // For example, a ticked `isApart` with another kind enables the group, but with
      // `hadLiability` false it stays disabled whatever the other two say.
      enable(liability, (wereSeparate || isApart.value) && hadLiability);
      // This must come after the group, because enabling a group also enables its children,
      // including an insurer that isn't needed. It is skipped for a disabled group, because
      // enabling a child would make its parent enabled again.
      if (liability.enabled) enable(insurer, !isSame.value);
    });
  return new FormGroup({
    insurer: insurerForm(),
    number: textControl(filled('Enter the policy number')),
    kind,
    isApart,
    liability,
  });
}

/** Who insured the vehicle before. Damage and liability may have had a policy each. */
@Component({
  selector: 'app-last-policy',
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
      <app-insurer [form]="fields.insurer" [insurers]="insurers()" [known]="known().insurer">
        <ui-text capitals label="Policy number" [control]="fields.number" />
        <ui-select label="Kind of policy" [options]="offered()" [control]="fields.kind" />
      </app-insurer>
      @if (asksApart()) {
        <mat-checkbox [formControl]="fields.isApart"
          >Third-party liability was covered by a separate policy</mat-checkbox
        >
      }
      @if (asksLiability()) {
        <mat-checkbox [formControl]="liability.isSame">
          The liability policy was with the same insurer
        </mat-checkbox>
        @if (!isSame()) {
          <app-insurer
            label="Liability insurer"
            branchLabel="Branch of the liability insurer (optional)"
            [form]="liability.insurer"
            [insurers]="insurers()"
            [known]="known().liability.insurer"
          />
        }
        <div class="fields">
          <ui-text capitals label="Liability policy number" [control]="liability.number" />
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
export class LastPolicyComponent {
  readonly form = input.required<ReturnType<typeof lastPolicyForm>>();
  readonly hint = input('');
  readonly known = input.required<LastPolicyEntries>();
  /**
   * Both insurer fields get this same object, so a list that was loaded for one also serves the
   * other.
   */
  readonly insurers = input.required<Offered<Insurer>>();
  /** The kinds of policies that the insurer tells apart. */
  readonly kinds = input.required<readonly string[]>();

  /**
   * Follows whether the control is enabled, not its value, so the checkbox remains visible when it
   * is cleared.
   */
  protected readonly asksApart = follow(this.form, ({ controls }) => controls.isApart.enabled);
  protected readonly asksLiability = follow(
    this.form,
    ({ controls }) => controls.liability.enabled,
  );
  protected readonly isSame = follow(
    this.form,
    ({ controls }) => controls.liability.controls.isSame.value,
  );
  /**
   * The saved kind comes first and can still be selected if `kinds` lacks it. The set removes the
   * duplicate: a saved 'B' with the kinds 'A' and 'B' gives 'B', 'A'.
   */
  protected readonly offered = computed(() => [...new Set([this.known().kind, ...this.kinds()])]);
}
