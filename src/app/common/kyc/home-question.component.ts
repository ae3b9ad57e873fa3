import { ChangeDetectionStrategy, Component, inject, Injector, signal } from '@angular/core';
import { Validators } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import {
  MAT_DIALOG_DATA,
  MatDialog,
  MatDialogModule,
  MatDialogRef,
} from '@angular/material/dialog';
import { firstValueFrom } from 'rxjs';
import { ChoiceListComponent } from '../fields/choice-list.component';
import { textControl } from '../fields/text-control';
import { TextComponent } from '../fields/text.component';
import { pinCodeValidator } from '../fields/validators';
import { RegisteredAddress } from '../product/product-kyc';
import { formatTownAndPinCode } from './kyc-home';

export interface HomeQuestionData {
  firstName: string;
  enteredHome: Partial<RegisteredAddress>;
  registeredHome: RegisteredAddress;
}

/**
 * The user's answer: 'as entered' for the address in the record, or the address from the KYC register with the PIN code
 * that the user has added. Undefined if the user has left the page.
 */
export type HomeAnswer = RegisteredAddress | 'as entered' | undefined;

export function askWhereProposerLives(
  injector: Injector,
  questionData: HomeQuestionData,
): Promise<HomeAnswer> {
  const matDialog = injector.get(MatDialog);
  const dialogOptions = { data: questionData, disableClose: true };
  return firstValueFrom(
    matDialog
      .open<HomeQuestionComponent, HomeQuestionData, HomeAnswer>(
        HomeQuestionComponent,
        dialogOptions,
      )
      .afterClosed(),
  );
}

/** Asks where the proposer lives, if the KYC register has another town than the entered one. */
@Component({
  selector: 'ui-home-question',
  imports: [MatButton, MatDialogModule, ChoiceListComponent, TextComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <form novalidate (submit)="$event.preventDefault(); submitAnswer()">
      <h2 mat-dialog-title>{{ questionText }}</h2>
      <mat-dialog-content>
        <div class="stack">
          <ui-choice-list
            [label]="questionText"
            [options]="homeOptions"
            [(value)]="chosenHomeSource"
          />
          @if (chosenHomeSource() === 'registered' && dialogData.enteredHome.pinCode) {
            <ui-text
              label="PIN code"
              [hint]="'In ' + dialogData.registeredHome.city"
              format="digits"
              [maxLength]="6"
              [control]="pinCodeControl"
            />
          }
        </div>
      </mat-dialog-content>
      <mat-dialog-actions align="end">
        <button matButton="filled">Continue</button>
      </mat-dialog-actions>
    </form>
  `,
})
export class HomeQuestionComponent {
  private readonly dialogRef =
    inject<MatDialogRef<HomeQuestionComponent, HomeAnswer>>(MatDialogRef);
  protected readonly dialogData = inject<HomeQuestionData>(MAT_DIALOG_DATA);
  protected readonly questionText = `Where does ${this.dialogData.firstName} live now?`;
  protected readonly homeOptions = [
    { value: 'entered', label: formatHomeAddress(this.dialogData.enteredHome), note: 'As entered' },
    {
      value: 'registered',
      label: formatHomeAddress(this.dialogData.registeredHome),
      note: 'From the KYC register',
    },
  ];
  protected readonly chosenHomeSource = signal<string | undefined>('entered');
  /** The PIN code that the user adds to the address from the KYC register, which has no PIN codes. */
  protected readonly pinCodeControl = textControl(Validators.required, pinCodeValidator);

  protected submitAnswer(): void {
    const { enteredHome, registeredHome } = this.dialogData;
    if (this.chosenHomeSource() === 'entered') return this.dialogRef.close('as entered');
    // The dialog asks for the PIN code only if the product stores PIN codes
    if (enteredHome.pinCode && this.pinCodeControl.invalid)
      return this.pinCodeControl.markAsTouched();
    this.dialogRef.close({ ...registeredHome, pinCode: this.pinCodeControl.value });
  }
}

function formatHomeAddress(home: Partial<RegisteredAddress>): string {
  const { address1, address2, address3, address4 } = home;
  return [address1, address2, address3, address4, formatTownAndPinCode(home)]
    .filter(Boolean)
    .join(', ');
}
