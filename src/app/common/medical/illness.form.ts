import { FormArray, FormControl, FormGroup, ValidatorFn } from '@angular/forms';
import { ILLNESS } from '../../../environments/insurer/health';
import { AdditionMedicalDetail } from '../common.model';
import { required, validator } from '../fields/validators';
import {
  diagnosisMonth,
  earliestYear,
  isAcceptedMonth,
  normalizeMonth,
  toDiagnosis,
} from './diagnosis';
import { hasIllnessName, HealthPart, isIll, newIllness, PersonHealth } from './medical.rules';

/** What is asked about an illness: month and year are one entry. */
export interface IllnessEntries {
  nameOfIllness: string;
  diagnosed: string;
  medicationDetail: string;
  treatmentOutCome: string;
}

export type IllnessForm = FormGroup<{ [K in keyof IllnessEntries]: FormControl<string> }>;

/** The illnesses of one person, for `ui-illness-rows`. */
export class IllnessRows extends FormArray<IllnessForm> {
  /** `anyYear`: the back end takes illnesses that are older than ten years, too. */
  constructor(
    illnesses: readonly IllnessEntries[],
    readonly needsMedicine = false,
    readonly anyYear = false,
  ) {
    super(illnesses.map((one) => illnessForm(one, needsMedicine, anyYear)));
  }

  add(illness = toIllnessEntries(newIllness()), options?: { emitEvent?: boolean }): void {
    this.push(illnessForm(illness, this.needsMedicine, this.anyYear), options);
  }

  /** There are as many rows as a draft has illnesses. */
  override patchValue(illnesses: IllnessEntries[], options?: { emitEvent?: boolean }): void {
    while (this.length > illnesses.length) this.removeAt(this.length - 1, options);
    illnesses.slice(this.length).forEach((one) => this.add(one, options));
    super.patchValue(illnesses, options);
  }
}

/** By the ids of those who have an illness to describe. */
export type IllnessesByPerson = Readonly<Record<string, IllnessEntries[]>>;

/** What is known of them. Whoever is ill has a row at least, and an empty one for what is still to be told. */
export function initialIllnesses<R>(
  { people, sections }: Pick<HealthPart<R>, 'people' | 'sections'>,
  record: R,
): IllnessesByPerson {
  const rowsOf = (person: PersonHealth) => {
    if (!isIll(sections(record), person)) return person.illnesses.filter(hasIllnessName);
    return person.illnesses.length ? person.illnesses : [newIllness()];
  };
  const known = people(record).map((one) => [one.id, rowsOf(one).map(toIllnessEntries)] as const);
  return Object.fromEntries(known.filter(([, rows]) => rows.length));
}

export function enterIllnesses<R>(
  health: HealthPart<R>,
  record: R,
  illnesses: IllnessesByPerson,
): void {
  const people = health
    .people(record)
    .map((one) => ({ ...one, illnesses: (illnesses[one.id] ?? []).map(toIllness) }));
  health.enterIllnesses(record, people);
}

function illnessForm(
  illness: IllnessEntries,
  needsMedicine: boolean,
  anyYear: boolean,
): IllnessForm {
  const text = (value: string, ...validators: ValidatorFn[]) =>
    new FormControl(value ?? '', { nonNullable: true, validators });
  return new FormGroup({
    nameOfIllness: text(illness.nameOfIllness, ...required('Enter the name of the illness')),
    diagnosed: text(
      illness.diagnosed,
      ...required('Enter the month and year'),
      validator(
        (month) => isAcceptedMonth(normalizeMonth(month), new Date(), anyYear),
        monthHint(new Date(), anyYear),
      ),
    ),
    medicationDetail: text(
      illness.medicationDetail,
      ...(needsMedicine ? required('Enter the medicine, or “None”') : []),
    ),
    treatmentOutCome: text(
      illness.treatmentOutCome,
      ...required('Enter the current state of the illness'),
    ),
  });
}

/** What to enter, also for an illness that back ends have no year for. */
export function monthHint(today: Date, anyYear = false): string {
  if (anyYear) return 'Enter a month and year no later than this month';
  const first = `01/${earliestYear(today)}`;
  return `Enter a month and year no earlier than ${first}. ${ILLNESS.earlier(first)}`;
}

export function toIllnessEntries(illness: AdditionMedicalDetail): IllnessEntries {
  const { nameOfIllness, medicationDetail, treatmentOutCome } = illness;
  return { nameOfIllness, diagnosed: diagnosisMonth(illness), medicationDetail, treatmentOutCome };
}

export function toIllness({ diagnosed, ...entries }: IllnessEntries): AdditionMedicalDetail {
  return { ...entries, ...toDiagnosis(normalizeMonth(diagnosed)) };
}
