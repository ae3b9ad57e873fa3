import type { EntryAddress } from '../../../environments/environment';
import type { SellerFlags } from './seller-flags';

// Types of the replies about the user who signs in. The field names are those of the insurer's services.

/** The user's credentials for the motor back end. The agent portal sends them when the user signs in. */
export interface ZividoDetails {
  username?: string;
  password?: string;
}

/** The signed-in user's data from the agent portal. */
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

/** The signed-in user's data from the motor back end. */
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

export interface APIKeyDetails {
  agentid?: string;
  apikey?: string;
  apiKey?: string;
  userName?: string;
  errMsg?: string | null;
}

/**
 * The session of users who open the app from a partner's start page and don't sign in. They all share one agent code.
 */
export interface PartnerSession {
  /** The address of the partner's start page, with its query. "/login" for test sessions, which skip the sign-in. */
  entry: EntryAddress | `${EntryAddress}?${string}` | '/login';
  agentId: string;
  /** The agent who owns the API key. By default, this is `agentId`. */
  keyAgentId?: string;
  userName?: string;
  flags: Partial<SellerFlags>;
  /**
   * URL paths that the users can open in addition to their home screen. "/travel" includes all paths below it, and ''
   * allows all paths.
   */
  opens: readonly string[];
  isCustomer?: true;
  /** The employee who uses the session. Another employee gets a new session. */
  asked?: { employeeName?: string; employeeCode?: string; employeegroupcompanyName?: string };
}
