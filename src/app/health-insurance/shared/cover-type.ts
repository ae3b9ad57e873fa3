import { SUM_INSURED } from '../../../environments/insurer/health';
import { joinTexts } from '../../common/summary/facts';
import { HealthPolicyRecord } from './health.model';

/** With this cover type, the family shares one sum insured. */
export const FLOATER = 'Family Floater';
export const INDIVIDUAL = 'Individual';

/** The fields that describe the cover. Not every product has a cover type and a deductible. */
export type RecordWithCover = Pick<HealthPolicyRecord, 'insuredDetailsData'> & {
  calculatePremiumData: HealthPolicyRecord['calculatePremiumData'] & {
    coverageType?: string;
    deductibleAmount?: string;
  };
};

/** "For each person" or "For the whole family"; '' for a single person or an unknown cover type. */
export function sumInsuredScopeText({
  calculatePremiumData,
  insuredDetailsData,
}: RecordWithCover): string {
  const { coverageType } = calculatePremiumData;
  if (!coverageType || insuredDetailsData.length < 2) return '';
  return coverageType === INDIVIDUAL ? 'For each person' : 'For the whole family';
}

export function sumInsuredHint(record: RecordWithCover): string {
  return joinTexts([SUM_INSURED, sumInsuredScopeText(record)], '\n');
}
