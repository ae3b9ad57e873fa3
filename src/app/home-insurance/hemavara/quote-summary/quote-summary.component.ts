import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { SellerService } from '../../../common/session/seller.service';
import { FORM_ONLY } from '../../../common/summary/documents.rules';
import { openSummary } from '../../../common/summary/linked-quote';
import { SummarySettings } from '../../../common/summary/summary-settings';
import { SummaryComponent } from '../../../common/summary/summary.component';
import { isSigned } from '../../../common/summary/summary.rules';
import { saveHome } from '../../shared/save-home';
import { SummaryOperationsComponent } from '../../shared/summary-operations.component';
import { HomePolicyDetails } from '../hemavara.model';
import { HEMAVARA } from '../hemavara.product';
import { HemavaraService } from '../hemavara.service';
import { offlinePaymentRulesOf } from '../offline-payment-rules';
import { isDecidedByBank } from '../seller.rules';
import { extraProposalFields } from './proposal';
import { sectionsOf } from './sections';

@Component({
  selector: 'app-quote-summary',
  imports: [SummaryComponent, SummaryOperationsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-summary [record]="record" [settings]="settings">
      @if (auth) {
        <app-summary-operations
          documents
          [record]="record"
          [backEnd]="hemavara"
          [(isSignaturePending)]="isSignaturePending"
        />
      }
    </ui-summary>
  `,
})
export default class QuoteSummaryComponent {
  protected readonly hemavara = inject(HemavaraService);
  private readonly seller = inject(SellerService);
  protected readonly auth = this.seller.auth();
  /** The signed form is meant to go to the insurer's operations, but is not ready yet. */
  protected readonly isSignaturePending = signal(false);

  protected readonly record = openSummary(HEMAVARA);
  protected readonly settings: SummarySettings<HomePolicyDetails> = {
    backEnd: this.hemavara,
    save: (record) => saveHome(this.hemavara, record),
    agent: ({ agentdetails }) => agentdetails,
    sections: sectionsOf,
    documents: {
      ...FORM_ONLY,
      missingMessage: (record) =>
        this.isSignaturePending() && !isSigned(record)
          ? 'Please upload proposal document or check the declarations'
          : '',
    },
    sendsFormFirst: true,
    declaredStatuses: ['B', 'O', 'K'],
    proposal: extraProposalFields,
    submitsAfterConsent: (record) => !!record.proposer.addressLine1 && !isDecidedByBank(record),

    // Only the screen for the payment itself asks with "Home".
    offlinePaymentRules: (record) => ({
      ...offlinePaymentRulesOf(this.seller, record),
      subline: 'Health',
    }),
    canAskConsentByLink: () => true,
  };
}
