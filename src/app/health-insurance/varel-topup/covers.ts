import { Cover } from '../../common/quote/priced-choice';
import { coverSwitch } from '../shared/covers';
import { WELLNESS } from '../shared/wellness';
import type { VarelTopUpPolicyModel } from './varel-topup.model';

export const EXISTING_DISEASES: Cover<VarelTopUpPolicyModel> = coverSwitch(
  'optionalCoverPEDOpted',
  'Existing diseases',
);
export const COVERS: readonly Cover<VarelTopUpPolicyModel>[] = [EXISTING_DISEASES, WELLNESS];
