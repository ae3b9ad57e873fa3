import { isPaid } from '../../common/record/paid';
import { SellerService } from '../../common/session/seller.service';
import { accidentChoices } from '../shared/accident';
import { lacksSpouse } from '../shared/proposer-accident.rules';
import { lacksBank } from './bank.rules';
import { HomePolicyDetails } from './hemavara.model';

/** Puts a saved quote into a record. */
export function takeSavedQuote(
  record: HomePolicyDetails,
  saved: HomePolicyDetails,
  seller: SellerService,
): void {
  Object.assign(record, saved, { auth: seller.agentFor(saved.auth) });
  const { homeContent } = record.homeProduct;
  const people = homeContent?.listPACoverEmployees;
  if (people?.length) {
    Object.assign(homeContent!, { paCoverEmployees: 'yes', ...accidentChoices(people) });
  }
}

/** The first screen that a saved quote still needs; '' when it is complete. */
export function missingScreen(record: HomePolicyDetails, seller: SellerService): string {
  const { homeProduct, proposer } = record;
  // Customers with a link can't open the screen with the price.
  if (seller.auth() && !isPaid(record) && lacksBank(record)) return 'selectPlan';
  if (!homeProduct.propertyDetails?.address1) return 'buildingDetails';
  const { addressLine1, mobileNumber, email } = proposer;
  const isComplete = addressLine1 && mobileNumber && email && !lacksSpouse(record);
  return isComplete ? '' : 'proposerDetails';
}
