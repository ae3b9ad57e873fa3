import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatDialog, MatDialogModule } from '@angular/material/dialog';
import { FailureReason } from '../backend/outcome';
import { runAfterBusyOverlay } from '../look/after-busy';
import { DIALOG_ARIA_OPTIONS } from '../look/dialog-description';

/** Shown if the insurer refuses the family because of its health answers. */
@Component({
  selector: 'ui-declined',
  imports: [MatButton, MatDialogModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h2 mat-dialog-title>We can't cover this family</h2>
    <mat-dialog-content id="dialog-text">
      This plan is not available with these answers.
    </mat-dialog-content>
    <mat-dialog-actions align="end">
      <button matButton mat-dialog-close>Close</button>
    </mat-dialog-actions>
  `,
})
export class DeclinedComponent {}

/**
 * Returns an `onRefusal` handler for a `Step`, which opens `DeclinedComponent` if the insurer refuses the health
 * answers. Call this in a field initializer, because it injects a service.
 */
export function injectDeclinedDialogOpener(): (reason?: FailureReason) => void {
  const matDialog = inject(MatDialog);
  return (reason) => {
    if (reason === 'declined')
      runAfterBusyOverlay(() => matDialog.open(DeclinedComponent, DIALOG_ARIA_OPTIONS));
  };
}
