import { inject, Injectable } from '@angular/core';
import { from, map, Observable, of, switchMap, tap } from 'rxjs';
import { environment } from '../../../environments/environment';
import { emitNoReplyAfterTimeout } from '../backend/short-timeout';
import { acceptedOutcome, Outcome } from '../backend/outcome';
import { AuthenticationData, GProposal } from '../common.model';
import { CurrentSale } from '../record/current-sale';
import { SEND_FORM_FIELDS, createBaseProposalRequest } from '../record/proposal-request';
import { ProofsService } from '../saved-quote/proofs.service';
import { SellerService } from '../session/seller.service';
import { PendingRequestsService } from './pending-requests.service';
import { ProposalCall, SummarySettings } from './summary-settings';
import { isSignedFormSubmitted, SummaryRecord } from './summary.rules';

/** The bank Ruvivo as an agent, for proposals that are sent in the bank's name. */
export const BANK_AGENT: AuthenticationData = {
  agentId: environment.agentMarks.ruvivo,
  apiKey: environment.CLIENT_API_KEY,
  apikey: environment.CLIENT_API_KEY,
};

const DEFAULT_PROPOSAL_FIELDS: Readonly<Record<ProposalCall, Partial<GProposal>>> = {
  submitSummaryDetails: SEND_FORM_FIELDS,
  sendProposalForm: SEND_FORM_FIELDS,
  sendLink: { sendLinktoCustomer: 'YES', sendProposerForm: 'No' },
  getconsent: { offline: 'Yes' },
};

/** Spread this into a request to remove its fields about the customer's link and the proposal form. */
export const NO_LINK_FIELDS = { sendLinktoCustomer: undefined, sendProposerForm: undefined };

/** Submits proposals, and requests the links that are sent to customers. */
@Injectable({ providedIn: 'root' })
export class SubmissionService {
  private readonly proofsService = inject(ProofsService);
  private readonly sellerService = inject(SellerService);
  private readonly pendingRequestsService = inject(PendingRequestsService);

  /**
   * Submits the proposal. Once the proposal is accepted, also sends the declarations if the back end accepts uploads.
   * For some products, a separate request then sends the customer the proposal form.
   */
  submitSummaryDetails<R extends SummaryRecord>(
    currentSale: CurrentSale<R>,
    summarySettings: SummarySettings<R>,
  ): Observable<Outcome<string>> {
    const declarationsUpload = {
      quoteId: currentSale.product.quoteId(currentSale.value()),
      hasUploadFile: false,
      isDigitalUpload:
        !!summarySettings.documentRules?.reportsDigitalConsent ||
        !isSignedFormSubmitted(currentSale.value()),
      declarations: 'Yes',
    } as const;
    return this.sendProposalAndStoreOutcome(
      currentSale,
      summarySettings,
      'submitSummaryDetails',
    ).pipe(
      switchMap((outcome) => {
        const proposalFormRequest =
          currentSale.value().otpVerified &&
          summarySettings.createProposalFormRequest?.(currentSale.value());
        const followUps = [
          ...(summarySettings.documentRules ? [{ upload: declarationsUpload }] : []),
          ...(proposalFormRequest ? [{ proposal: proposalFormRequest }] : []),
        ];
        if (!outcome.ok || !followUps.length) return of(outcome);
        this.pendingRequestsService.addPendingRequests(currentSale, ...followUps);
        // The sale continues after a few seconds at most, while these requests go on in the background.
        return from(
          this.pendingRequestsService.sendDueRequests(currentSale, summarySettings.backEnd, {
            isPaid: false,
          }),
        ).pipe(
          map(acceptedOutcome),
          emitNoReplyAfterTimeout(),
          map(() => outcome),
        );
      }),
    );
  }

  /**
   * Reports that the customer has signed the proposal form. Usually this request also submits the proposal. Some back
   * ends need a second request for that.
   */
  sendProposalForm<R extends SummaryRecord>(
    currentSale: CurrentSale<R>,
    summarySettings: SummarySettings<R>,
  ): Observable<Outcome<string>> {
    if (!summarySettings.submitsSignedProposalSeparately)
      return this.sendProposalAndStoreOutcome(currentSale, summarySettings, 'sendProposalForm');
    return this.sendProposalRequest(currentSale, summarySettings, 'sendProposalForm').pipe(
      switchMap((formOutcome) =>
        formOutcome.ok && summarySettings.submitsAfterConsent(currentSale.value())
          ? this.submitSummaryDetails(currentSale, summarySettings)
          : of(formOutcome),
      ),
    );
  }

  /** Asks the back end to send the customer a link for the consent and the payment. */
  sendLink<R extends SummaryRecord>(
    currentSale: CurrentSale<R>,
    summarySettings: SummarySettings<R>,
  ): Observable<Outcome<string>> {
    return (
      summarySettings.sendLink?.(currentSale.value()) ??
      this.sendProposalRequest(currentSale, summarySettings, 'sendLink')
    );
  }

  /** Asks the back end to send the customer a link for the consent to an offline payment. */
  getconsent<R extends SummaryRecord>(
    currentSale: CurrentSale<R>,
    summarySettings: SummarySettings<R>,
  ): Observable<Outcome<string>> {
    return this.sendProposalRequest(currentSale, summarySettings, 'getconsent');
  }

  private sendProposalAndStoreOutcome<R extends SummaryRecord>(
    currentSale: CurrentSale<R>,
    summarySettings: SummarySettings<R>,
    proposalCall: ProposalCall,
  ): Observable<Outcome<string>> {
    const storeSubmissionOutcome = this.proofsService.trackProposalSubmission(
      currentSale.product,
      currentSale.value(),
    );
    currentSale.updateLocalState({ agreed: undefined });
    return this.sendProposalRequest(currentSale, summarySettings, proposalCall).pipe(
      tap((outcome) => storeSubmissionOutcome(outcome)),
    );
  }

  private sendProposalRequest<R extends SummaryRecord>(
    currentSale: CurrentSale<R>,
    { backEnd, getProposalFields }: SummarySettings<R>,
    proposalCall: ProposalCall,
  ): Observable<Outcome<string>> {
    const { isOfflinePaymentDone } = currentSale.value();
    return backEnd.saveGProposerDetails({
      ...createBaseProposalRequest(currentSale),
      isOTPVerified: this.sellerService.getAuthData() ? 'Not' : 'Yes',
      ...(proposalCall !== 'sendProposalForm' && { isOfflinePaymentDone }),
      ...DEFAULT_PROPOSAL_FIELDS[proposalCall],
      ...getProposalFields(currentSale.value(), proposalCall),
    });
  }
}
