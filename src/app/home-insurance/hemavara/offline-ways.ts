/*
 * Picks the ways to pay offline by the seller and the record, with a bank user's declaration
 * passed into either result.
 */
import { environment } from '../../../environments/environment';
import { SellerService } from '../../common/session/seller.service';
import { atOffice, atRuvivo, DECLARED_HERE, OfflineWays } from '../../common/summary/offline-ways';
import { HomePolicyDetails } from './hemavara.model';
import { HEMAVARA } from './hemavara.product';

export function offlineWaysOf(seller: SellerService, record: HomePolicyDetails): OfflineWays {
  const way = HEMAVARA.isBankUser!(record) ? DECLARED_HERE : {};
  if (seller.isOf('ruvivo')) return atRuvivo('Home', way);
  const { usertype, zozezaAgent } = record;
  // For other user types the spread adds nothing, so `partyCode` is absent rather than undefined.
  return {
    ...atOffice('Home', way),
    ...(usertype === 'zozezaUser' && { partyCode: zozezaAgent || environment.ZOZEZA_PARTY_CODE }),
  };
}
