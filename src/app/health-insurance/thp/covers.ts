import { Cover } from '../../common/quote/priced-choice';
import {
  CO_PAYMENT,
  coverSwitch,
  ELITE_PLUS,
  HOSPITAL_CASH,
  SUPREME_PLUS,
  TOP_UP_OPTION,
  TREATMENT_ABROAD,
} from '../shared/covers';
import { hasConditions } from './readings';
import type { ThpPolicyModel } from './thp.model';

const FORCED = 'Needed with the conditions that you told us about';
const forced = (record: ThpPolicyModel) => (hasConditions(record) ? FORCED : '');

const ABCD: Cover<ThpPolicyModel> = {
  ...coverSwitch('isAbcdCoverageSelected', 'ABCD cover', ''),
  note: ({ insuredDetailsData: people }) =>
    people.length && people.every((one) => one.medicalDetails?.medicalQuestionSix === 'No')
      ? 'By the health answers nobody needs it today. You can still choose it'
      : 'Pays for asthma, blood pressure, cholesterol and diabetes from the first day',
  locked: forced,
};

/** Those that depend on the health of the family: they are looked at once more after its answers. */
export const ADDITIONAL_COVERS: readonly Cover<ThpPolicyModel>[] = [
  ABCD,
  coverSwitch(
    'hospitalPlusCoverage',
    'Hospital Plus',
    'Pays for what a stay in hospital costs besides the treatment',
  ),
  {
    ...coverSwitch(
      'isHealthNWellnessBenefitCoverageSelected',
      'Health and wellness',
      'Check-ups and help to stay well',
    ),
    locked: forced,
  },
  CO_PAYMENT,
];

export const COVERS: readonly Cover<ThpPolicyModel>[] = [
  SUPREME_PLUS,
  ELITE_PLUS,
  HOSPITAL_CASH,
  TREATMENT_ABROAD,
  TOP_UP_OPTION,
  ...ADDITIONAL_COVERS,
];
