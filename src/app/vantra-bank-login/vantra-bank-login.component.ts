import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { FormGroup, ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { merge, tap } from 'rxjs';
import { isUnanswered } from '../common/backend/outcome';
import { PolicyServicesClient } from '../common/backend/policy-services-client';
import { PolicyExpiry } from '../common/common.model';
import { DateComponent } from '../common/fields/date.component';
import { bornYearsAgo, dayIn } from '../common/fields/dates';
import { textControl } from '../common/fields/text-control';
import { TextComponent } from '../common/fields/text.component';
import {
  ageFrom,
  filled,
  filledIf,
  mobileNumber,
  pan,
  realDate,
} from '../common/fields/validators';
import { FilesService } from '../common/files/files.service';
import { IconComponent } from '../common/look/icon.component';
import { SectionComponent } from '../common/look/section.component';
import { PageComponent } from '../common/page/page.component';
import { ErrandAnswerComponent } from '../common/record/errand-answer.component';
import { Errands } from '../common/record/errands';
import { MessageService } from '../common/record/message.service';
import { ModelDataService } from '../common/session/model-data.service';
import { newCaptcha, spelled } from './captcha';

/** Customers of the partner bank Vantra find their policies and get the documents. */
@Component({
  selector: 'app-vantra-bank-login',
  imports: [
    DateComponent,
    ErrandAnswerComponent,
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
  private readonly policies = inject(PolicyServicesClient);
  private readonly files = inject(FilesService);
  private readonly pages = inject(ModelDataService);
  private readonly messages = inject(MessageService);

  protected readonly latestBirth = bornYearsAgo(18, new Date());
  protected readonly captcha = signal(newCaptcha());
  private readonly otherNumbers = {
    panNumber: textControl(pan),
    loanAccountNumber: textControl(),
  };
  protected readonly form = new FormGroup({
    dateOfBirth: textControl(
      filled('Enter the date of birth'),
      realDate,
      ageFrom(18, 'You must be 18 or older to get documents here'),
    ),
    mobileNo: textControl(
      mobileNumber,
      filledIf(
        () => Object.values(this.otherNumbers).every(({ value }) => !value.trim()),
        'Enter this number or one of the two below',
      ),
    ),
    ...this.otherNumbers,
    captcha: textControl(({ value }) =>
      value === this.captcha() ? null : { rule: `Enter ${spelled(this.captcha())}` },
    ),
  });

  protected readonly found = signal<readonly PolicyExpiry[]>([]);
  protected readonly errands = new Errands();

  protected readonly spelled = spelled;
  protected readonly dayIn = dayIn;

  constructor() {
    const { mobileNo, panNumber, loanAccountNumber } = this.form.controls;
    merge(panNumber.valueChanges, loanAccountNumber.valueChanges).subscribe(() =>
      mobileNo.updateValueAndValidity(),
    );
  }

  protected search(): void {
    this.messages.clear();
    if (this.form.invalid) return this.messages.refuse(this.form);
    const { dateOfBirth, mobileNo, panNumber, loanAccountNumber } = this.form.getRawValue();
    const userName = this.pages.getPageModel('currentUserDTO')?.userName;
    const holder = {
      dateOfBirth,
      mobileNo,
      panNumber: panNumber.toUpperCase(),
      loanAccountNumber: loanAccountNumber.trim(),
      policyNo: '',
      ...(userName && { userName }),
    };
    const request = this.policies.searchPolicyForMail(holder).pipe(
      // The same characters would do for any number of guesses.
      tap((outcome) => isUnanswered(outcome) || this.drawAnother()),
    );
    this.errands.run('Searching for your policies', request, (found) => {
      if (!found.length) {
        return this.messages.show('No policy found. Check the date of birth and the numbers');
      }
      this.found.set(found);
      this.form.reset();
    });
  }

  protected drawAnother(): void {
    this.captcha.set(newCaptcha());
    this.form.controls.captcha.reset();
  }

  protected open(policy: PolicyExpiry): void {
    const open = (pdf: string) => void this.files.open(pdf, 'Policy Document.pdf');
    const request = this.policies.policyDocumentObject(policy);
    this.errands.run('Getting the policy', request, open, policy);
  }

  protected mail(policy: PolicyExpiry): void {
    const tell = (answer: string) => ({ text: `Policy ${policy.policyCode}: ${answer}` });
    const request = this.policies.policyDocumentToMail(policy);
    this.errands.run('Sending the policy', request, tell, policy);
  }

  protected searchAgain(): void {
    this.errands.forget();
    this.found.set([]);
  }
}
