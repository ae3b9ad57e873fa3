import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OfflinePaymentsComponent } from '../../../common/offline-payments/offline-payments.component';
import { OfflineSettings } from '../../../common/offline-payments/offline-settings';
import { OpenRecord } from '../../../common/record/open-record';
import { sectionsOf } from '../quote-summary/sections';
import { TravoraModel } from '../travora.model';
import { TRAVORA } from '../travora.product';
import { AGENT_PAYMENT_RULES } from '../travora.rules';
import { TravoraService } from '../travora.service';

const extraProposalFields = ({ referralStatus }: TravoraModel) => ({ referralStatus });

@Component({
  selector: 'app-offlinepayments',
  imports: [OfflinePaymentsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-offline-payments [record]="record" [settings]="settings" />`,
})
export default class OfflinepaymentsComponent {
  protected readonly record = new OpenRecord(TRAVORA);
  protected readonly settings: OfflineSettings<TravoraModel> = {
    backEnd: inject(TravoraService),
    sections: sectionsOf,
    offlinePaymentRules: AGENT_PAYMENT_RULES,
    maxReceipts: 2,
    startDate: ({ inceptionDate }) => inceptionDate ?? '',
    shortfall: () => 5,
    noAmountMessage: 'Please Enter the amount for the selected Receipt',
    wrongAmountMessage: 'Total amount does not match with premium amount',
    needsPaidProposal: () => false,
    paidProposal: extraProposalFields,
    linkProposal: extraProposalFields,
  };
}
