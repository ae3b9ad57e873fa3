import { acceptedOutcome, Outcome } from '../../common/backend/outcome';
import { HealthQuoteReply, readSavedHealthQuote, SavedQuote } from '../shared/saved-quote-replies';
import { VarelTopUpPolicyModel } from './varel-topup.model';

/** Reads a saved quote. Two fields of the reply have other names than in other health products. */
export function readSavedTopUpQuote({
  calcalulatePremium: calculatePremiumData,
  usertype,
  ...reply
}: Omit<HealthQuoteReply, 'calculatePremiumData'> & {
  calcalulatePremium?: HealthQuoteReply['calculatePremiumData'];
  usertype?: string;
}): Outcome<SavedQuote<VarelTopUpPolicyModel>> {
  const outcome = readSavedHealthQuote<VarelTopUpPolicyModel>({ ...reply, calculatePremiumData });
  if (!outcome.ok) return outcome;
  const { parts } = outcome.value;
  // The first person's answer is used if the reply omits `isPortablePolicy`.
  const isPortablePolicy = parts.insuredDetailsData?.[0]?.isInsuredOptingForPortability;
  return acceptedOutcome({
    ...outcome.value,
    parts: {
      ...(isPortablePolicy && { isPortablePolicy }),
      ...parts,
      ...(usertype && { usertype }),
      ...(usertype === 'micrositeUser' && { isdirectCustomer: 'No' }),
    },
  });
}
