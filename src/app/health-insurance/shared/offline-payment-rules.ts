import { environment } from '../../../environments/environment';
import { ReceiptSource } from '../../common/backend/policy-services-client';
import { SellerService } from '../../common/session/seller.service';
import {
  createReceiptAndChequeRules,
  createRuvivoPaymentRules,
  DECLARE_WITH_PAYMENT_RULES,
  OfflinePaymentRules,
  PaymentTypeRules,
} from '../../common/summary/offline-payment-rules';
import { HealthPolicyRecord } from './health.model';

export const AGENT_PAYMENT_RULES = createReceiptAndChequeRules('Health', {
  returnsToSummary: true,
});

/** The call centre accepts the same payments as agents, but records them itself. */
export function createCallCentrePaymentRules(
  paymentTypeRules: PaymentTypeRules = {},
): OfflinePaymentRules {
  const partyCode = environment.CALL_CENTRE_PARTY_CODE;
  return {
    ...createReceiptAndChequeRules('Health', { ...paymentTypeRules, isRecordedByBank: true }),
    partyCode,
  };
}

export function createOfflinePaymentRules(
  { userType }: Pick<HealthPolicyRecord, 'userType'>,
  sellerService: SellerService,
  receiptSource?: ReceiptSource,
): OfflinePaymentRules {
  const paymentTypeRules = userType === 'ruvivoUser' ? DECLARE_WITH_PAYMENT_RULES : {};
  const rules = sellerService.isAgentOf('ruvivo')
    ? createRuvivoPaymentRules('Health', paymentTypeRules)
    : createReceiptAndChequeRules('Health', { ...paymentTypeRules, returnsToSummary: true });
  // Customers who buy without a seller have a session, and can pay offline. Customers with a link have none, and can
  // only pay online.
  return { ...rules, receiptSource, allowsCustomers: !!sellerService.getAuthData() };
}
