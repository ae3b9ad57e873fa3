import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OfflinePaymentsComponent } from '../../../common/offline-payments/offline-payments.component';
import { OfflineSettings } from '../../../common/offline-payments/offline-settings';
import { OpenRecord } from '../../../common/record/open-record';
import { AGENTS_WAYS } from '../../shared/offline-ways';
import { KinfoldModel } from '../kinfold.model';
import { KINFOLD } from '../kinfold.product';
import { KinfoldService } from '../kinfold.service';
import { sectionsOf } from '../policy-summary/sections';
import { chosenQuote } from '../price.rules';

@Component({
  selector: 'app-offlinepayments',
  imports: [OfflinePaymentsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-offline-payments [record]="record" [settings]="settings" />`,
})
export default class OfflinepaymentsComponent {
  protected readonly record = new OpenRecord(KINFOLD);
  protected readonly settings: OfflineSettings<KinfoldModel> = {
    backEnd: inject(KinfoldService),
    sections: sectionsOf,
    offlineWays: AGENTS_WAYS,
    mostReceipts: 2,
    lateCheque: 'Cheque Date should be on or before policy start Date',
    startDate: (record) => chosenQuote(record)?.POLICYSTARTDATE ?? '',
    shortfall: ({ product }) => (product.installmentTerm === 1 ? 100 : 0),
    isReported: () => false,
    paidProposal: ({ referralStatus }) => ({ referralStatus }),
    linkProposal: ({ quoteStatus }) => ({ referralStatus: quoteStatus }),
  };
}
