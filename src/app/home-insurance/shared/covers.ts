/*
 * Ties one optional cover to the term of a building policy and checks a quote's price against a
 * minimum. The cover object reads and writes a Yes/No text in the building section, and the error
 * function asks that same object, so offer and error follow one condition.
 */
import { COVERS } from '../../../environments/insurer/homes';
import { isYes } from '../../common/backend/reply-values';
import { Cover } from '../../common/quote/priced-choice';
import { joinTexts } from '../../common/summary/facts';
import { getPolicyPrice, getTermInYears, HomePolicyRecord } from './home.model';

export const ESCALATION_COVER: Cover<HomePolicyRecord> = {
  name: 'Escalation benefit',
  getHint: () =>
    joinTexts(
      [
        COVERS['Escalation benefit'],
        'If you change the number of years, you need this cover to send a link to this quote',
      ],
      '\n',
    ),
  // Contents alone, or a building for one year, gives false, and then `getEscalationCoverErrors`
  // returns no error either.
  isOffered: (record) => !!record.homeProduct.homeShield && getTermInYears(record) > 1,
  isOn: ({ homeProduct }) => isYes(homeProduct.homeShield?.esclationBenefits),
  setOn: ({ homeProduct }, isOn) => {
    // The building section must exist here, otherwise this assignment throws.
    homeProduct.homeShield!.esclationBenefits = isOn ? 'Yes' : 'No';
  },
};

export function getEscalationCoverErrors(record: HomePolicyRecord): readonly string[] {
  return ESCALATION_COVER.isOffered!(record) && !ESCALATION_COVER.isOn(record)
    ? ['Escalation Benefit is mandatory if Period of insurance is greater than 1']
    : [];
}

export function getMinPremiumError(record: HomePolicyRecord, minPremium: number): string {
  // Without a price, `Number(undefined)` is NaN, and a comparison with NaN is false, so there is
  // no error yet.
  const isTooLow = Number(getPolicyPrice(record)?.premium) < minPremium;
  return isTooLow ? `Premium less than ${minPremium} is not allowed` : '';
}
