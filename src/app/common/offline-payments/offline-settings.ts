import { ProductService } from '../backend/product.service';
import { GProposal, YesNo } from '../common.model';
import { OfflinePaymentRules, PaymentType } from '../summary/offline-payment-rules';
import { SummarySection } from '../summary/summary-settings';
import { SummaryRecord } from '../summary/summary.rules';

export interface OfflinePaymentRecord extends SummaryRecord {
  /** The date on the receipt, whatever its name says: none after today is taken. */
  receiptExpiryDate?: string;
  /** There is such a date. */
  receiptCheck?: YesNo;
}

export interface OfflinePaymentSettings<R> {
  backEnd: Pick<
    ProductService<R, unknown, unknown, unknown>,
    | 'offlinePayments'
    | 'ruvivoOfflinePayments'
    | 'saveGProposerDetails'
    | 'searchPendingQuotes'
    | 'uploadDocument'
  >;
  /** What the summary shows, to which the customer has agreed. */
  summarySections(record: R): readonly SummarySection[];
  /** Finds only the quotes of this campaign. */
  campaignCode?: string;
  /** The same as on the summary, to which sellers without any are led back. */
  offlinePaymentRules: OfflinePaymentRules | undefined;
  maxReceipts: 1 | 2;
  /** Asks for the date on the receipt. */
  receiptDate?: 'required' | 'optional';

  /** When the policy starts, as dd/MM/yyyy. */
  startDate(record: R): string;
  /** How many rupees may be missing to the premium. */
  allowedShortfall(record: R, type: PaymentType): number;
  /** What a receipt is told of which no amount is taken, where the usual words don't fit. */
  noAmountMessage?: string;
  /** What amounts are told that don't make up the premium, where the usual words don't fit. */
  wrongAmountMessage?: string;
  /** What a cheque is told that is dated after the start, where the usual words don't fit. */
  lateChequeMessage?: string;
  /** Payments that a bank wants dated without leading zeros. */
  typesWithShortDates?: readonly PaymentType[];

  /** Whether the proposal has to be marked as paid besides. */
  needsPaidProposal(type: PaymentType): boolean;
  paidProposalFields(record: R): Partial<GProposal>;
  /** What the request for a link to the customer says beside the usual. */
  linkProposalFields?(record: R): Partial<GProposal>;
}
