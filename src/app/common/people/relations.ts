import { getAgeInYears } from '../fields/dates';

export interface FamilyMember {
  relationshipWithProposer: string;
  firstName: string;
  dateOfBirth?: string;
}

export interface Person {
  /** An id that stays the same while other people are added or removed. */
  id: string;
  /** The first name, or for example "Son 2" if the name isn't known yet. */
  name: string;
}

export interface LabelledPerson extends Person {
  /** "Son", or "Son 2" for the second son. The number may change when people are added or removed. */
  label: string;
}

const UNIQUE_RELATIONS = ['Self', 'Spouse', 'Father', 'Mother', 'Father in law', 'Mother in law'];

/**
 * Returns an id, a label and a name for each insured person. If two people have the same first name, the name includes
 * the label: "Ravi (Son)".
 */
export function toLabelledPeople(members: readonly FamilyMember[]): LabelledPerson[] {
  const ids = createPersonIds(members);
  const relations = members.map((member) => formatRelation(member.relationshipWithProposer));
  const labels = numberDuplicates(relations).map((label) =>
    label === 'Traveller' ? 'Traveller 1' : label,
  );
  const names = members.map(getFirstName);
  return members.map((_, index) => {
    const [id, label, name] = [ids[index], labels[index], names[index]];
    return {
      id,
      label,
      name: name && isRepeated(name, names) ? `${name} (${label})` : name || label,
    };
  });
}

/**
 * Returns an id for each person: "Father", or "Son 12/03/2015" for relations that several people can have. The ids of
 * twins include the first name. If two ids are still the same, the second one gets a number.
 */
function createPersonIds(members: readonly FamilyMember[]): string[] {
  const ids = members.map(({ dateOfBirth, relationshipWithProposer }) => {
    const relation = formatRelation(relationshipWithProposer).replace(/ \d+$/, ''); // removes the number of "Traveller 2"
    return UNIQUE_RELATIONS.includes(relation)
      ? relation
      : `${relation} ${dateOfBirth ?? ''}`.trim();
  });
  return numberDuplicates(
    ids.map((id, index) =>
      isRepeated(id, ids) ? `${id} ${getFirstName(members[index])}`.trim() : id,
    ),
  );
}

function getFirstName({ firstName }: FamilyMember): string {
  return (firstName ?? '').trim();
}

function isRepeated(text: string, texts: readonly string[]): boolean {
  return texts.indexOf(text) !== texts.lastIndexOf(text);
}

/** Returns "Son" and "Son 2" for two sons. */
function numberDuplicates(texts: readonly string[]): string[] {
  return texts.map((text, index) => {
    const earlierCount = texts.slice(0, index).filter((earlierText) => earlierText === text).length;
    return earlierCount ? `${text} ${earlierCount + 1}` : text;
  });
}

/** Returns the relation as the app shows it: "Son in law" for "SON IN LAW". One back end spells "Niece" as "Nice". */
export function formatRelation(relation: string): string {
  if (relation === 'Nice') return 'Niece';
  const text = relation.toLowerCase().replaceAll('-', ' ');
  return text.charAt(0).toUpperCase() + text.slice(1);
}

export const CHILD_RELATIONS: readonly string[] = ['Son', 'Daughter'];

/** The relation of a child whose gender isn't known yet. */
export const UNKNOWN_CHILD = 'Child';

export function isChild(relationshipWithProposer: string): boolean {
  return (
    relationshipWithProposer === UNKNOWN_CHILD || CHILD_RELATIONS.includes(relationshipWithProposer)
  );
}

/** Returns "Sons" for "Son" and "Brothers in law" for "Brother in law". "Others" stays unchanged. */
export function pluralizeRelation(relation: string): string {
  return formatRelation(relation).replace(/^\w*[^s\W]\b/, '$&s');
}

/** Whether the relation is of an older generation than the proposer, such as "Aunt". */
export function isElderRelation(relation: string): boolean {
  return /^(Father|Mother|Grandfather|Grandmother|Uncle|Aunt)\b/.test(relation);
}

export function isAtLeast18(birthDate: string, today: Date): boolean {
  return getAgeInYears(birthDate, today) >= 18;
}

/** False if the date of birth isn't known. */
export function isMinor(birthDate = ''): boolean {
  return getAgeInYears(birthDate, new Date()) < 18;
}

const MALE_RELATIONS = [
  'Husband',
  'Son',
  'Father',
  'Brother',
  'Uncle',
  'Grandfather',
  'Grandson',
  'Nephew',
];

const FEMALE_RELATIONS = [
  ...['Wife', 'Daughter', 'Mother', 'Sister', 'Aunt', 'Grandmother', 'Granddaughter'],
  ...['Niece', 'Nice'], // back ends use both spellings
];

/**
 * Returns "Male" for "Father", or '' if the relation can have any gender. For "Spouse", returns the opposite of
 * `proposerGender`.
 */
export function inferGenderFromRelation(relation: string, proposerGender = ''): string {
  if (relation === 'Spouse') return { Male: 'Female', Female: 'Male' }[proposerGender] ?? '';
  const [firstWord] = relation.split(/\W/);
  if (MALE_RELATIONS.includes(firstWord)) return 'Male';
  return FEMALE_RELATIONS.includes(firstWord) ? 'Female' : '';
}

export function specifyChildRelation<
  P extends { relationshipWithProposer: string; gender?: string },
>(person: P): P {
  if (person.relationshipWithProposer !== UNKNOWN_CHILD) return person;
  const relation = { Male: 'Son', Female: 'Daughter' }[person.gender ?? ''];
  return relation ? { ...person, relationshipWithProposer: relation } : person;
}

/**
 * Returns the relation in the back end's spelling, such as "Son-In-Law". `backEndRelations` has all relations in that
 * spelling.
 */
export function toBackEndRelation(relation: string, backEndRelations: readonly string[]): string {
  return backEndRelations.find((candidate) => formatRelation(candidate) === relation) ?? '';
}
