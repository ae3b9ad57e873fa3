import type { EntryAddress } from '../../../environments/environment';
import type { SellerFlags } from './seller-flags';

// What the insurer's services tell about whoever signs in. Field names are theirs.

/** Credentials with which the agent portal lets its users into the motor back end. */
export interface ZividoDetails {
  username?: string;
  password?: string;
}

/** The user, as the agent portal knows one. */
export interface VMUserDetails {
  errMsg?: string | null;
  /** "N" or 0: no access. "C": has to choose a new password. */
  status?: string | number;
  loginId?: string;
  userName?: string;
  quorvelUserId?: string;
  emailId?: string;
  agencyCode?: string;
  sessionId?: string;
  hierarchyRoleTypes?: readonly unknown[];
  zividoCredentials?: ZividoDetails;
}

interface Role {
  role?: string;
}

/** The user, as the motor back end knows one. */
export interface IUser {
  username?: string;
  partyCode?: string;
  type?: string;
  email?: string;
  authorites?: readonly { role?: readonly Role[] | Role }[];
  branches?: unknown;
  partyType?: string;
}

export interface MotorUserSummary {
  userName?: string;
  partyCode?: string;
  userType?: string;
  email?: string;
  authorites?: IUser['authorites'];
  roles: readonly string[];
  branches?: unknown;
  partyType?: string;
}

/** The key that the back ends accept from an agent. */
export interface APIKeyDetails {
  agentid?: string;
  apikey?: string;
  apiKey?: string;
  userName?: string;
  errMsg?: string | null;
}

/** What an entry for a partner's people brings instead of a sign-in. They share an agent's code. */
export interface PartnerSession {
  /** The address of the entry, with its query, or the sign-in. */
  entry: EntryAddress | `${EntryAddress}?${string}` | '/login';
  agentId: string;
  /** Of the key, when it belongs to another agent. */
  keyAgentId?: string;
  userName?: string;
  flags: Partial<SellerFlags>;
  /** What they may open beside their home, by the beginnings of the addresses: '/travel'; '' is all. */
  opens: readonly string[];
  /** They buy for themselves. */
  isCustomer?: true;
  /** What the entry has asked. Somebody else's answers begin another session. */
  asked?: { employeeName?: string; employeeCode?: string; employeegroupcompanyName?: string };
}
