/*
 * Checks that the fields are marked as required, and are invalid while empty, exactly when their
 * validators demand it, and that a staff address passes only if the recorded address is one too.
 */
import { TestBed } from '@angular/core/testing';
import {
  ContactComponent,
  createContactForm,
  ContactForm,
  makeEmailOptional,
  makeContactOptional,
  refuseStaffEmailUnlessRecorded,
} from './contact.component';
import { environment } from '../../../environments/environment';

// The booleans stand for the mobile number and then the e-mail, which is the order in the template
// and in the form. One array serves both checks, because an empty field is invalid just when it is
// required.
it.each<[string, (form: ContactForm) => void, boolean[]]>([
  ['both fields', () => undefined, [true, true]],
  ['the mobile number', makeEmailOptional, [true, false]],
  ['neither field', makeContactOptional, [false, false]],
])('marks %s as required, also for screen readers', async (_, change, needed) => {
  const form = createContactForm();
  change(form);
  const contact = TestBed.createComponent(ContactComponent);
  contact.componentRef.setInput('form', form);
  await contact.whenStable();
  const fields = [...(contact.nativeElement as HTMLElement).querySelectorAll('input')];
  expect(fields.map((field) => field.required)).toEqual(needed);
  form.updateValueAndValidity();
  expect(Object.values(form.controls).map(({ invalid }) => invalid)).toEqual(needed);
});

it.each([
  ['asha@example.com', false],
  [`arvind@${environment.RUVIVO_EMAIL_DOMAIN}`, true],
])("if %s is recorded, an address of the bank's staff is accepted: %s", (known, isTaken) => {
  const form = createContactForm();
  // Adding a validator doesn't check the control again, so this comes before `setValue`, which
  // does.
  refuseStaffEmailUnlessRecorded(form, known);
  form.setValue({
    mobileNumber: '9822014321',
    emailId: `meera@${environment.RUVIVO_EMAIL_DOMAIN}`,
  });
  expect(form.valid).toBe(isTaken);
});
