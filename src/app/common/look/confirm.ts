/*
 * Opens the confirmation dialog and turns its result into a boolean, so that callers can simply
 * await the answer.
 */
import { Injector } from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import { firstValueFrom } from 'rxjs';
import { ConfirmComponent, Confirmation } from './confirm.component';
import { READ_OUT } from './read-out';

/** Asks whether to go on. */
export async function isConfirmed(injector: Injector, data: Confirmation): Promise<boolean> {
  const dialog = injector
    .get(MatDialog)
    .open<ConfirmComponent, Confirmation, true>(ConfirmComponent, {
      ...READ_OUT,
      data,
    });
  // Compares with `true`, because Escape closes the dialog with `undefined`, which has to count as
  // a no.
  return (await firstValueFrom(dialog.afterClosed())) === true;
}
