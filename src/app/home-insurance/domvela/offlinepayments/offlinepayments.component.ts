/*
 * Connects Domvela to the shared screen for offline payments. The class only holds the current
 * sale and a settings object, and the template hands both to `ui-offline-payments`. Some settings
 * are functions of a record or a payment type, while others are worked out once, when the
 * component is created. The payment rules depend on the seller, and the summary sections come from
 * the same function as those on the quote summary.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OfflinePaymentsComponent } from '../../../common/offline-payments/offline-payments.component';
import { OfflinePaymentSettings } from '../../../common/offline-payments/offline-settings';
import { CurrentSale } from '../../../common/record/current-sale';
import { SellerService } from '../../../common/session/seller.service';
import { getPolicyPeriod } from '../../shared/home.model';
import { Domvela } from '../domvela.model';
import { DOMVELA } from '../domvela.product';
import { DomvelaService } from '../domvela.service';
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
  protected readonly currentSale = new CurrentSale(DOMVELA);

  /**
   * `currentSale` must stay declared above this field, because `maxReceipts` reads it while the
   * object is being built. The limit isn't worked out again if the record changes later: a policy
   * of type 'Both' gets 1, any other type gets 2.
   */
  protected readonly paymentSettings: OfflinePaymentSettings<Domvela> = {
    backEnd: inject(DomvelaService),
    summarySections: createSummarySections,
    offlinePaymentRules: getOfflinePaymentRules(inject(SellerService)),
    maxReceipts: this.currentSale.value().homeProduct.typeOfPolicy === 'Both' ? 1 : 2,

    policyStartDate: (record) => getPolicyPeriod(record)[0],
    // Cheques for any amount are accepted, because the back end checks them. Other payments can be up to ₹100 less than
    // the premium.
    allowedShortfall: (record, type) => (type === 'Cheque' ? DOMVELA.premium(record) : 100),
    lateChequeMessage: 'Cheque Date should be on or before policy start Date',

    needsProposalAfterPayment: (type) => type === 'Cheque',
    paidProposalFields: ({ quoteStatus }) => ({
      referralStatus: quoteStatus,
      sendLinktoCustomer: 'NO',
    }),
    linkProposalFields: ({ referalStatus }) => ({ referralStatus: referalStatus }),
  };
}
