import { ageInYears } from '../fields/dates';

export interface FamilyMember {
  relationshipWithProposer: string;
  firstName: string;
  dateOfBirth?: string;
}

export interface Person {
  /** The same while others come and go. Nobody reads it. */
  id: string;
  /** The first name; as long as that isn't known, the label. */
  name: string;
}

export interface LabelledPerson extends Person {
  /** The relation: "Son", "Son 2". Who is the second one changes with the others. */
  label: string;
}

/** Everybody has only one of these. */
const UNIQUE_RELATIONS = ['Self', 'Spouse', 'Father', 'Mother', 'Father in law', 'Mother in law'];

/** What to call the insured people, each by a name of their own. */
export function labelPeople(members: readonly FamilyMember[]): LabelledPerson[] {
  const ids = personIdsOf(members);
  const relations = members.map((member) => relationText(member.relationshipWithProposer));
  const labels = numberDuplicates(relations).map((label) =>
    label === 'Traveller' ? 'Traveller 1' : label,
  );
  const names = members.map(firstNameOf);
  return members.map((_, index) => {
    const [id, label, name] = [ids[index], labels[index], names[index]];
    return {
      id,
      label,
      name: name && isRepeated(name, names) ? `${name} (${label})` : name || label,
    };
  });
}

/** Birth dates tell sons apart, and names twins. Those of whom nothing is known yet have only a number. */
function personIdsOf(members: readonly FamilyMember[]): string[] {
  const ids = members.map(({ dateOfBirth, relationshipWithProposer }) => {
    const relation = relationText(relationshipWithProposer).replace(/ \d+$/, ''); // of "Traveller 2"
    return UNIQUE_RELATIONS.includes(relation)
      ? relation
      : `${relation} ${dateOfBirth ?? ''}`.trim();
  });
  return numberDuplicates(
    ids.map((id, index) =>
      isRepeated(id, ids) ? `${id} ${firstNameOf(members[index])}`.trim() : id,
    ),
  );
}

function firstNameOf({ firstName }: FamilyMember): string {
  return (firstName ?? '').trim();
}

function isRepeated(text: string, texts: readonly string[]): boolean {
  return texts.indexOf(text) !== texts.lastIndexOf(text);
}

/** "Son", "Son 2" */
function numberDuplicates(texts: readonly string[]): string[] {
  return texts.map((text, index) => {
    const earlierCount = texts.slice(0, index).filter((earlierText) => earlierText === text).length;
    return earlierCount ? `${text} ${earlierCount + 1}` : text;
  });
}

/** "SON IN LAW" and "Son-In-Law" are both a "Son in law", and "Nice" is how a back end spells a niece. */
export function relationText(relation: string): string {
  if (relation === 'Nice') return 'Niece';
  const text = relation.toLowerCase().replaceAll('-', ' ');
  return text.charAt(0).toUpperCase() + text.slice(1);
}

export const CHILD_RELATIONS: readonly string[] = ['Son', 'Daughter'];

/** A child of whom nobody has told yet whether it is a son or a daughter. */
export const UNKNOWN_CHILD = 'Child';

export function isChild(relationshipWithProposer: string): boolean {
  return (
    relationshipWithProposer === UNKNOWN_CHILD || CHILD_RELATIONS.includes(relationshipWithProposer)
  );
}

/** "Sons", "Brothers in law"; "Others" are several already. */
export function pluralRelation(relation: string): string {
  return relationText(relation).replace(/^\w*[^s\W]\b/, '$&s');
}

/** Of an earlier generation than the proposer. */
export function isElder(relation: string): boolean {
  return /^(Father|Mother|Grandfather|Grandmother|Uncle|Aunt)\b/.test(relation);
}

export function isOfAge(birthDate: string, today: Date): boolean {
  return ageInYears(birthDate, today) >= 18;
}

/** Without a birth date, nobody is known to be of age, nor to be a minor. */
export function isMinor(birthDate = ''): boolean {
  return ageInYears(birthDate, new Date()) < 18;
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
  ...['Niece', 'Nice'], // either spelling is a back end's
];

/** As far as it follows: "Son-In-Law" is a man, and the spouse's is known with that of "Self". */
export function genderOf(relation: string, genderOfSelf = ''): string {
  if (relation === 'Spouse') return { Male: 'Female', Female: 'Male' }[genderOfSelf] ?? '';
  const [firstWord] = relation.split(/\W/);
  if (MALE_RELATIONS.includes(firstWord)) return 'Male';
  return FEMALE_RELATIONS.includes(firstWord) ? 'Female' : '';
}

/** With the relation that a child has once its gender is told. */
export function withChildRelation<P extends { relationshipWithProposer: string; gender?: string }>(
  person: P,
): P {
  if (person.relationshipWithProposer !== UNKNOWN_CHILD) return person;
  const relation = { Male: 'Son', Female: 'Daughter' }[person.gender ?? ''];
  return relation ? { ...person, relationshipWithProposer: relation } : person;
}

/** `relations`: as the back end calls them. */
export function backEndRelation(relation: string, relations: readonly string[]): string {
  return relations.find((candidate) => relationText(candidate) === relation) ?? '';
}
