/*
 * Configures the shared screen for offline payments of a Kinfold sale. The settings combine the
 * service, the summary sections and the agents' payment rules with small functions that read the
 * record when they are called. The policy start date comes from the price of the chosen term.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OfflinePaymentsComponent } from '../../../common/offline-payments/offline-payments.component';
import { OfflinePaymentSettings } from '../../../common/offline-payments/offline-settings';
import { CurrentSale } from '../../../common/record/current-sale';
import { AGENT_PAYMENT_RULES } from '../../shared/offline-payment-rules';
import { KinfoldModel } from '../kinfold.model';
import { KINFOLD } from '../kinfold.product';
import { KinfoldService } from '../kinfold.service';
import { createSummarySections } from '../policy-summary/sections';
import { getChosenPrice } from '../price.rules';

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
  protected readonly currentSale = new CurrentSale(KINFOLD);
  protected readonly paymentSettings: OfflinePaymentSettings<KinfoldModel> = {
    backEnd: inject(KinfoldService),
    summarySections: createSummarySections,
    offlinePaymentRules: AGENT_PAYMENT_RULES,
    maxReceipts: 2,
    lateChequeMessage: 'Cheque Date should be on or before policy start Date',
    // A record without prices gives '' instead of a date.
    policyStartDate: (record) => getChosenPrice(record)?.POLICYSTARTDATE ?? '',
    // Only a term of exactly 1 allows a shortfall of 100. Terms of 2, 4 or 12 allow 0.
    allowedShortfall: ({ product }) => (product.installmentTerm === 1 ? 100 : 0),
    needsProposalAfterPayment: () => false,
    paidProposalFields: ({ referralStatus }) => ({ referralStatus }),
    // Unlike the fields after payment, the link takes its `referralStatus` from the quote's
    // status.
    linkProposalFields: ({ quoteStatus }) => ({ referralStatus: quoteStatus }),
  };
}
