/*
 * Works out for which partner a user sells and which flags partners and roles bring. The partner
 * is sought in the login ID, then in the agent ID, and last by the party code, and the first hit
 * wins. Role flags are looked up separately and merged.
 */
import { environment } from '../../../environments/environment';
import { assignKnownFields } from '../assign-to';
import { SellerFlags } from './seller-flags';

export type Partner = 'ruvivo' | 'ostrel' | 'rozuvu' | 'zozeza' | 'callCentre';

/** The IDs of a partner's agents contain the partner's mark, such as "RUVIVO". */
export function isAgentIdOfPartner(
  partner: keyof typeof environment.agentMarks,
  agentId = '',
): boolean {
  // Only the ID is converted to upper case, so a mark in the environment has to be in upper case
  // to match.
  return agentId.toUpperCase().includes(environment.agentMarks[partner]);
}

/** Returns the partner for which the user sells, or undefined for an agent of the insurer. */
export function findPartnerOfUser(
  loginId: string,
  agentId?: string,
  partyCode?: string,
): Partner | undefined {
  if (isAgentIdOfPartner('ruvivo', loginId)) return 'ruvivo';
  const partnerBank = (['ruvivo', 'ostrel', 'rozuvu'] as const).find((bank) =>
    isAgentIdOfPartner(bank, agentId),
  );
  return partnerBank ?? findPartnerByPartyCode(partyCode);
}

function findPartnerByPartyCode(partyCode?: string): Partner | undefined {
  // Party codes have to match exactly, including upper and lower case, unlike the marks in agent
  // IDs.
  if (partyCode === environment.ZOZEZA_PARTY_CODE) return 'zozeza';
  return partyCode === environment.CALL_CENTRE_PARTY_CODE ? 'callCentre' : undefined;
}

export const PARTNER_FLAGS: Readonly<Record<Partner, Partial<SellerFlags>>> = {
  ruvivo: { enableruvivoProducts: true, enableDevazuandhmv: true },
  ostrel: { enableostrelProducts: true },
  rozuvu: { enablerozuvuPolicy: true },
  zozeza: { enableZOZEZAProducts: true },
  callCentre: { enableCallcenterProducts: true },
};

const ISSUE_FLAGS: Partial<SellerFlags> = {
  enableTravelPolicy: true,
  enableCarPolicy: true,
  enableTwoWheelerPolicy: true,
};
const SEARCH_FLAGS: Partial<SellerFlags> = {
  enableTravelSearch: true,
  enableCarSearch: true,
  enableTwoWheelerSearch: true,
};
/**
 * Object keys are strings at run time, so the role 4001 and the role '4001' find the same entry.
 */
const ROLE_FLAGS: Readonly<Record<string, Partial<SellerFlags>>> = {
  4001: SEARCH_FLAGS,
  10028: SEARCH_FLAGS,
  4002: ISSUE_FLAGS,
  10027: ISSUE_FLAGS,
  435: { enableHomeSearch: true, enableHealthSearch: true },
  510: { enableIssueHomePolicy: true },
  501: { enableHealthPolicy: true },
  10079: { enableCovidPolicy: true, enableCovidSearch: true },
};

export function getSellerFlagsOfRoles(
  roleCodes: readonly (string | number)[],
): Partial<SellerFlags> {
  // Roles add up: 435, 510 and 10079 together give five flags. An unknown role yields undefined
  // here and adds none. The empty target keeps the shared constants out of the merge.
  return assignKnownFields(
    {} as Partial<SellerFlags>,
    ...roleCodes.map((role) => ROLE_FLAGS[role]),
  );
}
