/*
 * Creates the form for the mobile number and the e-mail address, adapts its rules and shows its
 * fields. The caller creates the form, relaxes or tightens the validators, and then passes the
 * form to the component, which derives the "(optional)" labels from the validators it finds. The
 * functions that change validators don't check the controls again, so the new rules count from the
 * next validation.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { FormGroup, Validators } from '@angular/forms';
import { environment } from '../../../environments/environment';
import { textControl } from '../fields/text-control';
import { TextComponent } from '../fields/text.component';
import {
  createValidator,
  emailValidator,
  mobileNumberValidator,
  required,
} from '../fields/validators';
import { injectAutocompleteGetter } from './autofill';

export type ContactForm = Pick<ReturnType<typeof createContactForm>, 'controls'>;

export function createContactForm() {
  return new FormGroup({
    mobileNumber: textControl(Validators.required, mobileNumberValidator),
    emailId: textControl(emailRequiredValidators, emailValidator),
  });
}

/**
 * The format validators stay, so a number or address that is entered anyway is still checked.
 */
export function makeContactOptional(form: ContactForm): void {
  form.controls.mobileNumber.removeValidators(Validators.required);
  makeEmailOptional(form);
}

export function makeEmailOptional({ controls }: ContactForm): void {
  controls.emailId.removeValidators(emailRequiredValidators);
}

/**
 * `removeValidators` finds validators by reference, so `makeEmailOptional` has to pass the same
 * constant with which the control was created.
 */
const emailRequiredValidators = required('Enter the e-mail address');

const STAFF_DOMAIN = environment.RUVIVO_EMAIL_DOMAIN;
/**
 * Compares the whole part after the first @. An empty address has no such part, so it isn't a
 * staff address, and without a recorded address the restriction applies.
 */
const isStaffEmail = (email: string) => email.split('@')[1] === STAFF_DOMAIN;
const notStaffEmailValidator = createValidator(
  (email) => !isStaffEmail(email),
  `Email address with domain suffix @${STAFF_DOMAIN} is restricted, please enter correct Email address`,
);

/**
 * Makes the form refuse e-mail addresses of the bank's staff, so that the quote goes to the customer. Does nothing if
 * `recordedEmail` is such an address, because the customer then works at the bank.
 */
export function refuseStaffEmailUnlessRecorded(
  { controls }: ContactForm,
  recordedEmail: string,
): void {
  if (!isStaffEmail(recordedEmail)) controls.emailId.addValidators(notStaffEmailValidator);
}

@Component({
  selector: 'ui-contact',
  imports: [TextComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-text
      [label]="'Mobile number' + (isMobileRequired() ? '' : ' (optional)')"
      type="tel"
      [autocomplete]="getAutocompleteValue('tel-national')"
      [control]="form().controls.mobileNumber"
    />
    <ui-text
      [label]="'E-mail' + (isEmailRequired() ? '' : ' (optional)')"
      type="email"
      [autocomplete]="getAutocompleteValue('email')"
      [control]="form().controls.emailId"
    />
  `,
  host: { class: 'fields' },
})
export class ContactComponent {
  readonly form = input.required<ContactForm>();
  protected readonly getAutocompleteValue = injectAutocompleteGetter(() => true);
  /**
   * `hasValidator` isn't a signal, so the label is worked out again only when `form` is set to
   * another object. Change the validators before the component is first rendered.
   */
  protected readonly isMobileRequired = computed(() =>
    this.form().controls.mobileNumber.hasValidator(Validators.required),
  );
  protected readonly isEmailRequired = computed(() =>
    this.form().controls.emailId.hasValidator(Validators.required),
  );
}
