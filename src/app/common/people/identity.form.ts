/*
 * Builds the text controls for a person in three layers, where each larger set spreads the smaller
 * one, so a validator changed in the name controls reaches all three.
 */
import { Validators } from '@angular/forms';
import { textControl } from '../fields/text-control';
import { dateValidator, nameValidator, required } from '../fields/validators';
import { AgeLimits, createAgeValidator, LEGAL_AGE } from './ages';

export function createNameControls() {
  return {
    firstName: textControl(required('Enter the first name'), nameValidator),
    lastName: textControl(nameValidator),
  };
}

export function createNameAndBirthDateControls(getAgeLimits: () => AgeLimits = () => LEGAL_AGE) {
  return {
    ...createNameControls(),
    dateOfBirth: textControl(Validators.required, dateValidator, createAgeValidator(getAgeLimits)),
  };
}

/**
 * If getAgeLimits is omitted, undefined is passed on, and the default parameter there applies
 * LEGAL_AGE.
 */
export function createIdentityControls(getAgeLimits?: () => AgeLimits) {
  return {
    ...createNameAndBirthDateControls(getAgeLimits),
    gender: textControl(required('Choose the gender')),
  };
}
