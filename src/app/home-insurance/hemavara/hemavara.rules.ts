import { hasUnnamed } from '../shared/proposer-accident.rules';
import { HomePolicyDetails } from './hemavara.model';

/** The first screen that a saved quote still needs; 'quoteSummary' when it is complete. */
export function firstUnfinishedScreen({ homeProduct, proposer }: HomePolicyDetails): string {
  if (!homeProduct.propertyDetails?.address1) return 'buildingDetails';
  const { addressLine1, mobileNumber, email } = proposer;
  const isComplete = addressLine1 && mobileNumber && email && !hasUnnamed(homeProduct);
  return isComplete ? 'quoteSummary' : 'proposerDetails';
}
