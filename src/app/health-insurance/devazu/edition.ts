import { InjectionToken } from '@angular/core';
import { Product } from '../../common/product/product';
import * as health from '../shared/health-sale-settings';
import { DevazuPolicyModel } from './devazu.model';

/** The differences between the editions of Devazu, which share their screens. */
export interface Edition extends health.HealthSaleSettings<DevazuPolicyModel> {
  createInsured(relation: string): DevazuPolicyModel['insuredDetailsData'][number];
  setSalesChannel(
    record: DevazuPolicyModel,
    agentId: string | undefined,
    isNewQuote: boolean,
  ): void;
  /** Whether the top-up policy VarelTopUp can be added. */
  sellsTopUp: boolean;
  /** Whether Ruvivo's staff can choose if the policy renews automatically. */
  asksAutoRenewal: boolean;
  /** Whether a quote can be shared only when the price screen is completed. */
  sharesOnlyCompleted: boolean;
  premiumInLink(record: DevazuPolicyModel): number;
  /** Whether customers have to confirm that they continue without a PAN. */
  asksForPan?: true;
}

type Token<T> = InjectionToken<T>;

export const PRODUCT = health.PRODUCT as Token<Product<DevazuPolicyModel>>;
export const BACK_END = health.BACK_END as Token<health.HealthBackEnd<DevazuPolicyModel>>;
export const EDITION = health.SALE_SETTINGS as Token<Edition>;
