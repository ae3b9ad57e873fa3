import { InjectionToken } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { textControl } from '../fields/text-control';

/** Also a larger form that has these fields. Without the state, nobody is asked for it. */
export interface CityForm {
  controls: { city: FormControl<string>; state?: FormControl<string> };
}

export function cityForm() {
  return new FormGroup({ city: textControl(), state: textControl() });
}

/** For products that don't ask for states as the most do: the route provides their name. */
export const STATE_LOOKUP_PRODUCT = new InjectionToken<string | undefined>('asks for states as', {
  factory: () => undefined,
});
