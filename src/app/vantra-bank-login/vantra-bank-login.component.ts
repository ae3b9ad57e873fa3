/*
 * Searches a customer's policies by date of birth plus a mobile, PAN or loan account number, and
 * then opens or e-mails the document of a found policy. A valid form becomes a request of
 * PolicyServicesClient, which PageRequests runs with a callback for the result. The captcha signal
 * and the form depend on each other: the form's validator compares the entry with the signal, so
 * each new text has to come with a fresh check of the field.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { FormGroup, ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { merge, tap } from 'rxjs';
import { isUnclearOutcome } from '../common/backend/outcome';
import { PolicyServicesClient } from '../common/backend/policy-services-client';
import { PolicyExpiry } from '../common/common.model';
import { DateComponent } from '../common/fields/date.component';
import { formatDateFromReply, getLatestBirthDate } from '../common/fields/dates';
import { textControl } from '../common/fields/text-control';
import { TextComponent } from '../common/fields/text.component';
import {
  dateValidator,
  minimumAgeValidator,
  mobileNumberValidator,
  panValidator,
  required,
  requiredIf,
} from '../common/fields/validators';
import { FilesService } from '../common/files/files.service';
import { IconComponent } from '../common/look/icon.component';
import { SectionComponent } from '../common/look/section.component';
import { PageRequests } from '../common/navigation/page-requests';
import { RequestMessageComponent } from '../common/navigation/request-message.component';
import { PageComponent } from '../common/page/page.component';
import { MessageService } from '../common/record/message.service';
import { ModelDataService } from '../common/session/model-data.service';
import { createCaptchaText, spellOutCaptcha } from './captcha';

/** The page where customers of the partner bank Vantra find their policies and get the documents. */
@Component({
  selector: 'app-vantra-bank-login',
  imports: [
    DateComponent,
    RequestMessageComponent,
    IconComponent,
    MatButton,
    PageComponent,
    ReactiveFormsModule,
    SectionComponent,
    TextComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './vantra-bank-login.component.html',
  styleUrl: './vantra-bank-login.component.css',
})
export default class VantraBankLoginComponent {
  private readonly policyServicesClient = inject(PolicyServicesClient);
  private readonly filesService = inject(FilesService);
  private readonly pageModels = inject(ModelDataService);
  private readonly messageService = inject(MessageService);

  protected readonly latestAdultBirthDate = getLatestBirthDate(18, new Date());
  /**
   * Has to be initialized before policySearchForm, because Angular runs a control's validators as
   * soon as it is created, and the captcha validator reads this signal.
   */
  protected readonly captcha = signal(createCaptchaText());
  /**
   * Kept apart from the form so that the rule for the mobile number can read these two controls
   * while the form is still being built.
   */
  private readonly panAndLoanFields = {
    panNumber: textControl(panValidator),
    loanAccountNumber: textControl(),
  };
  /**
   * One of three numbers is enough. The mobile number is required only while PAN and loan account
   * number are both blank, and spaces count as blank: a loan account number of "  " doesn't lift
   * the rule, "123" does.
   */
  protected readonly policySearchForm = new FormGroup({
    dateOfBirth: textControl(
      required('Enter the date of birth'),
      dateValidator,
      minimumAgeValidator(18, 'You must be 18 or older to get documents here'),
    ),
    mobileNo: textControl(
      mobileNumberValidator,
      requiredIf(
        () => Object.values(this.panAndLoanFields).every(({ value }) => !value.trim()),
        'Enter this number or one of the two below',
      ),
    ),
    ...this.panAndLoanFields,
    captcha: textControl(({ value }) =>
      value === this.captcha() ? null : { rule: `Enter ${spellOutCaptcha(this.captcha())}` },
    ),
  });

  protected readonly foundPolicies = signal<readonly PolicyExpiry[]>([]);
  protected readonly pageRequests = new PageRequests();

  protected readonly spellOutCaptcha = spellOutCaptcha;
  protected readonly formatDateFromReply = formatDateFromReply;

  constructor() {
    const { mobileNo, panNumber, loanAccountNumber } = this.policySearchForm.controls;
    // Angular reruns a control's validators when its own value changes, not when a sibling does.
    // Without this subscription, the error on the mobile number would remain after the user enters
    // a PAN instead.
    merge(panNumber.valueChanges, loanAccountNumber.valueChanges).subscribe(() =>
      mobileNo.updateValueAndValidity(),
    );
  }

  protected searchPolicies(): void {
    this.messageService.clear();
    // An invalid form, which includes a wrong captcha entry, stops here and sends no request.
    if (this.policySearchForm.invalid)
      return this.messageService.showFormErrors(this.policySearchForm);
    const { dateOfBirth, mobileNo, panNumber, loanAccountNumber } =
      this.policySearchForm.getRawValue();
    // Without a user name in the stored page model, the request omits the property altogether
    // instead of sending it as undefined.
    const userName = this.pageModels.getPageModel('currentUserDTO')?.userName;
    const policyHolder = {
      dateOfBirth,
      mobileNo,
      panNumber: panNumber.toUpperCase(),
      loanAccountNumber: loanAccountNumber.trim(),
      policyNo: '',
      ...(userName && { userName }),
    };
    const request = this.policyServicesClient.searchPolicyForMail(policyHolder).pipe(
      // Shows a new captcha after each reply, so that a script can't reuse the old one to guess dates of birth.
      tap((outcome) => isUnclearOutcome(outcome) || this.renewCaptcha()),
    );
    this.pageRequests.sendRequest('Searching for your policies', request, (policies) => {
      // An empty result keeps the entries, so that the user can correct them; only the captcha has
      // been renewed by then. The form is reset only once policies are found.
      if (!policies.length) {
        return this.messageService.show('No policy found. Check the date of birth and the numbers');
      }
      this.foundPolicies.set(policies);
      this.policySearchForm.reset();
    });
  }

  protected renewCaptcha(): void {
    // The new text has to be set before the reset, because the reset runs the validator again, and
    // its error message spells out the current text.
    this.captcha.set(createCaptchaText());
    this.policySearchForm.controls.captcha.reset();
  }

  protected openPolicyDocument(policy: PolicyExpiry): void {
    // The void operator drops the result of openDocument, so this callback gives nothing back to
    // sendRequest. The callback for e-mails, in contrast, returns an object with a text.
    const openPdf = (pdf: string) =>
      void this.filesService.openDocument(pdf, 'Policy Document.pdf');
    const request = this.policyServicesClient.policyDocumentObject(policy);
    this.pageRequests.sendRequest('Getting the policy', request, openPdf, policy);
  }

  protected emailPolicyDocument(policy: PolicyExpiry): void {
    // Puts the policy code before the reply, because several found policies can have messages:
    // "Policy 123: Sent".
    const toMessage = (reply: string) => ({ text: `Policy ${policy.policyCode}: ${reply}` });
    const request = this.policyServicesClient.policyDocumentToMail(policy);
    this.pageRequests.sendRequest('Sending the policy', request, toMessage, policy);
  }

  /**
   * Messages go together with the list, since they may refer to policies that are no longer in it.
   */
  protected clearFoundPolicies(): void {
    this.pageRequests.clearPageAndItemMessages();
    this.foundPolicies.set([]);
  }
}
