import { Cover } from '../../common/quote/priced-choice';
import {
  CO_PAYMENT,
  CONSUMABLES,
  ELITE_PLUS,
  HOSPITAL_CASH,
  isOn,
  SUPREME_PLUS,
  TOP_UP_OPTION,
  TREATMENT_ABROAD,
  turn,
} from '../shared/covers';
import { settleWellness, WELLNESS } from '../shared/wellness';
import type { DevazuPolicyModel } from './devazu.model';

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

const SWITCHES = [
  'hospitalCashbenefitOpted',
  'opttopupOpted',
  'internationalTreatmentOpted',
  'supremePlusCoverSelected',
  'elitePlusCoverSelected',
  'consumableItemsCoverageOpted',
  'isVoluntaryCoPaymentSelected',
] as const;

/**
 * Puts the covers in the words that a price is asked for with: a new record has others for some of
 * them.
 */
export function spellCovers(record: DevazuPolicyModel): void {
  const data = record.calculatePremiumData;
  for (const cover of SWITCHES) turn(data, cover, isOn(data, cover));
  settleWellness(record);
}
