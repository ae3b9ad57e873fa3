import { isYes } from '../../common/backend/reply-values';
import { toStrictYesNo } from '../../common/backend/quote-flags';
import { YesNo } from '../../common/common.model';
import { homeAddressEntries, addressToSend, HomeAddress, isSameAddress } from './home-address';
import { HomePremium } from './home-replies';
import { HomePolicyRecord } from './home.model';
import { PinCodePlace } from './pin-code-look-up';

export interface PropertyEntries extends HomeAddress {
  floorNumber: string;
  /** Whether the building is the proposer's own. */
  isOwner: string;
}

type InsuredHome = Pick<HomePolicyRecord, 'homeProduct'>;

export function propertyEntries({ homeProduct }: InsuredHome): PropertyEntries {
  const { homeShield, propertyDetails } = homeProduct;
  return {
    ...homeAddressEntries(propertyDetails),
    floorNumber: String(propertyDetails.floorNumber || ''),
    isOwner: isYes(homeShield?.proposerOwnerSame) ? 'Yes' : 'No',
  };
}

/** `place`: what the PIN code tells of it, where that is looked up. */
export function applyPropertyEntries(
  { homeProduct }: InsuredHome,
  entries: PropertyEntries,
  place?: PinCodePlace,
): void {
  const { floorNumber, isOwner, ...addressEntries } = entries;
  const { homeContent, homeShield, propertyDetails } = homeProduct;
  // Nobody may be able to look the city up: as long as it stays, so does its state.
  const knownState = (addressEntries.city === propertyDetails.city && propertyDetails.state) || '';
  const address = { ...addressEntries, state: place?.state || addressEntries.state || knownState };
  // Without an answer about the same PIN code, what is known of it stays.
  const isSamePinCode = String(propertyDetails.pincode || '') === address.pinCode;
  const district = place && (place.district || (isSamePinCode && propertyDetails.district) || '');
  const sentAddress = addressToSend(address);
  const isMoved = !isSameAddress(
    homeAddressEntries(sentAddress),
    homeAddressEntries(propertyDetails),
  );
  if (homeShield) homeShield.proposerOwnerSame = isOwner === 'Yes' ? 'Yes' : 'No';
  homeProduct.propertyDetails = {
    ...propertyDetails,
    ...sentAddress,
    ...(place && { district }),
    // The proposer's address is asked for on its own. What was saved elsewhere stays as long as the property does.
    ...(isMoved && { commAddrSame: 'no' as const }),
    floorNumber: Number(floorNumber) || undefined,
  };
  if (homeContent?.paintingValuables) {
    // Saved quotes have "Y"
    homeContent.paintingValuables = isYes(homeContent.paintingValuables) ? 'Yes' : 'No';
  }
}

/** The back end notes it with either section. */
export function readPaymentDone({ homeProduct }: HomePremium): YesNo {
  const sections = [homeProduct.homeContent, homeProduct.homeShield];
  return toStrictYesNo(sections.some((section) => toStrictYesNo(section?.isPaymentDone) === 'Yes'));
}
