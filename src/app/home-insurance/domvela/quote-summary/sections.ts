import { Fact } from '../../../common/look/facts.component';
import { isAgentOf } from '../../../common/session/partners';
import { SummarySection } from '../../../common/summary/summary-settings';
import { homeSections } from '../../shared/summary-sections';
import { CONTENTS_COVERS } from '../covers';
import { Domvela } from '../domvela.model';
import { DOMVELA } from '../domvela.product';

export function sectionsOf(record: Domvela): SummarySection[] {
  const more: Fact[] = [['Plan', record.homeProduct.homeContent?.homeContentPlanType ?? '']];
  // The back end keeps no owner, and only Ruvivo's sellers ask for a loan.
  const unknown = isAgentOf('ruvivo', record.auth?.agentId) ? ['Owner'] : ['Owner', 'Loan'];
  return homeSections(DOMVELA, { contents: CONTENTS_COVERS, more }, record).map((section) => ({
    ...section,
    facts: section.facts.filter(([label]) => !unknown.includes(label)),
  }));
}
