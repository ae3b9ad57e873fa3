import { isBefore } from 'date-fns';
import { raiseFlags } from '../../common/backend/product-replies';
import { toDate } from '../../common/fields/dates';
import { lacksIllness } from '../../common/medical/medical.rules';
import { HealthPremium, SavedHealthProposal } from '../shared/health-replies';
import { DEVAZU_HEALTH } from './devazu-questions';
import { DevazuInsured, DevazuPolicyModel, withTopUp } from './devazu.model';

/** Takes a new price into the record. While the top-up is chosen, the prices there include it. */
export function takePremium(record: DevazuPolicyModel, premium: HealthPremium): void {
  const [oneYear] = premium.quotes;
  record.quoteId = premium.quoteId;
  record.premiumQuoteDetails = premium.quotes.map((quote) => withTopUp(record, quote));
  record.referalReason = premium.referalReason ?? record.referalReason;
  record.vtuQuoteId = premium.vtuQuoteId ?? record.vtuQuoteId;
  record.calculatePremiumData.policyStartDate = oneYear.policyStartDate;
  record.calculatePremiumData.policyExpiryDate = oneYear.policyExpiryDate;
  raiseFlags(record, premium.flags);
}

/** Takes the answer to the saved proposer into the record: one quote, for the chosen period. */
export function takeSavedProposal(record: DevazuPolicyModel, saved: SavedHealthProposal): void {
  record.quoteId = saved.quoteId;
  record.premiumQuoteDetails = [withTopUp(record, saved.quote)];
  record.referralStatus = saved.referralStatus;
  raiseFlags(record, saved.flags);
}

/**
 * The people as a price is asked for. The back end wants birth dates that fit the eldest's: it stands
 * in for what is not known yet, and for what no longer fits because the eldest's was corrected.
 */
export function peopleToPrice({
  insuredDetailsData: members,
  calculatePremiumData: { elderMemberDob },
}: DevazuPolicyModel): DevazuInsured[] {
  const isOlder = (one: string, other: string) => isBefore(toDate(one), toDate(other));
  const births = members.map((member, at) => {
    const { firstName, dateOfBirth } = member;
    if (firstName) return isOlder(dateOfBirth, elderMemberDob) ? elderMemberDob : dateOfBirth;
    const isWanted = !at || member.isHealthNWellnessBenefitCoverageSelected === 'Yes';
    return isWanted ? elderMemberDob : '';
  });
  if (!births.includes(elderMemberDob)) {
    const eldest = births.reduce((so, birth, at) => (isOlder(birth, births[so]) ? at : so), 0);
    births[eldest] = elderMemberDob;
  }
  return members.map((member, at) => ({ ...member, dateOfBirth: births[at] }));
}

/**
 * The first screen that a saved quote still needs; 'policy-summary' when it is complete.
 * `fromTheStart`: family and plan can still be chosen anew.
 */
export function firstUnfinishedScreen(record: DevazuPolicyModel, fromTheStart: boolean): string {
  const [first] = record.insuredDetailsData;
  if (record.proposerDetailsData?.address1) return 'policy-summary';
  if (!first?.lastName || !first.height) {
    return fromTheStart ? 'devazu-premium-form' : 'insurer-details';
  }
  return missingOfPeople(record) || 'proposer-details';
}

/**
 * What a summary still needs; '' when the proposal is complete. Somebody may have joined the family
 * after everything was filled in, or answered a health question anew.
 */
export function missingScreen(record: DevazuPolicyModel, fromTheStart: boolean): string {
  const screen = firstUnfinishedScreen(record, fromTheStart);
  return screen === 'policy-summary' ? missingOfPeople(record) : screen;
}

function missingOfPeople(record: DevazuPolicyModel): string {
  const members = record.insuredDetailsData;
  if (!members.every(({ height }) => height)) return 'insurer-details';
  if (!members.every(({ medicalDetails }) => medicalDetails)) return 'medical-questions';
  const isPaid = record.isPaymentDone === 'Yes';
  const asked = DEVAZU_HEALTH.sections(record);
  return !isPaid && lacksIllness(asked, DEVAZU_HEALTH.people(record)) ? 'additional-medical' : '';
}
