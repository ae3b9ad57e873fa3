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

/** Who is signed in, or came in otherwise, and what they may sell. */
@Injectable({ providedIn: 'root' })
export class SellerService {
  private readonly globals = inject(Globals);
  private readonly pageModels = inject(ModelDataService);

  /**
   * Travels in every product request. There is none when a customer has opened a link. Whether the
   * reader is a customer is another question: `isCustomer`.
   */
  auth(): AuthenticationData | undefined {
    return this.pageModels.getPageModel('auth');
  }

  /**
   * In whose name a quote goes on that `creator` has made. Sellers take it over. Customers with a link don't,
   * nor do visitors when it is another agent's than theirs.
   */
  agentForQuoteBy(creator: AuthenticationData = {}): AuthenticationData {
    if (this.canTakeOverQuoteOf(creator.agentId)) return this.auth()!;
    const linkAgent = this.pageModels.getPageModel('quoteAgent');
    return withApiKey(creator, linkAgent?.agentId === creator.agentId ? linkAgent : undefined);
  }

  canTakeOverQuoteOf(creatorId?: string): boolean {
    const auth = this.auth();
    return !!auth && (!this.partnerSession() || !creatorId || creatorId === auth.agentId);
  }

  isAgentOf(partner: Parameters<typeof isAgentOf>[0]): boolean {
    return isAgentOf(partner, this.auth()?.agentId);
  }

  /** In a session of a partner, or of its bank's staff. */
  hasPartnerAccess(): boolean {
    return !!sessionStorage.getItem('partnerAccess');
  }

  /** Whoever reads the screens buys for themselves: with a link, or through an entry. */
  isCustomer(): boolean {
    return this.hasHomeScreen() ? !!this.partnerSession()?.isCustomer : !this.auth();
  }

  /**
   * Set for people without a sign-in. Many of them share one agent's code, so they must see nothing that
   * they don't know already: no lists of quotes, no receipts, no policy but their own.
   */
  partnerSession(): PartnerSession | undefined {
    return this.pageModels.getPageModel('partnerSession');
  }

  /** Customers with a link have no home here. */
  hasHomeScreen(): boolean {
    return !!sessionStorage.getItem('currentVMUser') || this.hasPartnerAccess();
  }

  /** Customers with a link come no further than the screens meant for them, visitors to their products. */
  canOpen(address: string): boolean {
    const isForCustomers = address
      .split('/')
      .some((segment) => this.globals.getSummaryPage.includes(segment));
    if (isForCustomers || address in environment.entries) return true;
    const partnerSession = this.partnerSession();
    return partnerSession
      ? [homeAddressOf(partnerSession.entry), ...partnerSession.opens].some((root) =>
          isWithin(root, address),
        )
      : this.hasHomeScreen();
  }

  /** Where a visitor begins: nothing lies before it. */
  isPartnerHome(address: string): boolean {
    const partnerSession = this.partnerSession();
    return !!partnerSession && address === homeAddressOf(partnerSession.entry);
  }

  /** Where an address leads that may not be opened. */
  redirectAddressFor(address: string): string {
    const partnerSession = this.partnerSession();
    if (partnerSession) return homeAddressOf(partnerSession.entry);
    const matchingEntry = Object.entries(environment.entries).find(([entry, home]) =>
      [entry, firstSegment(home)].some((root) => root !== '/' && isWithin(root, address)),
    );
    return matchingEntry?.[0] ?? '/login';
  }

  /** Screens know the flags only from here, and none changes them. */
  flags(): Readonly<SellerFlags> {
    return this.pageModels.getPageModel('globals') ?? this.globals;
  }

  /** In place of all earlier ones. They hold until the session ends. */
  setFlags(flags: Partial<SellerFlags>): void {
    this.pageModels.setPageModel('globals', assignTo(this.globals, new SellerFlags(), flags));
  }

  /** After a reload. */
  restoreUser(): void {
    this.globals.VMUSERDTO = this.pageModels.getPageModel('currentVMUserDTO');
    this.globals.APIKEYDTO = this.pageModels.getPageModel('apiKeyDTO');
    this.globals.USERDTO = this.pageModels.getPageModel('currentUserDTO');
  }

  /** Makes page model `auth` out of the user and the key that `Globals` holds, if it has both. */
  setAuthData(): void {
    const { APIKEYDTO: key, VMUSERDTO: user } = this.globals;
    const userName = user?.zividoCredentials?.username;
    if (!userName || !(key?.apikey || key?.agentid)) return;
    this.openSession({ agentId: key.agentid, apikey: key.apikey, userName });
  }

  /** Ends any earlier session, but for the same one: whoever opens the entry again goes on. */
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

  /** Nothing of a user stays for the next one. */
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

/** Saved quotes have the key under one of its two names, or under none: then it is the one `fallback`. */
export function withApiKey(
  agent: AuthenticationData,
  fallback: AuthenticationData = {},
): AuthenticationData {
  const key = agent.apiKey || agent.apikey || fallback.apiKey;
  return { ...fallback, ...agent, ...(key && { apiKey: key, apikey: key }) };
}

function homeAddressOf(entry: string): string {
  return environment.entries[entry.split('?')[0]] ?? '/';
}

/** "/family-plan/price" → "/family-plan" */
function firstSegment(address: string): string {
  return `/${address.split('/')[1]}`;
}

function isWithin(root: string, address: string): boolean {
  return address === root || address.startsWith(`${root}/`);
}
