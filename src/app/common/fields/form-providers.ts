import { provideDateFnsAdapter } from '@angular/material-date-fns-adapter';
import { MAT_DATE_LOCALE } from '@angular/material/core';
import { MAT_FORM_FIELD_DEFAULT_OPTIONS } from '@angular/material/form-field';
import { enIN } from 'date-fns/locale/en-IN';

/** For the routes whose screens have form fields. Provided there, they stay out of the first download. */
export const FORMS = [
  {
    provide: MAT_FORM_FIELD_DEFAULT_OPTIONS,
    useValue: {
      appearance: 'fill',
      floatLabel: 'always',
      subscriptSizing: 'dynamic',
      hideRequiredMarker: true,
    },
  },
  provideDateFnsAdapter({
    parse: { dateInput: ['dd/MM/yyyy', 'd/M/yyyy'] },
    display: {
      dateInput: 'dd/MM/yyyy',
      monthYearLabel: 'LLL yyyy',
      dateA11yLabel: 'PP',
      monthYearA11yLabel: 'LLLL yyyy',
    },
  }),
  { provide: MAT_DATE_LOCALE, useValue: enIN },
];
