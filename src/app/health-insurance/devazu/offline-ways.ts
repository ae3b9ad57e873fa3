/*
 * Chooses the offline payment ways and the party code for a seller.
 */
import { environment } from '../../../environments/environment';
import { SellerService } from '../../common/session/seller.service';
import { DECLARED_HERE, OfflineWays, rulesAtBank } from '../../common/summary/offline-ways';

export function offlineWaysOf(seller: SellerService, isBankUser: boolean): OfflineWays {
  const rules = isBankUser ? DECLARED_HERE : {};
  if (seller.isOf('ruvivo')) {
    const partyCode = environment.RUVIVO_PARTY_CODE;
    return { partyCode, subline: 'Health', rules: rulesAtBank(rules) };
  }
  // Receipt and Cheque share this rule, which keeps the bank users' declaration rule and adds
  // goesOn.
  const way = { ...rules, goesOn: true } as const;
  // Without a signed-in seller, the code is empty.
  const partyCode = seller.auth()?.agentId ?? '';
  return { partyCode, subline: 'Health', rules: { Receipt: way, Cheque: way } };
}
