import { Validators } from '@angular/forms';
import { textControl } from '../fields/text-control';
import { filled, personalName, realDate } from '../fields/validators';
import { AgeLimits, ageWithin, OF_AGE } from './ages';

export function nameFields() {
  return {
    firstName: textControl(filled('Enter the first name'), personalName),
    lastName: textControl(personalName),
  };
}

export function personFields(ages: () => AgeLimits = () => OF_AGE) {
  return {
    ...nameFields(),
    dateOfBirth: textControl(Validators.required, realDate, ageWithin(ages)),
  };
}

export function identityFields(ages?: () => AgeLimits) {
  return { ...personFields(ages), gender: textControl(filled('Choose the gender')) };
}
