/*
 * Builds the cover for existing diseases on its own record field and lists it before the shared
 * wellness cover.
 */
import { Cover } from '../../common/quote/priced-choice';
import { createCoverForField } from '../shared/covers';
import { WELLNESS } from '../shared/wellness';
import type { VarelTopUpPolicyModel } from './varel-topup.model';

export const EXISTING_DISEASES: Cover<VarelTopUpPolicyModel> = createCoverForField(
  'optionalCoverPEDOpted',
  'Existing diseases',
);
export const COVERS: readonly Cover<VarelTopUpPolicyModel>[] = [EXISTING_DISEASES, WELLNESS];
