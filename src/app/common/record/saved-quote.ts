import { AuthenticationData } from '../common.model';
import { SellerService } from '../session/seller.service';
import { Product } from './product';

/** A saved quote, as it goes into a record. */
export interface Saved<R> {
  parts: Partial<R>;
  /** Who made it. */
  agent: AuthenticationData;
}

/** What a product says of its saved quotes, to the summary and to the list. */
export interface SavedQuoteSettings<R, Q> {
  /** Puts the saved quote into the record. */
  take(record: R, quote: Q): void;
  /** The first screen that is not filled in yet; '' when the proposal is complete. */
  missingScreen(record: R): string;
}

export function takeSaved<R extends object>(
  { agentKey }: Pick<Product<R>, 'agentKey'>,
  record: R,
  { agent, parts }: Saved<R>,
  seller: SellerService,
): void {
  Object.assign(record, parts, agentKey && { [agentKey]: seller.agentFor(agent) });
}
