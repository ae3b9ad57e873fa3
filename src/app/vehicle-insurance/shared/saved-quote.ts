import { AuthenticationData } from '../../common/common.model';
import { SavedMotor } from './motor-replies';
import { asOwnAgent } from './motor-request';
import { MotorRecord } from './motor.model';

/** Puts a saved quote into a record. A seller goes on with it in their own name. */
export function takeSavedQuote(
  record: MotorRecord,
  { parts }: SavedMotor,
  seller: AuthenticationData | undefined,
): void {
  Object.assign(record, parts, seller && { authenticationDetails: asOwnAgent(seller) });
}
