import { FormControl, FormGroup, FormRecord } from '@angular/forms';
import { YesNo } from '../common.model';
import { setEnabled } from '../fields/set-enabled';
import { textControl } from '../fields/text-control';
import { createValidator, required } from '../fields/validators';
import { Person } from '../people/relations';
import { Question, QuestionSection, questionsOf } from './medical.rules';

export type QuestionForm = FormGroup<{
  answer: FormControl<YesNo | ''>;
  who: FormControl<string[]>;
  amounts: FormRecord<FormGroup<{ quantity: FormControl<string>; years: FormControl<string> }>>;
}>;

export function createQuestionForms(
  sections: readonly QuestionSection[],
  people: readonly Person[],
): FormRecord<QuestionForm> {
  const forms = questionsOf(sections).map((question) => [
    question.answer,
    createQuestionForm(question, people),
  ]);
  return new FormRecord(Object.fromEntries(forms) as Record<string, QuestionForm>);
}

/**
 * Creates the form for one question, with "No" as the preset answer. People and amounts are required only after a
 * "Yes". If there is only one person, the "Yes" is about that person.
 */
export function createQuestionForm(question: Question, people: readonly Person[]): QuestionForm {
  const answer = new FormControl<YesNo | ''>('No', {
    nonNullable: true,
    validators: required('Choose an answer'),
  });
  const who = new FormControl<string[]>([], {
    nonNullable: true,
    validators: createValidator<string[]>(
      (ids) => people.some(({ id }) => ids.includes(id)),
      'Choose at least one person',
    ),
  });
  const amounts: QuestionForm['controls']['amounts'] = new FormRecord({});
  for (const { id } of question.amount ? people : []) {
    const quantity = textControl(required('Enter how many'));
    const years = textControl(required('Enter the number of years'));
    amounts.addControl(id, new FormGroup({ quantity, years }));
  }

  const updateRequiredFields = () => {
    const needsPerson = answer.value === 'Yes' && !question.household;
    setEnabled(who, needsPerson);
    if (needsPerson && people.length === 1 && !who.value.includes(people[0].id)) {
      // If the "Yes" was about a person who is no longer insured, the answer becomes "No".
      return who.value.length ? answer.setValue('No') : who.setValue([people[0].id]);
    }
    for (const { id } of people)
      setEnabled(amounts.controls[id], needsPerson && who.value.includes(id));
  };
  updateRequiredFields();
  answer.valueChanges.subscribe((newAnswer) =>
    newAnswer === 'No' ? who.reset() : updateRequiredFields(),
  );
  who.valueChanges.subscribe(updateRequiredFields);
  return new FormGroup({ answer, who, amounts });
}
