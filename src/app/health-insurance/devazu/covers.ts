import { isChild, relationInWords } from '../../common/people/relations';
import { Cover } from '../../common/quote/priced-choice';
import type { DevazuPolicyModel, DevazuPremiumData } from './devazu.model';

const ON_OFF = ['on', 'off'];
const YES_NO = ['Yes', 'No'];

/** Whether a cover is chosen, the back end is told in two different pairs of words. */
const WORDS = {
  hospitalCashbenefitOpted: ON_OFF,
  opttopupOpted: ON_OFF,
  internationalTreatmentOpted: ON_OFF,
  supremePlusCoverSelected: YES_NO,
  elitePlusCoverSelected: YES_NO,
  consumableItemsCoverageOpted: YES_NO,
  isVoluntaryCoPaymentSelected: YES_NO,
  isHealthNWellnessBenefitCoverageSelected: YES_NO,
};
type CoverField = keyof typeof WORDS;

export function isOn(data: DevazuPremiumData, cover: CoverField): boolean {
  return data[cover] === WORDS[cover][0];
}

export function turn(data: DevazuPremiumData, cover: CoverField, on: boolean): void {
  Object.assign(data, { [cover]: WORDS[cover][on ? 0 : 1] });
}

/**
 * Puts the covers in the words that a price is asked for with: a new record has others for some of
 * them.
 */
export function spellCovers(record: DevazuPolicyModel): void {
  const data = record.calculatePremiumData;
  for (const cover of Object.keys(WORDS) as CoverField[]) turn(data, cover, isOn(data, cover));
  settleWellness(record);
}

/** Whether the policy has the wellness benefit follows from the people. */
export function settleWellness(record: DevazuPolicyModel): void {
  const isTaken = peopleWithWellness(record).length > 0;
  turn(record.calculatePremiumData, 'isHealthNWellnessBenefitCoverageSelected', isTaken);
}

/** The share of each claim that the customer pays; 0 for none. */
function chooseCoPayment(record: DevazuPolicyModel, percentage: number): void {
  record.calculatePremiumData.voluntaryCoPaymentPercentage = percentage;
  turn(record.calculatePremiumData, 'isVoluntaryCoPaymentSelected', percentage > 0);
}

function peopleWithWellness({ insuredDetailsData }: DevazuPolicyModel) {
  return insuredDetailsData.filter((one) => one.isHealthNWellnessBenefitCoverageSelected === 'Yes');
}

/** The first two adults get the benefit; others can be chosen where the people are named. */
export function chooseWellness(record: DevazuPolicyModel, on: boolean): void {
  record.insuredDetailsData.forEach((person, at) => {
    const chosen = on && at < 2 && !isChild(person.relationshipWithProposer);
    person.isHealthNWellnessBenefitCoverageSelected = chosen ? 'Yes' : 'No';
    person.healthAndWellnessCover = chosen;
  });
}

const SHARES = ['10%', '20%', '30%'];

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

function upgradeOf(plan: string): string {
  return `Upgrades ${plan}: the plan covers more, the sum insured stays`;
}

export const COVERS: readonly Cover<DevazuPolicyModel>[] = [
  cover('supremePlusCoverSelected', 'Supreme Plus', upgradeOf('Supreme'), 'Supreme'),
  cover('elitePlusCoverSelected', 'Elite Plus', upgradeOf('Elite'), 'Elite'),
  {
    ...cover(
      'hospitalCashbenefitOpted',
      'Hospital cash',
      'Pays a fixed sum for each day in hospital',
    ),
    document: 'hospital.pdf',
  },
  cover(
    'consumableItemsCoverageOpted',
    'Consumable items',
    'Pays for what a treatment uses up: gloves, syringes and the like',
  ),
  cover('internationalTreatmentOpted', 'Treatment abroad', 'Pays hospitals outside India too'),
  cover('opttopupOpted', 'Top-up option', 'Adds to the cover of this policy, without a second one'),
  {
    name: 'Health and wellness',
    note: (record) => {
      const people = peopleWithWellness(record).map((one) =>
        relationInWords(one.relationshipWithProposer),
      );
      return people.length
        ? `For ${people.join(' and ').toLowerCase()}`
        : 'An extra benefit for up to 2 adults';
    },
    isOffered: ({ insuredDetailsData }) =>
      !insuredDetailsData.every((one) => isChild(one.relationshipWithProposer)),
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
      options: () => SHARES,
      of: ({ calculatePremiumData }) => `${calculatePremiumData.voluntaryCoPaymentPercentage}%`,
      choose: (record, share) => chooseCoPayment(record, parseInt(share)),
    },
  },
];
