import { environment } from '../../../environments/environment';
import { OfflinePaymentOffice } from '../backend/policy-services-client';

/** Ways to pay offline, with the names that the back ends use. The last three are payments through a partner bank. */
export type PaymentType =
  'Receipt' | 'Cheque' | 'FundsTransfer' | 'ApprovedReference' | 'DirectDebitFromRUVIVO';

export const PAYMENT_TYPE_NAMES: Readonly<Record<PaymentType, string>> = {
  Receipt: 'Receipts',
  Cheque: 'Cheque',
  FundsTransfer: 'Fund transfer',
  ApprovedReference: 'Approved payment',
  DirectDebitFromRUVIVO: 'Direct debit',
};

export interface PaymentTypeRules {
  /** Set if the bank that sells the policy records the payment. By default, the insurer does. */
  isRecordedByBank?: true;
  /** Set if the customer accepts the declarations on the page for offline payments, unless a signed form is on file. */
  needsDeclarations?: true;
  /** Set if the declarations are sent right after the payment. By default, the thank-you page sends them. */
  sendsDeclarationsAtOnce?: true;
  /** Set if the summary opens after the payment, instead of the thank-you page. */
  returnsToSummary?: true;
}

/** Rules for offline payments at an office, for example that of an agent or a bank. */
export interface OfflinePaymentRules extends OfflinePaymentOffice {
  /** The payment types that the office's sellers can use, with the rules for each. */
  rulesByType: Partial<Record<PaymentType, PaymentTypeRules>>;
  /** Set if customers who buy without a seller can pay offline. By default, they can only pay online. */
  allowsCustomers?: boolean;
}

/**
 * Returns the payment types that the seller can use. Payments through a bank are always allowed. Receipts and cheques
 * are allowed if `allowedPaymentModes` has "receipt" or "cheque".
 */
export function listAllowedPaymentTypes(
  { rulesByType }: OfflinePaymentRules,
  allowedPaymentModes: readonly string[],
): readonly PaymentType[] {
  return (Object.keys(rulesByType) as PaymentType[]).filter(
    (type) => isPartnerBankPaymentType(type) || allowedPaymentModes.includes(type.toLowerCase()),
  );
}

export function isPartnerBankPaymentType(type: PaymentType): boolean {
  return type !== 'Receipt' && type !== 'Cheque';
}

/** Rules for sales at a bank, where the customer accepts the declarations together with the offline payment. */
export const DECLARE_WITH_PAYMENT_RULES: PaymentTypeRules = {
  needsDeclarations: true,
  sendsDeclarationsAtOnce: true,
};

export function createReceiptAndChequeRules(
  subline: string,
  typeRules: PaymentTypeRules = {},
): OfflinePaymentRules {
  return { subline, rulesByType: { Receipt: typeRules, Cheque: typeRules } };
}

export function createRuvivoPaymentRules(
  subline: string,
  typeRules: PaymentTypeRules = {},
): OfflinePaymentRules {
  const bankRules: PaymentTypeRules = { ...typeRules, isRecordedByBank: true };
  return {
    partyCode: environment.RUVIVO_PARTY_CODE,
    subline,
    rulesByType: {
      Receipt: bankRules,
      Cheque: bankRules,
      FundsTransfer: bankRules,
      ApprovedReference: bankRules,
      DirectDebitFromRUVIVO: { isRecordedByBank: true },
    },
  };
}
