/*
 * Lets a signed-in user replace the password, then asks for a new sign-in. The form hands over its
 * entries whether or not all fields are filled; the checks here run first, and only entries that
 * pass them go to UpdatePasswordService. Success empties the form and opens the relogin dialog,
 * while a failure ends in messages for the form. Two signals carry the busy state and these
 * messages back to the template.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { ChangeDetectionStrategy, Component, inject, signal, viewChild } from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import { Router } from '@angular/router';
import { getHttpFailureOutcome, isUnclearOutcome, Outcome } from '../common/backend/outcome';
import { DIALOG_ARIA_OPTIONS } from '../common/look/dialog-description';
import { Globals } from '../common/session/globals';
import { SignInFormComponent } from '../login/sign-in-form.component';
import { SignInFieldComponent } from '../login/sign-in-field.component';
import { ReloginComponent } from './relogin.component';
import { UpdatePasswordService } from './update-password.service';

@Component({
  selector: 'app-change-password',
  imports: [SignInFormComponent, SignInFieldComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-sign-in-form
      buttonLabel="Change the password"
      [busyText]="isLoading() ? 'One moment' : ''"
      [errorTexts]="errorTexts()"
      (incompleteFormSubmitted)="submitChangePassword($event, false)"
      (submitted)="submitChangePassword($event, true)"
    >
      <!-- Browsers store passwords by user name -->
      <input hidden autocomplete="username" [value]="signedInUser?.loginId" />
      <app-sign-in-field
        label="Current password"
        name="currPwd"
        type="password"
        autocomplete="current-password"
      />
      <app-sign-in-field
        label="New password"
        name="changePwd"
        type="password"
        autocomplete="new-password"
      />
      <app-sign-in-field
        label="New password again"
        name="confirmPwd"
        type="password"
        autocomplete="new-password"
      />
    </app-sign-in-form>
  `,
})
export class ChangePasswordComponent {
  private readonly updatePasswordService = inject(UpdatePasswordService);
  protected readonly signedInUser = inject(Globals).VMUSERDTO;
  private readonly matDialog = inject(MatDialog);
  private readonly router = inject(Router);
  private readonly passwordForm = viewChild.required(SignInFormComponent);

  protected readonly isLoading = signal(false);
  protected readonly errorTexts = signal<readonly string[]>([]);

  protected async submitChangePassword(
    { currPwd, changePwd, confirmPwd }: Record<string, string>,
    areAllFieldsFilled: boolean,
  ): Promise<void> {
    // This check comes before the one for blank fields, so equal entries get this message even if
    // the form is incomplete: "abc" twice without a confirmation stops here.
    if (currPwd === changePwd) {
      return this.errorTexts.set(['New password should not be same as the old password']);
    }
    if (!areAllFieldsFilled) return this.errorTexts.set(['Please provide change password details']);
    if (changePwd !== confirmPwd) {
      return this.errorTexts.set([
        'New and confirmed passwords are mismatched, Please provide valid passwords',
      ]);
    }

    // Messages of the last attempt go before the wait starts, so that they don't stay beside the
    // busy text.
    this.errorTexts.set([]);
    this.isLoading.set(true);
    // The promise rejects if the HTTP request fails. The catch turns the status into an Outcome,
    // so that isLoading is still reset and such a failure takes the same path as a refusal in the
    // reply.
    const outcome = await this.updatePasswordService
      .changePassword(this.signedInUser?.loginId ?? '', { currPwd, changePwd, confirmPwd })
      .catch(({ status }: HttpErrorResponse): Outcome => getHttpFailureOutcome(status));
    this.isLoading.set(false);
    if (outcome.ok) return this.clearFieldsAndShowReloginDialog();
    this.errorTexts.set(outcome.messages);
    // The entries survive an unclear outcome, so that the user can submit them again without
    // typing. After other failures the fields are emptied.
    if (!isUnclearOutcome(outcome)) this.passwordForm().resetFields();
  }

  private clearFieldsAndShowReloginDialog(): void {
    this.passwordForm().resetFields();
    // Status 'C' makes the sign-in compulsory: disableClose blocks Escape and clicks on the
    // backdrop, and the dialog omits its Cancel button. Otherwise, closing the dialog in one of
    // these ways yields undefined, which has the same effect as Cancel: no navigation.
    const mustSignIn = this.signedInUser?.status === 'C';
    this.matDialog
      .open<ReloginComponent, boolean, boolean>(ReloginComponent, {
        ...DIALOG_ARIA_OPTIONS,
        data: mustSignIn,
        disableClose: mustSignIn,
      })
      .afterClosed()
      .subscribe((wantsSignIn) => wantsSignIn && this.router.navigateByUrl('/logout'));
  }
}
