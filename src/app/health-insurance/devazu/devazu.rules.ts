import { YesNo } from '../../common/common.model';
import { peopleOf } from '../../common/people/relations';
import { takeDates, takeHealthPremium, takeHealthProposal } from '../shared/health-price';
import { HealthPremium, SavedHealthProposal } from '../shared/health-replies';
import { takeSavedQuote } from '../shared/saved-quote-replies';
import { DevazuPolicyModel, withTopUp } from './devazu.model';

/** Takes a new price into the record. While the top-up is chosen, the prices there include it. */
export function takePrice(record: DevazuPolicyModel, premium: HealthPremium): void {
  const quotes = premium.quotes.map((quote) => withTopUp(record, quote));
  takeHealthPremium(record, { ...premium, quotes });
  takeDates(record);
  record.vtuQuoteId = premium.vtuQuoteId ?? record.vtuQuoteId;
}

/** For the screens after the plan: a policy that begins on the same day as before ends as before, too. */
export function takeLaterPrice(record: DevazuPolicyModel, premium: HealthPremium): void {
  const { calculatePremiumData: data } = record;
  const { policyExpiryDate, policyStartDate } = data;
  takePrice(record, premium);
  if (policyExpiryDate && data.policyStartDate === policyStartDate) {
    data.policyExpiryDate = policyExpiryDate;
  }
}

export function takeSavedProposal(record: DevazuPolicyModel, saved: SavedHealthProposal): void {
  takeHealthProposal(record, { ...saved, quote: withTopUp(record, saved.quote) });
}

/**
 * Takes a saved quote as `take` does, but keeps the answers for the top-up that it leaves out. A "No" from before
 * somebody else has added the top-up is none. `sellsTopUp`: it can be added.
 */
export function keepingAnswers(
  take: typeof takeSavedQuote<DevazuPolicyModel>,
  sellsTopUp = true,
): typeof take {
  return (record, quote, seller) => {
    const { insuredDetailsData: before, isVTUOpted, quoteId } = record;
    take(record, quote, seller);
    if (record.quoteId !== quoteId) return sellsTopUp ? closeGaps(record) : undefined;
    const isAdded = isVTUOpted !== 'Yes' && record.isVTUOpted === 'Yes';
    const kept = (answer?: YesNo | '') => (isAdded && answer === 'No' ? '' : answer);
    const ids = peopleOf(before).map(({ id }) => id);
    const people = peopleOf(record.insuredDetailsData);
    record.insuredDetailsData = record.insuredDetailsData.map((member, at) => {
      const known = before[ids.indexOf(people[at].id)];
      return {
        ...member,
        vtuMedicalQuestionOne: member.vtuMedicalQuestionOne ?? kept(known?.vtuMedicalQuestionOne),
        vtuMedicalQuestionTwo: member.vtuMedicalQuestionTwo ?? kept(known?.vtuMedicalQuestionTwo),
      };
    });
  };
}

/** As in a new quote: without a top-up, there is nothing to answer. So whoever adds one is seen to open a gap. */
function closeGaps({ insuredDetailsData, isVTUOpted }: DevazuPolicyModel): void {
  if (isVTUOpted === 'Yes') return;
  for (const member of insuredDetailsData) {
    member.vtuMedicalQuestionOne ??= 'No';
    member.vtuMedicalQuestionTwo ??= 'No';
  }
}
