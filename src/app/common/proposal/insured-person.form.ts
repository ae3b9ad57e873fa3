import { FormControl, FormGroup, FormRecord, ValidatorFn, Validators } from '@angular/forms';
import { merge, startWith } from 'rxjs';
import { textControl } from '../fields/text-control';
import {
  createValidator,
  dateValidator,
  mobileNumberValidator,
  required,
} from '../fields/validators';
import { ageValidator } from '../people/ages';
import { nameFields } from '../people/identity.form';
import { occupationControl } from '../people/occupation';
import { genderOf, isChild, LabelledPerson, labelPeople } from '../people/relations';
import { isProposer } from '../record-people/people';
import { isRespelled } from '../record-people/renamed';
import { Insured, InsuredField, InsuredQuestions, toInsuredEntries } from './insured.rules';

export type PersonForm = ReturnType<typeof personForm>;

/** By the ids that people had when it was made. */
export type PeopleForm = FormRecord<PersonForm>;

export function peopleForm(people: readonly Insured[], questions: InsuredQuestions): PeopleForm {
  const forms = labelPeople(people).map(({ id }, index) => {
    const form = personForm(people[index], questions);
    form.patchValue(toInsuredEntries(people[index]));
    for (const field of questions.readOnlyFields ?? []) form.controls[field]?.disable();
    return [id, form] as const;
  });
  return new FormRecord(Object.fromEntries(forms));
}

/** Whoever a form is about stays the same one there, whatever is typed. */
export function labelledPeople(form: PeopleForm): LabelledPerson[] {
  const ids = Object.keys(form.controls);
  return labelPeople(Object.values(form.getRawValue())).map((person, index) => ({
    ...person,
    id: ids[index],
  }));
}

/** Who mostly has the last name of the proposer. */
export const SAME_NAME_RELATIONS = ['Spouse', 'Son', 'Daughter', 'Father', 'Mother', 'Brother'];

/**
 * Guesses from the proposer's entries what is still empty, for somebody to correct. `members`: everybody, as the record has them.
 * Once anybody else has a name there, only a correction reaches them: another name is the proposer's own.
 */
export function prefillFromProposer(
  { controls: people }: PeopleForm,
  members: readonly Insured[],
): void {
  const proposerControls = people['Self']?.controls;
  if (!proposerControls) return;
  const hasNamedMembers = members.some((member) => !isProposer(member) && member.firstName); // "Self" may only have been sent the price
  const recordedProposer = hasNamedMembers ? members.find(isProposer) : undefined;
  const sharesLastName = (lastName: string) =>
    !recordedProposer?.firstName ||
    (isRespelled(recordedProposer.firstName, proposerControls.firstName.value) &&
      isRespelled(recordedProposer.lastName, lastName));
  for (const { controls } of Object.values(people)) {
    const relation = controls.relationshipWithProposer.value;
    if (SAME_NAME_RELATIONS.includes(relation)) {
      let ownLastName = controls.lastName.value;
      merge(controls.firstName.valueChanges, proposerControls.firstName.valueChanges).subscribe(
        () => (ownLastName = controls.lastName.value), // seen beside it
      );
      const guessLastName = (name: string) => (sharesLastName(name) ? name.trim() : '');
      prefill(controls.lastName, proposerControls.lastName, guessLastName, () => ownLastName);
    }
    if (relation === 'Spouse' && controls.gender && proposerControls.gender) {
      prefill(controls.gender, proposerControls.gender, (gender) => genderOf(relation, gender));
    }
  }
}

/** Until something else is entered. `getFallback`: what stands there while nothing can be guessed. */
function prefill(
  control: FormControl<string>,
  source: FormControl<string>,
  guessValue: (value: string) => string,
  getFallback = () => '',
): void {
  let lastGuess = '';
  source.valueChanges.pipe(startWith(source.value)).subscribe((value) => {
    const isUnedited = control.value === lastGuess;
    lastGuess = guessValue(value) || (isUnedited ? getFallback() : '');
    if (isUnedited) control.setValue(lastGuess);
  });
}

/** It has the fields that are asked or shown, and no others. */
function personForm(
  person: Insured,
  {
    askedFields,
    readOnlyFields = [],
    productFields,
    ageLimits,
    occupations = [],
  }: InsuredQuestions,
) {
  const relation = person.relationshipWithProposer;
  const hasField = (field: InsuredField) => [...askedFields, ...readOnlyFields].includes(field);
  return new FormGroup({
    ...(productFields?.(person) as object), // their names are the product's
    relationshipWithProposer: textControl(),
    ...nameFields(),
    ...(hasField('dateOfBirth') && {
      dateOfBirth: textControl(
        Validators.required,
        dateValidator,
        ageValidator(() => ageLimits(relation)),
      ),
    }),
    ...(hasField('gender') && { gender: textControl(required('Choose the gender')) }),
    ...(hasField('occupation') && {
      // Children have none, and say so
      occupation: isChild(relation) ? textControl() : occupationControl(() => occupations),
    }),
    ...(hasField('height') && {
      heightInFeet: textControl(required('Enter the height'), numberBetween(1, 8), feetValidator),
      heightInInch: textControl(numberBetween(0, 11)),
    }),
    ...(hasField('weight') && {
      weight: textControl(required('Enter the weight'), numberBetween(1, 400)),
    }),
    ...(hasField('wellness') && {
      wellness: new FormControl(false, { nonNullable: true }),
      mobileNumber: textControl(mobileNumberValidator),
    }),
  });
}

/** Not "5.6", nor "56". */
const feetValidator = createValidator(
  (entry) => Number.isInteger(Number(entry)) && Number(entry) < 10,
  'Enter feet in one box and inches in the other',
);

function numberBetween(from: number, to: number): ValidatorFn {
  return createValidator(
    (entry) => Number(entry) >= from && Number(entry) <= to,
    `Enter a number from ${from} to ${to}`,
  );
}
