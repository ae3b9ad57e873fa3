import type { EntryAddress } from '../../../environments/environment';
import type { SellerFlags } from './seller-flags';

// Replies about the user who signs in. The field names are those of the insurer's services.

/** Credentials for the motor back end, which the agent portal sends. */
export interface ZividoDetails {
  username?: string;
  password?: string;
}

/** The user, as the agent portal knows them. */
export interface VMUserDetails {
  errMsg?: string | null;
  /** "N" or 0: no access. "C": the user has to choose a new password. */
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

/** The user, as the motor back end knows them. */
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

/** An agent's key for the back ends of the products. */
export interface APIKeyDetails {
  agentid?: string;
  apikey?: string;
  apiKey?: string;
  userName?: string;
  errMsg?: string | null;
}

/** The session of users who come in through a partner's entry, without a sign-in. They share an agent's code. */
export interface PartnerSession {
  /** The address of the partner's entry with its query, or the sign-in page. */
  entry: EntryAddress | `${EntryAddress}?${string}` | '/login';
  agentId: string;
  /** The agent to whom the API key belongs, if not `agentId`. */
  keyAgentId?: string;
  userName?: string;
  flags: Partial<SellerFlags>;
  /** Addresses that the users may open besides their home, with everything below them: "/travel". '' means all. */
  opens: readonly string[];
  /** Set if the users of this session buy for themselves. */
  isCustomer?: true;
  /** What the user has entered at the partner's entry. Other answers start a new session. */
  asked?: { employeeName?: string; employeeCode?: string; employeegroupcompanyName?: string };
}
