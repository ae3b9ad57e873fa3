import { rupeesInWords } from '../../../common/fields/money';
import { askedQuestions, illnessesInFull } from '../../../common/summary/answers';
import { SummarySection } from '../../../common/summary/summary-settings';
import { coversIn } from '../../shared/covers';
import { peopleFacts, policyFacts, whoBuys } from '../../shared/summary-facts';
import { COVERS } from '../covers';
import { hasOpenAnswers, TOP_UP_HEALTH } from '../questions';
import { VarelTopUpPolicyModel } from '../varel-topup.model';

export function sectionsOf(record: VarelTopUpPolicyModel): SummarySection[] {
  const { coverageType, deductibleAmount, sumInsured } = record.calculatePremiumData;
  const people = TOP_UP_HEALTH.people(record);
  const areAnswered =
    !hasOpenAnswers(record) && record.insuredDetailsData.every((one) => one.medicalDetails);
  return [
    {
      heading: 'Cover',
      screen: 'varel-topup-premium',
      facts: [
        ['Sum insured', sumInsured ? rupeesInWords(sumInsured) : ''],
        ['Deductible', deductibleAmount ? rupeesInWords(deductibleAmount) : ''],
        ['Cover type', coverageType ?? ''],
        ['Extra covers', coversIn(COVERS, record).join(', ')],
        ...policyFacts(record),
      ],
    },
    {
      heading: 'People',
      screen: 'insurer-details',
      also: [{ label: 'Add or remove', screen: 'varel-topup-premium-form' }],
      facts: peopleFacts(record),
    },
    {
      heading: 'Health and habits',
      screen: 'medical-questions',
      facts: illnessesInFull(people),
      answers: areAnswered ? askedQuestions(TOP_UP_HEALTH.sections(record), people) : undefined,
    },
    { heading: 'Proposer', screen: 'proposer-details', facts: whoBuys(record) },
  ];
}
