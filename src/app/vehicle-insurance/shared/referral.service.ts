import { inject, Injectable } from '@angular/core';
import { firstValueFrom, forkJoin, from, map, Observable, of, switchMap, tap } from 'rxjs';
import { ApiClient } from '../../common/backend/api-client';
import { acceptedOutcome, isUnclearOutcome, Outcome } from '../../common/backend/outcome';
import { emitNoReplyAfterTimeout } from '../../common/backend/short-timeout';
import { hashTextsIgnoringOrder } from '../../common/saved-quote/proofs.service';
import { ModelDataService } from '../../common/session/model-data.service';
import { CorrectedBy } from '../../common/session/page-models';
import {
  MOTOR_NUMBER_FIELDS,
  readReferralReasons,
  readReferralRequirements,
  readSubmittedPolicyId,
  SavedMotorQuote,
} from './motor-replies';
import { MotorPrice, MotorRecord, newMotorRecord, Referral } from './motor.model';
import { MOTOR_EDITION, MotorService } from './motor.service';
import {
  determineReferralAndNextStep,
  getInsurerAnswerExceptApproval,
  isReferralApproved,
} from './referral-state';
import { fillGapsInSavedQuote } from './saved-quote';
import { createMotorSummarySections } from './summary-sections';
import { getDetailsNotInSummary } from './vehicle.rules';

/**
 * Submits quotes to the insurer for review, loads the state of the review, and stores which corrections need a new
 * review.
 */
@Injectable()
export class ReferralService {
  private readonly apiClient = inject(ApiClient);
  private readonly motorService = inject(MotorService);
  private readonly motorEdition = inject(MOTOR_EDITION);
  private readonly pageModels = inject(ModelDataService);

  /**
   * Saves the quote, and stores whether the insurer has to review it again. If so, the summary submits the quote for
   * review.
   */
  saveProposer(record: MotorRecord): Observable<Outcome<MotorPrice>> {
    const { quoteId } = record;
    const previousCorrectionSource = this.getCorrectionSource(quoteId);
    this.storeCorrectionSource(quoteId, this.needsNewReview(record) ? 'here' : undefined);
    return this.motorService.saveProposer(record).pipe(
      tap((outcome) => {
        const isRefused = !outcome.ok && !isUnclearOutcome(outcome);
        if (isRefused) this.storeCorrectionSource(quoteId, previousCorrectionSource);
      }),
    );
  }

  /**
   * Loads a saved quote with the state of the insurer's review, and submits a complete quote for review. Until the
   * insurer has decided, each call also sends a notification that the documents are complete, in case an earlier one
   * was lost. `uploadedDocumentTypes`: types that the caller knows to be uploaded. The back end's list may lack the
   * latest document.
   */
  loadQuoteAndSendReferral(
    quoteId: string,
    localRecord: MotorRecord | undefined,
    uploadedDocumentTypes: readonly string[],
  ): Observable<Outcome<SavedMotorQuote>> {
    return forkJoin([
      this.motorService.retrievequotedetails(quoteId),
      this.postWithQuoteId('DocumentAuthentication', quoteId, readReferralRequirements),
      this.motorService.getDocumentDetails(quoteId).pipe(emitNoReplyAfterTimeout()),
    ]).pipe(
      switchMap(([quote, requirements, documents]) => {
        if (!quote.ok) return of(quote);
        if (!requirements.ok) return of(requirements);
        const { parts: savedParts } = quote.value;
        const savedQuote = localRecord ? fillGapsInSavedQuote(localRecord, savedParts) : savedParts; // a field that the reply omits isn't a correction
        const listedDocumentTypes = documents.ok
          ? documents.value.map((file) => file.fileType)
          : [];
        const isCorrectedHere = this.isCorrectedInThisBrowser(localRecord, savedQuote);
        const { isCorrected, nextStep, referral } = determineReferralAndNextStep({
          savedQuote: savedParts,
          localRecord,
          isCorrected: isCorrectedHere,
          requirements: requirements.value,
          typesOnFile: [...uploadedDocumentTypes, ...listedDocumentTypes],
          treatsMissingDocumentsAsCorrection:
            !!this.motorEdition.reviewsCorrections && documents.ok,
        });
        if (isCorrectedHere) this.storeCorrectionSource(quoteId, 'here');
        // If another user has corrected the quote, removes the stored version, because the next call would attribute
        // the correction to this browser.
        else this.storeOrRemoveSubmittedQuote(quoteId, isCorrected ? undefined : savedQuote);
        if (nextStep === 'submit')
          return this.submitAndReloadQuote(quoteId, savedQuote, { ...savedParts, referral });
        const notification =
          nextStep === 'notify' ? this.notifyInsurerOfDocuments(referral.policyId) : of(undefined);
        return notification.pipe(
          switchMap(() => this.loadAndAddReferralReasons(quote.value, referral)),
        );
      }),
    );
  }

  /** Submits the quote to the insurer for review. If this fails, the next visit to the summary tries again. */
  private submitAndReloadQuote(
    quoteId: string,
    savedQuote: Partial<MotorRecord>,
    savedParts: SavedMotorQuote['parts'],
  ): Observable<Outcome<SavedMotorQuote>> {
    return this.postWithQuoteId('saveMotorQuoteDetails', quoteId, readSubmittedPolicyId).pipe(
      switchMap((policyIdOutcome) => {
        const { documents, isNeeded } = savedParts.referral!;
        if (!policyIdOutcome.ok)
          return this.loadAndAddReferralReasons({ parts: savedParts }, savedParts.referral!);
        // Added to the quote when it is loaded again below, because that reply omits these fields.
        const submittedReferral = { documents, isNeeded, isReceived: true, isUnsent: false };
        const notification = policyIdOutcome.value
          ? this.notifyInsurerOfDocuments(policyIdOutcome.value)
          : of(undefined);
        return notification.pipe(
          tap(() => this.storeOrRemoveSubmittedQuote(quoteId, savedQuote)), // before the next request, because the user may leave during it
          switchMap(() => this.motorService.retrievequotedetails(quoteId)),
          switchMap((latestQuote) => {
            const quote = latestQuote.ok ? latestQuote.value : { parts: savedParts };
            const referral = quote.parts.referral!;
            const policyId = policyIdOutcome.value || referral.policyId;
            return this.loadAndAddReferralReasons(quote, {
              ...referral,
              ...submittedReferral,
              policyId,
            });
          }),
        );
      }),
    );
  }

  /**
   * Tells the insurer that all documents are uploaded. The sale continues after a short time even without a reply,
   * because the reply contains no data.
   */
  private notifyInsurerOfDocuments(policyId: string): Observable<unknown> {
    const request = this.postWithPolicyId('updateDocumentUpload', policyId, () =>
      acceptedOutcome(undefined),
    );
    return from(firstValueFrom(request)).pipe(emitNoReplyAfterTimeout());
  }

  /** Adds the reasons for the insurer's review. If they can't be loaded, the summary shows none. */
  private loadAndAddReferralReasons(
    quote: SavedMotorQuote,
    referral: Referral,
  ): Observable<Outcome<SavedMotorQuote>> {
    const { parts } = quote;
    const isFullyApproved =
      isReferralApproved({ quoteStatus: '', ...parts, referral }) &&
      !getInsurerAnswerExceptApproval(referral);
    const isUnderReview =
      referral.isNeeded && !!referral.policyId && !referral.isUnsent && !isFullyApproved;
    const request = isUnderReview
      ? this.postWithPolicyId('getAlertMessageReason', referral.policyId, readReferralReasons).pipe(
          emitNoReplyAfterTimeout(),
        )
      : of(acceptedOutcome([]));
    return request.pipe(
      map((reply) => {
        const reasons = reply.ok ? reply.value : [];
        return acceptedOutcome({
          ...quote,
          parts: { ...parts, referral: { ...referral, reasons } },
        });
      }),
    );
  }

  /**
   * Whether this browser has changed the quote since the insurer received it. If only other users have changed it,
   * opening the quote must not submit it.
   */
  private isCorrectedInThisBrowser(
    localRecord: MotorRecord | undefined,
    savedQuote: Partial<MotorRecord>,
  ): boolean {
    const quoteId = savedQuote.quoteId ?? '';
    const isMarkedAsCorrectedHere = this.getCorrectionSource(quoteId) === 'here';
    const submittedQuote = this.getSubmittedQuotes()[quoteId];
    if (!submittedQuote) return isMarkedAsCorrectedHere; // another sale has begun since, which has cleared the submitted version
    const isChangedHere =
      isMarkedAsCorrectedHere ||
      (!!localRecord && this.differsFromSubmittedQuote(localRecord, submittedQuote));
    return isChangedHere && this.differsFromSubmittedQuote(savedQuote, submittedQuote);
  }

  /**
   * Whether the insurer has to review the quote again. If this browser doesn't have the submitted version to compare,
   * any change needs a new review once the insurer has answered.
   */
  private needsNewReview(record: MotorRecord): boolean {
    const submittedQuote = this.getSubmittedQuotes()[record.quoteId];
    if (submittedQuote) return this.differsFromSubmittedQuote(record, submittedQuote);
    return !!this.getCorrectionSource(record.quoteId) || !!record.referral.answer;
  }

  /**
   * Whether the quote differs from the submitted version. An added e-mail address is ignored, because sellers add one
   * to send a payment link.
   */
  private differsFromSubmittedQuote(
    quote: Partial<MotorRecord>,
    submittedQuote: Partial<MotorRecord>,
  ): boolean {
    const { proposerDetails } = quote;
    const comparedQuote = submittedQuote.proposerDetails?.emailId
      ? quote
      : { ...quote, proposerDetails: { ...proposerDetails, emailId: '' } };
    return (
      this.computeQuoteFingerprint(comparedQuote) !== this.computeQuoteFingerprint(submittedQuote)
    );
  }

  /**
   * Returns a checksum of all details that the insurer reviews. It is the same for different spellings of a value, such
   * as a date with and without a time.
   */
  private computeQuoteFingerprint(quote: Partial<MotorRecord>): number {
    const record = { ...newMotorRecord(), ...quote };
    const facts = createMotorSummarySections(record, this.motorEdition).flatMap(
      (section) => section.facts,
    );
    const shownTexts = facts.filter(([, text]) => text).map(([label, text]) => `${label} ${text}`);
    return hashTextsIgnoringOrder([...shownTexts, ...getDetailsNotInSummary(record)]);
  }

  /**
   * Returns the quotes as the insurer has received them, by quote ID. Empty if the insurer doesn't review corrections.
   */
  private getSubmittedQuotes(): Readonly<Record<string, Partial<MotorRecord> | undefined>> {
    return this.pageModels.getPageModel('seenByInsurer') ?? {};
  }

  /** Stores the quote as the insurer has received it. Omit `quote` if this browser doesn't know that version. */
  private storeOrRemoveSubmittedQuote(quoteId: string, quote?: Partial<MotorRecord>): void {
    if (!this.motorEdition.reviewsCorrections) return;
    this.pageModels.setPageModel('seenByInsurer', {
      ...this.getSubmittedQuotes(),
      [quoteId]: quote,
    });
    this.storeCorrectionSource(quoteId, quote ? undefined : 'others');
  }

  private getCorrectionSource(quoteId: string): CorrectedBy | undefined {
    return this.pageModels.getPageModel('correctedQuotes')?.[quoteId];
  }

  /**
   * Stores whether this browser or another one has corrected the quote since its submission. Omit `correctedBy` if no
   * new review is needed.
   */
  private storeCorrectionSource(quoteId: string, correctedBy?: CorrectedBy): void {
    if (!this.motorEdition.reviewsCorrections || correctedBy === this.getCorrectionSource(quoteId))
      return;
    const correctedQuotes = this.pageModels.getPageModel('correctedQuotes');
    this.pageModels.setPageModel('correctedQuotes', { ...correctedQuotes, [quoteId]: correctedBy });
  }

  private postWithQuoteId<T, Reply>(
    operation: string,
    quoteId: string,
    readReply: (reply: Reply) => Outcome<T>,
  ): Observable<Outcome<T>> {
    const { baseAddressKey, referralPath } = this.motorEdition;
    const endpoint = {
      base: baseAddressKey,
      path: `${referralPath}/${operation}`,
      query: { quoteId },
      numbers: MOTOR_NUMBER_FIELDS,
    };
    return this.apiClient.post({ ...endpoint, about: 'the documents' }, {}, readReply);
  }

  private postWithPolicyId<T, Reply>(
    operation: string,
    policyId: string,
    readReply: (reply: Reply) => Outcome<T>,
  ): Observable<Outcome<T>> {
    const path = `/orvexpolicyservices/${operation}`;
    const endpoint = { base: 'PUBLIC_WEB_URL_PREFIX', path, numbers: MOTOR_NUMBER_FIELDS } as const;
    return this.apiClient.post({ ...endpoint, about: 'the referral' }, { policyId }, readReply);
  }
}
