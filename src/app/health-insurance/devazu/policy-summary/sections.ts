import { createHealthSection } from '../../../common/summary/health-section';
import { SummarySection } from '../../../common/summary/summary-settings';
import { chosenCoverTexts } from '../../shared/covers';
import { HEALTH_INSURED_SETTINGS } from '../../shared/health-people';
import { renewalFact } from '../../shared/health-price';
import {
  coverFacts,
  insuredPeopleFacts,
  paymentAndPolicyFacts,
  proposerSummaryFacts,
} from '../../shared/summary-facts';
import { COVERS } from '../covers';
import { DEVAZU_HEALTH, listDeclaredAnswers } from '../devazu-questions';
import { DevazuPolicyModel, topUpText } from '../devazu.model';

export function summarySectionsOf(
  record: DevazuPolicyModel,
  healthQuestions = DEVAZU_HEALTH,
): SummarySection[] {
  return [
    {
      heading: 'Cover',
      screen: 'devazu-premium',
      facts: [
        ...coverFacts(record, chosenCoverTexts(COVERS, record)),
        ['Second policy', topUpText(record)],
        ...paymentAndPolicyFacts(record),
        renewalFact(record),
      ],
    },
    {
      heading: 'People',
      screen: 'insurer-details',
      extraLinks: [{ label: 'Add or remove', screen: 'devazu-premium-form' }],
      facts: insuredPeopleFacts({
        insuredDetailsData: HEALTH_INSURED_SETTINGS.insuredPeople(record),
      }),
    },
    createHealthSection(
      record,
      healthQuestions,
      record.insuredDetailsData.every(({ medicalDetails }) => medicalDetails),
      { answers: listDeclaredAnswers(record, healthQuestions) },
    ),
    { heading: 'Proposer', screen: 'proposer-details', facts: proposerSummaryFacts(record) },
  ];
}
