import { UploadFileData } from '../common.model';
import { hasAgreed, SummaryRecord } from './summary.rules';

export const PROPOSAL_FORM = 'Proposal Form';
export const ADDRESS_PROOF = 'AddressProof';

export interface DocumentRow {
  /** As the back end knows it. */
  fileType: string;
  label: string;
  hint: string;
  /** It can only be looked at. */
  readOnly?: true;
}

/** Which documents a proposal can have, and which it must have. */
export interface DocumentRules<R> {
  /** Of the files that are taken, if not only pictures and PDF. */
  allowedExtensions?: readonly string[];
  /** The types of those that prove something of the buyer: they count for nobody else. */
  proposerDocumentTypes?: readonly string[];
  /** The back end is told that the customer agrees digitally, also once a signed form is on file. */
  reportsDigitalConsent?: true;
  /** What a signed form is sent with, where the back end wants to know that the customer agrees on paper. */
  signedFormFlags?(record: R): Pick<UploadFileData, 'hasUploadFile' | 'isDigitalUpload'>;
  /** Another file can follow each one: its next page, or the right scan. */
  allowsSeveralFiles?: true;
  /**
   * What the user waits for after each new document. Set if the last one sends the proposal to the insurer: whoever left the page
   * would cancel that.
   */
  waitingAfterUpload?: string;
  /** `typesOnFile`: the types that are there. */
  rows(record: R, typesOnFile: readonly string[]): readonly DocumentRow[];
  /**
   * In words, what has to be there before a proposal goes out or is paid offline. `expectsConsent`: the
   * customer has agreed to it, or is asked to next.
   */
  missingDocumentsMessage(
    record: R,
    typesOnFile: readonly string[],
    expectsConsent: boolean,
  ): string;
  /** The same, of what a seller's cheque or receipt waits for however the customer has agreed to it. */
  missingForOfflinePayment?(typesOnFile: readonly string[]): string;
  /** The document without which even a paid proposal becomes no policy: "address proof" */
  missingPolicyDocument?(record: R, typesOnFile: readonly string[]): string;
}

/** The hint of a signed form that doesn't count any more. */
export const OUTDATED_FORM_TEXT =
  'This form was signed before the proposal was changed. Add a new form';
/** The same of a document that was given for another buyer. */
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

/** What is on file is shown, also when nothing calls for it. */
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

/** On paper the customer can agree as long as there is no consent by code. */
function proposalFormRows(
  { otpVerified }: SummaryRecord,
  typesOnFile: readonly string[],
): DocumentRow[] {
  return !otpVerified || typesOnFile.includes(PROPOSAL_FORM) ? [PROPOSAL_FORM_ROW] : [];
}

export const PAPER_FORM_FLAGS = { hasUploadFile: true, isDigitalUpload: false } as const;

/** For products that need no document but the signed form, and that only from who signs on paper. */
export const FORM_ONLY_RULES: DocumentRules<SummaryRecord> = {
  rows: proposalFormRows,
  missingDocumentsMessage: () => '',
};

/**
 * For products whose back end sorts proposals by the state in which the customer lives, into "Zone 1",
 * "Zone 2" and others. `extraRows`: what is taken besides, once the address is proven.
 */
export function documentRulesByZone<R extends SummaryRecord>(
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
      // The form is taken only once the address is proven.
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

export const REFERRAL_ZONE_DOCUMENT_RULES = documentRulesByZone(
  ({ referalReason }: SummaryRecord & { referalReason: string }) => referalReason,
  [SECOND_PAGE_ROW],
);
