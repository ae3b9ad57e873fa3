import { FormControl, FormGroup, FormRecord, ValidatorFn, Validators } from '@angular/forms';
import { merge, startWith } from 'rxjs';
import { textControl } from '../fields/text-control';
import { filled, mobileNumber, realDate, rule } from '../fields/validators';
import { ageWithin } from '../people/ages';
import { nameFields } from '../people/identity.form';
import { occupationControl } from '../people/occupation';
import { genderOf, isChild, Member, peopleOf } from '../people/relations';
import { isRespelled } from '../record/renamed';
import { isSelf } from '../record/who';
import { entriesOf, Insured, InsuredField, InsuredQuestions } from './insured.rules';

export type PersonForm = ReturnType<typeof personForm>;

/** By the ids that people had when it was made. */
export type PeopleForm = FormRecord<PersonForm>;

export function peopleForm(known: readonly Insured[], questions: InsuredQuestions): PeopleForm {
  const forms = peopleOf(known).map(({ id }, at) => {
    const form = personForm(known[at], questions);
    form.patchValue(entriesOf(known[at]));
    for (const field of questions.shows ?? []) form.controls[field]?.disable();
    return [id, form] as const;
  });
  return new FormRecord(Object.fromEntries(forms));
}

/** Whoever a form is about stays the same one there, whatever is typed. */
export function peopleIn(form: PeopleForm): Member[] {
  const ids = Object.keys(form.controls);
  return peopleOf(Object.values(form.getRawValue())).map((one, at) => ({ ...one, id: ids[at] }));
}

/** Who mostly has the last name of the proposer. */
export const NAMESAKES = ['Spouse', 'Son', 'Daughter', 'Father', 'Mother', 'Brother'];

/**
 * Guesses from the proposer's entries what is still empty, for somebody to correct. `known`: everybody, as the record has them.
 * Once anybody else has a name there, only a correction reaches them: another name is the proposer's own.
 */
export function followSelf({ controls: people }: PeopleForm, known: readonly Insured[]): void {
  const self = people['Self']?.controls;
  if (!self) return;
  const isNamed = known.some((one) => !isSelf(one) && one.firstName); // "Self" may only have been sent the price
  const was = isNamed ? known.find(isSelf) : undefined;
  const isTheirs = (lastName: string) =>
    !was?.firstName ||
    (isRespelled(was.firstName, self.firstName.value) && isRespelled(was.lastName, lastName));
  for (const { controls: one } of Object.values(people)) {
    const relation = one.relationshipWithProposer.value;
    if (NAMESAKES.includes(relation)) {
      let own = one.lastName.value;
      merge(one.firstName.valueChanges, self.firstName.valueChanges).subscribe(
        () => (own = one.lastName.value), // seen beside it
      );
      const guess = (name: string) => (isTheirs(name) ? name.trim() : '');
      follow(one.lastName, self.lastName, guess, () => own);
    }
    if (relation === 'Spouse' && one.gender && self.gender) {
      follow(one.gender, self.gender, (gender) => genderOf(relation, gender));
    }
  }
}

/** Until something else is entered. `own`: what stands there while nothing can be guessed. */
function follow(
  control: FormControl<string>,
  leader: FormControl<string>,
  guess: (value: string) => string,
  own = () => '',
): void {
  let before = '';
  leader.valueChanges.pipe(startWith(leader.value)).subscribe((value) => {
    const isFollowing = control.value === before;
    before = guess(value) || (isFollowing ? own() : '');
    if (isFollowing) control.setValue(before);
  });
}

/** It has the fields that are asked or shown, and no others. */
function personForm(
  known: Insured,
  { asks, shows = [], own, ageLimits, occupations = [] }: InsuredQuestions,
) {
  const relation = known.relationshipWithProposer;
  const asked = (field: InsuredField) => [...asks, ...shows].includes(field);
  return new FormGroup({
    ...(own?.(known) as object), // their names are the product's
    relationshipWithProposer: textControl(),
    ...nameFields(),
    ...(asked('dateOfBirth') && {
      dateOfBirth: textControl(
        Validators.required,
        realDate,
        ageWithin(() => ageLimits(relation)),
      ),
    }),
    ...(asked('gender') && { gender: textControl(filled('Choose the gender')) }),
    ...(asked('occupation') && {
      // Children have none, and say so
      occupation: isChild(relation) ? textControl() : occupationControl(() => occupations),
    }),
    ...(asked('height') && {
      heightInFeet: textControl(filled('Enter the height'), between(1, 8), feetAlone),
      heightInInch: textControl(between(0, 11)),
    }),
    ...(asked('weight') && { weight: textControl(filled('Enter the weight'), between(1, 400)) }),
    ...(asked('wellness') && {
      wellness: new FormControl(false, { nonNullable: true }),
      mobileNumber: textControl(mobileNumber),
    }),
  });
}

/** Not "5.6", nor "56". */
const feetAlone = rule(
  (entry) => Number.isInteger(Number(entry)) && Number(entry) < 10,
  'Enter feet in one box and inches in the other',
);

function between(from: number, to: number): ValidatorFn {
  return rule(
    (entry) => Number(entry) >= from && Number(entry) <= to,
    `Enter a number from ${from} to ${to}`,
  );
}
