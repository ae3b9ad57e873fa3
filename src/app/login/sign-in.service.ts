import { inject, Injectable } from '@angular/core';
import { environment } from '../../environments/environment';
import { accepted, NO_REPLY, Outcome, refused } from '../common/backend/outcome';
import { Globals } from '../common/session/globals';
import { ModelDataService } from '../common/session/model-data.service';
import { KEPT_FOR_NEXT_USER } from '../common/session/page-models';
import { flagsOfRoles, PARTNER_FLAGS, partnerOf } from '../common/session/partners';
import { SellerFlags } from '../common/session/seller-flags';
import {
  APIKeyDetails,
  IUser,
  MotorUserSummary,
  VMUserDetails,
  ZividoDetails,
} from '../common/session/seller.model';
import { SellerService } from '../common/session/seller.service';
import { LoginService, Roles } from './login.service';

const PASSWORD_EXPIRED = 'Password is expired, Please change your password';

/** What the services have told about a user; nothing of it is stored yet. */
export interface SignInData {
  loginId: string;
  user: VMUserDetails;
  motorUser?: IUser;
  roles?: Roles | null;
  key?: APIKeyDetails;
}

@Injectable({ providedIn: 'root' })
export class SignInService {
  private readonly login = inject(LoginService);
  private readonly seller = inject(SellerService);
  private readonly globals = inject(Globals);
  private readonly pageModels = inject(ModelDataService);
  /** Why the services gave no key. */
  private keyRefusal = '';

  /** Refused with reason 'expired' when a one-time code is needed to go on. */
  async signIn(loginId: string, password: string): Promise<Outcome<SignInData>> {
    const reply = await this.login.loginMethod(loginId, password);
    const isGiven = (field: unknown) => field || field === 0;
    if (!Object.values(reply ?? {}).some(isGiven)) return NO_REPLY; // tells of nobody
    const { zividoCredentials, ...user } = reply;
    if (user.errMsg) {
      return refused(
        user.errMsg,
        '',
        user.errMsg === PASSWORD_EXPIRED ? 'expired' : 'unknown-user',
      );
    }
    if (user.status === 'N' || user.status === 0) {
      return refused('Access is denied please contact Administrator');
    }

    const motorUser = await this.loadMotorUser(zividoCredentials);
    const [roles, key] = await Promise.all([
      motorUser?.username
        ? this.login.getUserRoleModules(motorUser.username).catch(() => null)
        : undefined,
      user.status === 'C' ? undefined : this.login.getAPIKey(loginId),
    ]);
    const username = zividoCredentials?.username;
    return accepted({
      loginId,
      user: {
        ...user,
        loginId: user.loginId || loginId,
        zividoCredentials: { username }, // never the password
      },
      motorUser,
      roles,
      key,
    });
  }

  /** With the right code, an expired password can be changed. */
  async confirmCode(loginId: string, otp: string): Promise<Outcome<SignInData>> {
    const outcome = await this.login.validateOTP({ userName: loginId, otp });
    const user = { loginId, userName: loginId, status: 'C' };
    return outcome.ok ? accepted({ loginId, user }) : outcome;
  }

  /** Puts the user in the place of any earlier one, and names the screen to open. */
  startSession({ loginId, user, motorUser, roles, key }: SignInData): string {
    this.seller.endSession(...KEPT_FOR_NEXT_USER, 'from');
    this.globals.VMUSERDTO = user;
    this.pageModels.setPageModel('currentVMUserDTO', user);
    if (user.status === 'C') return '/resetPassword';

    sessionStorage.setItem('currentVMUser', loginId);
    sessionStorage.setItem('quorveluserId', user.quorvelUserId ?? '');
    sessionStorage.setItem('emailId', user.emailId ?? '');
    if (motorUser) this.storeMotorUser(motorUser);
    this.storeKey(key);
    this.storeFlags(loginId, roles, motorUser?.partyCode);
    return '/';
  }

  /** What a signed-in user still lacks to sell anything, in words; '' when all is there. */
  missingRights(): string {
    const { VMUSERDTO: user, APIKEYDTO: key } = this.globals;
    if (!user || user.status === 'C') return ''; // a partner's session brings its own
    if (!key?.apikey) return this.keyRefusal || 'We could not load your agent details';
    return this.pageModels.getPageModel('globals')
      ? ''
      : 'We could not load the products that you can sell';
  }

  /** What home offers. Who collects the papers of vehicles needs no role for that. */
  homeFlags(): Partial<SellerFlags> {
    const isKnown = !this.missingRights() || !!this.pageModels.getPageModel('globals');
    const flags: Partial<SellerFlags> = isKnown ? this.seller.flags() : {};
    return { ...flags, enableRCupload: !flags.enablerozuvuPolicy && this.collectsPapers() };
  }

  /** Asks for it again. False when that takes a new sign-in, as passwords are not kept. */
  async retryRights(): Promise<boolean> {
    const { VMUSERDTO: user, APIKEYDTO: key } = this.globals;
    const { username, partyCode } = this.pageModels.getPageModel('currentUser') ?? {};
    const loginId = user?.loginId ?? '';
    if (!key?.apikey) this.storeKey(await this.login.getAPIKey(loginId));
    const known = this.pageModels.getPageModel('roleModules');
    const roles = known ?? (username ? await this.login.getUserRoleModules(username) : undefined);
    this.storeFlags(loginId, roles, partyCode);
    return !!username || !!this.pageModels.getPageModel('globals');
  }

  private storeKey(key?: APIKeyDetails): void {
    this.keyRefusal = key?.errMsg ?? '';
    if (!key?.apikey || key.errMsg) return;
    this.globals.APIKEYDTO = key;
    this.pageModels.setPageModel('apiKeyDTO', key);
    this.seller.setAuthData();
  }

  /**
   * Partners don't wait for the roles, as long as they have `auth`: no back end answers them without. Most are
   * known by the key, which may have come late.
   */
  private storeFlags(loginId: string, roles?: Roles | null, partyCode?: string): void {
    const partner = partnerOf(loginId, this.globals.APIKEYDTO?.agentid, partyCode);
    if (roles) {
      this.globals.roleModules = roles;
      this.pageModels.setPageModel('roleModules', roles);
    }
    if (!roles && !this.seller.auth()) return;
    if (partner && partner !== 'callCentre') sessionStorage.setItem('partnerAccess', 'true');
    if (partner) this.seller.setFlags(PARTNER_FLAGS[partner]);
    else if (roles) this.seller.setFlags(flagsOfRoles(roles));
  }

  /** Of vehicles, where there is a service that takes them. */
  private collectsPapers(): boolean {
    const { RC_BACKEND_URL_PREFIX, VMUSERDTO } = this.globals;
    const isAgency = environment.RC_AGENCY_CODES.includes(VMUSERDTO?.agencyCode ?? '');
    return isAgency && !!RC_BACKEND_URL_PREFIX;
  }

  /** The sign-in goes on without the motor back end when that knows nobody or doesn't answer. */
  private async loadMotorUser(credentials?: ZividoDetails | null): Promise<IUser | undefined> {
    if (!credentials?.username) return;
    const reply = await this.login.loginUser(credentials).catch(() => null);
    if (!reply?.wpwd) return;
    const { username, partyCode, type, email, authorites, branches, partyType } = reply;
    return { username, partyCode, type, email, authorites, branches, partyType };
  }

  private storeMotorUser(motorUser: IUser): void {
    const { username: userName, type: userType, ...rest } = motorUser;
    // A single one may come without its list.
    const roles = [motorUser.authorites?.[0]?.role ?? []].flat().flatMap(({ role }) => role || []);
    const summary: MotorUserSummary = { ...rest, userName, userType, roles };
    this.globals.USERDTO = summary;
    this.pageModels.setPageModel('currentUser', motorUser);
    this.pageModels.setPageModel('currentUserDTO', summary);
    if (userName) this.loadBlockData(userName);
  }

  private async loadBlockData(userName: string): Promise<void> {
    const data = await this.login.checkUserBlockData(userName).catch(() => null);
    const isStillHere = this.globals.USERDTO?.userName === userName;
    if (data && isStillHere) this.pageModels.setPageModel('userBlockDataResponse', data);
  }
}
