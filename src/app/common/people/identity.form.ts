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

export function createPersonFields(ages: () => AgeLimits = () => LEGAL_AGE) {
  return {
    ...createNameFields(),
    dateOfBirth: textControl(Validators.required, dateValidator, ageValidator(ages)),
  };
}

export function createIdentityFields(ages?: () => AgeLimits) {
  return { ...createPersonFields(ages), gender: textControl(required('Choose the gender')) };
}
