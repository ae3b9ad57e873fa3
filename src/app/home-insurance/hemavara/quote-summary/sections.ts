import { Fact } from '../../../common/look/facts.component';
import { SummarySection } from '../../../common/summary/summary-settings';
import { homeSections } from '../../shared/summary-sections';
import { bankEntries } from '../bank.rules';
import { CONTENTS_COVERS } from '../covers';
import { HomePolicyDetails } from '../hemavara.model';
import { HEMAVARA } from '../hemavara.product';

export function sectionsOf(record: HomePolicyDetails): SummarySection[] {
  const { aboutLoan: number, hasLoan } = bankEntries(record);
  const aboutLoan: Fact = ['Loan number', number];
  return homeSections(
    HEMAVARA,
    { contents: CONTENTS_COVERS, builtOf: 'Concrete', hasLoan, aboutLoan },
    record,
  );
}
