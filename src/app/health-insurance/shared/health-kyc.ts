/*
 * Connects the health policy record to the shared KYC check. One part tells the check where the
 * proposer's data sits, another copies an address back into the record, and a third stores the
 * price that follows. Each works directly on the record it gets, so its changes show up there at
 * once.
 */
import { assignKnownFields } from '../../common/assign-to';
import { requireValue } from '../../common/backend/reply-values';
import { KYC_RECORD_TARGET, KycRecord } from '../../common/kyc/shared-kyc';
import { KycAddress, KycPriceRequest, ProductKyc } from '../../common/product/product-kyc';
import { isProposer } from '../../common/record-people/people';
import {
  HEALTH_NUMBER_FIELDS,
  PremiumReply,
  readSavedProposal,
  readTermPrices,
} from './health-replies';
import {
  CalculatePremiumData,
  HealthPolicyRecord,
  PremiumQuoteDetails,
  ProposerDetailsData,
} from './health.model';

type HealthKycRecord = KycRecord &
  Pick<HealthPolicyRecord, 'proposerDetailsData' | 'insuredDetailsData'>;

interface PricedRecord {
  calculatePremiumData: CalculatePremiumData;
  premiumQuoteDetails: PremiumQuoteDetails[];
  referalReason?: string;
}

export const HEALTH_KYC = {
  target: {
    ...KYC_RECORD_TARGET,
    proposer: (record) => record.proposerDetailsData,
    // The filter returns a new list but the same member objects, so a write to one of them changes
    // the record. The list is empty if the proposer isn't insured.
    insuredProposers: (record) => record.insuredDetailsData.filter(isProposer),
  },
  readSaveReply: readSavedProposal,
  showsFailureOnSummary: true,
} satisfies Partial<ProductKyc<HealthKycRecord>>;

/**
 * Reads and writes the proposer's address for the KYC check. If the nominee lives with the proposer, the nominee's
 * address changes, too.
 */
export const HEALTH_KYC_ADDRESS: KycAddress<HealthKycRecord> = {
  readAddress: (record) => record.proposerDetailsData,
  applyAddress: ({ proposerDetailsData: proposer }, home) => {
    assignKnownFields(proposer, home);
    if (!proposer.addressCheck) return;
    // The nominee's address sits in fields of its own on the proposer, with slightly different
    // names: `pinCode` goes to `nomineePincode`.
    assignKnownFields(proposer, {
      nomineeAddress1: home.address1,
      nomineeAddress2: home.address2,
      nomineeCity: home.city,
      nomineeState: home.state,
      nomineePincode: home.pinCode,
    } satisfies Partial<ProposerDetailsData>);
  },
};

/** Writes the new price into the record after the KYC check has changed the proposer's address. */
export const HEALTH_KYC_PRICE_REQUEST = {
  numberFields: HEALTH_NUMBER_FIELDS,
  applyPrice: (record, { PREMIUMDETAILS: premiumDetails }: PremiumReply) => {
    // Without a quote ID, nothing has been written yet and the record keeps its old price.
    if (!premiumDetails.QuoteId) return false;
    const prices = readTermPrices(premiumDetails);
    // Checks the price of the chosen term before the first write. The list starts with one year,
    // so a term of "2" checks `prices[1]`. An empty term counts as one year.
    requireValue(prices[Number(record.calculatePremiumData.periodOfInsurance || 1) - 1]);
    record.premiumQuoteDetails = prices;
    const { policyStartDate } = premiumDetails.OneYearQuoteDetails;
    if (policyStartDate) record.calculatePremiumData.policyStartDate = policyStartDate;
    // Unlike the start date, this is overwritten even if the reply omits it, so a zone from the
    // old address doesn't stay.
    record.referalReason = premiumDetails.referalReason;
    return true;
  },
} satisfies Partial<KycPriceRequest<PricedRecord>>;
