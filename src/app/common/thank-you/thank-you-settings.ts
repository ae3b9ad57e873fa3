import { ProductService } from '../backend/product.service';
import { GProposal, UploadFileData } from '../common.model';
import { DocumentPolicy } from '../summary/documents.rules';

/** What an upload says besides that the declarations are accepted. */
export type DeclarationsUpload = Partial<UploadFileData>;

/** What the back end still waits for when the customer has just agreed to a proposal. */
export interface ConsentSettings<R> {
  /** The first line of the proposer's address: without it there is no proposal yet. */
  address(record: R): string | undefined;
  proposal(record: R): Partial<GProposal> & Pick<GProposal, 'referralStatus'>;
  /** Also when the signed proposal form was uploaded. */
  evenIfUploaded?: true;
  /** Uploaded once the proposal is accepted. */
  uploadAfterProposal?: DeclarationsUpload;
  /** Uploaded in place of the proposal after a consent to pay offline; null: nothing is sent. */
  afterotp?: DeclarationsUpload | null;
  /** Uploaded when an offline payment was made. */
  offlinepayment?: DeclarationsUpload;
}

export interface ThankYouSettings<R> {
  backEnd: Pick<
    ProductService<R, unknown, unknown, unknown>,
    'getDocumentDetails' | 'searchPendingQuotes' | 'saveGProposerDetails' | 'uploadDocument'
  >;
  /** Finds only the quotes of this campaign. */
  campaignCode?: string;
  /** Who or what the policy covers: "Arvind's family" */
  coveredInWords(record: R): string;
  /** The day when the cover begins. Unless policies are found in the app, it is told once the premium is paid. */
  startDate?(record: R): string;
  /** The customer's mobile number isn't shown, not even masked. */
  hidesMobile?: true;
  /** For products whose issued policies can't be found in the app. */
  policiesElsewhere?: true;
  /** For products whose policies wait for a document. */
  documents?: DocumentPolicy<R>;
  consent?: ConsentSettings<R>;
}
