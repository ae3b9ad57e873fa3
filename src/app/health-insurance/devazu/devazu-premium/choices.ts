import { Choice, Cover } from '../../../common/quote/premium-settings';
import { DevazuPolicyModel } from '../devazu.model';
import {
  chooseCoPayment,
  chooseWellness,
  CoverField,
  isOn,
  peopleWithWellness,
  turn,
} from './premium.rules';

const SHARES = ['10%', '20%', '30%'];

type ChoiceField = 'planType' | 'sumInsured' | 'periodOfInsurance' | 'installmentTerm';

/** A choice that is one field of the record. */
export function choice<O>(field: ChoiceField, options: readonly O[]): Choice<DevazuPolicyModel, O> {
  return {
    options,
    of: ({ calculatePremiumData }) => calculatePremiumData[field] ?? '',
    choose: ({ calculatePremiumData }, option) => {
      calculatePremiumData[field] = option;
    },
  };
}

/** A cover that is one switch of the record. */
function cover(field: CoverField, name: string, note: string, plan = ''): Cover<DevazuPolicyModel> {
  return {
    name,
    note: () => note,
    isOffered: ({ calculatePremiumData }) => !plan || calculatePremiumData.planType === plan,
    isOn: ({ calculatePremiumData }) => isOn(calculatePremiumData, field),
    turn: ({ calculatePremiumData }, on) => turn(calculatePremiumData, field, on),
  };
}

export const COVERS: readonly Cover<DevazuPolicyModel>[] = [
  cover('supremePlusCoverSelected', 'Supreme Plus', 'More cover within this plan', 'Supreme'),
  cover('elitePlusCoverSelected', 'Elite Plus', 'More cover within this plan', 'Elite'),
  cover('hospitalCashbenefitOpted', 'Hospital cash', 'A fixed sum for each day in hospital'),
  cover('consumableItemsCoverageOpted', 'Consumable items', 'Gloves, syringes and the like'),
  cover('internationalTreatmentOpted', 'Treatment abroad', 'In hospitals outside India'),
  cover('opttopupOpted', 'Top-up option', 'Raises the cover of this policy'),
  {
    name: 'Health and wellness',
    note: (record) => {
      const people = peopleWithWellness(record).map((one) => one.relationshipWithProposer);
      return people.length ? `For ${people.join(' and ').toLowerCase()}` : 'For up to 2 people';
    },
    isOn: (record) => peopleWithWellness(record).length > 0,
    turn: chooseWellness,
  },
  {
    name: 'Pay a share yourself',
    note: () => 'You pay a part of each claim, and less for the policy',
    isOn: ({ calculatePremiumData }) => isOn(calculatePremiumData, 'isVoluntaryCoPaymentSelected'),
    turn: (record, on) => chooseCoPayment(record, on ? parseInt(SHARES[0]) : 0),
    amount: {
      label: 'Your share',
      options: SHARES,
      of: ({ calculatePremiumData }) => `${calculatePremiumData.voluntaryCoPaymentPercentage}%`,
      choose: (record, share) => chooseCoPayment(record, parseInt(share)),
    },
  },
];
