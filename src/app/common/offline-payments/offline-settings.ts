import { ProductService } from '../backend/product.service';
import { GProposal, YesNo } from '../common.model';
import { OfflinePaymentRules, PaymentType } from '../summary/offline-payment-rules';
import { SummarySection } from '../summary/summary-settings';
import { SummaryRecord } from '../summary/summary.rules';

export interface OfflinePaymentRecord extends SummaryRecord {
  /** The date on the receipt, despite the name of the field. It can't be in the future. */
  receiptExpiryDate?: string;
  /** Whether the user has entered the date on the receipt. */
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
  /** Returns the summary's sections. The page compares them before a payment to detect another user's changes. */
  summarySections(record: R): readonly SummarySection[];
  /** Limits the search for the saved quote to this campaign. */
  campaignCode?: string;
  /** If undefined, the payment page redirects to the summary page. */
  offlinePaymentRules: OfflinePaymentRules | undefined;
  maxReceipts: 1 | 2;
  receiptDateRequirement?: 'required' | 'optional';

  /** Returns a date such as "31/01/2026". */
  policyStartDate(record: R): string;
  /** Returns how many rupees the payment may fall short of the premium. */
  allowedShortfall(record: R, type: PaymentType): number;
  invalidAmountMessage?: string;
  /** Replaces the usual message for amounts that don't add up to the premium. */
  wrongAmountMessage?: string;
  lateChequeMessage?: string;
  /** Payment types whose date is sent to the back end without leading zeros: "1/3/2026". */
  paymentTypesWithUnpaddedDates?: readonly PaymentType[];

  /** Whether the proposal has to be sent again after the payment, so that the back end marks it as paid. */
  needsProposalAfterPayment(type: PaymentType): boolean;
  paidProposalFields(record: R): Partial<GProposal>;
  /** Returns fields to add to the request that sends the customer a payment link. */
  linkProposalFields?(record: R): Partial<GProposal>;
}
