import { FormControl, FormGroup } from '@angular/forms';
import { textControl } from '../fields/text-control';
import { Family } from '../people/family.rules';
import { askIfStillEldest, stillEldestControl } from './still-eldest';

function formOf(family: Family, birthDate: string, known = { family, birthDate }) {
  const form = new FormGroup({
    family: new FormControl(family, { nonNullable: true }),
    birthDate: textControl(),
    isStillEldest: stillEldestControl(),
  });
  form.patchValue({ birthDate });
  askIfStillEldest(form, known);
  return form;
}

it('asks whether the eldest’s birth date still holds, once a parent joins', () => {
  const form = formOf(['Self'], '14/03/1978');
  const { family, birthDate, isStillEldest } = form.controls;
  family.setValue(['Self', 'Spouse', 'Son']);
  expect(form.valid).toBe(true);

  family.setValue(['Self', 'Mother']);
  expect(form.valid).toBe(false);
  isStillEldest.setValue('No');
  expect(form.valid).toBe(false);
  birthDate.setValue('01/02/1955');
  expect(isStillEldest.enabled).toBe(false);

  family.setValue(['Self', 'Father', 'Mother']);
  isStillEldest.setValue('Yes');
  family.setValue(['Self', 'Father', 'Mother', 'Son']);
  expect(form.valid).toBe(true);
  family.setValue(['Self', 'Father', 'Mother', 'Mother in Law']);
  expect(isStillEldest.value).toBe(''); // it was said of others
  family.setValue(['Self', 'Mother']);
  expect(form.valid).toBe(true);
});

it.each([
  ['before any date', ['Self'], '', false],
  ['typed and not sent', ['Self', 'Mother'], '14/03/1978', true],
  ['typed together with a date', ['Self', 'Mother'], '01/02/1955', false],
])('with a mother %s', (_, family, birthDate, isAsked) => {
  const form = formOf(family, birthDate, { family: ['Self'], birthDate: '14/03/1978' });
  form.controls.family.setValue(['Self', 'Mother']);
  expect(form.controls.isStillEldest.enabled).toBe(isAsked);
});
