import { isEntryMissing } from '../../common/saved-quote/missing-entries';
import { getMaxBuildingSum, getRentCoverErrors } from './building.rules';
import { getContentsSumInsured, HomePolicyRecord } from './home.model';
import { isCoveredSpouseIncomplete } from './proposer-accident.rules';

type HomeForm =
  'buildingGetQuote' | 'contentsGetQuote' | 'selectPlan' | 'buildingDetails' | 'proposerDetails';

/** Returns the first form that lacks an entry, or '' if the proposal is complete. */
export function findFirstIncompleteForm(
  record: HomePolicyRecord,
  formsFailingProductChecks: Partial<Record<HomeForm, boolean>>,
): HomeForm | '' {
  const { homeProduct, proposer } = record;
  const { homeContent, homeShield, propertyDetails: property } = homeProduct;
  const { buildingSI = 0 } = homeShield ?? {};
  const exceedsMaxSum = buildingSI > (getMaxBuildingSum(record) ?? Infinity);
  // If the building is insured too, contents without any insured goods cost 0, so their price isn't missing.
  const areContentsFreeOfCharge =
    !!homeShield && homeContent?.premium === 0 && !getContentsSumInsured(homeContent);
  const areSectionsPriced = [areContentsFreeOfCharge ? null : homeContent, homeShield].every(
    (section) => !section || section.premium,
  );
  // Rent covers can be longer than the policy if the term was changed while the building wasn't insured.
  const hasTooLongRentCover =
    !areSectionsPriced && !!homeShield && getRentCoverErrors(homeShield).length > 0;
  const isProposerEntered = !!proposer.addressLine1; // the address is asked for last
  const isAnyEntryMissing = (...entries: unknown[]) =>
    entries.some((entry) => isEntryMissing(entry, isProposerEntered));
  const isFormIncomplete: Record<HomeForm, boolean> = {
    // If contents are insured too, the price is requested in their form.
    buildingGetQuote:
      !!homeShield &&
      (!buildingSI || exceedsMaxSum || hasTooLongRentCover || (!areSectionsPriced && !homeContent)),
    contentsGetQuote: !!homeContent && !areSectionsPriced,
    selectPlan: false,
    buildingDetails: isAnyEntryMissing(property.address1, property.pincode),
    // The PIN code can be missing if the address comes from the KYC register.
    proposerDetails:
      !isProposerEntered ||
      isAnyEntryMissing(proposer.pincode, proposer.mobileNumber, proposer.email) ||
      proposer.nomineFirstName === '' ||
      isCoveredSpouseIncomplete(record),
  };
  const forms = Object.keys(isFormIncomplete) as HomeForm[];
  return forms.find((form) => isFormIncomplete[form] || formsFailingProductChecks[form]) ?? '';
}
