import { YesNo } from '../common.model';

/** Where a proposer keeps the PAN, or the Form 60 in its place. */
export interface TaxPapers {
  panNumber?: string | null;
  /** The PAN counts. */
  validatePan?: YesNo;
  /** The Form 60 counts. */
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
 * A PAN that the KYC register has confirmed counts more than a Form 60. That counts once it is on record, also where a
 * saved quote leaves out its name.
 */
export function taxEntries(papers: TaxPapers): TaxEntries {
  const hasForm60 = papers.form60 === 'Yes';
  return {
    paper: hasForm60 && papers.validatePan !== 'Yes' ? 'Form 60' : 'PAN',
    panNumber: papers.panNumber ?? '',
    fileName: papers.fileName || (hasForm60 ? 'On record' : ''),
  };
}

/** A file that was added stays with the proposer, also when the PAN is given after all. */
export function applyTax(papers: TaxPapers, { paper, panNumber, fileName }: TaxEntries): void {
  const pan = paper === 'PAN' ? panNumber.toUpperCase() : '';
  papers.panNumber = pan;
  papers.validatePan = pan ? 'Yes' : 'No';
  papers.form60 = paper === 'Form 60' && fileName ? 'Yes' : 'No';
}
