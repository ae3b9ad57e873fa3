/*
 * Checks when `CityComponent` accepts a city, when it looks up the state, and what it does if
 * replies are late or don't come. The tests run the real component with a fake `LookupClient` and
 * read the results from the form. A `Subject` holds a reply back until the test sends it, while
 * `of` replies at once. The first `detectChanges` runs `ngOnInit`, which adds the validators, so
 * the form and the inputs are prepared before it.
 */
import { TestBed } from '@angular/core/testing';
import { FormGroup } from '@angular/forms';
import { of, Subject } from 'rxjs';
import { LookupClient } from '../backend/lookup-client';
import { acceptedOutcome, NO_REPLY, Outcome, refusedOutcome } from '../backend/outcome';
import { revalidateFieldsNeedingRecheck } from '../fields/repeat-checks';
import { textControl } from '../fields/text-control';
import { CityComponent } from './city.component';
import { createCityForm } from './city.form';

it('accepts a city with a known state before the list of cities has loaded', () => {
  const list = new Subject<Outcome<readonly string[]>>();
  const getState = vi.fn(() => new Subject());
  const lookups = { getCityList: () => list, getState };
  TestBed.configureTestingModule({ providers: [{ provide: LookupClient, useValue: lookups }] });
  const form = createCityForm();
  form.setValue({ city: 'Pune', state: 'Maharashtra' });
  const field = TestBed.createComponent(CityComponent);
  field.componentRef.setInput('form', form);
  field.detectChanges();
  // Runs the validators again while the list is still empty. Pune passes because it came with its
  // state, which also makes a lookup unnecessary.
  form.controls.city.updateValueAndValidity();
  expect([form.valid, form.value.state]).toEqual([true, 'Maharashtra']);

  list.next(acceptedOutcome(['Nashik', 'Pune']));
  expect([form.valid, getState.mock.calls.length]).toEqual([true, 0]);
  // Not in the loaded list, so the city is refused without a lookup. The state of the previous
  // city must not stay behind, so it is emptied too.
  form.controls.city.setValue('Nashi');
  expect([form.valid, form.value.state]).toEqual([false, '']);
});

it.each([
  ['a state', acceptedOutcome('Maharashtra'), 'Maharashtra'],
  ['no known state', refusedOutcome('', '', 'unknown-city'), ''],
  ['no reply, and asks again with the next step', NO_REPLY, ''],
])('waits for the state of a city: %s', (_, outcome, expected) => {
  // Keeps one subject per lookup, so that the length is the number of lookups and the last one is
  // the lookup to answer.
  const states: Subject<Outcome<string>>[] = [];
  const getState = () => {
    states.push(new Subject());
    return states.at(-1)!;
  };
  const lookups = { getCityList: () => of(acceptedOutcome(['Pune'])), getState };
  TestBed.configureTestingModule({ providers: [{ provide: LookupClient, useValue: lookups }] });
  const form = createCityForm();
  const field = TestBed.createComponent(CityComponent);
  field.componentRef.setInput('form', form);
  field.detectChanges();
  const answer = (outcome: Outcome<string>) => {
    states.at(-1)!.next(outcome);
    states.at(-1)!.complete();
    return [form.valid, form.value.state];
  };

  // The list has already loaded, so the lookup starts without the typing pause and no fake timers
  // are needed.
  form.controls.city.setValue('Pune');
  expect(form.pending).toBe(true);
  // An unknown state is no error here, because `requiresKnownState` is false by default.
  expect(answer(outcome)).toEqual([true, expected]);
  revalidateFieldsNeedingRecheck(form);
  // Only a missing reply leaves the city unchecked. A refusal is an answer too: the city is then
  // remembered as checked, and its state isn't looked up again.
  const isAsked = outcome === NO_REPLY;
  expect([form.pending, states.length]).toEqual(isAsked ? [true, 2] : [false, 1]);
  if (isAsked) expect(answer(acceptedOutcome('Goa'))).toEqual([true, 'Goa']);
});

describe('without a reply from the back end', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  // Opens the field with neither reply sent yet. The test sends them later through the returned
  // subjects.
  function open(inputs: object) {
    const [list, state] = [
      new Subject<Outcome<readonly string[]>>(),
      new Subject<Outcome<string>>(),
    ];
    const lookups = { getCityList: () => list, getState: () => state };
    TestBed.configureTestingModule({ providers: [{ provide: LookupClient, useValue: lookups }] });
    const form = createCityForm();
    const field = TestBed.createComponent(CityComponent);
    for (const [name, value] of Object.entries({ form, ...inputs })) {
      field.componentRef.setInput(name, value);
    }
    field.detectChanges();
    return { form, list, state };
  }

  it('accepts a typed city, and fills in its state after a late reply', async () => {
    const { form, state } = open({ requiresKnownState: true });
    form.controls.city.setValue('Pune');
    // The list is empty, so the first 400 ms are the typing pause. The lookup has then waited
    // 2,600 ms here and is still pending. After the next second it has waited 3,600 ms, and the
    // city is accepted without a state.
    await vi.advanceTimersByTimeAsync(3_000);
    expect(form.pending).toBe(true);
    await vi.advanceTimersByTimeAsync(1_000);
    expect([form.valid, form.value.state]).toEqual([true, '']);
    state.next(acceptedOutcome('Maharashtra'));
    expect([form.valid, form.value.state]).toEqual([true, 'Maharashtra']);
  });

  it('refuses a city after a late reply that its state is unknown', async () => {
    const { form, state } = open({ requiresKnownState: true });
    form.controls.city.setValue('Nowhere');
    await vi.advanceTimersByTimeAsync(4_000);
    // Until this reply, the city was accepted although its state was missing. Now it is certain
    // that there is none, which `requiresKnownState` turns into an error.
    state.next(refusedOutcome('', '', 'unknown-city'));
    expect(form.valid).toBe(false);
  });

  it('accepts no city before the list has loaded if the price depends on the city', async () => {
    const { form, list, state } = open({ requiresLoadedCityList: true });
    form.controls.city.setValue('Pune');
    await vi.advanceTimersByTimeAsync(4_000);
    expect(form.valid).toBe(false);
    // The list must come first. Its arrival validates the city again, and only then does a lookup
    // subscribe to `state`. A subject doesn't repeat earlier values, so a state sent before that
    // would be lost.
    list.next(acceptedOutcome(['Pune']));
    state.next(acceptedOutcome('Maharashtra'));
    expect(form.valid).toBe(true);
  });
});

it('looks up the state of a fixed city, and again with the next step if there was no reply', () => {
  // One reply per lookup. Once the state is filled in, the validator returns early, so no third
  // lookup asks for a reply that isn't there.
  const answers = [NO_REPLY, acceptedOutcome('Maharashtra')];
  // Needs no `getCityList`, because the list isn't loaded at the start for a disabled city.
  const lookups = { getState: () => of(answers.shift()!) };
  TestBed.configureTestingModule({ providers: [{ provide: LookupClient, useValue: lookups }] });
  const form = createCityForm();
  form.setValue({ city: 'Pune', state: '' });
  // Must come before the component starts, because `ngOnInit` checks this once to decide whether
  // the state control gets the lookup.
  form.controls.city.disable();
  const field = TestBed.createComponent(CityComponent);
  field.componentRef.setInput('form', form);
  field.detectChanges();
  expect([form.valid, form.getRawValue().state]).toEqual([true, '']);
  revalidateFieldsNeedingRecheck(form);
  expect([form.valid, form.getRawValue().state]).toEqual([true, 'Maharashtra']);
});

it('looks up no state after an optional city is cleared', () => {
  const getState = vi.fn(() => of(NO_REPLY));
  const lookups = { getCityList: () => of(acceptedOutcome(['Pune'])), getState };
  TestBed.configureTestingModule({ providers: [{ provide: LookupClient, useValue: lookups }] });
  const form = createCityForm();
  form.setValue({ city: 'Pune', state: 'Maharashtra' });
  const field = TestBed.createComponent(CityComponent);
  field.componentRef.setInput('form', form);
  field.componentRef.setInput('isCityOptional', true);
  field.detectChanges();
  // An empty city ends the check before any lookup, and the change empties the state that belonged
  // to Pune.
  form.controls.city.setValue('');
  expect([form.valid, form.value.state]).toEqual([true, '']);
  expect(getState).not.toHaveBeenCalled();
});

it('looks up no state if the form has no field for it', () => {
  const lookups = { getCityList: () => of(acceptedOutcome(['Pune'])), getState: vi.fn() };
  TestBed.configureTestingModule({ providers: [{ provide: LookupClient, useValue: lookups }] });
  const form = new FormGroup({ city: textControl() });
  const field = TestBed.createComponent(CityComponent);
  field.componentRef.setInput('form', form);
  // Would refuse every city if it were applied here, as there is never a state. The check is added
  // only to forms with a state control, so Pune is valid at once and not pending.
  field.componentRef.setInput('requiresKnownState', true);
  field.detectChanges();
  const validity = ['', 'Goa', 'Pune'].map((city) => {
    form.setValue({ city });
    return form.status;
  });
  expect(validity).toEqual(['INVALID', 'INVALID', 'VALID']);
  expect(lookups.getState).not.toHaveBeenCalled();
});
