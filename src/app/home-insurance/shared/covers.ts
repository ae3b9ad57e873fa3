import { COVERS } from '../../../environments/insurer/homes';
import { isYes } from '../../common/backend/reply-values';
import { Cover } from '../../common/quote/priced-choice';
import { joined } from '../../common/summary/facts';
import { HomePolicyRecord, pricedPart, termOf } from './home.model';

export const ESCALATION: Cover<HomePolicyRecord> = {
  name: 'Escalation benefit',
  note: () =>
    joined(
      [
        COVERS['Escalation benefit'],
        'If you change the number of years, you need this cover to send a link to this quote',
      ],
      '\n',
    ),
  isOffered: (record) => !!record.homeProduct.homeShield && termOf(record) > 1,
  isOn: ({ homeProduct }) => isYes(homeProduct.homeShield?.esclationBenefits),
  turn: ({ homeProduct }, on) => {
    homeProduct.homeShield!.esclationBenefits = on ? 'Yes' : 'No';
  },
};

/** What keeps a customer from getting a link. */
export function linkProblems(record: HomePolicyRecord): readonly string[] {
  return ESCALATION.isOffered!(record) && !ESCALATION.isOn(record)
    ? ['Escalation Benefit is mandatory if Period of insurance is greater than 1']
    : [];
}

/** No policy is sold for less than `least` rupees. */
export function priceProblem(record: HomePolicyRecord, least: number): string {
  const isTooLow = Number(pricedPart(record)?.premium) < least;
  return isTooLow ? `Premium less than ${least} is not allowed` : '';
}
