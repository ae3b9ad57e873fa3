import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OfflinePaymentsComponent } from '../../../common/offline-payments/offline-payments.component';
import { OfflineSettings } from '../../../common/offline-payments/offline-settings';
import { OpenRecord } from '../../../common/record/open-record';
import { SellerService } from '../../../common/session/seller.service';
import { AGENTS_WAYS, BACK_END, SALE } from '../accident-sale';
import { AccidentRecord } from '../accident.model';
import { startOf } from '../summary-facts';

const proposal = ({ referalReason }: AccidentRecord) => ({ referralStatus: referalReason });

@Component({
  selector: 'app-offlinepayments',
  imports: [OfflinePaymentsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-offline-payments [record]="record" [settings]="settings" />`,
})
export default class OfflinepaymentsComponent {
  private readonly sale = inject(SALE);
  protected readonly record = new OpenRecord(this.sale.product);
  private readonly ways = this.sale.offlineWays(this.record.value(), inject(SellerService));
  protected readonly settings: OfflineSettings<AccidentRecord> = {
    backEnd: inject(BACK_END),
    sections: (record) => this.sale.sections(record),
    // Here all of them are asked for under this name, whatever the summary has asked for.
    offlineWays: this.ways && { ...this.ways, subline: AGENTS_WAYS.subline },
    mostReceipts: 2,
    startDate: startOf,
    shortfall: () => 25,
    isReported: () => false,
    paidProposal: proposal,
    linkProposal: proposal,
  };
}
