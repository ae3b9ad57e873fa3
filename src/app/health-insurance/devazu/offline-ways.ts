import { environment } from '../../../environments/environment';
import { SellerService } from '../../common/session/seller.service';
import { DECLARED_HERE, OfflineWays, rulesAtBank } from '../../common/summary/offline-ways';
import { DEVAZU, DevazuPolicyModel } from './devazu.model';

export function offlineWaysOf(seller: SellerService, record: DevazuPolicyModel): OfflineWays {
  const rules = DEVAZU.isBankUser!(record) ? DECLARED_HERE : {};
  if (seller.isOf('ruvivo')) {
    const partyCode = environment.RUVIVO_PARTY_CODE;
    return { partyCode, subline: 'Health', rules: rulesAtBank(rules) };
  }
  const way = { ...rules, goesOn: true } as const;
  const partyCode = seller.auth()?.agentId ?? '';
  return { partyCode, subline: 'Health', rules: { Receipt: way, Cheque: way } };
}
