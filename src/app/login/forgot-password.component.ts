import { HttpErrorResponse } from '@angular/common/http';
import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { httpFailure, Outcome } from '../common/backend/outcome';
import { MessageComponent } from '../common/look/message.component';
import { SignInFormComponent } from './sign-in-form.component';
import { SignInFieldComponent } from './sign-in-field.component';
import { FrontPageComponent } from './front-page.component';
import { LoginService } from './login.service';

/** Time to read that it worked, before the sign-in opens. */
const PAUSE = 3000;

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
          action="Send a new password"
          [busy]="isLoading() ? 'One moment' : ''"
          [problems]="problems()"
          (entered)="onSubmit($event)"
        >
          <app-sign-in-field
            label="User name"
            name="loginId"
            autocomplete="username"
            [value]="service.typedName"
          />
          <app-sign-in-field label="E-mail address" name="emailId" autocomplete="email" />
        </app-sign-in-form>
      }
    </app-front-page>
  `,
})
export default class ForgotPasswordComponent {
  protected readonly service = inject(LoginService);
  private readonly router = inject(Router);
  private readonly destroyRef = inject(DestroyRef);

  protected readonly isLoading = signal(false);
  protected readonly problems = signal<readonly string[]>([]);
  protected readonly successMsg = signal('');

  protected async onSubmit({ loginId, emailId }: Record<string, string>): Promise<void> {
    this.problems.set([]);
    this.isLoading.set(true);
    const outcome = await this.service
      .forgotPassword({ loginId: loginId.trim(), emailId: emailId.trim() })
      .catch(({ status }: HttpErrorResponse): Outcome => httpFailure(status));
    this.isLoading.set(false);
    if (!outcome.ok) return this.problems.set(outcome.messages);
    this.successMsg.set('Password reset successfully, Please check your email');
    setTimeout(() => this.destroyRef.destroyed || this.router.navigateByUrl('/login'), PAUSE);
  }
}
