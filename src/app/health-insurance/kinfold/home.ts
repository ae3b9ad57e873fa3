/*
 * Translates between the common address format and Kinfold's field names, in both directions.
 * Reading gathers the address from two parts of the record; writing spreads it over them and, if
 * wished, over the nominee's address too.
 */
import { assignKnownFields } from '../../common/assign-to';
import { KycAddress, RegisteredAddress } from '../../common/product/product-kyc';
import { KinfoldModel } from './kinfold.model';

/** Reads and writes the proposer's address. The city is also stored in `product`, because the price depends on it. */
export const KINFOLD_PROPOSER_ADDRESS = {
  // Missing parts become empty strings. The city comes from `product`, not from the copy in
  // `contactDetails`.
  readAddress: ({ contactDetails: contact, product }): RegisteredAddress => ({
    address1: contact.addressOne ?? '',
    address2: contact.addressTwo ?? '',
    address3: contact.addressThree ?? '',
    address4: contact.addressFour ?? '',
    city: product.city,
    state: contact.state ?? '',
    pinCode: contact.pincode ?? '',
  }),
  // Sets the city in both places, so that the price and the contact details agree.
  applyAddress: ({ contactDetails, generalDetails, product, proposerInfo }, home) => {
    product.city = home.city;
    assignKnownFields(contactDetails, {
      addressOne: home.address1,
      addressTwo: home.address2,
      addressThree: home.address3,
      addressFour: home.address4,
      city: home.city,
      state: home.state,
      pincode: home.pinCode,
    } satisfies Partial<KinfoldModel['contactDetails']>);
    // Without this check the nominee's own address would be overwritten. When it is set, the
    // nominee receives address lines one and two, but not three and four.
    if (!proposerInfo.addressCheck) return;
    assignKnownFields(generalDetails, {
      nomineeAddressOne: home.address1,
      nomineeAddressTwo: home.address2,
      nomineeCity: home.city,
      nomineeState: home.state,
      nomineeAddressPincode: home.pinCode,
    } satisfies Partial<KinfoldModel['generalDetails']>);
  },
} satisfies KycAddress<KinfoldModel>;
