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
  readonly pinCodePlace = signal(NO_PLACE);
  private lastCheckedPinCode = '';

  constructor(
    private readonly pinCodeControl: FormControl<string>,
    private readonly areaControl: FormControl<string>,
    private readonly verifyPinCode: VerifyPinCode,
  ) {
    pinCodeControl.addAsyncValidators(this.lookUpPlaceOfPinCode);
    pinCodeControl.updateValueAndValidity();
  }

  /**
   * Looks up the PIN code, but never reports an error, because the user can type the area if the PIN code is unknown.
   */
  private readonly lookUpPlaceOfPinCode: AsyncValidatorFn = () => {
    const { value } = this.pinCodeControl;
    if (value === this.lastCheckedPinCode) return of(null);
    return validateByLookup(this.pinCodeControl, this.verifyPinCode(value), (outcome) => {
      if (value !== this.pinCodeControl.value) return null;
      this.lastCheckedPinCode = isUnclearOutcome(outcome) ? '' : value;
      this.updatePlaceAndArea(outcome.ok ? outcome.value : NO_PLACE);
      return null;
    });
  };

  private updatePlaceAndArea(place: PinCodePlace): void {
    const { areas } = place;
    const wasAreaListed = this.pinCodePlace().areas.includes(this.areaControl.value);
    if (areas.length ? !areas.includes(this.areaControl.value) : wasAreaListed) {
      this.areaControl.setValue(areas.length === 1 ? areas[0] : '');
    }
    this.pinCodePlace.set(place);
  }
}
