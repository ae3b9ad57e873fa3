import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { NonNullableFormBuilder, ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogModule, MatDialogRef } from '@angular/material/dialog';
import { TextComponent } from '../fields/text.component';
import { nameValidator, required } from '../fields/validators';
import {
  ContactComponent,
  createContactForm,
  makeEmailOptional,
  refuseStaffEmailUnlessRecorded,
} from '../people/contact.component';
import { splitFullNameToSend } from '../people/identity';
import { Customer } from '../product/product';
import { getTextForUser } from '../session/text-for-user';

/**
 * The person who receives a quote or link. If the user enters a single name, the dialog returns "." as the last name,
 * because records store it that way.
 */
export type Recipient = Pick<Customer, 'firstName' | 'lastName' | 'mobile' | 'email'>;

export interface RecipientDialogData {
  title: string;
  hint: string;
  confirmLabel: string;
  recipient: Recipient;
  /** Whether the quote goes to a messaging app. The e-mail address is then optional. */
  isSentAsMessage?: boolean;
  /**
   * Set if the quote can be e-mailed to anybody, not only to the proposer. The dialog then asks for no mobile number,
   * and for a name only if `asksName` is set.
   */
  emailToAnyone?: { asksName?: true };
  refusesStaffEmail?: boolean;
}

/** Asks for the recipient of a quote or link. The user confirms the contact details before anything is sent. */
@Component({
  selector: 'ui-recipient-dialog',
  imports: [ContactComponent, MatButton, MatDialogModule, ReactiveFormsModule, TextComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <form [formGroup]="recipientForm" (ngSubmit)="submitRecipient()">
      <h2 mat-dialog-title>{{ dialogData.title }}</h2>
      <mat-dialog-content>
        <div class="stack">
          <p id="dialog-text" class="soft">{{ dialogData.hint }}</p>
          @if (recipientForm.controls.name.enabled) {
            <ui-text [label]="nameLabel" [control]="recipientForm.controls.name" />
          }
          @if (dialogData.emailToAnyone) {
            <ui-text
              label="E-mail"
              type="email"
              [control]="recipientForm.controls.contact.controls.emailId"
            />
          } @else {
            <ui-contact [form]="recipientForm.controls.contact" />
          }
        </div>
      </mat-dialog-content>
      <mat-dialog-actions align="end">
        <button matButton type="button" mat-dialog-close>Cancel</button>
        <button matButton="filled">{{ dialogData.confirmLabel }}</button>
      </mat-dialog-actions>
    </form>
  `,
})
export class RecipientDialogComponent {
  private readonly dialogRef =
    inject<MatDialogRef<RecipientDialogComponent, Recipient>>(MatDialogRef);
  protected readonly nameLabel = getTextForUser('Your name', "Customer's name");
  protected readonly dialogData = inject<RecipientDialogData>(MAT_DIALOG_DATA);
  protected readonly recipientForm = inject(NonNullableFormBuilder).group({
    name: [
      getRecipientFullName(this.dialogData.recipient),
      [...required(getTextForUser('Enter your name', "Enter the customer's name")), nameValidator],
    ],
    contact: createContactForm(),
  });

  constructor() {
    const { mobile, email } = this.dialogData.recipient;
    const { contact, name } = this.recipientForm.controls;
    const { isSentAsMessage, emailToAnyone, refusesStaffEmail } = this.dialogData;
    if (isSentAsMessage) makeEmailOptional(contact);
    if (emailToAnyone) contact.controls.mobileNumber.disable();
    if (emailToAnyone && !emailToAnyone.asksName) name.disable();
    if (refusesStaffEmail) refuseStaffEmailUnlessRecorded(contact, email);
    contact.setValue({ mobileNumber: mobile, emailId: email });
  }

  protected submitRecipient(): void {
    if (this.recipientForm.invalid) return this.recipientForm.markAllAsTouched();
    const { name, contact } = this.recipientForm.getRawValue();
    this.dialogRef.close({
      ...splitFullNameToSend(name),
      mobile: contact.mobileNumber,
      email: contact.emailId,
    });
  }
}

/**
 * Returns the text for the dialog's name field. Empty if only the last name is known, because the dialog reads a single
 * name as the first name.
 */
function getRecipientFullName({ firstName, lastName }: Recipient): string {
  return firstName && `${firstName} ${lastName}`.trim();
}
