import { ProductService } from '../backend/product.service';
import { GProposal, UploadFileData } from '../common.model';
import { DocumentRules } from '../summary/documents.rules';

/** What an upload says besides that the declarations are accepted. */
export type DeclarationsUpload = Partial<UploadFileData>;

/** What the back end still waits for when the customer has just agreed to a proposal. */
export interface ConsentSettings<R> {
  /** The first line of the proposer's address: without it there is no proposal yet. */
  proposerAddress(record: R): string | undefined;
  proposalFields(record: R): Partial<GProposal> & Pick<GProposal, 'referralStatus'>;
  /** Also when the signed proposal form was uploaded. */
  sendsEvenIfUploaded?: true;
  /** Uploaded once the proposal is accepted. */
  uploadAfterProposal?: DeclarationsUpload;
  /** Uploaded in place of the proposal after a consent to pay offline; null: nothing is sent. */
  uploadAfterOfflineConsent?: DeclarationsUpload | null;
  /** Uploaded when an offline payment was made. */
  uploadAfterOfflinePayment?: DeclarationsUpload;
}

export interface ThankYouSettings<R> {
  backEnd: Pick<
    ProductService<R, unknown, unknown, unknown>,
    'getDocumentDetails' | 'searchPendingQuotes' | 'saveGProposerDetails' | 'uploadDocument'
  >;
  /** Finds only the quotes of this campaign. */
  campaignCode?: string;
  /** Who or what the policy covers: "Arvind's family" */
  coveredText(record: R): string;
  /** The day when the cover begins. Unless policies are found in the app, it is told once the premium is paid. */
  startDate?(record: R): string;
  /** The customer's mobile number isn't shown, not even masked. */
  hidesMobile?: true;
  /** For products whose issued policies can't be found in the app. */
  hasExternalPolicies?: true;
  /** For products whose policies wait for a document. */
  documentRules?: DocumentRules<R>;
  consent?: ConsentSettings<R>;
}
