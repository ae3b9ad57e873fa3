/*
 * Holds Domvela's rules for quotes: the credentials in requests, limits for insured sums, the
 * lowest premium, and when a bank's approval or a PAN is needed. The functions keep no state and
 * work only from the record, seller or sum passed to them. Checks of the building's entries return
 * a list of messages, which is empty if nothing has to be corrected.
 */
import { environment } from '../../../environments/environment';
import { AuthenticationData } from '../../common/common.model';
import { formatRupees } from '../../common/fields/money';
import { isAgentIdOfPartner } from '../../common/session/partners';
import { SellerService } from '../../common/session/seller.service';
import { AmountRange, getBuildingErrors, withSellerAuth } from '../shared/building.rules';
import { getMinPremiumError } from '../shared/covers';
import { getPolicyPrice } from '../shared/home.model';
import { Domvela, DomvelaShield } from './domvela.model';

/** Returns the seller's agent id and key for requests. Ruvivo's sellers share one agent id, but have their own keys. */
export function toRequestAuth({
  agentId,
  apiKey,
  apikey,
}: AuthenticationData = {}): AuthenticationData {
  const requestAgentId = isAgentIdOfPartner('ruvivo', agentId)
    ? environment.agentMarks.ruvivo
    : agentId;
  // Spreading an empty or missing value adds no field, so the result has only the credentials that
  // exist. The two spellings of the key are passed on separately, each under its own name.
  return {
    ...(requestAgentId && { agentId: requestAgentId }),
    ...(apiKey && { apiKey }),
    ...(apikey && { apikey }),
  };
}

/** Whether a Ruvivo staff address is accepted as the customer's e-mail address. */
export function acceptsStaffEmail(sellerService: SellerService): boolean {
  const { enableHealthPolicy, enablerozuvuPolicy, enableZOZEZAProducts } =
    sellerService.getSellerFlags();
  return enableHealthPolicy || enablerozuvuPolicy || enableZOZEZAProducts;
}

/**
 * Whether the seller's bank approves the proposal itself, as Ruvivo and Zozeza do. Only Zozeza's quotes have
 * `bankDetails`.
 */
export function needsBankApproval({ auth, bankinfo }: Domvela): boolean {
  return isAgentIdOfPartner('ruvivo', auth?.agentId) || !!bankinfo?.bankDetails?.length;
}

/**
 * Sellers of Rozuvu may enter 1500 to 5000, all others 1500 to 7500.
 */
export function getSquareFootCostLimits(sellerService: SellerService): AmountRange {
  return [1500, sellerService.getSellerFlags().enablerozuvuPolicy ? 5000 : 7500];
}

/**
 * Rounds both limits to whole numbers: a building sum of 1234567 gives 123457 and 246913.
 */
export function getWallAndLandscapeLimits(buildingSI: number): AmountRange {
  return [Math.round(buildingSI * 0.1), Math.round(buildingSI * 0.2)];
}

/**
 * A policy without a section for the building has nothing to check and gets an empty list.
 */
export function getBuildingEntryErrors(
  record: Domvela,
  sellerService: SellerService,
): readonly string[] {
  const { homeShield } = record.homeProduct;
  if (!homeShield) return [];
  return [
    ...getBuildingErrors(
      withSellerAuth(sellerService, record),
      getSquareFootCostLimits(sellerService),
    ),
    ...getWallAndLandscapeErrors(homeShield),
  ];
}

/**
 * A sum that is missing or 0 is skipped, so neither item has to be insured. With a building sum of
 * 2000000 the limits are 200000 and 400000: a wall for 150000 gets a message, one for 400000
 * doesn't. Without a building sum both limits are 0, so any positive sum gets a message.
 */
function getWallAndLandscapeErrors({
  buildingSI = 0,
  compoundwallSI,
  landscapeSI = 0,
}: DomvelaShield): string[] {
  const [min, max] = getWallAndLandscapeLimits(buildingSI);
  const wallAndLandscapeSums = { 'compound wall': compoundwallSI, landscape: landscapeSI };
  return Object.entries(wallAndLandscapeSums)
    .filter(([, sum]) => sum && (sum < min || sum > max))
    .map(
      ([name]) =>
        `The ${name} can be insured for ${formatRupees(min)} to ${formatRupees(max)}, which is 10 to 20\u00A0% of the building`,
    );
}

/**
 * A policy for the contents alone has a minimum of 100, the other types 200.
 */
export function getLowPremiumError(record: Domvela): string {
  return getMinPremiumError(record, record.homeProduct.typeOfPolicy === 'Home Content' ? 100 : 200);
}

const MAX_PREMIUM_WITHOUT_PAN = 50000;

/**
 * Without a price, `Number(undefined)` is NaN and the comparison is false, so no PAN is needed
 * yet.
 */
export function needsPan(record: Domvela): boolean {
  return Number(getPolicyPrice(record)?.premium) > MAX_PREMIUM_WITHOUT_PAN;
}
