import { SellerService } from '../../common/session/seller.service';
import {
  createOfficePaymentRules,
  OfflinePaymentRules,
} from '../../common/summary/offline-payment-rules';

/** Returns undefined for sellers of the banks Ruvivo and Rozuvu, which don't accept offline payments. */
export function getOfflinePaymentRules(
  sellerService: SellerService,
): OfflinePaymentRules | undefined {
  const isBankSeller =
    sellerService.isAgentOf('ruvivo') || sellerService.getSellerFlags().enablerozuvuPolicy;
  return isBankSeller ? undefined : createOfficePaymentRules('Home');
}
