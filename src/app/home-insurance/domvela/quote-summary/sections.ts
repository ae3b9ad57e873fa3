/*
 * Builds the summary's sections for Domvela. It collects the contents covers, the contents plan
 * and the loan details, lets the shared home summary turn them into sections, and then filters the
 * facts of each section.
 */
import { Fact } from '../../../common/look/facts.component';
import { SummarySection } from '../../../common/summary/summary-settings';
import { createHomeSummarySections } from '../../shared/summary-sections';
import { getBankEntries } from '../bank.rules';
import { CONTENTS_COVERS } from '../covers';
import { Domvela } from '../domvela.model';
import { DOMVELA } from '../domvela.product';

export function createSummarySections(record: Domvela): SummarySection[] {
  const extraContentsFacts: Fact[] = [
    ['Plan', record.homeProduct.homeContent?.homeContentPlanType ?? ''],
  ];
  // The empty `detailFields` asks for no bank details, since only the lender and the loan answer
  // are used here.
  const { aboutLoan: lender, hasLoan } = getBankEntries({ detailFields: [] }, record);
  const loanDetailFact: Fact = ['Lender', lender];
  const summaryDetails = {
    contentsCovers: CONTENTS_COVERS,
    extraContentsFacts,
    hasLoan,
    loanDetailFact,
  };
  return createHomeSummarySections(DOMVELA, summaryDetails, record).map((section) => ({
    ...section,
    facts: section.facts.filter(([label]) => label !== 'Owner'), // the back end doesn't save the owner
  }));
}
