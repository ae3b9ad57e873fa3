/*
 * Checks both directions between the text control and the calendar: a date set as text is selected
 * there, and a clicked day comes back as text.
 */
import { TestBed } from '@angular/core/testing';
import { FormControl } from '@angular/forms';
import { DateComponent } from './date.component';

it('gives a picked date as text, and shows a typed one in the calendar', async () => {
  const f = TestBed.createComponent(DateComponent);
  const control = new FormControl('', { nonNullable: true });
  f.componentRef.setInput('label', 'Birth date');
  f.componentRef.setInput('control', control);
  await f.whenStable();
  control.setValue('14/03/1978');
  await f.whenStable();
  f.nativeElement.querySelector('button').click();
  await f.whenStable();
  // The calendar opens in an overlay outside the component's element, so the cells are looked up
  // in the whole document.
  const day = [...document.querySelectorAll<HTMLElement>('.mat-calendar-body-cell')];
  expect(document.querySelector('.mat-calendar-body-selected')!.textContent!.trim()).toBe('14');
  // The calendar shows the month of the selected date, so day 20 means 20 March 1978.
  day.find((d) => d.textContent!.trim() === '20')!.click();
  await f.whenStable();
  expect(control.value).toBe('20/03/1978');
  expect(f.nativeElement.querySelector('input').value).toBe('20/03/1978');
});
