import { ChangeDetectionStrategy, Component } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatDialogModule } from '@angular/material/dialog';

/** Tells that the answers to the health questions leave no price. */
@Component({
  selector: 'ui-declined',
  imports: [MatButton, MatDialogModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h2 mat-dialog-title>We can't cover this family</h2>
    <mat-dialog-content id="dialog-text">
      With these answers there is no price for this plan. Go through them once more.
    </mat-dialog-content>
    <mat-dialog-actions align="end">
      <button matButton mat-dialog-close>Check the answers</button>
    </mat-dialog-actions>
  `,
})
export class DeclinedComponent {}
