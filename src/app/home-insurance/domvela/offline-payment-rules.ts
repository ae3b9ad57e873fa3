import { SellerService } from '../../common/session/seller.service';
import {
  officePaymentRules,
  OfflinePaymentRules,
} from '../../common/summary/offline-payment-rules';

/** The partner banks Ruvivo and Rozuvu take no premiums themselves. */
export function offlinePaymentRulesOf(
  sellerService: SellerService,
): OfflinePaymentRules | undefined {
  const isBankSeller =
    sellerService.isAgentOf('ruvivo') || sellerService.flags().enablerozuvuPolicy;
  return isBankSeller ? undefined : officePaymentRules('Home');
}
