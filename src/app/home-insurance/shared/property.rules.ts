import { isYes } from '../../common/backend/reply-values';
import { toYesNoByExactText } from '../../common/backend/quote-flags';
import { YesNo } from '../../common/common.model';
import {
  toHomeAddressEntries,
  toHomeAddressFields,
  HomeAddress,
  isSameAddress,
} from './home-address';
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

/** Writes the form's entries into the record. `pinCodePlace`: the reply for the PIN code, if the product looks it up. */
export function applyPropertyEntries(
  { homeProduct }: InsuredHome,
  entries: PropertyEntries,
  pinCodePlace?: PinCodePlace,
): void {
  const { floorNumber, isOwner, ...addressEntries } = entries;
  const { homeContent, homeShield, propertyDetails } = homeProduct;
  // If the city's state couldn't be looked up, keeps the record's state for the same city.
  const recordedState =
    (addressEntries.city === propertyDetails.city && propertyDetails.state) || '';
  const address = {
    ...addressEntries,
    state: pinCodePlace?.state || addressEntries.state || recordedState,
  };
  // If the PIN code's district couldn't be looked up, keeps the record's district for the same PIN code.
  const isSamePinCode = String(propertyDetails.pincode || '') === address.pinCode;
  const district =
    pinCodePlace && (pinCodePlace.district || (isSamePinCode && propertyDetails.district) || '');
  const recordAddress = toHomeAddressFields(address);
  const hasAddressChanged = !isSameAddress(
    toHomeAddressEntries(recordAddress),
    toHomeAddressEntries(propertyDetails),
  );
  if (homeShield) homeShield.proposerOwnerSame = isOwner === 'Yes' ? 'Yes' : 'No';
  homeProduct.propertyDetails = {
    ...propertyDetails,
    ...recordAddress,
    ...(pinCodePlace && { district }),
    // An earlier "yes" was about the previous address. The next form asks whether the proposer lives at the new one.
    ...(hasAddressChanged && { commAddrSame: 'no' as const }),
    floorNumber: Number(floorNumber) || undefined,
  };
  if (homeContent?.paintingValuables) {
    // Saved quotes may have "Y" or "N" in this field, but requests need "Yes" or "No".
    homeContent.paintingValuables = isYes(homeContent.paintingValuables) ? 'Yes' : 'No';
  }
}

export function readPaymentDoneFlag({ homeProduct }: HomePremium): YesNo {
  const sections = [homeProduct.homeContent, homeProduct.homeShield];
  return toYesNoByExactText(
    sections.some((section) => toYesNoByExactText(section?.isPaymentDone) === 'Yes'),
  );
}
