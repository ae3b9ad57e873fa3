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
import { FormGroup } from '@angular/forms';
import { distinctUntilChanged, EMPTY, map, skip, startWith, switchMap, tap } from 'rxjs';
import { LookupClient } from '../backend/lookup-client';
import { SearchSelectComponent } from '../fields/search-select.component';
import { textControl } from '../fields/text-control';
import { filled, listed } from '../fields/validators';
import { MessageService } from '../record/message.service';

/** Also a larger form that has these fields. */
export type PlaceForm = Pick<ReturnType<typeof placeForm>, 'controls'>;

export function placeForm() {
  return new FormGroup({ city: textControl(), state: textControl() });
}

const LOOKING = 'Looking for the state of this city';
const NO_STATE = 'No state is known for this city. Choose another one';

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
  /** A city whose state isn't known won't do. */
  readonly needsState = input(false, { transform: booleanAttribute });

  private readonly lookups = inject(LookupClient);
  private readonly messages = inject(MessageService);
  private readonly closed = inject(DestroyRef);
  private loading = false;
  private problem = NO_STATE;
  protected readonly cities = signal<readonly string[]>([]);

  ngOnInit(): void {
    const { city, state } = this.form().controls;
    const known = state.value && city.value; // the list may come late, or not at all
    const choices = () => [known, ...this.cities()];
    const validators = [
      filled('Choose the city'),
      listed(choices, 'Choose a city from the list'),
      () => (this.needsState() && !state.value ? { state: this.problem } : null),
    ];
    city.addValidators(validators);
    this.closed.onDestroy(() => city.removeValidators(validators));
    city.valueChanges
      .pipe(
        map((typed) => (choices().includes(typed) ? typed : '')),
        startWith(known),
        distinctUntilChanged(),
        skip(1),
        tap(() => {
          state.setValue('');
          this.problem = LOOKING;
          city.updateValueAndValidity();
        }),
        switchMap((chosen) => (chosen ? this.lookups.getState(chosen) : EMPTY)),
        takeUntilDestroyed(this.closed),
      )
      .subscribe((outcome) => {
        if (outcome.ok) state.setValue(outcome.value);
        else this.problem = outcome.messages[0] || NO_STATE;
        city.updateValueAndValidity();
      });
    this.loadCities();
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
