import { YesNo } from '../common.model';

/** The record's fields for the PAN and the Form 60, which proposers without a PAN sign instead. */
export interface TaxPapers {
  panNumber?: string | null;
  /** Whether the proposer has given a valid PAN. */
  validatePan?: YesNo;
  /** Whether the proposer has provided a Form 60 instead of a PAN. */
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

/** If the record has both a PAN and a Form 60, the PAN comes from the KYC register. `paper` is then "PAN". */
export function readTaxEntries(papers: TaxPapers): TaxEntries {
  const hasForm60 = papers.form60 === 'Yes';
  return {
    paper: hasForm60 && papers.validatePan !== 'Yes' ? 'Form 60' : 'PAN',
    panNumber: papers.panNumber ?? '',
    fileName: papers.fileName || (hasForm60 ? 'On record' : ''),
  };
}

/** An uploaded Form 60 stays in the record, even if the proposer enters a PAN instead. */
export function applyTaxEntries(
  papers: TaxPapers,
  { paper, panNumber, fileName }: TaxEntries,
): void {
  const pan = paper === 'PAN' ? panNumber.toUpperCase() : '';
  papers.panNumber = pan;
  papers.validatePan = pan ? 'Yes' : 'No';
  papers.form60 = paper === 'Form 60' && fileName ? 'Yes' : 'No';
}
