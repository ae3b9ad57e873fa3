import { signal } from '@angular/core';
import { AsyncValidatorFn, FormControl } from '@angular/forms';
import { Observable, of } from 'rxjs';
import { isUnclearOutcome, Outcome } from '../../common/backend/outcome';
import { validateByLookup } from '../../common/backend/validate-by-lookup';

export interface PinCodePlace {
  state: string;
  district: string;
  areas: readonly string[];
}

export type VerifyPinCode = (pinCode: string) => Observable<Outcome<PinCodePlace>>;

const NO_PLACE: PinCodePlace = { state: '', district: '', areas: [] };

/** Looks up state, district and areas for a form's PIN code. Ignores the reply if the PIN code has changed since. */
export class PinCodeLookUp {
  readonly place = signal(NO_PLACE);
  private lastCheckedPinCode = '';

  constructor(
    private readonly pinCode: FormControl<string>,
    private readonly area: FormControl<string>,
    private readonly verifyPinCode: VerifyPinCode,
  ) {
    pinCode.addAsyncValidators(this.pinCodeValidator);
    pinCode.updateValueAndValidity();
  }

  /**
   * Looks up the PIN code, but never reports an error, because the user can type the area if the PIN code is unknown.
   */
  private readonly pinCodeValidator: AsyncValidatorFn = () => {
    const { value } = this.pinCode;
    if (value === this.lastCheckedPinCode) return of(null);
    return validateByLookup(this.pinCode, this.verifyPinCode(value), (outcome) => {
      if (value !== this.pinCode.value) return null;
      this.lastCheckedPinCode = isUnclearOutcome(outcome) ? '' : value;
      this.updatePlaceAndArea(outcome.ok ? outcome.value : NO_PLACE);
      return null;
    });
  };

  private updatePlaceAndArea(place: PinCodePlace): void {
    const { areas } = place;
    const wasAreaListed = this.place().areas.includes(this.area.value);
    if (areas.length ? !areas.includes(this.area.value) : wasAreaListed) {
      this.area.setValue(areas.length === 1 ? areas[0] : '');
    }
    this.place.set(place);
  }
}
