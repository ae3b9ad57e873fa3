import { needed } from '../../common/backend/reply-values';
import { IN_RECORD, isSelf, VerifiedRecord } from '../../common/kyc/kyc-parts';
import { KycPrice, ProductKyc } from '../../common/record/product-kyc';
import { HEALTH_NUMBERS, PremiumReply, quotesIn, readSavedProposal } from './health-replies';
import { CalculatePremiumData, HealthPolicyRecord, PremiumQuoteDetails } from './health.model';

type CheckedRecord = VerifiedRecord &
  Pick<HealthPolicyRecord, 'proposerDetailsData' | 'insuredDetailsData'>;

interface PricedRecord {
  proposerDetailsData: { state?: string };
  calculatePremiumData: CalculatePremiumData;
  premiumQuoteDetails: PremiumQuoteDetails[];
  referalReason?: string;
}

/** How health products take over the result of a KYC check. */
export const HEALTH_KYC = {
  target: {
    ...IN_RECORD,
    proposer: (record) => record.proposerDetailsData,
    insured: (record) => record.insuredDetailsData.filter(isSelf),
  },
  readSaved: readSavedProposal,
  tellsFailure: true,
} satisfies Partial<ProductKyc<CheckedRecord>>;

/** How they get the price for another state. */
export const HEALTH_KYC_PRICE = {
  numbers: HEALTH_NUMBERS,
  screen: 'proposer-details',
  home: (record) => record.proposerDetailsData,
  take: (record, { PREMIUMDETAILS: price }: PremiumReply) => {
    if (!price.QuoteId) return false;
    const quotes = quotesIn(price);
    needed(quotes[Number(record.calculatePremiumData.periodOfInsurance || 1) - 1]);
    record.premiumQuoteDetails = quotes;
    const { policyStartDate } = price.OneYearQuoteDetails;
    if (policyStartDate) record.calculatePremiumData.policyStartDate = policyStartDate;
    record.referalReason = price.referalReason;
    return true;
  },
} satisfies Partial<KycPrice<PricedRecord>>;
