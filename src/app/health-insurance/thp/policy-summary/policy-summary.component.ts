import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { PolicyTermsComponent } from '../../../common/files/policy-terms.component';
import { SectionComponent } from '../../../common/look/section.component';
import { SellerService } from '../../../common/session/seller.service';
import { openSummary } from '../../../common/summary/linked-quote';
import { saveChange } from '../../../common/summary/save-change';
import { SummarySettings } from '../../../common/summary/summary-settings';
import { SummaryComponent } from '../../../common/summary/summary.component';
import { ThpPolicyModel } from '../thp.model';
import { THP } from '../thp.product';
import { prepareForPrice, TESSEL_SALE_SETTINGS } from '../thp.rules';
import { ThpserviceService } from '../thp.service';

@Component({
  selector: 'app-policy-summary',
  imports: [PolicyTermsComponent, SectionComponent, SummaryComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-summary [record]="record" [settings]="settings">
      <ui-section heading="What it covers">
        <ui-policy-terms label="Key benefits" document="THP Key benefits.pdf" />
      </ui-section>
    </ui-summary>
  `,
})
export default class PolicySummaryComponent {
  private readonly seller = inject(SellerService);
  private readonly thp = inject(ThpserviceService);

  protected readonly record = openSummary(THP);
  protected readonly settings: SummarySettings<ThpPolicyModel> = {
    backEnd: this.thp,
    save: (record) => saveChange(this.thp, TESSEL_SALE_SETTINGS, record, prepareForPrice),
    sections: TESSEL_SALE_SETTINGS.sections,
    documents: TESSEL_SALE_SETTINGS.documents,
    declaredStatuses: ['B', 'O'],
    proposal: ({ referralStatus }, call) => ({
      referralStatus: call === 'getconsent' ? 'STP' : referralStatus,
    }),
    submitsAfterConsent: ({ documentUpload, proposerDetailsData }) =>
      !!proposerDetailsData.address1 && documentUpload !== 'Yes',
    offlinePaymentRules: (record) => TESSEL_SALE_SETTINGS.offlinePaymentRules(record, this.seller),
    canAskConsentByLink: () => true,
  };
}
