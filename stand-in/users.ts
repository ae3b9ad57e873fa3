import { createHash } from 'node:crypto';
import { Refusal } from './core';
import { SIGN_INS } from './sign-ins';

export interface User {
  loginId: string;
  password: string;
  /** "C" if the user has to choose a new password, "N" if the user has no access. */
  status: 'Y' | 'C' | 'N';
  expired: boolean;
  name: string;
  emailId: string;
  agentId: string;
  apiKey: string;
  partyCode: string;
  roles: string[];
}

const ALL_ROLES = ['4001', '435', '4002', '510', '10027', '10028', '10079', '501'];

type Details = Pick<User, 'name' | 'agentId'> & Partial<User>;

/**
 * Data of the users in sign-ins.ts, by user name. The app recognises partner banks by a part of the
 * agent id, or by the party code.
 */
const DETAILS: Record<string, Details> = {
  agent: { name: 'Priya Nair', agentId: 'VM318204', roles: ALL_ROLES },
  ruvivo: { name: 'Anil Deshmukh', agentId: 'RUVIVO0417' },
  ostrel: { name: 'Meera Iyer', agentId: 'OSTREL0032', roles: ['501', '435'] },
  rozuvu: { name: 'Sanjay Kulkarni', agentId: 'PLM00518', roles: ['501', '435'] },
  zozeza: { name: 'Farah Khan', agentId: 'UA102233', partyCode: 'UA487909' },
  pointofsale: { name: 'Lakshmi Pillai', agentId: 'PO318822', roles: ALL_ROLES },
  finance: { name: 'Imran Shaikh', agentId: 'QG318530', roles: ALL_ROLES },
  papers: { name: 'Suresh Pawar', agentId: 'ME000151' },
  callcentre: { name: 'Joseph Mathew', agentId: 'MF104477', partyCode: 'MF261276' },
  expired: { name: 'Kavita Rao', agentId: 'VM318377', roles: ALL_ROLES, expired: true },
  newcomer: { name: 'Rohit Sharma', agentId: 'VM318961', roles: ALL_ROLES, status: 'C' },
  refused: { name: 'Deepak Verma', agentId: 'VM317002', status: 'N' },
};

const CLIENT_API_KEY = 'Hk7pLw2NcTx9Rb5Fq8Mz1Dv6Gs3=';
/**
 * Agent ids that any seller's request can contain in place of the seller's own id. The API key then
 * shows who the seller is.
 */
const NAMED_FOR_OTHERS = ['RORO', 'RUVIVO', 'NH647740'];
export const GROUP_COMPANIES = ['ZQ166992', 'AQQPK983', 'AON96179', 'TBXC3344'];
/**
 * Agent id for customers whom the partner bank Rozuvu sends to the app, and for its employees
 * without a sign-in.
 */
export const ROZUVU = 'LL557474';
/** Agent ids for users without a sign-in. Requests with these ids contain the app's own API key. */
const BUILT_IN_AGENTS = [
  'VM204142',
  'RZ499680',
  'YT960142',
  ROZUVU,
  ...NAMED_FOR_OTHERS,
  ...GROUP_COMPANIES,
];

/**
 * Names of the agents of the partner bank Zozeza, by agent code. These agents share one sign-in.
 */
export const ZOZEZA_AGENTS: Record<string, string> = { ZA2041: 'Firoz Shaikh' };

let users = allUsers();

function allUsers(): User[] {
  return SIGN_INS.map(({ userName, password }) => {
    const details = DETAILS[userName];
    return {
      loginId: userName,
      password,
      status: 'Y',
      expired: false,
      emailId: `${details.name.toLowerCase().replace(' ', '.')}@example.com`,
      apiKey: createHash('sha1').update(details.agentId).digest('base64'),
      partyCode: details.agentId,
      roles: [],
      ...details,
    };
  });
}

export function userByLogin(loginId: string): User | undefined {
  return users.find((user) => user.loginId === loginId.toLowerCase());
}

/** Finds an agent by login id, agent id or party code. */
export function agent(
  code: string,
): { agentid: string; apikey: string; userName: string } | undefined {
  if (BUILT_IN_AGENTS.includes(code)) {
    return { agentid: code, apikey: CLIENT_API_KEY, userName: 'mdxkynjjwb' };
  }
  const user =
    userByLogin(code in ZOZEZA_AGENTS ? 'zozeza' : code) ??
    users.find((one) => [one.agentId, one.partyCode].includes(code));
  return user && { agentid: user.agentId, apikey: user.apiKey, userName: motorName(user) };
}

/** The agent's id and API key in the body of product requests. */
export interface AuthenticationBlock {
  agentId?: string;
  apiKey?: string;
  apikey?: string;
  userName?: string;
}

export function blockOf(code: string) {
  const { agentid, apikey, userName } = agent(code)!;
  return { agentId: agentid, apikey, userName };
}

/** Returns the seller's own id. If the request has an id from `NAMED_FOR_OTHERS`, the API key shows who the seller is. */
export function authorise({ agentId = '', apiKey, apikey = apiKey }: AuthenticationBlock = {}) {
  const seller = NAMED_FOR_OTHERS.includes(agentId) && users.find((one) => one.apiKey === apikey);
  const known = agent(seller ? seller.agentId : agentId);
  if (!known || known.apikey !== apikey) {
    throw new Refusal('Unknown agent or API key', 'E-0401');
  }
  return known.agentid;
}

export function agentOfKey(apiKey: string): string {
  const user = users.find((one) => one.apiKey === apiKey);
  if (!user && apiKey !== CLIENT_API_KEY) throw new Refusal('Unknown API key');
  return user?.agentId ?? 'VM204142';
}

/** Returns the name with which the user signs in to the back end for vehicles. */
export function motorName(user: User): string {
  return `m${user.loginId}`;
}

export function forgetPasswords(): void {
  users = allUsers();
}
