import { inject, Injectable } from '@angular/core';
import { firstValueFrom, forkJoin, from, map, Observable, of, switchMap, tap } from 'rxjs';
import { ApiClient } from '../../common/backend/api-client';
import { accepted, isUnclear, Outcome } from '../../common/backend/outcome';
import { shortTimeout } from '../../common/backend/short-timeout';
import { fingerprint } from '../../common/saved-quote/proofs.service';
import { ModelDataService } from '../../common/session/model-data.service';
import { CorrectedBy } from '../../common/session/page-models';
import {
  MOTOR_NUMBER_FIELDS,
  readHandOver,
  readReferralReasons,
  readReferralRequirements,
  SavedMotorQuote,
} from './motor-replies';
import { MotorPrice, MotorRecord, newMotorRecord, Referral } from './motor.model';
import { MOTOR_EDITION, MotorService } from './motor.service';
import {
  answerOtherThanApproved,
  findNextReferralStep,
  isReferralApproved,
} from './referral-state';
import { withKnownMotorParts } from './saved-quote';
import { motorSummarySections } from './summary-sections';
import { detailsNotInSummary } from './vehicle.rules';

/** Hands quotes over to the insurer's underwriters, asks them how they stand, and notes what they still have to review. */
@Injectable()
export class ReferralService {
  private readonly apiClient = inject(ApiClient);
  private readonly motorService = inject(MotorService);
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
    return this.motorService.saveProposer(record).pipe(
      tap((outcome) => {
        const isRefused = !outcome.ok && !isUnclear(outcome);
        if (isRefused) this.noteCorrection(quoteId, before);
      }),
    );
  }

  /**
   * The quote as a summary needs it, with what the insurer wants to see first. It is handed over to the
   * insurer as soon as everything is there. That the documents are there is told each time until the insurer
   * has decided: nobody knows whether it was heard before. `localRecord`: the quote as this browser knows it. `typesOnFile`: the
   * types of documents that are there, as far as the summary knows: their list may hang, or lack the last one.
   */
  loadQuoteWithReferral(
    quoteId: string,
    localRecord: MotorRecord | undefined,
    typesOnFile: readonly string[],
  ): Observable<Outcome<SavedMotorQuote>> {
    return forkJoin([
      this.motorService.retrievequotedetails(quoteId),
      this.postWithQuoteId('DocumentAuthentication', quoteId, readReferralRequirements),
      this.motorService.getDocumentDetails(quoteId).pipe(shortTimeout()),
    ]).pipe(
      switchMap(([quote, requirements, documents]) => {
        if (!quote.ok) return of(quote);
        if (!requirements.ok) return of(requirements);
        const { parts: savedParts } = quote.value;
        const savedQuote = localRecord ? withKnownMotorParts(localRecord, savedParts) : savedParts; // what a reply only leaves out was not corrected
        const listedTypes = documents.ok ? documents.value.map((file) => file.fileType) : [];
        const isCorrectedHere = this.isCorrectedSinceSubmission(localRecord, savedQuote);
        const { isCorrected, nextStep, referral } = findNextReferralStep({
          savedQuote: savedParts,
          localRecord,
          isCorrected: isCorrectedHere,
          requirements: requirements.value,
          typesOnFile: [...typesOnFile, ...listedTypes],
          areDocumentsKnown: !!this.edition.reviewsCorrections && documents.ok,
        });
        if (isCorrectedHere) this.noteCorrection(quoteId, 'here');
        // Also what somebody else has corrected: here, it would look so at the next time.
        else this.storeSubmittedQuote(quoteId, isCorrected ? undefined : savedQuote);
        if (nextStep === 'submit')
          return this.submitToInsurer(quoteId, savedQuote, { ...savedParts, referral });
        const notification =
          nextStep === 'notify' ? this.notifyOfDocuments(referral.policyId) : of(undefined);
        return notification.pipe(switchMap(() => this.addReferralReasons(quote.value, referral)));
      }),
    );
  }

  /** Where it fails, it is tried again at the next look. */
  private submitToInsurer(
    quoteId: string,
    savedQuote: Partial<MotorRecord>,
    savedParts: SavedMotorQuote['parts'],
  ): Observable<Outcome<SavedMotorQuote>> {
    return this.postWithQuoteId('saveMotorQuoteDetails', quoteId, readHandOver).pipe(
      switchMap((policyIdOutcome) => {
        const { documents, isNeeded } = savedParts.referral!;
        if (!policyIdOutcome.ok)
          return this.addReferralReasons({ parts: savedParts }, savedParts.referral!);
        // It changes what the quote tells. The rest isn't told there.
        const submittedReferral = { documents, isNeeded, isReceived: true, isUnsent: false };
        const notice = policyIdOutcome.value
          ? this.notifyOfDocuments(policyIdOutcome.value)
          : of(undefined);
        return notice.pipe(
          tap(() => this.storeSubmittedQuote(quoteId, savedQuote)), // whoever leaves before doesn't get its new number
          switchMap(() => this.motorService.retrievequotedetails(quoteId)),
          switchMap((latestQuote) => {
            const quote = latestQuote.ok ? latestQuote.value : { parts: savedParts };
            const referral = quote.parts.referral!;
            const policyId = policyIdOutcome.value || referral.policyId;
            return this.addReferralReasons(quote, { ...referral, ...submittedReferral, policyId });
          }),
        );
      }),
    );
  }

  /** It goes on by itself: nobody has to wait for the answer, which tells nothing. */
  private notifyOfDocuments(policyId: string): Observable<unknown> {
    const request = this.postWithPolicyId('updateDocumentUpload', policyId, () =>
      accepted(undefined),
    );
    return from(firstValueFrom(request)).pipe(shortTimeout());
  }

  /** Why the insurer wants to look at the quote. Without an answer the summary does without. */
  private addReferralReasons(
    quote: SavedMotorQuote,
    referral: Referral,
  ): Observable<Outcome<SavedMotorQuote>> {
    const { parts } = quote;
    const isFullyApproved =
      isReferralApproved({ quoteStatus: '', ...parts, referral }) &&
      !answerOtherThanApproved(referral);
    const isUnderReview =
      referral.isNeeded && !!referral.policyId && !referral.isUnsent && !isFullyApproved;
    const request = isUnderReview
      ? this.postWithPolicyId('getAlertMessageReason', referral.policyId, readReferralReasons).pipe(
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
  private isCorrectedSinceSubmission(
    localRecord: MotorRecord | undefined,
    savedQuote: Partial<MotorRecord>,
  ): boolean {
    const quoteId = savedQuote.quoteId ?? '';
    const isNoted = this.correctedBy(quoteId) === 'here';
    const submittedQuote = this.submittedQuotes()[quoteId];
    if (!submittedQuote) return isNoted; // since then, another sale has begun
    const isChangedHere =
      isNoted || (!!localRecord && this.isCorrection(localRecord, submittedQuote));
    return isChangedHere && this.isCorrection(savedQuote, submittedQuote);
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
    const facts = motorSummarySections(record, this.edition).flatMap((section) => section.facts);
    const shownTexts = facts.filter(([, text]) => text).map(([label, text]) => `${label} ${text}`);
    return fingerprint([...shownTexts, ...detailsNotInSummary(record)]);
  }

  /** Quotes as the insurer has got them, by number, where it looks anew at what was corrected since. */
  private submittedQuotes(): Readonly<Record<string, Partial<MotorRecord> | undefined>> {
    return this.pageModels.getPageModel('seenByInsurer') ?? {};
  }

  /** Without a `quote`, the insurer has got an earlier one that this browser doesn't know. */
  private storeSubmittedQuote(quoteId: string, quote?: Partial<MotorRecord>): void {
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

  private postWithQuoteId<T, Reply>(
    operation: string,
    quoteId: string,
    read: (reply: Reply) => Outcome<T>,
  ): Observable<Outcome<T>> {
    const { base, referralPath } = this.edition;
    const endpoint = {
      base,
      path: `${referralPath}/${operation}`,
      query: { quoteId },
      numbers: MOTOR_NUMBER_FIELDS,
    };
    return this.apiClient.post({ ...endpoint, about: 'the documents' }, {}, read);
  }

  private postWithPolicyId<T, Reply>(
    operation: string,
    policyId: string,
    read: (reply: Reply) => Outcome<T>,
  ): Observable<Outcome<T>> {
    const path = `/orvexpolicyservices/${operation}`;
    const endpoint = { base: 'PUBLIC_WEB_URL_PREFIX', path, numbers: MOTOR_NUMBER_FIELDS } as const;
    return this.apiClient.post({ ...endpoint, about: 'the referral' }, { policyId }, read);
  }
}
