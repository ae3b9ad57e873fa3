import { SellerService } from '../../common/session/seller.service';
import { OfflineWays } from '../../common/summary/offline-ways';

/** The partner banks Ruvivo and Rozuvu take no premiums themselves. */
export function offlineWaysOf(seller: SellerService): OfflineWays | undefined {
  if (seller.isOf('ruvivo') || seller.flags().enablerozuvuPolicy) return undefined;
  return {
    partyCode: seller.auth()?.agentId ?? '',
    subline: 'Home',
    rules: { Receipt: {}, Cheque: {} },
  };
}
