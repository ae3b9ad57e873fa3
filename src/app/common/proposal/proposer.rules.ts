import { isYes } from '../backend/reply-values';
import { isDate } from '../fields/dates';
import { maskNumber } from '../fields/masks';
import { AgeLimits, ageProblem } from '../people/ages';
import { aadhaarToSend, Address, Identity, identityOf, namesToSend } from '../people/identity';
import { genderOf, labelPeople, relationInWords, relationToSend } from '../people/relations';
import { lastNameIn } from '../product/describe';
import { isSelf } from '../record-people/people';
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
  empty: ProposerEntries,
  recordEntries: RecordEntries,
  members: readonly Insured[],
  isVerified: boolean,
): ProposerEntries {
  const proposer = withDefaults(empty.proposer, recordEntries.proposer);
  const nominee = withDefaults(empty.nominee, recordEntries.nominee);
  const self = members.find((member) => isSelf(member));
  const isProposerKnown = isVerified || !!proposer.address1;
  const identity = identityOf(self && !isProposerKnown ? self : proposer);
  // It may have been told alone, with the first price. With a first name, it may be that of somebody who was sent the quote.
  if (!proposer.firstName) identity.lastName ||= lastNameIn(proposer.lastName);
  // Not every saved quote tells it.
  const sameAddress =
    isYes(recordEntries.nominee.sameAddress) ||
    !nominee.address1 ||
    isSameAddress(nominee, proposer);
  return {
    proposer: {
      ...proposer,
      ...identity,
      occupation: proposer.occupation || (self?.occupation ?? ''),
      aadharNumber: maskNumber(proposer.aadharNumber),
    },
    nominee: {
      ...nominee,
      ...identityOf(nominee),
      ...(sameAddress && shortAddress(empty.nominee)),
      sameAddress,
      relation: relationInWords(nominee.relation),
    },
  };
}

/** The entries as back ends take them. */
export function entriesToSend(
  { proposer, nominee }: ProposerEntries,
  before: RecordEntries,
  relations: readonly string[],
): ProposerEntries {
  return {
    proposer: {
      ...proposer,
      ...namesToSend(proposer),
      aadharNumber: aadhaarToSend(proposer.aadharNumber, before.proposer.aadharNumber),
    },
    nominee: {
      ...nominee,
      ...namesToSend(nominee),
      ...(nominee.sameAddress && shortAddress(proposer)),
      relation: relationToSend(nominee.relation, relations),
    },
  };
}

/** The insured people with this relation. A wife or a husband is insured as the spouse. */
export function insuredNominees(relation: string, members: readonly Insured[]): Insured[] {
  return members.filter(({ relationshipWithProposer, gender }) => {
    const isMarried = ['Wife', 'Husband'].includes(relation) && gender === genderOf(relation);
    return relationInWords(relationshipWithProposer) === (isMarried ? 'Spouse' : relation);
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
  at: number,
): { members: P[]; others: P[] } {
  const otherPeople = people.filter((_, other) => other !== at);
  const relation = relationInWords(people[at].relationshipWithProposer);
  if (relation === 'Self') return { members: otherPeople, others: [] };
  const self = REVERSE_RELATIONS[relation] && otherPeople.find((one) => isSelf(one));
  if (!self) return { members: [], others: otherPeople };
  const relationshipWithProposer = REVERSE_RELATIONS[relation][self.gender === 'Female' ? 1 : 0];
  return {
    members: [{ ...self, relationshipWithProposer }],
    others: otherPeople.filter((one) => one !== self),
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
    .map((one) => ({ ...one, relation: relationInWords(one.member.relationshipWithProposer) }))
    .filter(({ relation }) => relations.includes(relation));
}

/** Who has a name and a suitable age. */
export function suitablePeople(members: readonly Insured[], ages: AgeLimits, today: Date) {
  // "Self" would be the person whose nominee they may become.
  const membersToLabel = members.map((one) =>
    isSelf(one) ? { ...one, relationshipWithProposer: 'Proposer' } : one,
  );
  return labelPeople(membersToLabel)
    .map(({ name }, at) => ({ name, member: members[at], relation: '' }))
    .filter(
      ({ member: { firstName, dateOfBirth } }) =>
        firstName && isDate(dateOfBirth) && !ageProblem(ages, dateOfBirth, today),
    );
}

/** Some saved quotes tell no PIN code of the proposer. */
function isSameAddress(nominee: ShortAddress, proposer: ShortAddress): boolean {
  const pinCodeKey = proposer.pinCode ? (['pinCode'] as const) : [];
  const keys = ['address1', 'address2', 'city', ...pinCodeKey] as const;
  return keys.every((name) => nominee[name] === proposer[name]);
}

/** Nominees have no further lines. */
function shortAddress({ address1, address2, pinCode, city, state }: ShortAddress): ShortAddress {
  return { address1, address2, pinCode, city, state };
}

function withDefaults<E extends object>(defaults: E, recordEntries: Partial<E>): E {
  const entries = Object.entries(defaults);
  return Object.fromEntries(
    entries.map(([name, none]) => [name, recordEntries[name as keyof E] ?? none]),
  ) as E;
}
