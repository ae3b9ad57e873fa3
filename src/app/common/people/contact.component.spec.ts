import { TestBed } from '@angular/core/testing';
import {
  ContactComponent,
  contactForm,
  ContactForm,
  makeEmailOptional,
  makeOptional,
} from './contact.component';

it.each<[string, (form: ContactForm) => void, boolean[]]>([
  ['everything', () => undefined, [true, true]],
  ['the mobile number', makeEmailOptional, [true, false]],
  ['nothing', makeOptional, [false, false]],
])('tells screen readers too that it needs %s', async (_, change, needed) => {
  const form = contactForm();
  change(form);
  const contact = TestBed.createComponent(ContactComponent);
  contact.componentRef.setInput('form', form);
  await contact.whenStable();
  const fields = [...(contact.nativeElement as HTMLElement).querySelectorAll('input')];
  expect(fields.map((field) => field.required)).toEqual(needed);
  form.updateValueAndValidity();
  expect(Object.values(form.controls).map(({ invalid }) => invalid)).toEqual(needed);
});
