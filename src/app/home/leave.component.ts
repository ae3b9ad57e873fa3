/*
 * Shows a dialog that warns about losing typed entries and turns the user's choice into a boolean.
 * `askToLeave` opens the component, waits until the dialog has closed and hands the answer to its
 * caller, which does the leaving itself.
 */
import { ChangeDetectionStrategy, Component, Injector } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatDialog, MatDialogModule } from '@angular/material/dialog';
import { firstValueFrom } from 'rxjs';

/** Asks before home forgets what was typed. */
@Component({
  selector: 'app-leave',
  imports: [MatButton, MatDialogModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h2 mat-dialog-title>Leave this sale?</h2>
    <mat-dialog-content>What you have typed here and not yet sent is lost.</mat-dialog-content>
    <mat-dialog-actions align="end">
      <button matButton mat-dialog-close>Cancel</button>
      <button matButton="filled" [mat-dialog-close]="true">Leave</button>
    </mat-dialog-actions>
  `,
})
export class LeaveComponent {}

export async function askToLeave(injector: Injector): Promise<boolean> {
  const dialog = injector.get(MatDialog).open<LeaveComponent, never, true>(LeaveComponent);
  // Only the Leave button closes the dialog with `true`. Cancel, Escape and a click beside the
  // dialog give other results, which count as staying.
  return (await firstValueFrom(dialog.afterClosed())) === true;
}
