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

const FORCED = 'Needed because of the illnesses that you declared';
const forced = (record: ThpPolicyModel) => (hasConditions(record) ? FORCED : '');

/** Those that depend on the health of the family: they are looked at once more after its answers. */
export const ADDITIONAL_COVERS: readonly Cover<ThpPolicyModel>[] = [
  { ...coverSwitch('isAbcdCoverageSelected', 'ABCD cover'), locked: forced },
  coverSwitch('hospitalPlusCoverage', 'Hospital Plus'),
  {
    ...coverSwitch('isHealthNWellnessBenefitCoverageSelected', 'Health and wellness'),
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
