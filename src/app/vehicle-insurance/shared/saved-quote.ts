import { assignTo } from '../../common/assign-to';
import { withKnownParts } from '../../common/saved-quote/saved-quote';
import { SellerService } from '../../common/session/seller.service';
import { SavedMotorQuote } from './motor-replies';
import { withInsurerAgent } from './motor-request';
import { MotorRecord } from './motor.model';
import { withoutTime } from './motor.rules';

/** Puts a saved quote into a record. What it leaves out of the price stays as long as the insurer's own value does. */
export function applySavedQuote(
  record: MotorRecord,
  { parts: savedParts }: SavedMotorQuote,
  sellerService: SellerService,
): void {
  const parts = withKnownMotorParts(record, savedParts);
  const agent = sellerService.agentForQuoteBy(savedParts.authenticationDetails);
  const isSameQuote = record.quoteId === parts.quoteId;
  const hasSameValue = record.vehicleDetails.idv === parts.vehicleDetails!.idv;
  const price = { ...(hasSameValue ? parts : savedParts).price };
  // Nor does every one tell the days that its price is for.
  if (withoutTime(price.POLICY_START_DATE) !== withoutTime(parts.vehicleDetails!.policyStartDate)) {
    const { POLICY_START_DATE, POLICY_EXPIRY_DATE } = savedParts.price ?? {};
    assignTo(price, { POLICY_START_DATE, POLICY_EXPIRY_DATE });
  }
  // A car's quote doesn't tell what its own discount comes to.
  const { addlDiscount, loading } = record.vehicleDetails;
  const savedVehicle = parts.vehicleDetails!;
  const isSameDiscount =
    isSameQuote && addlDiscount === savedVehicle.addlDiscount && loading === savedVehicle.loading;
  const finalDiscount = savedParts.finalDiscount || (isSameDiscount ? record.finalDiscount : '');
  const authenticationDetails = withInsurerAgent(agent);
  // Nobody but the insurer tells how it has decided: an old answer isn't one to a corrected quote.
  const { isReceived, policyId } = parts.referral!;
  const referral = { ...savedParts.referral!, isReceived, policyId };
  assignTo(record, parts, { finalDiscount, price, referral, authenticationDetails });
  // Nobody tells whether a link is out. Only one that went out here is known, and others may send one, too.
  const isLinkSent = isSameQuote && record.sendLinkToCustomer === 'Yes';
  if (!isLinkSent) delete (record as Partial<MotorRecord>).sendLinkToCustomer;
}

/** What a saved vehicle quote tells. What it leaves out stays as it is known here, if that is the same quote. */
export function withKnownMotorParts(
  record: MotorRecord,
  savedParts: SavedMotorQuote['parts'],
): SavedMotorQuote['parts'] {
  return withKnownParts(withResidenceCity(record), savedParts);
}

/**
 * The record with the city of the registration address where replies have it, too. Otherwise that city would look like a new
 * one, and the PIN code that a reply omits would be dropped.
 */
function withResidenceCity(record: MotorRecord): MotorRecord {
  const { proposerDetails, vehicleDetails } = record;
  const proposer = { ...proposerDetails, ResidenceCity: vehicleDetails.carRegisteredCity };
  return { ...record, proposerDetails: proposer };
}
