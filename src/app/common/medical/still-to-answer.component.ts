import { ChangeDetectionStrategy, Component, computed, Injector, input } from '@angular/core';
import { askToConfirm } from '../look/ask-to-confirm';
import { Person } from '../people/relations';
import { AnswerEntries } from './medical.rules';

function namesOf(people: readonly Person[]): string {
  return new Intl.ListFormat('en-GB').format(people.map(({ name }) => name));
}

/** The text of a message about those who have joined a family that has answered. */
@Component({
  selector: 'ui-still-to-answer',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <strong>Still to answer: {{ names() }}</strong>
    <p>Each “No” below also counts as their answer until you change it.</p>
  `,
})
export class StillToAnswerComponent {
  readonly people = input.required<readonly Person[]>();

  protected readonly names = computed(() => namesOf(this.people()));
}

/** They have a “No” everywhere from the start: nobody may pass that over. */
export async function confirmAllNo(
  injector: Injector,
  newMembers: readonly Person[],
  answers: AnswerEntries,
): Promise<boolean> {
  // A household's “Yes” names nobody.
  const peopleWithYes = Object.values(answers).flatMap(({ answer, who }) =>
    answer === 'Yes' ? who : [],
  );
  const peopleWithNo = newMembers.filter(({ id }) => !peopleWithYes.includes(id));
  if (!peopleWithNo.length) return true;
  return askToConfirm(injector, {
    title: `Answer “No” to every question for ${namesOf(peopleWithNo)}?`,
    text: 'The insurer makes its decision based on the answers.',
    yes: 'Continue',
    no: 'Check the answers',
  });
}
