import { environment } from '../../../environments/environment';
import { AuthenticationData } from '../../common/common.model';
import { isAgentOf } from '../../common/session/partners';
import { buildingProblems, Costs } from '../shared/building.rules';
import { MOST_FOR_A_PIECE } from '../shared/contents.rules';
import { priceProblem } from '../shared/covers';
import { isYes, sumInsuredOfContents } from '../shared/home.model';
import { fillInForPrice, PlanNames } from '../shared/quote.rules';
import { HomePolicyDetails } from './hemavara.model';

const PLANS: PlanNames = { product: 'Hemavara', building: 'HV01FHM', contents: 'HV01FDP' };
const CAMPAIGNS: Record<string, string> = {
  ruvivoUser: 'ABZ1',
  ostrelUser: 'ABZ1',
  zozezaUser: 'HV05',
};

/** Marks a quote with who sells it. An agent at a point of sale is none of Ruvivo's. */
export function stampSeller(record: HomePolicyDetails, agentId = '', isZozeza: boolean): void {
  const isAtPointOfSale = agentId.includes(environment.agentMarks.pointOfSale);
  if (isAgentOf('ruvivo', agentId) && !isAtPointOfSale) record.usertype = 'ruvivoUser';
  else if (isAgentOf('ostrel', agentId)) record.usertype = 'ostrelUser';
  else record.usertype = isZozeza ? 'zozezaUser' : 'ravododUser';
  record.campaignCode = CAMPAIGNS[record.usertype];
  record.isdirectCustomer = record.usertype === 'ravododUser' ? 'Yes' : 'No';
}

export function sellsForLender({ usertype = '' }: HomePolicyDetails): boolean {
  return ['ruvivoUser', 'zozezaUser'].includes(usertype);
}

/** Of every building; the lenders also want to know when only the contents are insured. */
export function asksForLoan(record: HomePolicyDetails): boolean {
  return !!record.homeProduct.homeShield || sellsForLender(record);
}

/** A partner bank decides what becomes of the proposals of its sellers. */
export function isForBank(record: HomePolicyDetails): boolean {
  return sellsForLender(record) || isAgentOf('ruvivo', record.auth?.agentId);
}

export function costsOf(record: HomePolicyDetails): Costs {
  if (record.usertype === 'ostrelUser') return [0, 7500];
  return [sellsForLender(record) ? 100 : 2000, 7500];
}

/** Fills in what the back end wants to know besides the entries. */
function complete(record: HomePolicyDetails, auth: AuthenticationData = {}): void {
  fillInForPrice(record, auth, PLANS);
  const { homeShield } = record.homeProduct;
  if (homeShield && sellsForLender(record)) homeShield.agentId = auth.agentId;
}

export function prepareContents(
  record: HomePolicyDetails,
  auth?: AuthenticationData,
): readonly string[] {
  complete(record, auth);
  const { homeContent, homeShield } = record.homeProduct;
  const { jewelleryValuablesValue, paintingValuablesValue, perItemLimit } = homeContent!;
  const valuables = [Number(jewelleryValuablesValue ?? 0), Number(paintingValuablesValue ?? 0)];
  const total = sumInsuredOfContents(homeContent!);
  return [
    valuables[0] + valuables[1] > 500000 &&
      'JewelleryValuables and PaintingValuables SI should not exceed 500000',
    !isYes(perItemLimit) &&
      Math.max(...valuables) > MOST_FOR_A_PIECE &&
      'Jewellery and valuables with pieces above ₹1 lakh are insured for up to ₹1 lakh',
    total > 2500000 && 'Total section 2 Sum Insured should not exceed Rs 25 Lakhs',
    total < 100000 && !homeShield && 'Total contents Si should be minimum 100000',
  ].filter((problem) => typeof problem === 'string');
}

/** For a price of what is in the record. The contents were checked where they were entered. */
export function preparePrice(
  record: HomePolicyDetails,
  auth?: AuthenticationData,
): readonly string[] {
  complete(record, auth);
  return record.homeProduct.homeShield ? buildingProblems(record, costsOf(record)) : [];
}

export function premiumProblem(record: HomePolicyDetails): string {
  return priceProblem(record, leastPremium(record));
}

function leastPremium(record: HomePolicyDetails): number {
  const { typeOfPolicy } = record.homeProduct;
  if (typeOfPolicy === 'Home Content') return 100;
  if (typeOfPolicy === 'Both' || record.usertype === 'ravododUser') return 200;
  return sellsForLender(record) ? 100 : 0;
}
