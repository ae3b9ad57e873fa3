/*
 * Connects the shared form for offline payments to the health product being sold. The sale
 * settings supply the rules that differ between products and sellers, and the record supplies the
 * dates and the amount.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OfflinePaymentsComponent } from '../../../common/offline-payments/offline-payments.component';
import { OfflinePaymentSettings } from '../../../common/offline-payments/offline-settings';
import { CurrentSale } from '../../../common/record/current-sale';
import { SellerService } from '../../../common/session/seller.service';
import { BACK_END, getQuoteCampaignCode, PRODUCT, SALE_SETTINGS } from '../health-sale-settings';
import { HealthPolicyRecord } from '../health.model';
import { paysInInstalments } from '../price-choices';

@Component({
  selector: 'app-offlinepayments',
  imports: [OfflinePaymentsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-offline-payments
    [currentSale]="currentSale"
    [paymentSettings]="paymentSettings"
  />`,
})
export default class OfflinepaymentsComponent {
  private readonly sellerService = inject(SellerService);
  private readonly saleSettings = inject(SALE_SETTINGS);

  protected readonly currentSale = new CurrentSale(inject(PRODUCT));
  /**
   * The campaign code, the payment rules and the number of receipts are read once, when the screen
   * is created. The entries that are functions read the record passed to them, so they follow
   * later changes.
   */
  protected readonly paymentSettings: OfflinePaymentSettings<HealthPolicyRecord> = {
    backEnd: inject(BACK_END),
    summarySections: (record) => this.saleSettings.summarySections(record),
    campaignCode: getQuoteCampaignCode(this.saleSettings, this.currentSale),
    offlinePaymentRules: this.saleSettings.offlinePaymentRules(
      this.currentSale.value(),
      this.sellerService,
    ),
    maxReceipts: this.saleSettings.isPaidAtBank(this.currentSale.value(), this.sellerService)
      ? 1
      : 2,

    policyStartDate: ({ calculatePremiumData }) => calculatePremiumData.policyStartDate ?? '',
    // Someone who pays in instalments must pay the full amount. Otherwise, the payments can be up
    // to 100 short.
    allowedShortfall: (record) => (paysInInstalments(record) ? 0 : 100),

    paymentTypesWithUnpaddedDates: this.saleSettings.paymentTypesWithUnpaddedDates,
    // The rules are looked up when this is called, because `paymentSettings` isn't assigned yet
    // while the object is being built. Missing rules or a type without a rule count as "no".
    needsProposalAfterPayment: (type) =>
      !!this.paymentSettings.offlinePaymentRules?.rulesByType[type]?.isRecordedByBank,
    // The back end expects the first price of the record, even if the customer has chosen another term.
    paidProposalFields: ({ referralStatus, premiumQuoteDetails: [firstPrice] }) => ({
      referralStatus,
      premium: firstPrice.finalPremium,
    }),
  };
}
