import { Fact } from '../../../common/look/facts.component';
import { SummarySection } from '../../../common/summary/summary-settings';
import { homeSections } from '../../shared/summary-sections';
import { bankEntries } from '../bank.rules';
import { CONTENTS_COVERS } from '../covers';
import { Domvela } from '../domvela.model';
import { DOMVELA } from '../domvela.product';

export function sectionsOf(record: Domvela): SummarySection[] {
  const more: Fact[] = [['Plan', record.homeProduct.homeContent?.homeContentPlanType ?? '']];
  const { aboutLoan: lender, hasLoan } = bankEntries({ rows: [] }, record);
  const aboutLoan: Fact = ['Lender', lender];
  const insured = { contents: CONTENTS_COVERS, more, hasLoan, aboutLoan };
  return homeSections(DOMVELA, insured, record).map((section) => ({
    ...section,
    facts: section.facts.filter(([label]) => label !== 'Owner'), // the back end keeps none
  }));
}
