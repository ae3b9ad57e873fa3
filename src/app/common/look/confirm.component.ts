/*
 * Shows a question with two buttons in a Material dialog and reports the choice through the
 * dialog's result. The texts come from the injected dialog data, so the component only works when
 * a dialog opens it. The button labelled `yes` closes with `true`, the other one without it.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogModule } from '@angular/material/dialog';

export interface Confirmation {
  title: string;
  text: string;
  /** What the button says that goes on. */
  yes: string;
  /**
   * Falls back to "Cancel" if it is missing.
   */
  no?: string;
}

@Component({
  selector: 'ui-confirm',
  imports: [MatButton, MatDialogModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h2 mat-dialog-title>{{ ask.title }}</h2>
    <mat-dialog-content id="dialog-text">{{ ask.text }}</mat-dialog-content>
    <mat-dialog-actions align="end">
      <button matButton mat-dialog-close>{{ ask.no ?? 'Cancel' }}</button>
      <button matButton="filled" [mat-dialog-close]="true">{{ ask.yes }}</button>
    </mat-dialog-actions>
  `,
})
export class ConfirmComponent {
  protected readonly ask = inject<Confirmation>(MAT_DIALOG_DATA);
}
