import { FormArray, FormControl, FormGroup, ValidatorFn } from '@angular/forms';
import { AdditionMedicalDetail } from '../common.model';
import { filled, rule } from '../fields/validators';
import { diagnosisOf, firstYear, isTaken, monthOf, readMonth } from './diagnosis';

/** What is asked about an illness: month and year are one entry. */
export interface IllnessEntries {
  nameOfIllness: string;
  diagnosed: string;
  medicationDetail: string;
  treatmentOutCome: string;
}

export type IllnessForm = FormGroup<{ [K in keyof IllnessEntries]: FormControl<string> }>;

/** The illnesses of one person, for `ui-illness-rows`. */
export function illnessRows(illnesses: readonly IllnessEntries[]): FormArray<IllnessForm> {
  return new FormArray(illnesses.map(illnessForm));
}

export function illnessForm(illness: IllnessEntries): IllnessForm {
  const text = (value: string, ...validators: ValidatorFn[]) =>
    new FormControl(value ?? '', { nonNullable: true, validators });
  return new FormGroup({
    nameOfIllness: text(illness.nameOfIllness, filled('Enter the name of the illness')),
    diagnosed: text(
      illness.diagnosed,
      filled('Enter the month and year'),
      rule(
        (month) => isTaken(readMonth(month), new Date()),
        `Enter month and year, from 01/${firstYear(new Date())} on`,
      ),
    ),
    medicationDetail: text(illness.medicationDetail),
    treatmentOutCome: text(illness.treatmentOutCome, filled('Enter how it is now')),
  });
}

export function illnessEntries(illness: AdditionMedicalDetail): IllnessEntries {
  const { nameOfIllness, medicationDetail, treatmentOutCome } = illness;
  return { nameOfIllness, diagnosed: monthOf(illness), medicationDetail, treatmentOutCome };
}

export function illnessOf({ diagnosed, ...entries }: IllnessEntries): AdditionMedicalDetail {
  return { ...entries, ...diagnosisOf(readMonth(diagnosed)) };
}
