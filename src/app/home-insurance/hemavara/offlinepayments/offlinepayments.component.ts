/*
 * Sets up the shared offline payment page for Hemavara. The seller and the record are read once,
 * when the component is created, and decide the payment rules, the number of receipts and the
 * limits. The shared page gets these settings with the current sale and calls the functions among
 * them with its own values.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OfflinePaymentsComponent } from '../../../common/offline-payments/offline-payments.component';
import { OfflinePaymentSettings } from '../../../common/offline-payments/offline-settings';
import { CurrentSale } from '../../../common/record/current-sale';
import { SellerService } from '../../../common/session/seller.service';
import { getPolicyPeriod } from '../../shared/home.model';
import { HomePolicyDetails } from '../hemavara.model';
import { HEMAVARA } from '../hemavara.product';
import { HemavaraService } from '../hemavara.service';
import { getOfflinePaymentRules } from '../offline-payment-rules';
import { createSummarySections } from '../quote-summary/sections';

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
  /**
   * Fields are initialised from top to bottom, so the seller, the sale and the record must stay
   * above the settings that use them.
   */
  private readonly isRuvivoAgent = this.sellerService.isAgentOf('ruvivo');

  protected readonly currentSale = new CurrentSale(HEMAVARA);
  private readonly initialRecord = this.currentSale.value();
  /**
   * A Ruvivo agent takes precedence, so a quote with the user type `zozezaUser` doesn't count as a
   * Zozeza quote for that agent.
   */
  private readonly isZozezaQuote =
    !this.isRuvivoAgent && this.initialRecord.usertype === 'zozezaUser';

  protected readonly paymentSettings: OfflinePaymentSettings<HomePolicyDetails> = {
    backEnd: inject(HemavaraService),
    summarySections: createSummarySections,
    offlinePaymentRules: getOfflinePaymentRules(this.sellerService, this.initialRecord),
    maxReceipts:
      this.isRuvivoAgent || this.initialRecord.homeProduct.typeOfPolicy === 'Both' ? 1 : 2,
    receiptDateRequirement: this.isZozezaQuote
      ? 'required'
      : this.isRuvivoAgent
        ? 'optional'
        : undefined,

    policyStartDate: (record) => getPolicyPeriod(record)[0],
    // A cheque for a Zozeza quote may not fall short at all; any other payment may, by up to 100.
    allowedShortfall: (_, type) => (this.isZozezaQuote && type === 'Cheque' ? 0 : 100),
    lateChequeMessage: 'Cheque Date should be on or before policy start Date',
    paymentTypesWithUnpaddedDates: ['FundsTransfer'],

    needsProposalAfterPayment: (type) => type !== 'Receipt',
    // Uses `quoteStatus` for the referral status, whereas the link below uses `referalStatus`,
    // which is spelt with one "r" in the record.
    paidProposalFields: ({ quoteStatus }) => ({
      referralStatus: quoteStatus,
      sendLinktoCustomer: 'NO',
    }),
    linkProposalFields: ({ referalStatus }) => ({ referralStatus: referalStatus }),
  };
}
