import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormGroup, ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { Router } from '@angular/router';
import { environment } from '../../environments/environment';
import { LookupClient } from '../common/backend/lookup-client';
import { isUnclear } from '../common/backend/outcome';
import { labelInSentence } from '../common/fields/control-state';
import { textControl } from '../common/fields/text-control';
import { TextComponent } from '../common/fields/text.component';
import { required } from '../common/fields/validators';
import { PolicyTermsComponent } from '../common/files/policy-terms.component';
import { PageHeadService } from '../common/page/page-head.service';
import { PageComponent } from '../common/page/page.component';
import { MessageService } from '../common/record/message.service';
import { KEPT_FOR_NEXT_USER } from '../common/session/page-models';
import { SellerService } from '../common/session/seller.service';
import { EMPLOYEE_ENTRY } from './employee-entry';

/** Where a bank's employees come in. Their session starts once the bank knows their number. */
@Component({
  selector: 'app-employee-entry',
  imports: [MatButton, PageComponent, PolicyTermsComponent, ReactiveFormsModule, TextComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page
      class="narrow"
      [intro]="intro"
      [title]="'Do you work for ' + entry.bank + '?'"
      [product]="entry.bank"
      [busy]="busy()"
    >
      <form class="stack" [formGroup]="form" (ngSubmit)="submitRuvivoForm()">
        <ui-text [label]="entry.number" [only]="entry.only" [control]="form.controls.employeeId" />
        <button matButton="filled">Continue</button>
        <ui-policy-terms [document]="entry.terms" />
      </form>
    </ui-page>
  `,
})
export default class EmployeeEntryComponent {
  private readonly lookups = inject(LookupClient);
  private readonly seller = inject(SellerService);
  private readonly messages = inject(MessageService);
  private readonly router = inject(Router);
  private readonly destroyRef = inject(DestroyRef);
  private readonly head = inject(PageHeadService).head;

  protected readonly entry = inject(EMPLOYEE_ENTRY);
  protected readonly intro = `Enter your ${labelInSentence(this.entry.number)} to continue.`;
  protected readonly busy = signal('');
  protected readonly form = new FormGroup({
    employeeId: textControl(required('Enter your number')),
  });

  protected submitRuvivoForm(): void {
    if (this.busy()) return;
    this.messages.clear();
    if (this.form.invalid) return this.messages.showFormErrors(this.form);
    const employeeCode = this.form.controls.employeeId.value.trim();
    this.busy.set('Checking the number');
    this.entry
      .findEmployee(this.lookups, employeeCode)
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((outcome) => {
        this.busy.set('');
        if (outcome.ok) return this.startSession(outcome.value, employeeCode);
        if (!isUnclear(outcome)) this.endLastSession();
        this.messages.show(...outcome.messages);
      });
  }

  private startSession(employeeName: string, employeeCode: string): void {
    const { session } = this.entry;
    this.seller.startPartnerSession({ ...session, asked: { employeeName, employeeCode } });
    void this.router.navigateByUrl(environment.entries[session.entry]);
  }

  /** Whoever is refused must not go on as the employee before. */
  private endLastSession(): void {
    if (!this.seller.visitor()) return;
    this.seller.endSession(...KEPT_FOR_NEXT_USER);
    this.head.update((head) => head && { ...head }); // the header looks again who is there
  }
}
