import { ManagerForm } from '../../../common/quote/manager-code.component';
import { OtherPolicies } from '../../../common/quote/other-policies.component';
import { PricedChoice } from '../../../common/quote/priced-choice';
import { choiceOf } from '../../shared/price-choices';
import { enterOtherPolicies, otherPoliciesIn } from '../../shared/price-screen';
import { TOP_UP } from '../../shared/sold-along';
import { DEDUCTIBLES, VarelTopUpPolicyModel } from '../varel-topup.model';
import { isOfGroupCompany } from '../varel-topup.rules';

interface PremiumEntries {
  others: OtherPolicies;
  manager: ReturnType<ManagerForm['getRawValue']>;
}

export const DEDUCTIBLE: PricedChoice<VarelTopUpPolicyModel, number> = choiceOf(
  'deductibleAmount',
  DEDUCTIBLES,
);
export const SUM: PricedChoice<VarelTopUpPolicyModel, number> = choiceOf('sumInsured', TOP_UP.sums);

/** How the previous insurer's policy was settled; the back end wants it with every such policy. */
const SETTLED_BY = {
  tpaCode: 'Paramount Health Services (TPA) Pvt Ltd',
  tpaPercent: '0.04',
};

export function entriesOf(record: VarelTopUpPolicyModel): PremiumEntries {
  const manager = record.ruvivoDetails;
  return {
    others: otherPoliciesIn(record),
    manager: { code: manager?.ruvivoAccountManagerCode ?? '', name: manager?.lgName ?? '' },
  };
}

export function enter(record: VarelTopUpPolicyModel, { others, manager }: PremiumEntries): void {
  enterOtherPolicies(record, others);
  record.existingInsurerData = record.existingInsurerData.map((one) => ({ ...SETTLED_BY, ...one }));
  record.isPortablePolicy = others.isMoving === 'Yes' ? 'Yes' : 'No';
  const isEmployee = others.isEmployee === 'Yes' || isOfGroupCompany(record);
  record.calculatePremiumData.isKVEmployee = isEmployee ? 'Yes' : 'No';
  if (record.usertype === 'RUVIVOUser') {
    record.ruvivoDetails = { ruvivoAccountManagerCode: manager.code, lgName: manager.name };
  }
}
