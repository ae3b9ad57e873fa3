import { SellerService } from '../../common/session/seller.service';
import { atOffice, OfflineWays } from '../../common/summary/offline-ways';

/** The partner banks Ruvivo and Rozuvu take no premiums themselves. */
export function offlineWaysOf(seller: SellerService): OfflineWays | undefined {
  const isOfBank = seller.isOf('ruvivo') || seller.flags().enablerozuvuPolicy;
  return isOfBank ? undefined : atOffice('Home');
}
