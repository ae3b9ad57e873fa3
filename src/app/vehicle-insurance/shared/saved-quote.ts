import { SellerService } from '../../common/session/seller.service';
import { SavedMotor } from './motor-replies';
import { asOwnAgent } from './motor-request';
import { MotorRecord } from './motor.model';

/** Puts a saved quote into a record. Not every back end tells under which number it was handed over. */
export function takeSavedQuote(
  record: MotorRecord,
  { parts }: SavedMotor,
  seller: SellerService,
): void {
  const agent = seller.agentFor(parts.authenticationDetails);
  const known = record.quoteId === parts.quoteId ? record.referral.policyId : '';
  const referral = { ...parts.referral!, policyId: parts.referral!.policyId || known };
  Object.assign(record, parts, { referral, authenticationDetails: asOwnAgent(agent) });
}
