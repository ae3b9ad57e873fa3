import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OfflinePaymentsComponent } from '../../../common/offline-payments/offline-payments.component';
import { OfflineSettings } from '../../../common/offline-payments/offline-settings';
import { OpenRecord } from '../../../common/record/open-record';
import { AGENT_PAYMENT_RULES } from '../../shared/offline-payment-rules';
import { sectionsOf } from '../health-summary/sections';
import { RootObject } from '../nirvasa.model';
import { NIRVASA } from '../nirvasa.product';
import { NirvasaService } from '../nirvasa.service';

const proposal = ({ source }: RootObject) => ({ referralStatus: source });

@Component({
  selector: 'app-offlinepayments',
  imports: [OfflinePaymentsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-offline-payments [record]="record" [settings]="settings" />`,
})
export default class OfflinepaymentsComponent {
  protected readonly record = new OpenRecord(NIRVASA);
  protected readonly settings: OfflineSettings<RootObject> = {
    backEnd: inject(NirvasaService),
    sections: sectionsOf,
    offlinePaymentRules: AGENT_PAYMENT_RULES,
    maxReceipts: 2,
    startDate: ({ policyStartDate }) => policyStartDate ?? '',
    shortfall: ({ product }) => (product.installmentTerm === '1' ? 100 : 0),
    needsPaidProposal: () => false,
    paidProposal: proposal,
    linkProposal: proposal,
  };
}
