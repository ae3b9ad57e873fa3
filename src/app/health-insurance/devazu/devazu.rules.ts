import { raiseFlags } from '../../common/backend/product-replies';
import { HealthPremium, SavedHealthProposal } from '../shared/health-replies';
import { MedicalDetails } from '../shared/health.model';
import { DevazuPolicyModel, withTopUp } from './devazu.model';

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

const ASKING_FOR_ILLNESS = ['One', 'Two', 'Three', 'Four', 'Five', 'Six'] as const;

/**
 * The first screen that a saved quote still needs; 'policy-summary' when it is complete. The first
 * member speaks for the family. `fromTheStart`: family and plan can still be chosen anew.
 */
export function firstUnfinishedScreen(
  { proposerDetailsData: proposer, insuredDetailsData }: DevazuPolicyModel,
  fromTheStart: boolean,
): string {
  const [first] = insuredDetailsData;
  if (proposer?.address1) return 'policy-summary';
  if (!first?.lastName || !first.height) {
    return fromTheStart ? 'devazu-premium-form' : 'insurer-details';
  }
  if (!first.medicalDetails) return 'medical-questions';
  const isIllnessMissing =
    hasIllness(first.medicalDetails) && !first.additionMedicalDetails?.[0]?.nameOfIllness;
  return isIllnessMissing ? 'additional-medical' : 'proposer-details';
}

/**
 * What a summary still needs; '' when the proposal is complete. Somebody may have joined the family
 * after everything was filled in.
 */
export function missingScreen(record: DevazuPolicyModel, fromTheStart: boolean): string {
  const screen = firstUnfinishedScreen(record, fromTheStart);
  const members = record.insuredDetailsData;
  if (screen !== 'policy-summary') return screen;
  if (!members.every(({ height }) => height)) return 'insurer-details';
  return members.every(({ medicalDetails }) => medicalDetails) ? '' : 'medical-questions';
}

function hasIllness(answers: MedicalDetails): boolean {
  return ASKING_FOR_ILLNESS.some((number) => answers[`medicalQuestion${number}`] === 'Yes');
}
