import { environment } from '../../../environments/environment';
import { OfflinePaymentOffice } from '../backend/policy-services-client';

/** As the back ends know the ways to pay. The last three go through a partner bank. */
export type PaymentType =
  'Receipt' | 'Cheque' | 'FundsTransfer' | 'ApprovedReference' | 'DirectDebitFromRUVIVO';

export const PAYMENT_TYPE_NAMES: Readonly<Record<PaymentType, string>> = {
  Receipt: 'Receipts',
  Cheque: 'Cheque',
  FundsTransfer: 'Fund transfer',
  ApprovedReference: 'Approved payment',
  DirectDebitFromRUVIVO: 'Direct debit',
};

/** What follows when a premium is paid in one of these ways. */
export interface PaymentTypeRules {
  /** The seller's bank records the payment. Else the insurer does. */
  isRecordedByBank?: true;
  /** The customer accepts the declarations along with it, unless the signed form is on file. */
  needsDeclarations?: true;
  /** The insurer is told of them along with the payment, and not by the thank-you screen. */
  reportsDeclarations?: true;
  /** The sale goes on at the summary. Else it ends there. */
  returnsToSummary?: true;
}

/** How an office takes premiums that aren't paid online. */
export interface OfflinePaymentRules extends OfflinePaymentOffice {
  /** The ways that its sellers may use. */
  rulesByType: Partial<Record<PaymentType, PaymentTypeRules>>;
  /** Also for whoever buys for themselves. Other customers pay online. */
  allowsCustomers?: boolean;
}

/** `allowedModes`: what the policy services allow the seller, in small letters. A bank's own ways need no leave. */
export function allowedPaymentTypes(
  { rulesByType }: OfflinePaymentRules,
  allowedModes: readonly string[],
): readonly PaymentType[] {
  return (Object.keys(rulesByType) as PaymentType[]).filter(
    (type) => isBankPayment(type) || allowedModes.includes(type.toLowerCase()),
  );
}

export function isBankPayment(type: PaymentType): boolean {
  return type !== 'Receipt' && type !== 'Cheque';
}

/** For customers who agree to a proposal at a bank, on the way to the payment there. */
export const DECLARE_WITH_PAYMENT_RULES: PaymentTypeRules = {
  needsDeclarations: true,
  reportsDeclarations: true,
};

/** An agent's office takes receipts and cheques. */
export function officePaymentRules(
  subline: string,
  typeRules: PaymentTypeRules = {},
): OfflinePaymentRules {
  return { subline, rulesByType: { Receipt: typeRules, Cheque: typeRules } };
}

/** The bank records all payments itself. */
export function ruvivoPaymentRules(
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
