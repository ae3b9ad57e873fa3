import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  input,
  untracked,
} from '@angular/core';
import { ChoiceComponent } from '../fields/choice.component';
import { DateComponent } from '../fields/date.component';
import { TextComponent } from '../fields/text.component';
import { nameValidator } from '../fields/validators';
import { AgeLimits, getBirthDateRange, LEGAL_AGE } from './ages';
import { injectAutocompleteGetter } from './autofill';
import { createIdentityControls, createNameAndBirthDateControls } from './identity.form';

/** Asks for the name and the date of birth, and for the gender if the form has a control for it. */
@Component({
  selector: 'ui-identity',
  imports: [ChoiceComponent, DateComponent, TextComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = form().controls;
    <ui-text
      label="First name"
      [autocomplete]="getAutocompleteValue('given-name')"
      [control]="fields.firstName"
      [isReadOnly]="isNameVerified()"
      [hint]="isNameVerified() ? kycRegisterHint() : ''"
    />
    <ui-text
      label="Last name (optional)"
      [autocomplete]="getAutocompleteValue('family-name')"
      [control]="fields.lastName"
      [isReadOnly]="isNameVerified()"
      [hint]="isNameVerified() ? getNameCorrectionHint(fields.dateOfBirth.disabled) : ''"
    />
    <ui-date
      isBirthDate
      label="Date of birth"
      [hint]="fields.dateOfBirth.disabled ? '' : ageLimits().hint"
      [min]="birthDateRange().first"
      [max]="birthDateRange().last"
      [control]="fields.dateOfBirth"
    />
    @if (fields.gender; as gender) {
      <ui-choice label="Gender" [options]="['Male', 'Female', 'Other']" [control]="gender" />
    }
  `,
  host: { class: 'fields' },
})
export class IdentityComponent {
  readonly form = input.required<{
    controls: ReturnType<typeof createNameAndBirthDateControls> &
      Partial<ReturnType<typeof createIdentityControls>>;
  }>();
  /**
   * Whether the name comes from the KYC register. The name is then read-only, because the policy must have the
   * registered name.
   */
  readonly isNameVerified = input(false);
  /** The middle name from the KYC register. It is shown in a hint, because it has no field of its own. */
  readonly registeredMiddleName = input('');
  protected readonly kycRegisterHint = computed(
    () =>
      `Same as in the KYC register${this.registeredMiddleName() && `. Middle name: ${this.registeredMiddleName()}`}`,
  );
  /** Whether these are the proposer's details. A customer's browser can then fill them in. */
  readonly isProposer = input(false, { transform: booleanAttribute });
  /** The age limits for the calendar and the hint. Use the same limits in the form's validators. */
  readonly ageLimits = input<AgeLimits>(LEGAL_AGE);
  protected readonly getAutocompleteValue = injectAutocompleteGetter(this.isProposer);
  protected readonly birthDateRange = computed(() =>
    getBirthDateRange(this.ageLimits(), new Date()),
  );

  constructor() {
    // Accept any name from the KYC register, because the user can't correct a read-only name.
    effect(() => {
      if (!this.isNameVerified()) return;
      const { firstName, lastName } = this.form().controls;
      for (const nameControl of [firstName, lastName]) {
        nameControl.removeValidators(nameValidator);
        untracked(() => nameControl.updateValueAndValidity());
      }
    });
  }

  /**
   * Returns a hint on how to change a read-only name. The name becomes editable once the date of birth has changed. If
   * `isBirthDateReadOnly`, the date can be changed only on the page of the insured people.
   */
  protected getNameCorrectionHint(isBirthDateReadOnly: boolean): string {
    const correctionAdvice = isBirthDateReadOnly
      ? 'Change the insured people first'
      : 'Change the date of birth first';
    return `Is the name wrong? To get help, use the chat button at the top right. Is somebody else buying the policy? ${correctionAdvice}`;
  }
}
