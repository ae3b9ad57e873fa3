import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OfflinePaymentsComponent } from '../../common/offline-payments/offline-payments.component';
import { OfflineSettings } from '../../common/offline-payments/offline-settings';
import { OpenRecord } from '../../common/record/open-record';
import { SellerService } from '../../common/session/seller.service';
import { DevazuBrevola } from '../brevola.model';
import { BREVOLA } from '../brevola.product';
import { channelOf, offlinePaymentRulesOf } from '../brevola.rules';
import { BrevolaService } from '../brevola.service';
import { sectionsOf } from '../summary/sections';

@Component({
  selector: 'app-offlinepayments',
  imports: [OfflinePaymentsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-offline-payments [record]="record" [settings]="settings" />`,
})
export default class OfflinepaymentsComponent {
  private readonly seller = inject(SellerService);

  protected readonly record = new OpenRecord(BREVOLA);
  private readonly isPaidAtBank = channelOf(this.record.value(), this.seller) !== 'agent';
  protected readonly settings: OfflineSettings<DevazuBrevola> = {
    backEnd: inject(BrevolaService),
    sections: sectionsOf,
    offlinePaymentRules: offlinePaymentRulesOf(this.record.value(), this.seller),
    maxReceipts: this.isPaidAtBank ? 1 : 2, // the bank's service takes one number
    startDate: ({ policyStartDate }) => policyStartDate ?? '',
    shortfall: () => 0,
    needsPaidProposal: () => this.isPaidAtBank,
    paidProposal: ({ referralStatus }) => ({ referralStatus }),
  };
}
