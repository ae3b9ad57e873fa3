import { ChangeDetectionStrategy, Component, computed, Injector, input } from '@angular/core';
import { askToConfirm } from '../look/ask-to-confirm';
import { Person } from '../people/relations';
import { AnswerEntries, PersonHealth } from './medical.rules';

function joinNames(people: readonly Person[]): string {
  return new Intl.ListFormat('en-GB').format(people.map(({ name }) => name));
}

@Component({
  selector: 'ui-still-to-answer',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <strong>Still to answer: {{ joinedNames() }}</strong>
    <p>Each “No” below also counts as their answer until you change it.</p>
  `,
})
export class StillToAnswerComponent {
  readonly peopleStillToAnswer = input.required<readonly Person[]>();

  protected readonly joinedNames = computed(() => joinNames(this.peopleStillToAnswer()));
}

/**
 * Asks the user to confirm the preset “No” answers of people who haven't answered yet. Doesn't ask about people for
 * whom the user has just chosen a “Yes”. A “Yes” that was already in the record doesn't count.
 */
export async function confirmEveryoneAnsweredNo(
  injector: Injector,
  peopleStillToAnswer: readonly (Person & Partial<Pick<PersonHealth, 'answers'>>)[],
  enteredAnswers: AnswerEntries,
): Promise<boolean> {
  const peopleWithNo = peopleStillToAnswer.filter(
    ({ id, answers: savedAnswers }) =>
      !Object.entries(enteredAnswers).some(
        ([questionKey, { answer, who }]) =>
          answer === 'Yes' && who.includes(id) && !savedAnswers?.[questionKey]?.yes,
      ),
  );
  if (!peopleWithNo.length) return true;
  const hasSavedYes = peopleWithNo.some(({ id }) =>
    Object.values(enteredAnswers).some(({ answer, who }) => answer === 'Yes' && who.includes(id)),
  );
  return askToConfirm(injector, {
    title: `Answer “No” to every ${hasSavedYes ? 'other ' : ''}question for ${joinNames(peopleWithNo)}?`,
    text: 'The insurer makes its decision based on the answers.',
    confirmLabel: 'Continue',
    cancelLabel: 'Check the answers',
  });
}
