import { inject, Injectable } from '@angular/core';
import { firstValueFrom, forkJoin, from, map, Observable, of, switchMap, tap } from 'rxjs';
import { ApiClient } from '../../common/backend/api-client';
import { accepted, isUnclear, Outcome } from '../../common/backend/outcome';
import { shortTimeout } from '../../common/backend/short-timeout';
import { fingerprint } from '../../common/saved-quote/proofs.service';
import { withKnownParts } from '../../common/saved-quote/saved-quote';
import { ModelDataService } from '../../common/session/model-data.service';
import { CorrectedBy } from '../../common/session/page-models';
import {
  MOTOR_NUMBERS,
  readHandOver,
  readReasons,
  readReferral,
  SavedMotor,
} from './motor-replies';
import { MotorPrice, MotorRecord, newMotorRecord, Referral } from './motor.model';
import { MOTOR_EDITION, MotorService } from './motor.service';
import { answerUnlessApproval, isApproved, referralState } from './referral-state';
import { motorSections } from './summary-sections';
import { detailsNotInSummary } from './vehicle.rules';

/** Hands quotes over to the insurer's underwriters, asks them how they stand, and notes what they still have to review. */
@Injectable()
export class ReferralService {
  private readonly api = inject(ApiClient);
  private readonly motor = inject(MotorService);
  private readonly edition = inject(MOTOR_EDITION);
  private readonly pageModels = inject(ModelDataService);

  /**
   * Saves a quote, and notes before if the insurer has to review it again: only the summary sends it there, and the user may
   * leave before that.
   */
  saveProposer(record: MotorRecord): Observable<Outcome<MotorPrice>> {
    const { quoteId } = record;
    const before = this.correctedBy(quoteId);
    this.noteCorrection(quoteId, this.needsNewReview(record) ? 'here' : undefined);
    return this.motor.saveProposer(record).pipe(
      tap((outcome) => {
        const isRefused = !outcome.ok && !isUnclear(outcome);
        if (isRefused) this.noteCorrection(quoteId, before);
      }),
    );
  }

  /**
   * The quote as a summary needs it, with what the insurer wants to see first. It is handed over to the
   * insurer as soon as everything is there. That the documents are there is told each time until the insurer
   * has decided: nobody knows whether it was heard before. `localRecord`: the quote as this browser knows it. `onFile`: the
   * types of documents that are there, as far as the summary knows: their list may hang, or lack the last one.
   */
  loadQuote(
    quoteId: string,
    localRecord: MotorRecord | undefined,
    onFile: readonly string[],
  ): Observable<Outcome<SavedMotor>> {
    return forkJoin([
      this.motor.retrievequotedetails(quoteId),
      this.postForQuote('DocumentAuthentication', quoteId, readReferral),
      this.motor.getDocumentDetails(quoteId).pipe(shortTimeout()),
    ]).pipe(
      switchMap(([quote, requirements, documents]) => {
        if (!quote.ok) return of(quote);
        if (!requirements.ok) return of(requirements);
        const { parts: savedParts } = quote.value;
        const savedQuote = localRecord ? withKnownParts(localRecord, savedParts) : savedParts; // what a reply only leaves out was not corrected
        const listedTypes = documents.ok ? documents.value.map((one) => one.fileType) : [];
        const isCorrectedHere = this.isCorrected(localRecord, savedQuote);
        const { isCorrected, nextStep, referral } = referralState({
          savedQuote: savedParts,
          localRecord,
          isCorrected: isCorrectedHere,
          requirements: requirements.value,
          onFile: [...onFile, ...listedTypes],
          areDocumentsKnown: !!this.edition.reviewsCorrections && documents.ok,
        });
        if (isCorrectedHere) this.noteCorrection(quoteId, 'here');
        // Also what somebody else has corrected: here, it would look so at the next time.
        else this.noteSubmitted(quoteId, isCorrected ? undefined : savedQuote);
        if (nextStep === 'hand over')
          return this.handOver(quoteId, savedQuote, { ...savedParts, referral });
        const notice =
          nextStep === 'news' ? this.notifyOfDocuments(referral.policyId) : of(undefined);
        return notice.pipe(switchMap(() => this.withReasons(quote.value, referral)));
      }),
    );
  }

  /** Where it fails, it is tried again at the next look. */
  private handOver(
    quoteId: string,
    savedQuote: Partial<MotorRecord>,
    savedParts: SavedMotor['parts'],
  ): Observable<Outcome<SavedMotor>> {
    return this.postForQuote('saveMotorQuoteDetails', quoteId, readHandOver).pipe(
      switchMap((policy) => {
        const { documents, isNeeded } = savedParts.referral!;
        if (!policy.ok) return this.withReasons({ parts: savedParts }, savedParts.referral!);
        // It changes what the quote tells. The rest isn't told there.
        const current = { documents, isNeeded, isReceived: true, isUnsent: false };
        const notice = policy.value ? this.notifyOfDocuments(policy.value) : of(undefined);
        return notice.pipe(
          tap(() => this.noteSubmitted(quoteId, savedQuote)), // whoever leaves before doesn't get its new number
          switchMap(() => this.motor.retrievequotedetails(quoteId)),
          switchMap((latest) => {
            const quote = latest.ok ? latest.value : { parts: savedParts };
            const referral = quote.parts.referral!;
            const policyId = policy.value || referral.policyId;
            return this.withReasons(quote, { ...referral, ...current, policyId });
          }),
        );
      }),
    );
  }

  /** It goes on by itself: nobody has to wait for the answer, which tells nothing. */
  private notifyOfDocuments(policyId: string): Observable<unknown> {
    const request = this.postForPolicy('updateDocumentUpload', policyId, () => accepted(undefined));
    return from(firstValueFrom(request)).pipe(shortTimeout());
  }

  /** Why the insurer wants to look at the quote. Without an answer the summary does without. */
  private withReasons(quote: SavedMotor, referral: Referral): Observable<Outcome<SavedMotor>> {
    const { parts } = quote;
    const isAgreed =
      isApproved({ quoteStatus: '', ...parts, referral }) && !answerUnlessApproval(referral);
    const isUnderReview =
      referral.isNeeded && !!referral.policyId && !referral.isUnsent && !isAgreed;
    const request = isUnderReview
      ? this.postForPolicy('getAlertMessageReason', referral.policyId, readReasons).pipe(
          shortTimeout(),
        )
      : of(accepted([]));
    return request.pipe(
      map((reply) => {
        const reasons = reply.ok ? reply.value : [];
        return accepted({ ...quote, parts: { ...parts, referral: { ...referral, reasons } } });
      }),
    );
  }

  /**
   * Whether the saved quote says otherwise than when the insurer got it, and was changed in this browser: a customer who only
   * sees that hands nothing over.
   */
  private isCorrected(
    localRecord: MotorRecord | undefined,
    savedQuote: Partial<MotorRecord>,
  ): boolean {
    const quoteId = savedQuote.quoteId ?? '';
    const isNoted = this.correctedBy(quoteId) === 'here';
    const submitted = this.submittedQuotes()[quoteId];
    if (!submitted) return isNoted; // since then, another sale has begun
    const isChangedHere = isNoted || (!!localRecord && this.isCorrection(localRecord, submitted));
    return isChangedHere && this.isCorrection(savedQuote, submitted);
  }

  /** Before the summary has shown what the insurer got, a change counts as a correction if there is an answer. */
  private needsNewReview(record: MotorRecord): boolean {
    const submitted = this.submittedQuotes()[record.quoteId];
    if (submitted) return this.isCorrection(record, submitted);
    return !!this.correctedBy(record.quoteId) || !!record.referral.answer;
  }

  /** An e-mail address that was only added needs no new review: sellers add one to send a payment link. */
  private isCorrection(quote: Partial<MotorRecord>, submitted: Partial<MotorRecord>): boolean {
    const { proposerDetails } = quote;
    const compared = submitted.proposerDetails?.emailId
      ? quote
      : { ...quote, proposerDetails: { ...proposerDetails, emailId: '' } };
    return this.fingerprintOf(compared) !== this.fingerprintOf(submitted);
  }

  /** Stands for what the insurer looks at, as a summary and the papers tell it, in whatever writing. */
  private fingerprintOf(quote: Partial<MotorRecord>): number {
    const record = { ...newMotorRecord(), ...quote };
    const facts = motorSections(record, this.edition).flatMap((section) => section.facts);
    const shown = facts.filter(([, text]) => text).map(([label, text]) => `${label} ${text}`);
    return fingerprint([...shown, ...detailsNotInSummary(record)]);
  }

  /** Quotes as the insurer has got them, by number, where it looks anew at what was corrected since. */
  private submittedQuotes(): Readonly<Record<string, Partial<MotorRecord> | undefined>> {
    return this.pageModels.getPageModel('seenByInsurer') ?? {};
  }

  /** Without a `quote`, the insurer has got an earlier one that this browser doesn't know. */
  private noteSubmitted(quoteId: string, quote?: Partial<MotorRecord>): void {
    if (!this.edition.reviewsCorrections) return;
    this.pageModels.setPageModel('seenByInsurer', { ...this.submittedQuotes(), [quoteId]: quote });
    this.noteCorrection(quoteId, quote ? undefined : 'others');
  }

  private correctedBy(quoteId: string): CorrectedBy | undefined {
    return this.pageModels.getPageModel('correctedQuotes')?.[quoteId];
  }

  /** Without `by`, the insurer has nothing to review again. */
  private noteCorrection(quoteId: string, by?: CorrectedBy): void {
    if (!this.edition.reviewsCorrections || by === this.correctedBy(quoteId)) return;
    const correctedQuotes = this.pageModels.getPageModel('correctedQuotes');
    this.pageModels.setPageModel('correctedQuotes', { ...correctedQuotes, [quoteId]: by });
  }

  private postForQuote<T, Reply>(
    call: string,
    quoteId: string,
    read: (reply: Reply) => Outcome<T>,
  ): Observable<Outcome<T>> {
    const { base, referralPath } = this.edition;
    const endpoint = {
      base,
      path: `${referralPath}/${call}`,
      query: { quoteId },
      numbers: MOTOR_NUMBERS,
    };
    return this.api.post({ ...endpoint, about: 'the documents' }, {}, read);
  }

  private postForPolicy<T, Reply>(
    call: string,
    policyId: string,
    read: (reply: Reply) => Outcome<T>,
  ): Observable<Outcome<T>> {
    const path = `/orvexpolicyservices/${call}`;
    const endpoint = { base: 'PUBLIC_WEB_URL_PREFIX', path, numbers: MOTOR_NUMBERS } as const;
    return this.api.post({ ...endpoint, about: 'the referral' }, { policyId }, read);
  }
}
