import { isYes } from '../backend/reply-values';
import { isValidDate } from '../fields/dates';
import { maskNumber } from '../fields/masks';
import { AgeLimits, getAgeErrorText } from '../people/ages';
import {
  Address,
  getAadhaarToSend,
  getNamesToSend,
  Identity,
  normalizeIdentity,
} from '../people/identity';
import {
  formatRelation,
  inferGenderFromRelation,
  toBackEndRelation,
  toLabelledPeople,
} from '../people/relations';
import { withoutDotPlaceholder } from '../product/describe';
import { isProposer } from '../record-people/people';
import { Insured } from './insured.rules';

type ShortAddress = Omit<Address, 'address3' | 'address4'>;

/** The entries for the proposer and the nominee, with the field names of most back ends. */
export interface ProposerEntries {
  proposer: Identity &
    Address &
    Record<'occupation' | 'mobileNumber' | 'emailId' | 'aadharNumber' | 'cKYCNumber', string>;
  nominee: Identity & ShortAddress & { relation: string; sameAddress: boolean };
}

/** The entries for the proposer and the nominee in a record, which may lack some of them. */
export type RecordEntries = { [Part in keyof ProposerEntries]: Partial<ProposerEntries[Part]> };

/**
 * Returns the entries that the form shows when it opens. Until the proposer is saved or verified, the name, date of
 * birth and gender are taken from the insured person "Self".
 */
export function getInitialProposerEntries(
  emptyEntries: ProposerEntries,
  recordEntries: RecordEntries,
  members: readonly Insured[],
  isKycVerified: boolean,
): ProposerEntries {
  const proposer = mergeWithDefaults(emptyEntries.proposer, recordEntries.proposer);
  const nominee = mergeWithDefaults(emptyEntries.nominee, recordEntries.nominee);
  const insuredProposer = members.find((member) => isProposer(member));
  const isProposerKnown = isKycVerified || !!proposer.address1;
  const identity = normalizeIdentity(
    insuredProposer && !isProposerKnown ? insuredProposer : proposer,
  );
  // If "Self" has no last name, uses the one from the first form of the sale. But if the record has a first name, too,
  // both may be the name of somebody who received the quote.
  if (!proposer.firstName) identity.lastName ||= withoutDotPlaceholder(proposer.lastName);
  // Some saved quotes omit `sameAddress`, so the addresses are compared, too.
  const sameAddress =
    isYes(recordEntries.nominee.sameAddress) ||
    !nominee.address1 ||
    isNomineeAtProposerAddress(nominee, proposer);
  return {
    proposer: {
      ...proposer,
      ...identity,
      occupation: proposer.occupation || (insuredProposer?.occupation ?? ''),
      aadharNumber: maskNumber(proposer.aadharNumber),
    },
    nominee: {
      ...nominee,
      ...normalizeIdentity(nominee),
      ...(sameAddress && pickShortAddressFields(emptyEntries.nominee)),
      sameAddress,
      relation: formatRelation(nominee.relation),
    },
  };
}

export function getProposerEntriesToSend(
  { proposer, nominee }: ProposerEntries,
  recordEntries: RecordEntries,
  relations: readonly string[],
): ProposerEntries {
  return {
    proposer: {
      ...proposer,
      ...getNamesToSend(proposer),
      aadharNumber: getAadhaarToSend(proposer.aadharNumber, recordEntries.proposer.aadharNumber),
    },
    nominee: {
      ...nominee,
      ...getNamesToSend(nominee),
      ...(nominee.sameAddress && pickShortAddressFields(proposer)),
      relation: toBackEndRelation(nominee.relation, relations),
    },
  };
}

/**
 * Returns the insured people with this relation to the proposer. "Wife" and "Husband" match a "Spouse" of that gender.
 */
export function findMembersWithRelation(relation: string, members: readonly Insured[]): Insured[] {
  return members.filter(({ relationshipWithProposer, gender }) => {
    const isMatchingSpouse =
      ['Wife', 'Husband'].includes(relation) && gender === inferGenderFromRelation(relation);
    return formatRelation(relationshipWithProposer) === (isMatchingSpouse ? 'Spouse' : relation);
  });
}

/** What the proposer is to each relative. For example, the proposer is the "Father" or "Mother" of a "Son". */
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
 * Returns the people whom the person at `personIndex` can name as the nominee. `members` are those whose relation to
 * that person is known, `peopleWithUnknownRelation` are the rest.
 */
export function splitPossibleNomineesByRelation<P extends Insured>(
  people: readonly P[],
  personIndex: number,
): { members: P[]; peopleWithUnknownRelation: P[] } {
  const otherPeople = people.filter((_, otherIndex) => otherIndex !== personIndex);
  const relation = formatRelation(people[personIndex].relationshipWithProposer);
  if (relation === 'Self') return { members: otherPeople, peopleWithUnknownRelation: [] };
  const proposer =
    REVERSE_RELATIONS[relation] && otherPeople.find((otherPerson) => isProposer(otherPerson));
  if (!proposer) return { members: [], peopleWithUnknownRelation: otherPeople };
  const relationshipWithProposer =
    REVERSE_RELATIONS[relation][proposer.gender === 'Female' ? 1 : 0];
  return {
    members: [{ ...proposer, relationshipWithProposer }],
    peopleWithUnknownRelation: otherPeople.filter((person) => person !== proposer),
  };
}

export function findPossibleNominees(
  members: readonly Insured[],
  relations: readonly string[],
  ageLimits: AgeLimits,
  today: Date,
) {
  return findNomineesOfAllowedAge(members, ageLimits, today)
    .map((candidate) => ({
      ...candidate,
      relation: formatRelation(candidate.member.relationshipWithProposer),
    }))
    .filter(({ relation }) => relations.includes(relation));
}

export function findNomineesOfAllowedAge(
  members: readonly Insured[],
  ageLimits: AgeLimits,
  today: Date,
) {
  // Label the proposer as "Proposer". "Self" would look like the person who names the nominee.
  const membersToLabel = members.map((member) =>
    isProposer(member) ? { ...member, relationshipWithProposer: 'Proposer' } : member,
  );
  return toLabelledPeople(membersToLabel)
    .map(({ name }, index) => ({ name, member: members[index], relation: '' }))
    .filter(
      ({ member: { firstName, dateOfBirth } }) =>
        firstName && isValidDate(dateOfBirth) && !getAgeErrorText(ageLimits, dateOfBirth, today),
    );
}

/**
 * Whether the nominee lives at the proposer's address. Ignores the PIN codes if the proposer has none, because some
 * saved quotes omit the proposer's PIN code.
 */
function isNomineeAtProposerAddress(nominee: ShortAddress, proposer: ShortAddress): boolean {
  const pinCodeKey = proposer.pinCode ? (['pinCode'] as const) : [];
  const comparedFields = ['address1', 'address2', 'city', ...pinCodeKey] as const;
  return comparedFields.every((key) => nominee[key] === proposer[key]);
}

/** The nominee's form has two address lines instead of four. */
function pickShortAddressFields({
  address1,
  address2,
  pinCode,
  city,
  state,
}: ShortAddress): ShortAddress {
  return { address1, address2, pinCode, city, state };
}

function mergeWithDefaults<E extends object>(defaults: E, recordEntries: Partial<E>): E {
  const entries = Object.entries(defaults);
  return Object.fromEntries(
    entries.map(([key, defaultValue]) => [key, recordEntries[key as keyof E] ?? defaultValue]),
  ) as E;
}
