/*
 * Supplies the settings for offline payment under the agent's id, or undefined if the customer is
 * the one buying.
 */
import { SellerService } from '../../common/session/seller.service';
import { OfflineWays } from '../../common/summary/offline-ways';

/** Customers pay online. */
export function offlineWaysOf(seller: SellerService): OfflineWays | undefined {
  if (seller.isCustomer()) return undefined;
  const partyCode = seller.auth()?.agentId ?? '';
  return { partyCode, subline: 'TRV', rules: { Receipt: {}, Cheque: {} } };
}
