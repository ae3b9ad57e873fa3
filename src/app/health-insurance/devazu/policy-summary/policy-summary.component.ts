import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { environment } from '../../../../environments/environment';
import { SellerService } from '../../../common/session/seller.service';
import { openSummary } from '../../../common/summary/linked-quote';
import { saveChange } from '../../../common/summary/save-change';
import { SummarySettings } from '../../../common/summary/summary-settings';
import { SummaryComponent } from '../../../common/summary/summary.component';
import { setDefaultChoices } from '../../shared/price-screen';
import { prepareForPrice } from '../devazu-premium/premium.rules';
import { DevazuPolicyModel } from '../devazu.model';
import { BACK_END, EDITION, PRODUCT } from '../edition';
import { proposalOf } from './proposal';

@Component({
  selector: 'app-policy-summary',
  imports: [SummaryComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-summary [record]="record" [settings]="settings" />`,
})
export default class PolicySummaryComponent {
  private readonly seller = inject(SellerService);
  private readonly auth = this.seller.auth();
  private readonly backEnd = inject(BACK_END);
  private readonly edition = inject(EDITION);

  protected readonly record = openSummary(inject(PRODUCT));
  protected readonly settings: SummarySettings<DevazuPolicyModel> = {
    backEnd: this.backEnd,
    save: (record) =>
      saveChange(this.backEnd, this.edition, record, (copy) => {
        setDefaultChoices(copy, this.edition.asksRenewal);
        prepareForPrice(copy);
      }),
    sections: this.edition.sections,
    documents: this.edition.documents,
    declaredStatuses: ['B', 'O'],
    proposal: proposalOf,
    submitsAfterConsent: ({ proposerDetailsData, documentUpload }) =>
      !!proposerDetailsData.address1 &&
      documentUpload !== 'Yes' &&
      this.auth?.agentId !== environment.agentMarks.ruvivo,

    offlinePaymentRules: (record) => this.edition.offlinePaymentRules(record, this.seller),
    canAskConsentByLink: () => this.record.isBankUser(),
  };
}
