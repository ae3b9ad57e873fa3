import { FormControl, FormGroup, FormRecord, ValidatorFn, Validators } from '@angular/forms';
import { merge, startWith } from 'rxjs';
import { textControl } from '../fields/text-control';
import { dateValidator, mobileNumberValidator, required, validator } from '../fields/validators';
import { ageValidator } from '../people/ages';
import { nameFields } from '../people/identity.form';
import { occupationControl } from '../people/occupation';
import { genderOf, isChild, LabelledPerson, labelPeople } from '../people/relations';
import { isSelf } from '../record-people/people';
import { isRespelled } from '../record-people/renamed';
import { entriesOf, Insured, InsuredField, InsuredQuestions } from './insured.rules';

export type PersonForm = ReturnType<typeof personForm>;

/** By the ids that people had when it was made. */
export type PeopleForm = FormRecord<PersonForm>;

export function peopleForm(people: readonly Insured[], questions: InsuredQuestions): PeopleForm {
  const forms = labelPeople(people).map(({ id }, at) => {
    const form = personForm(people[at], questions);
    form.patchValue(entriesOf(people[at]));
    for (const field of questions.shows ?? []) form.controls[field]?.disable();
    return [id, form] as const;
  });
  return new FormRecord(Object.fromEntries(forms));
}

/** Whoever a form is about stays the same one there, whatever is typed. */
export function labelledPeople(form: PeopleForm): LabelledPerson[] {
  const ids = Object.keys(form.controls);
  return labelPeople(Object.values(form.getRawValue())).map((one, at) => ({ ...one, id: ids[at] }));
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
  const self = people['Self']?.controls;
  if (!self) return;
  const isNamed = members.some((one) => !isSelf(one) && one.firstName); // "Self" may only have been sent the price
  const was = isNamed ? members.find(isSelf) : undefined;
  const isSameLastName = (lastName: string) =>
    !was?.firstName ||
    (isRespelled(was.firstName, self.firstName.value) && isRespelled(was.lastName, lastName));
  for (const { controls: one } of Object.values(people)) {
    const relation = one.relationshipWithProposer.value;
    if (SAME_NAME_RELATIONS.includes(relation)) {
      let own = one.lastName.value;
      merge(one.firstName.valueChanges, self.firstName.valueChanges).subscribe(
        () => (own = one.lastName.value), // seen beside it
      );
      const guess = (name: string) => (isSameLastName(name) ? name.trim() : '');
      prefill(one.lastName, self.lastName, guess, () => own);
    }
    if (relation === 'Spouse' && one.gender && self.gender) {
      prefill(one.gender, self.gender, (gender) => genderOf(relation, gender));
    }
  }
}

/** Until something else is entered. `fallback`: what stands there while nothing can be guessed. */
function prefill(
  control: FormControl<string>,
  source: FormControl<string>,
  guess: (value: string) => string,
  fallback = () => '',
): void {
  let before = '';
  source.valueChanges.pipe(startWith(source.value)).subscribe((value) => {
    const isFollowing = control.value === before;
    before = guess(value) || (isFollowing ? fallback() : '');
    if (isFollowing) control.setValue(before);
  });
}

/** It has the fields that are asked or shown, and no others. */
function personForm(
  person: Insured,
  { asks, shows = [], productFields, ageLimits, occupations = [] }: InsuredQuestions,
) {
  const relation = person.relationshipWithProposer;
  const isAsked = (field: InsuredField) => [...asks, ...shows].includes(field);
  return new FormGroup({
    ...(productFields?.(person) as object), // their names are the product's
    relationshipWithProposer: textControl(),
    ...nameFields(),
    ...(isAsked('dateOfBirth') && {
      dateOfBirth: textControl(
        Validators.required,
        dateValidator,
        ageValidator(() => ageLimits(relation)),
      ),
    }),
    ...(isAsked('gender') && { gender: textControl(required('Choose the gender')) }),
    ...(isAsked('occupation') && {
      // Children have none, and say so
      occupation: isChild(relation) ? textControl() : occupationControl(() => occupations),
    }),
    ...(isAsked('height') && {
      heightInFeet: textControl(required('Enter the height'), numberBetween(1, 8), feetValidator),
      heightInInch: textControl(numberBetween(0, 11)),
    }),
    ...(isAsked('weight') && {
      weight: textControl(required('Enter the weight'), numberBetween(1, 400)),
    }),
    ...(isAsked('wellness') && {
      wellness: new FormControl(false, { nonNullable: true }),
      mobileNumber: textControl(mobileNumberValidator),
    }),
  });
}

/** Not "5.6", nor "56". */
const feetValidator = validator(
  (entry) => Number.isInteger(Number(entry)) && Number(entry) < 10,
  'Enter feet in one box and inches in the other',
);

function numberBetween(from: number, to: number): ValidatorFn {
  return validator(
    (entry) => Number(entry) >= from && Number(entry) <= to,
    `Enter a number from ${from} to ${to}`,
  );
}
