import { ChangeDetectionStrategy, Component, computed, Injector, input } from '@angular/core';
import { askToConfirm } from '../look/ask-to-confirm';
import { Person } from '../people/relations';
import { AnswerEntries, PersonHealth } from './medical.rules';

function joinNames(people: readonly Person[]): string {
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

  protected readonly names = computed(() => joinNames(this.people()));
}

/**
 * Asks the user to confirm the “No” that was preset to every question for these people. `answers` of a person: those from the
 * saved quote, such as a habit. A “Yes” among them was preset, too, so it doesn't show that anybody has read the questions.
 */
export async function confirmNoAnswers(
  injector: Injector,
  newMembers: readonly (Person & Partial<Pick<PersonHealth, 'answers'>>)[],
  answers: AnswerEntries,
): Promise<boolean> {
  // A household's “Yes” names nobody.
  const peopleWithNo = newMembers.filter(
    ({ id, answers: saved }) =>
      !Object.entries(answers).some(
        ([name, { answer, who }]) => answer === 'Yes' && who.includes(id) && !saved?.[name]?.yes,
      ),
  );
  if (!peopleWithNo.length) return true;
  const hasPresetYes = peopleWithNo.some(({ id }) =>
    Object.values(answers).some(({ answer, who }) => answer === 'Yes' && who.includes(id)),
  );
  return askToConfirm(injector, {
    title: `Answer “No” to every ${hasPresetYes ? 'other ' : ''}question for ${joinNames(peopleWithNo)}?`,
    text: 'The insurer makes its decision based on the answers.',
    confirmLabel: 'Continue',
    cancelLabel: 'Check the answers',
  });
}
