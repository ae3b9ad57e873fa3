import { environment } from '../../../environments/environment';
import { AuthenticationData } from '../../common/common.model';
import { rupees } from '../../common/fields/money';
import { isAgentOf } from '../../common/session/partners';
import { SellerService } from '../../common/session/seller.service';
import { AmountRange, buildingProblems, withSeller } from '../shared/building.rules';
import { minPremiumProblem } from '../shared/covers';
import { pricedPart } from '../shared/home.model';
import { Domvela, DomvelaShield } from './domvela.model';

/** In whose name a quote is made: Ruvivo's sellers share one id, and each keeps their own key. */
export function withSharedAgentId({
  agentId,
  apiKey,
  apikey,
}: AuthenticationData = {}): AuthenticationData {
  const id = isAgentOf('ruvivo', agentId) ? environment.agentMarks.ruvivo : agentId;
  return { ...(id && { agentId: id }), ...(apiKey && { apiKey }), ...(apikey && { apikey }) };
}

/** Addresses at Ruvivo's staff domain are refused to other sellers only. */
export function acceptsStaffEmail(seller: SellerService): boolean {
  const { enableHealthPolicy, enablerozuvuPolicy, enableZOZEZAProducts } = seller.flags();
  return enableHealthPolicy || enablerozuvuPolicy || enableZOZEZAProducts;
}

/** Ruvivo and Zozeza decide what becomes of the proposals of their sellers. */
export function isDecidedByBank({ auth, bankinfo }: Domvela): boolean {
  return isAgentOf('ruvivo', auth?.agentId) || !!bankinfo?.bankDetails?.length;
}

export function costLimits(seller: SellerService): AmountRange {
  return [1500, seller.flags().enablerozuvuPolicy ? 5000 : 7500];
}

/** For how much the compound wall can be insured, and the landscape: 10 to 20 % of the building. */
export function outsideLimits(buildingSI: number): AmountRange {
  return [Math.round(buildingSI * 0.1), Math.round(buildingSI * 0.2)];
}

export function pricingProblems(record: Domvela, seller: SellerService): readonly string[] {
  const { homeShield } = record.homeProduct;
  if (!homeShield) return [];
  return [
    ...buildingProblems(withSeller(seller, record), costLimits(seller)),
    ...outsideProblems(homeShield),
  ];
}

function outsideProblems({
  buildingSI = 0,
  compoundwallSI,
  landscapeSI = 0,
}: DomvelaShield): string[] {
  const [min, max] = outsideLimits(buildingSI);
  const sums = { 'compound wall': compoundwallSI, landscape: landscapeSI };
  return Object.entries(sums)
    .filter(([, sum]) => sum && (sum < min || sum > max))
    .map(
      ([name]) =>
        `The ${name} can be insured for ${rupees(min)} to ${rupees(max)}, which is 10 to 20\u00A0% of the building`,
    );
}

export function premiumProblem(record: Domvela): string {
  return minPremiumProblem(record, record.homeProduct.typeOfPolicy === 'Home Content' ? 100 : 200);
}

/** Above this premium, nobody buys without a PAN. */
const MAX_PREMIUM_WITHOUT_PAN = 50000;

export function needsPan(record: Domvela): boolean {
  return Number(pricedPart(record)?.premium) > MAX_PREMIUM_WITHOUT_PAN;
}
