import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OfflinePaymentsComponent } from '../../../common/offline-payments/offline-payments.component';
import { OfflineSettings } from '../../../common/offline-payments/offline-settings';
import { OpenRecord } from '../../../common/record/open-record';
import { SellerService } from '../../../common/session/seller.service';
import { policyPeriod } from '../../shared/home.model';
import { HomePolicyDetails } from '../hemavara.model';
import { HEMAVARA } from '../hemavara.product';
import { HemavaraService } from '../hemavara.service';
import { offlinePaymentRulesOf } from '../offline-payment-rules';
import { sectionsOf } from '../quote-summary/sections';

@Component({
  selector: 'app-offlinepayments',
  imports: [OfflinePaymentsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-offline-payments [record]="record" [settings]="settings" />`,
})
export default class OfflinepaymentsComponent {
  private readonly seller = inject(SellerService);
  private readonly isRuvivoAgent = this.seller.isAgentOf('ruvivo');

  protected readonly record = new OpenRecord(HEMAVARA);
  private readonly initialRecord = this.record.value();
  private readonly isZozeza = !this.isRuvivoAgent && this.initialRecord.usertype === 'zozezaUser';

  protected readonly settings: OfflineSettings<HomePolicyDetails> = {
    backEnd: inject(HemavaraService),
    sections: sectionsOf,
    offlinePaymentRules: offlinePaymentRulesOf(this.seller, this.initialRecord),
    maxReceipts:
      this.isRuvivoAgent || this.initialRecord.homeProduct.typeOfPolicy === 'Both' ? 1 : 2,
    receiptDate: this.isZozeza ? 'required' : this.isRuvivoAgent ? 'optional' : undefined,

    startDate: (record) => policyPeriod(record)[0],
    shortfall: (_, type) => (this.isZozeza && type === 'Cheque' ? 0 : 100),
    lateChequeMessage: 'Cheque Date should be on or before policy start Date',
    typesWithShortDates: ['FundsTransfer'],

    needsPaidProposal: (type) => type !== 'Receipt',
    paidProposal: ({ quoteStatus }) => ({
      referralStatus: quoteStatus,
      sendLinktoCustomer: 'NO',
    }),
    linkProposal: ({ referalStatus }) => ({ referralStatus: referalStatus }),
  };
}
