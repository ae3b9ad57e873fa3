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
import { injectCustomerAutofill } from './autofill';
import { createIdentityFields, createPersonFields } from './identity.form';

/** Asks for the gender only if the form has a control for it. */
@Component({
  selector: 'ui-identity',
  imports: [ChoiceComponent, DateComponent, TextComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = form().controls;
    <ui-text
      label="First name"
      [autocomplete]="autofill('given-name')"
      [control]="fields.firstName"
      [readonly]="isVerified()"
      [hint]="isVerified() ? registerHint() : ''"
    />
    <ui-text
      label="Last name (optional)"
      [autocomplete]="autofill('family-name')"
      [control]="fields.lastName"
      [readonly]="isVerified()"
      [hint]="isVerified() ? getCorrectionHint(fields.dateOfBirth.disabled) : ''"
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
    controls: ReturnType<typeof createPersonFields> &
      Partial<ReturnType<typeof createIdentityFields>>;
  }>();
  /** Makes the name read-only, because the policy needs the name from the KYC register. */
  readonly isVerified = input(false);
  /** The middle name from the KYC register. It is only shown in a hint. */
  readonly middleName = input('');
  protected readonly registerHint = computed(
    () =>
      `Same as in the KYC register${this.middleName() && `. Middle name: ${this.middleName()}`}`,
  );
  /** Set for the proposer, so that customers can let the browser fill in their details. */
  readonly isProposer = input(false, { transform: booleanAttribute });
  /** The same limits as in the form's validators. */
  readonly ageLimits = input<AgeLimits>(LEGAL_AGE);
  protected readonly autofill = injectCustomerAutofill(this.isProposer);
  protected readonly birthDateRange = computed(() =>
    getBirthDateRange(this.ageLimits(), new Date()),
  );

  constructor() {
    // Accepts any name from the register, because the user can't correct it here.
    effect(() => {
      if (!this.isVerified()) return;
      const { firstName, lastName } = this.form().controls;
      for (const nameControl of [firstName, lastName]) {
        nameControl.removeValidators(nameValidator);
        untracked(() => nameControl.updateValueAndValidity());
      }
    });
  }

  /**
   * Says how to change a read-only name: another date of birth makes it editable. `isBirthDateFixed`: the date can be
   * changed only on the page of the insured people.
   */
  protected getCorrectionHint(isBirthDateFixed: boolean): string {
    const advice = isBirthDateFixed
      ? 'Change the insured people first'
      : 'Change the date of birth first';
    return `Is the name wrong? To get help, use the chat button at the top right. Is somebody else buying the policy? ${advice}`;
  }
}
