/*
 * Builds the summary sections of a quote by adding the covers, building material and loan answers
 * of this product to the sections shared by home products.
 */
import { Fact } from '../../../common/look/facts.component';
import { SummarySection } from '../../../common/summary/summary-settings';
import { createHomeSummarySections } from '../../shared/summary-sections';
import { getBankEntries } from '../bank.rules';
import { CONTENTS_COVERS } from '../covers';
import { HomePolicyDetails } from '../hemavara.model';
import { HEMAVARA } from '../hemavara.product';

export function createSummarySections(record: HomePolicyDetails): SummarySection[] {
  const { aboutLoan: loanNumber, hasLoan } = getBankEntries(record);
  // The annotation makes the literal a Fact; on its own it would be inferred as a plain array.
  const loanDetailFact: Fact = ['Loan number', loanNumber];
  return createHomeSummarySections(
    HEMAVARA,
    { contentsCovers: CONTENTS_COVERS, buildingMaterial: 'Concrete', hasLoan, loanDetailFact },
    record,
  );
}
