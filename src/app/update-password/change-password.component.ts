import { ChangeDetectionStrategy, Component, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatDialog } from '@angular/material/dialog';
import { MatSnackBar } from '@angular/material/snack-bar';
import { Router } from '@angular/router';
import { concat, defer, Subject, switchMap } from 'rxjs';
import { NO_ANSWER } from '../common/record/answers';
import { Outcome } from '../common/record/step';
import { Globals } from '../globals';
import { EntriesComponent } from '../login/entries.component';
import { EntryComponent } from '../login/entry.component';
import { ReloginComponent } from './relogin.component';
import { UpdatePasswordService } from './update-password.service';

interface Refusal {
  texts: readonly string[];
  duration: number;
}

@Component({
  selector: 'app-change-password',
  imports: [EntriesComponent, EntryComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-entries
      action="Change the password"
      [busy]="isLoading() ? 'One moment' : ''"
      [problems]="problems()"
      (refused)="submitChangePassword($event, false)"
      (entered)="submitChangePassword($event, true)"
    >
      <!-- For the browser, which keeps passwords by user -->
      <input hidden autocomplete="username" [value]="user?.loginId" />
      <app-entry
        label="Current password"
        name="currPwd"
        type="password"
        autocomplete="current-password"
      />
      <app-entry
        label="New password"
        name="changePwd"
        type="password"
        autocomplete="new-password"
      />
      <app-entry
        label="New password again"
        name="confirmPwd"
        type="password"
        autocomplete="new-password"
      />
    </app-entries>
  `,
})
export class ChangePasswordComponent {
  private readonly service = inject(UpdatePasswordService);
  protected readonly user = inject(Globals).VMUSERDTO;
  private readonly dialogs = inject(MatDialog);
  private readonly toasts = inject(MatSnackBar);
  private readonly router = inject(Router);
  private readonly entries = viewChild.required(EntriesComponent);
  private readonly refusals = new Subject<Refusal>();

  protected readonly isLoading = signal(false);
  protected readonly problems = signal<readonly string[]>([]);

  constructor() {
    // One toast after the other, until the next attempt
    const toasts = this.refusals.pipe(
      switchMap((refusal) => concat(...refusal.texts.map((text) => this.toast(text, refusal)))),
    );
    toasts.pipe(takeUntilDestroyed()).subscribe();
  }

  protected async submitChangePassword(
    { currPwd, changePwd, confirmPwd }: Record<string, string>,
    isValid: boolean,
  ): Promise<void> {
    if (currPwd === changePwd) {
      return this.refuse('New password should not be same as the old password');
    }
    if (!isValid) return this.refuse('Please provide change password details');
    if (changePwd !== confirmPwd) {
      return this.refuse(
        'New and confirmed passwords are mismatched, Please provide valid passwords',
      );
    }

    this.problems.set([]);
    this.refusals.next({ texts: [], duration: 0 });
    this.toasts.dismiss();
    this.isLoading.set(true);
    const passwords = { currPwd, changePwd, confirmPwd };
    const outcome = await this.service
      .changePassword(this.user?.loginId ?? '', passwords)
      .catch((): Outcome => NO_ANSWER);
    this.isLoading.set(false);
    if (outcome.ok) this.offerRelogin();
    else if (outcome === NO_ANSWER) this.problems.set(outcome.messages);
    else this.refusals.next({ texts: outcome.messages, duration: 6000 });
  }

  private refuse(text: string): void {
    this.refusals.next({ texts: [text], duration: 5000 });
  }

  private toast(text: string, { duration }: Refusal) {
    return defer(() =>
      this.toasts.open(text, 'Close', { duration, verticalPosition: 'top' }).afterDismissed(),
    );
  }

  private offerRelogin(): void {
    this.entries().clear();
    const mustSignIn = this.user?.status === 'C';
    this.dialogs
      .open<ReloginComponent, boolean, boolean>(ReloginComponent, {
        data: mustSignIn,
        disableClose: mustSignIn,
      })
      .afterClosed()
      .subscribe((signIn) => signIn && this.router.navigateByUrl('/logout'));
  }
}
