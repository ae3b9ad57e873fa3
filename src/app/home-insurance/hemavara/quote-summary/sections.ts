import { SummarySection } from '../../../common/summary/summary-settings';
import { homeSections } from '../../shared/summary-sections';
import { CONTENTS_COVERS } from '../covers';
import { HomePolicyDetails } from '../hemavara.model';
import { HEMAVARA } from '../hemavara.product';

export function sectionsOf(record: HomePolicyDetails): SummarySection[] {
  return homeSections(HEMAVARA, { contents: CONTENTS_COVERS, builtOf: 'Concrete' }, record);
}
