import { environment } from '../../../environments/environment';
import { OfflinePaymentOffice } from '../backend/policy-services-client';

/** The ways to pay offline, as the back ends name them. The last three go through a partner bank. */
export type PaymentType =
  'Receipt' | 'Cheque' | 'FundsTransfer' | 'ApprovedReference' | 'DirectDebitFromRUVIVO';

export const PAYMENT_TYPE_NAMES: Readonly<Record<PaymentType, string>> = {
  Receipt: 'Receipts',
  Cheque: 'Cheque',
  FundsTransfer: 'Fund transfer',
  ApprovedReference: 'Approved payment',
  DirectDebitFromRUVIVO: 'Direct debit',
};

/** How a payment of one type is recorded, and what follows it. */
export interface PaymentTypeRules {
  /** Set if the seller's bank records the payment, instead of the insurer. */
  isRecordedByBank?: true;
  /** Set if the customer accepts the declarations with the payment. With a signed form on file, that isn't needed. */
  needsDeclarations?: true;
  /** Set if the declarations are sent to the insurer with the payment, not by the thank-you page. */
  reportsDeclarations?: true;
  /** Set if the summary opens after the payment, instead of the thank-you page. */
  returnsToSummary?: true;
}

/** How an office takes premiums that aren't paid online. */
export interface OfflinePaymentRules extends OfflinePaymentOffice {
  /** The payment types that the sellers of this office can use. */
  rulesByType: Partial<Record<PaymentType, PaymentTypeRules>>;
  /** Set if customers can also pay this way when they buy without a seller. By default, they pay online. */
  allowsCustomers?: boolean;
}

/**
 * Returns the payment types that the seller can use. Payments through a bank are always allowed, receipts and cheques
 * only if `allowedModes` has them, in lower case.
 */
export function listAllowedPaymentTypes(
  { rulesByType }: OfflinePaymentRules,
  allowedModes: readonly string[],
): readonly PaymentType[] {
  return (Object.keys(rulesByType) as PaymentType[]).filter(
    (type) => isBankPaymentType(type) || allowedModes.includes(type.toLowerCase()),
  );
}

export function isBankPaymentType(type: PaymentType): boolean {
  return type !== 'Receipt' && type !== 'Cheque';
}

/** Rules for customers who accept the declarations at a bank, just before they pay there. */
export const DECLARE_WITH_PAYMENT_RULES: PaymentTypeRules = {
  needsDeclarations: true,
  reportsDeclarations: true,
};

/** Returns the rules for an agent's office, which takes receipts and cheques. */
export function createOfficePaymentRules(
  subline: string,
  typeRules: PaymentTypeRules = {},
): OfflinePaymentRules {
  return { subline, rulesByType: { Receipt: typeRules, Cheque: typeRules } };
}

/** Returns the rules for the bank Ruvivo, which records all payments itself. */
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
