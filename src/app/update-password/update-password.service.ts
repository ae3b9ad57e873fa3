/*
 * Sends a password change to the portal and turns the reply into an Outcome. The three passwords
 * pass through encryptOrEncodeForPortal one after the other before the request is built, while the
 * login ID is sent as it is.
 */
import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { acceptedOutcome, Outcome } from '../common/backend/outcome';
import { Globals } from '../common/session/globals';

export interface ChangePassword {
  currPwd: string;
  changePwd: string;
  confirmPwd: string;
}

@Injectable({ providedIn: 'root' })
export class UpdatePasswordService {
  private readonly http = inject(HttpClient);
  private readonly globals = inject(Globals);

  async changePassword(loginId: string, passwords: ChangePassword): Promise<Outcome> {
    const { ZERUDIR_URL_PREFIX, ZERUDIR_SERVICE_PATH } = this.globals;
    const request = {
      loginId,
      currPwd: await this.globals.encryptOrEncodeForPortal(passwords.currPwd),
      changePwd: await this.globals.encryptOrEncodeForPortal(passwords.changePwd),
      confirmPwd: await this.globals.encryptOrEncodeForPortal(passwords.confirmPwd),
    };
    const { errMsgList } = await firstValueFrom(
      this.http.post<{ errMsgList?: string[] | null }>(
        `${ZERUDIR_URL_PREFIX}${ZERUDIR_SERVICE_PATH}/login/changePassword`,
        request,
      ),
    );
    // A refusal arrives as a successful HTTP reply with texts in errMsgList; a missing, null or
    // empty list means success. If the HTTP request itself fails, firstValueFrom rejects and the
    // caller has to catch it.
    return errMsgList?.length ? { ok: false, messages: errMsgList } : acceptedOutcome(undefined);
  }
}
