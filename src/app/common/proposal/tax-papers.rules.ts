import { YesNo } from '../common.model';

/** The fields for the PAN, or for the Form 60 that replaces it. */
export interface TaxPapers {
  panNumber?: string | null;
  /** Whether the proposer has given a valid PAN. */
  validatePan?: YesNo;
  /** Whether the Form 60 replaces the PAN. */
  form60?: YesNo;
  /** The signed Form 60 as Base64 text. */
  uploadForm?: string;
  fileName?: string;
}

export interface TaxEntries {
  paper: string;
  panNumber: string;
  fileName: string;
}

/**
 * Returns the form's entries. A PAN from the KYC register takes precedence over a Form 60. Some saved quotes omit the
 * file name of the Form 60.
 */
export function readTaxEntries(papers: TaxPapers): TaxEntries {
  const hasForm60 = papers.form60 === 'Yes';
  return {
    paper: hasForm60 && papers.validatePan !== 'Yes' ? 'Form 60' : 'PAN',
    panNumber: papers.panNumber ?? '',
    fileName: papers.fileName || (hasForm60 ? 'On record' : ''),
  };
}

/**
 * Writes the entries into the record. An uploaded Form 60 stays in the record, even if the proposer enters a PAN
 * instead.
 */
export function applyTax(papers: TaxPapers, { paper, panNumber, fileName }: TaxEntries): void {
  const pan = paper === 'PAN' ? panNumber.toUpperCase() : '';
  papers.panNumber = pan;
  papers.validatePan = pan ? 'Yes' : 'No';
  papers.form60 = paper === 'Form 60' && fileName ? 'Yes' : 'No';
}
