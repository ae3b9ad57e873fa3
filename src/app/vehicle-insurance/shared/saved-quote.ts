import { SellerService } from '../../common/session/seller.service';
import { SavedMotor } from './motor-replies';
import { asOwnAgent } from './motor-request';
import { MotorRecord } from './motor.model';

/** Puts a saved quote into a record. */
export function takeSavedQuote(
  record: MotorRecord,
  { parts }: SavedMotor,
  seller: SellerService,
): void {
  const agent = seller.agentFor(parts.authenticationDetails);
  Object.assign(record, parts, { authenticationDetails: asOwnAgent(agent) });
}
