import { assignTo } from '../../common/assign-to';
import { Identity } from '../../common/people/identity';
import { PersonCopy, syncPersonCopies } from '../../common/people/person-copies';

type PartialIdentity = Partial<Identity>;
type IdentityCopy = PersonCopy<keyof Identity | 'occupation'>;

/**
 * Gives the proposer and "Self" the same details, because they are the same person, but a saved quote can have
 * different ones. The date of birth and gender of "Self" win, because the price depends on them.
 */
export function mergeSelfAndProposer(
  self: PartialIdentity | undefined,
  proposer: PartialIdentity,
): void {
  if (!self || !proposer.dateOfBirth) return; // the proposer's form will start with the details of "Self"
  const firstName = proposer.firstName || self.firstName;
  const lastName = proposer.lastName || self.lastName;
  const dateOfBirth = self.dateOfBirth || proposer.dateOfBirth;
  const gender = self.gender || proposer.gender;
  assignTo(proposer, { firstName, lastName, dateOfBirth, gender });
  // Insured people can only be male or female.
  assignTo(self, { firstName, lastName, dateOfBirth }, gender !== 'Other' && { gender });
}

/** Copies changes between "Self" and the proposer after a form is submitted. The latest change of each field wins. */
export function syncSelfAndProposer(self: IdentityCopy, proposer: IdentityCopy): void {
  if (!proposer.now.dateOfBirth) return; // the proposer's form will start with the details of "Self"
  const isFirstEntry = !proposer.before?.dateOfBirth;
  // The proposer's form shows these fields but can't change them, so the values of "Self" are the latest.
  if (isFirstEntry)
    for (const field of readOnlyProposerFields(self.now)) proposer.now[field] = self.now[field];
  // The first time, all other entries of the proposer's form count as changes, because the details from before can be
  // those of the quote's recipient.
  const proposerCopy = isFirstEntry ? { now: proposer.now } : proposer;
  syncPersonCopies(
    ['firstName', 'lastName', 'dateOfBirth', 'gender', 'occupation'],
    self,
    proposerCopy,
  );
  if (self.now.gender === 'Other') self.now.gender = ''; // insured people can only be male or female
}

/** Returns the fields that the proposer's form only shows, because "Self" already has them. */
export function readOnlyProposerFields(self: PartialIdentity = {}): ('dateOfBirth' | 'gender')[] {
  return (['dateOfBirth', 'gender'] as const).filter((field) => self[field]);
}
