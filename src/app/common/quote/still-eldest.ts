import { FormControl, FormGroup, Validators } from '@angular/forms';
import { startWith } from 'rxjs';
import { enable } from '../fields/enable';
import { textControl } from '../fields/text-control';
import { rule } from '../fields/validators';
import { Family } from '../people/family.rules';
import { isElder } from '../people/relations';

type FamilyForm = FormGroup<{
  family: FormControl<Family>;
  birthDate: FormControl<string>;
  isStillEldest: FormControl<string>;
}>;

export function stillEldestControl(): FormControl<string> {
  const isYes = rule((answer) => answer === 'Yes', "Enter the eldest's date of birth");
  return textControl(Validators.required, isYes);
}

/**
 * Asks again for the eldest, whose birth date makes the price, once an elder joins. `known`: what the
 * record says.
 */
export function askIfStillEldest(
  { controls: { family, birthDate, isStillEldest } }: Pick<FamilyForm, 'controls'>,
  known: { family: Family; birthDate: string },
): void {
  const eldersNow = () => family.value.filter(isElder);
  let elders = birthDate.value === known.birthDate ? known.family.filter(isElder) : eldersNow();
  let joined: Family = [];
  const ask = () => {
    const before = joined;
    joined = birthDate.value ? eldersNow().filter((one) => !elders.includes(one)) : [];
    if (joined.some((one) => !before.includes(one))) isStillEldest.reset();
    enable(isStillEldest, joined.length > 0);
  };
  family.valueChanges.pipe(startWith(null)).subscribe(ask);
  birthDate.valueChanges.subscribe(() => {
    elders = eldersNow();
    ask();
  });
}
