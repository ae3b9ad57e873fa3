import { inject, Injectable } from '@angular/core';
import { environment } from '../../../environments/environment';
import { assignTo } from '../assign-to';
import { AuthenticationData } from '../common.model';
import { Globals } from './globals';
import { ModelDataService } from './model-data.service';
import { KEYS_KEPT_FOR_NEXT_USER } from './page-models';
import { isAgentOf } from './partners';
import { SellerFlags } from './seller-flags';
import { PartnerSession } from './seller.model';

/** The current user, signed in or not, and what they may sell. */
@Injectable({ providedIn: 'root' })
export class SellerService {
  private readonly globals = inject(Globals);
  private readonly pageModels = inject(ModelDataService);

  /**
   * Credentials for all product requests. Undefined if a customer has opened a link. Use `isCustomer` to find out
   * whether the user is a customer.
   */
  auth(): AuthenticationData | undefined {
    return this.pageModels.getPageModel('auth');
  }

  /**
   * Returns the agent in whose name the sale of a saved quote continues. Sellers take over the quotes of others. For
   * customers with a link, and in a partner's session with another agent, the quote stays with its creator.
   */
  agentForQuoteBy(creator: AuthenticationData = {}): AuthenticationData {
    if (this.canTakeOverQuoteOf(creator.agentId)) return this.auth()!;
    const linkAgent = this.pageModels.getPageModel('quoteAgent');
    return withFallbackApiKey(
      creator,
      linkAgent?.agentId === creator.agentId ? linkAgent : undefined,
    );
  }

  canTakeOverQuoteOf(creatorId?: string): boolean {
    const auth = this.auth();
    return !!auth && (!this.partnerSession() || !creatorId || creatorId === auth.agentId);
  }

  isAgentOf(partner: Parameters<typeof isAgentOf>[0]): boolean {
    return isAgentOf(partner, this.auth()?.agentId);
  }

  /** Whether the user is in a partner's session, or is an agent of a partner bank. */
  hasPartnerAccess(): boolean {
    return !!sessionStorage.getItem('partnerAccess');
  }

  /** Whether the user buys for themselves, with a link or through a partner's entry. */
  isCustomer(): boolean {
    return this.hasHomeScreen() ? !!this.partnerSession()?.isCustomer : !this.auth();
  }

  /**
   * Set for users without a sign-in. Many of them share one agent's code, so they must not see the agent's quotes and
   * receipts, nor policies of others.
   */
  partnerSession(): PartnerSession | undefined {
    return this.pageModels.getPageModel('partnerSession');
  }

  /** False for customers with a link. */
  hasHomeScreen(): boolean {
    return !!sessionStorage.getItem('currentVMUser') || this.hasPartnerAccess();
  }

  /**
   * Whether the user can open a screen. Customers with a link can open only the screens meant for them, and users of a
   * partner's session only their products.
   */
  canOpen(address: string): boolean {
    const isForCustomers = address
      .split('/')
      .some((segment) => this.globals.getSummaryPage.includes(segment));
    if (isForCustomers || address in environment.entries) return true;
    const partnerSession = this.partnerSession();
    return partnerSession
      ? [partnerHomeAddressOf(partnerSession.entry), ...partnerSession.opens].some((root) =>
          isAddressWithin(root, address),
        )
      : this.hasHomeScreen();
  }

  /** Whether this address is the first page of a partner's session, from which there is no way back. */
  isPartnerHome(address: string): boolean {
    const partnerSession = this.partnerSession();
    return !!partnerSession && address === partnerHomeAddressOf(partnerSession.entry);
  }

  /** Returns where to go instead of an address that the user can't open. */
  redirectAddressFor(address: string): string {
    const partnerSession = this.partnerSession();
    if (partnerSession) return partnerHomeAddressOf(partnerSession.entry);
    const matchingEntry = Object.entries(environment.entries).find(([entry, home]) =>
      [entry, firstAddressSegment(home)].some(
        (root) => root !== '/' && isAddressWithin(root, address),
      ),
    );
    return matchingEntry?.[0] ?? '/login';
  }

  /** What the user may sell. Screens read the flags only from here, and don't change them. */
  flags(): Readonly<SellerFlags> {
    return this.pageModels.getPageModel('globals') ?? this.globals;
  }

  /** Replaces all earlier flags until the session ends. */
  setFlags(flags: Partial<SellerFlags>): void {
    this.pageModels.setPageModel('globals', assignTo(this.globals, new SellerFlags(), flags));
  }

  /** Reads the user from the session storage into `Globals`. Call this after a reload. */
  restoreUser(): void {
    this.globals.VMUSERDTO = this.pageModels.getPageModel('currentVMUserDTO');
    this.globals.APIKEYDTO = this.pageModels.getPageModel('apiKeyDTO');
    this.globals.USERDTO = this.pageModels.getPageModel('currentUserDTO');
  }

  /** Stores `auth` if `Globals` has both the user and the API key. */
  setAuthData(): void {
    const { APIKEYDTO: key, VMUSERDTO: user } = this.globals;
    const userName = user?.zividoCredentials?.username;
    if (!userName || !(key?.apikey || key?.agentid)) return;
    this.openSession({ agentId: key.agentid, apikey: key.apikey, userName });
  }

  /**
   * Starts a partner's session, and ends any earlier one. If it is the same session, nothing changes: a user who opens
   * the partner's entry again can continue the sale.
   */
  startPartnerSession(session: PartnerSession): void {
    if (JSON.stringify(session) === JSON.stringify(this.partnerSession())) return;
    this.endSession(...KEYS_KEPT_FOR_NEXT_USER);
    const { agentId, keyAgentId = agentId, userName = environment.PARTNER_USER } = session;
    const apikey = environment.CLIENT_API_KEY;
    this.globals.APIKEYDTO = { agentid: keyAgentId, apiKey: apikey, apikey, userName };
    this.globals.roleModules = 'localTest';
    this.openSession({ agentId, apikey, userName });
    sessionStorage.setItem('partnerAccess', 'true');
    this.setFlags(session.flags);
    const entryAnswers = Object.entries(session.asked ?? {}) as [
      keyof NonNullable<PartnerSession['asked']>,
      string,
    ][];
    for (const [key, answer] of entryAnswers) this.pageModels.setPageModel(key, answer);
    this.pageModels.setPageModel('partnerSession', session);
  }

  /** Signs the user out, and clears the session storage except for `keysToKeep`. */
  endSession(...keysToKeep: readonly string[]): void {
    for (const key of Object.keys(sessionStorage)) {
      if (!keysToKeep.includes(key)) sessionStorage.removeItem(key);
    }
    const signedOut = { VMUSERDTO: undefined, APIKEYDTO: undefined, USERDTO: undefined };
    assignTo(this.globals, new SellerFlags(), signedOut, { roleModules: undefined });
  }

  private openSession(auth: { agentId?: string; apikey?: string; userName: string }): void {
    this.pageModels.emtyPageModel();
    this.pageModels.setPageModel('auth', { ...auth, apiKey: auth.apikey });
    sessionStorage.setItem('currentVMUser', auth.apikey ?? '');
    sessionStorage.setItem('hasRolesBeenAssigned', 'true');
  }
}

/**
 * Returns an agent with the API key under both of its names. Saved quotes have only one of them, or no key: then
 * `fallback` provides it.
 */
export function withFallbackApiKey(
  agent: AuthenticationData,
  fallback: AuthenticationData = {},
): AuthenticationData {
  const key = agent.apiKey || agent.apikey || fallback.apiKey;
  return { ...fallback, ...agent, ...(key && { apiKey: key, apikey: key }) };
}

function partnerHomeAddressOf(entry: string): string {
  return environment.entries[entry.split('?')[0]] ?? '/';
}

/** "/family-plan/price" → "/family-plan" */
function firstAddressSegment(address: string): string {
  return `/${address.split('/')[1]}`;
}

function isAddressWithin(root: string, address: string): boolean {
  return address === root || address.startsWith(`${root}/`);
}
