import { PremiumFormEntries } from '../../../common/quote/premium-form.component';
import { enterFamily } from '../../shared/first-price';
import { choosePlan } from '../../shared/price-choices';
import { canBuyTopUp } from '../../shared/top-up-offer';
import { dropTopUp } from '../devazu-premium/top-up.rules';
import { DevazuPolicyModel, newDevazuInsured } from '../devazu.model';

export function enterFirstPrice(
  record: DevazuPolicyModel,
  entries: PremiumFormEntries,
  newMember = newDevazuInsured,
): void {
  const { plan, sumInsured } = entries;
  const data = record.calculatePremiumData;
  enterFamily(record, entries, newMember);
  if (plan !== data.planType) choosePlan(record, plan);
  const isOtherSum = sumInsured !== String(data.sumInsured);
  data.sumInsured = sumInsured;
  if (!isOtherSum && canBuyTopUp(record, new Date())) return;
  if (record.isVTUOpted === 'Yes') record.vtuQuoteId = '';
  dropTopUp(record);
}
