import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  inject,
  input,
  OnInit,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AbstractControl, AsyncValidatorFn, ValidationErrors } from '@angular/forms';
import { map, Observable, of, switchMap, timer } from 'rxjs';
import { brieflyAtFirst } from '../backend/briefly';
import { checkBriefly } from '../backend/check-briefly';
import { LookupClient } from '../backend/lookup-client';
import { isUnanswered } from '../backend/outcome';
import { SearchSelectComponent } from '../fields/search-select.component';
import { filled, rule } from '../fields/validators';
import { ASKS_STATE_AS, PlaceForm } from './city.form';

const NO_STATE = 'We could not find the state of this city. Choose another city';
const NO_LIST = 'The list of cities did not load. Open this field to try again';
/** Between two keys, in milliseconds */
const PAUSE = 400;

/** A city of the insurer's list. The state follows from it, as far as the insurer tells it. */
@Component({
  selector: 'ui-city',
  imports: [SearchSelectComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-search-select
      [label]="optional() ? 'City (optional)' : 'City'"
      [control]="form().controls.city"
      [options]="cities()"
    />
  `,
  host: { '(focusin)': 'loadCities()' },
})
export class CityComponent implements OnInit {
  readonly form = input.required<PlaceForm>();
  /** Some prices are only for listed cities: as long as there is no list, none will do. Elsewhere a typed one counts. */
  readonly needsList = input(false, { transform: booleanAttribute });
  /** A city of which the insurer knows no state won't do. */
  readonly needsState = input(false, { transform: booleanAttribute });
  /** For a screen that comes before it has to be known. */
  readonly optional = input(false, { transform: booleanAttribute });

  private readonly lookups = inject(LookupClient);
  private readonly asksStateAs = inject(ASKS_STATE_AS);
  private readonly closed = inject(DestroyRef);
  private loading = false;
  /** The last city whose state was looked up, or known from the start. */
  private settled = '';
  protected readonly cities = signal<readonly string[]>([]);

  ngOnInit(): void {
    const { city, state } = this.form().controls;
    const known = (!state || state.value) && city.value; // the list may come late, or not at all
    const isTaken = (name: string) =>
      name === known || (this.cities().length ? this.cities().includes(name) : !this.needsList());
    const rules = [
      ...(this.optional() ? [] : filled('Choose the city')),
      rule(isTaken, () => (this.cities().length ? 'Choose a city from the list' : NO_LIST)),
    ];
    this.settled = known;
    city.addValidators(rules);
    if (state) city.addAsyncValidators(this.findState);
    this.closed.onDestroy(() => {
      city.removeValidators(rules);
      city.removeAsyncValidators(this.findState);
      state?.removeAsyncValidators(this.findMissingState);
    });
    city.valueChanges.pipe(takeUntilDestroyed(this.closed)).subscribe((typed) => {
      if (typed !== this.settled) this.settle('', '');
    });
    if (!city.disabled) return this.loadCities();
    state?.addAsyncValidators(this.findMissingState);
    state?.updateValueAndValidity();
  }

  private readonly findState: AsyncValidatorFn = (city) => {
    const chosen = city.value as string;
    if (!chosen || chosen === this.settled) return of(this.stateProblem());
    const pause = this.cities().length ? of(0) : timer(PAUSE); // nobody types a listed one to its end
    return pause.pipe(switchMap(() => this.lookUpState(city, chosen)));
  };

  /** Of a fixed city, which nobody can change here. */
  private readonly findMissingState: AsyncValidatorFn = (state) => {
    const chosen = this.form().controls.city.value;
    if (state.value || chosen === this.settled) return of(null);
    return this.lookUpState(state, chosen).pipe(map(() => null));
  };

  private lookUpState(field: AbstractControl, chosen: string): Observable<ValidationErrors | null> {
    return checkBriefly(field, this.lookups.getState(chosen, this.asksStateAs), (outcome) => {
      const isOver = this.closed.destroyed || chosen !== this.form().controls.city.value;
      if (isOver || isUnanswered(outcome)) return null;
      this.settle(chosen, outcome.ok ? outcome.value : '');
      return this.stateProblem();
    });
  }

  private settle(city: string, state: string): void {
    this.settled = city;
    const { controls } = this.form();
    // For a fixed city nobody has typed anything, so there is no draft to keep.
    controls.state?.setValue(state, { emitEvent: !controls.city.disabled });
  }

  private stateProblem(): ValidationErrors | null {
    const { city, state } = this.form().controls;
    return this.needsState() && city.value && !state?.value ? { state: NO_STATE } : null;
  }

  /** Also when the field is entered, in case no answer came before. */
  protected loadCities(): void {
    if (this.loading || this.cities().length) return;
    this.loading = true;
    this.lookups
      .getCityList()
      .pipe(brieflyAtFirst(), takeUntilDestroyed(this.closed))
      .subscribe((outcome) => {
        this.loading = false;
        if (!outcome.ok) return;
        this.cities.set(outcome.value);
        this.form().controls.city.updateValueAndValidity();
      });
  }
}
