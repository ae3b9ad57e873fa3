import { rupeesInWords } from '../../../common/fields/money';
import { Fact } from '../../../common/look/facts.component';
import { relationInWords } from '../../../common/people/relations';
import { healthSection } from '../../../common/summary/health-section';
import { SummarySection } from '../../../common/summary/summary-settings';
import { HealthPolicyRecord } from '../../shared/health.model';
import {
  paymentsInWords,
  peopleFacts,
  previousPoliciesInWords,
  proposerSummary,
} from '../../shared/summary-facts';
import { proposerWithNomineeRelation, RootObject } from '../nirvasa.model';
import { NIRVASA } from '../nirvasa.product';
import { haveAnswered, NIRVASA_HEALTH } from '../questions';

export function sectionsOf(record: RootObject): SummarySection[] {
  const { autoRenewal, existingInsurerData, insuredDetails, policyStartDate, product } = record;
  return [
    {
      heading: 'Cover',
      screen: 'premium-details',
      facts: [
        ['Sum insured', product.sumInsured && rupeesInWords(product.sumInsured)],
        ['Starts on', policyStartDate ?? ''],
        ['Payments', paymentsInWords(product.installmentTerm, NIRVASA.premium(record))],
        ['Automatic renewal', autoRenewal ?? ''],
        ['Switching from', previousPoliciesInWords(existingInsurerData)],
      ],
    },
    {
      heading: 'People',
      screen: 'insured-details',
      also: [{ label: 'Add or remove', screen: 'getquote' }],
      facts: peopleFacts({ insuredDetailsData: insuredDetails }),
    },
    healthSection(record, NIRVASA_HEALTH, haveAnswered(insuredDetails)),
    { heading: 'Proposer', screen: 'proposer-details', facts: proposerWithRelation(record) },
  ];
}

/** Saved quotes don't tell what the nominee is to the proposer. With and without it, customers agree to the same. */
function proposerWithRelation(record: RootObject): Fact[] {
  const { nomineeRelationship: relation = '', ...proposer } = proposerWithNomineeRelation(record);
  const proposerDetailsData = proposer as HealthPolicyRecord['proposerDetailsData'];
  return proposerSummary({ proposerDetailsData }).flatMap((fact): Fact[] =>
    fact[0] === 'Nominee' ? [fact, ['Relationship', relationInWords(relation), 'masked']] : [fact],
  );
}
