/*
 * Drives the insurer form through the component with stubbed look-ups, and checks what happens to
 * the name and branch as lists arrive or fail. The inputs are set before the first
 * `detectChanges`, because `ngOnInit` then reads them and adds the validators under test. After
 * that, the tests change the form controls directly, and replies reach the form through those
 * validators.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { of, Subject } from 'rxjs';
import { acceptedOutcome, Outcome, refusedOutcome } from '../../common/backend/outcome';
import { createInsurerForm, InsurerComponent } from './insurer.component';
import { Insurer, MotorLookUps } from './motor-look-ups';

it.each([
  ['that was typed before the insurer turns out to have none', '', '1-N', acceptedOutcome([]), ''],
  [
    'from the record if the list fails to load',
    '1-NORTH',
    '1-NORTH',
    refusedOutcome('Down'),
    '1-NORTH',
  ],
  [
    'from the record if it is no longer listed',
    '1-NORTH',
    '1-NORTH',
    acceptedOutcome(['2-SOUTH']),
    '1-NORTH',
  ],
])('keeps or clears a branch %s', async (_, before, typed, answer, kept) => {
  vi.useFakeTimers();
  const branches = new Subject<Outcome<readonly string[]>>();
  const lookUps = {
    loadInsurerBranches: () => branches,
    loadBranchAddress: () => of(acceptedOutcome('')),
  };
  TestBed.configureTestingModule({ providers: [{ provide: MotorLookUps, useValue: lookUps }] });
  const fixture = TestBed.createComponent(InsurerComponent);
  const form = createInsurerForm();
  // `before && 'Sagar'` gives '' for the first row, so choosing the insurer there counts as a
  // change and empties the branch. In the other rows the name stays the same, so the saved branch
  // survives.
  const initialEntries = { name: before && 'Sagar', branch: before, address: '' };
  form.setValue(initialEntries);
  const insurerLoader = { options: () => [{ id: '7', value: 'Sagar' }], load: () => undefined };
  for (const [name, value] of Object.entries({ form, initialEntries, insurerLoader })) {
    fixture.componentRef.setInput(name, value);
  }
  fixture.detectChanges();
  form.controls.name.setValue('Sagar');
  form.controls.branch.setValue(typed);
  // The look-up waits 400 ms before it asks for the branches. A `Subject` doesn't replay, so a
  // reply sent earlier would be lost.
  await vi.advanceTimersByTimeAsync(500);
  branches.next(answer);
  branches.complete();
  // An empty or failed reply disables the branch, and `value` would leave out a disabled control.
  expect(form.getRawValue().branch).toBe(kept);
  expect(form.controls.branch.errors).toBeNull();
  vi.useRealTimers();
});

it("accepts any insurer's name until the list has loaded", () => {
  const lookUps = { loadInsurerBranches: () => of(acceptedOutcome([])) };
  TestBed.configureTestingModule({ providers: [{ provide: MotorLookUps, useValue: lookUps }] });
  const fixture = TestBed.createComponent(InsurerComponent);
  const form = createInsurerForm();
  // This must be a signal, because the component's effect validates the name again only when it
  // sees the list change.
  const listed = signal<readonly Insurer[]>([]);
  const inputs = {
    form,
    initialEntries: { name: '', branch: '', address: '' },
    insurerLoader: { options: listed, load: () => undefined },
  };
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  fixture.detectChanges();
  form.controls.name.setValue('Narmada');
  expect([form.valid, form.controls.branch.enabled]).toEqual([true, false]);
  listed.set([{ id: '7', value: 'Sagar' }]);
  fixture.detectChanges();
  expect(form.valid).toBe(false);
});
