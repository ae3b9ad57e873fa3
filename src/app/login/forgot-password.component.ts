/*
 * Asks the backend for a new password and then leads back to the sign-in. The form hands its
 * entries to onSubmit, which shows either the error messages above a form that stays usable or a
 * confirmation in place of the form. After the confirmation, a timer opens the sign-in page.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { getHttpFailureOutcome, Outcome } from '../common/backend/outcome';
import { MessageComponent } from '../common/look/message.component';
import { SignInFormComponent } from './sign-in-form.component';
import { SignInFieldComponent } from './sign-in-field.component';
import { FrontPageComponent } from './front-page.component';
import { LoginService } from './login.service';

/** Time to read the confirmation before the sign-in page opens. */
const SIGN_IN_DELAY_MS = 3000;

@Component({
  selector: 'app-forgot-password',
  imports: [FrontPageComponent, SignInFormComponent, SignInFieldComponent, MessageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-front-page
      title="Forgot your password?"
      intro="A new one will be sent to your e-mail address."
    >
      @if (successMsg()) {
        <ui-message kind="ok">{{ successMsg() }}</ui-message>
      } @else {
        <app-sign-in-form
          buttonLabel="Send a new password"
          [busyText]="isLoading() ? 'One moment' : ''"
          [errorTexts]="errorTexts()"
          (submitted)="onSubmit($event)"
        >
          <app-sign-in-field
            label="User name"
            name="loginId"
            autocomplete="username"
            [initialValue]="loginService.typedUserName"
          />
          <app-sign-in-field label="E-mail address" name="emailId" autocomplete="email" />
        </app-sign-in-form>
      }
    </app-front-page>
  `,
})
export default class ForgotPasswordComponent {
  /**
   * Shared with the sign-in page, so that a name typed there is already filled in here.
   */
  protected readonly loginService = inject(LoginService);
  private readonly router = inject(Router);
  private readonly destroyRef = inject(DestroyRef);

  protected readonly isLoading = signal(false);
  protected readonly errorTexts = signal<readonly string[]>([]);
  /**
   * Any text here replaces the form in the template, so a second request can't be sent from this
   * page.
   */
  protected readonly successMsg = signal('');

  /**
   * The names of the entries are the name attributes of the two fields in the template, so both
   * places have to change together.
   */
  protected async onSubmit({ loginId, emailId }: Record<string, string>): Promise<void> {
    this.errorTexts.set([]);
    this.isLoading.set(true);
    // A failed HTTP call is turned into an outcome as well, so that the lines below handle a
    // refusal and a lost connection in the same way.
    const outcome = await this.loginService
      .forgotPassword({ loginId: loginId.trim(), emailId: emailId.trim() })
      .catch(({ status }: HttpErrorResponse): Outcome => getHttpFailureOutcome(status));
    this.isLoading.set(false);
    if (!outcome.ok) return this.errorTexts.set(outcome.messages);
    this.successMsg.set('Password reset successfully, Please check your email');
    // The user may follow the link to the sign-in before the time is up. The check for a destroyed
    // page then keeps the timer from navigating again and pulling the user away from a later
    // screen.
    setTimeout(
      () => this.destroyRef.destroyed || this.router.navigateByUrl('/login'),
      SIGN_IN_DELAY_MS,
    );
  }
}
