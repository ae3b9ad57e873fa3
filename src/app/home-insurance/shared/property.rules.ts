import { YesNo } from '../../common/common.model';
import { Address } from '../../common/people/identity';
import { HomePremium } from './home-replies';
import { HomeProduct, isYes, PropertyDetails } from './home.model';

/** Home products keep the area apart from the lines of an address. */
export type HomeAddress = Address & { area: string };

export interface PropertyEntries extends HomeAddress {
  floorNumber: string;
}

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

/** A saved quote may have no property yet. */
export function propertyEntries(property?: PropertyDetails | null): PropertyEntries {
  return { ...addressEntries(property ?? {}), floorNumber: String(property?.floorNumber || '') };
}

export function enterProperty(product: HomeProduct, entries: PropertyEntries): void {
  const { floorNumber, ...address } = entries;
  const { homeContent } = product;
  product.propertyDetails = {
    ...product.propertyDetails,
    ...addressToSend(address),
    commAddrSame: 'no', // the proposer's address is asked for on its own
    floorNumber: Number(floorNumber) || undefined,
  };
  if (homeContent) {
    // Saved quotes have "Y"
    homeContent.paintingValuables = isYes(homeContent.paintingValuables) ? 'Yes' : 'No';
  }
}

/** The back end notes it with either section. */
export function isPaid({ homeProduct }: HomePremium): YesNo {
  const sections = [homeProduct.homeContent, homeProduct.homeShield];
  return sections.some((section) => section?.isPaymentDone === 'Yes') ? 'Yes' : 'No';
}
