import { SUM_INSURED } from '../../../environments/insurer/health';
import { joinTexts } from '../../common/summary/facts';
import { HealthPolicyRecord } from './health.model';

/** With a floater the family shares one sum insured. */
export const FLOATER = 'Family Floater';
export const INDIVIDUAL = 'Individual';

/** A health policy, as far as it tells what is insured. Not every product knows the last two. */
export type RecordWithCover = Pick<HealthPolicyRecord, 'insuredDetailsData'> & {
  calculatePremiumData: HealthPolicyRecord['calculatePremiumData'] & {
    coverageType?: string;
    deductibleAmount?: string;
  };
};

/** For whom the sum insured is. There is nothing to tell of one person's, nor where nobody knows it. */
export function sumInsuredScopeText({
  calculatePremiumData,
  insuredDetailsData,
}: RecordWithCover): string {
  const { coverageType } = calculatePremiumData;
  if (!coverageType || insuredDetailsData.length < 2) return '';
  return coverageType === INDIVIDUAL ? 'For each person' : 'For the whole family';
}

/** Beside the sum, while it is chosen. */
export function sumInsuredHint(record: RecordWithCover): string {
  return joinTexts([SUM_INSURED, sumInsuredScopeText(record)], '\n');
}
