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
import { AsyncValidatorFn, ValidationErrors } from '@angular/forms';
import { map, Observable, of, tap } from 'rxjs';
import { LookupClient } from '../backend/lookup-client';
import { SearchSelectComponent } from '../fields/search-select.component';
import { UNANSWERED } from '../fields/unanswered';
import { filled, listed } from '../fields/validators';
import { MessageService } from '../record/message.service';
import { ASKS_STATE_AS, PlaceForm } from './city.form';

const NO_STATE = 'No state is known for this city. Choose another one';

/** A city of the insurer's list. The state follows from it, unless the insurer doesn't know it. */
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
  /** A city whose state isn't known won't do. */
  readonly needsState = input(false, { transform: booleanAttribute });
  /** For a screen that comes before it has to be known. */
  readonly optional = input(false, { transform: booleanAttribute });

  private readonly lookups = inject(LookupClient);
  private readonly asksStateAs = inject(ASKS_STATE_AS);
  private readonly messages = inject(MessageService);
  private readonly closed = inject(DestroyRef);
  private loading = false;
  /** The last city whose state was looked up, or known from the start. */
  private settled = '';
  protected readonly cities = signal<readonly string[]>([]);

  ngOnInit(): void {
    const { city, state } = this.form().controls;
    const known = (!state || state.value) && city.value; // the list may come late, or not at all
    const rules = [
      ...(this.optional() ? [] : filled('Choose the city')),
      listed(() => [known, ...this.cities()], 'Choose a city from the list'),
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

  /** Without an answer, the next step asks again. */
  private readonly findState: AsyncValidatorFn = ({ value: chosen }) => {
    const isSettled = !chosen || chosen === this.settled;
    return isSettled ? of(this.stateProblem()) : this.lookUpState(chosen as string);
  };

  /** Of a fixed city, which is not checked itself. No field shows that it fails: the message line does. */
  private readonly findMissingState: AsyncValidatorFn = ({ value: known }) => {
    const chosen = this.form().controls.city.value;
    if (known || chosen === this.settled) return of(null);
    return this.lookUpState(chosen).pipe(
      tap((errors) => {
        if (errors && !this.closed.destroyed) this.messages.show(errors[UNANSWERED] as string);
      }),
    );
  };

  private lookUpState(chosen: string): Observable<ValidationErrors | null> {
    return this.lookups.getState(chosen, this.asksStateAs).pipe(
      map((outcome) => {
        if (!outcome.ok && outcome.reason !== 'unknown-city') {
          return { [UNANSWERED]: outcome.messages[0] };
        }
        this.settle(chosen, outcome.ok ? outcome.value : '');
        return this.stateProblem();
      }),
    );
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
      .pipe(takeUntilDestroyed(this.closed))
      .subscribe((outcome) => {
        this.loading = false;
        if (!outcome.ok) return this.messages.show(...outcome.messages);
        this.cities.set(outcome.value);
        this.form().controls.city.updateValueAndValidity();
      });
  }
}
