import { environment } from '../../../environments/environment';
import { AuthenticationData } from '../../common/common.model';
import { rupees } from '../../common/fields/money';
import { isAgentOf } from '../../common/session/partners';
import { SellerService } from '../../common/session/seller.service';
import { asSoldBy, buildingProblems, Costs } from '../shared/building.rules';
import { priceProblem } from '../shared/covers';
import { pricedPart } from '../shared/home.model';
import { Domvela, DomvelaShield } from './domvela.model';

/** In whose name a quote is made: Ruvivo's sellers share one id, and each keeps their own key. */
export function sellerOf({ agentId, apiKey, apikey }: AuthenticationData = {}): AuthenticationData {
  const id = isAgentOf('ruvivo', agentId) ? environment.agentMarks.ruvivo : agentId;
  return { ...(id && { agentId: id }), ...(apiKey && { apiKey }), ...(apikey && { apikey }) };
}

/** Addresses at Ruvivo's staff domain are refused to other sellers only. */
export function takesStaff(seller: SellerService): boolean {
  const { enableHealthPolicy, enablerozuvuPolicy, enableZOZEZAProducts } = seller.flags();
  return enableHealthPolicy || enablerozuvuPolicy || enableZOZEZAProducts;
}

/** Ruvivo and Zozeza decide what becomes of the proposals of their sellers. */
export function isForBank({ auth, bankinfo }: Domvela): boolean {
  return isAgentOf('ruvivo', auth?.agentId) || !!bankinfo?.bankDetails?.length;
}

export function costsOf(seller: SellerService): Costs {
  return [1500, seller.flags().enablerozuvuPolicy ? 5000 : 7500];
}

/** For how much the compound wall can be insured, and the landscape: 10 to 20 % of the building. */
export function outsideLimits(buildingSI: number): Costs {
  return [Math.round(buildingSI * 0.1), Math.round(buildingSI * 0.2)];
}

export function priceProblems(record: Domvela, seller: SellerService): readonly string[] {
  const { homeShield } = record.homeProduct;
  if (!homeShield) return [];
  return [
    ...buildingProblems(asSoldBy(seller, record), costsOf(seller)),
    ...outsideProblems(homeShield),
  ];
}

function outsideProblems({
  buildingSI = 0,
  compoundwallSI,
  landscapeSI = 0,
}: DomvelaShield): string[] {
  const [least, most] = outsideLimits(buildingSI);
  const sums = { 'compound wall': compoundwallSI, landscape: landscapeSI };
  return Object.entries(sums)
    .filter(([, sum]) => sum && (sum < least || sum > most))
    .map(
      ([name]) =>
        `The ${name} can be insured for ${rupees(least)} to ${rupees(most)}, which is 10 to 20\u00A0% of the building`,
    );
}

export function premiumProblem(record: Domvela): string {
  return priceProblem(record, record.homeProduct.typeOfPolicy === 'Home Content' ? 100 : 200);
}

/** Above this premium, nobody buys without a PAN. */
const MOST_WITHOUT_PAN = 50000;

export function needsPan(record: Domvela): boolean {
  return Number(pricedPart(record)?.premium) > MOST_WITHOUT_PAN;
}
