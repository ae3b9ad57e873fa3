import { TRAVELLERS } from '../../../../environments/insurer/travel';
import { maskNumber } from '../../../common/fields/masks';
import { relationInWords } from '../../../common/people/relations';
import { isPaid } from '../../../common/product/paid';
import { nameOf } from '../../../common/record-people/people';
import { joinTexts, proposerFacts } from '../../../common/summary/facts';
import { SummarySection } from '../../../common/summary/summary-settings';
import { travellerSections } from '../../shared/travellers';
import { currentStudies, DevududModel, planInWords, sumInWords } from '../devudud.model';
import { DEVUDUD } from '../devudud.product';
import { findSelf, travellersIn } from '../devudud.rules';
import { sumsInPlan } from '../trips';

/** `countries`: how the groups of countries read. */
export function sectionsOf(
  record: DevududModel,
  countries: Readonly<Record<string, string>>,
): SummarySection[] {
  const { product, proposer } = record;
  const { addressLine1, addressLine2, addressLine3, addressLine4, city, state } = proposer;
  const { sponsors, university } = currentStudies(record);
  const longest = product.maximumDurationPerTrip;
  return [
    {
      heading: 'Trip',
      screen: 'wf-travel-premium-form',
      facts: [
        ['Plan', planInWords(product)],
        ['Countries', countries[product.countryGroup] ?? product.countryGroup],
        ['Purpose', product.travelPurpose],
        ['Covered', joinTexts([product.travelStartDate, product.travelEndDate], ' to ')],
        ['Longest trip', longest ? `${longest} days` : ''],
        ['Condition', TRAVELLERS],
      ],
    },
    {
      heading: 'Cover',
      // A plan with one sum leaves nothing to choose there: for another sum, it takes another plan.
      screen: sumsInPlan(product).length > 1 ? 'wf-travel-premium' : 'wf-travel-premium-form',
      facts: [['Sum insured', product.sumInsured ? sumInWords(product.sumInsured) : '']],
    },
    ...travellerSections(travellersIn(record), 'wf-insured-details', (one) => [
      // A correction asks for no new consent.
      ['Passport', isPaid(record) ? maskNumber(one.passportNo) : one.passportNo, 'masked'],
      ['Occupation', one.occupation],
      ['Illness', one.isIll],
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
                nameOf(sponsors),
                relationInWords(sponsors.relationshiptoInsured ?? '').toLowerCase(),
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
            ...proposerFacts(DEVUDUD.customer(record), {
              address: joinTexts([
                ...[addressLine1, addressLine2, addressLine3, addressLine4],
                ...[city, state],
              ]),
            }),
            ['Occupation', findSelf(record) ? '' : (proposer.occupation ?? '')],
          ]
        : [],
    },
  ];
}
