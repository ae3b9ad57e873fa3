import { FormControl, FormGroup, ValidatorFn, Validators } from '@angular/forms';
import { filled, listed, mobileNumber, realDate, rule } from '../fields/validators';
import { ageProblem, InsuredEntries } from './insured.rules';

export type PersonForm = FormGroup<{
  [K in keyof InsuredEntries]: FormControl<InsuredEntries[K]>;
}>;

export function personForm(child: boolean, occupations: readonly string[]): PersonForm {
  const age: ValidatorFn = ({ value }) => {
    const problem = ageProblem(child, value, new Date());
    return problem ? { age: problem } : null;
  };
  const occupation = [
    filled('Choose the occupation'),
    listed(() => occupations, 'Choose an occupation from the list'),
  ];
  return new FormGroup({
    firstName: text(filled('Enter the first name')),
    lastName: text(),
    dateOfBirth: text(Validators.required, realDate, age),
    gender: text(filled('Choose the gender')),
    occupation: text(...(child ? [] : occupation)),
    heightInFeet: text(filled('Enter the height'), between(1, 8)),
    heightInInch: text(filled('Enter the inches'), between(0, 11)),
    weight: text(filled('Enter the weight'), between(1, 400)),
    mobileNumber: text(mobileNumber),
    wellness: new FormControl(false, { nonNullable: true }),
  });
}

function text(...validators: ValidatorFn[]): FormControl<string> {
  return new FormControl('', { nonNullable: true, validators });
}

function between(from: number, to: number): ValidatorFn {
  return rule((entry) => Number(entry) >= from && Number(entry) <= to, `Enter ${from} to ${to}`);
}
