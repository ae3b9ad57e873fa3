import { FormArray, FormControl, FormGroup, ValidatorFn } from '@angular/forms';
import { AdditionMedicalDetail } from '../common.model';
import { filled } from '../fields/validators';

export type IllnessForm = FormGroup<{ [K in keyof AdditionMedicalDetail]: FormControl<string> }>;

/** The illnesses of one person, for `ui-illness-rows`. */
export function illnessRows(illnesses: readonly AdditionMedicalDetail[]): FormArray<IllnessForm> {
  return new FormArray(illnesses.map(illnessForm));
}

export function illnessForm(illness: AdditionMedicalDetail): IllnessForm {
  const text = (value: string, ...validators: ValidatorFn[]) =>
    new FormControl(value ?? '', { nonNullable: true, validators });
  return new FormGroup({
    nameOfIllness: text(illness.nameOfIllness, filled('Enter the name of the illness')),
    monthOfDiagnosis: text(illness.monthOfDiagnosis, filled('Choose the month')),
    yearOfDiagnosis: text(illness.yearOfDiagnosis, filled('Choose the year')),
    medicationDetail: text(illness.medicationDetail),
    treatmentOutCome: text(illness.treatmentOutCome, filled('Enter how it is now')),
  });
}
