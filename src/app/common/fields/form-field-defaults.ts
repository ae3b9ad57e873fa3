import { Provider } from '@angular/core';
import { MAT_FORM_FIELD_DEFAULT_OPTIONS } from '@angular/material/form-field';

/** For each component with a `mat-form-field`. Provided there, it comes along only where fields are shown. */
export const FORM_FIELD_DEFAULTS: Provider = {
  provide: MAT_FORM_FIELD_DEFAULT_OPTIONS,
  useValue: {
    appearance: 'fill',
    floatLabel: 'always',
    subscriptSizing: 'dynamic',
    hideRequiredMarker: true,
  },
};
