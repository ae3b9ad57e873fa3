/*
 * Shows the end of the sale, with a button for the benefits if the product's settings ask for it.
 * The settings tell the shared component how to read the covered people, the start date and the
 * proposer's address from a health record. They also combine default consent settings with the
 * product's own.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { BenefitsButtonComponent } from '../../../common/page/benefits-button.component';
import { CurrentSale } from '../../../common/record/current-sale';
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
    <ui-sale-end [currentSale]="currentSale" [thankYouSettings]="thankYouSettings">
      @if (saleSettings.showsBenefitsAfterSale) {
        <ui-benefits-button [product]="currentSale.product" />
      }
    </ui-sale-end>
  `,
})
export default class ThankYouComponent {
  /**
   * This isn't private, because the template reads it. It must stay above `thankYouSettings`,
   * which uses it during initialization.
   */
  protected readonly saleSettings = inject(SALE_SETTINGS);

  protected readonly currentSale = new CurrentSale(inject(PRODUCT));
  protected readonly thankYouSettings: ThankYouSettings<HealthPolicyRecord> = {
    backEnd: inject(BACK_END),
    campaignCode: getQuoteCampaignCode(this.saleSettings, this.currentSale),
    documentRules: this.saleSettings.documentRules,
    getCoveredText: ({ insuredDetailsData }) => getCoveredPeopleText(insuredDetailsData),
    // A record without a start date gives an empty text instead of undefined.
    getStartDate: ({ calculatePremiumData }) => calculatePremiumData.policyStartDate ?? '',
    consent: {
      // The product's `consentSettings` are spread last, so they can replace this entry and the
      // other defaults in `consent`.
      getProposerAddress: ({ proposerDetailsData }) => proposerDetailsData.address1,
      getProposalFields: ({ referralStatus }) => ({ referralStatus }),
      declarationsUploadAfterProposal: {},
      declarationsUploadAfterOfflineConsent: {},
      ...this.saleSettings.consentSettings,
    },
  };
}
