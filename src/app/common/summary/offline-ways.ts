import { environment } from '../../../environments/environment';
import { Office } from '../backend/policy-services-client';

/** As the back ends know the ways to pay. The last three go through a partner bank. */
export type PaymentType =
  'Receipt' | 'Cheque' | 'FundsTransfer' | 'ApprovedReference' | 'DirectDebitFromRUVIVO';

export const WAY_NAMES: Readonly<Record<PaymentType, string>> = {
  Receipt: 'Receipts',
  Cheque: 'Cheque',
  FundsTransfer: 'Fund transfer',
  ApprovedReference: 'Approved payment',
  DirectDebitFromRUVIVO: 'Direct debit',
};

/** What follows when a premium is paid in one of these ways. */
export interface WayRules {
  /** The seller's bank records the payment. Else the insurer does. */
  byBank?: true;
  /** The customer accepts the declarations along with it, unless the signed form is on file. */
  asksDeclarations?: true;
  /** The insurer is told of them along with the payment, and not by the thank-you screen. */
  reportsDeclarations?: true;
  /** The sale goes on at the summary. Else it ends there. */
  goesOn?: true;
}

/** How an office takes premiums that aren't paid online. */
export interface OfflineWays extends Office {
  /** The ways that its sellers may use. */
  rules: Partial<Record<PaymentType, WayRules>>;
  /** Also for whoever buys for themselves. Other customers pay online. */
  forCustomers?: boolean;
}

/** `modes`: what the policy services allow the seller, in small letters. A bank's own ways need no leave. */
export function openWays({ rules }: OfflineWays, modes: readonly string[]): readonly PaymentType[] {
  return (Object.keys(rules) as PaymentType[]).filter(
    (type) => isAtBank(type) || modes.includes(type.toLowerCase()),
  );
}

export function isAtBank(type: PaymentType): boolean {
  return type !== 'Receipt' && type !== 'Cheque';
}

/** For customers who agree to a proposal at a bank, on the way to the payment there. */
export const DECLARED_HERE: WayRules = { asksDeclarations: true, reportsDeclarations: true };

/** An agent's office takes receipts and cheques. */
export function atOffice(subline: string, way: WayRules = {}): OfflineWays {
  return { subline, rules: { Receipt: way, Cheque: way } };
}

/** The bank records all payments itself. */
export function atRuvivo(subline: string, way: WayRules = {}): OfflineWays {
  const byBank: WayRules = { ...way, byBank: true };
  return {
    partyCode: environment.RUVIVO_PARTY_CODE,
    subline,
    rules: {
      Receipt: byBank,
      Cheque: byBank,
      FundsTransfer: byBank,
      ApprovedReference: byBank,
      DirectDebitFromRUVIVO: { byBank: true },
    },
  };
}
