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
import { LookupClient } from '../backend/lookup-client';
import { isUnclearOutcome } from '../backend/outcome';
import { emitNoReplyThenLateReply } from '../backend/short-timeout';
import { validateByLookup } from '../backend/validate-by-lookup';
import { SearchSelectComponent } from '../fields/search-select.component';
import { createValidator, required } from '../fields/validators';
import { CityForm, STATE_LOOKUP_PRODUCT } from './city.form';

const NO_STATE_TEXT = 'We could not find the state of this city. Choose another city';
const NO_LIST_TEXT = 'The list of cities did not load. Open this field to try again';
/** How long the user has to stop typing before the city's state is looked up. */
const TYPING_PAUSE_MS = 400;

/** Asks for a city, with suggestions from the insurer's list. Also looks up the city's state. */
@Component({
  selector: 'ui-city',
  imports: [SearchSelectComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-search-select
      [label]="isCityOptional() ? 'City (optional)' : 'City'"
      [control]="form().controls.city"
      [options]="cities()"
    />
  `,
  host: { '(focusin)': 'loadCities()' },
})
export class CityComponent implements OnInit {
  readonly form = input.required<CityForm>();
  /**
   * Set if the price depends on the city. Every city is then refused until the insurer's list has loaded. By default,
   * any city is accepted until then.
   */
  readonly requiresLoadedCityList = input(false, { transform: booleanAttribute });
  /** Whether to refuse a city whose state can't be found. */
  readonly requiresKnownState = input(false, { transform: booleanAttribute });
  readonly isCityOptional = input(false, { transform: booleanAttribute });

  private readonly lookupClient = inject(LookupClient);
  private readonly stateLookupProduct = inject(STATE_LOOKUP_PRODUCT);
  private readonly destroyRef = inject(DestroyRef);
  private isLoadingCities = false;
  /** The city whose state was looked up last, or came with the record. Its state isn't looked up again. */
  private lastCheckedCity = '';
  protected readonly cities = signal<readonly string[]>([]);

  ngOnInit(): void {
    const { city, state } = this.form().controls;
    const recordedCity = (!state || state.value) && city.value; // valid without the list, which may load late or never
    const isCityAllowed = (enteredCity: string) =>
      enteredCity === recordedCity ||
      (this.cities().length ? this.cities().includes(enteredCity) : !this.requiresLoadedCityList());
    const cityValidators = [
      ...(this.isCityOptional() ? [] : required('Choose the city')),
      createValidator(isCityAllowed, () =>
        this.cities().length ? 'Choose a city from the list' : NO_LIST_TEXT,
      ),
    ];
    this.lastCheckedCity = recordedCity;
    city.addValidators(cityValidators);
    if (state) city.addAsyncValidators(this.validateCityAfterTyping);
    this.destroyRef.onDestroy(() => {
      city.removeValidators(cityValidators);
      city.removeAsyncValidators(this.validateCityAfterTyping);
      state?.removeAsyncValidators(this.fillMissingState);
    });
    city.valueChanges.pipe(takeUntilDestroyed(this.destroyRef)).subscribe((enteredCity) => {
      if (enteredCity !== this.lastCheckedCity) this.setStateOfCity('', '');
    });
    if (!city.disabled) return this.loadCities();
    state?.addAsyncValidators(this.fillMissingState);
    state?.updateValueAndValidity();
  }

  private readonly validateCityAfterTyping: AsyncValidatorFn = (city) => {
    const cityName = city.value as string;
    if (!cityName || cityName === this.lastCheckedCity) return of(this.getMissingStateError());
    const typingPause = this.cities().length ? of(0) : timer(TYPING_PAUSE_MS); // listed cities are picked, not typed
    return typingPause.pipe(switchMap(() => this.validateCityAndSetState(city, cityName)));
  };

  /**
   * Looks up a missing state if the city field is disabled. Reports no error, because the user can't choose another
   * city.
   */
  private readonly fillMissingState: AsyncValidatorFn = (state) => {
    const cityName = this.form().controls.city.value;
    if (state.value || cityName === this.lastCheckedCity) return of(null);
    return this.validateCityAndSetState(state, cityName).pipe(map(() => null));
  };

  private validateCityAndSetState(
    control: AbstractControl,
    cityName: string,
  ): Observable<ValidationErrors | null> {
    return validateByLookup(
      control,
      this.lookupClient.getState(cityName, this.stateLookupProduct),
      (outcome) => {
        const isOutdated =
          this.destroyRef.destroyed || cityName !== this.form().controls.city.value;
        if (isOutdated || isUnclearOutcome(outcome)) return null;
        this.setStateOfCity(cityName, outcome.ok ? outcome.value : '');
        return this.getMissingStateError();
      },
    );
  }

  private setStateOfCity(city: string, state: string): void {
    this.lastCheckedCity = city;
    const { controls } = this.form();
    // For a disabled city field, emit no event, which would save a draft before the user has typed anything.
    controls.state?.setValue(state, { emitEvent: !controls.city.disabled });
  }

  private getMissingStateError(): ValidationErrors | null {
    const { city, state } = this.form().controls;
    return this.requiresKnownState() && city.value && !state?.value
      ? { state: NO_STATE_TEXT }
      : null;
  }

  /** Loads the list of cities. Called again when the field gets the focus, in case the first attempt has failed. */
  protected loadCities(): void {
    if (this.isLoadingCities || this.cities().length) return;
    this.isLoadingCities = true;
    this.lookupClient
      .getCityList()
      .pipe(emitNoReplyThenLateReply(), takeUntilDestroyed(this.destroyRef))
      .subscribe((outcome) => {
        this.isLoadingCities = false;
        if (!outcome.ok) return;
        this.cities.set(outcome.value);
        this.form().controls.city.updateValueAndValidity();
      });
  }
}
