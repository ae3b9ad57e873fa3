import { differenceInCalendarDays } from 'date-fns';
import { copyYesFlags } from '../../common/backend/quote-flags';
import { formatDate, parseDate } from '../../common/fields/dates';
import { Fact } from '../../common/look/facts.component';
import { PriceLine } from '../../common/product/product';
import { HealthPremium, SavedHealthProposal } from './health-replies';
import { HealthPolicyRecord, PremiumQuoteDetails } from './health.model';

type PreviousPolicyKeys = 'existingInsurerData' | 'insuredDetailsData';
type PricedRecord = Pick<HealthPolicyRecord, 'calculatePremiumData' | 'premiumQuoteDetails'>;

export function applyHealthPremium(record: HealthPolicyRecord, premium: HealthPremium): void {
  const [oneYearPrice] = premium.prices;
  record.quoteId = premium.quoteId;
  record.premiumQuoteDetails = premium.prices;
  record.referalReason = premium.referalReason ?? record.referalReason;
  setPolicyDates(record, oneYearPrice);
  copyYesFlags(record, premium.flags);
}

/**
 * Returns an `applyPrice` that also removes the referral zone (`referalReason`) from the record if the new price has
 * none. Use it on screens where the plan or covers are chosen. On other screens, a price can omit a zone that still
 * applies.
 */
export function withReferralReasonReset<R extends HealthPolicyRecord>(
  applyPrice: (record: R, premium: HealthPremium) => void,
): typeof applyPrice {
  return (record, premium) => {
    applyPrice(record, premium);
    record.referalReason = premium.referalReason ?? '';
  };
}

/** Updates the record after the back end has saved the proposal. The reply has only the price of the chosen term. */
export function applySavedHealthProposal(
  record: HealthPolicyRecord,
  savedProposal: SavedHealthProposal,
): void {
  record.quoteId = savedProposal.quoteId;
  record.premiumQuoteDetails = [savedProposal.quote];
  record.referralStatus = savedProposal.referralStatus || record.referralStatus;
  copyYesFlags(record, savedProposal.flags);
}

/** Returns the price of the chosen term. In a saved quote, this is the only price. */
export function getChosenTermPrice(record: PricedRecord): PremiumQuoteDetails | undefined {
  const prices = record.premiumQuoteDetails;
  const years = Number(record.calculatePremiumData.periodOfInsurance ?? 1);
  return prices[years - 1] ?? prices[0];
}

export function applyChosenTermDates(record: PricedRecord): void {
  setPolicyDates(record, getChosenTermPrice(record));
}

/**
 * Writes the policy's start and end dates from a price into the record. A date that the price omits doesn't change.
 * Without any start date, the policy starts today.
 */
function setPolicyDates(
  { calculatePremiumData: premiumData }: PricedRecord,
  price?: Pick<PremiumQuoteDetails, 'policyStartDate' | 'policyExpiryDate'>,
): void {
  premiumData.policyStartDate =
    price?.policyStartDate || premiumData.policyStartDate || formatDate(new Date());
  premiumData.policyExpiryDate = price?.policyExpiryDate || premiumData.policyExpiryDate;
}

export function getPolicyOverlapWarning(
  record: PricedRecord & Pick<HealthPolicyRecord, PreviousPolicyKeys>,
): string {
  const { calculatePremiumData, existingInsurerData, insuredDetailsData } = record;
  if (insuredDetailsData[0]?.isInsuredOptingForPortability !== 'Yes') return '';
  const price = getChosenTermPrice(record);
  // Only the price of a saved quote has a `quoteId`. In a new quote, the record's start date can be just a default, so
  // the start date of the price is used.
  const startDate = price?.quoteId ? calculatePremiumData.policyStartDate : price?.policyStartDate;
  const overlapDays = differenceInCalendarDays(
    parseDate(existingInsurerData?.[0]?.expiryDate),
    parseDate(startDate),
  );
  return overlapDays > 0
    ? `The new policy starts on ${startDate}, ${overlapDays} ${overlapDays === 1 ? 'day' : 'days'} before the old policy ends`
    : '';
}

/** Returns the line about the renewal. Its text is empty for customers who aren't asked about it. */
export function getRenewalFact({ autoRenewal }: Pick<HealthPolicyRecord, 'autoRenewal'>): Fact {
  const isAutomatic = autoRenewal === 'Yes';
  return ['Renewal', autoRenewal ? (isAutomatic ? 'Automatic each year' : 'Not automatic') : ''];
}

/**
 * Returns one line for the taxes and one for everything else, because back ends return no separate prices for covers.
 */
export function createPriceLines(label: string, price: PremiumQuoteDetails): PriceLine[] {
  const taxes = sumTaxes(price);
  return [
    { label, amount: price.finalPremium - taxes },
    { label: 'Taxes', amount: taxes },
  ];
}

function sumTaxes(price: PremiumQuoteDetails): number {
  const { CGST = 0, SGST = 0, IGST = 0, UTGST = 0, KERALA_FLOOD_CESS = 0 } = price;
  return CGST + SGST + IGST + UTGST + KERALA_FLOOD_CESS;
}
