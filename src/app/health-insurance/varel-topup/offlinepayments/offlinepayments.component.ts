/*
 * Supplies the shared screen for offline payments with the top-up's rules. Whether the record
 * belongs to the bank decides how many receipts are possible and whether a payment is reported.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OfflinePaymentsComponent } from '../../../common/offline-payments/offline-payments.component';
import { OfflineSettings } from '../../../common/offline-payments/offline-settings';
import { OpenRecord } from '../../../common/record/open-record';
import { SellerService } from '../../../common/session/seller.service';
import { chosenQuote } from '../../shared/health-price';
import { VAREL_TOPUP, VarelTopUpPolicyModel } from '../varel-topup.model';
import { isOfBank, offlineWaysOf } from '../varel-topup.rules';
import { VarelTopupService } from '../varel-topup.service';

@Component({
  selector: 'app-offlinepayments',
  imports: [OfflinePaymentsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-offline-payments [record]="record" [settings]="settings" />`,
})
export default class OfflinepaymentsComponent {
  /**
   * Has to stay above `settings`, whose initializer reads this record at once for the payment ways
   * and the number of receipts.
   */
  protected readonly record = new OpenRecord(VAREL_TOPUP);
  protected readonly settings: OfflineSettings<VarelTopUpPolicyModel> = {
    backEnd: inject(VarelTopupService),
    offlineWays: offlineWaysOf(inject(SellerService), this.record.value()),
    mostReceipts: isOfBank(this.record.value()) ? 1 : 2,

    startDate: ({ calculatePremiumData }) => calculatePremiumData.policyStartDate ?? '',
    shortfall: () => 100,

    isReported: () => isOfBank(this.record.value()),
    // Needs a record with a chosen quote: without one, reading `finalPremium` throws an error.
    paidProposal: (record) => ({
      authenticationData: record.authenticationData,
      referralStatus: record.referralStatus,
      premium: chosenQuote(record)!.finalPremium,
    }),
    // Unlike `paidProposal`, this sends no premium and a fixed status, whatever `referralStatus`
    // the record has.
    linkProposal: ({ authenticationData }) => ({ authenticationData, referralStatus: 'STP' }),
  };
}
