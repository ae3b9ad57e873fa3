/*
 * Asks a bank to confirm a staff number and, if it does, starts a partner session and opens the
 * address that belongs to the session's entry. The injected settings supply the bank's texts, the
 * lookup and the session, so one component serves several banks. After a clear refusal, a session
 * left by an earlier user is ended; after an unclear outcome it stays. While a lookup runs, the
 * busy text also blocks a second submission.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormGroup, ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { Router } from '@angular/router';
import { environment } from '../../environments/environment';
import { LookupClient } from '../common/backend/lookup-client';
import { isUnclearOutcome } from '../common/backend/outcome';
import { formatLabelForSentence } from '../common/fields/control-state';
import { textControl } from '../common/fields/text-control';
import { TextComponent } from '../common/fields/text.component';
import { required } from '../common/fields/validators';
import { PolicyTermsComponent } from '../common/files/policy-terms.component';
import { PageHeaderService } from '../common/page/page-header.service';
import { PageComponent } from '../common/page/page.component';
import { MessageService } from '../common/record/message.service';
import { KEYS_KEPT_FOR_NEXT_USER } from '../common/session/page-models';
import { SellerService } from '../common/session/seller.service';
import { EMPLOYEE_ENTRY_SETTINGS } from './employee-entry';

/** The start page for employees of a partner bank, where the bank confirms their staff number. */
@Component({
  selector: 'app-employee-entry',
  imports: [MatButton, PageComponent, PolicyTermsComponent, ReactiveFormsModule, TextComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page
      class="narrow"
      [intro]="introText"
      [title]="'Do you work for ' + startPageSettings.bankName + '?'"
      [productName]="startPageSettings.bankName"
      [pageBusyText]="busyText()"
    >
      <form class="stack" [formGroup]="employeeNumberForm" (ngSubmit)="submitRuvivoForm()">
        <ui-text
          [label]="startPageSettings.numberLabel"
          [format]="startPageSettings.numberFormat"
          [control]="employeeNumberForm.controls.employeeId"
        />
        <button matButton="filled">Continue</button>
        <ui-policy-terms [documentName]="startPageSettings.termsFileName" />
      </form>
    </ui-page>
  `,
})
export default class EmployeeEntryComponent {
  private readonly lookupClient = inject(LookupClient);
  private readonly sellerService = inject(SellerService);
  private readonly messageService = inject(MessageService);
  private readonly router = inject(Router);
  private readonly destroyRef = inject(DestroyRef);
  private readonly pageHeader = inject(PageHeaderService).pageHeader;

  /**
   * Provided by the route, so the component can't be created under a route without this provider.
   * The next field reads it and has to stay below it.
   */
  protected readonly startPageSettings = inject(EMPLOYEE_ENTRY_SETTINGS);
  protected readonly introText = `Enter your ${formatLabelForSentence(this.startPageSettings.numberLabel)} to continue.`;
  protected readonly busyText = signal('');
  protected readonly employeeNumberForm = new FormGroup({
    employeeId: textControl(required('Enter your number')),
  });

  protected submitRuvivoForm(): void {
    // A non-empty busy text means that a lookup is still running. A second one could otherwise
    // start a session twice, or bring a late refusal that ends the new session.
    if (this.busyText()) return;
    this.messageService.clear();
    if (this.employeeNumberForm.invalid)
      return this.messageService.showFormErrors(this.employeeNumberForm);
    // The trimmed number is used both for the lookup and for the session, so the session holds the
    // number exactly as the bank confirmed it.
    const employeeCode = this.employeeNumberForm.controls.employeeId.value.trim();
    this.busyText.set('Checking the number');
    // Leaving the page ends the subscription, so a late answer can't start a session or navigate
    // away from where the user is by then.
    this.startPageSettings
      .findEmployeeName(this.lookupClient, employeeCode)
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((outcome) => {
        // Has to be reset for failures too, because the check at the top of this method would
        // otherwise refuse another attempt.
        this.busyText.set('');
        if (outcome.ok) return this.startSessionAndOpenProduct(outcome.value, employeeCode);
        // An unclear outcome doesn't say that the number is wrong, so it is no reason to end a
        // session that is still running. The messages are shown in both cases.
        if (!isUnclearOutcome(outcome)) this.endPreviousUserSession();
        this.messageService.show(...outcome.messages);
      });
  }

  private startSessionAndOpenProduct(employeeName: string, employeeCode: string): void {
    const { session } = this.startPageSettings;
    // The name and number go into a copy, so the settings object shared through the route stays
    // unchanged for the next user.
    this.sellerService.startPartnerSession({ ...session, asked: { employeeName, employeeCode } });
    // The entry identifies the start page and also serves as the key for the address to open. An
    // entry used here therefore needs a counterpart in environment.entries.
    void this.router.navigateByUrl(environment.entries[session.entry]);
  }

  /** Ends the session of a previous employee, so that a user whose number was refused can't continue that session. */
  private endPreviousUserSession(): void {
    // Without a partner session there is nothing to end, and the header needs no update.
    if (!this.sellerService.getPartnerSession()) return;
    this.sellerService.endSession(...KEYS_KEPT_FOR_NEXT_USER);
    // A signal ignores an update that returns the same object, so a copy is made even though its
    // contents are equal. A header that isn't set stays as it is.
    this.pageHeader.update((pageHeader) => pageHeader && { ...pageHeader }); // makes the header check again who is there
  }
}
