import { inject, Injectable } from '@angular/core';
import { environment } from '../../environments/environment';
import { acceptedOutcome, NO_REPLY, Outcome, refusedOutcome } from '../common/backend/outcome';
import { Globals } from '../common/session/globals';
import { ModelDataService } from '../common/session/model-data.service';
import { KEYS_KEPT_FOR_NEXT_USER } from '../common/session/page-models';
import {
  findPartnerOfUser,
  getSellerFlagsOfRoles,
  PARTNER_FLAGS,
} from '../common/session/partners';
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

const PASSWORD_EXPIRED_TEXT = 'Password is expired, Please change your password';

/** A user's data from the sign-in services, before it is stored in the session. */
export interface SignInData {
  loginId: string;
  user: VMUserDetails;
  motorUser?: IUser;
  roles?: Roles | null;
  apiKeyDetails?: APIKeyDetails;
}

@Injectable({ providedIn: 'root' })
export class SignInService {
  private readonly loginService = inject(LoginService);
  private readonly sellerService = inject(SellerService);
  private readonly globals = inject(Globals);
  private readonly pageModels = inject(ModelDataService);
  private apiKeyRefusalText = '';

  /**
   * Returns the user's data and rights. If the password has expired, the outcome has the reason "expired", and the user
   * needs a one-time code to continue.
   */
  async checkPasswordAndLoadUser(loginId: string, password: string): Promise<Outcome<SignInData>> {
    const reply = await this.loginService.loginMethod(loginId, password);
    const hasValue = (field: unknown) => field || field === 0;
    if (!Object.values(reply ?? {}).some(hasValue)) return NO_REPLY; // an empty reply
    const { zividoCredentials, ...user } = reply;
    if (user.errMsg) {
      return refusedOutcome(
        user.errMsg,
        '',
        user.errMsg === PASSWORD_EXPIRED_TEXT ? 'expired' : 'unknown-user',
      );
    }
    if (user.status === 'N' || user.status === 0) {
      return refusedOutcome('Access is denied please contact Administrator');
    }

    const motorUser = await this.signInMotorUser(zividoCredentials);
    const [roles, apiKeyDetails] = await Promise.all([
      motorUser?.username
        ? this.loginService.getUserRoleModules(motorUser.username).catch(() => null)
        : undefined,
      user.status === 'C' ? undefined : this.loginService.getAPIKey(loginId),
    ]);
    const username = zividoCredentials?.username;
    return acceptedOutcome({
      loginId,
      user: {
        ...user,
        loginId: user.loginId || loginId,
        zividoCredentials: { username }, // without the password
      },
      motorUser,
      roles,
      apiKeyDetails,
    });
  }

  async checkOneTimeCode(loginId: string, otp: string): Promise<Outcome<SignInData>> {
    const outcome = await this.loginService.validateOTP({ userName: loginId, otp });
    const userWithExpiredPassword = { loginId, userName: loginId, status: 'C' };
    return outcome.ok ? acceptedOutcome({ loginId, user: userWithExpiredPassword }) : outcome;
  }

  startSessionAndGetFirstAddress({
    loginId,
    user,
    motorUser,
    roles,
    apiKeyDetails,
  }: SignInData): string {
    this.sellerService.endSession(...KEYS_KEPT_FOR_NEXT_USER, 'from');
    this.globals.VMUSERDTO = user;
    this.pageModels.setPageModel('currentVMUserDTO', user);
    if (user.status === 'C') return '/resetPassword';

    sessionStorage.setItem('currentVMUser', loginId);
    sessionStorage.setItem('quorveluserId', user.quorvelUserId ?? '');
    sessionStorage.setItem('emailId', user.emailId ?? '');
    if (motorUser) this.startMotorSession(motorUser);
    this.storeApiKey(apiKeyDetails);
    this.storeRolesAndFlags(loginId, roles, motorUser?.partyCode);
    return '/';
  }

  /** Returns why a signed-in user can't sell anything yet, or ''. */
  getMissingRightsText(): string {
    const { VMUSERDTO: user, APIKEYDTO: apiKeyDetails } = this.globals;
    if (!user || user.status === 'C') return ''; // a partner's session has its own rights
    if (!apiKeyDetails?.apikey)
      return this.apiKeyRefusalText || 'We could not load your agent details';
    return this.pageModels.getPageModel('globals')
      ? ''
      : 'We could not load the products that you can sell';
  }

  /**
   * Returns the flags that decide which tiles the home screen shows. Most flags come from the user's roles, but
   * `enableRCupload` depends on the user's agency.
   */
  getHomeScreenFlags(): Partial<SellerFlags> {
    const areFlagsKnown = !this.getMissingRightsText() || !!this.pageModels.getPageModel('globals');
    const flags: Partial<SellerFlags> = areFlagsKnown ? this.sellerService.getSellerFlags() : {};
    return { ...flags, enableRCupload: !flags.enablerozuvuPolicy && this.canUploadVehiclePapers() };
  }

  /**
   * Requests a missing API key and missing roles again. Returns false if the user has to sign in again, because roles
   * need a sign-in at the back end for vehicle insurance, and the password for it isn't stored.
   */
  async tryReloadingMissingRights(): Promise<boolean> {
    const { VMUSERDTO: user, APIKEYDTO: apiKeyDetails } = this.globals;
    const { username: motorUserName, partyCode } =
      this.pageModels.getPageModel('currentUser') ?? {};
    const loginId = user?.loginId ?? '';
    if (!apiKeyDetails?.apikey) this.storeApiKey(await this.loginService.getAPIKey(loginId));
    const storedRoles = this.pageModels.getPageModel('roleModules');
    const roles =
      storedRoles ??
      (motorUserName ? await this.loginService.getUserRoleModules(motorUserName) : undefined);
    this.storeRolesAndFlags(loginId, roles, partyCode);
    return !!motorUserName || !!this.pageModels.getPageModel('globals');
  }

  private storeApiKey(apiKeyDetails?: APIKeyDetails): void {
    this.apiKeyRefusalText = apiKeyDetails?.errMsg ?? '';
    if (!apiKeyDetails?.apikey || apiKeyDetails.errMsg) return;
    this.globals.APIKEYDTO = apiKeyDetails;
    this.pageModels.setPageModel('apiKeyDTO', apiKeyDetails);
    this.sellerService.setAuthData();
  }

  /**
   * Stores the user's roles, and the flags for the products that the user can sell. If the roles did not load, users of
   * a partner still get the partner's flags, provided that they have an API key.
   */
  private storeRolesAndFlags(loginId: string, roles?: Roles | null, partyCode?: string): void {
    const partnerName = findPartnerOfUser(loginId, this.globals.APIKEYDTO?.agentid, partyCode);
    if (roles) {
      this.globals.roleModules = roles;
      this.pageModels.setPageModel('roleModules', roles);
    }
    if (!roles && !this.sellerService.getAuthData()) return;
    if (partnerName && partnerName !== 'callCentre')
      sessionStorage.setItem('partnerAccess', 'true');
    if (partnerName) this.sellerService.replaceSellerFlags(PARTNER_FLAGS[partnerName]);
    else if (roles) this.sellerService.replaceSellerFlags(getSellerFlagsOfRoles(roles));
  }

  /** Whether the user's agency collects vehicle papers, and this environment has the service that receives them. */
  private canUploadVehiclePapers(): boolean {
    const { RC_BACKEND_URL_PREFIX, VMUSERDTO } = this.globals;
    const isVehiclePaperAgency = environment.RC_AGENCY_CODES.includes(VMUSERDTO?.agencyCode ?? '');
    return isVehiclePaperAgency && !!RC_BACKEND_URL_PREFIX;
  }

  /**
   * Signs the user in at the back end for vehicle insurance. Returns undefined if that fails, so that the user can
   * still sign in to the app.
   */
  private async signInMotorUser(credentials?: ZividoDetails | null): Promise<IUser | undefined> {
    if (!credentials?.username) return;
    const reply = await this.loginService.loginUser(credentials).catch(() => null);
    if (!reply?.wpwd) return;
    const { username, partyCode, type, email, authorites, branches, partyType } = reply;
    return { username, partyCode, type, email, authorites, branches, partyType };
  }

  private startMotorSession(motorUser: IUser): void {
    const { username: userName, type: userType, ...otherFields } = motorUser;
    // If there is only one role, the reply can have an object instead of a list.
    const roles = [motorUser.authorites?.[0]?.role ?? []].flat().flatMap(({ role }) => role || []);
    const motorUserSummary: MotorUserSummary = { ...otherFields, userName, userType, roles };
    this.globals.USERDTO = motorUserSummary;
    this.pageModels.setPageModel('currentUser', motorUser);
    this.pageModels.setPageModel('currentUserDTO', motorUserSummary);
    if (userName) this.loadAndStoreUserBlockData(userName);
  }

  private async loadAndStoreUserBlockData(userName: string): Promise<void> {
    const userBlockData = await this.loginService.checkUserBlockData(userName).catch(() => null);
    const isStillSignedIn = this.globals.USERDTO?.userName === userName;
    if (userBlockData && isStillSignedIn)
      this.pageModels.setPageModel('userBlockDataResponse', userBlockData);
  }
}
