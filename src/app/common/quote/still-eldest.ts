import { FormControl, FormGroup, Validators } from '@angular/forms';
import { merge, startWith } from 'rxjs';
import { parseDate } from '../fields/dates';
import { setEnabled } from '../fields/set-enabled';
import { textControl } from '../fields/text-control';
import { createValidator } from '../fields/validators';
import { chooseStayingMembers, Family } from '../people/family.rules';
import { FamilyMember, isAtLeast18, isChild, isElderRelation } from '../people/relations';

interface FamilyEntries {
  family: Family;
  /** The IDs of the members who stay. Empty unless the user had to choose, for example between two sons. */
  staying: readonly string[];
  birthDate: string;
}

/** The family as the record had it when the form opened. */
interface RecordedFamily extends Pick<FamilyEntries, 'birthDate' | 'family'> {
  people: readonly FamilyMember[];
}

type FamilyForm = FormGroup<{
  family: FormControl<Family>;
  staying: FormControl<string[]>;
  birthDate: FormControl<string>;
  /**
   * The family for which the date of birth was entered. No field shows this value. It is a form control so that it is
   * saved with the draft and survives a reload.
   */
  toldFor: FormControl<Family>;
  isStillEldest: FormControl<string>;
}>;

export function createIsStillEldestControl(): FormControl<string> {
  const yesValidator = createValidator(
    (answer) => answer === 'Yes',
    "Enter the eldest member's date of birth",
  );
  return textControl(Validators.required, yesValidator);
}

/**
 * Asks whether the entered date of birth is still the eldest member's, whenever a new member may be older or the eldest
 * may have left.
 */
export function setUpStillEldestQuestion(
  form: Pick<FamilyForm, 'controls'>,
  recordedFamily: RecordedFamily,
): void {
  const {
    family,
    staying: stayingMembersControl,
    birthDate,
    toldFor: familyWhenDateEntered,
    isStillEldest,
  } = form.controls;
  let reasonsToAsk: string[] = [];
  const updateQuestion = () => {
    const previousReasons = reasonsToAsk;
    // If the user enters the date of birth before choosing a family, the date is for the first family chosen after
    // that.
    if (birthDate.value && !familyWhenDateEntered.value.length)
      familyWhenDateEntered.setValue(family.value);
    const newElderRelations = findPossibleEldestRelations(family.value).filter(
      (relation) => !familyWhenDateEntered.value.includes(relation),
    );
    const entries = {
      family: family.value,
      staying: stayingMembersControl.value,
      birthDate: birthDate.value,
    };
    const hasEldestLeft = !findEldestBirthDate(recordedFamily, entries);
    reasonsToAsk = birthDate.value
      ? [...newElderRelations, ...(hasEldestLeft ? ['somebody has left'] : [])]
      : [];
    if (reasonsToAsk.some((reason) => !previousReasons.includes(reason))) isStillEldest.reset();
    setEnabled(isStillEldest, reasonsToAsk.length > 0);
  };
  merge(family.valueChanges, stayingMembersControl.valueChanges)
    .pipe(startWith(null))
    .subscribe(updateQuestion);
  birthDate.valueChanges.subscribe(() => {
    familyWhenDateEntered.setValue(
      birthDate.value === recordedFamily.birthDate ? recordedFamily.family : family.value,
    );
    updateQuestion();
  });
}

/**
 * Returns the relations of everybody who may be the eldest. These are the elders, such as "Father". Without elders, it
 * is "Self".
 */
function findPossibleEldestRelations(family: Family): Family {
  const elderRelations = family.filter(isElderRelation);
  return elderRelations.length ? elderRelations : family.filter((relation) => relation === 'Self');
}

/**
 * Returns the eldest member's date of birth. If this member has left, returns the date of the eldest remaining adult,
 * or '' if an adult's date of birth is missing.
 */
export function findEldestBirthDate(
  recordedFamily: RecordedFamily,
  { birthDate, family, staying }: FamilyEntries,
): string {
  const remainingPeople = chooseStayingMembers(family, recordedFamily.people, staying);
  const isBirthDateOfRemainingPerson = remainingPeople.some(
    (person) => person.dateOfBirth === birthDate,
  );
  const mayEldestHaveLeft = recordedFamily.people.some(
    (person) =>
      !remainingPeople.includes(person) &&
      (person.dateOfBirth ? person.dateOfBirth === birthDate : isAdultByRelation(person)),
  );
  // Keeps the entered date if the user has changed it, or if the eldest member is still in the family.
  if (birthDate !== recordedFamily.birthDate || isBirthDateOfRemainingPerson || !mayEldestHaveLeft)
    return birthDate;

  const adultBirthDates = remainingPeople.flatMap(
    (person) => (isAdultByRelation(person) && person.dateOfBirth) || [],
  );
  const areAllDatesKnown =
    adultBirthDates.length === family.filter((relation) => !isChild(relation)).length;
  const [eldestBirthDate = ''] = adultBirthDates.sort(
    (date, otherDate) => Number(parseDate(date)) - Number(parseDate(otherDate)),
  );
  return areAllDatesKnown && isAtLeast18(eldestBirthDate, new Date()) ? eldestBirthDate : '';
}

function isAdultByRelation({ relationshipWithProposer }: FamilyMember): boolean {
  return !isChild(relationshipWithProposer);
}
