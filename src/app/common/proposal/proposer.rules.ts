import { isYes } from '../backend/reply-values';
import { isValidDate } from '../fields/dates';
import { maskNumber } from '../fields/masks';
import { ageErrorText, AgeLimits } from '../people/ages';
import { aadhaarToSend, Address, Identity, identityOf, namesToSend } from '../people/identity';
import { backEndRelation, genderOf, labelPeople, relationText } from '../people/relations';
import { withoutDotPlaceholder } from '../product/describe';
import { isProposer } from '../record-people/people';
import { Insured } from './insured.rules';

type ShortAddress = Omit<Address, 'address3' | 'address4'>;

/** What the form asks, under the names that most back ends use. */
export interface ProposerEntries {
  proposer: Identity &
    Address &
    Record<'occupation' | 'mobileNumber' | 'emailId' | 'aadharNumber' | 'cKYCNumber', string>;
  nominee: Identity & ShortAddress & { relation: string; sameAddress: boolean };
}

/** What a record knows of it. */
export type RecordEntries = { [Part in keyof ProposerEntries]: Partial<ProposerEntries[Part]> };

/** Until the proposer was saved or verified, the insured "Self" tells who that is. */
export function initialEntries(
  emptyEntries: ProposerEntries,
  recordEntries: RecordEntries,
  members: readonly Insured[],
  isVerified: boolean,
): ProposerEntries {
  const proposer = withDefaults(emptyEntries.proposer, recordEntries.proposer);
  const nominee = withDefaults(emptyEntries.nominee, recordEntries.nominee);
  const insuredProposer = members.find((member) => isProposer(member));
  const isProposerKnown = isVerified || !!proposer.address1;
  const identity = identityOf(insuredProposer && !isProposerKnown ? insuredProposer : proposer);
  // It may have been told alone, with the first price. With a first name, it may be that of somebody who was sent the quote.
  if (!proposer.firstName) identity.lastName ||= withoutDotPlaceholder(proposer.lastName);
  // Not every saved quote tells it.
  const sameAddress =
    isYes(recordEntries.nominee.sameAddress) ||
    !nominee.address1 ||
    isSameAddress(nominee, proposer);
  return {
    proposer: {
      ...proposer,
      ...identity,
      occupation: proposer.occupation || (insuredProposer?.occupation ?? ''),
      aadharNumber: maskNumber(proposer.aadharNumber),
    },
    nominee: {
      ...nominee,
      ...identityOf(nominee),
      ...(sameAddress && shortAddress(emptyEntries.nominee)),
      sameAddress,
      relation: relationText(nominee.relation),
    },
  };
}

/** The entries as back ends take them. */
export function entriesToSend(
  { proposer, nominee }: ProposerEntries,
  recordEntries: RecordEntries,
  relations: readonly string[],
): ProposerEntries {
  return {
    proposer: {
      ...proposer,
      ...namesToSend(proposer),
      aadharNumber: aadhaarToSend(proposer.aadharNumber, recordEntries.proposer.aadharNumber),
    },
    nominee: {
      ...nominee,
      ...namesToSend(nominee),
      ...(nominee.sameAddress && shortAddress(proposer)),
      relation: backEndRelation(nominee.relation, relations),
    },
  };
}

/** The insured people with this relation. A wife or a husband is insured as the spouse. */
export function membersWithRelation(relation: string, members: readonly Insured[]): Insured[] {
  return members.filter(({ relationshipWithProposer, gender }) => {
    const isMarried = ['Wife', 'Husband'].includes(relation) && gender === genderOf(relation);
    return relationText(relationshipWithProposer) === (isMarried ? 'Spouse' : relation);
  });
}

/** What "Self" is to somebody, by what that one is to "Self". */
export const REVERSE_RELATIONS: Readonly<Record<string, readonly [man: string, woman: string]>> = {
  Spouse: ['Spouse', 'Spouse'],
  Son: ['Father', 'Mother'],
  Daughter: ['Father', 'Mother'],
  Father: ['Son', 'Daughter'],
  Mother: ['Son', 'Daughter'],
  'Father in law': ['Son in law', 'Daughter in law'],
  'Mother in law': ['Son in law', 'Daughter in law'],
  Brother: ['Brother', 'Sister'],
  Sister: ['Brother', 'Sister'],
};

/**
 * Who could be the nominee of one of several people: `members` with their relation to that one, and
 * `others`, of whom nobody has told it.
 */
export function nomineeCandidates<P extends Insured>(
  people: readonly P[],
  index: number,
): { members: P[]; others: P[] } {
  const otherPeople = people.filter((_, otherIndex) => otherIndex !== index);
  const relation = relationText(people[index].relationshipWithProposer);
  if (relation === 'Self') return { members: otherPeople, others: [] };
  const proposer =
    REVERSE_RELATIONS[relation] && otherPeople.find((otherPerson) => isProposer(otherPerson));
  if (!proposer) return { members: [], others: otherPeople };
  const relationshipWithProposer =
    REVERSE_RELATIONS[relation][proposer.gender === 'Female' ? 1 : 0];
  return {
    members: [{ ...proposer, relationshipWithProposer }],
    others: otherPeople.filter((person) => person !== proposer),
  };
}

/** Who of the insured can be the nominee, with the relation as it is listed. */
export function possibleNominees(
  members: readonly Insured[],
  relations: readonly string[],
  ages: AgeLimits,
  today: Date,
) {
  return suitablePeople(members, ages, today)
    .map((candidate) => ({
      ...candidate,
      relation: relationText(candidate.member.relationshipWithProposer),
    }))
    .filter(({ relation }) => relations.includes(relation));
}

/** Who has a name and a suitable age. */
export function suitablePeople(members: readonly Insured[], ages: AgeLimits, today: Date) {
  // "Self" would be the person whose nominee they may become.
  const membersToLabel = members.map((member) =>
    isProposer(member) ? { ...member, relationshipWithProposer: 'Proposer' } : member,
  );
  return labelPeople(membersToLabel)
    .map(({ name }, index) => ({ name, member: members[index], relation: '' }))
    .filter(
      ({ member: { firstName, dateOfBirth } }) =>
        firstName && isValidDate(dateOfBirth) && !ageErrorText(ages, dateOfBirth, today),
    );
}

/** Some saved quotes tell no PIN code of the proposer. */
function isSameAddress(nominee: ShortAddress, proposer: ShortAddress): boolean {
  const pinCodeKey = proposer.pinCode ? (['pinCode'] as const) : [];
  const keys = ['address1', 'address2', 'city', ...pinCodeKey] as const;
  return keys.every((key) => nominee[key] === proposer[key]);
}

/** Nominees have no further lines. */
function shortAddress({ address1, address2, pinCode, city, state }: ShortAddress): ShortAddress {
  return { address1, address2, pinCode, city, state };
}

function withDefaults<E extends object>(defaults: E, recordEntries: Partial<E>): E {
  const entries = Object.entries(defaults);
  return Object.fromEntries(
    entries.map(([key, defaultValue]) => [key, recordEntries[key as keyof E] ?? defaultValue]),
  ) as E;
}
