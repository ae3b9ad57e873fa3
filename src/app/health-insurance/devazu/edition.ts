import { InjectionToken } from '@angular/core';
import { Product } from '../../common/product/product';
import * as health from '../shared/health-sale-settings';
import { DevazuPolicyModel } from './devazu.model';

/** Devazu is sold in more than one edition, on the same screens. In this the editions differ. */
export interface Edition extends health.HealthSaleSettings<DevazuPolicyModel> {
  createInsured(relation: string): DevazuPolicyModel['insuredDetailsData'][number];
  /** Marks a quote with who sells it. */
  setSalesChannel(
    record: DevazuPolicyModel,
    agentId: string | undefined,
    isNewQuote: boolean,
  ): void;
  /** A second policy, VarelTopUp, can be bought along with it. */
  sellsTopUp: boolean;
  /** Ruvivo's staff choose whether the policy renews by itself. */
  asksAutoRenewal: boolean;
  /** A quote is handed out only once all about it is told. */
  sharesOnlyCompleted: boolean;
  /** The premium that the customer's link names. */
  premiumInLink(record: DevazuPolicyModel): number;
  /** Asks before the KYC register is searched without a PAN. */
  asksForPan?: true;
}

type Token<T> = InjectionToken<T>;

export const PRODUCT = health.PRODUCT as Token<Product<DevazuPolicyModel>>;
export const BACK_END = health.BACK_END as Token<health.HealthBackEnd<DevazuPolicyModel>>;
export const EDITION = health.SALE_SETTINGS as Token<Edition>;
