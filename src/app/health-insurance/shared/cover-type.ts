import { SUM_INSURED_HINT } from '../../../environments/insurer/health';
import { joinTexts } from '../../common/summary/facts';
import { HealthPolicyRecord } from './health.model';

/** The cover type of a family that shares one sum insured. */
export const FLOATER = 'Family Floater';
export const INDIVIDUAL = 'Individual';

/** Not all products have a cover type and a deductible. */
export type RecordWithCover = Pick<HealthPolicyRecord, 'insuredDetailsData'> & {
  calculatePremiumData: HealthPolicyRecord['calculatePremiumData'] & {
    coverageType?: string;
    deductibleAmount?: string;
  };
};

export function getSumInsuredScopeText({
  calculatePremiumData,
  insuredDetailsData,
}: RecordWithCover): string {
  const { coverageType } = calculatePremiumData;
  if (!coverageType || insuredDetailsData.length < 2) return '';
  return coverageType === INDIVIDUAL ? 'For each person' : 'For the whole family';
}

export function getSumInsuredHint(record: RecordWithCover): string {
  return joinTexts([SUM_INSURED_HINT, getSumInsuredScopeText(record)], '\n');
}
