import { questionForm } from './question.form';

const people = [
  { id: 'Self', name: 'Arvind' },
  { id: 'Son', name: 'Rohan' },
];
const smoking = {
  ask: 'Does anyone smoke?',
  answer: 'smoking',
  amount: { unit: 'per day', quantity: 'smokingQuantity', years: 'smokingNumberOfYears' },
};

it('asks for people and amounts only after a "Yes", and only for those concerned', () => {
  const form = questionForm(smoking, people);
  const { answer, who, amounts } = form.controls;
  expect([answer.value, form.valid]).toEqual(['No', true]);
  form.markAllAsTouched(); // as a refused form is
  answer.setValue('Yes');
  expect([form.valid, who.touched]).toEqual([false, false]);
  who.setValue(['Daughter']); // no longer in the family
  expect(form.valid).toBe(false);
  who.setValue(['Son']);
  expect(form.valid).toBe(false);
  amounts.patchValue({ Son: { quantity: '3', years: '2' } });
  expect(form.valid).toBe(true);
  answer.setValue('No');
  expect([form.valid, who.value]).toEqual([true, []]);
});

it('takes a "Yes" for that of the only person, but not that of somebody who has left', () => {
  const { controls } = questionForm(smoking, people.slice(0, 1));
  controls.answer.setValue('Yes');
  expect(controls.who.value).toEqual(['Self']);
  expect(controls.amounts.controls['Self'].enabled).toBe(true);
  controls.who.setValue(['Son']);
  expect([controls.answer.value, controls.who.value]).toEqual(['No', []]);
});

it('asks nothing more when one answer holds for everybody', () => {
  const form = questionForm({ ask: 'Refused?', answer: 'refused', household: true }, people);
  form.controls.answer.setValue('Yes');
  expect(form.valid).toBe(true);
});
