import { SummarySection } from '../../../common/summary/summary-settings';
import { homeSections } from '../../shared/summary-sections';
import { bankEntries } from '../bank.rules';
import { CONTENTS_COVERS } from '../covers';
import { HomePolicyDetails } from '../hemavara.model';
import { HEMAVARA } from '../hemavara.product';

export function sectionsOf(record: HomePolicyDetails): SummarySection[] {
  const { aboutLoan, hasLoan } = bankEntries(record);
  const loanNumber = hasLoan === 'Yes' ? aboutLoan : '';
  return homeSections(
    HEMAVARA,
    { contents: CONTENTS_COVERS, builtOf: 'Concrete', loanNumber },
    record,
  );
}
