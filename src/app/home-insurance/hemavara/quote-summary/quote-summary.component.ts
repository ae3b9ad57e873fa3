/*
 * Shows the summary of a home insurance sale by giving the shared summary component the open sale
 * and one settings object. Those settings join shared rules with the ones of this product for
 * pricing, documents, consent and offline payment. The signature flag links two parts: the
 * operations panel changes it through a two-way binding, and the check for missing documents reads
 * it at the moment it is called.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { SellerService } from '../../../common/session/seller.service';
import { FORM_ONLY_RULES } from '../../../common/summary/documents.rules';
import { openSaleForSummary } from '../../../common/summary/linked-quote';
import { SummarySettings } from '../../../common/summary/summary-settings';
import { SummaryComponent } from '../../../common/summary/summary.component';
import { isSignedFormSubmitted } from '../../../common/summary/summary.rules';
import { priceAndSaveHomePolicy } from '../../shared/save-home';
import { SummaryOperationsComponent } from '../../shared/summary-operations.component';
import { HomePolicyDetails } from '../hemavara.model';
import { HEMAVARA } from '../hemavara.product';
import { HemavaraService } from '../hemavara.service';
import { getOfflinePaymentRules } from '../offline-payment-rules';
import { needsBankApproval } from '../seller.rules';
import { getHemavaraProposalFields } from './proposal';
import { createSummarySections } from './sections';

@Component({
  selector: 'app-quote-summary',
  imports: [SummaryComponent, SummaryOperationsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-summary [currentSale]="currentSale" [summarySettings]="summarySettings">
      @if (sellerAuth) {
        <app-summary-operations
          documents
          [currentSale]="currentSale"
          [proposalBackEnd]="hemavaraService"
          [(isSignaturePending)]="isSignaturePending"
        />
      }
    </ui-summary>
  `,
})
export default class QuoteSummaryComponent {
  /**
   * Has to stand above summarySettings, whose initialiser reads it at once for backEnd.
   */
  protected readonly hemavaraService = inject(HemavaraService);
  private readonly sellerService = inject(SellerService);
  /**
   * Read once, when the component is created. Without it the template leaves out the operations
   * panel, so the signature flag keeps its initial false.
   */
  protected readonly sellerAuth = this.sellerService.getAuthData();
  /** Whether the proposal form will be sent on paper, but hasn't been signed yet. */
  protected readonly isSignaturePending = signal(false);

  protected readonly currentSale = openSaleForSummary(HEMAVARA);
  protected readonly summarySettings: SummarySettings<HomePolicyDetails> = {
    backEnd: this.hemavaraService,
    saveChangedRecord: (record) => priceAndSaveHomePolicy(this.hemavaraService, record),
    getQuoteAgent: ({ agentdetails }) => agentdetails,
    summarySections: createSummarySections,
    documentRules: {
      ...FORM_ONLY_RULES,
      // Asks for the document only while both conditions hold. Once the signed form is submitted
      // the text is empty, even if the flag is still true.
      getMissingDocumentsMessage: (record) =>
        this.isSignaturePending() && !isSignedFormSubmitted(record)
          ? 'Please upload proposal document or check the declarations'
          : '',
    },
    submitsSignedProposalSeparately: true,
    statusesWithoutDeclarations: ['B', 'O', 'K'],
    getProposalFields: getHemavaraProposalFields,
    // Both conditions are needed: a proposer without a first address line gives false even when no
    // bank has to approve.
    submitsAfterConsent: (record) => !!record.proposer.addressLine1 && !needsBankApproval(record),

    // The back end expects the subline "Health" in this screen's request for the payment methods, even for homes.
    offlinePaymentRules: (record) => ({
      ...getOfflinePaymentRules(this.sellerService, record),
      subline: 'Health',
    }),
    canAskConsentByLink: () => true,
  };
}
