import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { LoadErrorComponent } from '../../../common/look/load-error.component';
import { ProofsService } from '../../../common/saved-quote/proofs.service';
import { SellerService } from '../../../common/session/seller.service';
import { openSummary } from '../../../common/summary/linked-quote';
import { SalesPersonSettings } from '../../../common/summary/sales-person-settings';
import { SalesPersonComponent } from '../../../common/summary/sales-person.component';
import { saveChange } from '../../../common/summary/save-change';
import { SummarySettings } from '../../../common/summary/summary-settings';
import { SummaryComponent } from '../../../common/summary/summary.component';
import { EDITION, PRODUCT } from '../edition';
import { missingAnswers } from '../questions';
import { VarelTopUpPolicyModel } from '../varel-topup.model';
import { isSoldByBank, prepareForPrice } from '../varel-topup.rules';
import { VarelTopupService } from '../varel-topup.service';
import { OpenQuestionsComponent } from './open-questions.component';

@Component({
  selector: 'app-policy-summary',
  imports: [OpenQuestionsComponent, SalesPersonComponent, SummaryComponent, LoadErrorComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-summary [record]="record" [settings]="settings">
      @if (lacksAnswers()) {
        @defer (on immediate) {
          <app-open-questions id="questions" [record]="record" />
        } @error {
          <ui-load-error />
        }
      }
      @if (hasSalesPerson()) {
        @defer (on immediate) {
          <ui-sales-person [record]="record" [settings]="salesPerson" />
        } @error {
          <ui-load-error />
        }
      }
    </ui-summary>
  `,
})
export default class PolicySummaryComponent {
  private readonly seller = inject(SellerService);
  private readonly topUp = inject(VarelTopupService);
  private readonly proofs = inject(ProofsService);

  private readonly edition = inject(EDITION);

  protected readonly record = openSummary(inject(PRODUCT));
  protected readonly lacksAnswers = computed(() => missingAnswers(this.record.value()).length > 0);
  protected readonly hasSalesPerson = computed(
    () => !this.seller.isCustomer() && isSoldByBank(this.record.value()),
  );
  protected readonly settings: SummarySettings<VarelTopUpPolicyModel> = {
    backEnd: this.topUp,
    save: (record) => saveChange(this.topUp, this.edition, record, prepareForPrice),
    sections: this.edition.sections,
    hold: (record) =>
      missingAnswers(record).length
        ? {
            reason: 'Two health questions have not been answered yet',
            shortReason: 'Answers missing',
            change: { label: 'Answer the questions', part: 'questions' },
          }
        : undefined,
    documents: this.edition.documents,
    declarations: this.edition.declarations,
    declaredStatuses: this.edition.declaredStatuses,
    proposal: (record, call) => this.edition.proposal(record, call, this.seller),
    // Some employees' proposals are accepted before.
    submitsAfterConsent: ({ documentUpload, proposerDetailsData, quoteId }) =>
      !!proposerDetailsData.address1 &&
      documentUpload !== 'Yes' &&
      !this.proofs.isAccepted(quoteId),
    offlinePaymentRules: (record) => this.edition.offlinePaymentRules(record, this.seller),
    canAskConsentByLink: () => true,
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
