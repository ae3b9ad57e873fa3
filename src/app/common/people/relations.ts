import { ageInYears } from '../fields/dates';

export interface Named {
  relationshipWithProposer: string;
  firstName: string;
}

export interface Person {
  /** "Son", "Son 2": the same while others come and go. */
  id: string;
  /** The first name; as long as that isn't known, the relation. */
  name: string;
}

/** What to call the insured people, each by a name of their own. */
export function peopleOf(members: readonly Named[]): Person[] {
  const relations = members.map((member) => relationInWords(member.relationshipWithProposer));
  const names = members.map(({ firstName }) => (firstName ?? '').trim());
  return members.map((_, i) => {
    const before = relations.slice(0, i).filter((relation) => relation === relations[i]).length;
    const id = before ? `${relations[i]} ${before + 1}` : relations[i];
    const isShared = names.filter((name) => name === names[i]).length > 1;
    return { id, name: names[i] && isShared ? `${names[i]} (${id})` : names[i] || id };
  });
}

/** "SON IN LAW" and "Son-In-Law" are both a "Son in law", and "Nice" is how a back end spells a niece. */
export function relationInWords(relation: string): string {
  if (relation === 'Nice') return 'Niece';
  const words = relation.toLowerCase().replaceAll('-', ' ');
  return words.charAt(0).toUpperCase() + words.slice(1);
}

export const CHILDREN: readonly string[] = ['Son', 'Daughter'];

export function isChild(relationshipWithProposer: string): boolean {
  return CHILDREN.includes(relationshipWithProposer);
}

/** "Sons", "Brothers in law"; "Others" are several already. */
export function several(relation: string): string {
  return relationInWords(relation).replace(/^\w*[^s\W]\b/, '$&s');
}

export function isOfAge(birthDate: string, today: Date): boolean {
  return ageInYears(birthDate, today) >= 18;
}

const MEN = ['Husband', 'Son', 'Father', 'Brother', 'Uncle', 'Grandfather', 'Grandson', 'Nephew'];

const WOMEN = [
  ...['Wife', 'Daughter', 'Mother', 'Sister', 'Aunt', 'Grandmother', 'Granddaughter'],
  ...['Niece', 'Nice'], // either spelling is a back end's
];

/** As far as it follows: "Son-In-Law" is a man, and the spouse's is known with that of "Self". */
export function genderOf(relation: string, genderOfSelf = ''): string {
  if (relation === 'Spouse') return { Male: 'Female', Female: 'Male' }[genderOfSelf] ?? '';
  const [first] = relation.split(/\W/);
  if (MEN.includes(first)) return 'Male';
  return WOMEN.includes(first) ? 'Female' : '';
}

/** `relations`: as the back end calls them. */
export function relationToSend(relation: string, relations: readonly string[]): string {
  return relations.find((one) => relationInWords(one) === relation) ?? '';
}
