import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { BenefitsButtonComponent } from '../../../common/page/benefits-button.component';
import { OpenRecord } from '../../../common/record/open-record';
import { SaleEndComponent } from '../../../common/thank-you/sale-end.component';
import { ThankYouSettings } from '../../../common/thank-you/thank-you-settings';
import { insuredInWords } from '../../../common/thank-you/thank-you.rules';
import { BACK_END, campaignCodeOf, PRODUCT, SALE_SETTINGS } from '../health-sale-settings';
import { HealthPolicyRecord } from '../health.model';

@Component({
  selector: 'app-thank-you',
  imports: [BenefitsButtonComponent, SaleEndComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-sale-end [record]="record" [settings]="settings">
      @if (saleSettings.showsBenefitsAtEnd) {
        <ui-benefits-button [product]="record.product" />
      }
    </ui-sale-end>
  `,
})
export default class ThankYouComponent {
  protected readonly saleSettings = inject(SALE_SETTINGS);

  protected readonly record = new OpenRecord(inject(PRODUCT));
  protected readonly settings: ThankYouSettings<HealthPolicyRecord> = {
    backEnd: inject(BACK_END),
    campaignCode: campaignCodeOf(this.saleSettings, this.record),
    documents: this.saleSettings.documents,
    coveredInWords: ({ insuredDetailsData }) => insuredInWords(insuredDetailsData),
    startDate: ({ calculatePremiumData }) => calculatePremiumData.policyStartDate ?? '',
    consent: {
      address: ({ proposerDetailsData }) => proposerDetailsData.address1,
      proposal: ({ referralStatus }) => ({ referralStatus }),
      uploadAfterProposal: {},
      afterotp: {},
      ...this.saleSettings.consentSettings,
    },
  };
}
