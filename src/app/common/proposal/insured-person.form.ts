import { FormControl, FormGroup, FormRecord, ValidatorFn, Validators } from '@angular/forms';
import { merge, startWith } from 'rxjs';
import { textControl } from '../fields/text-control';
import {
  createValidator,
  dateValidator,
  mobileNumberValidator,
  required,
} from '../fields/validators';
import { createAgeValidator } from '../people/ages';
import { createNameControls } from '../people/identity.form';
import { createOccupationControl } from '../people/occupation';
import {
  inferGenderFromRelation,
  isChild,
  LabelledPerson,
  toLabelledPeople,
} from '../people/relations';
import { isProposer } from '../record-people/people';
import { mayBeSameName } from '../record-people/renamed';
import { Insured, InsuredField, InsuredFieldSettings, toInsuredEntries } from './insured.rules';

export type PersonForm = ReturnType<typeof createPersonForm>;

/** A form for each insured person. The key is the id that the person had when the form was created. */
export type PeopleForm = FormRecord<PersonForm>;

export function createPeopleForm(
  people: readonly Insured[],
  fieldSettings: InsuredFieldSettings,
): PeopleForm {
  const forms = toLabelledPeople(people).map(({ id }, index) => {
    const form = createPersonForm(people[index], fieldSettings);
    form.patchValue(toInsuredEntries(people[index]));
    for (const field of fieldSettings.readOnlyFields ?? []) form.controls[field]?.disable();
    return [id, form] as const;
  });
  return new FormRecord(Object.fromEntries(forms));
}

/** Returns the people's current names and labels, such as "Son 2". Their ids are the keys of the form. */
export function getLabelledPeople(form: PeopleForm): LabelledPerson[] {
  const ids = Object.keys(form.controls);
  return toLabelledPeople(Object.values(form.getRawValue())).map((person, index) => ({
    ...person,
    id: ids[index],
  }));
}

/** Relatives who usually have the proposer's last name. */
export const SAME_NAME_RELATIONS = ['Spouse', 'Son', 'Daughter', 'Father', 'Mother', 'Brother'];

/**
 * Prefills the relatives' last names and the spouse's gender from the proposer's entries. If the record already has
 * names of relatives, a corrected spelling of the proposer's last name is copied to them, but an entirely different
 * name isn't.
 */
export function prefillRelativesFromProposer(
  { controls: personForms }: PeopleForm,
  recordedMembers: readonly Insured[],
): void {
  const proposerControls = personForms['Self']?.controls;
  if (!proposerControls) return;
  // Ignores the name of "Self", which may have been entered only to send the price to somebody.
  const hasNamedMembers = recordedMembers.some((member) => !isProposer(member) && member.firstName);
  const recordedProposer = hasNamedMembers ? recordedMembers.find(isProposer) : undefined;
  const isSharedLastName = (lastName: string) =>
    !recordedProposer?.firstName ||
    (mayBeSameName(recordedProposer.firstName, proposerControls.firstName.value) &&
      mayBeSameName(recordedProposer.lastName, lastName));
  for (const { controls } of Object.values(personForms)) {
    const relation = controls.relationshipWithProposer.value;
    if (SAME_NAME_RELATIONS.includes(relation)) {
      let ownLastName = controls.lastName.value;
      merge(controls.firstName.valueChanges, proposerControls.firstName.valueChanges).subscribe(
        () => (ownLastName = controls.lastName.value), // the user has seen this last name, so it is kept
      );
      const guessLastName = (name: string) => (isSharedLastName(name) ? name.trim() : '');
      prefillUntilEdited(
        controls.lastName,
        proposerControls.lastName,
        guessLastName,
        () => ownLastName,
      );
    }
    if (relation === 'Spouse' && controls.gender && proposerControls.gender) {
      prefillUntilEdited(controls.gender, proposerControls.gender, (gender) =>
        inferGenderFromRelation(relation, gender),
      );
    }
  }
}

/**
 * Prefills `prefilledControl` with a guess from the value of `sourceControl`, until the user enters something else. If
 * there is no guess, uses the value from `getFallback`.
 */
function prefillUntilEdited(
  prefilledControl: FormControl<string>,
  sourceControl: FormControl<string>,
  guessValue: (value: string) => string,
  getFallback = () => '',
): void {
  let lastGuess = '';
  sourceControl.valueChanges.pipe(startWith(sourceControl.value)).subscribe((value) => {
    const isUnedited = prefilledControl.value === lastGuess;
    lastGuess = guessValue(value) || (isUnedited ? getFallback() : '');
    if (isUnedited) prefilledControl.setValue(lastGuess);
  });
}

function createPersonForm(
  person: Insured,
  {
    askedFields,
    readOnlyFields = [],
    createProductFields,
    getAgeLimits,
    occupations = [],
  }: InsuredFieldSettings,
) {
  const relation = person.relationshipWithProposer;
  const hasField = (field: InsuredField) => [...askedFields, ...readOnlyFields].includes(field);
  return new FormGroup({
    ...(createProductFields?.(person) as object), // the names of these fields depend on the product
    relationshipWithProposer: textControl(),
    ...createNameControls(),
    ...(hasField('dateOfBirth') && {
      dateOfBirth: textControl(
        Validators.required,
        dateValidator,
        createAgeValidator(() => getAgeLimits(relation)),
      ),
    }),
    ...(hasField('gender') && { gender: textControl(required('Choose the gender')) }),
    ...(hasField('occupation') && {
      // Sons and daughters need an occupation only once they are of age. `InsuredPersonComponent` then adds the
      // validators.
      occupation: isChild(relation) ? textControl() : createOccupationControl(() => occupations),
    }),
    ...(hasField('height') && {
      heightInFeet: textControl(
        required('Enter the height'),
        createNumberRangeValidator(1, 8),
        feetValidator,
      ),
      heightInInch: textControl(createNumberRangeValidator(0, 11)),
    }),
    ...(hasField('weight') && {
      weight: textControl(required('Enter the weight'), createNumberRangeValidator(1, 400)),
    }),
    ...(hasField('wellness') && {
      wellness: new FormControl(false, { nonNullable: true }),
      mobileNumber: textControl(mobileNumberValidator),
    }),
  });
}

/** Rejects heights such as "5.6" and "56", which probably mean 5 feet 6 inches. */
const feetValidator = createValidator(
  (entry) => Number.isInteger(Number(entry)) && Number(entry) < 10,
  'Enter feet in one box and inches in the other',
);

function createNumberRangeValidator(from: number, to: number): ValidatorFn {
  return createValidator(
    (entry) => Number(entry) >= from && Number(entry) <= to,
    `Enter a number from ${from} to ${to}`,
  );
}
