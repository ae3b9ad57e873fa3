import { SellerService } from '../../common/session/seller.service';
import {
  officePaymentRules,
  OfflinePaymentRules,
} from '../../common/summary/offline-payment-rules';

/** The partner banks Ruvivo and Rozuvu take no premiums themselves. */
export function offlinePaymentRulesOf(seller: SellerService): OfflinePaymentRules | undefined {
  const isOfBank = seller.isAgentOf('ruvivo') || seller.flags().enablerozuvuPolicy;
  return isOfBank ? undefined : officePaymentRules('Home');
}
