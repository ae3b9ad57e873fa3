import { AuthenticationData } from '../common.model';
import { Product } from './product';

/** A saved quote, as it goes into a record. */
export interface Saved<R> {
  parts: Partial<R>;
  /** Who made it. */
  agent: AuthenticationData;
}

/** A seller goes on with it in their own name, a customer in that of the agent who made it. */
export function takeSaved<R extends object>(
  { agentKey }: Pick<Product<R>, 'agentKey'>,
  record: R,
  { agent, parts }: Saved<R>,
  seller: AuthenticationData | undefined,
): void {
  Object.assign(record, parts, agentKey && { [agentKey]: seller ?? agent });
}
