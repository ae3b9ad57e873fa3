import { Validators } from '@angular/forms';
import { textControl } from '../fields/text-control';
import { dateValidator, nameValidator, required } from '../fields/validators';
import { AgeLimits, ageValidator, LEGAL_AGE } from './ages';

export function createNameFields() {
  return {
    firstName: textControl(required('Enter the first name'), nameValidator),
    lastName: textControl(nameValidator),
  };
}

export function createPersonFields(getAgeLimits: () => AgeLimits = () => LEGAL_AGE) {
  return {
    ...createNameFields(),
    dateOfBirth: textControl(Validators.required, dateValidator, ageValidator(getAgeLimits)),
  };
}

export function createIdentityFields(getAgeLimits?: () => AgeLimits) {
  return {
    ...createPersonFields(getAgeLimits),
    gender: textControl(required('Choose the gender')),
  };
}
