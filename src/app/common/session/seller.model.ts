/** What the insurer's services tell about whoever signs in. Field names are theirs. */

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

/** The user, as the motor back end knows one. */
export interface IUser {
  username?: string;
  partyCode?: string;
  type?: string;
  email?: string;
  authorites?: readonly { role?: readonly { role?: string }[] }[];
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
