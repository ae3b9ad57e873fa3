import { assignTo } from '../../common/assign-to';
import { Identity } from '../../common/people/identity';
import { PersonCopy, syncPersonCopies } from '../../common/people/person-copies';

type PartialIdentity = Partial<Identity>;
type IdentityCopy = PersonCopy<keyof Identity | 'occupation'>;

/**
 * A proposer who is insured too ("Self") is one person, whom a saved quote may tell in two ways.
 * The price rests on the birth date and gender of "Self": these count where both are known.
 */
export function mergeSelfAndProposer(
  self: PartialIdentity | undefined,
  proposer: PartialIdentity,
): void {
  if (!self || !proposer.dateOfBirth) return; // the proposer's page starts with what "Self" is called
  const firstName = proposer.firstName || self.firstName;
  const lastName = proposer.lastName || self.lastName;
  const dateOfBirth = self.dateOfBirth || proposer.dateOfBirth;
  const gender = self.gender || proposer.gender;
  assignTo(proposer, { firstName, lastName, dateOfBirth, gender });
  // Insured people are men or women
  assignTo(self, { firstName, lastName, dateOfBirth }, gender !== 'Other' && { gender });
}

/** The same after somebody has entered something: each field counts as it was changed last. */
export function syncSelfAndProposer(self: IdentityCopy, proposer: IdentityCopy): void {
  if (!proposer.now.dateOfBirth) return; // the proposer's page starts with what "Self" is called
  const isFirstEntry = !proposer.before?.dateOfBirth;
  // That page only shows these, and somebody may have corrected them meanwhile.
  if (isFirstEntry)
    for (const field of readOnlyProposerFields(self.now)) proposer.now[field] = self.now[field];
  // All else on it counts the first time: what was known before may be of somebody who was sent the price.
  const proposerCopy = isFirstEntry ? { now: proposer.now } : proposer;
  syncPersonCopies(
    ['firstName', 'lastName', 'dateOfBirth', 'gender', 'occupation'],
    self,
    proposerCopy,
  );
  if (self.now.gender === 'Other') self.now.gender = ''; // insured people are men or women
}

/** What the proposer's page only shows of somebody who is insured too. */
export function readOnlyProposerFields(self: PartialIdentity = {}): ('dateOfBirth' | 'gender')[] {
  return (['dateOfBirth', 'gender'] as const).filter((field) => self[field]);
}
