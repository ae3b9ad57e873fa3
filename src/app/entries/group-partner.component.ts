/*
 * Supplies the product, title and session settings for VarelTopUp to the shared company form,
 * which does the rest, and places a link to the benefits brochure inside it.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { PolicyTermsComponent } from '../common/files/policy-terms.component';
import { VAREL_TOPUP } from '../health-insurance/varel-topup/varel-topup.product';
import { SELLERS_TOP_UP_EDITION } from '../health-insurance/varel-topup/varel-topup.rules';
import { CompanyEntryComponent, CompanyEntrySettings } from './company-entry.component';

@Component({
  selector: 'app-group-partner',
  imports: [CompanyEntryComponent, PolicyTermsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-company-entry [startPageSettings]="startPageSettings">
      <ui-policy-terms label="Benefits" [documentName]="brochureFile" />
    </app-company-entry>
  `,
})
export default class GroupPartnerComponent {
  /**
   * The assertion relies on the sellers' edition having a brochure; the type alone doesn't
   * guarantee one.
   */
  protected readonly brochureFile = SELLERS_TOP_UP_EDITION.brochureFile!;
  /**
   * Since no employee code is asked for, the session that the form starts holds an empty one.
   */
  protected readonly startPageSettings: CompanyEntrySettings = {
    product: VAREL_TOPUP,
    title: 'More cover for large hospital bills',
    asksEmployeeCode: false,
    session: { entry: '/group-partner', flags: { enableVarelTopUp: true } },
  };
}
