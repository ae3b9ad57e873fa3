import { environment } from '../../../environments/environment';
import { SellerService } from '../../common/session/seller.service';
import {
  DECLARED_AT_PAYMENT,
  officePaymentRules,
  OfflinePaymentRules,
  ruvivoPaymentRules,
} from '../../common/summary/offline-payment-rules';
import { HomePolicyDetails } from './hemavara.model';
import { HEMAVARA } from './hemavara.product';

export function offlinePaymentRulesOf(
  seller: SellerService,
  record: HomePolicyDetails,
): OfflinePaymentRules {
  const rule = HEMAVARA.isBankUser!(record) ? DECLARED_AT_PAYMENT : {};
  if (seller.isAgentOf('ruvivo')) return ruvivoPaymentRules('Home', rule);
  const { usertype, zozezaAgent } = record;
  return {
    ...officePaymentRules('Home', rule),
    ...(usertype === 'zozezaUser' && { partyCode: zozezaAgent || environment.ZOZEZA_PARTY_CODE }),
  };
}
