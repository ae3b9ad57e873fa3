import { ChangeDetectionStrategy, Component, inject, Injector } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialog, MatDialogModule } from '@angular/material/dialog';
import { firstValueFrom } from 'rxjs';
import { READ_OUT } from '../look/read-out';

/** `told`: "Arvind Mehta is now Sunita Mehta.", and what happens for somebody else. Undefined for whoever closes it, and stays. */
export async function askSamePerson(
  injector: Injector,
  told: readonly string[],
): Promise<boolean | undefined> {
  const dialog = injector
    .get(MatDialog)
    .open<SamePersonComponent, readonly string[], 'same' | 'other'>(SamePersonComponent, {
      ...READ_OUT,
      autoFocus: 'dialog', // a button with the focus would stand out
      data: told,
    });
  // A late second tap on “Continue” would close it unseen.
  dialog.disableClose = true;
  setTimeout(() => (dialog.disableClose = false), 1500);
  const answer = await firstValueFrom(dialog.afterClosed());
  return answer && answer === 'same';
}

/** Both answers look alike: neither is more likely, and the wrong one tells the insurer of one what is true of another. */
@Component({
  selector: 'ui-same-person',
  imports: [MatButton, MatDialogModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h2 mat-dialog-title>Is {{ told.length > 2 ? 'each' : 'this' }} the same person?</h2>
    <mat-dialog-content id="dialog-text">
      {{ told.join(' ') }}
    </mat-dialog-content>
    <mat-dialog-actions align="end">
      <button matButton="outlined" mat-dialog-close="other">Somebody else</button>
      <button matButton="outlined" mat-dialog-close="same">Same person</button>
    </mat-dialog-actions>
  `,
  styles: `
    mat-dialog-actions {
      gap: 8px;
    }
    button {
      flex: 1;
      margin: 0 !important; /* not only between them */
      padding-inline: 8px;
    }
  `,
})
export class SamePersonComponent {
  protected readonly told = inject<readonly string[]>(MAT_DIALOG_DATA);
}
