/*
 * Turns a top-up record into the sections of the summary: cover, people, health and proposer. The
 * product supplies the screens that the sections link to, and the edition supplies the covers,
 * health questions and sums insured. The record is only read for this.
 */
import { needsIllnessScreen } from '../../../common/medical/medical.rules';
import { Product } from '../../../common/product/product';
import { createHealthSection } from '../../../common/summary/health-section';
import { SummarySection } from '../../../common/summary/summary-settings';
import { listChosenCoverTexts } from '../../shared/covers';
import { HEALTH_INSURED_SETTINGS } from '../../shared/health-people';
import { getRenewalFact } from '../../shared/health-price';
import {
  getCoverFacts,
  getInsuredPeopleFacts,
  getPaymentAndPolicyFacts,
  getProposerSummaryFacts,
} from '../../shared/summary-facts';
import { EXISTING_DISEASES } from '../covers';
import { TopUpEdition } from '../edition';
import { findMissingAnswerFields } from '../questions';
import { VarelTopUpPolicyModel } from '../varel-topup.model';

const NOT_CHOSEN_TEXT = 'Not chosen';
const NO_CHOICE_TEXT = 'Can’t be chosen here; see the policy terms';

export function createSummarySections(
  record: VarelTopUpPolicyModel,
  { priceScreen, steps }: Product<VarelTopUpPolicyModel>,
  { covers, healthQuestions, sumInsuredChoice }: TopUpEdition,
): SummarySection[] {
  // Takes the first screen of the first group of steps: groups such as [a, b] and [c] give a. The
  // product needs at least one group, or this throws an error.
  const [[familyScreen]] = Object.values(steps);
  // Both conditions are needed: no answer field may be missing, and each insured person must have
  // medical details.
  const areHealthQuestionsAnswered =
    !findMissingAnswerFields(record).length &&
    record.insuredDetailsData.every((insured) => insured.medicalDetails);
  // With a single sum insured there is nothing to change, so the section gets no screen. The empty
  // text also selects the wording for a missing cover below.
  const coverScreen = sumInsuredChoice.options(record).length > 1 ? priceScreen : '';
  const hasPersonWithIllness = needsIllnessScreen(
    healthQuestions.sections(record),
    healthQuestions.people(record),
  );
  // True only if someone's answers call for illness details and the cover for existing diseases is
  // off. The fact then says "Not chosen" if the price screen offers a choice, or refers to the
  // policy terms if it doesn't. In all other cases its text is empty.
  const lacksIllnessCover = hasPersonWithIllness && !EXISTING_DISEASES.isOn(record);
  return [
    {
      heading: 'Cover',
      screen: coverScreen,
      facts: [
        ...getCoverFacts(record, listChosenCoverTexts(covers, record)),
        [
          'Cover for existing diseases',
          lacksIllnessCover ? (coverScreen ? NOT_CHOSEN_TEXT : NO_CHOICE_TEXT) : '',
        ],
        ...getPaymentAndPolicyFacts(record),
        getRenewalFact(record),
      ],
    },
    {
      heading: 'People',
      screen: 'insurer-details',
      extraLinks: [{ label: 'Add or remove', screen: familyScreen }],
      facts: getInsuredPeopleFacts({
        insuredDetailsData: HEALTH_INSURED_SETTINGS.getInsuredPeople(record),
      }),
    },
    createHealthSection(record, healthQuestions, areHealthQuestionsAnswered),
    { heading: 'Proposer', screen: 'proposer-details', facts: getProposerSummaryFacts(record) },
  ];
}
