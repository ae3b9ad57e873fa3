import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatDialog, MatDialogModule } from '@angular/material/dialog';
import { Reason } from '../backend/outcome';
import { onceUncovered } from '../look/once-uncovered';
import { READ_OUT } from '../look/read-out';

/** Tells that the answers to the health questions leave no price. */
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

/** For a step that asks for the price with these answers. To be called in a field of a component. */
export function tellDeclined(): (reason?: Reason) => void {
  const dialogs = inject(MatDialog);
  return (reason) => {
    if (reason === 'declined') onceUncovered(() => dialogs.open(DeclinedComponent, READ_OUT));
  };
}
