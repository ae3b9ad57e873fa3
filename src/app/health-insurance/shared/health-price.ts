import { differenceInCalendarDays } from 'date-fns';
import { raiseFlags } from '../../common/backend/quote-flags';
import { formatDate, parseDate } from '../../common/fields/dates';
import { Fact } from '../../common/look/facts.component';
import { PriceLine } from '../../common/product/product';
import { HealthPremium, SavedHealthProposal } from './health-replies';
import { HealthPolicyRecord, PremiumQuoteDetails } from './health.model';

type PreviousPolicyKeys = 'existingInsurerData' | 'insuredDetailsData';
type PricedRecord = Pick<HealthPolicyRecord, 'calculatePremiumData' | 'premiumQuoteDetails'>;

/** Takes a new price into the record. */
export function applyHealthPremium(record: HealthPolicyRecord, premium: HealthPremium): void {
  const [oneYear] = premium.prices;
  record.quoteId = premium.quoteId;
  record.premiumQuoteDetails = premium.prices;
  record.referalReason = premium.referalReason ?? record.referalReason;
  setPolicyDates(record, oneYear);
  raiseFlags(record, premium.flags);
}

/**
 * For the screens that choose the plan: a price that names no zone there has none. Later ones may leave out what
 * is known.
 */
export function withZoneUpdate<R extends HealthPolicyRecord>(
  applyPrice: (record: R, premium: HealthPremium) => void,
): typeof applyPrice {
  return (record, premium) => {
    applyPrice(record, premium);
    record.referalReason = premium.referalReason ?? '';
  };
}

/** Takes the answer to the saved proposer into the record: one quote, for the chosen period. */
export function applyHealthProposal(
  record: HealthPolicyRecord,
  savedProposal: SavedHealthProposal,
): void {
  record.quoteId = savedProposal.quoteId;
  record.premiumQuoteDetails = [savedProposal.quote];
  record.referralStatus = savedProposal.referralStatus || record.referralStatus;
  raiseFlags(record, savedProposal.flags);
}

/** The quote of the chosen period. A saved quote is the only one there, whatever its period. */
export function chosenPrice(record: PricedRecord): PremiumQuoteDetails | undefined {
  const prices = record.premiumQuoteDetails;
  const years = Number(record.calculatePremiumData.periodOfInsurance ?? 1);
  return prices[years - 1] ?? prices[0];
}

/** The policy runs as long as the chosen term. */
export function updatePolicyDates(record: PricedRecord): void {
  setPolicyDates(record, chosenPrice(record));
}

/** A date that the price doesn't tell stays as it was. A new quote starts today then. */
function setPolicyDates(
  { calculatePremiumData: premiumData }: PricedRecord,
  price?: Pick<PremiumQuoteDetails, 'policyStartDate' | 'policyExpiryDate'>,
): void {
  premiumData.policyStartDate =
    price?.policyStartDate || premiumData.policyStartDate || formatDate(new Date());
  premiumData.policyExpiryDate = price?.policyExpiryDate || premiumData.policyExpiryDate;
}

/** For whoever moves here from another insurer, and pays twice for a while. */
export function policyOverlapWarning(
  record: PricedRecord & Pick<HealthPolicyRecord, PreviousPolicyKeys>,
): string {
  const { calculatePremiumData, existingInsurerData, insuredDetailsData } = record;
  if (insuredDetailsData[0]?.isInsuredOptingForPortability !== 'Yes') return '';
  const price = chosenPrice(record);
  // Without a start in the price, the record has today. A saved quote has it apart from its price.
  const startDate = price?.quoteId ? calculatePremiumData.policyStartDate : price?.policyStartDate;
  const overlapDays = differenceInCalendarDays(
    parseDate(existingInsurerData?.[0]?.expiryDate),
    parseDate(startDate),
  );
  return overlapDays > 0
    ? `The new policy starts on ${startDate}, ${overlapDays} ${overlapDays === 1 ? 'day' : 'days'} before the old policy ends`
    : '';
}

/** Of those who are asked whether the policy renews by itself. */
export function renewalFact({ autoRenewal }: Pick<HealthPolicyRecord, 'autoRenewal'>): Fact {
  const isAutomatic = autoRenewal === 'Yes';
  return ['Renewal', autoRenewal ? (isAutomatic ? 'Automatic each year' : 'Not automatic') : ''];
}

/** Back ends tell no price of a single cover: one line is for all that `label` names. */
export function priceLines(label: string, price: PremiumQuoteDetails): PriceLine[] {
  const taxes = taxesIn(price);
  return [
    { label, amount: price.finalPremium - taxes },
    { label: 'Taxes', amount: taxes },
  ];
}

function taxesIn(price: PremiumQuoteDetails): number {
  const { CGST = 0, SGST = 0, IGST = 0, UTGST = 0, KERALA_FLOOD_CESS = 0 } = price;
  return CGST + SGST + IGST + UTGST + KERALA_FLOOD_CESS;
}
