/*
 * Converts addresses between three shapes: the insured home's fields, the proposer's fields with
 * their `addressLine` names, and the form's entries with text for every field. The proposer's
 * functions rename the lines and leave the rest to the functions for the home's address. Other
 * functions fill in lines that a reply left out, or build texts for display.
 */
import { assignKnownFields } from '../../common/assign-to';
import { addEmptyTextDefaults } from '../../common/backend/reply-values';
import { Address } from '../../common/people/identity';
import { formatAddress, joinTexts } from '../../common/summary/facts';
import { HomePolicyRecord, HomeProposer, PropertyDetails } from './home.model';

/** An address with its area, which home products store separately from the address lines. */
export type HomeAddress = Address & { area: string };

/**
 * Gives each entry a text, in a fixed order that `isSameAddress` relies on. A pincode of 0 becomes
 * an empty text, and 400001 becomes "400001".
 */
export function toHomeAddressEntries(address: Omit<PropertyDetails, 'commAddrSame'>): HomeAddress {
  const { address1, address2, address3, address4, area, city, state, pincode } = address;
  return {
    address1: address1 ?? '',
    address2: address2 ?? '',
    address3: address3 ?? '',
    address4: address4 ?? '',
    area: area ?? '',
    city: city ?? '',
    state: state ?? '',
    pinCode: String(pincode || ''),
  };
}

/**
 * The form has no district, so the city is sent as the district too. An empty `pinCode` becomes 0,
 * which `toHomeAddressEntries` turns back into an empty text.
 */
export function toHomeAddressFields({ pinCode, ...address }: HomeAddress) {
  return { ...address, district: address.city, pincode: Number(pinCode) };
}

/**
 * Adds the address lines that a reply omits because they are empty. Otherwise, the record would keep these lines of its
 * previous address.
 */
export function addMissingAddressLines(address: PropertyDetails): PropertyDetails {
  const emptyLines = { address2: '', address3: '', address4: '', area: '' };
  // Without a first line there is no address to complete, so the object is returned as it is.
  return address.address1 ? addEmptyTextDefaults(address, emptyLines) : address;
}

export function addMissingProposerAddressLines<P extends HomeProposer>(proposer: P): P {
  const emptyLines = { addressLine2: '', addressLine3: '', addressLine4: '', area: '' };
  return proposer.addressLine1
    ? addEmptyTextDefaults(proposer, emptyLines as Partial<P>)
    : proposer;
}

export function getInsuredAddressText({
  homeProduct,
}: Pick<HomePolicyRecord, 'homeProduct'>): string {
  const { address1, address2, address3, address4, area, city, pincode } =
    homeProduct.propertyDetails;
  if (!address1) return '';
  return formatAddress([address1, address2, address3, address4, area], city, pincode);
}

export function getSameAddressLabel({
  homeProduct,
}: Pick<HomePolicyRecord, 'homeProduct'>): string {
  const { address1, city } = homeProduct.propertyDetails;
  const address = joinTexts([address1, city]);
  // If there is neither a first line nor a city, the label ends without the colon.
  return `Lives in the insured home${address && `: ${address}`}`;
}

export function getProposerAddressEntries(proposer: HomeProposer): HomeAddress {
  return toHomeAddressEntries({
    ...proposer,
    address1: proposer.addressLine1,
    address2: proposer.addressLine2,
    address3: proposer.addressLine3,
    address4: proposer.addressLine4,
  });
}

/**
 * Changes the proposer in place. The four lines are renamed, while area, city, state, district and
 * the numeric pincode keep the names from `toHomeAddressFields`.
 */
export function setProposerAddress(proposer: HomeProposer, address: HomeAddress): void {
  const { address1, address2, address3, address4, ...otherAddressFields } =
    toHomeAddressFields(address);
  assignKnownFields(proposer, {
    ...otherAddressFields,
    addressLine1: address1,
    addressLine2: address2,
    addressLine3: address3,
    addressLine4: address4,
  } satisfies Partial<HomeProposer>);
}

/**
 * The JSON texts match only if both objects list their fields in the same order, so compare
 * results of `toHomeAddressEntries`. Differences in case or spaces count as different addresses.
 */
export function isSameAddress(first: HomeAddress, second: HomeAddress): boolean {
  return JSON.stringify(first) === JSON.stringify(second);
}
