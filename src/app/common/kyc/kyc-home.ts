import { normalizeText } from '../product/describe';
import { KycDetails, RegisteredAddress } from '../product/product-kyc';

/** Whether the KYC register has somebody in another town. A town alone is no address. */
export function hasOtherTown(
  { city: entered }: Partial<RegisteredAddress>,
  { address1, city }: KycDetails,
): boolean {
  return !!(address1 && city) && normalizeText(entered) !== normalizeText(city);
}

/** "Pune 411038". Not all back ends know PIN codes. */
export function townText({ city, pinCode }: Partial<RegisteredAddress>): string {
  return [city, pinCode].filter(Boolean).join(' ');
}

/** Where the register says that somebody lives. It knows no PIN codes. */
export function registeredHome(details: KycDetails): RegisteredAddress {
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

/** Registers often write in capitals, and back ends don't know "KOCHI". */
function capitalizeWords(city = ''): string {
  return city.toLowerCase().replace(/(?<!\p{L})\p{L}/gu, (first) => first.toUpperCase());
}
