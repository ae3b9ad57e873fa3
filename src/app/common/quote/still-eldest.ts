import { FormControl, FormGroup, Validators } from '@angular/forms';
import { merge, startWith } from 'rxjs';
import { toDate } from '../fields/dates';
import { enable } from '../fields/enable';
import { textControl } from '../fields/text-control';
import { rule } from '../fields/validators';
import { Family, stayersOf } from '../people/family.rules';
import { isChild, isElder, isOfAge, Named } from '../people/relations';

interface Entries {
  family: Family;
  /** See `stayersOf` */
  staying: readonly string[];
  birthDate: string;
}

/** What the record says when the form opens. */
interface Known extends Pick<Entries, 'birthDate' | 'family'> {
  people: readonly Named[];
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
  const isYes = rule((answer) => answer === 'Yes', "Enter the eldest member's date of birth");
  return textControl(Validators.required, isYes);
}

/**
 * Asks again for the eldest, whose birth date makes the price, once somebody joins who may be older than all others, or has
 * left who may have been the eldest.
 */
export function askIfStillEldest(form: Pick<FamilyForm, 'controls'>, known: Known): void {
  const { family, staying, birthDate, toldFor, isStillEldest } = form.controls;
  let doubts: string[] = [];
  const ask = () => {
    const before = doubts;
    // It was told before anybody was chosen.
    if (birthDate.value && !toldFor.value.length) toldFor.setValue(family.value);
    const joined = eldestIn(family.value).filter((one) => !toldFor.value.includes(one));
    const entries = { family: family.value, staying: staying.value, birthDate: birthDate.value };
    const hasLeft = !eldestBirth(known, entries);
    doubts = birthDate.value ? [...joined, ...(hasLeft ? ['somebody has left'] : [])] : [];
    if (doubts.some((one) => !before.includes(one))) isStillEldest.reset();
    enable(isStillEldest, doubts.length > 0);
  };
  merge(family.valueChanges, staying.valueChanges).pipe(startWith(null)).subscribe(ask);
  birthDate.valueChanges.subscribe(() => {
    toldFor.setValue(birthDate.value === known.birthDate ? known.family : family.value);
    ask();
  });
}

/** Of the earliest generation, as far as relations tell it. */
function eldestIn(family: Family): Family {
  const elders = family.filter(isElder);
  return elders.length ? elders : family.filter((one) => one === 'Self');
}

/**
 * The birth date that the price rests on. Once whoever it belongs to has left, it is that of the eldest of all others: '' where
 * not all of them have told theirs.
 */
export function eldestBirth(known: Known, { birthDate, family, staying }: Entries): string {
  const stayers = stayersOf(family, known.people, staying);
  const isTheirs = stayers.some((one) => one.dateOfBirth === birthDate);
  const mayHaveLeft = known.people.some(
    (one) =>
      !stayers.includes(one) && (one.dateOfBirth ? one.dateOfBirth === birthDate : isAdult(one)),
  );
  // Another date was told for whoever is there now.
  if (birthDate !== known.birthDate || isTheirs || !mayHaveLeft) return birthDate;

  const births = stayers.flatMap((one) => (isAdult(one) && one.dateOfBirth) || []);
  const areAllTold = births.length === family.filter((relation) => !isChild(relation)).length;
  const [eldest = ''] = births.sort((one, other) => Number(toDate(one)) - Number(toDate(other)));
  return areAllTold && isOfAge(eldest, new Date()) ? eldest : '';
}

function isAdult({ relationshipWithProposer }: Named): boolean {
  return !isChild(relationshipWithProposer);
}
