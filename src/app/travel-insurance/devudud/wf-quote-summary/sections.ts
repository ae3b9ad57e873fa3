/*
 * Turns a record into the sections of the quote summary. Each section has a heading, the route
 * name of the form where its facts can be changed, and the facts as pairs of label and text. The
 * traveller sections come from a shared helper, and the rest are built here from the product, the
 * student's details and the proposer. The function only reads the record, so it can run again
 * after each change. Details that haven't been entered give an empty text or an empty list of
 * facts.
 */
import { TRAVELLERS } from '../../../../environments/insurer/travel';
import { maskNumber } from '../../../common/fields/masks';
import { formatRelation } from '../../../common/people/relations';
import { isPaid } from '../../../common/product/paid';
import { getPersonName } from '../../../common/record-people/people';
import { createProposerFacts, joinTexts } from '../../../common/summary/facts';
import { SummarySection } from '../../../common/summary/summary-settings';
import { createTravellerSummarySections } from '../../shared/travellers';
import {
  DevududModel,
  formatSumInsured,
  getCurrentStudentDetails,
  getTripAndPlanText,
} from '../devudud.model';
import { DEVUDUD } from '../devudud.product';
import { findSelfTraveller, getTravellers } from '../devudud.rules';
import { listPlanSumsInsured } from '../trips';

/**
 * The record stores the key of a country group, and countryGroupNames maps it to the name to show.
 * A key without a name is shown as it is.
 */
export function createSummarySections(
  record: DevududModel,
  countryGroupNames: Readonly<Record<string, string>>,
): SummarySection[] {
  const { product, proposer } = record;
  // The first address line decides whether the proposer's facts are listed at all. While it is
  // empty, the section has no facts, even if a city is known.
  const { addressLine1, addressLine2, addressLine3, addressLine4, city, state } = proposer;
  // Without a sponsor, the section about the studies has no facts. With one, the university may
  // still be missing, hence the optional chaining.
  const { sponsors, university } = getCurrentStudentDetails(record);
  // A duration of 45 gives "45 days". Zero or a missing duration gives an empty text instead of "0
  // days".
  const maxTripDays = product.maximumDurationPerTrip;
  return [
    {
      heading: 'Trip',
      screen: 'wf-travel-premium-form',
      facts: [
        ['Plan', getTripAndPlanText(product)],
        ['Countries', countryGroupNames[product.countryGroup] ?? product.countryGroup],
        ['Purpose', product.travelPurpose],
        ['Covered', joinTexts([product.travelStartDate, product.travelEndDate], ' to ')],
        ['Longest trip', maxTripDays ? `${maxTripDays} days` : ''],
        ['Condition', TRAVELLERS],
      ],
    },
    {
      heading: 'Cover',
      // If the plan has only one sum insured, users have to choose another plan to change it.
      screen:
        listPlanSumsInsured(product).length > 1 ? 'wf-travel-premium' : 'wf-travel-premium-form',
      facts: [['Sum insured', product.sumInsured ? formatSumInsured(product.sumInsured) : '']],
    },
    ...createTravellerSummarySections(getTravellers(record), 'wf-insured-details', (traveller) => [
      // "masked" means that the customer needn't agree again if the passport number is corrected.
      [
        'Passport',
        isPaid(record) ? maskNumber(traveller.passportNo) : traveller.passportNo,
        'masked',
      ],
      ['Occupation', traveller.occupation],
      ['Illness', traveller.isIll],
    ]),
    {
      heading: 'Studies',
      screen: 'wf-student-details',
      facts: sponsors
        ? [
            ['University', joinTexts([university?.name, university?.city, university?.state])],
            [
              'Sponsor',
              joinTexts([
                getPersonName(sponsors),
                formatRelation(sponsors.relationshiptoInsured ?? '').toLowerCase(),
              ]),
            ],
            ["Sponsor's mobile", maskNumber(sponsors.contactNumber), 'masked'],
          ]
        : [],
    },
    {
      heading: 'Proposer',
      screen: 'wf-proposer-details',
      facts: addressLine1
        ? [
            ...createProposerFacts(DEVUDUD.customer(record), {
              address: joinTexts([
                ...[addressLine1, addressLine2, addressLine3, addressLine4],
                ...[city, state],
              ]),
            }),
            ['Occupation', findSelfTraveller(record) ? '' : (proposer.occupation ?? '')],
          ]
        : [],
    },
  ];
}
