import { isEntryMissing } from '../../common/saved-quote/missing-entries';
import { maxBuildingSum, rentProblems } from './building.rules';
import { HomePolicyRecord, sumInsuredOfContents } from './home.model';
import { lacksSpouseDetails } from './proposer-accident.rules';

type Form =
  'buildingGetQuote' | 'contentsGetQuote' | 'selectPlan' | 'buildingDetails' | 'proposerDetails';

/**
 * The first form that is not filled in; '' when the proposal is complete. `isIncomplete`: those that lack something by
 * the product's own rules.
 */
export function missingForm(
  record: HomePolicyRecord,
  isIncomplete: Partial<Record<Form, boolean>>,
): Form | '' {
  const { homeProduct, proposer } = record;
  const { homeContent, homeShield, propertyDetails: property } = homeProduct;
  const { buildingSI = 0 } = homeShield ?? {};
  const isTooMuch = buildingSI > (maxBuildingSum(record) ?? Infinity);
  // Beside a building, contents of which nothing is insured cost nothing.
  const isContentsFree =
    !!homeShield && homeContent?.premium === 0 && !sumInsuredOfContents(homeContent);
  const isPriced = [isContentsFree ? null : homeContent, homeShield].every(
    (part) => !part || part.premium,
  );
  // The term may have changed while the building was left out.
  const hasLongRent = !isPriced && !!homeShield && rentProblems(homeShield).length > 0;
  const isFinished = !!proposer.addressLine1; // it is asked for last
  const isAnyMissing = (...entries: unknown[]) =>
    entries.some((one) => isEntryMissing(one, isFinished));
  const missing: Record<Form, boolean> = {
    // The form for the contents asks for the price of both.
    buildingGetQuote:
      !!homeShield && (!buildingSI || isTooMuch || hasLongRent || (!isPriced && !homeContent)),
    contentsGetQuote: !!homeContent && !isPriced,
    selectPlan: false,
    buildingDetails: isAnyMissing(property.address1, property.pincode),
    // The KYC register may have told another city, without its PIN code.
    proposerDetails:
      !isFinished ||
      isAnyMissing(proposer.pincode, proposer.mobileNumber, proposer.email) ||
      proposer.nomineFirstName === '' ||
      lacksSpouseDetails(record),
  };
  const forms = Object.keys(missing) as Form[];
  return forms.find((form) => missing[form] || isIncomplete[form]) ?? '';
}
