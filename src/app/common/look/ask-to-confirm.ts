/*
 * Opens a confirmation dialog through the caller's injector and waits until it has closed, so that
 * callers can await a plain boolean.
 */
import { Injector } from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import { firstValueFrom } from 'rxjs';
import { ConfirmDialogComponent, ConfirmDialogData } from './confirm-dialog.component';
import { DIALOG_ARIA_OPTIONS } from './dialog-description';

export async function askToConfirm(
  injector: Injector,
  dialogData: ConfirmDialogData,
): Promise<boolean> {
  const dialogRef = injector
    .get(MatDialog)
    .open<ConfirmDialogComponent, ConfirmDialogData, true>(ConfirmDialogComponent, {
      ...DIALOG_ARIA_OPTIONS,
      data: dialogData,
    });
  // A dialog closed without a result gives undefined, which counts as a no.
  return (await firstValueFrom(dialogRef.afterClosed())) === true;
}
