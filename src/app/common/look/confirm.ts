import { Injector } from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import { firstValueFrom } from 'rxjs';
import { ConfirmComponent, Question } from './confirm.component';
import { READ_OUT } from './read-out';

/** Asks whether to go on. */
export async function isConfirmed(injector: Injector, data: Question): Promise<boolean> {
  const dialog = injector.get(MatDialog).open<ConfirmComponent, Question, true>(ConfirmComponent, {
    ...READ_OUT,
    data,
  });
  return (await firstValueFrom(dialog.afterClosed())) === true;
}
