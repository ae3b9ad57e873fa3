import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { SellerService } from '../../../common/session/seller.service';
import { openSummary } from '../../../common/summary/linked-quote';
import {
  SalesPersonComponent,
  SalesPersonSettings,
} from '../../../common/summary/sales-person.component';
import { BANK, LEFT_OPEN } from '../../../common/summary/submission.service';
import { SummarySettings } from '../../../common/summary/summary-settings';
import { SummaryComponent } from '../../../common/summary/summary.component';
import { saveChange } from '../../shared/save-change';
import { SavedQuote, takeSavedQuote } from '../../shared/saved-quote';
import { summaryLacks } from '../../shared/unfinished';
import { hasOpenAnswers } from '../questions';
import { VAREL_TOPUP, VarelTopUpPolicyModel } from '../varel-topup.model';
import { isOfBank, prepareForPrice, TOP_UP_SALE } from '../varel-topup.rules';
import { VarelTopupService } from '../varel-topup.service';
import { OpenQuestionsComponent } from './open-questions.component';
import { sectionsOf } from './sections';

@Component({
  selector: 'app-policy-summary',
  imports: [OpenQuestionsComponent, SalesPersonComponent, SummaryComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-summary [record]="record" [settings]="settings">
      @if (isOpen()) {
        <app-open-questions [record]="record" />
      }
      @if (isOfBank()) {
        <ui-sales-person [record]="record" [settings]="salesPerson" />
      }
    </ui-summary>
  `,
})
export default class PolicySummaryComponent {
  private readonly seller = inject(SellerService);
  private readonly topUp = inject(VarelTopupService);

  protected readonly record = openSummary(VAREL_TOPUP);
  protected readonly isOpen = computed(() => hasOpenAnswers(this.record.value()));
  protected readonly isOfBank = computed(
    () => !this.seller.isCustomer() && isOfBank(this.record.value()),
  );
  protected readonly settings: SummarySettings<
    VarelTopUpPolicyModel,
    SavedQuote<VarelTopUpPolicyModel>
  > = {
    backEnd: this.topUp,
    save: (record) => saveChange(this.topUp, TOP_UP_SALE, record, prepareForPrice),
    take: (record, quote) => takeSavedQuote(record, quote, this.seller.auth()),
    agent: ({ agent }) => agent,
    unfinished: (record) =>
      summaryLacks(record, TOP_UP_SALE.start(this.seller), TOP_UP_SALE.health),
    sections: sectionsOf,
    hold: (record) =>
      hasOpenAnswers(record) ? { reason: 'Two health questions are still open' } : undefined,
    documents: TOP_UP_SALE.documents,
    declaredStatuses: ['B'],
    proposal: (record, call) => {
      const { authenticationData, referralStatus } = record;
      return call === 'sendLink' && isOfBank(record)
        ? { authenticationData: BANK, referralStatus, ...LEFT_OPEN }
        : { authenticationData, referralStatus };
    },
    submitsAfterConsent: ({ documentUpload, proposerDetailsData }) =>
      !!proposerDetailsData.address1 && documentUpload !== 'Yes',
    offlineWays: (record) => TOP_UP_SALE.offlineWays(record, this.seller),
    asksByLink: () => true,
  };
  protected readonly salesPerson: SalesPersonSettings<VarelTopUpPolicyModel> = {
    backEnd: this.topUp,
    person: ({ proposerDetailsData: { checkerId }, spName }) => ({ code: checkerId, name: spName }),
    enter: (record, { code, name }) => {
      record.spName = name;
      record.proposerDetailsData.checkerId = code;
    },
  };
}
