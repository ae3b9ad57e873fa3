/*
 * Tests that questions and illness rows work together when they share a page. The test component
 * holds one form with the answers and the illness rows of each person. A change to the answers
 * runs `withAnswers` for each person and swaps the rows if their number has changed, and a signal
 * fed by the form then decides whose rows are shown.
 */
import { ChangeDetectionStrategy, Component, computed } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TestBed } from '@angular/core/testing';
import { FormGroup, FormRecord } from '@angular/forms';
import { IllnessRowsComponent } from './illness-rows.component';
import { IllnessRows, toIllness, toIllnessEntries } from './illness.form';
import { QuestionSection, withAnswers } from './medical.rules';
import { createQuestionForms } from './question.form';
import { QuestionsComponent } from './questions.component';

const HEALTH: QuestionSection = {
  heading: 'Health',
  isHealth: true,
  questions: [{ ask: 'Is anyone being treated?', answer: 'treated' }],
};
const HABITS: QuestionSection = {
  heading: 'Habits',
  questions: [{ ask: 'Does anyone smoke?', answer: 'smoking' }],
};
/**
 * Two sections instead of one, so that the illness rows can stand between them on the page,
 * although all answers share one record in the form.
 */
const SECTIONS = [HEALTH, HABITS];
const PEOPLE = ['Arvind', 'Sunita'].map((name) => ({ id: name, name, answers: {}, illnesses: [] }));

/** Shows questions, illnesses and habits on one page, and adds or removes illness rows after each answer. */
@Component({
  selector: 'ui-all-in-one',
  imports: [IllnessRowsComponent, QuestionsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = form.controls;
    <ui-questions [questions]="health" [questionForms]="fields.answers" [insuredPeople]="people" />
    @for (person of ill(); track person.id) {
      <ui-illness-rows
        [personName]="person.name"
        [illnessRows]="fields.illnesses.controls[person.id]"
      />
    }
    <ui-questions [questions]="habits" [questionForms]="fields.answers" [insuredPeople]="people" />
  `,
})
class AllInOneComponent {
  readonly people = PEOPLE;
  readonly health = HEALTH.questions;
  readonly habits = HABITS.questions;
  /**
   * Both people have an `IllnessRows` from the start, even if it is empty, so the lookups by id
   * below find a control.
   */
  readonly form = new FormGroup({
    answers: createQuestionForms(SECTIONS, PEOPLE),
    illnesses: new FormRecord<IllnessRows>(
      Object.fromEntries(PEOPLE.map(({ id }) => [id, new IllnessRows([])])),
    ),
  });
  private readonly typed = toSignal(this.form.valueChanges);
  readonly ill = computed(() => {
    // Read just to create a dependency. The controls aren't signals, so without this call the list
    // would be computed once and then stay the same.
    this.typed();
    return PEOPLE.filter(({ id }) => this.form.controls.illnesses.controls[id].length);
  });

  constructor() {
    const { answers, illnesses } = this.form.controls;
    // Listens to the answers and not to the whole form, so that replacing illness rows doesn't run
    // this handler again.
    answers.valueChanges.subscribe(() => {
      for (const person of PEOPLE) {
        const rows = illnesses.controls[person.id].getRawValue().map(toIllness);
        const now = withAnswers({ ...person, illnesses: rows }, SECTIONS, answers.getRawValue());
        // The number is enough to compare, because `withAnswers` either keeps the list, appends
        // one row or clears it. Skipping an equal number keeps the existing controls. A first
        // "Yes" for Sunita goes from 0 to 1, so her rows are replaced.
        if (now.illnesses.length === rows.length) continue;
        illnesses.setControl(person.id, new IllnessRows(now.illnesses.map(toIllnessEntries)));
      }
    });
  }
}

it('updates the illness rows when the questions are on the same page', async () => {
  const screen = TestBed.createComponent(AllInOneComponent);
  const page = screen.nativeElement as HTMLElement;
  const { form } = screen.componentInstance;
  // Gives an answer, waits for the page to update, and returns the labels of the rows shown
  // together with the validity of the form.
  const answer = async (value: 'Yes' | 'No', ...who: string[]) => {
    form.controls.answers.controls['treated'].patchValue({ answer: value, who });
    await screen.whenStable();
    const rows = [...page.querySelectorAll<HTMLElement>('[data-of]')];
    return [rows.map(({ dataset }) => dataset['of']), form.valid];
  };
  await screen.whenStable();
  expect(page.querySelectorAll('ui-question')).toHaveLength(2);
  // The form is invalid because the new row is empty and its name, month and state are required.
  expect(await answer('Yes', 'Sunita')).toEqual([['Sunita, illness 1'], false]);

  // A function, because `setControl` replaces the `IllnessRows`, and a reference kept from earlier
  // would point to the old one.
  const rows = () => form.controls.illnesses.controls['Sunita'];
  // The child selector finds the add button, as the remove buttons are nested deeper in the rows.
  page.querySelectorAll<HTMLButtonElement>('ui-illness-rows > button')[0].click();
  await screen.whenStable();
  expect([rows().length, page.querySelectorAll('[data-of]').length]).toEqual([2, 2]);
  // "No" removes both rows, including the one added by hand, and with them the errors that made
  // the form invalid.
  expect(await answer('No')).toEqual([[], true]);
});
