import { accepted, Outcome } from '../../common/backend/outcome';
import { reading, textIn, yesNo } from '../../common/backend/reply-values';
import { HealthQuoteReply, readHealthQuote, SavedQuote } from '../shared/saved-quote-replies';
import { TopUpPremiumData, VarelTopUpPolicyModel } from './varel-topup.model';

/** Much as other health products write it, but for two names. */
export function readSavedQuote({
  calcalulatePremium,
  usertype,
  ...reply
}: Omit<HealthQuoteReply, 'calculatePremiumData'> & {
  calcalulatePremium?: HealthQuoteReply['calculatePremiumData'] & TopUpPremiumData;
  usertype?: string | null;
}): Outcome<SavedQuote<VarelTopUpPolicyModel>> {
  const outcome = readHealthQuote<VarelTopUpPolicyModel>({
    ...reply,
    calculatePremiumData: calcalulatePremium,
  });
  if (!outcome.ok) return outcome;
  const { parts } = outcome.value;
  const [first] = parts.insuredDetailsData ?? [];
  return accepted({
    ...outcome.value,
    parts: {
      // Where the answer itself doesn't come back, the first person tells it.
      ...(first && { isPortablePolicy: yesNo(first.isInsuredOptingForPortability) }),
      ...parts,
      calculatePremiumData: reading(parts.calculatePremiumData, textIn, 'deductibleAmount'),
      ...(usertype && { usertype, isdirectCustomer: 'No' }),
    },
  });
}
