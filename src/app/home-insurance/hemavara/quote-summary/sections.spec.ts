/*
 * Checks that a consent without a loan survives when the empty loan answer becomes "No", but not
 * when it becomes "Yes", by comparing hashes of the facts shown.
 */
import { hashShownProposal } from '../../../common/summary/shown-proposal';
import { newHemavaraRecord } from '../hemavara.model';
import { HEMAVARA } from '../hemavara.product';
import { createHomeSummarySections } from '../../shared/summary-sections';

it.each([
  ['', true],
  ['Yes', false],
])('a consent without a loan stays valid with the answer "%s": %s', (told, goesOn) => {
  const record = newHemavaraRecord();
  const shownWith = (hasLoan: string) => {
    // The loan detail stays empty each time, so only the answer itself can change the hash.
    const insured = {
      contentsCovers: [],
      hasLoan,
      loanDetailFact: ['Lender', ''] as [string, string],
    };
    return hashShownProposal(
      HEMAVARA,
      createHomeSummarySections(HEMAVARA, insured, record),
      record,
    );
  };
  expect(shownWith(told).facts === shownWith('No').facts).toBe(goesOn);
});
