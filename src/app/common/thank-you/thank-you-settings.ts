import { ProductService } from '../backend/product.service';
import { GProposal, UploadFileData } from '../common.model';
import { DocumentRules } from '../summary/documents.rules';

/** Fields to add to the request that uploads the declarations. */
export type DeclarationsUpload = Partial<UploadFileData>;

/** What the thank-you page sends to the back end after the customer has agreed to a proposal. */
export interface ConsentSettings<R> {
  /** Returns the first line of the proposer's address. Without it, the proposal isn't complete, and isn't sent. */
  getProposerAddress(record: R): string | undefined;
  getProposalFields(record: R): Partial<GProposal> & Pick<GProposal, 'referralStatus'>;
  /** By default, the proposal isn't sent if the signed form was uploaded. Set this to send it anyway. */
  sendsProposalDespiteSignedForm?: true;
  /** Set if the declarations are uploaded after the proposal. */
  declarationsUploadAfterProposal?: DeclarationsUpload;
  /**
   * Set if the declarations are uploaded instead of the proposal when the customer agrees to an offline payment. Use
   * null to send neither of them.
   */
  declarationsUploadAfterOfflineConsent?: DeclarationsUpload | null;
  /** Set if the declarations are uploaded after an offline payment. */
  declarationsUploadAfterOfflinePayment?: DeclarationsUpload;
}

export interface ThankYouSettings<R> {
  backEnd: Pick<
    ProductService<R, unknown, unknown, unknown>,
    'getDocumentDetails' | 'searchPendingQuotes' | 'saveGProposerDetails' | 'uploadDocument'
  >;
  /** Limits the search for the quote to this campaign. */
  campaignCode?: string;
  /** Returns who or what the policy covers: "Arvind's family" */
  getCoveredText(record: R): string;
  getStartDate?(record: R): string;
  /** Set if the customer's mobile number isn't shown, not even masked. */
  hidesMobileNumber?: true;
  /** Set if the policies are issued in another system, so that users can't find them in this app. */
  arePoliciesIssuedElsewhere?: true;
  /** Set if a paid proposal may still need a document before the policy is issued. */
  documentRules?: DocumentRules<R>;
  consent?: ConsentSettings<R>;
}
