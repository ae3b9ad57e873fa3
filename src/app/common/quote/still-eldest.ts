import { FormControl, FormGroup, Validators } from '@angular/forms';
import { merge, startWith } from 'rxjs';
import { toDate } from '../fields/dates';
import { setEnabled } from '../fields/set-enabled';
import { textControl } from '../fields/text-control';
import { validator } from '../fields/validators';
import { Family, stayingMembers } from '../people/family.rules';
import { FamilyMember, isChild, isElder, isOfAge } from '../people/relations';

interface FamilyEntries {
  family: Family;
  /** See `stayingMembers` */
  staying: readonly string[];
  birthDate: string;
}

/** What the record says when the form opens. */
interface RecordedFamily extends Pick<FamilyEntries, 'birthDate' | 'family'> {
  people: readonly FamilyMember[];
}

type FamilyForm = FormGroup<{
  family: FormControl<Family>;
  staying: FormControl<string[]>;
  birthDate: FormControl<string>;
  /** Who was in the family when the birth date was told. Nobody sees it, but it outlasts a reload. */
  toldFor: FormControl<Family>;
  isStillEldest: FormControl<string>;
}>;

export function stillEldestControl(): FormControl<string> {
  const isYes = validator((answer) => answer === 'Yes', "Enter the eldest member's date of birth");
  return textControl(Validators.required, isYes);
}

/**
 * Asks again for the eldest, whose birth date makes the price, once somebody joins who may be older than all others, or has
 * left who may have been the eldest.
 */
export function askIfStillEldest(
  form: Pick<FamilyForm, 'controls'>,
  recordedFamily: RecordedFamily,
): void {
  const { family, staying, birthDate, toldFor, isStillEldest } = form.controls;
  let doubts: string[] = [];
  const ask = () => {
    const before = doubts;
    // It was told before anybody was chosen.
    if (birthDate.value && !toldFor.value.length) toldFor.setValue(family.value);
    const joined = eldestRelations(family.value).filter((one) => !toldFor.value.includes(one));
    const entries = { family: family.value, staying: staying.value, birthDate: birthDate.value };
    const hasLeft = !eldestBirthDate(recordedFamily, entries);
    doubts = birthDate.value ? [...joined, ...(hasLeft ? ['somebody has left'] : [])] : [];
    if (doubts.some((one) => !before.includes(one))) isStillEldest.reset();
    setEnabled(isStillEldest, doubts.length > 0);
  };
  merge(family.valueChanges, staying.valueChanges).pipe(startWith(null)).subscribe(ask);
  birthDate.valueChanges.subscribe(() => {
    toldFor.setValue(
      birthDate.value === recordedFamily.birthDate ? recordedFamily.family : family.value,
    );
    ask();
  });
}

/** Of the earliest generation, as far as relations tell it. */
function eldestRelations(family: Family): Family {
  const elders = family.filter(isElder);
  return elders.length ? elders : family.filter((one) => one === 'Self');
}

/**
 * The birth date that the price rests on. Once whoever it belongs to has left, it is that of the eldest of all others: '' where
 * not all of them have told theirs.
 */
export function eldestBirthDate(
  recordedFamily: RecordedFamily,
  { birthDate, family, staying }: FamilyEntries,
): string {
  const stayers = stayingMembers(family, recordedFamily.people, staying);
  const isTheirs = stayers.some((one) => one.dateOfBirth === birthDate);
  const mayHaveLeft = recordedFamily.people.some(
    (one) =>
      !stayers.includes(one) && (one.dateOfBirth ? one.dateOfBirth === birthDate : isAdult(one)),
  );
  // Another date was told for whoever is there now.
  if (birthDate !== recordedFamily.birthDate || isTheirs || !mayHaveLeft) return birthDate;

  const births = stayers.flatMap((one) => (isAdult(one) && one.dateOfBirth) || []);
  const areAllKnown = births.length === family.filter((relation) => !isChild(relation)).length;
  const [eldest = ''] = births.sort((one, other) => Number(toDate(one)) - Number(toDate(other)));
  return areAllKnown && isOfAge(eldest, new Date()) ? eldest : '';
}

function isAdult({ relationshipWithProposer }: FamilyMember): boolean {
  return !isChild(relationshipWithProposer);
}
