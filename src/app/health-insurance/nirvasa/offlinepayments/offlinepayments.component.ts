/*
 * Shows the shared offline payment screen for a Nirvasa sale. The component only supplies the
 * current sale and the settings in which this product differs; the shared component does the rest.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OfflinePaymentsComponent } from '../../../common/offline-payments/offline-payments.component';
import { OfflinePaymentSettings } from '../../../common/offline-payments/offline-settings';
import { CurrentSale } from '../../../common/record/current-sale';
import { AGENT_PAYMENT_RULES } from '../../shared/offline-payment-rules';
import { createSummarySections } from '../health-summary/sections';
import { RootObject } from '../nirvasa.model';
import { NIRVASA } from '../nirvasa.product';
import { NirvasaService } from '../nirvasa.service';

/**
 * Passes on the record's `source`, for example "STP", under the name that the proposal uses. Both
 * the paid proposal and the link need it.
 */
const getReferralStatusField = ({ source }: RootObject) => ({ referralStatus: source });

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
  protected readonly currentSale = new CurrentSale(NIRVASA);
  protected readonly paymentSettings: OfflinePaymentSettings<RootObject> = {
    backEnd: inject(NirvasaService),
    summarySections: createSummarySections,
    offlinePaymentRules: AGENT_PAYMENT_RULES,
    maxReceipts: 2,
    // The date is missing until a reply has supplied it, hence the empty text.
    policyStartDate: ({ policyStartDate }) => policyStartDate ?? '',
    // Only a single yearly payment may fall short, by 100. With 2, 4 or 12 payments a year, the
    // allowance is 0.
    allowedShortfall: ({ product }) => (product.installmentTerm === '1' ? 100 : 0),
    needsProposalAfterPayment: () => false,
    paidProposalFields: getReferralStatusField,
    linkProposalFields: getReferralStatusField,
  };
}
