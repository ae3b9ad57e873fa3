import { TestBed } from '@angular/core/testing';
import { MatDialog } from '@angular/material/dialog';
import { Injector } from '@angular/core';
import { of } from 'rxjs';
import { confirmNoAnswers } from './still-to-answer.component';

const entry = (answer: 'Yes' | 'No', ...who: string[]) => ({ answer, who, amounts: {} });

/** The titles of the dialogs that open. */
function watchDialogs(): string[] {
  const titles: string[] = [];
  const open = (_component: unknown, { data }: { data: { title: string } }) => {
    titles.push(data.title);
    return { afterClosed: () => of(undefined) };
  };
  TestBed.configureTestingModule({ providers: [{ provide: MatDialog, useValue: { open } }] });
  return titles;
}

it.each([
  ['nothing', { treated: entry('No'), smoking: entry('Yes', 'Self') }, 'Isha and Ravi'],
  ['what holds for the household', { refused: entry('Yes') }, 'Isha and Ravi'],
  ['something of one of them', { treated: entry('Yes', 'Son') }, 'Isha'],
  ['something of each', { treated: entry('Yes', 'Son'), smoking: entry('Yes', 'Daughter') }, ''],
])('after %s was told, asks about the “No” of those who joined', async (_, answers, names) => {
  const asked = watchDialogs();
  const joined = [
    { id: 'Daughter', name: 'Isha' },
    { id: 'Son', name: 'Ravi' },
  ];
  expect(await confirmNoAnswers(TestBed.inject(Injector), joined, answers)).toBe(!names);
  expect(asked).toEqual(names ? [`Answer “No” to every question for ${names}?`] : []);
});

it('asks about the “No” of a smoker whose habits came back without the health answers', async () => {
  const asked = watchDialogs();
  const smoker = { id: 'Son', name: 'Ravi', answers: { smoking: { yes: true } } };
  const answers = { treated: entry('No'), smoking: entry('Yes', 'Son') };
  expect(await confirmNoAnswers(TestBed.inject(Injector), [smoker], answers)).toBe(false);
  expect(asked).toEqual(['Answer “No” to every health question for Ravi?']);
  answers.treated = entry('Yes', 'Son');
  expect(await confirmNoAnswers(TestBed.inject(Injector), [smoker], answers)).toBe(true);
});
