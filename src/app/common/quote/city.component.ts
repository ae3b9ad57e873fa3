/*
 * Lets the user pick a city from a list fetched through LookupClient, and fills in the state that
 * belongs to it. Both values live in the parent's form. The list and the state lookup depend on
 * each other: a city counts as chosen only once it is in the loaded list, so the arrival of the
 * list has to run the city's checks again.
 */
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  inject,
  input,
  OnInit,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormGroup } from '@angular/forms';
import { distinctUntilChanged, EMPTY, map, skip, startWith, switchMap, tap } from 'rxjs';
import { LookupClient } from '../backend/lookup-client';
import { SearchSelectComponent } from '../fields/search-select.component';
import { textControl } from '../fields/text-control';
import { filled, listed } from '../fields/validators';
import { MessageService } from '../page/message.service';

export type PlaceForm = ReturnType<typeof placeForm>;

export function placeForm() {
  return new FormGroup({ city: textControl(), state: textControl() });
}

/** A city of the insurer's list. The state follows from it, unless the insurer doesn't know it. */
@Component({
  selector: 'ui-city',
  imports: [SearchSelectComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-search-select label="City" [control]="form().controls.city" [options]="cities()" />
  `,
  host: { '(focusin)': 'loadCities()' },
})
export class CityComponent implements OnInit {
  readonly form = input.required<PlaceForm>();

  private readonly lookups = inject(LookupClient);
  private readonly messages = inject(MessageService);
  private readonly closed = inject(DestroyRef);
  private loading = false;
  protected readonly cities = signal<readonly string[]>([]);

  ngOnInit(): void {
    const { city, state } = this.form().controls;
    city.addValidators([
      filled('Choose the city'),
      listed(() => this.cities(), 'Choose a city from the list'),
    ]);
    // Text that isn't in the list counts as ''. The start value is only there to be compared with,
    // and skip(1) drops it. With a saved city and state, the loaded list gives the same city again
    // and nothing is looked up; with a city but no state, '' turns into the city and the state is
    // fetched. The old state is cleared first, so it never stands beside a new city.
    city.valueChanges
      .pipe(
        map((typed) => (this.cities().includes(typed) ? typed : '')),
        startWith(state.value && city.value), // its state is known already
        distinctUntilChanged(),
        skip(1),
        tap(() => state.setValue('')),
        switchMap((chosen) => (chosen ? this.lookups.getState(chosen) : EMPTY)),
        takeUntilDestroyed(this.closed),
      )
      .subscribe((outcome) => {
        if (outcome.ok) state.setValue(outcome.value);
      });
    // Comes after the subscription, so that the update sent when the list arrives isn't missed.
    this.loadCities();
  }

  /** Also when the field is entered, in case no answer came before. */
  protected loadCities(): void {
    // A failed request leaves the list empty, so entering the field again repeats it.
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
