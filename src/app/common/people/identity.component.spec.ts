/*
 * Checks which names the form accepts, first with the controls alone and then with the component,
 * which lifts the name rule for names from the KYC register.
 */
import { FormGroup } from '@angular/forms';
import { TestBed } from '@angular/core/testing';
import { IdentityComponent } from './identity.component';
import { createNameControls, createNameAndBirthDateControls } from './identity.form';

// Accents and vowel signs can be characters of their own, and joiners are invisible ones, so a
// rule that allows nothing but letters would refuse some of these. The last name may be empty.
it.each([
  ['Anne-Marie', "D'Souza"],
  ['Sean', 'O’Brien'],
  ['Joao', 'D`Mello'],
  ['Jose\u0301', 'Nuñez'], // the accent is a separate character
  ['अरविन्द', 'मेहता'],
  ['നന്ദന്\u200d', 'മേനോന്\u200d'], // with zero-width joiners
  ['A. K.', ''],
  ['.', '.'],
])('accepts the name %s %s', (firstName, lastName) => {
  const form = new FormGroup(createNameControls());
  form.setValue({ firstName, lastName });
  expect(form.valid).toBe(true);
});

// Digits of other scripts are refused like 0 to 9.
it.each(['9822055017', '९८२२०५५०१७', 'Aarav 2', 'Aarav 😀'])('refuses the name %s', (name) => {
  const form = new FormGroup(createNameControls());
  form.setValue({ firstName: name, lastName: name });
  const { firstName, lastName } = form.controls;
  expect([firstName.errors, lastName.errors]).toEqual(
    Array(2).fill({ rule: 'Enter the name without digits or symbols' }),
  );
});

it('accepts any name from the KYC register', async () => {
  const form = new FormGroup(createNameAndBirthDateControls());
  form.setValue({ firstName: 'Arvind 2', lastName: 'Mehta 2', dateOfBirth: '14/03/1978' });
  const identity = TestBed.createComponent(IdentityComponent);
  identity.componentRef.setInput('form', form);
  await identity.whenStable();
  // The birth date passes its own checks, so the digits in the names alone make the form invalid.
  expect(form.valid).toBe(false);
  identity.componentRef.setInput('isNameVerified', true);
  // The validators are removed in an effect, which has to run before the form is checked again.
  await identity.whenStable();
  expect(form.valid).toBe(true);
});
