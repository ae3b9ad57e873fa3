import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { environment } from '../../../../environments/environment';
import { isAgentOf } from '../../../common/session/partners';
import { SellerService } from '../../../common/session/seller.service';
import { DOCUMENTS_BY_ZONE } from '../../../common/summary/documents.rules';
import { openSummary } from '../../../common/summary/linked-quote';
import { BANK, LEFT_OPEN } from '../../../common/summary/submission.service';
import { SummarySettings } from '../../../common/summary/summary-settings';
import { SummaryComponent } from '../../../common/summary/summary.component';
import { hasAgreed } from '../../../common/summary/summary.rules';
import { DEVAZU, DevazuPolicyModel } from '../devazu.model';
import { missingScreen } from '../devazu.rules';
import { DevazuService } from '../devazu.service';
import { SavedQuote, takeSavedQuote } from '../saved-quote';
import { sectionsOf } from './sections';

@Component({
  selector: 'app-policy-summary',
  imports: [SummaryComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-summary [record]="record" [settings]="settings" />`,
})
export default class PolicySummaryComponent {
  private readonly seller = inject(SellerService);
  private readonly auth = this.seller.auth();

  protected readonly record = openSummary(DEVAZU);
  protected readonly settings: SummarySettings<DevazuPolicyModel, SavedQuote> = {
    backEnd: inject(DevazuService),
    take: (record, quote) => takeSavedQuote(record, quote, this.auth),
    agent: ({ agent }) => agent,
    unfinished: (record) =>
      missingScreen(record, !!this.auth && this.seller.flags().isothervisible),
    sections: sectionsOf,
    documents: DOCUMENTS_BY_ZONE,
    declaredStatuses: ['B', 'O'],
    proposal: (record, call) => {
      const { authenticationData, referralStatus } = record;
      // What a partner bank hands in goes to the customer, as long as the consent is missing.
      const isForBank = call === 'sendLink' && this.seller.flags().enableDevazuandhmv;
      const isLeftOpen = isForBank && !hasAgreed(record);
      return {
        authenticationData: call === 'getconsent' || isLeftOpen ? BANK : authenticationData,
        referralStatus,
        ...(isLeftOpen && LEFT_OPEN),
      };
    },
    submitsAfterConsent: ({ proposerDetailsData, documentUpload, authenticationData }) =>
      !!proposerDetailsData.address1 &&
      documentUpload !== 'Yes' &&
      authenticationData?.agentId !== environment.agentMarks.ruvivo,

    partyCode: ({ agentId = '' }) => {
      if (isAgentOf('ruvivo', agentId)) return environment.RUVIVO_PARTY_CODE;
      return isAgentOf('ostrel', agentId) ? '' : agentId;
    },
    asksByLink: () => this.record.isBankUser(),
  };
}
