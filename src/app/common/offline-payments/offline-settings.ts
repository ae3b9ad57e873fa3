import { ProductService } from '../backend/product.service';
import { GProposal } from '../common.model';
import { PaymentType } from './offline.rules';

type Proposal = Partial<GProposal> & Pick<GProposal, 'referralStatus'>;

export interface OfflineSettings<R> {
  backEnd: Pick<
    ProductService<R, unknown, unknown, unknown>,
    'offlinePayments' | 'ruvivoOfflinePayments' | 'saveGProposerDetails' | 'uploadDocument'
  >;
  /** In whose name the receipts and ways to pay are looked up, and for which kind of insurance. */
  partyCode: string;
  subline: string;
  /** Sellers of a partner bank have more ways to pay, and the bank records all their payments. */
  isBankSeller: boolean;
  mostReceipts: 1 | 2;

  /** When the policy starts, as dd/MM/yyyy. */
  startDate(record: R): string;
  /** How many rupees may be missing to the premium. */
  shortfall(record: R, type: PaymentType): number;
  /** A bank's customer, who accepts the declarations here. */
  isBankUser(record: R): boolean;
  /** The PDF with the policy terms, among the app's own documents. */
  terms: string;
  /** Where the sale goes on after a payment that the insurer has recorded, not a bank. */
  next(record: R): string;

  /** Reports a payment at the bank. */
  paidProposal(record: R): Proposal;
  /** Asks for a link to the customer. */
  linkProposal(record: R): Proposal;
}
