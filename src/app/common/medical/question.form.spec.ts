/*
 * Tests how the controls of a question form react to each other: a "Yes" enables the choice of
 * people, and that choice enables the amounts of the chosen people. The tests set values and then
 * read the validity of the form, to which disabled controls don't contribute.
 */
import { createQuestionForm } from './question.form';

const people = [
  { id: 'Self', name: 'Arvind' },
  { id: 'Son', name: 'Rohan' },
];
const smoking = {
  ask: 'Does anyone smoke?',
  answer: 'smoking',
  amount: { unit: 'per day', quantity: 'smokingQuantity', years: 'smokingNumberOfYears' },
};

it('asks for people only after a "Yes", and for amounts only for the chosen people', () => {
  const form = createQuestionForm(smoking, people);
  const { answer, who, amounts } = form.controls;
  expect([answer.value, form.valid]).toEqual(['No', true]);
  form.markAllAsTouched(); // like a submit with errors
  answer.setValue('Yes');
  // The form is invalid because nobody is chosen yet. `markAllAsTouched` also reached the disabled
  // `who`, but that mark must be gone once a "Yes" enables it.
  expect([form.valid, who.touched]).toEqual([false, false]);
  who.setValue(['Daughter']); // no longer in the family
  expect(form.valid).toBe(false);
  who.setValue(['Son']);
  expect(form.valid).toBe(false);
  // Values for Son are enough, because the amounts of Self are still disabled.
  amounts.patchValue({ Son: { quantity: '3', years: '2' } });
  expect(form.valid).toBe(true);
  answer.setValue('No');
  expect([form.valid, who.value]).toEqual([true, []]);
});

it('applies a "Yes" to the only person, and drops the "Yes" of a person who has left', () => {
  const { controls } = createQuestionForm(smoking, people.slice(0, 1));
  controls.answer.setValue('Yes');
  expect(controls.who.value).toEqual(['Self']);
  expect(controls.amounts.controls['Self'].enabled).toBe(true);
  controls.who.setValue(['Son']);
  expect([controls.answer.value, controls.who.value]).toEqual(['No', []]);
});

it('asks nothing more if one answer applies to the whole household', () => {
  const form = createQuestionForm({ ask: 'Refused?', answer: 'refused', household: true }, people);
  form.controls.answer.setValue('Yes');
  expect(form.valid).toBe(true);
});
