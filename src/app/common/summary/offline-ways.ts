import { Registry } from '../backend/policy-services-client';

/** As the back ends know the ways to pay. The last three go through a partner bank. */
export type PaymentType =
  'Receipt' | 'Cheque' | 'FundsTransfer' | 'ApprovedReference' | 'DirectDebitFromRUVIVO';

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

/** How a seller takes premiums that aren't paid online. */
export interface OfflineWays {
  /** In whose name receipts and ways to pay are looked up, and for which kind of insurance. */
  partyCode: string;
  subline: string;
  /** Who tells of banks and receipts, if not the agent portal. */
  registry?: Registry;
  /** The ways that this seller may use. */
  rules: Partial<Record<PaymentType, WayRules>>;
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

/** For sellers of a partner bank, which records all their payments. `rules` don't hold for a direct debit. */
export function rulesAtBank(rules: WayRules): OfflineWays['rules'] {
  const way: WayRules = { ...rules, byBank: true };
  return {
    Receipt: way,
    Cheque: way,
    FundsTransfer: way,
    ApprovedReference: way,
    DirectDebitFromRUVIVO: { byBank: true },
  };
}
