/*
 * Checks how the paper is chosen from a record and how the form's entries are written back into
 * one.
 */
import { applyTaxEntries, readTaxEntries, TaxPapers } from './tax-papers.rules';

// `validatePan` outweighs `form60`, and PAN is the default.
it.each<[string, TaxPapers, string]>([
  ['nothing yet', { form60: 'No', validatePan: 'No' }, 'PAN'],
  ['a Form 60', { form60: 'Yes', validatePan: 'No' }, 'Form 60'],
  ['a Form 60, and then a PAN from the KYC register', { form60: 'Yes', validatePan: 'Yes' }, 'PAN'],
])('selects the right paper for a proposer with %s', (_, papers, paper) => {
  expect(readTaxEntries(papers).paper).toBe(paper);
});

// The entry for the paper that wasn't chosen is ignored, so "abcpm4321k" is cleared with "Form
// 60". The uploaded file stays in the record either way.
it.each([
  ['PAN', 'abcpm4321k', 'form.pdf', { panNumber: 'ABCPM4321K', validatePan: 'Yes', form60: 'No' }],
  ['PAN', '', 'form.pdf', { panNumber: '', validatePan: 'No', form60: 'No' }],
  ['Form 60', 'abcpm4321k', 'form.pdf', { panNumber: '', validatePan: 'No', form60: 'Yes' }],
  ['Form 60', '', '', { panNumber: '', validatePan: 'No', form60: 'No' }], // not uploaded yet
])('records a proposer with %s "%s" and the file "%s"', (paper, panNumber, fileName, sent) => {
  const papers: TaxPapers = { uploadForm: 'QQ==', fileName: 'form.pdf' };
  applyTaxEntries(papers, { paper, panNumber, fileName });
  expect(papers).toEqual({ uploadForm: 'QQ==', fileName: 'form.pdf', ...sent });
});
