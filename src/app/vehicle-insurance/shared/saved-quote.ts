import { assignTo } from '../../common/assign-to';
import { partsFor } from '../../common/record/saved-quote';
import { SellerService } from '../../common/session/seller.service';
import { SavedMotor } from './motor-replies';
import { asOwnAgent } from './motor-request';
import { MotorRecord } from './motor.model';
import { dayOf } from './motor.rules';

/** Puts a saved quote into a record. What it leaves out of the price stays as long as the insurer's own value does. */
export function takeSavedQuote(
  record: MotorRecord,
  { parts: told }: SavedMotor,
  seller: SellerService,
): void {
  const parts = partsFor(record, told);
  const agent = seller.agentFor(told.authenticationDetails);
  const isSame = record.quoteId === parts.quoteId;
  const isWorthTheSame = record.vehicleDetails.idv === parts.vehicleDetails!.idv;
  const price = { ...(isWorthTheSame ? parts : told).price };
  // Nor does every one tell the days that its price is for.
  if (dayOf(price.POLICY_START_DATE) !== dayOf(parts.vehicleDetails!.policyStartDate)) {
    const { POLICY_START_DATE, POLICY_EXPIRY_DATE } = told.price ?? {};
    assignTo(price, { POLICY_START_DATE, POLICY_EXPIRY_DATE });
  }
  // A car's quote doesn't tell what its own discount comes to.
  const { addlDiscount, loading } = record.vehicleDetails;
  const now = parts.vehicleDetails!;
  const isSameDiscount = isSame && addlDiscount === now.addlDiscount && loading === now.loading;
  const finalDiscount = told.finalDiscount || (isSameDiscount ? record.finalDiscount : '');
  const authenticationDetails = asOwnAgent(agent);
  // Nobody but the insurer tells how it has decided: an old answer isn't one to a corrected quote.
  const referral = { ...told.referral!, policyId: parts.referral!.policyId };
  assignTo(record, parts, { finalDiscount, price, referral, authenticationDetails });
  // Nobody tells whether a link is out. Only one that went out here is known, and others may send one, too.
  const isSent = isSame && record.sendLinkToCustomer === 'Yes';
  if (!isSent) delete (record as Partial<MotorRecord>).sendLinkToCustomer;
}
