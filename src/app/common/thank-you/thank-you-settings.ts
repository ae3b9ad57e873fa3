import { ProductService } from '../backend/product.service';
import { GProposal, UploadFileData } from '../common.model';
import { DocumentRules } from '../summary/documents.rules';

/** Fields that an upload of the declarations has in addition to the usual ones. */
export type DeclarationsUpload = Partial<UploadFileData>;

/** What has to be sent after the customer has agreed to a proposal. */
export interface ConsentSettings<R> {
  /** The first line of the proposer's address. Without it, there is no proposal to send yet. */
  proposerAddress(record: R): string | undefined;
  proposalFields(record: R): Partial<GProposal> & Pick<GProposal, 'referralStatus'>;
  /** Set if the proposal is sent even after an upload of the signed form. */
  sendsEvenIfUploaded?: true;
  /** The declarations that are uploaded once the proposal is accepted. */
  uploadAfterProposal?: DeclarationsUpload;
  /** Uploaded instead of the proposal if the customer agrees to an offline payment. With null, nothing is sent. */
  uploadAfterOfflineConsent?: DeclarationsUpload | null;
  /** The declarations that are uploaded after an offline payment. */
  uploadAfterOfflinePayment?: DeclarationsUpload;
}

export interface ThankYouSettings<R> {
  backEnd: Pick<
    ProductService<R, unknown, unknown, unknown>,
    'getDocumentDetails' | 'searchPendingQuotes' | 'saveGProposerDetails' | 'uploadDocument'
  >;
  /** Limits the search to the quotes of this campaign. */
  campaignCode?: string;
  /** Who or what the policy covers: "Arvind's family" */
  coveredText(record: R): string;
  /** The day when the cover begins. */
  startDate?(record: R): string;
  /** Set if the customer's mobile number isn't shown, not even masked. */
  hidesMobile?: true;
  /** Set if issued policies can't be found in this app. */
  hasExternalPolicies?: true;
  /** Set if a paid proposal may still need a document before the policy is issued. */
  documentRules?: DocumentRules<R>;
  consent?: ConsentSettings<R>;
}
