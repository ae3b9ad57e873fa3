import { assignTo } from '../../common/assign-to';
import { SellerService } from '../../common/session/seller.service';
import { SavedMotor } from './motor-replies';
import { asOwnAgent } from './motor-request';
import { MotorPrice, MotorRecord } from './motor.model';

/**
 * Puts a saved quote into a record. Not every back end tells under which number it was handed over, nor the bounds of
 * the value: they stay as long as the insurer's own value does.
 */
export function takeSavedQuote(
  record: MotorRecord,
  { parts }: SavedMotor,
  seller: SellerService,
): void {
  const agent = seller.agentFor(parts.authenticationDetails);
  const isSame = record.quoteId === parts.quoteId;
  const known = isSame ? record.referral.policyId : '';
  const referral = { ...parts.referral!, policyId: parts.referral!.policyId || known };
  const isWorthTheSame = record.vehicleDetails.idv === parts.vehicleDetails!.idv;
  const price = { ...(isSame && isWorthTheSame && boundsOf(record.price)), ...parts.price };
  // A car's quote doesn't tell what its own discount comes to.
  const { addlDiscount, loading } = record.vehicleDetails;
  const told = parts.vehicleDetails!;
  const isSameDiscount = isSame && addlDiscount === told.addlDiscount && loading === told.loading;
  const finalDiscount = parts.finalDiscount || (isSameDiscount ? record.finalDiscount : '');
  const authenticationDetails = asOwnAgent(agent);
  assignTo(record, parts, { finalDiscount, price, referral, authenticationDetails });
  // Nobody tells whether a link is out. Only one that went out here is known, and others may send one, too.
  const isSent = isSame && record.sendLinkToCustomer === 'Yes';
  if (!isSent) delete (record as Partial<MotorRecord>).sendLinkToCustomer;
}

function boundsOf({ MAXIMUM_IDV, MINIMUM_IDV }: MotorPrice): MotorPrice {
  return { MAXIMUM_IDV, MINIMUM_IDV };
}
