import { inject, Injectable, InjectionToken } from '@angular/core';
import { firstValueFrom, forkJoin, from, map, Observable, of, switchMap } from 'rxjs';
import { briefly } from '../../common/backend/briefly';
import { SavedQuoteRequest } from '../../common/backend/calls';
import { accepted, Outcome } from '../../common/backend/outcome';
import { readDocuments } from '../../common/backend/product-replies';
import { ProductService } from '../../common/backend/product.service';
import { needed } from '../../common/backend/reply-values';
import { GProposal, QuoteSearch, StoredDocument, UploadFileData } from '../../common/common.model';
import { isPaid } from '../../common/record/paid';
import { partsFor } from '../../common/record/saved-quote';
import { ModelDataService } from '../../common/session/model-data.service';
import { MotorEdition } from './motor-edition';
import {
  APPROVED,
  FoundReply,
  MOTOR_NUMBERS,
  QuoteReply,
  readFoundMotor,
  readMotorProposal,
  readPrice,
  readReasons,
  readReferral,
  readSavedMotor,
  SavedMotor,
} from './motor-replies';
import { asOwnAgent, asSent } from './motor-request';
import { MotorPrice, MotorRecord, newMotorRecord, Referral } from './motor.model';
import { missingScreen } from './motor.rules';

/** Two-wheelers or cars: the route says which. */
export const MOTOR = new InjectionToken<MotorEdition>('what is sold');

/**
 * What quotes said when the insurer got them. A new name whenever summaries or papers tell other facts: a note from before
 * would pass for a correction, and an approved car would go to the insurer again.
 */
const HANDED_OVER = 'handedOverWithPapers';

type Codes = Pick<Referral, 'policyId'>;

@Injectable()
export class MotorService extends ProductService<MotorRecord, MotorPrice, MotorPrice, SavedMotor> {
  private readonly edition = inject(MOTOR);
  private readonly pages = inject(ModelDataService);
  protected readonly calls = this.table(callsOf(this.edition));

  /** Without a file it would record the declarations, which nobody asks for here. */
  override uploadDocument(upload: UploadFileData): Observable<Outcome<string>> {
    return upload.fileData ? super.uploadDocument(upload) : of(accepted(''));
  }

  /**
   * The quote as a summary needs it, with what the insurer wants to see first. It is handed over to the
   * insurer as soon as everything is there. That the documents are there is told each time until the insurer
   * has decided: nobody knows whether it was heard before. `here`: the quote as this browser knows it. `onFile`: the
   * types of documents that are there, as far as the summary knows: their list may hang, or lack the last one. `says`:
   * stands for what a summary tells of the quote.
   */
  openQuote(
    quoteId: string,
    here: MotorRecord | undefined,
    onFile: readonly string[],
    says: (quote: Partial<MotorRecord>) => string,
  ): Observable<Outcome<SavedMotor>> {
    return forkJoin([
      this.retrievequotedetails(quoteId),
      this.checkReferral(quoteId),
      this.getDocumentDetails(quoteId).pipe(briefly()),
    ]).pipe(
      switchMap(([quote, check, documents]) => {
        if (!quote.ok) return of(quote);
        if (!check.ok) return of(check);
        const { parts } = quote.value;
        const told = parts.referral!;
        const known = here?.referral ?? told;
        // Status "A": the insurer still has to authorise it.
        const {
          isNeeded = known.isNeeded || parts.quoteStatus === 'A',
          documents: wanted = known.documents,
        } = check.value;
        const policyId = told.policyId || known.policyId;
        const referral = { ...told, isNeeded, documents: wanted, policyId };
        // What a reply only leaves out was not corrected.
        const saved = here ? partsFor(here, parts) : parts;
        const isCorrected = this.isCorrected(quoteId, here, saved, says);
        // Also what somebody else has corrected: here, it would look so at the next time.
        if (!isCorrected) this.noteHandOver(quoteId, says(saved));
        // What the insurer has said of a corrected quote was of another one.
        const answer = isCorrected && !isPaid(parts) ? '' : referral.answer;
        const isThere = !!policyId && !isCorrected;
        const isOpen = isDue(parts, referral, isCorrected);
        const unheard = { ...referral, answer, isUnsent: isOpen && !isThere };
        const listed = documents.ok ? documents.value.map((one) => one.fileType) : [];
        if (!isOpen || lacking(referral.documents, [...onFile, ...listed]).length) {
          return this.withReasons(quote.value, unheard);
        }
        if (isThere) {
          return this.tellOfDocuments(policyId).pipe(
            switchMap(() => this.withReasons(quote.value, referral)),
          );
        }
        return this.handOver(quoteId).pipe(
          switchMap((codes) => {
            if (!codes.ok) return this.withReasons(quote.value, unheard); // it is tried again at the next look
            this.noteHandOver(quoteId, says(saved));
            const answered = { isNeeded, documents: wanted, isUnsent: false, ...codes.value };
            return this.readAnew(quoteId, answered, { parts: { ...parts, referral: unheard } });
          }),
        );
      }),
    );
  }

  /**
   * Whether the quote says otherwise than when the insurer got it. Whoever has corrected it hands it over: not a customer
   * who only sees that.
   */
  private isCorrected(
    quoteId: string,
    here: MotorRecord | undefined,
    saved: Partial<MotorRecord>,
    says: (quote: Partial<MotorRecord>) => string,
  ): boolean {
    if (!this.edition.looksAnew || !here) return false;
    const { [quoteId]: before = says(saved) } = this.handedOver();
    return [here, saved].every((one) => says(one) !== before);
  }

  private noteHandOver(quoteId: string, says: string): void {
    this.pages.setPageModel(HANDED_OVER, { ...this.handedOver(), [quoteId]: says });
  }

  /** A hand-over changes what the quote tells. `answered`: what isn't told there. `before`: the quote until then. */
  private readAnew(
    quoteId: string,
    answered: Partial<Referral>,
    before: SavedMotor,
  ): Observable<Outcome<SavedMotor>> {
    return this.retrievequotedetails(quoteId).pipe(
      switchMap((latest) => {
        const quote = latest.ok ? latest.value : before;
        return this.withReasons(quote, { ...quote.parts.referral!, ...answered });
      }),
    );
  }

  /** What quotes said when the insurer got them, by number. */
  private handedOver(): Partial<Record<string, string>> {
    return this.pages.getPageModel(HANDED_OVER) ?? {};
  }

  private checkReferral(quoteId: string) {
    return this.ask(this.calls.more.checkReferral, quoteId);
  }

  private handOver(quoteId: string): Observable<Outcome<Codes>> {
    return this.ask(this.calls.more.handOver, quoteId).pipe(
      switchMap((codes) =>
        codes.ok ? this.tellOfDocuments(codes.value.policyId).pipe(map(() => codes)) : of(codes),
      ),
    );
  }

  /** It goes on by itself: nobody has to wait for the answer, which tells nothing. */
  private tellOfDocuments(policyId: string): Observable<unknown> {
    return from(firstValueFrom(this.ask(this.calls.more.tellOfDocuments, policyId))).pipe(
      briefly(),
    );
  }

  /** Why the insurer wants to look at the quote. Without an answer the summary does without. */
  private withReasons(quote: SavedMotor, referral: Referral): Observable<Outcome<SavedMotor>> {
    const reasons = isInDoubt(quote, referral)
      ? this.ask(this.calls.more.getReasons, referral.policyId).pipe(briefly())
      : of(accepted([]));
    return reasons.pipe(
      map((told) => (told.ok ? told.value : [])),
      map((told) => {
        const parts = { ...quote.parts, referral: { ...referral, reasons: told } };
        return accepted({ ...quote, parts });
      }),
    );
  }
}

/** Whether the insurer has to get the quote, or to hear of its documents. */
function isDue(quote: Partial<MotorRecord>, referral: Referral, isCorrected: boolean): boolean {
  if (!referral.isNeeded || isPaid(quote)) return false;
  // Until it is complete, it has made-up entries.
  if (missingScreen({ ...newMotorRecord(), ...quote })) return false;
  if (isCorrected) return true;
  // An answer without a number: the insurer has the quote, and nobody tells more about it.
  const isInHand = !referral.policyId && !!referral.answer;
  const judged = { quoteStatus: '', ...quote, referral };
  return !isInHand && !isRejected(judged) && !isApproved(judged);
}

type Judged = Pick<MotorRecord, 'quoteStatus' | 'referral'>;

/** The insurer has the quote, and hasn't agreed to it. */
function isInDoubt({ parts }: SavedMotor, referral: Referral): boolean {
  const isAgreed = isApproved({ quoteStatus: '', ...parts, referral }) && !otherAnswer(referral);
  return referral.isNeeded && !!referral.policyId && !referral.isUnsent && !isAgreed;
}

/** What the insurer says of a quote, unless that it has approved it. */
export function otherAnswer({ answer }: Referral): string {
  return /^approved/i.test(answer) ? '' : answer;
}

/** The insurer has looked at the quote, and sells it. That a quote is open to be sold doesn't tell: all are at first. */
export function isApproved({ quoteStatus, referral }: Judged): boolean {
  const { answer, isNeeded } = referral;
  if (!isNeeded || !answer || isRejected({ quoteStatus, referral })) return false;
  return quoteStatus === 'Q' || !otherAnswer(referral);
}

/** The answer counts before the status, which may be an old one. */
export function isRejected({ quoteStatus, referral }: Judged): boolean {
  const { answer } = referral;
  return /^rejected/i.test(answer) || (quoteStatus === 'R' && !/^approved/i.test(answer));
}

/** The documents that are still to be added. */
export function lacking(wanted: readonly string[], onFile: readonly string[]): readonly string[] {
  return wanted.map(ownType).filter((type) => !onFile.includes(type));
}

const SIGNED_FORM = 'Proposal Form';

/** Elsewhere a signed form stands in for the customer's consent. Here it is a document like others. */
export function ownType(type: string): string {
  return type === SIGNED_FORM ? 'Proposal form' : type;
}

/** "Scan 1.2.PDF" → "Scan 1_2.pdf": the back end knows small endings only, and no other dots. */
export function fileNameToSend(name: string): string {
  const parts = name.split('.');
  const ending = parts.pop()!.toLowerCase();
  return `${parts.join('_') || 'document'}.${ending}`;
}

function callsOf(edition: MotorEdition) {
  const { base: consents, key, name = key } = edition.product.consent;
  const at = (call: string) => `${edition.calls}/${call}`;
  const body = (record: MotorRecord) => asSent(record, edition);
  const ofQuote = (call: string) => ({
    path: `${edition.referrals}/${call}`,
    about: 'the documents',
    query: (quoteId: string) => ({ quoteId }),
    body: () => ({}),
  });
  const ofPolicy = (call: string) => ({
    base: 'PUBLIC_WEB_URL_PREFIX' as const,
    path: `/orvexpolicyservices/${call}`,
    about: 'the referral',
    body: (policyId: string) => ({ policyId }),
  });
  return {
    name,
    base: edition.base,
    numbers: MOTOR_NUMBERS,
    calculatePremium: { path: at('CalculatePremium'), body, read: readPrice },
    saveProposer: { path: at('UpdateVehicleDetails'), about: 'the quote', body, read: readPrice },
    saveGProposerDetails: {
      path: at('GProposalService'),
      body: ({ authenticationData, ...request }: GProposal) => ({
        authenticationDetails: authenticationData,
        isOTPVerified: request.isOTPVerified,
        premium: request.premium,
        quoteId: request.quoteId,
        referralStatus: request.referralStatus || undefined, // not every saved quote tells it
        sendLinktoCustomer: request.sendLinktoCustomer,
        emailId: request.emailId,
        userType: 'ravododuser',
      }),
      read: readMotorProposal,
    },
    retrievequotedetails: {
      path: at('retrieveQuotes'),
      body: ({ quoteId }: SavedQuoteRequest) => ({ quoteId }),
      read: (reply: QuoteReply, { quoteId }: SavedQuoteRequest) =>
        readSavedMotor(reply, edition, quoteId),
    },
    searchPendingQuotes: {
      path: at('getAgentPendingQuotes'),
      body: ({ authenticationData, mobileNumber, pageNumber, quoteId, status }: QuoteSearch) => ({
        mobileNumber,
        pageNumber,
        quoteId,
        status: status === APPROVED ? 'Q' : status,
        authenticationDetails: asOwnAgent(authenticationData),
      }),
      read: (reply: FoundReply, search: QuoteSearch) => readFoundMotor(reply, search),
    },
    uploadDocument: {
      path: at('DocumentUpload'),
      body: ({ fileData, fileName = '', fileType = '', quoteId }: UploadFileData) => [
        {
          fileData,
          fileName: fileNameToSend(fileName),
          fileType: fileType === ownType(SIGNED_FORM) ? SIGNED_FORM : fileType,
          quoteId,
        },
      ],
      read: (reply: unknown) => {
        needed(reply);
        return accepted('The document has arrived'); // whatever is answered
      },
    },
    getDocumentDetails: {
      path: at('DocumentDetails'),
      read: (reply: Parameters<typeof readDocuments>[0]) => {
        const found = readDocuments(reply);
        if (!found.ok) return found;
        const named = (one: StoredDocument) => ({ ...one, fileType: ownType(one.fileType) });
        return accepted(found.value.map(named));
      },
    },
    getDocumentById: { path: at('GetDocument') },
    consentState: { base: consents },
    more: {
      checkReferral: { ...ofQuote('DocumentAuthentication'), read: readReferral },
      handOver: {
        ...ofQuote('saveMotorQuoteDetails'),
        read: (reply: { vivodPolicyId?: string }) =>
          accepted({ policyId: needed(reply.vivodPolicyId) }),
      },
      tellOfDocuments: { ...ofPolicy('updateDocumentUpload'), read: () => accepted(undefined) },
      getReasons: { ...ofPolicy('getAlertMessageReason'), read: readReasons },
    },
  };
}
