import { needsIllnessScreen } from '../../../common/medical/medical.rules';
import { Product } from '../../../common/product/product';
import { healthSection } from '../../../common/summary/health-section';
import { SummarySection } from '../../../common/summary/summary-settings';
import { chosenCoverNames } from '../../shared/covers';
import { HEALTH_INSURED_SETTINGS } from '../../shared/health-people';
import { renewalFact } from '../../shared/health-price';
import { coverFacts, peopleFacts, policyFacts, proposerSummary } from '../../shared/summary-facts';
import { EXISTING_DISEASES } from '../covers';
import { Edition } from '../edition';
import { missingAnswers } from '../questions';
import { VarelTopUpPolicyModel } from '../varel-topup.model';

const NOT_CHOSEN_TEXT = 'Not chosen';
const NO_CHOICE_TEXT = 'Can’t be chosen here; see the policy terms';

export function sectionsOf(
  record: VarelTopUpPolicyModel,
  { priceScreen, steps }: Product<VarelTopUpPolicyModel>,
  { covers, health, sum }: Edition,
): SummarySection[] {
  const [[form]] = Object.values(steps);
  const areAnswered =
    !missingAnswers(record).length && record.insuredDetailsData.every((one) => one.medicalDetails);
  const screen = sum.options(record).length > 1 ? priceScreen : '';
  const isIll = needsIllnessScreen(health.sections(record), health.people(record));
  const lacksCover = isIll && !EXISTING_DISEASES.isOn(record);
  return [
    {
      heading: 'Cover',
      screen,
      facts: [
        ...coverFacts(record, chosenCoverNames(covers, record)),
        [
          'Cover for existing diseases',
          lacksCover ? (screen ? NOT_CHOSEN_TEXT : NO_CHOICE_TEXT) : '',
        ],
        ...policyFacts(record),
        renewalFact(record),
      ],
    },
    {
      heading: 'People',
      screen: 'insurer-details',
      also: [{ label: 'Add or remove', screen: form }],
      facts: peopleFacts({ insuredDetailsData: HEALTH_INSURED_SETTINGS.entries(record) }),
    },
    healthSection(record, health, areAnswered),
    { heading: 'Proposer', screen: 'proposer-details', facts: proposerSummary(record) },
  ];
}
