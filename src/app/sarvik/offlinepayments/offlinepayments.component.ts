/*
 * Connects the shared offline payment page to this product's sale. The sales channel is read once,
 * when the component is created, and decides how many receipts can be entered and whether the
 * proposal follows the payment. The settings also supply the back end, the summary and the payment
 * rules, which are worked out from the same record and seller.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OfflinePaymentsComponent } from '../../common/offline-payments/offline-payments.component';
import { OfflinePaymentSettings } from '../../common/offline-payments/offline-settings';
import { CurrentSale } from '../../common/record/current-sale';
import { SellerService } from '../../common/session/seller.service';
import { DevazuBrevola } from '../brevola.model';
import { BREVOLA } from '../brevola.product';
import { createOfflinePaymentRules, getSalesChannel } from '../brevola.rules';
import { BrevolaService } from '../brevola.service';
import { createBrevolaSummarySections } from '../summary/sections';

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

  protected readonly currentSale = new CurrentSale(BREVOLA);
  /**
   * Must stand before paymentSettings, because field initialisers run from top to bottom and
   * maxReceipts reads this value at once. The channel 'agent' gives false, so two receipts are
   * allowed; any other channel gives true, so one is allowed and needsProposalAfterPayment returns
   * true.
   */
  private readonly isSoldByBankOrCallCentre =
    getSalesChannel(this.currentSale.value(), this.sellerService) !== 'agent';
  protected readonly paymentSettings: OfflinePaymentSettings<DevazuBrevola> = {
    backEnd: inject(BrevolaService),
    summarySections: createBrevolaSummarySections,
    offlinePaymentRules: createOfflinePaymentRules(this.currentSale.value(), this.sellerService),
    maxReceipts: this.isSoldByBankOrCallCentre ? 1 : 2, // the bank's service accepts only one receipt number
    // A record without a start date gives an empty text here, not undefined.
    policyStartDate: ({ policyStartDate }) => policyStartDate ?? '',
    allowedShortfall: () => 0,
    needsProposalAfterPayment: () => this.isSoldByBankOrCallCentre,
    paidProposalFields: ({ referralStatus }) => ({ referralStatus }),
  };
}
