/*
 * Turns a sale record into the headed sections of a quote summary: trip, cover, travellers and
 * proposer, in that order. Facts are pairs of a label and a text, and most sections name the
 * screen that their details belong to. The code only reads the record; sums, cover names and plan
 * texts come from the shared tables and helpers of this product.
 */
import { formatRupees } from '../../../common/fields/money';
import { Fact } from '../../../common/look/facts.component';
import { createProposerFacts, joinTexts } from '../../../common/summary/facts';
import { SummarySection } from '../../../common/summary/summary-settings';
import { createTravellerSummarySections } from '../../shared/travellers';
import { COVERS, getCoverSum } from '../covers';
import { listSelectedPlanCoverKeys, PLANS } from '../plans';
import { createSumInsuredFacts } from '../sums';
import { TravoraModel } from '../travora.model';
import { TRAVORA } from '../travora.product';
import { getTravellers } from '../travora.rules';

/**
 * A missing value becomes an empty text and its label stays in the list. The proposer section has
 * no facts at all until `address1` is filled in, so a proposer with only a name and email address
 * still gives an empty section.
 */
export function createSummarySections(record: TravoraModel): SummarySection[] {
  const { expirydate, inceptionDate, product, proposerDetails: proposer } = record;
  // The default keeps the lookups in `PLANS` from failing on a record without a plan.
  const { distance, modeloftravel, planType = 'E' } = product;
  const { address1, address2, city, state } = proposer;
  return [
    {
      heading: 'Trip',
      screen: 'travel-premium-form',
      facts: [
        ['Plan', `${planType}: ${PLANS[planType].tripText}`],
        ['Covered', joinTexts([inceptionDate, expirydate], ' to ')],
        ['Travellers', String(record.TravellerDetails.length)],
        ['Distance', PLANS[planType].distanceRule ? `${distance} km` : ''],
        ['Travels by', modeloftravel ?? ''],
      ],
    },
    {
      heading: 'Cover',
      screen: 'travel-premium',
      facts: [
        ...createSumInsuredFacts(product),
        ...listSelectedPlanCoverKeys(product).map((key): Fact => [
          COVERS[key].name,
          formatRupees(getCoverSum(product, key)),
        ]),
      ],
    },
    ...createTravellerSummarySections(getTravellers(record), 'insured-details'),
    {
      heading: 'Proposer',
      screen: 'proposer-details',
      facts: address1
        ? [
            ...createProposerFacts(TRAVORA.customer(record), {
              aadhaar: proposer.aadharNumber,
              address: joinTexts([address1, address2, city, state]),
            }),
            ['Occupation', proposer.occupation ?? ''],
            ['Yearly income', proposer.annualIncome ? formatRupees(proposer.annualIncome) : ''],
          ]
        : [],
    },
  ];
}
