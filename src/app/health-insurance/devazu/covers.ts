import { Cover } from '../../common/quote/priced-choice';
import {
  CO_PAYMENT,
  CONSUMABLES,
  ELITE_PLUS,
  HOSPITAL_CASH,
  isSwitchedOn,
  setSwitch,
  SUPREME_PLUS,
  TOP_UP_OPTION,
  TREATMENT_ABROAD,
} from '../shared/covers';
import { WELLNESS } from '../shared/wellness';
import type { DevazuPolicyModel, DevazuPremiumData } from './devazu.model';

export const COVERS: readonly Cover<DevazuPolicyModel>[] = [
  SUPREME_PLUS,
  ELITE_PLUS,
  HOSPITAL_CASH,
  CONSUMABLES,
  TREATMENT_ABROAD,
  TOP_UP_OPTION,
  WELLNESS,
  CO_PAYMENT,
];

const SWITCH_FIELDS = [
  'hospitalCashbenefitOpted',
  'opttopupOpted',
  'internationalTreatmentOpted',
  'supremePlusCoverSelected',
  'elitePlusCoverSelected',
  'consumableItemsCoverageOpted',
  'isHealthNWellnessBenefitCoverageSelected',
  'isVoluntaryCoPaymentSelected',
] as const;

/**
 * Returns the price data with the switch values that the back end expects: "on" and "off" for some covers, "Yes" and
 * "No" for others.
 */
export function withNormalizedSwitches(premiumData: DevazuPremiumData): DevazuPremiumData {
  const normalizedData = { ...premiumData };
  for (const field of SWITCH_FIELDS)
    setSwitch(normalizedData, field, isSwitchedOn(premiumData, field));
  return normalizedData;
}
