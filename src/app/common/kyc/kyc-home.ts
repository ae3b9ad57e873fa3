import { KycDetails, KycHome, RegisteredHome } from '../record/product-kyc';
import { registeredHome } from './kyc-details';

/** What somebody has to be told after a KYC check, and where, if not on the summary. */
export interface Told {
  message: string;
  /** The screen that asks for the PIN code: the register has none. */
  screen?: string;
}

/** The check isn't made again for another address. */
const STAYS = 'Is that address out of date? Correct it once more, and it stays';
const NOW_REGISTERED = `The address is now the one in the KYC register. ${STAYS}`;

/** Whether the register has the proposer in another city. */
export function isElsewhere({ city }: Partial<RegisteredHome>, details: KycDetails): boolean {
  return !!details.city && !isSame(details.city, city);
}

/** The register's address replaces the one in `entered`: nothing of that stays but its PIN code. */
export function takeHome<R>(home: KycHome<R>, entered: R, record: R, details: KycDetails): Told {
  if (!details.address1) return { message: '' }; // a city alone is no address
  const before = home.of(entered);
  const { pinCode, city, ...lines } = registeredHome(details);
  const hasMoved = isElsewhere(before, details);
  const state = details.state || before.state || '';
  home.enter(record, { ...lines, city: city || before.city, state });
  if (hasMoved && before.pinCode) home.enter(record, { pinCode });
  if (hasMoved && home.screen) return { message: newHome(city, state), screen: home.screen };
  const isKnown = !hasMoved && isSame(streetOf(lines), streetOf(before));
  return { message: isKnown ? '' : NOW_REGISTERED };
}

export function newHome(city: string, state: string): string {
  return (
    `The KYC register has the address in ${city}, ${state}. ` +
    'The proposal now goes by that. Please enter the PIN code there. ' +
    STAYS
  );
}

function streetOf({ address1, address2, address3, address4 }: Partial<RegisteredHome>): string {
  return [address1, address2, address3, address4].filter(Boolean).join(' ');
}

/** Registers often write in capitals. */
function isSame(text: string, other = ''): boolean {
  return text.toUpperCase() === other.toUpperCase();
}
