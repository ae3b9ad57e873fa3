import { HttpErrorResponse } from '@angular/common/http';
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { environment } from '../../environments/environment';
import { httpFailure, isUnclear, Outcome } from '../common/backend/outcome';
import { Globals } from '../common/session/globals';
import { SellerService } from '../common/session/seller.service';
import { SignInFormComponent } from './sign-in-form.component';
import { SignInFieldComponent } from './sign-in-field.component';
import { FrontPageComponent } from './front-page.component';
import { LoginService } from './login.service';
import { SignInData, SignInService } from './sign-in.service';

@Component({
  selector: 'app-login',
  imports: [FrontPageComponent, SignInFormComponent, SignInFieldComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (isOTP()) {
      <app-front-page
        title="Confirm that it’s you"
        intro="Enter the one-time code that was sent to you. Then choose a new password."
      >
        <app-sign-in-form
          action="Continue"
          [busy]="isLoading() ? 'Checking the code' : ''"
          [problems]="problems()"
          (entered)="confirmCode($event)"
        >
          <app-sign-in-field label="One-time code" name="otp" autocomplete="one-time-code" />
        </app-sign-in-form>
      </app-front-page>
    } @else {
      <app-front-page
        title="Sign in"
        intro="Use the user name and password of your agent portal."
        link="/login/forgotPassword"
        linkText="Forgot password?"
      >
        <app-sign-in-form
          action="Sign in"
          [busy]="isLoading() ? 'Signing in' : ''"
          [problems]="problems()"
          (entered)="signIn($event)"
        >
          <app-sign-in-field
            label="User name"
            name="username"
            autocomplete="username"
            [value]="userName"
            (input)="storeTypedName($event)"
          />
          <app-sign-in-field
            label="Password"
            name="password"
            type="password"
            autocomplete="current-password"
          />
        </app-sign-in-form>
        @if (testSession) {
          <button class="thing" (click)="skippedlogin()">Try the app without signing in</button>
        }
      </app-front-page>
    }
  `,
})
export class LoginComponent {
  private readonly signInService = inject(SignInService);
  private readonly loginService = inject(LoginService);
  private readonly seller = inject(SellerService);
  private readonly router = inject(Router);
  private readonly destroyRef = inject(DestroyRef);
  private readonly form = viewChild.required(SignInFormComponent);
  private loginId = '';

  protected readonly testSession = environment.testSession;
  protected readonly isOTP = signal(false);
  protected readonly isLoading = signal(false);
  protected readonly problems = signal<readonly string[]>(this.missingDataProblems());
  /** Only for whoever has to sign in again, as not all was looked up. */
  protected readonly userName = this.problems().length
    ? (inject(Globals).VMUSERDTO?.loginId ?? '')
    : '';

  constructor() {
    this.loginService.typedName = this.userName;
    const from = inject(ActivatedRoute).snapshot.queryParams['from'];
    if (from) sessionStorage.setItem('from', from);
    else sessionStorage.removeItem('from');
  }

  protected storeTypedName({ target }: Event): void {
    this.loginService.typedName = (target as HTMLInputElement).value;
  }

  protected signIn({ username, password }: Record<string, string>): void {
    this.loginId = username.trim(); // the keyboards of phones add a blank
    void this.finishSignIn(this.signInService.signIn(this.loginId, password));
  }

  protected confirmCode({ otp }: Record<string, string>): void {
    void this.finishSignIn(this.signInService.confirmCode(this.loginId, otp.trim()));
  }

  /** A session for trying things out, where the environment offers one. */
  protected skippedlogin(): void {
    if (!this.testSession) return;
    this.seller.startPartnerSession({
      ...this.testSession,
      entry: '/login',
      opens: [''],
      flags: {
        enableHealthPolicy: true,
        enableHealthSearch: true,
        enableIssueHomePolicy: true,
        enableHomeSearch: true,
      },
    });
    void this.router.navigateByUrl('/');
  }

  private missingDataProblems(): readonly string[] {
    const missing = this.signInService.missingRights();
    return missing ? [`${missing}. Sign in again`] : [];
  }

  private async finishSignIn(answer: Promise<Outcome<SignInData>>): Promise<void> {
    this.problems.set([]);
    this.isLoading.set(true);
    const outcome = await answer
      .then((outcome) => this.openFirstScreen(outcome))
      .catch(({ status }: HttpErrorResponse) => httpFailure(status));
    this.isLoading.set(false);
    if (outcome.ok) return;
    this.problems.set(outcome.messages);
    const isWrong = this.isOTP() ? !isUnclear(outcome) : outcome.reason === 'unknown-user';
    if (isWrong) this.form().clear();
    if (outcome.reason === 'expired') this.isOTP.set(true);
  }

  private async openFirstScreen(outcome: Outcome<SignInData>): Promise<Outcome<SignInData>> {
    if (outcome.ok && !this.destroyRef.destroyed) {
      const opened = this.router.navigateByUrl(this.signInService.startSession(outcome.value));
      await opened.catch(console.error); // the root component tells the user
    }
    return outcome;
  }
}
