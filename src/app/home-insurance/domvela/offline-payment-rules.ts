import { SellerService } from '../../common/session/seller.service';
import {
  createReceiptAndChequeRules,
  OfflinePaymentRules,
} from '../../common/summary/offline-payment-rules';

/** Returns the rules for offline payments, or undefined for sellers of Ruvivo and Rozuvu, which accept none. */
export function getOfflinePaymentRules(
  sellerService: SellerService,
): OfflinePaymentRules | undefined {
  const isBankSeller =
    sellerService.isAgentOf('ruvivo') || sellerService.getSellerFlags().enablerozuvuPolicy;
  return isBankSeller ? undefined : createReceiptAndChequeRules('Home');
}
