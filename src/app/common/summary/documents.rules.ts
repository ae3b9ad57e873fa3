import { UploadFileData } from '../common.model';
import { hasAgreed, SummaryRecord } from './summary.rules';

export const PROPOSAL_FORM = 'Proposal Form';
export const ADDRESS_PROOF = 'AddressProof';

export interface DocumentRow {
  /** The name of the document type at the back end. */
  fileType: string;
  label: string;
  hint: string;
  readOnly?: true;
}

/** Which documents a proposal can have, and which are required. */
export interface DocumentRules<R> {
  /** By default, pictures and PDF. */
  allowedExtensions?: readonly string[];
  /** Types of documents that are only valid for the current proposer, such as the address proof. */
  proposerDocumentTypes?: readonly string[];
  /** Set if the back end is always told that the customer agrees digitally, even with a signed form on file. */
  reportsDigitalConsent?: true;
  /** Extra fields for the upload of a signed form, if the back end has to know that the customer agrees on paper. */
  signedFormFlags?(record: R): Pick<UploadFileData, 'hasUploadFile' | 'isDigitalUpload'>;
  /** Set if more files can follow for the same document, such as its next page or a better scan. */
  allowsSeveralFiles?: true;
  /**
   * The busy text after each upload. Set if the last document sends the proposal to the insurer, because leaving the
   * page would cancel that.
   */
  waitingAfterUpload?: string;
  /**
   * Returns the documents that the summary asks for. `typesOnFile`: the types of the documents that the back end has.
   */
  rows(record: R, typesOnFile: readonly string[]): readonly DocumentRow[];
  /**
   * Names what is required before the proposal is sent or paid offline; '' if nothing is missing. `expectsConsent`: the
   * customer has agreed, or is asked to next.
   */
  missingDocumentsMessage(
    record: R,
    typesOnFile: readonly string[],
    expectsConsent: boolean,
  ): string;
  /** Names a document that every offline payment by a seller needs, with or without a consent; '' if it is on file. */
  missingForOfflinePayment?(typesOnFile: readonly string[]): string;
  /** Names the missing document without which no policy is issued: "address proof"; '' if none is missing. */
  missingPolicyDocument?(record: R, typesOnFile: readonly string[]): string;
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

/** Adds read-only rows for documents on file that the product doesn't ask for. */
export function withReadOnlyRows(
  rows: readonly DocumentRow[],
  typesOnFile: readonly string[],
): readonly DocumentRow[] {
  const otherTypes = [...new Set(typesOnFile)].filter(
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

/** Returns the row for the signed proposal form, unless the customer has agreed by code and no form is on file. */
function proposalFormRows(
  { otpVerified }: SummaryRecord,
  typesOnFile: readonly string[],
): DocumentRow[] {
  return !otpVerified || typesOnFile.includes(PROPOSAL_FORM) ? [PROPOSAL_FORM_ROW] : [];
}

export const PAPER_FORM_FLAGS = { hasUploadFile: true, isDigitalUpload: false } as const;

/** For products that take only the signed proposal form, and don't require it. */
export const FORM_ONLY_RULES: DocumentRules<SummaryRecord> = {
  rows: proposalFormRows,
  missingDocumentsMessage: () => '',
};

/**
 * Returns the rules for back ends that sort proposals into "Zone 1", "Zone 2" and others, by the state where the
 * customer lives. Only "Zone 2" needs an address proof. `extraRows`: documents that can be added once the address proof
 * is on file.
 */
export function createZoneDocumentRules<R extends SummaryRecord>(
  zoneOf: (record: R) => string,
  extraRows: readonly DocumentRow[] = [],
): DocumentRules<R> {
  const lacksAddressProof = (record: R, typesOnFile: readonly string[]) =>
    zoneOf(record) === 'Zone 2' && !typesOnFile.includes(ADDRESS_PROOF);
  return {
    proposerDocumentTypes: [ADDRESS_PROOF_ROW, ...extraRows].map(({ fileType }) => fileType),
    rows: (record, typesOnFile) => {
      const isAddressProven = typesOnFile.includes(ADDRESS_PROOF);
      const formRows = proposalFormRows(record, typesOnFile);
      if (zoneOf(record) === 'Zone 1') return formRows;
      if (zoneOf(record) !== 'Zone 2') return [];
      // The form can be added once the address proof is on file.
      return isAddressProven ? [ADDRESS_PROOF_ROW, ...extraRows, ...formRows] : [ADDRESS_PROOF_ROW];
    },
    missingDocumentsMessage: (record, typesOnFile, expectsConsent) => {
      if (lacksAddressProof(record, typesOnFile)) return 'Please upload the Address Proof ';
      const needsNoForm =
        expectsConsent || hasAgreed(record) || record.sendLinkToCustomer === 'Yes';
      return zoneOf(record) === 'Zone 1' && !needsNoForm ? 'Please upload the Proposal Form' : '';
    },
    missingPolicyDocument: (record, typesOnFile) =>
      lacksAddressProof(record, typesOnFile) ? 'address proof' : '',
  };
}

export const REFERRAL_ZONE_DOCUMENT_RULES = createZoneDocumentRules(
  ({ referalReason }: SummaryRecord & { referalReason: string }) => referalReason,
  [SECOND_PAGE_ROW],
);
