import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { BenefitsButtonComponent } from '../../../common/page/benefits-button.component';
import { OpenRecord } from '../../../common/record/open-record';
import { SaleEndComponent } from '../../../common/thank-you/sale-end.component';
import { ThankYouSettings } from '../../../common/thank-you/thank-you-settings';
import { getCoveredPeopleText } from '../../../common/thank-you/thank-you.rules';
import { BACK_END, getQuoteCampaignCode, PRODUCT, SALE_SETTINGS } from '../health-sale-settings';
import { HealthPolicyRecord } from '../health.model';

@Component({
  selector: 'app-thank-you',
  imports: [BenefitsButtonComponent, SaleEndComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-sale-end [record]="record" [thankYouSettings]="thankYouSettings">
      @if (saleSettings.showsBenefitsAfterSale) {
        <ui-benefits-button [product]="record.product" />
      }
    </ui-sale-end>
  `,
})
export default class ThankYouComponent {
  protected readonly saleSettings = inject(SALE_SETTINGS);

  protected readonly record = new OpenRecord(inject(PRODUCT));
  protected readonly thankYouSettings: ThankYouSettings<HealthPolicyRecord> = {
    backEnd: inject(BACK_END),
    campaignCode: getQuoteCampaignCode(this.saleSettings, this.record),
    documentRules: this.saleSettings.documentRules,
    getCoveredText: ({ insuredDetailsData }) => getCoveredPeopleText(insuredDetailsData),
    getStartDate: ({ calculatePremiumData }) => calculatePremiumData.policyStartDate ?? '',
    consent: {
      getProposerAddress: ({ proposerDetailsData }) => proposerDetailsData.address1,
      getProposalFields: ({ referralStatus }) => ({ referralStatus }),
      declarationsUploadAfterProposal: {},
      declarationsUploadAfterOfflineConsent: {},
      ...this.saleSettings.consentSettings,
    },
  };
}
