import { signal } from '@angular/core';
import { AsyncValidatorFn, FormControl } from '@angular/forms';
import { Observable, of } from 'rxjs';
import { checkBriefly } from '../../common/backend/check-briefly';
import { isUnanswered, Outcome } from '../../common/backend/outcome';

/** What a PIN code tells of a place. */
export interface PinPlace {
  state: string;
  district: string;
  areas: readonly string[];
}

export type VerifyPinCode = (pinCode: string) => Observable<Outcome<PinPlace>>;

const NOWHERE: PinPlace = { state: '', district: '', areas: [] };

/** Looks up the place of the PIN code in a form. Of two codes typed fast, the later one counts. */
export class PinCode {
  readonly place = signal(NOWHERE);
  private settled = '';

  constructor(
    private readonly pinCode: FormControl<string>,
    private readonly area: FormControl<string>,
    private readonly verifyPinCode: VerifyPinCode,
  ) {
    pinCode.addAsyncValidators(this.find);
    pinCode.updateValueAndValidity();
  }

  /** An unknown code keeps nobody from going on: the area can be typed then. */
  private readonly find: AsyncValidatorFn = () => {
    const { value } = this.pinCode;
    if (value === this.settled) return of(null);
    return checkBriefly(this.pinCode, this.verifyPinCode(value), (outcome) => {
      if (value !== this.pinCode.value) return null;
      this.settled = isUnanswered(outcome) ? '' : value;
      this.take(outcome.ok ? outcome.value : NOWHERE);
      return null;
    });
  };

  private take(place: PinPlace): void {
    const { areas } = place;
    const wasListed = this.place().areas.includes(this.area.value);
    if (areas.length ? !areas.includes(this.area.value) : wasListed) {
      this.area.setValue(areas.length === 1 ? areas[0] : '');
    }
    this.place.set(place);
  }
}
