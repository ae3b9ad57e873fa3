import { UploadFileData } from '../common.model';
import { hasCustomerAgreed, SummaryRecord } from './summary.rules';

export const PROPOSAL_FORM = 'Proposal Form';
export const ADDRESS_PROOF = 'AddressProof';

export interface DocumentRow {
  /** The back end's name for this type of document, for example "AddressProof". */
  fileType: string;
  label: string;
  hint: string;
  readOnly?: true;
}

export interface DocumentRules<R> {
  /** The file types that can be uploaded. By default, pictures and PDF files. */
  allowedExtensions?: readonly string[];
  /** Types of documents about the proposer, such as the address proof. They are invalid once the proposer changes. */
  proposerDocumentTypes?: readonly string[];
  /** Set if uploads have `isDigitalUpload: true` even after the customer has signed a form on paper. */
  reportsDigitalConsent?: true;
  /** Returns fields to add to the upload of a signed form. They tell the back end that the customer agrees on paper. */
  getSignedFormFlags?(record: R): Pick<UploadFileData, 'hasUploadFile' | 'isDigitalUpload'>;
  /** Set if a document can have several files, for example one for each page. */
  allowsSeveralFiles?: true;
  /**
   * Blocks the page and shows this text while the summary refreshes after an upload. Set if the refresh also sends the
   * proposal to the insurer, because leaving the page would cancel that request.
   */
  busyTextAfterUpload?: string;
  /** Returns the documents that the summary asks for. Some are asked for only when another document is on file. */
  listDocumentRows(record: R, documentTypesOnFile: readonly string[]): readonly DocumentRow[];
  /**
   * Returns an error if a document has to be added before the proposal can be sent or paid offline; otherwise ''. Set
   * `expectsConsent` if no signed form is needed, because the customer has agreed or will be asked to.
   */
  getMissingDocumentsMessage(
    record: R,
    documentTypesOnFile: readonly string[],
    expectsConsent: boolean,
  ): string;
  /** Returns an error if a document has to be added before sellers can enter an offline payment; otherwise ''. */
  getMissingPaymentDocumentMessage?(documentTypesOnFile: readonly string[]): string;
  /** Returns the document that is still needed to issue the policy, for example "address proof", or '' if none is. */
  getMissingPolicyDocument?(record: R, documentTypesOnFile: readonly string[]): string;
}

export const OUTDATED_FORM_TEXT =
  'This form was signed before the proposal was changed. Add a new form';
export const OUTDATED_PROOF_TEXT =
  'This document was added before the proposer was changed. Add a new one';

const PROPOSAL_FORM_ROW: DocumentRow = {
  fileType: PROPOSAL_FORM,
  label: 'Signed proposal form',
  hint: 'Needed only if the customer cannot agree by code',
};
const ADDRESS_PROOF_ROW: DocumentRow = {
  fileType: ADDRESS_PROOF,
  label: 'Address proof',
  hint: 'For example, an electricity bill. It is needed to issue the policy',
};
const SECOND_PAGE_ROW: DocumentRow = {
  fileType: 'AddressProof1',
  label: 'Second page of the address proof (optional)',
  hint: '',
};

/** Adds read-only rows for documents that the back end has, but that the product doesn't ask for. */
export function addReadOnlyDocumentRows(
  rows: readonly DocumentRow[],
  documentTypesOnFile: readonly string[],
): readonly DocumentRow[] {
  const otherTypes = [...new Set(documentTypesOnFile)].filter(
    (type) => !rows.some((row) => row.fileType === type),
  );
  return [
    ...rows,
    ...otherTypes.map((fileType): DocumentRow => {
      const knownRow = [PROPOSAL_FORM_ROW, ADDRESS_PROOF_ROW, SECOND_PAGE_ROW].find(
        (row) => row.fileType === fileType,
      );
      return { label: fileType, hint: '', ...knownRow, fileType, readOnly: true };
    }),
  ];
}

/** Returns the row for the signed proposal form, or none if the customer has agreed with a one-time code instead. */
function listProposalFormRows(
  { otpVerified }: SummaryRecord,
  documentTypesOnFile: readonly string[],
): DocumentRow[] {
  return !otpVerified || documentTypesOnFile.includes(PROPOSAL_FORM) ? [PROPOSAL_FORM_ROW] : [];
}

export const PAPER_FORM_FLAGS = { hasUploadFile: true, isDigitalUpload: false } as const;

/** Rules for products with only one document, the signed proposal form, which is optional. */
export const FORM_ONLY_RULES: DocumentRules<SummaryRecord> = {
  listDocumentRows: listProposalFormRows,
  getMissingDocumentsMessage: () => '',
};

/**
 * Returns document rules for products whose price zone depends on the customer's state. Only proposals in "Zone 2" need
 * an address proof. The summary shows `extraRows` once the back end has that proof.
 */
export function createZoneDocumentRules<R extends SummaryRecord>(
  getZone: (record: R) => string,
  extraRows: readonly DocumentRow[] = [],
): DocumentRules<R> {
  const lacksAddressProof = (record: R, documentTypesOnFile: readonly string[]) =>
    getZone(record) === 'Zone 2' && !documentTypesOnFile.includes(ADDRESS_PROOF);
  return {
    proposerDocumentTypes: [ADDRESS_PROOF_ROW, ...extraRows].map(({ fileType }) => fileType),
    listDocumentRows: (record, documentTypesOnFile) => {
      const hasAddressProof = documentTypesOnFile.includes(ADDRESS_PROOF);
      const formRows = listProposalFormRows(record, documentTypesOnFile);
      if (getZone(record) === 'Zone 1') return formRows;
      if (getZone(record) !== 'Zone 2') return [];
      return hasAddressProof ? [ADDRESS_PROOF_ROW, ...extraRows, ...formRows] : [ADDRESS_PROOF_ROW];
    },
    getMissingDocumentsMessage: (record, documentTypesOnFile, expectsConsent) => {
      if (lacksAddressProof(record, documentTypesOnFile)) return 'Please upload the Address Proof ';
      const needsNoForm =
        expectsConsent || hasCustomerAgreed(record) || record.sendLinkToCustomer === 'Yes';
      return getZone(record) === 'Zone 1' && !needsNoForm ? 'Please upload the Proposal Form' : '';
    },
    getMissingPolicyDocument: (record, documentTypesOnFile) =>
      lacksAddressProof(record, documentTypesOnFile) ? 'address proof' : '',
  };
}

export const REFERRAL_ZONE_DOCUMENT_RULES = createZoneDocumentRules(
  ({ referalReason }: SummaryRecord & { referalReason: string }) => referalReason,
  [SECOND_PAGE_ROW],
);
