import { SUM_INSURED } from '../../../environments/insurer/health';
import { joinTexts } from '../../common/summary/facts';
import { HealthPolicyRecord } from './health.model';

/** The cover type of a family that shares one sum insured. */
export const FLOATER = 'Family Floater';
export const INDIVIDUAL = 'Individual';

/** The fields that describe the cover. Not all products have a cover type and a deductible. */
export type RecordWithCover = Pick<HealthPolicyRecord, 'insuredDetailsData'> & {
  calculatePremiumData: HealthPolicyRecord['calculatePremiumData'] & {
    coverageType?: string;
    deductibleAmount?: string;
  };
};

/** Returns "For each person" or "For the whole family", or '' for a single person or an unknown cover type. */
export function getSumInsuredScopeText({
  calculatePremiumData,
  insuredDetailsData,
}: RecordWithCover): string {
  const { coverageType } = calculatePremiumData;
  if (!coverageType || insuredDetailsData.length < 2) return '';
  return coverageType === INDIVIDUAL ? 'For each person' : 'For the whole family';
}

export function getSumInsuredHint(record: RecordWithCover): string {
  return joinTexts([SUM_INSURED, getSumInsuredScopeText(record)], '\n');
}
