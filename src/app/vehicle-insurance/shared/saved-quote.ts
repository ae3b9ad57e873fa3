import { assignTo } from '../../common/assign-to';
import { withKnownParts } from '../../common/saved-quote/saved-quote';
import { SellerService } from '../../common/session/seller.service';
import { SavedMotorQuote } from './motor-replies';
import { withInsurerAgent } from './motor-request';
import { MotorRecord } from './motor.model';
import { withoutTime } from './motor.rules';

/**
 * Writes a saved quote into the record. Parts of the price that the quote omits are kept while the insurer's value is
 * the same.
 */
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
  // Replies may also omit the policy's dates. The known ones are kept only for the same start date.
  if (withoutTime(price.POLICY_START_DATE) !== withoutTime(parts.vehicleDetails!.policyStartDate)) {
    const { POLICY_START_DATE, POLICY_EXPIRY_DATE } = savedParts.price ?? {};
    assignTo(price, { POLICY_START_DATE, POLICY_EXPIRY_DATE });
  }
  // Replies for cars omit the final discount in percent. The entered one is kept while the discount is the same.
  const { addlDiscount, loading } = record.vehicleDetails;
  const savedVehicle = parts.vehicleDetails!;
  const isSameDiscount =
    isSameQuote && addlDiscount === savedVehicle.addlDiscount && loading === savedVehicle.loading;
  const finalDiscount = savedParts.finalDiscount || (isSameDiscount ? record.finalDiscount : '');
  const authenticationDetails = withInsurerAgent(agent);
  // Only replies have the insurer's current answer. An answer from the record may be about an earlier version.
  const { isReceived, policyId } = parts.referral!;
  const referral = { ...savedParts.referral!, isReceived, policyId };
  assignTo(record, parts, { finalDiscount, price, referral, authenticationDetails });
  // Replies don't say whether a link was sent. Other users may have sent one, so only a "Yes" from this browser is kept.
  const isLinkSent = isSameQuote && record.sendLinkToCustomer === 'Yes';
  if (!isLinkSent) delete (record as Partial<MotorRecord>).sendLinkToCustomer;
}

/** Adds known values that a saved quote omits, if the record has the same quote. */
export function withKnownMotorParts(
  record: MotorRecord,
  savedParts: SavedMotorQuote['parts'],
): SavedMotorQuote['parts'] {
  return withKnownParts(withResidenceCity(record), savedParts);
}

/**
 * Returns the record with the city in the field that replies use. Otherwise, the city would seem to have changed, and
 * a PIN code that the reply omits would be dropped.
 */
function withResidenceCity(record: MotorRecord): MotorRecord {
  const { proposerDetails, vehicleDetails } = record;
  const proposer = { ...proposerDetails, ResidenceCity: vehicleDetails.carRegisteredCity };
  return { ...record, proposerDetails: proposer };
}
