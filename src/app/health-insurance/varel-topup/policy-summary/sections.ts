import { Product } from '../../../common/record/product';
import { healthSection } from '../../../common/summary/health-section';
import { SummarySection } from '../../../common/summary/summary-settings';
import { coversIn } from '../../shared/covers';
import { HEALTH_PEOPLE } from '../../shared/health-people';
import { coverFacts, peopleFacts, policyFacts, whoBuys } from '../../shared/summary-facts';
import { Edition } from '../edition';
import { hasOpenAnswers } from '../questions';
import { VarelTopUpPolicyModel } from '../varel-topup.model';

export function sectionsOf(
  record: VarelTopUpPolicyModel,
  { steps }: Product<VarelTopUpPolicyModel>,
  { covers, health, sum }: Edition,
): SummarySection[] {
  const [[form], [price]] = Object.values(steps);
  const areAnswered =
    !hasOpenAnswers(record) && record.insuredDetailsData.every((one) => one.medicalDetails);
  return [
    {
      heading: 'Cover',
      screen: sum.options(record).length > 1 ? price : '',
      facts: [...coverFacts(record, coversIn(covers, record)), ...policyFacts(record)],
    },
    {
      heading: 'People',
      screen: 'insurer-details',
      also: [{ label: 'Add or remove', screen: form }],
      facts: peopleFacts({ insuredDetailsData: HEALTH_PEOPLE.entries(record) }),
    },
    healthSection(record, health, areAnswered),
    { heading: 'Proposer', screen: 'proposer-details', facts: whoBuys(record) },
  ];
}
