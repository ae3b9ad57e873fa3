/*
 * Lets a seller record an offline payment for a Devazu policy. The shared component does the work,
 * and the settings supply the limits, dates and request fields, some of which depend on whether
 * the seller belongs to Ruvivo.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OfflinePaymentsComponent } from '../../../common/offline-payments/offline-payments.component';
import { OfflineSettings } from '../../../common/offline-payments/offline-settings';
import { OpenRecord } from '../../../common/record/open-record';
import { SellerService } from '../../../common/session/seller.service';
import { DevazuPolicyModel } from '../devazu.model';
import { BACK_END, EDITION, PRODUCT } from '../edition';
import { offlineWaysOf } from '../offline-ways';

@Component({
  selector: 'app-offlinepayments',
  imports: [OfflinePaymentsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-offline-payments [record]="record" [settings]="settings" />`,
})
export default class OfflinepaymentsComponent {
  private readonly seller = inject(SellerService);
  /**
   * Must be declared before the settings, which read it during construction for the number of
   * receipts.
   */
  private readonly isRuvivoAgent = this.seller.isOf('ruvivo');

  protected readonly record = new OpenRecord(inject(PRODUCT));
  protected readonly settings: OfflineSettings<DevazuPolicyModel> = {
    backEnd: inject(BACK_END),
    offlineWays: offlineWaysOf(this.seller, this.record.isBankUser(), inject(EDITION).registry),
    mostReceipts: this.isRuvivoAgent ? 1 : 2,

    startDate: ({ calculatePremiumData }) => calculatePremiumData.policyStartDate ?? '',
    // Allows a shortfall of 100 if one of the quotes has the instalment term 1, and none
    // otherwise. Number() makes the text '1' and the number 1 count alike.
    shortfall: ({ premiumQuoteDetails }) =>
      premiumQuoteDetails.some(({ installmentTerm }) => Number(installmentTerm) === 1) ? 100 : 0,

    isReported: () => this.isRuvivoAgent,
    // The back end expects the price of the first period here, whichever is paid.
    paidProposal: ({ authenticationData, referralStatus, premiumQuoteDetails: [first] }) => ({
      authenticationData,
      referralStatus,
      premium: first.finalPremium,
    }),
    // Sends the fixed status 'STP' instead of the record's own, and unlike paidProposal no
    // premium.
    linkProposal: ({ authenticationData }) => ({ authenticationData, referralStatus: 'STP' }),
  };
}
