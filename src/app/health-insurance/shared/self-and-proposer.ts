import { assignKnownFields } from '../../common/assign-to';
import { Identity } from '../../common/people/identity';
import { PersonCopy, syncPersonCopies } from '../../common/people/person-copies';

type PartialIdentity = Partial<Identity>;
type IdentityCopy = PersonCopy<keyof Identity | 'occupation'>;

/**
 * Gives the proposer and the insured person "Self" the same details. They are the same person, but a saved quote can
 * have different details for them. If so, the date of birth and gender of "Self" are used, because the price depends on
 * them.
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
  assignKnownFields(proposer, { firstName, lastName, dateOfBirth, gender });
  // Insured people can only be male or female.
  assignKnownFields(self, { firstName, lastName, dateOfBirth }, gender !== 'Other' && { gender });
}

/**
 * Copies changed details between the insured person "Self" and the proposer, who are the same person. Call this after a
 * form is submitted.
 */
export function syncSelfAndProposerCopies(self: IdentityCopy, proposer: IdentityCopy): void {
  if (!proposer.now.dateOfBirth) return; // the proposer's form will start with the details of "Self"
  const isFirstSubmission = !proposer.before?.dateOfBirth;
  // If "Self" has a date of birth or gender, the proposer's form shows it as read-only, so the value of "Self" is used.
  if (isFirstSubmission)
    for (const field of listReadOnlyProposerFields(self.now)) proposer.now[field] = self.now[field];
  // When the proposer's form is submitted for the first time, all its other entries count as changes. The details
  // before that can be about the quote's recipient, so they aren't compared.
  const proposerCopy = isFirstSubmission ? { now: proposer.now } : proposer;
  syncPersonCopies(
    ['firstName', 'lastName', 'dateOfBirth', 'gender', 'occupation'],
    self,
    proposerCopy,
  );
  if (self.now.gender === 'Other') self.now.gender = ''; // insured people can only be male or female
}

/** Returns the fields that are read-only in the proposer's form, because the insured person "Self" already has them. */
export function listReadOnlyProposerFields(
  self: PartialIdentity = {},
): ('dateOfBirth' | 'gender')[] {
  return (['dateOfBirth', 'gender'] as const).filter((field) => self[field]);
}
