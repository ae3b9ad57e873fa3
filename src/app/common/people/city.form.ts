import { InjectionToken } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { textControl } from '../fields/text-control';

/** A form with these controls, and perhaps others. Without `state`, the state isn't looked up. */
export interface CityForm {
  controls: { city: FormControl<string>; state?: FormControl<string> };
}

export function createCityForm() {
  return new FormGroup({ city: textControl(), state: textControl() });
}

/** The product's name in requests for a city's state, if not the default one. */
export const STATE_LOOKUP_PRODUCT = new InjectionToken<string | undefined>('asks for states as', {
  factory: () => undefined,
});
