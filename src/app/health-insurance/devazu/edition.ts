import { InjectionToken } from '@angular/core';
import { Product } from '../../common/record/product';
import * as health from '../shared/health-sale';
import { DevazuPolicyModel } from './devazu.model';

/** Devazu is sold in more than one edition, on the same screens. In this the editions differ. */
export interface Edition extends health.HealthSale<DevazuPolicyModel> {
  newMember(relation: string): DevazuPolicyModel['insuredDetailsData'][number];
  /** Marks a quote with who sells it. */
  stampSeller(record: DevazuPolicyModel, agentId: string | undefined, isNew: boolean): void;
  /** A second policy, VarelTopUp, can be bought along with it. */
  sellsTopUp: boolean;
  /** Ruvivo's staff choose whether the policy renews by itself. */
  asksRenewal: boolean;
  /** A quote is handed out only once all about it is told. */
  sharesAfterForm: boolean;
  /** The premium that the customer's link names. */
  linkedPremium(record: DevazuPolicyModel): number;
  /** Asks before the KYC register is searched without a PAN. */
  asksForPan?: true;
}

type Typed<T> = InjectionToken<T>;

export const PRODUCT = health.PRODUCT as Typed<Product<DevazuPolicyModel>>;
export const BACK_END = health.BACK_END as Typed<health.HealthBackEnd<DevazuPolicyModel>>;
export const EDITION = health.SALE as Typed<Edition>;
