import { inject, Injectable } from '@angular/core';
import { environment } from '../../../environments/environment';
import { AuthenticationData } from '../common.model';
import { Flags } from './flags';
import { Globals } from './globals';
import { ModelDataService } from './model-data.service';
import { isAgentOf, PARTNER_FLAGS, partnerAfterReload } from './partners';
import { IUser } from './seller.model';

/** What a partner's way into the app brings instead of a sign-in. */
export interface PartnerSession {
  agentId: string;
  /** Rozuvu's key belongs to another agent. */
  keyAgentId?: string;
  userName?: string;
  flags: Partial<Flags>;
}

/** Who is signed in, and what they may sell. */
@Injectable({ providedIn: 'root' })
export class SellerService {
  private readonly globals = inject(Globals);
  private readonly pages = inject(ModelDataService);

  /** Travels in every product request. There is none when a customer has opened a link. */
  auth(): AuthenticationData | undefined {
    return this.pages.getPageModel('auth');
  }

  isOf(mark: Parameters<typeof isAgentOf>[0]): boolean {
    return isAgentOf(mark, this.auth()?.agentId);
  }

  /** In a session of a partner, or of its bank's staff. */
  isPartner(): boolean {
    return !!sessionStorage.getItem('partnerAccess');
  }

  /** Customers with a link come no further than the screens meant for them. */
  mayOpen(address: string): boolean {
    return (
      !!sessionStorage.getItem('currentVMUser') ||
      this.isPartner() ||
      address.split('/').some((part) => this.globals.getSummaryPage.includes(part))
    );
  }

  /** Screens know the flags only from here. */
  flags(): Readonly<Flags> {
    return this.pages.getPageModel<Flags>('globals') ?? this.globals;
  }

  setFlags(changes: Partial<Flags>): void {
    this.pages.setPageModel('globals', { ...this.flags(), ...changes });
  }

  /** After a reload: what the sign-in left in the session store applies again. */
  restore(): void {
    this.globals.VMUSERDTO = this.pages.getPageModel('currentVMUserDTO');
    this.globals.APIKEYDTO = this.pages.getPageModel('apiKeyDTO');
    const agentId = this.setAuthData() && this.globals.APIKEYDTO?.agentid;
    if (!agentId) return;

    const user = this.pages.getPageModel<IUser>('currentUser');
    const partner = partnerAfterReload(agentId, user?.partyCode);
    if (!partner) return; // an agent's flags are still in the session store
    Object.assign(this.globals, { enablerozuvuPolicy: false }, PARTNER_FLAGS[partner]);
    if (partner !== 'callCentre') sessionStorage.setItem('partnerAccess', 'true');
    this.pages.setPageModel('globals', this.globals);
  }

  /** Makes page model `auth` out of the user and the key that `Globals` holds. False without both. */
  setAuthData(): boolean {
    const { APIKEYDTO: key, VMUSERDTO: user } = this.globals;
    const userName = user?.zividoCredentials?.username;
    if (!userName || !(key?.apikey || key?.agentid)) return false;
    this.openSession({ agentId: key.agentid, apikey: key.apikey, userName });
    return true;
  }

  startPartnerSession({ agentId, keyAgentId = agentId, userName, flags }: PartnerSession): void {
    const apikey = environment.CLIENT_API_KEY;
    const user = userName ?? environment.PARTNER_USER;
    this.globals.APIKEYDTO = { agentid: keyAgentId, apiKey: apikey, apikey, userName: user };
    this.globals.roleModules = 'localTest';
    this.openSession({ agentId, apikey, userName: user });
    sessionStorage.setItem('partnerAccess', 'true');
    if (flags.enablerozuvuPolicy) sessionStorage.setItem('enableRozuvu', 'true');
    this.pages.setPageModel('globals', Object.assign(this.globals, flags));
  }

  /** Nothing of a user stays for the next one. */
  end(...keysToKeep: readonly string[]): void {
    for (const key of Object.keys(sessionStorage)) {
      if (!keysToKeep.includes(key)) sessionStorage.removeItem(key);
    }
    const nobody = { VMUSERDTO: undefined, APIKEYDTO: undefined, USERDTO: undefined };
    Object.assign(this.globals, new Flags(), nobody, { roleModules: undefined });
  }

  private openSession(auth: { agentId?: string; apikey?: string; userName: string }): void {
    this.pages.emtyPageModel();
    this.pages.setPageModel('auth', { ...auth, apiKey: auth.apikey });
    sessionStorage.setItem('currentVMUser', auth.apikey ?? '');
    sessionStorage.setItem('hasRolesBeenAssigned', 'true');
  }
}
