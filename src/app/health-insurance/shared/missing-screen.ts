import { HealthPart, lacksIllness } from '../../common/medical/medical.rules';
import { isChild } from '../../common/people/relations';
import { misfitOf } from '../../common/proposal/insured.rules';
import { lacksPaper, TaxPapers } from '../../common/proposal/tax-papers.rules';
import { isSelf } from '../../common/record/who';
import { HealthPolicyRecord, InsuredDetailsData } from './health.model';

/** Whether the address is known. It is asked for last, so the proposal was complete once. */
export function isAddressed(record: HealthPolicyRecord): boolean {
  const { address1, pinCode } = record.proposerDetailsData ?? {};
  // Without a PIN code the address is still the one in another city.
  return !!address1 && !!pinCode;
}

/**
 * The first screen that is not filled in; '' when the proposal is complete. Somebody may have joined the
 * family after everything was filled in, or answered a health question anew. `start` is where a quote goes on
 * whose people are not named yet, `needsPaper`: the proposer a PAN or a Form 60.
 */
export function missingScreen<R extends HealthPolicyRecord>(
  record: R,
  start: string,
  health: HealthPart<R>,
  needsPaper?: boolean,
): string {
  const [first] = record.insuredDetailsData;
  const hasAddress = !!record.proposerDetailsData?.address1;
  if (!hasAddress && (!first?.lastName || !first.height)) return start;
  const { insuredDetailsData: members, proposerDetailsData: buyer } = record;
  const isBuyerKnown =
    isAddressed(record) &&
    !lacksBuyer(buyer, needsPaper) &&
    !isEmptied(buyer, members.find(isSelf));
  return missingOfPeople(record, health) || (isBuyerKnown ? '' : 'proposer-details');
}

/** What is missing about the people: the screen that asks it, or ''. */
function missingOfPeople<R extends HealthPolicyRecord>(record: R, health: HealthPart<R>): string {
  const { calculatePremiumData, insuredDetailsData: members } = record;
  const { elderMemberDob } = calculatePremiumData;
  if (!members.every(isDescribed)) return 'insurer-details';
  if (elderMemberDob && misfitOf(members, elderMemberDob)) return 'insurer-details';
  if (!members.every(({ medicalDetails }) => medicalDetails)) return 'medical-questions';
  const unanswered = health.unanswered?.(record);
  if (unanswered) return unanswered;
  return lacksIllness(health.sections(record), health.people(record)) ? 'additional-medical' : '';
}

/**
 * Somebody typed over another one may lack only what was right of both. Whoever has answered the health questions has told all
 * of it before: a saved quote may keep it to itself.
 */
function isDescribed(one: InsuredDetailsData): boolean {
  const hasWork = isChild(one.relationshipWithProposer) || one.occupation !== '';
  return !!one.height && (!!one.medicalDetails || (!!one.weight && !!one.gender && hasWork));
}

type Contact = Partial<Record<'mobileNumber' | 'emailId' | 'email', string>>;

/**
 * Whether somebody else buys by now who was not asked for all of that. `needsPaper`: a PAN or a Form 60. A saved quote leaves
 * out what is empty: only where it tells neither number nor address, nobody knows them.
 */
export function lacksBuyer(buyer: TaxPapers & Contact, needsPaper = true): boolean {
  const { email, emailId, mobileNumber } = buyer;
  const isReached = mobileNumber !== '' && !!(mobileNumber || emailId || email);
  return !isReached || (needsPaper && lacksPaper(buyer));
}

/** The same of a buyer who isn't insured. Of "Self" it is asked with the insured. What a saved quote leaves out isn't ''. */
export function isEmptied(
  { gender, occupation }: Partial<Record<'gender' | 'occupation', string>>,
  self?: object,
): boolean {
  return !self && [gender, occupation].includes('');
}
