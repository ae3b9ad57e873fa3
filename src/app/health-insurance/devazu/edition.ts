import { InjectionToken } from '@angular/core';
import { Registry } from '../../common/backend/policy-services-client';
import { ProductService } from '../../common/backend/product.service';
import { HealthPart } from '../../common/medical/medical.rules';
import { Product } from '../../common/record/product';
import { HealthPremium, SavedHealthProposal } from '../shared/health-replies';
import { SavedQuote } from '../shared/saved-quote';
import { DevazuInsured, DevazuPolicyModel } from './devazu.model';

export type DevazuBackEnd = ProductService<
  DevazuPolicyModel,
  HealthPremium,
  SavedHealthProposal,
  SavedQuote<DevazuPolicyModel>
>;

/** In what the editions differ beside their product and back end. */
export interface Edition {
  health: HealthPart<DevazuPolicyModel>;
  /** Marks a quote with who sells it. */
  stampSeller(record: DevazuPolicyModel, agentId: string | undefined, isNew: boolean): void;
  newMember(relation: string): DevazuInsured;
  /** A second policy, VarelTopUp, can be bought along with it. */
  sellsTopUp: boolean;
  /** The premium that the customer's link names. */
  linkedPremium(record: DevazuPolicyModel): number;
  /** Whether a saved quote whose people are not named yet goes on at the first form. */
  resumesAtStart: boolean;
  /** Who tells of banks and receipts, if not the agent portal. */
  registry?: Registry;
  /** Asks before a proposal goes out without a PAN. */
  asksForPan?: true;
}

// Devazu is sold in more than one edition, on the same screens. Which one it is, and with which back end,
// says the route (`devazuRoutes`): the screens take all three from here.
export const PRODUCT = new InjectionToken<Product<DevazuPolicyModel>>('Edition of Devazu');
export const EDITION = new InjectionToken<Edition>('What is its own');
export const BACK_END = new InjectionToken<DevazuBackEnd>('Back end of the edition');
