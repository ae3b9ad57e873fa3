import { inject, Injectable } from '@angular/core';
import { environment } from '../../../environments/environment';
import { assignKnownFields } from '../assign-to';
import { AuthenticationData } from '../common.model';
import { Globals } from './globals';
import { ModelDataService } from './model-data.service';
import { KEYS_KEPT_FOR_NEXT_USER } from './page-models';
import { isAgentIdOfPartner } from './partners';
import { SellerFlags } from './seller-flags';
import { PartnerSession } from './seller.model';

/** The current user's session, and what the user may sell. */
@Injectable({ providedIn: 'root' })
export class SellerService {
  private readonly globals = inject(Globals);
  private readonly pageModels = inject(ModelDataService);

  /**
   * Returns the credentials for requests to the products' back ends. Undefined for customers who have opened a link,
   * but not for customers in a partner's session. Use `isCustomer` to recognize customers.
   */
  getAuthData(): AuthenticationData | undefined {
    return this.pageModels.getPageModel('auth');
  }

  /**
   * Returns the agent under whose code the sale of a saved quote continues. This is the signed-in seller, even if
   * another agent made the quote. For customers with a link and users in a partner's session, it is the agent who made
   * the quote.
   */
  getSellingAgent(quoteCreator: AuthenticationData = {}): AuthenticationData {
    if (this.canTakeOverQuoteOf(quoteCreator.agentId)) return this.getAuthData()!;
    const linkedQuoteAgent = this.pageModels.getPageModel('quoteAgent');
    return completeAgentData(
      quoteCreator,
      linkedQuoteAgent?.agentId === quoteCreator.agentId ? linkedQuoteAgent : undefined,
    );
  }

  canTakeOverQuoteOf(creatorId?: string): boolean {
    const auth = this.getAuthData();
    return !!auth && (!this.getPartnerSession() || !creatorId || creatorId === auth.agentId);
  }

  isAgentOf(partner: Parameters<typeof isAgentIdOfPartner>[0]): boolean {
    return isAgentIdOfPartner(partner, this.getAuthData()?.agentId);
  }

  /** Whether the user is in a partner's session, or is an agent of a partner bank. */
  isPartnerUser(): boolean {
    return !!sessionStorage.getItem('partnerAccess');
  }

  /** Whether the user is a customer, either with a link or in a partner's session for customers. */
  isCustomer(): boolean {
    return this.canOpenHomeScreen() ? !!this.getPartnerSession()?.isCustomer : !this.getAuthData();
  }

  /**
   * Returns the partner's session that the user is in, if any. Many users share its agent code, so they must not see
   * that agent's quotes and receipts, nor other people's policies.
   */
  getPartnerSession(): PartnerSession | undefined {
    return this.pageModels.getPageModel('partnerSession');
  }

  /** False for customers who have opened a link. */
  canOpenHomeScreen(): boolean {
    return !!sessionStorage.getItem('currentVMUser') || this.isPartnerUser();
  }

  /**
   * Whether the user can open the screen at this address. Customers with a link can open only the screens for
   * customers, and users in a partner's session only that session's products.
   */
  canOpenAddress(address: string): boolean {
    const isCustomerScreen = address
      .split('/')
      .some((segment) => this.globals.getSummaryPage.includes(segment));
    if (isCustomerScreen || address in environment.entries) return true;
    const partnerSession = this.getPartnerSession();
    return partnerSession
      ? [getPartnerHomeScreenAddress(partnerSession.entry), ...partnerSession.opens].some(
          (allowedPath) => isAddressWithin(allowedPath, address),
        )
      : this.canOpenHomeScreen();
  }

  isPartnerHomeScreen(address: string): boolean {
    const partnerSession = this.getPartnerSession();
    return !!partnerSession && address === getPartnerHomeScreenAddress(partnerSession.entry);
  }

  /**
   * Returns where to redirect a user who can't open `address`: to the partner session's home screen, to a partner's
   * start page, or to the sign-in page.
   */
  getRedirectAddress(address: string): string {
    const partnerSession = this.getPartnerSession();
    if (partnerSession) return getPartnerHomeScreenAddress(partnerSession.entry);
    const matchingEntry = Object.entries(environment.entries).find(([entry, home]) =>
      [entry, getFirstPathSegment(home)].some(
        (startPath) => startPath !== '/' && isAddressWithin(startPath, address),
      ),
    );
    return matchingEntry?.[0] ?? '/login';
  }

  /** Returns what the user may sell. `Globals` has the same flags, but loses them in a reload. */
  getSellerFlags(): Readonly<SellerFlags> {
    return this.pageModels.getPageModel('globals') ?? this.globals;
  }

  /** Sets what the user may sell, until the session ends. Flags that are left out get their initial value. */
  replaceSellerFlags(flags: Partial<SellerFlags>): void {
    this.pageModels.setPageModel(
      'globals',
      assignKnownFields(this.globals, new SellerFlags(), flags),
    );
  }

  /** Copies the signed-in user from session storage into `Globals`. Call this after a reload. */
  restoreUserFromStorage(): void {
    this.globals.VMUSERDTO = this.pageModels.getPageModel('currentVMUserDTO');
    this.globals.APIKEYDTO = this.pageModels.getPageModel('apiKeyDTO');
    this.globals.USERDTO = this.pageModels.getPageModel('currentUserDTO');
  }

  /** Starts the session of the user who has just signed in. */
  setAuthData(): void {
    const { APIKEYDTO: apiKeyDetails, VMUSERDTO: user } = this.globals;
    const userName = user?.zividoCredentials?.username;
    if (!userName || !(apiKeyDetails?.apikey || apiKeyDetails?.agentid)) return;
    this.startSessionWithCredentials({
      agentId: apiKeyDetails.agentid,
      apikey: apiKeyDetails.apikey,
      userName,
    });
  }

  /**
   * Starts a partner's session, and ends any other session. If the same session is already open, nothing changes, so
   * that the user can continue the sale.
   */
  startPartnerSession(session: PartnerSession): void {
    if (JSON.stringify(session) === JSON.stringify(this.getPartnerSession())) return;
    this.endSession(...KEYS_KEPT_FOR_NEXT_USER);
    const { agentId, keyAgentId = agentId, userName = environment.PARTNER_USER } = session;
    const apikey = environment.CLIENT_API_KEY;
    this.globals.APIKEYDTO = { agentid: keyAgentId, apiKey: apikey, apikey, userName };
    this.globals.roleModules = 'localTest';
    this.startSessionWithCredentials({ agentId, apikey, userName });
    sessionStorage.setItem('partnerAccess', 'true');
    this.replaceSellerFlags(session.flags);
    const employeeDetails = Object.entries(session.asked ?? {}) as [
      keyof NonNullable<PartnerSession['asked']>,
      string,
    ][];
    for (const [key, answer] of employeeDetails) this.pageModels.setPageModel(key, answer);
    this.pageModels.setPageModel('partnerSession', session);
  }

  endSession(...keysToKeep: readonly string[]): void {
    for (const key of Object.keys(sessionStorage)) {
      if (!keysToKeep.includes(key)) sessionStorage.removeItem(key);
    }
    const clearedUserData = { VMUSERDTO: undefined, APIKEYDTO: undefined, USERDTO: undefined };
    assignKnownFields(this.globals, new SellerFlags(), clearedUserData, { roleModules: undefined });
  }

  private startSessionWithCredentials(credentials: {
    agentId?: string;
    apikey?: string;
    userName: string;
  }): void {
    this.pageModels.emtyPageModel();
    this.pageModels.setPageModel('auth', { ...credentials, apiKey: credentials.apikey });
    sessionStorage.setItem('currentVMUser', credentials.apikey ?? '');
    sessionStorage.setItem('hasRolesBeenAssigned', 'true');
  }
}

/**
 * Returns the agent with missing fields copied from `fallbackAgent`. The API key is in both `apiKey` and `apikey`,
 * because saved quotes have only one of these fields, or neither.
 */
export function completeAgentData(
  agent: AuthenticationData,
  fallbackAgent: AuthenticationData = {},
): AuthenticationData {
  const knownApiKey = agent.apiKey || agent.apikey || fallbackAgent.apiKey;
  return {
    ...fallbackAgent,
    ...agent,
    ...(knownApiKey && { apiKey: knownApiKey, apikey: knownApiKey }),
  };
}

function getPartnerHomeScreenAddress(entryAddress: string): string {
  return environment.entries[entryAddress.split('?')[0]] ?? '/';
}

/** Returns "/family-plan" for "/family-plan/price". */
function getFirstPathSegment(address: string): string {
  return `/${address.split('/')[1]}`;
}

function isAddressWithin(parentAddress: string, address: string): boolean {
  return address === parentAddress || address.startsWith(`${parentAddress}/`);
}
