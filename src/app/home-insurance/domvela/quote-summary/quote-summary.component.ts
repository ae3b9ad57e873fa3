import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { map, Observable, of, switchMap } from 'rxjs';
import { accepted, isUnclear, Outcome } from '../../../common/backend/outcome';
import { Consent } from '../../../common/backend/product-replies';
import { SectionComponent } from '../../../common/look/section.component';
import { SellerService } from '../../../common/session/seller.service';
import { openSummary } from '../../../common/summary/linked-quote';
import { SummarySettings } from '../../../common/summary/summary-settings';
import { SummaryComponent } from '../../../common/summary/summary.component';
import { isSigned } from '../../../common/summary/summary.rules';
import { saveHome } from '../../shared/save-home';
import { SummaryOperationsComponent } from '../../shared/summary-operations.component';
import { Domvela } from '../domvela.model';
import { DOMVELA } from '../domvela.product';
import { DomvelaService } from '../domvela.service';
import { offlinePaymentRulesOf } from '../offline-payment-rules';
import { isDecidedByBank } from '../quote.rules';
import { approvalRequest, extraProposalFields, proposalFormRequest } from './proposal';
import { sectionsOf } from './sections';

@Component({
  selector: 'app-quote-summary',
  imports: [SectionComponent, SummaryComponent, SummaryOperationsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-summary [record]="record" [settings]="settings">
      @if (!isCustomer && !record.value().otpVerified && record.value().isPaymentDone !== 'Yes') {
        <ui-section heading="Signed on paper" hint="For customers who can't receive a code">
          <app-summary-operations
            [record]="record"
            [backEnd]="operations"
            [(isSignaturePending)]="isSignaturePending"
          />
        </ui-section>
      }
    </ui-summary>
  `,
})
export default class QuoteSummaryComponent {
  private readonly domvela = inject(DomvelaService);
  private readonly seller = inject(SellerService);
  protected readonly isCustomer = this.seller.isCustomer();
  /** The signed form is meant to go to the insurer's operations, but is not ready yet. */
  protected readonly isSignaturePending = signal(false);
  /** Why the back end does not approve the proposal. */
  private readonly refusalReason = signal('');

  protected readonly record = openSummary(DOMVELA);
  protected readonly operations = {
    calculatePremium: (record: Domvela) => this.domvela.getCalculatePremium(record),
    saveProposer: (record: Domvela) => this.domvela.saveProposerDetails(record),
  };
  protected readonly settings: SummarySettings<Domvela> = {
    backEnd: {
      saveGProposerDetails: (proposal) => this.domvela.saveGProposerDetails(proposal),
      consentState: (_, quoteId) => this.checkIsKycVerified(quoteId),
      uploadDocument: (upload) => this.domvela.uploadDocument(upload),
      getDocumentDetails: (quoteId) => this.domvela.getDocumentDetails(quoteId),
      getDocumentById: (documentId) => this.domvela.getDocumentById(documentId),
    },
    save: (record) => saveHome(this.domvela, record),
    agent: ({ agentdetails }) => agentdetails,
    sections: sectionsOf,
    hold: ({ referalStatus }) => {
      const reason = this.refusalReason();
      if (!reason) return undefined;
      // An underwriter has to look at it, whoever the proposer is.
      if (referalStatus && referalStatus !== 'STP')
        return { reason, shortReason: 'With the insurer' };
      const change = { label: 'Change the proposer', screen: 'proposerDetails' };
      return { reason, shortReason: 'Not approved', change };
    },
    approvesWithConsent: true,
    declaredStatuses: ['B'],
    proposal: extraProposalFields,
    proposalForm: (record) => proposalFormRequest(record, !this.seller.auth()),
    sendLink: ({ quoteId = '' }) => this.domvela.sendLinkToCustomer(quoteId),
    needsApproval: true,
    gateway: 'DUZ_DV_PG_PATH',
    submitsAfterConsent: () => true,

    offlinePaymentRules: () => {
      const ways = offlinePaymentRulesOf(this.seller);
      return ways && { ...ways, subline: 'Health' }; // only the screen for the payment itself asks with "Home"
    },
    canAskConsentByLink: () => true,
  };

  /** Whether the customer has agreed, and the insurer approves. The saved quote may tell how the consent stands. To ask for it elsewhere would send a code. */
  private checkIsKycVerified(quoteId: string): Observable<Outcome<Consent>> {
    return this.domvela.retrievequotedetails(quoteId).pipe(
      switchMap((saved): Observable<Outcome<Consent>> => {
        if (!saved.ok) return of(saved);
        const record = this.record.value();
        const { otpVerified } = saved.value;
        const isPaid = saved.value.isPaymentDone === 'Yes';
        const merged = { ...record, ...saved.value }; // it may have been signed elsewhere
        // A code comes before the payment, unless the form is signed or a bank takes the premium.
        const hasPaidSince = isPaid && !isSigned(merged) && !isDecidedByBank(merged);
        const hasAgreed = otpVerified ?? (record.otpVerified || hasPaidSince);
        const consent = accepted<Consent>(hasAgreed ? 'verified' : 'none');
        if (isPaid) return of(consent);
        this.domvela.validateOTP(saved.value).subscribe(); // nothing waits for it
        return this.domvela.saveGProposerDetails(approvalRequest(saved.value, record)).pipe(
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
