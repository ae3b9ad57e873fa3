import { inject, Injectable } from '@angular/core';
import { from, map, Observable, of, switchMap, tap } from 'rxjs';
import { environment } from '../../../environments/environment';
import { briefly } from '../backend/briefly';
import { accepted, Outcome } from '../backend/outcome';
import { AuthenticationData, GProposal } from '../common.model';
import { OpenRecord } from '../record/open-record';
import { HAND_IN, proposalRequest } from '../record/proposal-request';
import { ProofsService } from '../record/proofs.service';
import { SellerService } from '../session/seller.service';
import { OwedService } from './owed.service';
import { ProposalCall, SummarySettings } from './summary-settings';
import { isSigned, SummaryRecord } from './summary.rules';

/** In this name a partner bank's customers are asked to agree. */
export const BANK: AuthenticationData = {
  agentId: environment.agentMarks.ruvivo,
  apiKey: environment.CLIENT_API_KEY,
  apikey: environment.CLIENT_API_KEY,
};

const USUAL: Readonly<Record<ProposalCall, Partial<GProposal>>> = {
  submitSummaryDetails: HAND_IN,
  sendProposalForm: HAND_IN,
  sendLink: { sendLinktoCustomer: 'YES', sendProposerForm: 'No' },
  getconsent: { offline: 'Yes' },
};

/** For proposals that say nothing of a link or the form. */
export const LEFT_OPEN = { sendLinktoCustomer: undefined, sendProposerForm: undefined };

/** Hands proposals in, and has links sent to the customers. */
@Injectable({ providedIn: 'root' })
export class SubmissionService {
  private readonly proofs = inject(ProofsService);
  private readonly seller = inject(SellerService);
  private readonly owed = inject(OwedService);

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
      isDigitalUpload: !!settings.documents?.staysDigital || !isSigned(record.value()),
      declarations: 'Yes',
    } as const;
    return this.handIn(record, settings, 'submitSummaryDetails').pipe(
      switchMap((outcome) => {
        const proposalForm = record.value().otpVerified && settings.proposalForm?.(record.value());
        const due = [
          ...(settings.documents ? [{ upload: declarations }] : []),
          ...(proposalForm ? [{ proposal: proposalForm }] : []),
        ];
        if (!outcome.ok || !due.length) return of(outcome);
        this.owed.note(record, ...due);
        // It goes on by itself: nobody has to wait for it to pay.
        return from(this.owed.settle(record, settings.backEnd, { isPaid: false })).pipe(
          map(accepted),
          briefly(),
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
    if (!settings.onlyNotesForm) return this.handIn(record, settings, 'sendProposalForm');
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

  private handIn<R extends SummaryRecord>(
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
      ...USUAL[call],
      ...proposal(record.value(), call),
    });
  }
}
