import { InjectionToken } from '@angular/core';
import { Product } from '../../common/product/product';
import * as health from '../shared/health-sale-settings';
import { DevazuPolicyModel } from './devazu.model';

/**
 * The settings that differ between Devazu's edition for sellers and its edition for customers, which use the same
 * screens.
 */
export interface Edition extends health.HealthSaleSettings<DevazuPolicyModel> {
  createInsured(relation: string): DevazuPolicyModel['insuredDetailsData'][number];
  setSalesChannel(
    record: DevazuPolicyModel,
    agentId: string | undefined,
    isNewQuote: boolean,
  ): void;
  sellsTopUp: boolean;
  /** Whether the price screen asks staff of the bank Ruvivo if the policy should renew automatically. */
  asksAutoRenewal: boolean;
  requiresCompleteFormToShare: boolean;
  getPremiumForLink(record: DevazuPolicyModel): number;
  asksToContinueWithoutPan?: true;
}

type Token<T> = InjectionToken<T>;

export const PRODUCT = health.PRODUCT as Token<Product<DevazuPolicyModel>>;
export const BACK_END = health.BACK_END as Token<health.HealthBackEnd<DevazuPolicyModel>>;
export const EDITION = health.SALE_SETTINGS as Token<Edition>;
