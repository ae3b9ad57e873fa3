/*
 * Converts illnesses between the record and an editable form, and validates the entries.
 * `getInitialIllnessEntries` turns recorded illnesses into entries, where the month and year are a
 * single text, `IllnessRows` holds a group of controls for each entry, and `applyIllnesses`
 * converts the entries back and hands them to the `HealthPart`. Entries are keyed by person id in
 * both directions, so the ids must still match when they are applied.
 */
import { FormArray, FormControl, FormGroup, ValidatorFn } from '@angular/forms';
import { ILLNESS } from '../../../environments/insurer/health';
import { AdditionMedicalDetail } from '../common.model';
import { createValidator, required } from '../fields/validators';
import {
  formatDiagnosisMonthForField,
  getEarliestDiagnosisYear,
  isAcceptedDiagnosisMonth,
  normalizeMonth,
  toDiagnosis,
} from './diagnosis';
import { hasIllnessName, HealthPart, isIll, newIllness, PersonHealth } from './medical.rules';

/** `diagnosed` is a month and a year, such as "06/2023". */
export interface IllnessEntries {
  nameOfIllness: string;
  diagnosed: string;
  medicationDetail: string;
  treatmentOutCome: string;
}

export type IllnessForm = FormGroup<{ [K in keyof IllnessEntries]: FormControl<string> }>;

/** The illnesses of one person. */
export class IllnessRows extends FormArray<IllnessForm> {
  constructor(
    illnesses: readonly IllnessEntries[],
    readonly needsMedicine = false,
    readonly acceptsAnyYear = false,
  ) {
    // Uses the parameters rather than the fields, because `this` can't be used until `super` has
    // returned.
    super(illnesses.map((illness) => createIllnessForm(illness, needsMedicine, acceptsAnyYear)));
  }

  /**
   * Passes on the flags from the constructor, so that a row added later gets the same validators
   * as the first ones. It doesn't check `MAX_ILLNESSES`; that is left to the caller.
   */
  addIllness(illness = toIllnessEntries(newIllness()), options?: { emitEvent?: boolean }): void {
    this.push(createIllnessForm(illness, this.needsMedicine, this.acceptsAnyYear), options);
  }

  /** Fills in the illnesses, for example from a draft. Adds or removes rows, so that there is one for each illness. */
  override patchValue(illnesses: IllnessEntries[], options?: { emitEvent?: boolean }): void {
    // `FormArray.patchValue` ignores values that have no row, so the number of rows has to match
    // first. With 3 rows and 1 illness, the last two rows go. With 1 row and 3 illnesses,
    // `slice(1)` yields the second and third, which are added before all three are filled in.
    while (this.length > illnesses.length) this.removeAt(this.length - 1, options);
    illnesses.slice(this.length).forEach((illness) => this.addIllness(illness, options));
    super.patchValue(illnesses, options);
  }
}

export type IllnessesByPerson = Readonly<Record<string, IllnessEntries[]>>;

/**
 * Returns the recorded illnesses for the form. A person who has a "Yes" to a health question but no illness gets an
 * empty row.
 */
export function getInitialIllnessEntries<R>(
  { people, sections }: Pick<HealthPart<R>, 'people' | 'sections'>,
  record: R,
): IllnessesByPerson {
  const getIllnessRows = (person: PersonHealth) => {
    // Without a "Yes" that counts as an illness, rows without a name are dropped, but a named
    // illness is still shown.
    if (!isIll(sections(record), person)) return person.illnesses.filter(hasIllnessName);
    return person.illnesses.length ? person.illnesses : [newIllness()];
  };
  const rowsByPerson = people(record).map(
    (person) => [person.id, getIllnessRows(person).map(toIllnessEntries)] as const,
  );
  // People without rows get no key at all. `applyIllnesses` reads a missing key as an empty list.
  return Object.fromEntries(rowsByPerson.filter(([, rows]) => rows.length));
}

export function applyIllnesses<R>(
  health: HealthPart<R>,
  record: R,
  illnessesByPerson: IllnessesByPerson,
): void {
  // Replaces each person's illnesses instead of merging them, so somebody without a key ends up
  // with none. `map` keeps the order of `people`, which `HealthPart` requires.
  const peopleWithIllnesses = health.people(record).map((person) => ({
    ...person,
    illnesses: (illnessesByPerson[person.id] ?? []).map(toIllness),
  }));
  health.applyIllnesses(record, peopleWithIllnesses);
}

function createIllnessForm(
  illness: IllnessEntries,
  needsMedicine: boolean,
  acceptsAnyYear: boolean,
): IllnessForm {
  // With `nonNullable`, a reset returns to the initial value instead of null. The `??` covers a
  // null or undefined value at run time, although the type doesn't allow one.
  const createTextControl = (value: string, ...validators: ValidatorFn[]) =>
    new FormControl(value ?? '', { nonNullable: true, validators });
  // The month is normalized before the check, so an entry that isn't tidied yet can still pass.
  // The check takes the current date each time it runs, while its hint is made once, with the
  // group.
  return new FormGroup({
    nameOfIllness: createTextControl(
      illness.nameOfIllness,
      ...required('Enter the name of the illness'),
    ),
    diagnosed: createTextControl(
      illness.diagnosed,
      ...required('Enter the month and year'),
      createValidator(
        (month) => isAcceptedDiagnosisMonth(normalizeMonth(month), new Date(), acceptsAnyYear),
        getDiagnosisMonthHint(new Date(), acceptsAnyYear),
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

export function getDiagnosisMonthHint(today: Date, acceptsAnyYear = false): string {
  if (acceptsAnyYear) return 'Enter a month and year no later than this month';
  // The limit is a whole year, so it starts in January: an earliest year of 2020 gives "01/2020".
  const earliestMonth = `01/${getEarliestDiagnosisYear(today)}`;
  return `Enter a month and year no earlier than ${earliestMonth}. ${ILLNESS.earlier(earliestMonth)}`;
}

export function toIllnessEntries(illness: AdditionMedicalDetail): IllnessEntries {
  const { nameOfIllness, medicationDetail, treatmentOutCome } = illness;
  return {
    nameOfIllness,
    diagnosed: formatDiagnosisMonthForField(illness),
    medicationDetail,
    treatmentOutCome,
  };
}

/**
 * The reverse of `toIllnessEntries`: the three other texts pass through unchanged, and `diagnosed`
 * is replaced by what `toDiagnosis` makes of it. The month is normalized here too, because a value
 * that was set by code hasn't passed through the `change` handler of the month field.
 */
export function toIllness({ diagnosed, ...entries }: IllnessEntries): AdditionMedicalDetail {
  return { ...entries, ...toDiagnosis(normalizeMonth(diagnosed)) };
}
