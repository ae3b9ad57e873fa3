import { rupeesInWords } from '../../../common/fields/money';
import { Fact } from '../../../common/look/facts.component';
import { peopleOf } from '../../../common/people/relations';
import { askedQuestions, illnessesInFull } from '../../../common/summary/answers';
import { SummarySection } from '../../../common/summary/summary-settings';
import { coversIn } from '../../shared/covers';
import { HEALTH_PEOPLE } from '../../shared/health-people';
import { peopleFacts, policyFacts, whoBuys } from '../../shared/summary-facts';
import { COVERS } from '../covers';
import { TESSEL_HEALTH } from '../questions';
import { readingsOf } from '../readings';
import { ThpPolicyModel } from '../thp.model';

export function sectionsOf(record: ThpPolicyModel): SummarySection[] {
  const { coverageType, planType, sumInsured } = record.calculatePremiumData;
  const people = TESSEL_HEALTH.people(record);
  return [
    {
      heading: 'Cover',
      screen: 'thp-premium',
      facts: [
        ['Plan', planType],
        ['Sum insured', sumInsured ? rupeesInWords(sumInsured) : ''],
        ['Cover type', coverageType ?? ''],
        ['Extra covers', coversIn(COVERS, record).join(', ')],
        ...policyFacts(record),
      ],
    },
    {
      heading: 'People',
      screen: 'insurer-details',
      also: [{ label: 'Add or remove', screen: 'thp-premium-form' }],
      facts: peopleFacts({ insuredDetailsData: HEALTH_PEOPLE.entries(record) }),
    },
    {
      heading: 'Health',
      screen: 'medical-questions',
      facts: [...illnessesInFull(people), ...readingFacts(record)],
      answers: record.insuredDetailsData.every(({ medicalDetails }) => medicalDetails)
        ? askedQuestions(TESSEL_HEALTH.sections(record), people)
        : undefined,
    },
    { heading: 'Proposer', screen: 'proposer-details', facts: whoBuys(record) },
  ];
}

/** "Arvind, readings": "Asthma: Below 6; Diabetes: Below 8%" */
function readingFacts({ insuredDetailsData: members }: ThpPolicyModel): Fact[] {
  return peopleOf(members).map(({ name }, at) => [
    `${name}, readings`,
    readingsOf(members[at])
      .filter(({ answer }) => answer === 'Yes')
      .map(({ healthCondition, value }) => `${healthCondition}: ${value}`)
      .join('; '),
  ]);
}
