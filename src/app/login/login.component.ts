/*
 * Signs a user in with a name and password, and asks for a one-time code if the password has
 * expired. Both forms lead to finishSignIn, which waits for the outcome and then either starts the
 * session and opens the first screen or shows the messages. The isOTP signal decides which form is
 * rendered, and loginId carries the name from the first form to the second. The typed name is also
 * kept in LoginService, where the page for a forgotten password finds it.
 */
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
import { getHttpFailureOutcome, isUnclearOutcome, Outcome } from '../common/backend/outcome';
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
          buttonLabel="Continue"
          [busyText]="isLoading() ? 'Checking the code' : ''"
          [errorTexts]="errorTexts()"
          (submitted)="submitOneTimeCode($event)"
        >
          <app-sign-in-field label="One-time code" name="otp" autocomplete="one-time-code" />
        </app-sign-in-form>
      </app-front-page>
    } @else {
      <app-front-page
        title="Sign in"
        intro="Use the user name and password of your agent portal."
        linkAddress="/login/forgotPassword"
        linkText="Forgot password?"
      >
        <app-sign-in-form
          buttonLabel="Sign in"
          [busyText]="isLoading() ? 'Signing in' : ''"
          [errorTexts]="errorTexts()"
          (submitted)="signIn($event)"
        >
          <app-sign-in-field
            label="User name"
            name="username"
            autocomplete="username"
            [initialValue]="initialUserName"
            (input)="storeTypedUserName($event)"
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
  private readonly sellerService = inject(SellerService);
  private readonly router = inject(Router);
  private readonly destroyRef = inject(DestroyRef);
  /**
   * Finds whichever of the two forms is rendered at the moment.
   */
  private readonly signInForm = viewChild.required(SignInFormComponent);
  /**
   * Kept from the first step, because the form for the one-time code has no field for the name.
   */
  private loginId = '';

  protected readonly testSession = environment.testSession;
  protected readonly isOTP = signal(false);
  protected readonly isLoading = signal(false);
  /**
   * Field initializers run from top to bottom: this one needs signInService from above, and the
   * initial user name below needs these errors.
   */
  protected readonly errorTexts = signal<readonly string[]>(this.getMissingRightsErrors());
  /** The user name, if the user has to sign in again because some of the user's rights did not load. Otherwise ''. */
  protected readonly initialUserName = this.errorTexts().length
    ? (inject(Globals).VMUSERDTO?.loginId ?? '')
    : '';

  constructor() {
    // Drops a name typed on an earlier visit, so that the page for a forgotten password offers
    // what this form shows.
    this.loginService.typedUserName = this.initialUserName;
    const from = inject(ActivatedRoute).snapshot.queryParams['from'];
    // The value outlives the page in the session storage, so a visit without a source has to
    // remove the one from an earlier visit.
    if (from) sessionStorage.setItem('from', from);
    else sessionStorage.removeItem('from');
  }

  /**
   * Runs on each input event, because the link to the page for a forgotten password leaves without
   * submitting the form.
   */
  protected storeTypedUserName({ target }: Event): void {
    this.loginService.typedUserName = (target as HTMLInputElement).value;
  }

  protected signIn({ username, password }: Record<string, string>): void {
    this.loginId = username.trim(); // phone keyboards add a space
    // The password is passed on as typed, since a space may be part of it.
    void this.finishSignIn(this.signInService.checkPasswordAndLoadUser(this.loginId, password));
  }

  protected submitOneTimeCode({ otp }: Record<string, string>): void {
    void this.finishSignIn(this.signInService.checkOneTimeCode(this.loginId, otp.trim()));
  }

  /** Opens the app without a sign-in, with the test session from the environment's settings. */
  protected skippedlogin(): void {
    // The button is hidden without a test session. The check also narrows the type for the spread
    // below.
    if (!this.testSession) return;
    this.sellerService.startPartnerSession({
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

  /**
   * Gives an empty list if nothing is missing, and the initial user name depends on that: it is
   * filled in only when there is an error.
   */
  private getMissingRightsErrors(): readonly string[] {
    const missingRightsText = this.signInService.getMissingRightsText();
    return missingRightsText ? [`${missingRightsText}. Sign in again`] : [];
  }

  /**
   * Shared by both steps. It takes a promise that is already running, so the caller chooses the
   * check and this method deals with the result.
   */
  private async finishSignIn(pendingOutcome: Promise<Outcome<SignInData>>): Promise<void> {
    this.errorTexts.set([]);
    this.isLoading.set(true);
    // The navigation is part of the awaited chain, so the form stays busy until the first screen
    // has opened. A failed HTTP call becomes an outcome with messages, like a refusal.
    const outcome = await pendingOutcome
      .then((outcome) => this.startSessionAndNavigate(outcome))
      .catch(({ status }: HttpErrorResponse) => getHttpFailureOutcome(status));
    this.isLoading.set(false);
    if (outcome.ok) return;
    this.errorTexts.set(outcome.messages);
    // Decided by the step that was submitted, so it has to be read before isOTP changes. A
    // one-time code is cleared unless its outcome is unclear, while the name and password are
    // cleared only for an unknown user.
    const shouldResetForm = this.isOTP()
      ? !isUnclearOutcome(outcome)
      : outcome.reason === 'unknown-user';
    if (shouldResetForm) this.signInForm().resetFields();
    // Replaces the password form with the one for the code. The messages stay, so the new form
    // shows why it appeared.
    if (outcome.reason === 'expired') this.isOTP.set(true);
  }

  private async startSessionAndNavigate(
    outcome: Outcome<SignInData>,
  ): Promise<Outcome<SignInData>> {
    // If the user has left the page during the check, no session is started and the user stays on
    // the screen chosen since.
    if (outcome.ok && !this.destroyRef.destroyed) {
      // The session has to start first, because that call also returns the address to open.
      const navigation = this.router.navigateByUrl(
        this.signInService.startSessionAndGetFirstAddress(outcome.value),
      );
      // Handled here so that a failed navigation isn't taken for a failed sign-in request by the
      // catch in finishSignIn.
      await navigation.catch(console.error); // the root component shows the error
    }
    // Handed on unchanged, so that finishSignIn can read the messages and the reason of a refusal.
    return outcome;
  }
}
