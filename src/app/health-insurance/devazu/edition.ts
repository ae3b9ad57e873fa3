import { InjectionToken } from '@angular/core';
import { ProductService } from '../../common/backend/product.service';
import { Product } from '../../common/record/product';
import { HealthPremium, SavedHealthProposal } from '../shared/health-replies';
import { SavedQuote } from '../shared/saved-quote';
import { DevazuPolicyModel } from './devazu.model';

export type DevazuBackEnd = ProductService<
  DevazuPolicyModel,
  HealthPremium,
  SavedHealthProposal,
  SavedQuote<DevazuPolicyModel>
>;

// Devazu is sold in more than one edition, on the same screens. Which one it is, and with which back end,
// says the route (`devazuRoutes`): the screens take both from here.
export const PRODUCT = new InjectionToken<Product<DevazuPolicyModel>>('Edition of Devazu');
export const BACK_END = new InjectionToken<DevazuBackEnd>('Back end of the edition');
