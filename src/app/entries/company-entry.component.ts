/*
 * Asks for the user's company, and for an employee code if the settings want one, then starts a
 * partner session and opens the product's first screen. The surrounding page supplies the product,
 * the texts and part of the session; the form supplies the rest, because the chosen company
 * determines the agent ID. The answers are kept in the session but not checked with a server here.
 */
import { ChangeDetectionStrategy, Component, inject, input, OnInit } from '@angular/core';
import { FormGroup, ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { Router } from '@angular/router';
import { environment } from '../../environments/environment';
import { SelectComponent } from '../common/fields/select.component';
import { textControl } from '../common/fields/text-control';
import { TextComponent } from '../common/fields/text.component';
import { required } from '../common/fields/validators';
import { SectionComponent } from '../common/look/section.component';
import { PageComponent } from '../common/page/page.component';
import { Product } from '../common/product/product';
import { MessageService } from '../common/record/message.service';
import { clearLastSaleStorage } from '../common/session/clear-last-sale';
import { PartnerSession } from '../common/session/seller.model';
import { SellerService } from '../common/session/seller.service';

/**
 * What a page has to supply to use this component: the texts, the product to open and the fixed
 * part of the session.
 */
export interface CompanyEntrySettings {
  /**
   * Narrowed to the three members that are read here: the name for the page header, and the root
   * and steps for the address of the first screen.
   */
  product: Pick<Product<object>, 'name' | 'root' | 'steps'>;
  title: string;
  asksEmployeeCode: boolean;
  /**
   * The agent ID, the permitted addresses, the customer mark and the user's answers are missing
   * from this type, because they are added when the form is submitted.
   */
  session: Pick<PartnerSession, 'entry' | 'flags' | 'userName'>;
}

/**
 * The start page for employees of the insurer's group, who buy a policy for themselves. A description of the product
 * can be placed inside the component's tags.
 */
@Component({
  selector: 'app-company-entry',
  imports: [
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
      intro="For employees of the Vudedev group."
      [title]="startPageSettings().title"
      [productName]="startPageSettings().product.name"
    >
      <ui-section heading="Where do you work?">
        <form class="stack" [formGroup]="companyForm" (ngSubmit)="submitRuvivoForm()">
          <ui-select
            label="Company"
            [options]="companyNames"
            [control]="companyForm.controls.groupCompanyName"
          />
          @if (startPageSettings().asksEmployeeCode) {
            <ui-text label="Employee code" [control]="companyForm.controls.groupEmployeeCode" />
          }
          <button matButton="filled">See the price</button>
        </form>
      </ui-section>
      <ng-content />
    </ui-page>
  `,
})
export class CompanyEntryComponent implements OnInit {
  readonly startPageSettings = input.required<CompanyEntrySettings>();

  private readonly sellerService = inject(SellerService);
  private readonly messageService = inject(MessageService);
  private readonly router = inject(Router);

  /**
   * The names serve both as the options of the list and as the keys for the agent IDs, so an
   * option always has an entry to look up.
   */
  protected readonly companyNames = Object.keys(environment.groupCompanies);
  protected readonly companyForm = new FormGroup({
    groupCompanyName: textControl(required('Choose the company')),
    groupEmployeeCode: textControl(required('Enter the employee code')),
  });

  /**
   * Runs here and not in the constructor, because a required input can't be read before Angular
   * has set it.
   */
  ngOnInit(): void {
    // A disabled control is left out of validation. Without this step, the required code would
    // keep the form invalid while its field is not on the page.
    if (!this.startPageSettings().asksEmployeeCode)
      this.companyForm.controls.groupEmployeeCode.disable();
  }

  protected submitRuvivoForm(): void {
    this.messageService.clear();
    if (this.companyForm.invalid) return this.messageService.showFormErrors(this.companyForm);
    const { product, session } = this.startPageSettings();
    // The raw value includes disabled controls. If the code isn't asked for, it is therefore an
    // empty string and not undefined, which the trim below relies on.
    const { groupCompanyName, groupEmployeeCode } = this.companyForm.getRawValue();
    // The values after the spread complete the settings. The only address listed in opens is the
    // root of this product.
    this.sellerService.startPartnerSession({
      ...session,
      agentId: environment.groupCompanies[groupCompanyName],
      opens: [product.root],
      isCustomer: true,
      asked: {
        employeeCode: groupEmployeeCode.trim(),
        employeegroupcompanyName: groupCompanyName,
      },
    });
    clearLastSaleStorage(); // the last sale may be a colleague's
    // Takes the first screen of the first step. For example, steps of { Quote: ['price',
    // 'members'], Pay: ['summary'] } give 'price'. The order of the keys in steps therefore
    // matters, and the first step must have a screen.
    const [[firstScreen]] = Object.values(product.steps);
    void this.router.navigateByUrl(`${product.root}/${firstScreen}?status=new`);
  }
}
