import { FormControl, FormGroup, Validators } from '@angular/forms';
import { merge, startWith } from 'rxjs';
import { parseDate } from '../fields/dates';
import { setEnabled } from '../fields/set-enabled';
import { textControl } from '../fields/text-control';
import { createValidator } from '../fields/validators';
import { chooseStayingMembers, Family } from '../people/family.rules';
import { FamilyMember, isChild, isElder, isOfAge } from '../people/relations';

interface FamilyEntries {
  family: Family;
  /** Ids of the people who stay, see `chooseStayingMembers`. */
  staying: readonly string[];
  birthDate: string;
}

/** The record's values when the form opens. */
interface RecordedFamily extends Pick<FamilyEntries, 'birthDate' | 'family'> {
  people: readonly FamilyMember[];
}

type FamilyForm = FormGroup<{
  family: FormControl<Family>;
  staying: FormControl<string[]>;
  birthDate: FormControl<string>;
  /**
   * The family for which the date of birth was entered. No field shows this value, but as a control, it is saved with
   * the draft and kept after a reload.
   */
  toldFor: FormControl<Family>;
  isStillEldest: FormControl<string>;
}>;

export function stillEldestControl(): FormControl<string> {
  const isYes = createValidator(
    (answer) => answer === 'Yes',
    "Enter the eldest member's date of birth",
  );
  return textControl(Validators.required, isYes);
}

/**
 * Asks whether the eldest member's date of birth is still right if a new member may be older, or if the eldest may have
 * left. The price depends on that date.
 */
export function askIfStillEldest(
  form: Pick<FamilyForm, 'controls'>,
  recordedFamily: RecordedFamily,
): void {
  const { family, staying, birthDate, toldFor, isStillEldest } = form.controls;
  let reasonsToAsk: string[] = [];
  const updateQuestion = () => {
    const previousReasons = reasonsToAsk;
    // If the date of birth was entered before the family, it is meant for the family that is chosen first.
    if (birthDate.value && !toldFor.value.length) toldFor.setValue(family.value);
    const joinedElders = possibleEldestRelations(family.value).filter(
      (relation) => !toldFor.value.includes(relation),
    );
    const entries = { family: family.value, staying: staying.value, birthDate: birthDate.value };
    const hasEldestLeft = !resolveEldestBirthDate(recordedFamily, entries);
    reasonsToAsk = birthDate.value
      ? [...joinedElders, ...(hasEldestLeft ? ['somebody has left'] : [])]
      : [];
    if (reasonsToAsk.some((reason) => !previousReasons.includes(reason))) isStillEldest.reset();
    setEnabled(isStillEldest, reasonsToAsk.length > 0);
  };
  merge(family.valueChanges, staying.valueChanges).pipe(startWith(null)).subscribe(updateQuestion);
  birthDate.valueChanges.subscribe(() => {
    toldFor.setValue(
      birthDate.value === recordedFamily.birthDate ? recordedFamily.family : family.value,
    );
    updateQuestion();
  });
}

/** The relations of the eldest generation: elders, or else "Self". */
function possibleEldestRelations(family: Family): Family {
  const elders = family.filter(isElder);
  return elders.length ? elders : family.filter((relation) => relation === 'Self');
}

/**
 * Returns the eldest member's date of birth, on which the price depends. If that person has left, it is that of the
 * eldest remaining adult, or '' if not all their dates are known.
 */
export function resolveEldestBirthDate(
  recordedFamily: RecordedFamily,
  { birthDate, family, staying }: FamilyEntries,
): string {
  const remainingPeople = chooseStayingMembers(family, recordedFamily.people, staying);
  const isDateOfRemaining = remainingPeople.some((person) => person.dateOfBirth === birthDate);
  const mayEldestHaveLeft = recordedFamily.people.some(
    (person) =>
      !remainingPeople.includes(person) &&
      (person.dateOfBirth ? person.dateOfBirth === birthDate : isAdult(person)),
  );
  // The date is right if the user has entered another one, or if the eldest member is still in the family.
  if (birthDate !== recordedFamily.birthDate || isDateOfRemaining || !mayEldestHaveLeft)
    return birthDate;

  const adultBirthDates = remainingPeople.flatMap(
    (person) => (isAdult(person) && person.dateOfBirth) || [],
  );
  const areAllDatesKnown =
    adultBirthDates.length === family.filter((relation) => !isChild(relation)).length;
  const [eldest = ''] = adultBirthDates.sort(
    (date, otherDate) => Number(parseDate(date)) - Number(parseDate(otherDate)),
  );
  return areAllDatesKnown && isOfAge(eldest, new Date()) ? eldest : '';
}

function isAdult({ relationshipWithProposer }: FamilyMember): boolean {
  return !isChild(relationshipWithProposer);
}
