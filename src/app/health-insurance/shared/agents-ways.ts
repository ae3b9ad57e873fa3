import { SellerService } from '../../common/session/seller.service';
import { OfflineWays } from '../../common/summary/offline-ways';

/** Of products that only agents sell. Customers pay online. */
export function agentsWays(seller: SellerService): OfflineWays | undefined {
  if (seller.isCustomer()) return undefined;
  const way = { goesOn: true } as const;
  const partyCode = seller.auth()?.agentId ?? '';
  return { partyCode, subline: 'Health', rules: { Receipt: way, Cheque: way } };
}
