import { inject, Injectable } from '@angular/core';
import { map, Observable, of, switchMap, tap } from 'rxjs';
import { environment } from '../../../environments/environment';
import { AuthenticationData, GProposal } from '../common.model';
import { ModelDataService } from '../record/model-data.service';
import { OpenRecord } from '../record/open-record';
import { Outcome } from '../record/step';
import { SellerService } from '../seller/seller.service';
import { SummaryRecord } from './summary.rules';
import { SummarySettings } from './summary-settings';

/** In this name a partner bank's customers are asked to agree. */
export const BANK: AuthenticationData = {
  agentId: environment.agentMarks.ruvivo,
  apiKey: environment.CLIENT_API_KEY,
  apikey: environment.CLIENT_API_KEY,
};
export const SEND_LINK = { sendLinktoCustomer: 'YES', sendProposerForm: 'No' } as const;
const HAND_IN = { sendLinktoCustomer: 'NO', sendProposerForm: 'Yes' } as const;

/** How a proposal was last answered. It counts for this quote at this price. */
interface Answer {
  quoteId: string;
  premium: number;
  isAccepted: boolean;
}

/** Hands proposals in, and has links sent to the customers. */
@Injectable({ providedIn: 'root' })
export class SubmissionService {
  private readonly pages = inject(ModelDataService);
  private readonly seller = inject(SellerService);

  /** Undefined when the proposal has not been sent from this browser. */
  isAccepted<R extends object>({ product, premium, value }: OpenRecord<R>): boolean | undefined {
    const answer = this.pages.getPageModel<Answer>('proposalAnswer');
    const isForThis = answer?.quoteId === product.quoteId(value()) && answer.premium === premium();
    return isForThis ? answer.isAccepted : undefined;
  }

  /** With an accepted proposal, the declarations are recorded too. */
  submitSummaryDetails<R extends SummaryRecord, Q>(
    record: OpenRecord<R>,
    settings: SummarySettings<R, Q>,
  ): Observable<Outcome<string>> {
    const { documentUpload, isOfflinePaymentDone } = record.value();
    const declarations = {
      quoteId: record.product.quoteId(record.value()),
      hasUploadFile: false,
      isDigitalUpload: documentUpload !== 'Yes',
      declarations: 'Yes',
    } as const;
    return this.handIn(record, settings, { ...HAND_IN, isOfflinePaymentDone }).pipe(
      switchMap((outcome) =>
        outcome.ok
          ? settings.backEnd.uploadDocument(declarations).pipe(map(() => outcome))
          : of(outcome),
      ),
    );
  }

  /** Hands the proposal in with its signed form. */
  sendProposalForm<R extends SummaryRecord, Q>(
    record: OpenRecord<R>,
    settings: SummarySettings<R, Q>,
  ): Observable<Outcome<string>> {
    return this.handIn(record, settings, HAND_IN);
  }

  /** With the link the customer agrees and pays. */
  sendLink<R extends SummaryRecord, Q>(
    record: OpenRecord<R>,
    settings: SummarySettings<R, Q>,
  ): Observable<Outcome<string>> {
    const { isOfflinePaymentDone } = record.value();
    const how = settings.sendLink(record.value());
    return this.send(record, settings, { isOfflinePaymentDone, ...how });
  }

  /** With the link the customer agrees to pay at the bank. */
  getconsent<R extends SummaryRecord, Q>(
    record: OpenRecord<R>,
    settings: SummarySettings<R, Q>,
  ): Observable<Outcome<string>> {
    const { isOfflinePaymentDone } = record.value();
    const how = { authenticationData: BANK, offline: 'Yes' } as const;
    return this.send(record, settings, { isOfflinePaymentDone, ...how });
  }

  /** Until the answer is there, the proposal counts as refused: it can then be sent again. */
  private handIn<R extends SummaryRecord, Q>(
    record: OpenRecord<R>,
    settings: SummarySettings<R, Q>,
    how: Partial<GProposal>,
  ): Observable<Outcome<string>> {
    const answer = { quoteId: record.product.quoteId(record.value()), premium: record.premium() };
    const note = (isAccepted: boolean) =>
      this.pages.setPageModel('proposalAnswer', { ...answer, isAccepted });
    note(false);
    return this.send(record, settings, how).pipe(tap(({ ok }) => note(ok)));
  }

  private send<R extends SummaryRecord, Q>(
    record: OpenRecord<R>,
    { backEnd, proposal }: SummarySettings<R, Q>,
    how: Partial<GProposal>,
  ): Observable<Outcome<string>> {
    const { product } = record;
    return backEnd.saveGProposerDetails({
      ...proposal(record.value()),
      premium: record.premium(),
      quoteId: product.quoteId(record.value()),
      emailId: product.customer(record.value()).email,
      isOTPVerified: this.seller.auth() ? 'Not' : 'Yes',
      ...how,
    });
  }
}
