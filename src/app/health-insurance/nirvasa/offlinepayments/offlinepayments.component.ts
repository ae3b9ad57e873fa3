import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OfflinePaymentsComponent } from '../../../common/offline-payments/offline-payments.component';
import { OfflineSettings } from '../../../common/offline-payments/offline-settings';
import { OpenRecord } from '../../../common/record/open-record';
import { AGENTS_WAYS } from '../../shared/offline-ways';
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
    offlineWays: AGENTS_WAYS,
    mostReceipts: 2,
    startDate: ({ policyStartDate }) => policyStartDate ?? '',
    shortfall: ({ product }) => (product.installmentTerm === '1' ? 100 : 0),
    isReported: () => false,
    paidProposal: proposal,
    linkProposal: proposal,
  };
}
