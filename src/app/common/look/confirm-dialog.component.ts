/*
 * Asks a question in a Material dialog, with a title, a text and button labels that the opener
 * passes as dialog data. Only the filled button closes it with `true`, so the opener has to treat
 * every other result, including the one after Escape, as a refusal.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogModule } from '@angular/material/dialog';

export interface ConfirmDialogData {
  title: string;
  text: string;
  confirmLabel: string;
  /**
   * The button says "Cancel" if this is left out.
   */
  cancelLabel?: string;
}

@Component({
  selector: 'ui-confirm-dialog',
  imports: [MatButton, MatDialogModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h2 mat-dialog-title>{{ dialogData.title }}</h2>
    <mat-dialog-content id="dialog-text">{{ dialogData.text }}</mat-dialog-content>
    <mat-dialog-actions align="end">
      <button matButton mat-dialog-close>{{ dialogData.cancelLabel ?? 'Cancel' }}</button>
      <button matButton="filled" [mat-dialog-close]="true">{{ dialogData.confirmLabel }}</button>
    </mat-dialog-actions>
  `,
})
export class ConfirmDialogComponent {
  protected readonly dialogData = inject<ConfirmDialogData>(MAT_DIALOG_DATA);
}
