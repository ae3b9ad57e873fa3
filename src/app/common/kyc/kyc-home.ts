import { normalizeText } from '../product/describe';
import { KycDetails, RegisteredHome } from '../product/product-kyc';

/** Whether the KYC register has somebody in another town. A town alone is no address. */
export function hasOtherTown(
  { city: entered }: Partial<RegisteredHome>,
  { address1, city }: KycDetails,
): boolean {
  return !!(address1 && city) && normalizeText(entered) !== normalizeText(city);
}

/** "Pune 411038". Not all back ends know PIN codes. */
export function townInWords({ city, pinCode }: Partial<RegisteredHome>): string {
  return [city, pinCode].filter(Boolean).join(' ');
}

/** Where the register says that somebody lives. It knows no PIN codes. */
export function registeredHome(details: KycDetails): RegisteredHome {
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
