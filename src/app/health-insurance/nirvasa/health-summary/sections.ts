import { formatRupeesShort } from '../../../common/fields/money';
import { Fact } from '../../../common/look/facts.component';
import { relationText } from '../../../common/people/relations';
import { createHealthSection } from '../../../common/summary/health-section';
import { SummarySection } from '../../../common/summary/summary-settings';
import { HealthPolicyRecord } from '../../shared/health.model';
import {
  insuredPeopleFacts,
  paymentsText,
  previousPoliciesText,
  proposerSummaryFacts,
} from '../../shared/summary-facts';
import { proposerWithNomineeRelation, RootObject } from '../nirvasa.model';
import { NIRVASA } from '../nirvasa.product';
import { haveAllHealthAnswers, NIRVASA_HEALTH } from '../questions';

export function summarySectionsOf(record: RootObject): SummarySection[] {
  const { autoRenewal, existingInsurerData, insuredDetails, policyStartDate, product } = record;
  return [
    {
      heading: 'Cover',
      screen: 'premium-details',
      facts: [
        ['Sum insured', product.sumInsured && formatRupeesShort(product.sumInsured)],
        ['Starts on', policyStartDate ?? ''],
        ['Payments', paymentsText(product.installmentTerm, NIRVASA.premium(record))],
        ['Automatic renewal', autoRenewal ?? ''],
        ['Switching from', previousPoliciesText(existingInsurerData)],
      ],
    },
    {
      heading: 'People',
      screen: 'insured-details',
      extraLinks: [{ label: 'Add or remove', screen: 'getquote' }],
      facts: insuredPeopleFacts({ insuredDetailsData: insuredDetails }),
    },
    createHealthSection(record, NIRVASA_HEALTH, haveAllHealthAnswers(insuredDetails)),
    { heading: 'Proposer', screen: 'proposer-details', facts: proposerFactsWithRelation(record) },
  ];
}

/**
 * Returns the proposer's details, with the nominee's relationship as a separate masked fact. Saved quotes omit the
 * relationship. Because the fact is masked, this doesn't look like a change that needs the customer's consent again.
 */
function proposerFactsWithRelation(record: RootObject): Fact[] {
  const { nomineeRelationship: relation = '', ...proposer } = proposerWithNomineeRelation(record);
  const proposerDetailsData = proposer as HealthPolicyRecord['proposerDetailsData'];
  return proposerSummaryFacts({ proposerDetailsData }).flatMap((fact): Fact[] =>
    fact[0] === 'Nominee' ? [fact, ['Relationship', relationText(relation), 'masked']] : [fact],
  );
}
