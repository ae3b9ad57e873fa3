import { inject, Injector } from '@angular/core';
import { isConfirmed } from '../../common/look/confirm';
import { stayersOf } from '../../common/people/family.rules';
import { isChild, isElder, isOfAge } from '../../common/people/relations';
import { misfitOf } from '../../common/proposal/insured.rules';
import { PremiumFormEntries, PremiumFormSettings } from '../../common/quote/premium-form.component';
import { MessageService } from '../../common/record/message.service';
import { HEALTH_PEOPLE } from './health-people';
import { HealthPolicyRecord } from './health.model';

/**
 * For a first form, whose price rests on the eldest's birth date: whoever that belongs to may leave, and nobody else is
 * born then. `opened`: the record as the form has found it, also after a refusal.
 */
export function settleEldest<R extends HealthPolicyRecord, T, O>(
  opened: R,
  settings: PremiumFormSettings<R, T, O>,
): PremiumFormSettings<R, T, O> {
  const injector = inject(Injector);
  const messages = inject(MessageService);
  const known = { ...settings.entries(opened), people: HEALTH_PEOPLE.entries(opened) };
  let doubted = '';
  return {
    ...settings,
    enter: (record, entries) => {
      const birthDate = eldestBirth(known, entries);
      doubted = birthDate ? '' : entries.birthDate;
      settings.enter(record, { ...entries, birthDate: birthDate || entries.birthDate });
    },
    confirm: async () => {
      const isStill = !doubted || (await isConfirmed(injector, questionOf(doubted)));
      if (!isStill) messages.show("Enter the eldest's date of birth");
      return isStill;
    },
  };
}

function questionOf(birthDate: string) {
  return {
    title: "Is this still the eldest's?",
    text: `Date of birth: ${birthDate}. The price depends on it.`,
    yes: 'Yes',
    no: 'Enter another date',
  };
}

type Entries = Pick<PremiumFormEntries, 'birthDate' | 'family' | 'staying'>;

/** '' where whoever has left may have been the eldest, and not all others have told when they were born. */
export function eldestBirth(
  known: Omit<Entries, 'staying'> & { people: ReturnType<typeof HEALTH_PEOPLE.entries> },
  { birthDate, family, staying }: Entries,
): string {
  // The form has just asked for it
  const isTold =
    birthDate !== known.birthDate ||
    family.some((relation) => isElder(relation) && !known.family.includes(relation));
  const stayers = stayersOf(family, known.people, staying);
  const isTheirs = stayers.some((one) => one.dateOfBirth === birthDate);
  const hasLeft = known.people.some(
    (one) =>
      !stayers.includes(one) && (one.dateOfBirth ? one.dateOfBirth === birthDate : isAdult(one)),
  );
  if (isTold || isTheirs || !hasLeft) return birthDate;

  const told = stayers.filter((one) => one.dateOfBirth);
  const areAllTold =
    told.filter(isAdult).length === family.filter((relation) => !isChild(relation)).length;
  const eldest = misfitOf(told, '')?.dateOfBirth ?? '';
  return areAllTold && isOfAge(eldest, new Date()) ? eldest : '';
}

function isAdult(one: { relationshipWithProposer: string }): boolean {
  return !isChild(one.relationshipWithProposer);
}
