/*
 * Asks for the company and the employee code, then starts a partner session and opens the premium
 * form. The company names come from the environment settings, where each name also leads to the
 * agent ID for the session. An invalid form stops on this page with messages, so a session starts
 * only with both fields filled in.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormGroup, ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { Router } from '@angular/router';
import { environment } from '../../environments/environment';
import { SelectComponent } from '../common/fields/select.component';
import { textControl } from '../common/fields/text-control';
import { TextComponent } from '../common/fields/text.component';
import { filled } from '../common/fields/validators';
import { SectionComponent } from '../common/look/section.component';
import { PageComponent } from '../common/page/page.component';
import { MessageService } from '../common/record/message.service';
import { SellerService } from '../common/session/seller.service';
import { BenefitsComponent } from '../health-insurance/thp/landing/benefits.component';
import { THP } from '../health-insurance/thp/thp.model';

/** Where employees of the insurer's group come in, who buy for themselves. */
@Component({
  selector: 'app-thp-employee',
  imports: [
    BenefitsComponent,
    MatButton,
    PageComponent,
    ReactiveFormsModule,
    SectionComponent,
    SelectComponent,
    TextComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page
      class="narrow"
      title="Health cover for your family"
      lead="You work for the Vudedev group, so you pay less."
      [product]="product.name"
    >
      <ui-section heading="Where do you work?">
        <form class="stack" [formGroup]="form" (ngSubmit)="submitRuvivoForm()">
          <ui-select
            label="Company"
            [options]="companies"
            [control]="form.controls.groupCompanyName"
          />
          <ui-text label="Employee code" [control]="form.controls.groupEmployeeCode" />
          <button matButton="filled">See the price</button>
        </form>
      </ui-section>
      <app-benefits />
    </ui-page>
  `,
})
export default class ThpEmployeeComponent {
  private readonly seller = inject(SellerService);
  private readonly messages = inject(MessageService);
  private readonly router = inject(Router);

  protected readonly product = THP;
  /**
   * The names double as keys: `submitRuvivoForm` looks up the agent ID by the chosen name, so the
   * options have to be exactly these keys.
   */
  protected readonly companies = Object.keys(environment.groupCompanies);
  /**
   * The texts are the messages for fields that are left empty.
   */
  protected readonly form = new FormGroup({
    groupCompanyName: textControl(filled('Choose the company')),
    groupEmployeeCode: textControl(filled('Enter the employee code')),
  });

  /**
   * Validates first, then sets up the session, then navigates. The session call comes before the
   * navigation because it passes on the agent, the flag and the employee data for the sale.
   */
  protected submitRuvivoForm(): void {
    // Removes messages of an earlier attempt, which may no longer apply.
    this.messages.clear();
    // Fields that the user never visited count as touched too, so they can show their errors.
    this.form.markAllAsTouched();
    // Returns before the session is started, so a refused form leaves the current session as it
    // is.
    if (this.form.invalid) return this.messages.refuse(this.form);
    const { groupCompanyName, groupEmployeeCode } = this.form.getRawValue();
    // The code is trimmed, so " 1234 " is passed on as "1234". The company name is passed on
    // unchanged beside the agent ID found with it.
    this.seller.startPartnerSession({
      entry: '/thp-employee',
      agentId: environment.groupCompanies[groupCompanyName],
      userName: environment.THP_EMPLOYEE_USER,
      flags: { enableThp: true },
      opens: [THP.root],
      isCustomer: true,
      asked: {
        employeeCode: groupEmployeeCode.trim(),
        employeegroupcompanyName: groupCompanyName,
      },
    });
    // `THP.root` is also the root listed in `opens` above, so both have to point to the same
    // product. The result of the navigation isn't awaited.
    void this.router.navigateByUrl(`${THP.root}/thp-premium-form?status=new`);
  }
}
