import { Validators } from '@angular/forms';
import { textControl } from '../fields/text-control';
import { dateValidator, nameValidator, required } from '../fields/validators';
import { AgeLimits, ageValidator, LEGAL_AGE } from './ages';

export function nameFields() {
  return {
    firstName: textControl(required('Enter the first name'), nameValidator),
    lastName: textControl(nameValidator),
  };
}

export function personFields(ages: () => AgeLimits = () => LEGAL_AGE) {
  return {
    ...nameFields(),
    dateOfBirth: textControl(Validators.required, dateValidator, ageValidator(ages)),
  };
}

export function identityFields(ages?: () => AgeLimits) {
  return { ...personFields(ages), gender: textControl(required('Choose the gender')) };
}
