/*
 * Builds the contents of the summary screen from one record: the cover, the insured people, their
 * health answers and the proposer, in that order. Shared helpers turn the record's values into
 * pairs of label and text, and the sections written out here also name the screen that belongs to
 * their facts. The nominee's relationship gets a fact of its own, which is worked into the shared
 * proposer facts.
 */
import { formatRupeesShort } from '../../../common/fields/money';
import { Fact } from '../../../common/look/facts.component';
import { formatRelation } from '../../../common/people/relations';
import { createHealthSection } from '../../../common/summary/health-section';
import { SummarySection } from '../../../common/summary/summary-settings';
import { HealthPolicyRecord } from '../../shared/health.model';
import {
  formatInstalments,
  formatPreviousPolicies,
  getInsuredPeopleFacts,
  getProposerSummaryFacts,
} from '../../shared/summary-facts';
import { getProposerWithNomineeDetails, RootObject } from '../nirvasa.model';
import { NIRVASA } from '../nirvasa.product';
import { haveAllHealthAnswers, NIRVASA_HEALTH } from '../questions';

/**
 * The result is computed once from the record as it is now, including whether the health answers
 * are complete. After a change to the record, the function has to be called again.
 */
export function createSummarySections(record: RootObject): SummarySection[] {
  const { autoRenewal, existingInsurerData, insuredDetails, policyStartDate, product } = record;
  // Missing values become empty text here: an empty `sumInsured` skips the formatting and is
  // passed on as it is, and a missing start date or renewal choice becomes ''.
  return [
    {
      heading: 'Cover',
      screen: 'premium-details',
      facts: [
        ['Sum insured', product.sumInsured && formatRupeesShort(product.sumInsured)],
        ['Starts on', policyStartDate ?? ''],
        ['Payments', formatInstalments(product.installmentTerm, NIRVASA.premium(record))],
        ['Automatic renewal', autoRenewal ?? ''],
        ['Switching from', formatPreviousPolicies(existingInsurerData)],
      ],
    },
    {
      heading: 'People',
      screen: 'insured-details',
      extraLinks: [{ label: 'Add or remove', screen: 'getquote' }],
      facts: getInsuredPeopleFacts({ insuredDetailsData: insuredDetails }),
    },
    createHealthSection(record, NIRVASA_HEALTH, haveAllHealthAnswers(insuredDetails)),
    { heading: 'Proposer', screen: 'proposer-details', facts: getProposerAndNomineeFacts(record) },
  ];
}

/**
 * Returns the facts with the nominee's relationship as a separate one. It is marked "masked" so that no new consent is
 * needed if a saved quote omits it.
 */
function getProposerAndNomineeFacts(record: RootObject): Fact[] {
  // Taking the relationship out of `proposer` keeps it from the shared helper. The default gives
  // `formatRelation` a text even if none was saved.
  const { nomineeRelationship: relation = '', ...proposer } = getProposerWithNomineeDetails(record);
  const proposerDetailsData = proposer as HealthPolicyRecord['proposerDetailsData'];
  // The nominee is found by the exact label, and the relationship goes directly after it. Without
  // a fact labelled "Nominee", no relationship is shown, so a new label in the shared helper needs
  // the same change here.
  return getProposerSummaryFacts({ proposerDetailsData }).flatMap((fact): Fact[] =>
    fact[0] === 'Nominee' ? [fact, ['Relationship', formatRelation(relation), 'masked']] : [fact],
  );
}
