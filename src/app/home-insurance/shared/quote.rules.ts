import { AuthenticationData } from '../../common/common.model';
import { HomePolicyRecord, termOf } from './home.model';

/** What the back end calls a product and the plans of its sections. */
export interface PlanNames {
  product: string;
  building: string;
  contents: string;
}

/** Fills in what the back ends want to know for a price besides the entries. */
export function fillInForPrice(
  record: HomePolicyRecord,
  auth: AuthenticationData,
  { product, building, contents }: PlanNames,
): void {
  const { homeProduct } = record;
  const { homeShield, homeContent } = homeProduct;
  const isCombo = !!homeShield && !!homeContent;
  Object.assign(record, { auth, process: 'ProposerCommunicationDetails' });
  Object.assign(homeProduct, { product, isCombo });
  if (homeShield) {
    homeShield.planName = building;
    homeShield.twentyPersentageOfSI = isCombo ? 'yes' : 'no';
  }
  if (homeContent) {
    homeContent.planName = contents;
    homeContent.periodOfInsurance = termOf(record);
  }
}
