/*
 * Turns a record into the sections of the summary: cover, people, health and proposer. Each
 * section names the screen on which its facts can be changed. Most facts come from helpers shared
 * with other health policies; the readings are put together here.
 */
import { Fact } from '../../../common/look/facts.component';
import { toLabelledPeople } from '../../../common/people/relations';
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
import { TESSEL_HEALTH } from '../questions';
import { getMedicalReadings, hasCompleteReadings, hasPersonWithHealthCondition } from '../readings';
import { ThpPolicyModel } from '../thp.model';

/**
 * Works only from the record passed in, so it has to be called again after a change. The link to
 * the readings appears only if somebody has a health condition. The health section is also told
 * whether everybody has `medicalDetails`, which is true for an empty list of people.
 */
export function createTesselSummarySections(record: ThpPolicyModel): SummarySection[] {
  return [
    {
      heading: 'Cover',
      screen: 'thp-premium',
      facts: [
        ...getCoverFacts(record, listChosenCoverTexts(COVERS, record)),
        ...getPaymentAndPolicyFacts(record),
        getRenewalFact(record),
      ],
    },
    {
      heading: 'People',
      screen: 'insurer-details',
      extraLinks: [{ label: 'Add or remove', screen: 'thp-premium-form' }],
      facts: getInsuredPeopleFacts({
        insuredDetailsData: HEALTH_INSURED_SETTINGS.getInsuredPeople(record),
      }),
    },
    createHealthSection(
      record,
      TESSEL_HEALTH,
      record.insuredDetailsData.every(({ medicalDetails }) => medicalDetails),
      {
        heading: 'Health',
        extraLinks: hasPersonWithHealthCondition(record)
          ? [{ label: 'Readings', screen: 'subquestions' }]
          : [],
        facts: getHealthReadingFacts(record),
      },
    ),
    { heading: 'Proposer', screen: 'proposer-details', facts: getProposerSummaryFacts(record) },
  ];
}

/**
 * Returns a line for each person with the conditions and health readings, for example "Asthma: Below 6; Diabetes: Below
 * 8%". If a saved quote omits readings, the lines are marked as 'masked', so that a missing value doesn't count as a
 * change that the customer has to agree to.
 */
function getHealthReadingFacts(record: ThpPolicyModel): Fact[] {
  const { insuredDetailsData: insuredPeople } = record;
  // The mark is chosen for the whole record: if one person's readings are incomplete, the lines of
  // the others are 'masked' too.
  const factMark = hasCompleteReadings(record) ? 'detail' : 'masked';
  // Names and readings are matched by index, so the labelled people must stay in the order of
  // `insuredPeople`. A condition without a value is shown by its name alone: asthma with "Below 6"
  // and diabetes without a value give "Asthma: Below 6; Diabetes". Somebody without a “Yes” gets
  // an empty text.
  return toLabelledPeople(insuredPeople).map(({ name }, index) => [
    `${name}, readings`,
    getMedicalReadings(insuredPeople[index])
      .filter(({ answer }) => answer === 'Yes')
      .map(({ healthCondition, value }) => [healthCondition, value].filter(Boolean).join(': '))
      .join('; '),
    factMark,
  ]);
}
