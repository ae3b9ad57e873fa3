import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OfflinePaymentsComponent } from '../../../common/offline-payments/offline-payments.component';
import { OfflineSettings } from '../../../common/offline-payments/offline-settings';
import { OpenRecord } from '../../../common/record/open-record';
import { SellerService } from '../../../common/session/seller.service';
import { BACK_END, campaignOf, PRODUCT, SALE } from '../health-sale';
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
  private readonly sale = inject(SALE);

  protected readonly record = new OpenRecord(inject(PRODUCT));
  protected readonly settings: OfflineSettings<HealthPolicyRecord> = {
    backEnd: inject(BACK_END),
    sections: (record) => this.sale.sections(record),
    campaignCode: campaignOf(this.sale, this.record),
    offlineWays: this.sale.offlineWays(this.record.value(), this.seller),
    mostReceipts: this.sale.isPaidAtBank(this.record.value(), this.seller) ? 1 : 2,

    startDate: ({ calculatePremiumData }) => calculatePremiumData.policyStartDate ?? '',
    shortfall: (record) => (paysInParts(record) ? 0 : 100),

    shortDates: this.sale.shortDates,
    isReported: (type) => !!this.settings.offlineWays?.rules[type]?.byBank,
    // The back end expects the price of the first period here, whichever is paid.
    paidProposal: ({ referralStatus, premiumQuoteDetails: [first] }) => ({
      referralStatus,
      premium: first.finalPremium,
    }),
  };
}
