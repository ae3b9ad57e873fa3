import { inject, Injectable } from '@angular/core';
import { from, map, Observable, of, switchMap, tap } from 'rxjs';
import { environment } from '../../../environments/environment';
import { shortTimeout } from '../backend/short-timeout';
import { accepted, Outcome } from '../backend/outcome';
import { AuthenticationData, GProposal } from '../common.model';
import { OpenRecord } from '../record/open-record';
import { SEND_FORM, proposalRequest } from '../record/proposal-request';
import { ProofsService } from '../saved-quote/proofs.service';
import { SellerService } from '../session/seller.service';
import { PendingRequestsService } from './pending-requests.service';
import { ProposalCall, SummarySettings } from './summary-settings';
import { isSigned, SummaryRecord } from './summary.rules';

/** In this name a partner bank's customers are asked to agree. */
export const BANK: AuthenticationData = {
  agentId: environment.agentMarks.ruvivo,
  apiKey: environment.CLIENT_API_KEY,
  apikey: environment.CLIENT_API_KEY,
};

const DEFAULT_FIELDS: Readonly<Record<ProposalCall, Partial<GProposal>>> = {
  submitSummaryDetails: SEND_FORM,
  sendProposalForm: SEND_FORM,
  sendLink: { sendLinktoCustomer: 'YES', sendProposerForm: 'No' },
  getconsent: { offline: 'Yes' },
};

/** For proposals that say nothing of a link or the form. */
export const NO_LINK_FIELDS = { sendLinktoCustomer: undefined, sendProposerForm: undefined };

/** Hands proposals in, and has links sent to the customers. */
@Injectable({ providedIn: 'root' })
export class SubmissionService {
  private readonly proofs = inject(ProofsService);
  private readonly seller = inject(SellerService);
  private readonly pendingRequests = inject(PendingRequestsService);

  /**
   * With an accepted proposal, the declarations are recorded too, where documents are taken, and the
   * customer gets the proposal form.
   */
  submitSummaryDetails<R extends SummaryRecord>(
    record: OpenRecord<R>,
    settings: SummarySettings<R>,
  ): Observable<Outcome<string>> {
    const declarations = {
      quoteId: record.product.quoteId(record.value()),
      hasUploadFile: false,
      isDigitalUpload: !!settings.documents?.isAlwaysDigital || !isSigned(record.value()),
      declarations: 'Yes',
    } as const;
    return this.sendProposal(record, settings, 'submitSummaryDetails').pipe(
      switchMap((outcome) => {
        const proposalForm = record.value().otpVerified && settings.proposalForm?.(record.value());
        const due = [
          ...(settings.documents ? [{ upload: declarations }] : []),
          ...(proposalForm ? [{ proposal: proposalForm }] : []),
        ];
        if (!outcome.ok || !due.length) return of(outcome);
        this.pendingRequests.add(record, ...due);
        // It goes on by itself: nobody has to wait for it to pay.
        return from(this.pendingRequests.sendDue(record, settings.backEnd, { isPaid: false })).pipe(
          map(accepted),
          shortTimeout(),
          map(() => outcome),
        );
      }),
    );
  }

  /** Hands the proposal in with its signed form, or after it. */
  sendProposalForm<R extends SummaryRecord>(
    record: OpenRecord<R>,
    settings: SummarySettings<R>,
  ): Observable<Outcome<string>> {
    if (!settings.sendsFormFirst) return this.sendProposal(record, settings, 'sendProposalForm');
    return this.send(record, settings, 'sendProposalForm').pipe(
      switchMap((form) =>
        form.ok && settings.submitsAfterConsent(record.value())
          ? this.submitSummaryDetails(record, settings)
          : of(form),
      ),
    );
  }

  /** With the link the customer agrees and pays. */
  sendLink<R extends SummaryRecord>(
    record: OpenRecord<R>,
    settings: SummarySettings<R>,
  ): Observable<Outcome<string>> {
    return settings.sendLink?.(record.value()) ?? this.send(record, settings, 'sendLink');
  }

  /** With the link the customer agrees to an offline payment. */
  getconsent<R extends SummaryRecord>(
    record: OpenRecord<R>,
    settings: SummarySettings<R>,
  ): Observable<Outcome<string>> {
    return this.send(record, settings, 'getconsent');
  }

  private sendProposal<R extends SummaryRecord>(
    record: OpenRecord<R>,
    settings: SummarySettings<R>,
    call: ProposalCall,
  ): Observable<Outcome<string>> {
    const noteAnswer = this.proofs.noteSent(record.product, record.value());
    record.note({ agreed: undefined });
    return this.send(record, settings, call).pipe(tap((outcome) => noteAnswer(outcome)));
  }

  private send<R extends SummaryRecord>(
    record: OpenRecord<R>,
    { backEnd, proposal }: SummarySettings<R>,
    call: ProposalCall,
  ): Observable<Outcome<string>> {
    const { isOfflinePaymentDone } = record.value();
    return backEnd.saveGProposerDetails({
      ...proposalRequest(record),
      isOTPVerified: this.seller.auth() ? 'Not' : 'Yes',
      ...(call !== 'sendProposalForm' && { isOfflinePaymentDone }),
      ...DEFAULT_FIELDS[call],
      ...proposal(record.value(), call),
    });
  }
}
