import { Provider } from '@angular/core';
import { MAT_FORM_FIELD_DEFAULT_OPTIONS } from '@angular/material/form-field';

/**
 * The look of all form fields. Each component with a `mat-form-field` provides this, so that pages without fields don't
 * load it.
 */
export const FORM_FIELD_DEFAULTS: Provider = {
  provide: MAT_FORM_FIELD_DEFAULT_OPTIONS,
  useValue: {
    appearance: 'fill',
    floatLabel: 'always',
    subscriptSizing: 'dynamic',
    hideRequiredMarker: true,
  },
};
