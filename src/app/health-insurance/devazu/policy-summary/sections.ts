/*
 * Turns a policy record into the sections of the summary screen: cover, people, health and
 * proposer. Shared helpers write the facts, and each section built here names the screen that its
 * data comes from.
 */
import { createHealthSection } from '../../../common/summary/health-section';
import { SummarySection } from '../../../common/summary/summary-settings';
import { listChosenCoverTexts } from '../../shared/covers';
import { HEALTH_INSURED_SETTINGS } from '../../shared/health-people';
import { getRenewalFact } from '../../shared/health-price';
import {
  getCoverFacts,
  getInsuredPeopleFacts,
  getPaymentAndPolicyFacts,
  getProposerSummaryFacts,
} from '../../shared/summary-facts';
import { COVERS } from '../covers';
import { DEVAZU_HEALTH, listDeclaredHealthQuestions } from '../devazu-questions';
import { DevazuPolicyModel, getTopUpText } from '../devazu.model';

/**
 * Takes the health questions as a parameter, so that a caller with other questions gets a matching
 * health section. The same questions must go to the section and to the list of declared answers.
 */
export function createSummarySections(
  record: DevazuPolicyModel,
  healthQuestions = DEVAZU_HEALTH,
): SummarySection[] {
  // The order matters, because the test finds the health section by its position. That section is
  // told whether each person has medical details, which also holds for an empty list.
  return [
    {
      heading: 'Cover',
      screen: 'devazu-premium',
      facts: [
        ...getCoverFacts(record, listChosenCoverTexts(COVERS, record)),
        ['Second policy', getTopUpText(record)],
        ...getPaymentAndPolicyFacts(record),
        getRenewalFact(record),
      ],
    },
    {
      heading: 'People',
      screen: 'insurer-details',
      extraLinks: [{ label: 'Add or remove', screen: 'devazu-premium-form' }],
      facts: getInsuredPeopleFacts({
        insuredDetailsData: HEALTH_INSURED_SETTINGS.getInsuredPeople(record),
      }),
    },
    createHealthSection(
      record,
      healthQuestions,
      record.insuredDetailsData.every(({ medicalDetails }) => medicalDetails),
      { answers: listDeclaredHealthQuestions(record, healthQuestions) },
    ),
    { heading: 'Proposer', screen: 'proposer-details', facts: getProposerSummaryFacts(record) },
  ];
}
