import { assignKnownFields } from '../../common/assign-to';
import { fillGapsIfSameQuote } from '../../common/saved-quote/saved-quote';
import { SellerService } from '../../common/session/seller.service';
import { SavedMotorQuote } from './motor-replies';
import { withInsurerAsAgent } from './motor-request';
import { MotorRecord } from './motor.model';
import { withoutTime } from './motor.rules';

/**
 * Writes a saved quote into the record. Parts of the price that the quote omits are kept if the insurer's value of the
 * vehicle hasn't changed.
 */
export function applySavedQuote(
  record: MotorRecord,
  { parts: savedParts }: SavedMotorQuote,
  sellerService: SellerService,
): void {
  const completedParts = fillGapsInSavedQuote(record, savedParts);
  const sellingAgent = sellerService.getSellingAgent(savedParts.authenticationDetails);
  const isSameQuote = record.quoteId === completedParts.quoteId;
  const hasSameInsuredValue = record.vehicleDetails.idv === completedParts.vehicleDetails!.idv;
  const price = { ...(hasSameInsuredValue ? completedParts : savedParts).price };
  // Known policy dates are outdated if the saved quote has another start date.
  if (
    withoutTime(price.POLICY_START_DATE) !==
    withoutTime(completedParts.vehicleDetails!.policyStartDate)
  ) {
    const { POLICY_START_DATE, POLICY_EXPIRY_DATE } = savedParts.price ?? {};
    assignKnownFields(price, { POLICY_START_DATE, POLICY_EXPIRY_DATE });
  }
  // Replies for cars omit the discount in percent. The entered percentage is kept if the saved discount hasn't changed.
  const { addlDiscount, loading } = record.vehicleDetails;
  const savedVehicle = completedParts.vehicleDetails!;
  const isSameDiscount =
    isSameQuote && addlDiscount === savedVehicle.addlDiscount && loading === savedVehicle.loading;
  const finalDiscount = savedParts.finalDiscount || (isSameDiscount ? record.finalDiscount : '');
  const authenticationDetails = withInsurerAsAgent(sellingAgent);
  // The insurer's answer is taken from the reply only. The answer in the record may be about an earlier version of
  // the quote.
  const { isReceived, policyId } = completedParts.referral!;
  const referral = { ...savedParts.referral!, isReceived, policyId };
  assignKnownFields(record, completedParts, {
    finalDiscount,
    price,
    referral,
    authenticationDetails,
  });
  // Replies don't say whether the customer was sent a link. A "No" is removed, because another user may have sent one.
  const isLinkSent = isSameQuote && record.sendLinkToCustomer === 'Yes';
  if (!isLinkSent) delete (record as Partial<MotorRecord>).sendLinkToCustomer;
}

/** Returns the saved quote. Values that it omits are taken from the record, if the record has the same quote. */
export function fillGapsInSavedQuote(
  record: MotorRecord,
  savedParts: SavedMotorQuote['parts'],
): SavedMotorQuote['parts'] {
  return fillGapsIfSameQuote(withRegistrationCityAsResidence(record), savedParts);
}

/**
 * Returns the record with the city in the field that replies use. Otherwise, the saved quote would seem to have another
 * city, and the known PIN code would be dropped.
 */
function withRegistrationCityAsResidence(record: MotorRecord): MotorRecord {
  const { proposerDetails, vehicleDetails } = record;
  const proposer = { ...proposerDetails, ResidenceCity: vehicleDetails.carRegisteredCity };
  return { ...record, proposerDetails: proposer };
}
