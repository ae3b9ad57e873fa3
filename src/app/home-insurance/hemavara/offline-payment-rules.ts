/*
 * Picks the rules for an offline payment by the seller who is logged in and the user type in the
 * record. A bank user's rules for payment types go into either result.
 */
import { environment } from '../../../environments/environment';
import { SellerService } from '../../common/session/seller.service';
import {
  createReceiptAndChequeRules,
  createRuvivoPaymentRules,
  DECLARE_WITH_PAYMENT_RULES,
  OfflinePaymentRules,
} from '../../common/summary/offline-payment-rules';
import { HomePolicyDetails } from './hemavara.model';
import { HEMAVARA } from './hemavara.product';

export function getOfflinePaymentRules(
  sellerService: SellerService,
  record: HomePolicyDetails,
): OfflinePaymentRules {
  const paymentTypeRules = HEMAVARA.isBankUser!(record) ? DECLARE_WITH_PAYMENT_RULES : {};
  if (sellerService.isAgentOf('ruvivo')) return createRuvivoPaymentRules('Home', paymentTypeRules);
  const { usertype, zozezaAgent } = record;
  // Only Zozeza quotes get a party code: the agent's own, or the one from the environment if that
  // is missing or empty.
  return {
    ...createReceiptAndChequeRules('Home', paymentTypeRules),
    ...(usertype === 'zozezaUser' && { partyCode: zozezaAgent || environment.ZOZEZA_PARTY_CODE }),
  };
}
