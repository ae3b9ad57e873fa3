import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { normalizeReply } from '../common/backend/normalize-reply';
import { acceptedOutcome, Outcome, refusedOutcome } from '../common/backend/outcome';
import { Globals } from '../common/session/globals';
import { APIKeyDetails, IUser, VMUserDetails, ZividoDetails } from '../common/session/seller.model';

export type Roles = readonly (string | number)[];

/** Client for the sign-in services of the agent portal and of the back end for vehicle insurance. */
@Injectable({ providedIn: 'root' })
export class LoginService {
  private readonly http = inject(HttpClient);
  private readonly globals = inject(Globals);
  /** The user name that was typed on the sign-in page. The page "Forgot your password?" prefills it. */
  typedUserName = '';

  async loginMethod(username: string, password: string): Promise<VMUserDetails> {
    const userName = await this.globals.encryptOrEncodeForPortal(username);
    const pwd = await this.globals.encryptOrEncodeForPortal(password);
    return this.postAndReturnReply(this.getPortalLoginUrl('authenticateUser'), { userName, pwd });
  }

  async getAPIKey(agentcode: string): Promise<APIKeyDetails> {
    const { MASTER_PATH } = this.globals;
    const address = `${MASTER_PATH}/MasterData/getApiKey?agentcode=${encodeURIComponent(agentcode)}`;
    const headers = { Accept: 'application/json' };
    return normalizeReply(
      await firstValueFrom(this.http.get(address, { headers })),
    ) as APIKeyDetails;
  }

  async forgotPassword(request: { loginId: string; emailId: string }): Promise<Outcome> {
    return getOutcomeFromErrMsg(
      await this.postAndReturnReply(this.getPortalLoginUrl('forgotPassword'), request),
    );
  }

  /** Checks the one-time code with which the user can change an expired password. */
  async validateOTP(request: { userName: string; otp: string }): Promise<Outcome> {
    const { BACKEND_URL_PREFIX, CONTEXT_PATH } = this.globals;
    const address = `${BACKEND_URL_PREFIX}${CONTEXT_PATH}/login/validatePWDExpiryOTP`;
    return getOutcomeFromErrMsg(await this.postAndReturnReply(address, request));
  }

  /** Signs the user in at the back end for vehicle insurance. Only a successful reply has the field `wpwd`. */
  async loginUser({
    username = '',
    password = '',
  }: ZividoDetails): Promise<IUser & { wpwd?: string }> {
    const { enableEncDecLogin, enableVivodEncDecLogin } = this.globals;
    const decodePassword = () =>
      enableEncDecLogin ? this.globals.decrypt(password) : atob(password);
    const headers = {
      'Content-Type': 'application/json',
      userName: username,
      password: enableVivodEncDecLogin ? password : await decodePassword(),
      windowsUserName: 'null',
      seqcryplaw: enableVivodEncDecLogin ? 'Yes' : 'No',
    };
    return this.postAndReturnReply(this.getMotorServiceUrl('loginUserDetails'), null, headers);
  }

  /** Returns the codes of the user's roles, or null if the reply isn't a list. */
  async getUserRoleModules(userName: string): Promise<Roles | null> {
    const roles = await this.postAndReturnReply<unknown>(
      this.getMotorServiceUrl('getModuleDetails'),
      {
        userName,
      },
    );
    return Array.isArray(roles) ? (roles as Roles) : null;
  }

  checkUserBlockData(userName: string): Promise<unknown> {
    return this.postAndReturnReply(this.getMotorServiceUrl('getUserBlockData'), { userName });
  }

  private getPortalLoginUrl(operation: string): string {
    const { ZERUDIR_URL_PREFIX, ZERUDIR_SERVICE_PATH } = this.globals;
    return `${ZERUDIR_URL_PREFIX}${ZERUDIR_SERVICE_PATH}/login/${operation}`;
  }

  private getMotorServiceUrl(operation: string): string {
    const { ZERUDIR_URL_PREFIX, VIVOD_CONTEXT_PATH } = this.globals;
    return `${ZERUDIR_URL_PREFIX}${VIVOD_CONTEXT_PATH}/${operation}`;
  }

  private postAndReturnReply<R>(address: string, body: unknown, headers = {}): Promise<R> {
    return firstValueFrom(this.http.post<R>(address, body, { headers }));
  }
}

function getOutcomeFromErrMsg({ errMsg }: { errMsg?: string | null }): Outcome {
  return errMsg?.trim() ? refusedOutcome(errMsg) : acceptedOutcome(undefined);
}
