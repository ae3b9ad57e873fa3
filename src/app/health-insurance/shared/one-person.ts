import { assignTo } from '../../common/assign-to';
import { Identity } from '../../common/people/identity';
import { Copy, keepAlike } from '../../common/people/one-person';

type Told = Partial<Identity>;
type OnePlace = Copy<keyof Identity | 'occupation'>;

/**
 * A proposer who is insured too ("Self") is one person, whom a saved quote may tell in two ways.
 * The price rests on the birth date and gender of "Self": these count where both are known.
 */
export function tellOnce(self: Told | undefined, proposer: Told): void {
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
export function keepAsOne(self: OnePlace, proposer: OnePlace): void {
  if (!proposer.now.dateOfBirth) return; // the proposer's page starts with what "Self" is called
  const isFirst = !proposer.before?.dateOfBirth;
  // That page only shows these, and somebody may have corrected them meanwhile.
  if (isFirst) for (const field of toldOf(self.now)) proposer.now[field] = self.now[field];
  // All else on it counts the first time: what was known before may be of somebody who was sent the price.
  const buyer = isFirst ? { now: proposer.now } : proposer;
  keepAlike(['firstName', 'lastName', 'dateOfBirth', 'gender', 'occupation'], self, buyer);
  if (self.now.gender === 'Other') self.now.gender = ''; // insured people are men or women
}

/** What the proposer's page only shows of somebody who is insured too. */
export function toldOf(self: Told = {}): ('dateOfBirth' | 'gender')[] {
  return (['dateOfBirth', 'gender'] as const).filter((field) => self[field]);
}
