import { InjectionToken } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { textControl } from '../fields/text-control';

/** The part of a form that `ui-city` needs. If the form has no `state`, the city's state isn't looked up. */
export interface CityForm {
  controls: { city: FormControl<string>; state?: FormControl<string> };
}

export function createCityForm() {
  return new FormGroup({ city: textControl(), state: textControl() });
}

/** The product name to send when a city's state is looked up. Most products use the default name. */
export const STATE_LOOKUP_PRODUCT = new InjectionToken<string | undefined>('asks for states as', {
  factory: () => undefined,
});
