import { Cover } from '../../common/quote/priced-choice';
import {
  CO_PAYMENT,
  createCoverForField,
  ELITE_PLUS,
  HOSPITAL_CASH,
  SUPREME_PLUS,
  TOP_UP_OPTION,
  TREATMENT_ABROAD,
} from '../shared/covers';
import { hasPersonWithHealthCondition } from './readings';
import type { ThpPolicyModel } from './thp.model';

const REQUIRED_COVER_REASON = 'Needed because of the declared illnesses';
const requiredCoverReason = (record: ThpPolicyModel) =>
  hasPersonWithHealthCondition(record) ? REQUIRED_COVER_REASON : '';

/**
 * Covers that depend on the family's health. The price screen offers them, and a separate screen offers them again
 * after the health questions.
 */
export const ADDITIONAL_COVERS: readonly Cover<ThpPolicyModel>[] = [
  {
    ...createCoverForField('isAbcdCoverageSelected', 'ABCD cover'),
    getLockReason: requiredCoverReason,
  },
  createCoverForField('hospitalPlusCoverage', 'Hospital Plus'),
  {
    ...createCoverForField('isHealthNWellnessBenefitCoverageSelected', 'Health and wellness'),
    getLockReason: requiredCoverReason,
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
