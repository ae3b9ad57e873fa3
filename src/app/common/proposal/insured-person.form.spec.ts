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
