import { ProductService } from '../backend/product.service';
import { GProposal, YesNo } from '../common.model';
import { OfflinePaymentRules, PaymentType } from '../summary/offline-payment-rules';
import { SummarySection } from '../summary/summary-settings';
import { SummaryRecord } from '../summary/summary.rules';

export interface OfflinePaymentRecord extends SummaryRecord {
  /** Despite its name, the date on the receipt. It can't be in the future. */
  receiptExpiryDate?: string;
  /** Whether the receipt has a date. */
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
  /** The sections of the summary, to which the customer has agreed. */
  summarySections(record: R): readonly SummarySection[];
  /** Limits the search to the quotes of this campaign. */
  campaignCode?: string;
  /** The same rules as on the summary. Without them, the summary opens instead of this page. */
  offlinePaymentRules: OfflinePaymentRules | undefined;
  maxReceipts: 1 | 2;
  /** Set if the user is asked for the date on the receipt. */
  receiptDate?: 'required' | 'optional';

  /** When the policy starts, as dd/MM/yyyy. */
  startDate(record: R): string;
  /** How much less than the premium can be paid, in rupees. */
  allowedShortfall(record: R, type: PaymentType): number;
  /** Replaces the usual message for a receipt without a valid amount. */
  noAmountMessage?: string;
  /** Replaces the usual message for amounts that don't add up to the premium. */
  wrongAmountMessage?: string;
  /** Replaces the usual message for a cheque that is dated after the start of the policy. */
  lateChequeMessage?: string;
  /** Payment types whose date is sent without leading zeros: "1/3/2026" */
  typesWithShortDates?: readonly PaymentType[];

  /** Whether the proposal has to be sent again after the payment, marked as paid. */
  needsPaidProposal(type: PaymentType): boolean;
  paidProposalFields(record: R): Partial<GProposal>;
  /** Fields that the request for a payment link has in addition to the usual ones. */
  linkProposalFields?(record: R): Partial<GProposal>;
}
