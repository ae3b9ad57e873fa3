import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OfflinePaymentsComponent } from '../../../common/offline-payments/offline-payments.component';
import { OfflineSettings } from '../../../common/offline-payments/offline-settings';
import { OpenRecord } from '../../../common/record/open-record';
import { SellerService } from '../../../common/session/seller.service';
import { BACK_END, campaignCodeOf, PRODUCT, SALE_SETTINGS } from '../health-sale-settings';
import { HealthPolicyRecord } from '../health.model';
import { paysInParts } from '../price-choices';

@Component({
  selector: 'app-offlinepayments',
  imports: [OfflinePaymentsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-offline-payments [record]="record" [settings]="settings" />`,
})
export default class OfflinepaymentsComponent {
  private readonly seller = inject(SellerService);
  private readonly saleSettings = inject(SALE_SETTINGS);

  protected readonly record = new OpenRecord(inject(PRODUCT));
  protected readonly settings: OfflineSettings<HealthPolicyRecord> = {
    backEnd: inject(BACK_END),
    sections: (record) => this.saleSettings.sections(record),
    campaignCode: campaignCodeOf(this.saleSettings, this.record),
    offlinePaymentRules: this.saleSettings.offlinePaymentRules(this.record.value(), this.seller),
    maxReceipts: this.saleSettings.isPaidAtBank(this.record.value(), this.seller) ? 1 : 2,

    startDate: ({ calculatePremiumData }) => calculatePremiumData.policyStartDate ?? '',
    shortfall: (record) => (paysInParts(record) ? 0 : 100),

    typesWithShortDates: this.saleSettings.typesWithShortDates,
    needsPaidProposal: (type) =>
      !!this.settings.offlinePaymentRules?.byType[type]?.isRecordedByBank,
    // The back end expects the price of the first period here, whichever is paid.
    paidProposal: ({ referralStatus, premiumQuoteDetails: [first] }) => ({
      referralStatus,
      premium: first.finalPremium,
    }),
  };
}
