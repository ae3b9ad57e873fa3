import { FormControl, FormGroup, FormRecord } from '@angular/forms';
import { YesNo } from '../common.model';
import { enable } from '../fields/enable';
import { textControl } from '../fields/text-control';
import { filled, rule } from '../fields/validators';
import { Person } from '../people/relations';
import { Question, QuestionSection, questionsOf } from './medical.rules';

export type QuestionForm = FormGroup<{
  answer: FormControl<YesNo | ''>;
  who: FormControl<string[]>;
  amounts: FormRecord<FormGroup<{ quantity: FormControl<string>; years: FormControl<string> }>>;
}>;

/** The questions by the names of their answers, for `ui-questions`. */
export function questionForms(
  sections: readonly QuestionSection[],
  people: readonly Person[],
): FormRecord<QuestionForm> {
  const forms = questionsOf(sections).map((one) => [one.answer, questionForm(one, people)]);
  return new FormRecord(Object.fromEntries(forms) as Record<string, QuestionForm>);
}

/**
 * Everything starts at "No", unless that is taken out. What follows a "Yes" is required only after it. With one person, the
 * "Yes" is about that one.
 */
export function questionForm(question: Question, people: readonly Person[]): QuestionForm {
  const answer = new FormControl<YesNo | ''>('No', {
    nonNullable: true,
    validators: filled('Choose an answer'),
  });
  const who = new FormControl<string[]>([], {
    nonNullable: true,
    validators: rule<string[]>(
      (ids) => people.some(({ id }) => ids.includes(id)),
      'Choose at least one person',
    ),
  });
  const amounts: QuestionForm['controls']['amounts'] = new FormRecord({});
  for (const { id } of question.amount ? people : []) {
    const quantity = textControl(filled('Enter how many'));
    const years = textControl(filled('Enter the number of years'));
    amounts.addControl(id, new FormGroup({ quantity, years }));
  }

  const follow = () => {
    const yes = answer.value === 'Yes' && !question.household;
    enable(who, yes);
    if (yes && people.length === 1 && !who.value.includes(people[0].id)) {
      // Whoever has left takes the "Yes" along.
      return who.value.length ? answer.setValue('No') : who.setValue([people[0].id]);
    }
    for (const { id } of people) enable(amounts.controls[id], yes && who.value.includes(id));
  };
  follow();
  answer.valueChanges.subscribe((now) => (now === 'No' ? who.reset() : follow()));
  who.valueChanges.subscribe(follow);
  return new FormGroup({ answer, who, amounts });
}
