import { environment } from '../../../environments/environment';
import { Registry } from '../../common/backend/policy-services-client';
import { SellerService } from '../../common/session/seller.service';
import { DECLARED_HERE, OfflineWays, rulesAtBank } from '../../common/summary/offline-ways';
import { HealthPolicyRecord } from './health.model';

/** Customers who buy by themselves pay online. */
export function offlineWaysOf(
  { userType }: Pick<HealthPolicyRecord, 'userType'>,
  seller: SellerService,
  registry?: Registry,
): OfflineWays | undefined {
  if (seller.isCustomer()) return undefined;
  const rules = userType === 'ruvivoUser' ? DECLARED_HERE : {};
  if (seller.isOf('ruvivo')) {
    const partyCode = environment.RUVIVO_PARTY_CODE;
    return { partyCode, subline: 'Health', registry, rules: rulesAtBank(rules) };
  }
  const way = { ...rules, goesOn: true } as const;
  const partyCode = seller.auth()?.agentId ?? '';
  return { partyCode, subline: 'Health', registry, rules: { Receipt: way, Cheque: way } };
}
