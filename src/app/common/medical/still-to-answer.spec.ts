/*
 * Tests for whom `confirmEveryoneAnsweredNo` opens a dialog, and how it words the title. A
 * replacement for `MatDialog` records the titles and closes without a result. So false means that
 * the user was asked and didn't confirm, and true means that no question was needed.
 */
import { TestBed } from '@angular/core/testing';
import { MatDialog } from '@angular/material/dialog';
import { Injector } from '@angular/core';
import { of } from 'rxjs';
import { AnswerEntries } from './medical.rules';
import { confirmEveryoneAnsweredNo } from './still-to-answer.component';

/**
 * Without names, `who` is empty, so even a "Yes" is about no particular person, as with a
 * household question.
 */
const entry = (answer: 'Yes' | 'No', ...who: string[]) => ({ answer, who, amounts: {} });

/** Returns a list that receives the title of each dialog that opens. */
function watchDialogs(): string[] {
  const titles: string[] = [];
  const open = (_component: unknown, { data }: { data: { title: string } }) => {
    titles.push(data.title);
    return { afterClosed: () => of(undefined) };
  };
  // This must run before the first `TestBed.inject`, because the providers can't be changed after
  // that.
  TestBed.configureTestingModule({ providers: [{ provide: MatDialog, useValue: { open } }] });
  return titles;
}

it.each([
  ['neither has a “Yes”', { treated: entry('No'), smoking: entry('Yes', 'Self') }, 'Isha and Ravi'],
  ['only the household has a “Yes”', { refused: entry('Yes') }, 'Isha and Ravi'],
  ['one of them has a “Yes”', { treated: entry('Yes', 'Son') }, 'Isha'],
  ['each has a “Yes”', { treated: entry('Yes', 'Son'), smoking: entry('Yes', 'Daughter') }, ''],
])('asks to confirm the “No” of new members without a “Yes”: %s', async (_, answers, names) => {
  const asked = watchDialogs();
  const joined = [
    { id: 'Daughter', name: 'Isha' },
    { id: 'Son', name: 'Ravi' },
  ];
  // An empty `names` stands for "no dialog", so the expected result is true and no title is
  // recorded.
  expect(await confirmEveryoneAnsweredNo(TestBed.inject(Injector), joined, answers)).toBe(!names);
  expect(asked).toEqual(names ? [`Answer “No” to every question for ${names}?`] : []);
});

it.each(['smoking', 'vtuMedicalQuestionOne'])(
  'asks about the other answers of somebody of whom the saved quote has only a “Yes” to %s',
  async (question) => {
    const titles = watchDialogs();
    const member = { id: 'Son', name: 'Ravi', answers: { [question]: { yes: true } } };
    const confirm = (treated: object, preset: object) =>
      confirmEveryoneAnsweredNo(TestBed.inject(Injector), [member], {
        treated,
        [question]: preset,
      } as AnswerEntries);
    // The "Yes" was already in the saved answers, so it doesn't spare Ravi the question. It only
    // adds "other" to the title.
    expect(await confirm(entry('No'), entry('Yes', 'Son'))).toBe(false);
    expect(await confirm(entry('No'), entry('No'))).toBe(false);
    expect(titles).toEqual([
      'Answer “No” to every other question for Ravi?',
      'Answer “No” to every question for Ravi?',
    ]);
    // The "Yes" to `treated` isn't in the saved answers, so it counts as just chosen, and nobody
    // is left to ask about.
    expect(await confirm(entry('Yes', 'Son'), entry('Yes', 'Son'))).toBe(true);
  },
);
