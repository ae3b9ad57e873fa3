/*
 * Supplies the THP product, title and session settings to the shared company form, and places the
 * product's benefits inside it.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { environment } from '../../environments/environment';
import { BenefitsComponent } from '../health-insurance/thp/landing/benefits.component';
import { THP } from '../health-insurance/thp/thp.product';
import { CompanyEntryComponent, CompanyEntrySettings } from './company-entry.component';

@Component({
  selector: 'app-thp-employee',
  imports: [BenefitsComponent, CompanyEntryComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<app-company-entry [startPageSettings]="startPageSettings"
    ><app-benefits
  /></app-company-entry>`,
})
export default class ThpEmployeeComponent {
  /**
   * Here the employee code is required, and the session also gets a fixed user name from the
   * environment, whichever company the user chooses.
   */
  protected readonly startPageSettings: CompanyEntrySettings = {
    product: THP,
    title: 'Health cover for your family',
    asksEmployeeCode: true,
    session: {
      entry: '/thp-employee',
      userName: environment.THP_EMPLOYEE_USER,
      flags: { enableThp: true },
    },
  };
}
