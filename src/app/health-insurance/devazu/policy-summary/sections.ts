import { healthSection } from '../../../common/summary/health-section';
import { SummarySection } from '../../../common/summary/summary-settings';
import { chosenCoverNames } from '../../shared/covers';
import { HEALTH_INSURED_SETTINGS } from '../../shared/health-people';
import { renewalFact } from '../../shared/health-price';
import { coverFacts, peopleFacts, policyFacts, proposerSummary } from '../../shared/summary-facts';
import { COVERS } from '../covers';
import { declaredAnswers, DEVAZU_HEALTH } from '../devazu-questions';
import { DevazuPolicyModel, topUpInWords } from '../devazu.model';

export function sectionsOf(record: DevazuPolicyModel, health = DEVAZU_HEALTH): SummarySection[] {
  return [
    {
      heading: 'Cover',
      screen: 'devazu-premium',
      facts: [
        ...coverFacts(record, chosenCoverNames(COVERS, record)),
        ['Second policy', topUpInWords(record)],
        ...policyFacts(record),
        renewalFact(record),
      ],
    },
    {
      heading: 'People',
      screen: 'insurer-details',
      also: [{ label: 'Add or remove', screen: 'devazu-premium-form' }],
      facts: peopleFacts({ insuredDetailsData: HEALTH_INSURED_SETTINGS.entries(record) }),
    },
    healthSection(
      record,
      health,
      record.insuredDetailsData.every(({ medicalDetails }) => medicalDetails),
      { answers: declaredAnswers(record, health) },
    ),
    { heading: 'Proposer', screen: 'proposer-details', facts: proposerSummary(record) },
  ];
}
