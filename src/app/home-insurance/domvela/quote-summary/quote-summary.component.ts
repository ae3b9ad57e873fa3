import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { map, Observable, of, switchMap } from 'rxjs';
import { acceptedOutcome, isUnclearOutcome, Outcome } from '../../../common/backend/outcome';
import { Consent } from '../../../common/backend/product-replies';
import { SectionComponent } from '../../../common/look/section.component';
import { SellerService } from '../../../common/session/seller.service';
import { openSaleForSummary } from '../../../common/summary/linked-quote';
import { SummarySettings } from '../../../common/summary/summary-settings';
import { SummaryComponent } from '../../../common/summary/summary.component';
import { isSignedFormSubmitted } from '../../../common/summary/summary.rules';
import { priceAndSaveHomePolicy } from '../../shared/save-home';
import { SummaryOperationsComponent } from '../../shared/summary-operations.component';
import { Domvela } from '../domvela.model';
import { DOMVELA } from '../domvela.product';
import { DomvelaService } from '../domvela.service';
import { getOfflinePaymentRules } from '../offline-payment-rules';
import { needsBankApproval } from '../quote.rules';
import {
  createApprovalCheckRequest,
  createProposalFormRequest,
  getDomvelaProposalFields,
} from './proposal';
import { createSummarySections } from './sections';

@Component({
  selector: 'app-quote-summary',
  imports: [SectionComponent, SummaryComponent, SummaryOperationsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-summary [currentSale]="currentSale" [summarySettings]="summarySettings">
      @if (
        !isCustomer &&
        !currentSale.value().otpVerified &&
        currentSale.value().isPaymentDone !== 'Yes'
      ) {
        <ui-section heading="Signed on paper" hint="For customers who can't receive a code">
          <app-summary-operations
            [currentSale]="currentSale"
            [proposalBackEnd]="paperProposalBackEnd"
            [(isSignaturePending)]="isSignaturePending"
          />
        </ui-section>
      }
    </ui-summary>
  `,
})
export default class QuoteSummaryComponent {
  private readonly domvelaService = inject(DomvelaService);
  private readonly sellerService = inject(SellerService);
  protected readonly isCustomer = this.sellerService.isCustomer();
  /** Whether the seller will send the proposal form on paper, but the customer hasn't signed it yet. */
  protected readonly isSignaturePending = signal(false);
  private readonly approvalRefusalReason = signal('');

  protected readonly currentSale = openSaleForSummary(DOMVELA);
  protected readonly paperProposalBackEnd = {
    calculatePremium: (record: Domvela) => this.domvelaService.getCalculatePremium(record),
    saveProposer: (record: Domvela) => this.domvelaService.saveProposerDetails(record),
  };
  protected readonly summarySettings: SummarySettings<Domvela> = {
    backEnd: {
      saveGProposerDetails: (proposal) => this.domvelaService.saveGProposerDetails(proposal),
      consentState: (_, quoteId) => this.checkIsKycVerified(quoteId),
      uploadDocument: (upload) => this.domvelaService.uploadDocument(upload),
      getDocumentDetails: (quoteId) => this.domvelaService.getDocumentDetails(quoteId),
      getDocumentById: (documentId) => this.domvelaService.getDocumentById(documentId),
    },
    saveChangedRecord: (record) => priceAndSaveHomePolicy(this.domvelaService, record),
    getQuoteAgent: ({ agentdetails }) => agentdetails,
    summarySections: createSummarySections,
    findSaleHold: ({ referalStatus }) => {
      const reason = this.approvalRefusalReason();
      if (!reason) return undefined;
      // Changing the proposer wouldn't help while an underwriter reviews the proposal, so there is no link for it.
      if (referalStatus && referalStatus !== 'STP')
        return { reason, shortReason: 'With the insurer' };
      const changeLink = { label: 'Change the proposer', screen: 'proposerDetails' };
      return { reason, shortReason: 'Not approved', changeLink };
    },
    getsApprovalWithConsentReply: true,
    statusesWithoutDeclarations: ['B'],
    getProposalFields: getDomvelaProposalFields,
    createProposalFormRequest: (record) =>
      createProposalFormRequest(record, !this.sellerService.getAuthData()),
    sendLink: ({ quoteId = '' }) => this.domvelaService.sendLinkToCustomer(quoteId),
    needsInsurerApproval: true,
    gatewayPathKey: 'DUZ_DV_PG_PATH',
    submitsAfterConsent: () => true,

    offlinePaymentRules: () => {
      const paymentRules = getOfflinePaymentRules(this.sellerService);
      return paymentRules && { ...paymentRules, subline: 'Health' }; // unlike the payment screen, the summary asks with "Health"
    },
    canAskConsentByLink: () => true,
  };

  /**
   * Despite the method's name, returns whether the customer has agreed. Reads this from the saved quote, because the
   * usual request would send the customer a one-time code. Also asks whether the insurer approves the proposal.
   */
  private checkIsKycVerified(quoteId: string): Observable<Outcome<Consent>> {
    return this.domvelaService.retrievequotedetails(quoteId).pipe(
      switchMap((quoteOutcome): Observable<Outcome<Consent>> => {
        if (!quoteOutcome.ok) return of(quoteOutcome);
        const record = this.currentSale.value();
        const { otpVerified } = quoteOutcome.value;
        const isPaid = quoteOutcome.value.isPaymentDone === 'Yes';
        const recordWithSavedQuote = { ...record, ...quoteOutcome.value }; // the form may have been signed in another session
        // A customer who has paid has also agreed with a one-time code, unless the proposal form was signed on paper or
        // a bank approves the proposal itself.
        const hasAgreedBeforePayment =
          isPaid &&
          !isSignedFormSubmitted(recordWithSavedQuote) &&
          !needsBankApproval(recordWithSavedQuote);
        const hasAgreed = otpVerified ?? (record.otpVerified || hasAgreedBeforePayment);
        const consent = acceptedOutcome<Consent>(hasAgreed ? 'verified' : 'none');
        if (isPaid) return of(consent);
        this.domvelaService.validateOTP(quoteOutcome.value).subscribe(); // the sale doesn't wait for the reply
        return this.domvelaService
          .saveGProposerDetails(createApprovalCheckRequest(quoteOutcome.value, record))
          .pipe(
            map((outcome) => {
              if (!outcome.ok && isUnclearOutcome(outcome)) return outcome;
              this.approvalRefusalReason.set(outcome.ok ? '' : outcome.messages.join('. '));
              return consent;
            }),
          );
      }),
    );
  }
}
