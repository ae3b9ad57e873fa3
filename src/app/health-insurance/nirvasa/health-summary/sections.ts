import { rupeesInWords } from '../../../common/fields/money';
import { healthSection } from '../../../common/summary/health-section';
import { SummarySection } from '../../../common/summary/summary-settings';
import { HealthPolicyRecord } from '../../shared/health.model';
import {
  paymentsInWords,
  peopleFacts,
  previousPolicies,
  whoBuys,
} from '../../shared/summary-facts';
import { proposerOf, RootObject } from '../nirvasa.model';
import { NIRVASA } from '../nirvasa.product';
import { haveAnswered, NIRVASA_HEALTH } from '../questions';

export function sectionsOf(record: RootObject): SummarySection[] {
  const { autoRenewal, existingInsurerData, insuredDetails, policyStartDate, product } = record;
  const proposer = proposerOf(record) as HealthPolicyRecord['proposerDetailsData'];
  return [
    {
      heading: 'Cover',
      screen: 'premium-details',
      facts: [
        ['Sum insured', product.sumInsured && rupeesInWords(product.sumInsured)],
        ['Starts on', policyStartDate ?? ''],
        ['Payments', paymentsInWords(product.installmentTerm, NIRVASA.premium(record))],
        ['Automatic renewal', autoRenewal ?? ''],
        ['Moves from', previousPolicies(existingInsurerData)],
      ],
    },
    {
      heading: 'People',
      screen: 'insured-details',
      also: [{ label: 'Add or remove', screen: 'getquote' }],
      facts: peopleFacts({ insuredDetailsData: insuredDetails }),
    },
    healthSection(record, NIRVASA_HEALTH, haveAnswered(insuredDetails)),
    {
      heading: 'Proposer',
      screen: 'proposer-details',
      facts: whoBuys({ proposerDetailsData: proposer }),
    },
  ];
}
