import { FormArray, FormControl, FormGroup, ValidatorFn } from '@angular/forms';
import { ILLNESS } from '../../../environments/insurer/health';
import { AdditionMedicalDetail } from '../common.model';
import { createValidator, required } from '../fields/validators';
import {
  diagnosisMonth,
  earliestDiagnosisYear,
  isAcceptedMonth,
  normalizeMonth,
  toDiagnosis,
} from './diagnosis';
import { hasIllnessName, HealthPart, isIll, newIllness, PersonHealth } from './medical.rules';

/** The form's entries for one illness. `diagnosed` holds month and year: "06/2023". */
export interface IllnessEntries {
  nameOfIllness: string;
  diagnosed: string;
  medicationDetail: string;
  treatmentOutCome: string;
}

export type IllnessForm = FormGroup<{ [K in keyof IllnessEntries]: FormControl<string> }>;

/** The illnesses of one person. */
export class IllnessRows extends FormArray<IllnessForm> {
  /** `acceptsAnyYear`: accepts illnesses that were diagnosed more than ten years ago. */
  constructor(
    illnesses: readonly IllnessEntries[],
    readonly needsMedicine = false,
    readonly acceptsAnyYear = false,
  ) {
    super(illnesses.map((illness) => createIllnessForm(illness, needsMedicine, acceptsAnyYear)));
  }

  addIllness(illness = toIllnessEntries(newIllness()), options?: { emitEvent?: boolean }): void {
    this.push(createIllnessForm(illness, this.needsMedicine, this.acceptsAnyYear), options);
  }

  /** Also adds or removes rows, because a draft may have more or fewer illnesses than the form. */
  override patchValue(illnesses: IllnessEntries[], options?: { emitEvent?: boolean }): void {
    while (this.length > illnesses.length) this.removeAt(this.length - 1, options);
    illnesses.slice(this.length).forEach((illness) => this.addIllness(illness, options));
    super.patchValue(illnesses, options);
  }
}

/** Keyed by the person's id. */
export type IllnessesByPerson = Readonly<Record<string, IllnessEntries[]>>;

/**
 * Returns the recorded illnesses for the form. A person with a "Yes" to a health question but no illness gets an empty
 * row.
 */
export function getInitialIllnesses<R>(
  { people, sections }: Pick<HealthPart<R>, 'people' | 'sections'>,
  record: R,
): IllnessesByPerson {
  const getIllnessRows = (person: PersonHealth) => {
    if (!isIll(sections(record), person)) return person.illnesses.filter(hasIllnessName);
    return person.illnesses.length ? person.illnesses : [newIllness()];
  };
  const rowsByPerson = people(record).map(
    (person) => [person.id, getIllnessRows(person).map(toIllnessEntries)] as const,
  );
  return Object.fromEntries(rowsByPerson.filter(([, rows]) => rows.length));
}

export function applyIllnesses<R>(
  health: HealthPart<R>,
  record: R,
  illnesses: IllnessesByPerson,
): void {
  const people = health
    .people(record)
    .map((person) => ({ ...person, illnesses: (illnesses[person.id] ?? []).map(toIllness) }));
  health.applyIllnesses(record, people);
}

function createIllnessForm(
  illness: IllnessEntries,
  needsMedicine: boolean,
  acceptsAnyYear: boolean,
): IllnessForm {
  const createTextControl = (value: string, ...validators: ValidatorFn[]) =>
    new FormControl(value ?? '', { nonNullable: true, validators });
  return new FormGroup({
    nameOfIllness: createTextControl(
      illness.nameOfIllness,
      ...required('Enter the name of the illness'),
    ),
    diagnosed: createTextControl(
      illness.diagnosed,
      ...required('Enter the month and year'),
      createValidator(
        (month) => isAcceptedMonth(normalizeMonth(month), new Date(), acceptsAnyYear),
        getMonthHint(new Date(), acceptsAnyYear),
      ),
    ),
    medicationDetail: createTextControl(
      illness.medicationDetail,
      ...(needsMedicine ? required('Enter the medicine, or “None”') : []),
    ),
    treatmentOutCome: createTextControl(
      illness.treatmentOutCome,
      ...required('Enter the current state of the illness'),
    ),
  });
}

/** Says which months are accepted, and what to enter if the illness was diagnosed earlier. */
export function getMonthHint(today: Date, acceptsAnyYear = false): string {
  if (acceptsAnyYear) return 'Enter a month and year no later than this month';
  const firstMonth = `01/${earliestDiagnosisYear(today)}`;
  return `Enter a month and year no earlier than ${firstMonth}. ${ILLNESS.earlier(firstMonth)}`;
}

export function toIllnessEntries(illness: AdditionMedicalDetail): IllnessEntries {
  const { nameOfIllness, medicationDetail, treatmentOutCome } = illness;
  return { nameOfIllness, diagnosed: diagnosisMonth(illness), medicationDetail, treatmentOutCome };
}

export function toIllness({ diagnosed, ...entries }: IllnessEntries): AdditionMedicalDetail {
  return { ...entries, ...toDiagnosis(normalizeMonth(diagnosed)) };
}
