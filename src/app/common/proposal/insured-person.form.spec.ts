/*
 * Checks which last names and genders the relatives' forms get while the proposer's entries
 * change. Each test builds a form from insured people, connects the relatives to "Self" with
 * `prefillRelativesFromProposer`, then changes controls and compares the resulting values. The
 * connection has to exist before the changes, because the relatives follow through `valueChanges`.
 * The recorded people passed to the prefill decide whether a new name counts as a correction or as
 * another person.
 */
import { FormControl } from '@angular/forms';
import { ADULT_AGE_LIMITS } from '../people/ages';
import { createPeopleForm, prefillRelativesFromProposer } from './insured-person.form';
import { Insured } from './insured.rules';

/**
 * The empty gender lets `toInsuredEntries` infer one from the relation, so the son starts as
 * "Male", while the spouse's gender waits for the proposer's.
 */
const person = (relationshipWithProposer: string) =>
  ({ relationshipWithProposer, firstName: '', lastName: '', gender: '' }) as Insured;

it("prefills from the proposer's entries until the user enters something else", () => {
  const known = ['Self', 'Spouse', 'Son', 'Father in Law'].map(person);
  const form = createPeopleForm(known, {
    askedFields: ['gender'],
    getAgeLimits: () => ADULT_AGE_LIMITS,
  });
  prefillRelativesFromProposer(form, known);
  const { Self: self, Spouse: spouse, Son: son } = form.controls;
  const entries = () =>
    Object.values(form.getRawValue()).map(({ lastName, gender }) => `${lastName} ${gender}`.trim());

  self.patchValue({ lastName: 'Meh', gender: 'Female' });
  self.patchValue({ lastName: 'Mehta', gender: 'Male' });
  // "Father in Law" isn't in `SAME_NAME_RELATIONS`, so he gets no last name.
  expect(entries()).toEqual(['Mehta Male', 'Mehta Female', 'Mehta Male', 'Male']);

  spouse.patchValue({ lastName: 'Rao', gender: 'Male' });
  // Clearing a field is an edit, too: '' differs from the last guess "Mehta", so "Mehra" isn't
  // copied to the son.
  son.patchValue({ lastName: '' });
  self.patchValue({ lastName: 'Mehra', gender: 'Female' });
  expect(entries()).toEqual(['Mehra Female', 'Rao Male', 'Male', 'Male']);
});

it('corrects the last name of a family, but keeps it when another person becomes the proposer', () => {
  const known = ['Self', 'Spouse'].map((relation) => ({
    ...person(relation),
    ...{ firstName: 'Arvind', lastName: 'Metha' },
  }));
  const form = createPeopleForm(known, { askedFields: [], getAgeLimits: () => ADULT_AGE_LIMITS });
  prefillRelativesFromProposer(form, known);
  const { Self: self, Spouse: spouse } = form.controls;
  self.patchValue({ lastName: 'Mehta' });
  expect(spouse.value.lastName).toBe('Mehta');
  // This change stores "Mehta" as the spouse's own last name. "Rao" then yields no guess, and the
  // fallback is "Mehta" instead of the recorded "Metha".
  self.patchValue({ firstName: 'Vijay' });
  self.patchValue({ lastName: 'Rao' });
  expect(spouse.value.lastName).toBe('Mehta');
});

it('keeps the last names of a family while that of the proposer is empty', () => {
  const known = ['Self', 'Spouse', 'Son', 'Father', 'Mother'].map(person);
  const mehta = { firstName: 'Sunita', lastName: 'Mehta' };
  [0, 1].forEach((at) => Object.assign(known[at], mehta));
  // "Rao" differs from the first guess "Mehta", so the father's name counts as edited and stays.
  Object.assign(known[3], { ...mehta, lastName: 'Rao' });
  const form = createPeopleForm(known, { askedFields: [], getAgeLimits: () => ADULT_AGE_LIMITS });
  prefillRelativesFromProposer(form, known);
  const { Self: self, Mother: mother } = form.controls;
  const names = () => Object.values(form.getRawValue()).map(({ lastName }) => lastName);
  const type = (...entries: string[]) =>
    entries.forEach((lastName) => self.patchValue({ lastName }));
  // The mother's last name was prefilled with "Mehta". Entering her first name makes it her own,
  // so she keeps it when the proposer's is emptied, while the son falls back to ''.
  mother.patchValue({ firstName: 'Lata' });

  type('Meht', 'M', '');
  expect(names()).toEqual(['', 'Mehta', '', 'Rao', 'Mehta']); // the son has no name yet
  type('M', 'Mehra');
  expect(names()).toEqual(['Mehra', 'Mehra', 'Mehra', 'Rao', 'Mehra']);
});

/** Deletes the old text and types the new one, letter by letter. */
function type(control: FormControl<string>, text: string): void {
  while (control.value) control.setValue(control.value.slice(0, -1));
  for (const letter of text) control.setValue(control.value + letter);
}

it.each([
  ['copies a correction', 'Arvind Metha', 'Arvind Metha', 'Arvind Mehta', 'Mehta'],
  ['copies a correction of both names', 'Arwind Metha', 'Arwind Metha', 'Arvind Mehta', 'Mehta'],
  [
    'keeps it when only the proposer changes the last name',
    'Sunita Desai',
    'Sunita Desai',
    'Sunita Kulkarni',
    'Desai',
  ],
  [
    'keeps it when another person becomes the proposer',
    'Arvind Rao',
    'Arvind Rao',
    'Kamala Rathore',
    'Rao',
  ],
  ['copies the first entry', '', '', 'Arvind Sharma', 'Sharma'],
  [
    'copies any name if so far only the proposer had one, from sending the price',
    'Arvind Kumar alone',
    'Arvind Kumar alone',
    'Arvind Mehta',
    'Mehta',
  ],
  [
    'copies any change of a draft, also after a reload',
    '',
    'Arvind Sharma',
    'Arvind Mehta',
    'Mehta',
  ],
])('prefills the last name of the family: %s', (_, accepted, opened, typed, family) => {
  const [known, draft] = [accepted, opened].map((name) => {
    const [firstName = '', lastName = '', isAlone] = name.split(' ');
    return ['Self', 'Spouse', 'Son'].map((one) => ({
      ...person(one),
      ...((!isAlone || one === 'Self') && { firstName, lastName }),
    }));
  });
  const form = createPeopleForm(draft, { askedFields: [], getAgeLimits: () => ADULT_AGE_LIMITS });
  prefillRelativesFromProposer(form, known);
  const { Self: self, ...others } = form.controls;
  const [firstName, lastName] = typed.split(' ');
  // The first name goes first because `isSharedLastName` compares both names at each change of the
  // last name. Once "Kamala" has replaced "Arvind", "Rathore" isn't copied over "Rao".
  type(self.controls.firstName, firstName);
  type(self.controls.lastName, lastName);
  expect(Object.values(others).map(({ value }) => value.lastName)).toEqual([family, family]);
});
