/*
 * Configures the shared screen for offline payments with the accident product's back end, summary
 * and payment rules. The current sale is created first, because the payment rules are worked out
 * from its record and the seller.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OfflinePaymentsComponent } from '../../../common/offline-payments/offline-payments.component';
import { OfflinePaymentSettings } from '../../../common/offline-payments/offline-settings';
import { CurrentSale } from '../../../common/record/current-sale';
import { SellerService } from '../../../common/session/seller.service';
import { ACCIDENT_BACK_END, AGENT_PAYMENT_RULES, SALE_SETTINGS } from '../accident-sale-settings';
import { AccidentRecord } from '../accident.model';
import { getStartDateNotInPast } from '../summary-facts';

/**
 * Copies the record's `referalReason`, spelled with one "r", into the field `referralStatus`.
 * Serves both paid proposals and payment links, so the two send the same status.
 */
const createReferralStatusField = ({ referalReason }: AccidentRecord) => ({
  referralStatus: referalReason,
});

@Component({
  selector: 'app-offlinepayments',
  imports: [OfflinePaymentsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-offline-payments
    [currentSale]="currentSale"
    [paymentSettings]="offlinePaymentSettings"
  />`,
})
export default class OfflinepaymentsComponent {
  private readonly saleSettings = inject(SALE_SETTINGS);
  protected readonly currentSale = new CurrentSale(this.saleSettings.product);
  /**
   * Worked out once, from the record as it is when the screen opens. A falsy result passes through
   * the `&&` below unchanged, so the `subline` is replaced only if there are rules.
   */
  private readonly productPaymentRules = this.saleSettings.getOfflinePaymentRules(
    this.currentSale.value(),
    inject(SellerService),
  );
  protected readonly offlinePaymentSettings: OfflinePaymentSettings<AccidentRecord> = {
    backEnd: inject(ACCIDENT_BACK_END),
    summarySections: (record) => this.saleSettings.summarySections(record),
    // Payments are always sent with the `subline` of accident insurance, even those for loan insurance.
    offlinePaymentRules: this.productPaymentRules && {
      ...this.productPaymentRules,
      subline: AGENT_PAYMENT_RULES.subline,
    },
    maxReceipts: 2,
    policyStartDate: getStartDateNotInPast,
    allowedShortfall: () => 25,
    needsProposalAfterPayment: () => false,
    paidProposalFields: createReferralStatusField,
    linkProposalFields: createReferralStatusField,
  };
}
