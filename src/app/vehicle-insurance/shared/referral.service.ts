import { inject, Injectable } from '@angular/core';
import { firstValueFrom, forkJoin, from, map, Observable, of, switchMap, tap } from 'rxjs';
import { ApiClient } from '../../common/backend/api-client';
import { briefly } from '../../common/backend/briefly';
import { accepted, Outcome } from '../../common/backend/outcome';
import { needed } from '../../common/backend/reply-values';
import { fingerprint } from '../../common/record/proofs.service';
import { partsFor } from '../../common/record/saved-quote';
import { ModelDataService } from '../../common/session/model-data.service';
import { MOTOR_NUMBERS, readReasons, readReferral, SavedMotor } from './motor-replies';
import { MotorRecord, newMotorRecord, Referral } from './motor.model';
import { MOTOR, MotorService } from './motor.service';
import { isApproved, otherAnswer, standsAtInsurer } from './referral';
import { motorSections } from './sections';
import { papersBesides } from './vehicle.rules';

/** Hands quotes over to the insurer's underwriters, and asks them how they stand. For the summary alone. */
@Injectable()
export class ReferralService {
  private readonly api = inject(ApiClient);
  private readonly motor = inject(MotorService);
  private readonly edition = inject(MOTOR);
  private readonly pages = inject(ModelDataService);

  /**
   * The quote as a summary needs it, with what the insurer wants to see first. It is handed over to the
   * insurer as soon as everything is there. That the documents are there is told each time until the insurer
   * has decided: nobody knows whether it was heard before. `here`: the quote as this browser knows it. `onFile`: the
   * types of documents that are there, as far as the summary knows: their list may hang, or lack the last one.
   */
  openQuote(
    quoteId: string,
    here: MotorRecord | undefined,
    onFile: readonly string[],
  ): Observable<Outcome<SavedMotor>> {
    return forkJoin([
      this.motor.retrievequotedetails(quoteId),
      this.ofQuote('DocumentAuthentication', quoteId, readReferral),
      this.motor.getDocumentDetails(quoteId).pipe(briefly()),
    ]).pipe(
      switchMap(([quote, check, documents]) => {
        if (!quote.ok) return of(quote);
        if (!check.ok) return of(check);
        const { parts: told } = quote.value;
        const saved = here ? partsFor(here, told) : told; // what a reply only leaves out was not corrected
        const listed = documents.ok ? documents.value.map((one) => one.fileType) : [];
        const isCorrected = this.isCorrected(here, saved);
        const { due, referral } = standsAtInsurer({
          told,
          here,
          isCorrected,
          wants: check.value,
          onFile: [...onFile, ...listed],
        });
        // Also what somebody else has corrected: here, it would look so at the next time.
        if (!isCorrected) this.noteSeen(quoteId, saved);
        if (due === 'hand over') return this.handOver(quoteId, saved, { ...told, referral });
        const news = due === 'news' ? this.tellOfDocuments(referral.policyId) : of(undefined);
        return news.pipe(switchMap(() => this.withReasons(quote.value, referral)));
      }),
    );
  }

  /** Where it fails, it is tried again at the next look. */
  private handOver(
    quoteId: string,
    saved: Partial<MotorRecord>,
    told: SavedMotor['parts'],
  ): Observable<Outcome<SavedMotor>> {
    const read = (reply: { vivodPolicyId?: string }) => accepted(needed(reply.vivodPolicyId));
    return this.ofQuote('saveMotorQuoteDetails', quoteId, read).pipe(
      switchMap((policy) => {
        const { documents, isNeeded } = told.referral!;
        if (!policy.ok) return this.withReasons({ parts: told }, told.referral!);
        // It changes what the quote tells. The rest isn't told there.
        const known = { documents, isNeeded, isUnsent: false, policyId: policy.value };
        return this.tellOfDocuments(policy.value).pipe(
          tap(() => this.noteSeen(quoteId, saved)), // whoever leaves before doesn't get its new number
          switchMap(() => this.motor.retrievequotedetails(quoteId)),
          switchMap((latest) => {
            const quote = latest.ok ? latest.value : { parts: told };
            return this.withReasons(quote, { ...quote.parts.referral!, ...known });
          }),
        );
      }),
    );
  }

  /** It goes on by itself: nobody has to wait for the answer, which tells nothing. */
  private tellOfDocuments(policyId: string): Observable<unknown> {
    const told = this.ofPolicy('updateDocumentUpload', policyId, () => accepted(undefined));
    return from(firstValueFrom(told)).pipe(briefly());
  }

  /** Why the insurer wants to look at the quote. Without an answer the summary does without. */
  private withReasons(quote: SavedMotor, referral: Referral): Observable<Outcome<SavedMotor>> {
    const { parts } = quote;
    const isAgreed = isApproved({ quoteStatus: '', ...parts, referral }) && !otherAnswer(referral);
    const isInDoubt = referral.isNeeded && !!referral.policyId && !referral.isUnsent && !isAgreed;
    const asked = isInDoubt
      ? this.ofPolicy('getAlertMessageReason', referral.policyId, readReasons).pipe(briefly())
      : of(accepted([]));
    return asked.pipe(
      map((told) => {
        const reasons = told.ok ? told.value : [];
        return accepted({ ...quote, parts: { ...parts, referral: { ...referral, reasons } } });
      }),
    );
  }

  /**
   * Whether the quote says otherwise, here and in the saved quote, than when the insurer got it: a customer who only sees that
   * hands nothing over.
   */
  private isCorrected(here: MotorRecord | undefined, saved: Partial<MotorRecord>): boolean {
    const seen = this.seen()[saved.quoteId ?? ''];
    if (!here || !seen) return false;
    return [here, saved].every((one) => this.lookAt(one) !== this.lookAt(seen));
  }

  /** Stands for what the insurer looks at, as a summary and the papers tell it, in whatever writing. */
  private lookAt(quote: Partial<MotorRecord>): number {
    const record = { ...newMotorRecord(), ...quote };
    const facts = motorSections(record, this.edition).flatMap((section) => section.facts);
    const shown = facts.filter(([, text]) => text).map(([label, text]) => `${label} ${text}`);
    return fingerprint([...shown, ...papersBesides(record)]);
  }

  /** Quotes as the insurer has got them, by number, where it looks anew at what was corrected since. */
  private seen(): Readonly<Record<string, Partial<MotorRecord> | undefined>> {
    return this.pages.getPageModel('seenByInsurer') ?? {};
  }

  private noteSeen(quoteId: string, quote: Partial<MotorRecord>): void {
    if (!this.edition.looksAnew) return;
    this.pages.setPageModel('seenByInsurer', { ...this.seen(), [quoteId]: quote });
  }

  private ofQuote<T, Reply>(
    call: string,
    quoteId: string,
    read: (reply: Reply) => Outcome<T>,
  ): Observable<Outcome<T>> {
    const { base, referrals } = this.edition;
    const at = { base, path: `${referrals}/${call}`, query: { quoteId }, numbers: MOTOR_NUMBERS };
    return this.api.post({ ...at, about: 'the documents' }, {}, read);
  }

  private ofPolicy<T, Reply>(
    call: string,
    policyId: string,
    read: (reply: Reply) => Outcome<T>,
  ): Observable<Outcome<T>> {
    const path = `/orvexpolicyservices/${call}`;
    const at = { base: 'PUBLIC_WEB_URL_PREFIX', path, numbers: MOTOR_NUMBERS } as const;
    return this.api.post({ ...at, about: 'the referral' }, { policyId }, read);
  }
}
