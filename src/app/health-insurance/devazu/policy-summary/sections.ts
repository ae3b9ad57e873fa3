import { rupeesInWords } from '../../../common/fields/money';
import { Fact } from '../../../common/look/facts.component';
import { healthSection } from '../../../common/summary/health-section';
import { SummarySection } from '../../../common/summary/summary-settings';
import { coversIn } from '../../shared/covers';
import { HEALTH_PEOPLE } from '../../shared/health-people';
import { peopleFacts, policyFacts, whoBuys } from '../../shared/summary-facts';
import { COVERS } from '../covers';
import { declaredAnswers, DEVAZU_HEALTH } from '../devazu-questions';
import { DevazuPolicyModel, secondPolicy } from '../devazu.model';

export function sectionsOf(record: DevazuPolicyModel, health = DEVAZU_HEALTH): SummarySection[] {
  return [
    { heading: 'Cover', screen: 'devazu-premium', facts: coverFacts(record) },
    {
      heading: 'People',
      screen: 'insurer-details',
      also: [{ label: 'Add or remove', screen: 'devazu-premium-form' }],
      facts: peopleFacts({ insuredDetailsData: HEALTH_PEOPLE.entries(record) }),
    },
    healthSection(
      record,
      health,
      record.insuredDetailsData.every(({ medicalDetails }) => medicalDetails),
      { answers: declaredAnswers(record, health) },
    ),
    { heading: 'Proposer', screen: 'proposer-details', facts: whoBuys(record) },
  ];
}

function coverFacts(record: DevazuPolicyModel): Fact[] {
  const { planType, sumInsured } = record.calculatePremiumData;
  return [
    ['Plan', planType],
    ['Sum insured', sumInsured ? rupeesInWords(sumInsured) : ''],
    ['Extra covers', coversIn(COVERS, record).join(', ')],
    ['Second policy', secondPolicy(record)],
    ...policyFacts(record),
  ];
}
