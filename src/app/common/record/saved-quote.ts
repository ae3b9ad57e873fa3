import { AuthenticationData } from '../common.model';
import { SellerService } from '../session/seller.service';
import { Product } from './product';

/** A saved quote, as it goes into a record. */
export interface Saved<R> {
  parts: Partial<R>;
  /** Who made it. */
  agent: AuthenticationData;
}

export function takeSaved<R extends object>(
  { agentKey }: Pick<Product<R>, 'agentKey'>,
  record: R,
  { agent, parts }: Saved<R>,
  seller: SellerService,
): void {
  Object.assign(record, parts, agentKey && { [agentKey]: seller.agentFor(agent) });
}
