import { ADULT } from '../people/ages';
import { followSelf, peopleForm } from './insured-person.form';
import { Insured } from './insured.rules';

const person = (relationshipWithProposer: string) =>
  ({ relationshipWithProposer, firstName: '', lastName: '', gender: '' }) as Insured;

it("guesses from the proposer's entries until something else is entered", () => {
  const known = ['Self', 'Spouse', 'Son', 'Father in Law'].map(person);
  const form = peopleForm(known, { asks: ['gender'], ageLimits: () => ADULT });
  followSelf(form);
  const { Self: self, Spouse: spouse, Son: son } = form.controls;
  const entries = () =>
    Object.values(form.getRawValue()).map(({ lastName, gender }) => `${lastName} ${gender}`.trim());

  self.patchValue({ lastName: 'Meh', gender: 'Female' });
  self.patchValue({ lastName: 'Mehta', gender: 'Male' });
  expect(entries()).toEqual(['Mehta Male', 'Mehta Female', 'Mehta Male', 'Male']);

  spouse.patchValue({ lastName: 'Rao', gender: 'Male' });
  son.patchValue({ lastName: '' });
  self.patchValue({ lastName: 'Mehra', gender: 'Female' });
  expect(entries()).toEqual(['Mehra Female', 'Rao Male', 'Male', 'Male']);
});

it('corrects the name of a family, and leaves it theirs when somebody else is typed over “Self”', () => {
  const known = ['Self', 'Spouse'].map((relation) => ({
    ...person(relation),
    ...{ firstName: 'Arvind', lastName: 'Metha' },
  }));
  const form = peopleForm(known, { asks: [], ageLimits: () => ADULT });
  followSelf(form);
  const { Self: self, Spouse: spouse } = form.controls;
  self.patchValue({ lastName: 'Mehta' });
  expect(spouse.value.lastName).toBe('Mehta');
  self.patchValue({ firstName: 'Vijay' });
  self.patchValue({ lastName: 'Rao' });
  expect(spouse.value.lastName).toBe('Mehta');
});

it('leaves a family its name while the proposer has none', () => {
  const known = ['Self', 'Spouse', 'Son', 'Father', 'Mother'].map(person);
  const mehta = { firstName: 'Sunita', lastName: 'Mehta' };
  [0, 1].forEach((at) => Object.assign(known[at], mehta));
  Object.assign(known[3], { ...mehta, lastName: 'Rao' });
  const form = peopleForm(known, { asks: [], ageLimits: () => ADULT });
  followSelf(form);
  const { Self: self, Mother: mother } = form.controls;
  const names = () => Object.values(form.getRawValue()).map(({ lastName }) => lastName);
  const type = (...entries: string[]) =>
    entries.forEach((lastName) => self.patchValue({ lastName }));
  mother.patchValue({ firstName: 'Lata' });

  type('Meht', 'M', '');
  expect(names()).toEqual(['', 'Mehta', '', 'Rao', 'Mehta']); // the son has no name yet
  type('M', 'Mehra');
  expect(names()).toEqual(['Mehra', 'Mehra', 'Mehra', 'Rao', 'Mehra']);
});
