import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { LookupClient } from '../backend/lookup-client';
import { accepted, Outcome } from '../backend/outcome';
import { CityComponent, placeForm } from './city.component';

it('takes a city whose state is known before the list of cities has come', () => {
  const list = new Subject<Outcome<readonly string[]>>();
  const getState = vi.fn(() => new Subject());
  const lookups = { getCityList: () => list, getState };
  TestBed.configureTestingModule({ providers: [{ provide: LookupClient, useValue: lookups }] });
  const form = placeForm();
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
