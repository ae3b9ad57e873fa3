import { environment } from '../../../environments/environment';
import { Registry } from '../../common/backend/policy-services-client';
import { SellerService } from '../../common/session/seller.service';
import {
  atOffice,
  atRuvivo,
  DECLARED_HERE,
  OfflineWays,
  WayRules,
} from '../../common/summary/offline-ways';
import { HealthPolicyRecord } from './health.model';

export const AGENTS_WAYS = atOffice('Health', { goesOn: true });

/** The call centre takes what agents take, and records it itself. */
export function atCallCentre(way: WayRules = {}): OfflineWays {
  const partyCode = environment.CALL_CENTRE_PARTY_CODE;
  return { ...atOffice('Health', { ...way, byBank: true }), partyCode };
}

export function offlineWaysOf(
  { userType }: Pick<HealthPolicyRecord, 'userType'>,
  seller: SellerService,
  registry?: Registry,
): OfflineWays {
  const way = userType === 'ruvivoUser' ? DECLARED_HERE : {};
  const ways = seller.isOf('ruvivo')
    ? atRuvivo('Health', way)
    : atOffice('Health', { ...way, goesOn: true });
  // Whoever came in to buy for themselves has a session, too. Those with a link have none, and pay online.
  return { ...ways, registry, forCustomers: !!seller.auth() };
}
