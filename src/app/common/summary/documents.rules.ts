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
export interface DocumentPolicy<R> {
  /** Of the files that are taken, if not only pictures and PDF. */
  extensions?: readonly string[];
  /** The types of those that prove something of the buyer: they count for nobody else. */
  proposerDocuments?: readonly string[];
  /** The back end is told that the customer agrees digitally, also once a signed form is on file. */
  isAlwaysDigital?: true;
  /** What a signed form is sent with, where the back end wants to know that the customer agrees on paper. */
  signedFormFlags?(record: R): Pick<UploadFileData, 'hasUploadFile' | 'isDigitalUpload'>;
  /** Another file can follow each one: its next page, or the right scan. */
  allowsSeveral?: true;
  /**
   * What the user waits for after each new document. Set if the last one sends the proposal to the insurer: whoever left the page
   * would cancel that.
   */
  waitingAfterUpload?: string;
  /** `onFile`: the types that are there. */
  rows(record: R, onFile: readonly string[]): readonly DocumentRow[];
  /**
   * In words, what has to be there before a proposal goes out or is paid offline. `agrees`: the
   * customer has agreed to it, or is asked to next.
   */
  missingMessage(record: R, onFile: readonly string[], agrees: boolean): string;
  /** The same, of what a seller's cheque or receipt waits for however the customer has agreed to it. */
  missingOfflineMessage?(onFile: readonly string[]): string;
  /** The document without which even a paid proposal becomes no policy: "address proof" */
  missingForPolicy?(record: R, onFile: readonly string[]): string;
}

/** The hint of a signed form that doesn't count any more. */
export const OUTDATED_FORM = 'This form was signed before the proposal was changed. Add a new form';
/** The same of a document that was given for another buyer. */
export const OUTDATED_PROOF =
  'This document was added before the proposer was changed. Add a new one';

const FORM_ROW: DocumentRow = {
  fileType: PROPOSAL_FORM,
  label: 'Signed proposal form',
  hint: 'Needed only if the customer cannot agree by code',
};
const PROOF_ROW: DocumentRow = {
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
export function allRows(
  rows: readonly DocumentRow[],
  onFile: readonly string[],
): readonly DocumentRow[] {
  const others = [...new Set(onFile)].filter((type) => !rows.some((row) => row.fileType === type));
  return [
    ...rows,
    ...others.map((fileType): DocumentRow => {
      const known = [FORM_ROW, PROOF_ROW, SECOND_PAGE_ROW].find((row) => row.fileType === fileType);
      return { label: fileType, hint: '', ...known, fileType, readOnly: true };
    }),
  ];
}

/** On paper the customer can agree as long as there is no consent by code. */
function formRows({ otpVerified }: SummaryRecord, onFile: readonly string[]): DocumentRow[] {
  return !otpVerified || onFile.includes(PROPOSAL_FORM) ? [FORM_ROW] : [];
}

export const PAPER_FORM_FLAGS = { hasUploadFile: true, isDigitalUpload: false } as const;

/** For products that need no document but the signed form, and that only from who signs on paper. */
export const FORM_ONLY: DocumentPolicy<SummaryRecord> = {
  rows: formRows,
  missingMessage: () => '',
};

/**
 * For products whose back end sorts proposals by the state in which the customer lives, into "Zone 1",
 * "Zone 2" and others. `more`: what is taken besides, once the address is proven.
 */
export function documentsByZone<R extends SummaryRecord>(
  zoneOf: (record: R) => string,
  more: readonly DocumentRow[] = [],
): DocumentPolicy<R> {
  const lacksProof = (record: R, onFile: readonly string[]) =>
    zoneOf(record) === 'Zone 2' && !onFile.includes(ADDRESS_PROOF);
  return {
    proposerDocuments: [PROOF_ROW, ...more].map(({ fileType }) => fileType),
    rows: (record, onFile) => {
      const isProven = onFile.includes(ADDRESS_PROOF);
      const form = formRows(record, onFile);
      if (zoneOf(record) === 'Zone 1') return form;
      if (zoneOf(record) !== 'Zone 2') return [];
      // The form is taken only once the address is proven.
      return isProven ? [PROOF_ROW, ...more, ...form] : [PROOF_ROW];
    },
    missingMessage: (record, onFile, agrees) => {
      if (lacksProof(record, onFile)) return 'Please upload the Address Proof ';
      const needsNoForm = agrees || hasAgreed(record) || record.sendLinkToCustomer === 'Yes';
      return zoneOf(record) === 'Zone 1' && !needsNoForm ? 'Please upload the Proposal Form' : '';
    },
    missingForPolicy: (record, onFile) => (lacksProof(record, onFile) ? 'address proof' : ''),
  };
}

export const DOCUMENTS_BY_ZONE = documentsByZone(
  ({ referalReason }: SummaryRecord & { referalReason: string }) => referalReason,
  [SECOND_PAGE_ROW],
);
