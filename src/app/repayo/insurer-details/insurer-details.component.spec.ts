/*
 * Checks when the form asks users to confirm a default "No". The saved sale has no health answers,
 * and the record passed to `confirm` does. If both answers are "No", one dialog must open; a "Yes"
 * to the second question must open none.
 */
import { TestBed } from '@angular/core/testing';
import { MatDialog } from '@angular/material/dialog';
import { provideRouter } from '@angular/router';
import { of } from 'rxjs';
import { Borrower } from '../repayo.model';
import { REPAYO } from '../repayo.product';
import { RepayoService } from '../repayo.service';
import InsurerDetailsComponent from './insurer-details.component';

it.each([
  ['No', ['Answer “No” to every question for Arvind?']],
  ['Yes', []],
] as const)(
  'after a “%s” to a question that the saved quote has no answer to, asks to confirm %j',
  async (answer, expectedTitles) => {
    const titles: string[] = [];
    // Stands in for the dialog: it notes the title and closes at once without a result.
    const open = (_component: unknown, { data }: { data: { title: string } }) => {
      titles.push(data.title);
      return { afterClosed: () => of(undefined) };
    };
    TestBed.configureTestingModule({
      providers: [
        provideRouter([]),
        { provide: MatDialog, useValue: { open } },
        { provide: RepayoService, useValue: {} },
      ],
    });
    const record = REPAYO.newRecord();
    const named = { firstName: 'Arvind', nomineeLastName: '.', dateOfBirth: '14/03/1978' };
    Object.assign(record.insuredDetails[0], named);
    // Stored before the answers are added below, so the saved sale lacks them.
    sessionStorage.setItem(REPAYO.recordKey, JSON.stringify(record));
    // The constructor calls `inject`, so it needs an injection context. The template isn't
    // rendered.
    const screen = TestBed.runInInjectionContext(() => new InsurerDetailsComponent());

    const medicalDetails = { medicalQuestionOne: 'No', medicalQuestionTwo: answer };
    Object.assign(record.insuredDetails[0], { medicalDetails } as Partial<Borrower>);
    await screen['insuredFormSettings'].confirm!(record);
    expect(titles).toEqual(expectedTitles);
  },
);
