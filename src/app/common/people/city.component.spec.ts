import { TestBed } from '@angular/core/testing';
import { FormGroup } from '@angular/forms';
import { of, Subject } from 'rxjs';
import { LookupClient } from '../backend/lookup-client';
import { accepted, NO_REPLY, Outcome, refused } from '../backend/outcome';
import { repeatOpenChecks } from '../fields/repeat-checks';
import { textControl } from '../fields/text-control';
import { CityComponent } from './city.component';
import { cityForm } from './city.form';

it('takes a city whose state is known before the list of cities has come', () => {
  const list = new Subject<Outcome<readonly string[]>>();
  const getState = vi.fn(() => new Subject());
  const lookups = { getCityList: () => list, getState };
  TestBed.configureTestingModule({ providers: [{ provide: LookupClient, useValue: lookups }] });
  const form = cityForm();
  form.setValue({ city: 'Pune', state: 'Maharashtra' });
  const field = TestBed.createComponent(CityComponent);
  field.componentRef.setInput('form', form);
  field.detectChanges();
  form.controls.city.updateValueAndValidity();
  expect([form.valid, form.value.state]).toEqual([true, 'Maharashtra']);

  list.next(accepted(['Nashik', 'Pune']));
  expect([form.valid, getState.mock.calls.length]).toEqual([true, 0]);
  form.controls.city.setValue('Nashi');
  expect([form.valid, form.value.state]).toEqual([false, '']);
});

it.each([
  ['a state', accepted('Maharashtra'), 'Maharashtra'],
  ['no known state', refused('', '', 'unknown-city'), ''],
  ['no answer, and asks again with the next step', NO_REPLY, ''],
])('waits for the state of a city: %s', (_, outcome, expected) => {
  const states: Subject<Outcome<string>>[] = [];
  const getState = () => {
    states.push(new Subject());
    return states.at(-1)!;
  };
  const lookups = { getCityList: () => of(accepted(['Pune'])), getState };
  TestBed.configureTestingModule({ providers: [{ provide: LookupClient, useValue: lookups }] });
  const form = cityForm();
  const field = TestBed.createComponent(CityComponent);
  field.componentRef.setInput('form', form);
  field.detectChanges();
  const answer = (outcome: Outcome<string>) => {
    states.at(-1)!.next(outcome);
    states.at(-1)!.complete();
    return [form.valid, form.value.state];
  };

  form.controls.city.setValue('Pune');
  expect(form.pending).toBe(true);
  expect(answer(outcome)).toEqual([true, expected]);
  repeatOpenChecks(form);
  const isAsked = outcome === NO_REPLY;
  expect([form.pending, states.length]).toEqual(isAsked ? [true, 2] : [false, 1]);
  if (isAsked) expect(answer(accepted('Goa'))).toEqual([true, 'Goa']);
});

describe('while look-ups hang', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  function open(inputs: object) {
    const [list, state] = [
      new Subject<Outcome<readonly string[]>>(),
      new Subject<Outcome<string>>(),
    ];
    const lookups = { getCityList: () => list, getState: () => state };
    TestBed.configureTestingModule({ providers: [{ provide: LookupClient, useValue: lookups }] });
    const form = cityForm();
    const field = TestBed.createComponent(CityComponent);
    for (const [name, value] of Object.entries({ form, ...inputs })) {
      field.componentRef.setInput(name, value);
    }
    field.detectChanges();
    return { form, list, state };
  }

  it('takes a city as it is typed, and its state when that comes', async () => {
    const { form, state } = open({ needsState: true });
    form.controls.city.setValue('Pune');
    await vi.advanceTimersByTimeAsync(3_000);
    expect(form.pending).toBe(true);
    await vi.advanceTimersByTimeAsync(1_000);
    expect([form.valid, form.value.state]).toEqual([true, '']);
    state.next(accepted('Maharashtra'));
    expect([form.valid, form.value.state]).toEqual([true, 'Maharashtra']);
  });

  it('takes back a city of which it turns out late that the insurer knows no state', async () => {
    const { form, state } = open({ needsState: true });
    form.controls.city.setValue('Nowhere');
    await vi.advanceTimersByTimeAsync(4_000);
    state.next(refused('', '', 'unknown-city'));
    expect(form.valid).toBe(false);
  });

  it('takes none where the price rests on it, until the list comes', async () => {
    const { form, list, state } = open({ needsListedCity: true });
    form.controls.city.setValue('Pune');
    await vi.advanceTimersByTimeAsync(4_000);
    expect(form.valid).toBe(false);
    list.next(accepted(['Pune']));
    state.next(accepted('Maharashtra'));
    expect(form.valid).toBe(true);
  });
});

it('finds the state of a fixed city, with the next step if no answer came before', () => {
  const answers = [NO_REPLY, accepted('Maharashtra')];
  const lookups = { getState: () => of(answers.shift()!) };
  TestBed.configureTestingModule({ providers: [{ provide: LookupClient, useValue: lookups }] });
  const form = cityForm();
  form.setValue({ city: 'Pune', state: '' });
  form.controls.city.disable();
  const field = TestBed.createComponent(CityComponent);
  field.componentRef.setInput('form', form);
  field.detectChanges();
  expect([form.valid, form.getRawValue().state]).toEqual([true, '']);
  repeatOpenChecks(form);
  expect([form.valid, form.getRawValue().state]).toEqual([true, 'Maharashtra']);
});

it('asks for no state once an optional city is taken back', () => {
  const getState = vi.fn(() => of(NO_REPLY));
  const lookups = { getCityList: () => of(accepted(['Pune'])), getState };
  TestBed.configureTestingModule({ providers: [{ provide: LookupClient, useValue: lookups }] });
  const form = cityForm();
  form.setValue({ city: 'Pune', state: 'Maharashtra' });
  const field = TestBed.createComponent(CityComponent);
  field.componentRef.setInput('form', form);
  field.componentRef.setInput('optional', true);
  field.detectChanges();
  form.controls.city.setValue('');
  expect([form.valid, form.value.state]).toEqual([true, '']);
  expect(getState).not.toHaveBeenCalled();
});

it('asks for no state where the form has none', () => {
  const lookups = { getCityList: () => of(accepted(['Pune'])), getState: vi.fn() };
  TestBed.configureTestingModule({ providers: [{ provide: LookupClient, useValue: lookups }] });
  const form = new FormGroup({ city: textControl() });
  const field = TestBed.createComponent(CityComponent);
  field.componentRef.setInput('form', form);
  field.componentRef.setInput('needsState', true);
  field.detectChanges();
  const validity = ['', 'Goa', 'Pune'].map((city) => {
    form.setValue({ city });
    return form.status;
  });
  expect(validity).toEqual(['INVALID', 'INVALID', 'VALID']);
  expect(lookups.getState).not.toHaveBeenCalled();
});
