import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { GProposal } from '../../../common/common.model';
import { PolicyTermsComponent } from '../../../common/files/policy-terms.component';
import { SectionComponent } from '../../../common/look/section.component';
import { SellerService } from '../../../common/session/seller.service';
import { openSummary } from '../../../common/summary/linked-quote';
import { saveChange } from '../../../common/summary/save-change';
import { BANK, LEFT_OPEN } from '../../../common/summary/submission.service';
import { ProposalCall, SummarySettings } from '../../../common/summary/summary-settings';
import { SummaryComponent } from '../../../common/summary/summary.component';
import { hasAgreed } from '../../../common/summary/summary.rules';
import { ThpPolicyModel } from '../thp.model';
import { THP } from '../thp.product';
import { prepareForPrice, TESSEL_SALE } from '../thp.rules';
import { ThpserviceService } from '../thp.service';

@Component({
  selector: 'app-policy-summary',
  imports: [PolicyTermsComponent, SectionComponent, SummaryComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-summary [record]="record" [settings]="settings">
      <ui-section heading="What it covers">
        <ui-policy-terms label="Key benefits" document="THP Key benefits.pdf" />
      </ui-section>
    </ui-summary>
  `,
})
export default class PolicySummaryComponent {
  private readonly seller = inject(SellerService);
  private readonly thp = inject(ThpserviceService);

  protected readonly record = openSummary(THP);
  protected readonly settings: SummarySettings<ThpPolicyModel> = {
    backEnd: this.thp,
    save: (record) => saveChange(this.thp, TESSEL_SALE, record, prepareForPrice),
    sections: TESSEL_SALE.sections,
    documents: TESSEL_SALE.documents,
    declaredStatuses: ['B', 'O'],
    proposal: (record, call) => this.proposalOf(record, call),
    submitsAfterConsent: ({ documentUpload, proposerDetailsData }) =>
      !!proposerDetailsData.address1 && documentUpload !== 'Yes',
    offlineWays: (record) => TESSEL_SALE.offlineWays(record, this.seller),
    asksByLink: () => true,
  };

  /** What Ruvivo hands in goes to the customer, as long as the consent is missing. */
  private proposalOf(record: ThpPolicyModel, call: ProposalCall): Partial<GProposal> {
    const { referralStatus } = record;
    if (call === 'getconsent') return { referralStatus: 'STP' };
    const isLeftOpen = call === 'sendLink' && this.seller.flags().enableDevazuandhmv;
    return isLeftOpen && !hasAgreed(record)
      ? { authenticationData: BANK, referralStatus, ...LEFT_OPEN }
      : { referralStatus };
  }
}
