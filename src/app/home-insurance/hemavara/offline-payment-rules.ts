import { environment } from '../../../environments/environment';
import { SellerService } from '../../common/session/seller.service';
import {
  DECLARE_WITH_PAYMENT_RULES,
  officePaymentRules,
  OfflinePaymentRules,
  ruvivoPaymentRules,
} from '../../common/summary/offline-payment-rules';
import { HomePolicyDetails } from './hemavara.model';
import { HEMAVARA } from './hemavara.product';

export function offlinePaymentRulesOf(
  sellerService: SellerService,
  record: HomePolicyDetails,
): OfflinePaymentRules {
  const paymentTypeRules = HEMAVARA.isBankUser!(record) ? DECLARE_WITH_PAYMENT_RULES : {};
  if (sellerService.isAgentOf('ruvivo')) return ruvivoPaymentRules('Home', paymentTypeRules);
  const { usertype, zozezaAgent } = record;
  return {
    ...officePaymentRules('Home', paymentTypeRules),
    ...(usertype === 'zozezaUser' && { partyCode: zozezaAgent || environment.ZOZEZA_PARTY_CODE }),
  };
}
