import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { map, Observable, of, switchMap } from 'rxjs';
import { accepted, isUnclear, Outcome } from '../../../common/backend/outcome';
import { Consent } from '../../../common/backend/product-replies';
import { SectionComponent } from '../../../common/look/section.component';
import { SellerService } from '../../../common/session/seller.service';
import { openSummaryRecord } from '../../../common/summary/linked-quote';
import { SummarySettings } from '../../../common/summary/summary-settings';
import { SummaryComponent } from '../../../common/summary/summary.component';
import { isProposalFormSigned } from '../../../common/summary/summary.rules';
import { saveChangedHome } from '../../shared/save-home';
import { SummaryOperationsComponent } from '../../shared/summary-operations.component';
import { Domvela } from '../domvela.model';
import { DOMVELA } from '../domvela.product';
import { DomvelaService } from '../domvela.service';
import { offlinePaymentRulesOf } from '../offline-payment-rules';
import { isDecidedByBank } from '../quote.rules';
import { approvalRequest, extraProposalFields, proposalFormRequest } from './proposal';
import { summarySectionsOf } from './sections';

@Component({
  selector: 'app-quote-summary',
  imports: [SectionComponent, SummaryComponent, SummaryOperationsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-summary [record]="record" [summarySettings]="summarySettings">
      @if (!isCustomer && !record.value().otpVerified && record.value().isPaymentDone !== 'Yes') {
        <ui-section heading="Signed on paper" hint="For customers who can't receive a code">
          <app-summary-operations
            [record]="record"
            [backEnd]="signedFormBackEnd"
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
  /** The signed form is meant to go to the insurer's operations, but is not ready yet. */
  protected readonly isSignaturePending = signal(false);
  /** Why the back end does not approve the proposal. */
  private readonly refusalReason = signal('');

  protected readonly record = openSummaryRecord(DOMVELA);
  protected readonly signedFormBackEnd = {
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
    saveChangedRecord: (record) => saveChangedHome(this.domvelaService, record),
    agent: ({ agentdetails }) => agentdetails,
    summarySections: summarySectionsOf,
    findHold: ({ referalStatus }) => {
      const reason = this.refusalReason();
      if (!reason) return undefined;
      // An underwriter has to look at it, whoever the proposer is.
      if (referalStatus && referalStatus !== 'STP')
        return { reason, shortReason: 'With the insurer' };
      const changeLink = { label: 'Change the proposer', screen: 'proposerDetails' };
      return { reason, shortReason: 'Not approved', changeLink };
    },
    getsApprovalWithConsent: true,
    declaredStatuses: ['B'],
    proposalFields: extraProposalFields,
    proposalFormRequest: (record) => proposalFormRequest(record, !this.sellerService.auth()),
    sendLink: ({ quoteId = '' }) => this.domvelaService.sendLinkToCustomer(quoteId),
    needsInsurerApproval: true,
    gatewayPathKey: 'DUZ_DV_PG_PATH',
    submitsAfterConsent: () => true,

    offlinePaymentRules: () => {
      const paymentRules = offlinePaymentRulesOf(this.sellerService);
      return paymentRules && { ...paymentRules, subline: 'Health' }; // only the screen for the payment itself asks with "Home"
    },
    canAskConsentByLink: () => true,
  };

  /** Whether the customer has agreed, and the insurer approves. The saved quote may tell how the consent stands. To ask for it elsewhere would send a code. */
  private checkIsKycVerified(quoteId: string): Observable<Outcome<Consent>> {
    return this.domvelaService.retrievequotedetails(quoteId).pipe(
      switchMap((quoteOutcome): Observable<Outcome<Consent>> => {
        if (!quoteOutcome.ok) return of(quoteOutcome);
        const record = this.record.value();
        const { otpVerified } = quoteOutcome.value;
        const isPaid = quoteOutcome.value.isPaymentDone === 'Yes';
        const recordWithSavedQuote = { ...record, ...quoteOutcome.value }; // it may have been signed elsewhere
        // A code comes before the payment, unless the form is signed or a bank takes the premium.
        const hasPaidSince =
          isPaid &&
          !isProposalFormSigned(recordWithSavedQuote) &&
          !isDecidedByBank(recordWithSavedQuote);
        const hasAgreed = otpVerified ?? (record.otpVerified || hasPaidSince);
        const consent = accepted<Consent>(hasAgreed ? 'verified' : 'none');
        if (isPaid) return of(consent);
        this.domvelaService.validateOTP(quoteOutcome.value).subscribe(); // nothing waits for it
        return this.domvelaService
          .saveGProposerDetails(approvalRequest(quoteOutcome.value, record))
          .pipe(
            map((outcome) => {
              if (!outcome.ok && isUnclear(outcome)) return outcome;
              this.refusalReason.set(outcome.ok ? '' : outcome.messages.join('. '));
              return consent;
            }),
          );
      }),
    );
  }
}
