import { environment } from '../../../environments/environment';
import { SellerService } from '../../common/session/seller.service';
import { DECLARED_HERE, OfflineWays, rulesAtBank } from '../../common/summary/offline-ways';
import { HomePolicyDetails } from './hemavara.model';
import { HEMAVARA } from './hemavara.product';

export function offlineWaysOf(seller: SellerService, record: HomePolicyDetails): OfflineWays {
  const way = HEMAVARA.isBankUser!(record) ? DECLARED_HERE : {};
  return {
    partyCode: partyCodeOf(seller, record),
    subline: 'Home',
    rules: seller.isOf('ruvivo') ? rulesAtBank(way) : { Receipt: way, Cheque: way },
  };
}

function partyCodeOf(seller: SellerService, { usertype, zozezaAgent }: HomePolicyDetails): string {
  if (seller.isOf('ruvivo')) return environment.RUVIVO_PARTY_CODE;
  if (usertype === 'zozezaUser') return zozezaAgent || environment.ZOZEZA_PARTY_CODE;
  return seller.auth()?.agentId ?? '';
}
