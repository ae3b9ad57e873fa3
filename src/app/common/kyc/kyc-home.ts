import { normalizeText } from '../product/describe';
import { KycDetails, RegisteredAddress } from '../product/product-kyc';

/** Whether the KYC register has an address in another town. A town without a street is no address. */
export function hasOtherTown(
  { city: entered }: Partial<RegisteredAddress>,
  { address1, city }: KycDetails,
): boolean {
  return !!(address1 && city) && normalizeText(entered) !== normalizeText(city);
}

/** "Pune 411038", or "Pune" without a PIN code. */
export function townText({ city, pinCode }: Partial<RegisteredAddress>): string {
  return [city, pinCode].filter(Boolean).join(' ');
}

/** Returns the address from the KYC register, which has no PIN codes. */
export function toRegisteredHome(details: KycDetails): RegisteredAddress {
  const { address1 = '', address2 = '', address3 = '', address4 = '', city, state = '' } = details;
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

/** Changes "KOCHI" to "Kochi", because back ends don't know cities in capitals. */
function capitalizeWords(city = ''): string {
  return city.toLowerCase().replace(/(?<!\p{L})\p{L}/gu, (first) => first.toUpperCase());
}
