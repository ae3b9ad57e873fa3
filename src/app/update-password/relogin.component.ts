/*
 * Confirms a password change and closes with the user's choice, true for OK and false for Cancel.
 * The opener passes in whether a new sign-in is compulsory, which decides the wording and whether
 * Cancel exists, and it is also the opener that acts on the choice.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogModule } from '@angular/material/dialog';

/** Tells users that their password was changed. If the old one had expired, they have to sign in again. */
@Component({
  selector: 'app-relogin',
  imports: [MatButton, MatDialogModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h2 mat-dialog-title>Password changed</h2>
    <mat-dialog-content id="dialog-text">
      Password changed successfully, Press OK to re-login with updated password{{
        mustSignIn ? '' : ' and cancel to ignore'
      }}
    </mat-dialog-content>
    <mat-dialog-actions align="end">
      @if (!mustSignIn) {
        <button matButton [mat-dialog-close]="false">Cancel</button>
      }
      <button matButton="filled" [mat-dialog-close]="true">OK</button>
    </mat-dialog-actions>
  `,
})
export class ReloginComponent {
  /**
   * The type argument isn't checked at run time, so the opener has to pass a boolean as the
   * dialog's data.
   */
  protected readonly mustSignIn = inject<boolean>(MAT_DIALOG_DATA);
}
