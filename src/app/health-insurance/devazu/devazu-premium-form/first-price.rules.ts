/*
 * Writes the first form's entries to the record and drops a top-up that no longer fits them. The
 * top-up survives only if the sum insured is unchanged and the family can still buy it.
 */
import { PremiumFormEntries } from '../../../common/quote/premium-form.component';
import { applyFamilyCityAndContact } from '../../shared/first-price';
import { changePlanAndDependentFields } from '../../shared/price-choices';
import { canBuyTopUp } from '../../shared/top-up-offer';
import { removeTopUp } from '../devazu-premium/top-up.rules';
import { DevazuPolicyModel, newDevazuInsured } from '../devazu.model';

export function applyFirstFormEntries(
  record: DevazuPolicyModel,
  entries: PremiumFormEntries,
  createInsured = newDevazuInsured,
): void {
  const { plan, sumInsured } = entries;
  const premiumData = record.calculatePremiumData;
  // Comes first, as `canBuyTopUp` below has to judge the new family.
  applyFamilyCityAndContact(record, entries, createInsured);
  if (plan !== premiumData.planType) changePlanAndDependentFields(record, plan);
  // Has to be compared before the next line overwrites the old sum.
  const isSumChanged = sumInsured !== String(premiumData.sumInsured);
  premiumData.sumInsured = sumInsured;
  if (!isSumChanged && canBuyTopUp(record, new Date())) return;
  if (record.isVTUOpted === 'Yes') record.vtuQuoteId = '';
  removeTopUp(record);
}
