import { isYes } from '../../common/backend/reply-values';
import { toStrictYesNo } from '../../common/backend/quote-flags';
import { YesNo } from '../../common/common.model';
import { toHomeAddressEntries, toRecordAddress, HomeAddress, isSameAddress } from './home-address';
import { HomePremium } from './home-replies';
import { HomePolicyRecord } from './home.model';
import { PinCodePlace } from './pin-code-look-up';

export interface PropertyEntries extends HomeAddress {
  floorNumber: string;
  /** Whether the proposer owns the building: "Yes" or "No". */
  isOwner: string;
}

type InsuredHome = Pick<HomePolicyRecord, 'homeProduct'>;

export function getPropertyEntries({ homeProduct }: InsuredHome): PropertyEntries {
  const { homeShield, propertyDetails } = homeProduct;
  return {
    ...toHomeAddressEntries(propertyDetails),
    floorNumber: String(propertyDetails.floorNumber || ''),
    isOwner: isYes(homeShield?.proposerOwnerSame) ? 'Yes' : 'No',
  };
}

/** `place`: what is known about the PIN code, if the product looks it up. */
export function applyPropertyEntries(
  { homeProduct }: InsuredHome,
  entries: PropertyEntries,
  place?: PinCodePlace,
): void {
  const { floorNumber, isOwner, ...addressEntries } = entries;
  const { homeContent, homeShield, propertyDetails } = homeProduct;
  // If the city couldn't be looked up, its known state stays as long as the city is the same.
  const knownState = (addressEntries.city === propertyDetails.city && propertyDetails.state) || '';
  const address = { ...addressEntries, state: place?.state || addressEntries.state || knownState };
  // If the same PIN code couldn't be looked up again, the known district stays.
  const isSamePinCode = String(propertyDetails.pincode || '') === address.pinCode;
  const district = place && (place.district || (isSamePinCode && propertyDetails.district) || '');
  const sentAddress = toRecordAddress(address);
  const isMoved = !isSameAddress(
    toHomeAddressEntries(sentAddress),
    toHomeAddressEntries(propertyDetails),
  );
  if (homeShield) homeShield.proposerOwnerSame = isOwner === 'Yes' ? 'Yes' : 'No';
  homeProduct.propertyDetails = {
    ...propertyDetails,
    ...sentAddress,
    ...(place && { district }),
    // After a change of the address, the next form asks again whether the proposer lives there. Otherwise, a "yes" from
    // another sales channel stays.
    ...(isMoved && { commAddrSame: 'no' as const }),
    floorNumber: Number(floorNumber) || undefined,
  };
  if (homeContent?.paintingValuables) {
    // Saved quotes have "Y" or "N".
    homeContent.paintingValuables = isYes(homeContent.paintingValuables) ? 'Yes' : 'No';
  }
}

/** Either section can say that the quote is paid. */
export function readPaymentDone({ homeProduct }: HomePremium): YesNo {
  const sections = [homeProduct.homeContent, homeProduct.homeShield];
  return toStrictYesNo(sections.some((section) => toStrictYesNo(section?.isPaymentDone) === 'Yes'));
}
