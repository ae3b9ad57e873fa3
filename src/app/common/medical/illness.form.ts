import { FormArray, FormControl, FormGroup, ValidatorFn } from '@angular/forms';
import { ILLNESS } from '../../../environments/insurer/health';
import { AdditionMedicalDetail } from '../common.model';
import { filled, rule } from '../fields/validators';
import { diagnosisOf, firstYear, isTaken, monthOf, readMonth } from './diagnosis';
import { HealthPart, isIll, isNamed, newIllness, PersonHealth } from './medical.rules';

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

  add(illness = illnessEntries(newIllness()), options?: { emitEvent?: boolean }): void {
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
export type Illnesses = Readonly<Record<string, IllnessEntries[]>>;

/** What is known of them. Whoever is ill has a row at least, and an empty one for what is still to be told. */
export function knownIllnesses<R>(
  { people, sections }: Pick<HealthPart<R>, 'people' | 'sections'>,
  record: R,
): Illnesses {
  const rowsOf = (person: PersonHealth) => {
    if (!isIll(sections(record), person)) return person.illnesses.filter(isNamed);
    return person.illnesses.length ? person.illnesses : [newIllness()];
  };
  const known = people(record).map((one) => [one.id, rowsOf(one).map(illnessEntries)] as const);
  return Object.fromEntries(known.filter(([, rows]) => rows.length));
}

export function enterIllnesses<R>(health: HealthPart<R>, record: R, illnesses: Illnesses): void {
  const people = health
    .people(record)
    .map((one) => ({ ...one, illnesses: (illnesses[one.id] ?? []).map(illnessOf) }));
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
    nameOfIllness: text(illness.nameOfIllness, ...filled('Enter the name of the illness')),
    diagnosed: text(
      illness.diagnosed,
      ...filled('Enter the month and year'),
      rule(
        (month) => isTaken(readMonth(month), new Date(), anyYear),
        monthsTaken(new Date(), anyYear),
      ),
    ),
    medicationDetail: text(
      illness.medicationDetail,
      ...(needsMedicine ? filled('Enter the medicine, or “None”') : []),
    ),
    treatmentOutCome: text(
      illness.treatmentOutCome,
      ...filled('Enter the current state of the illness'),
    ),
  });
}

/** What to enter, also for an illness that back ends have no year for. */
export function monthsTaken(today: Date, anyYear = false): string {
  if (anyYear) return 'Enter a month and year no later than this month';
  const first = `01/${firstYear(today)}`;
  return `Enter a month and year no earlier than ${first}. ${ILLNESS.earlier(first)}`;
}

export function illnessEntries(illness: AdditionMedicalDetail): IllnessEntries {
  const { nameOfIllness, medicationDetail, treatmentOutCome } = illness;
  return { nameOfIllness, diagnosed: monthOf(illness), medicationDetail, treatmentOutCome };
}

export function illnessOf({ diagnosed, ...entries }: IllnessEntries): AdditionMedicalDetail {
  return { ...entries, ...diagnosisOf(readMonth(diagnosed)) };
}
