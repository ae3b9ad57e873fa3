import { normalizeForComparison } from '../product/describe';
import { KycDetails, RegisteredAddress } from '../product/product-kyc';

/**
 * Whether the KYC register has an address in another town than the entered one. False if the register has no complete
 * address.
 */
export function differsFromRegisteredTown(
  { city: enteredCity }: Partial<RegisteredAddress>,
  { address1, city }: KycDetails,
): boolean {
  return (
    !!(address1 && city) && normalizeForComparison(enteredCity) !== normalizeForComparison(city)
  );
}

export function formatTownAndPinCode({ city, pinCode }: Partial<RegisteredAddress>): string {
  return [city, pinCode].filter(Boolean).join(' ');
}

/** Leaves the PIN code empty, because the KYC register has none. */
export function toRegisteredHome(kycDetails: KycDetails): RegisteredAddress {
  const {
    address1 = '',
    address2 = '',
    address3 = '',
    address4 = '',
    city,
    state = '',
  } = kycDetails;
  return {
    address1,
    address2,
    address3,
    address4,
    city: capitalizeWords(city),
    state,
    pinCode: '',
  };
}

/** Changes "KOCHI" to "Kochi", because most back ends don't recognise cities in capitals. */
function capitalizeWords(text = ''): string {
  return text.toLowerCase().replace(/(?<!\p{L})\p{L}/gu, (first) => first.toUpperCase());
}
