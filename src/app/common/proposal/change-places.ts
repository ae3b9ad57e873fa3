import { relationInWords, relationToSend } from '../people/relations';
import { isSamePerson } from '../record/guesses';
import { Told } from '../record/product-nominees';
import { BACK } from './proposer.rules';

interface Person {
  relationshipWithProposer?: string;
  gender?: string;
}

/** What people are to the spouse of whoever they were related to, where that is another word. */
const BY_MARRIAGE: Partial<Record<string, string>> = {
  Father: 'Father in law',
  Mother: 'Mother in law',
  Brother: 'Brother in law',
  Sister: 'Sister in law',
  'Father in law': 'Father',
  'Mother in law': 'Mother',
  // These may be the new proposer's own, or married to one.
  'Brother in law': '',
  'Sister in law': '',
};

/**
 * What somebody is to a new proposer, who was `buyer` to the former one. '' where nobody can know it. `relations`: as
 * the back end calls them.
 */
export function relationToBuyer(
  { gender, relationshipWithProposer = '' }: Person,
  buyer: string,
  relations: readonly string[],
): string {
  const [was, of] = [relationshipWithProposer, buyer].map(relationInWords);
  if (was === 'Self') {
    return relationToSend(BACK[of]?.[gender === 'Female' ? 1 : 0] ?? '', relations);
  }
  if (of !== 'Spouse') return '';
  const now = BY_MARRIAGE[was];
  return now === undefined ? relationshipWithProposer : relationToSend(now, relations);
}

/**
 * Whoever is typed over the proposer may be among the people already. Then the former proposer, who is nowhere any more,
 * takes that place. `before`: also as they went out last, if that was refused.
 */
export function changePlaces<P extends Person>(
  people: readonly P[],
  before: readonly P[],
  relations: readonly string[],
  told: (one: P) => Told = (one) => one,
): P[] | undefined {
  const isSame = (one: P, other: P) => isSamePerson(told(one), told(other));
  const self = people.find((one) => one.relationshipWithProposer === 'Self');
  const at = people.findIndex((one) => self && one !== self && isSame(one, self));
  const former = before.find((one) => told(one).firstName && !people.some((is) => isSame(is, one)));
  if (at < 0 || !former) return undefined;
  const buyer = people[at].relationshipWithProposer ?? '';
  return people.map((one, place) => {
    if (one === self) return { ...people[at], relationshipWithProposer: 'Self' };
    const is = place === at ? { ...former, relationshipWithProposer: 'Self' } : one;
    return { ...is, relationshipWithProposer: relationToBuyer(is, buyer, relations) };
  });
}
