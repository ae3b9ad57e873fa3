import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OfflinePaymentsComponent } from '../../../common/offline-payments/offline-payments.component';
import { OfflinePaymentSettings } from '../../../common/offline-payments/offline-settings';
import { OpenRecord } from '../../../common/record/open-record';
import { SellerService } from '../../../common/session/seller.service';
import { BACK_END, getQuoteCampaignCode, PRODUCT, SALE_SETTINGS } from '../health-sale-settings';
import { HealthPolicyRecord } from '../health.model';
import { paysInInstalments } from '../price-choices';

@Component({
  selector: 'app-offlinepayments',
  imports: [OfflinePaymentsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-offline-payments [record]="record" [paymentSettings]="paymentSettings" />`,
})
export default class OfflinepaymentsComponent {
  private readonly sellerService = inject(SellerService);
  private readonly saleSettings = inject(SALE_SETTINGS);

  protected readonly record = new OpenRecord(inject(PRODUCT));
  protected readonly paymentSettings: OfflinePaymentSettings<HealthPolicyRecord> = {
    backEnd: inject(BACK_END),
    summarySections: (record) => this.saleSettings.summarySections(record),
    campaignCode: getQuoteCampaignCode(this.saleSettings, this.record),
    offlinePaymentRules: this.saleSettings.offlinePaymentRules(
      this.record.value(),
      this.sellerService,
    ),
    maxReceipts: this.saleSettings.isPaidAtBank(this.record.value(), this.sellerService) ? 1 : 2,

    policyStartDate: ({ calculatePremiumData }) => calculatePremiumData.policyStartDate ?? '',
    allowedShortfall: (record) => (paysInInstalments(record) ? 0 : 100),

    paymentTypesWithUnpaddedDates: this.saleSettings.paymentTypesWithUnpaddedDates,
    needsProposalAfterPayment: (type) =>
      !!this.paymentSettings.offlinePaymentRules?.rulesByType[type]?.isRecordedByBank,
    // The back end expects the first price of the record, even if the customer has chosen another term.
    paidProposalFields: ({ referralStatus, premiumQuoteDetails: [firstPrice] }) => ({
      referralStatus,
      premium: firstPrice.finalPremium,
    }),
  };
}
