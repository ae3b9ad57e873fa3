import { assignTo } from '../../common/assign-to';
import { withEmptyTexts } from '../../common/backend/reply-values';
import { Address } from '../../common/people/identity';
import { addressOf } from '../../common/summary/facts';
import { HomePolicyRecord, HomeProposer, PropertyDetails } from './home.model';

/** Home products keep the area apart from the lines of an address. */
export type HomeAddress = Address & { area: string };

export function addressEntries(place: Omit<PropertyDetails, 'commAddrSame'>): HomeAddress {
  const { address1, address2, address3, address4, area, city, state, pincode } = place;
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

export function addressToSend({ pinCode, ...address }: HomeAddress) {
  return { ...address, district: address.city, pincode: Number(pinCode) };
}

/** Whoever has moved may have fewer lines of an address. A reply can leave out those that are empty. */
export function withEmptyLines(place: PropertyDetails): PropertyDetails {
  const lines = { address2: '', address3: '', address4: '', area: '' };
  return place.address1 ? withEmptyTexts(place, lines) : place;
}

/** The same where the proposer lives. */
export function withEmptyProposerLines<P extends HomeProposer>(proposer: P): P {
  const lines = { addressLine2: '', addressLine3: '', addressLine4: '', area: '' };
  return proposer.addressLine1 ? withEmptyTexts(proposer, lines as Partial<P>) : proposer;
}

/** Where the insured home is; '' until it is asked. */
export function insuredAddressInWords({
  homeProduct,
}: Pick<HomePolicyRecord, 'homeProduct'>): string {
  const { address1, address2, address3, address4, area, city, pincode } =
    homeProduct.propertyDetails;
  if (!address1) return '';
  return addressOf([address1, address2, address3, address4, area], city, pincode);
}

/** Where the proposer lives. */
export function proposerAddress(proposer: HomeProposer): HomeAddress {
  return addressEntries({
    ...proposer,
    address1: proposer.addressLine1,
    address2: proposer.addressLine2,
    address3: proposer.addressLine3,
    address4: proposer.addressLine4,
  });
}

export function setProposerAddress(proposer: HomeProposer, home: HomeAddress): void {
  const { address1, address2, address3, address4, ...place } = addressToSend(home);
  assignTo(proposer, {
    ...place,
    addressLine1: address1,
    addressLine2: address2,
    addressLine3: address3,
    addressLine4: address4,
  } satisfies Partial<HomeProposer>);
}

export function isSameAddress(one: HomeAddress, other: HomeAddress): boolean {
  return JSON.stringify(one) === JSON.stringify(other);
}
