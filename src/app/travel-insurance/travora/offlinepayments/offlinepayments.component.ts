/*
 * Connects the shared page for offline payments to this product. The component only holds the sale
 * and the settings; the shared page reads the settings and calls the service through `backEnd`.
 * Summary sections and payment rules come from the same sources as on the quote summary, so a
 * change there affects both pages.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OfflinePaymentsComponent } from '../../../common/offline-payments/offline-payments.component';
import { OfflinePaymentSettings } from '../../../common/offline-payments/offline-settings';
import { CurrentSale } from '../../../common/record/current-sale';
import { createSummarySections } from '../quote-summary/sections';
import { TravoraModel } from '../travora.model';
import { TRAVORA } from '../travora.product';
import { AGENT_PAYMENT_RULES } from '../travora.rules';
import { TravoraService } from '../travora.service';

/**
 * Used for the proposal after payment and for the one with a link, so both carry the same referral
 * status.
 */
const getReferralStatusField = ({ referralStatus }: TravoraModel) => ({ referralStatus });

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
  protected readonly currentSale = new CurrentSale(TRAVORA);
  protected readonly offlinePaymentSettings: OfflinePaymentSettings<TravoraModel> = {
    backEnd: inject(TravoraService),
    summarySections: createSummarySections,
    offlinePaymentRules: AGENT_PAYMENT_RULES,
    maxReceipts: 2,
    // A record without an inception date gives an empty string, not undefined.
    policyStartDate: ({ inceptionDate }) => inceptionDate ?? '',
    allowedShortfall: () => 5,
    invalidAmountMessage: 'Please Enter the amount for the selected Receipt',
    wrongAmountMessage: 'Total amount does not match with premium amount',
    needsProposalAfterPayment: () => false,
    paidProposalFields: getReferralStatusField,
    linkProposalFields: getReferralStatusField,
  };
}
