import { inject, Injectable } from '@angular/core';
import { isUnclear, NO_REPLY, Outcome } from '../backend/outcome';
import { normalizeText } from '../product/describe';
import { Product } from '../product/product';
import { ModelDataService } from '../session/model-data.service';
import { Proof, QuoteProofs, ShownProposal } from '../session/page-models';

/** Each of them is enough for a payment. */
export const CONSENTS = ['code', 'form', 'paper', 'link'] as const satisfies readonly Proof[];
export const PROOFS: readonly Proof[] = [...CONSENTS, 'declarations'];

/**
 * What consents, an accepted proposal and a KYC check were given for. They count for nothing else, though
 * back ends go on reporting them after a change.
 */
@Injectable({ providedIn: 'root' })
export class ProofsService {
  private readonly pageModels = inject(ModelDataService);

  /**
   * Which of the reported proofs count for what a summary shows now. One that was given elsewhere counts
   * for what was shown here before it came. `reportable`: those of them that are not there unless they are reported.
   */
  checkProofs(
    quoteId: string,
    newest: ShownProposal,
    reported: Record<Proof, boolean>,
    reportable: readonly Proof[] = PROOFS,
  ): Record<Proof, boolean> {
    const { agreed, answer, given = {}, shown: last } = this.of(quoteId);
    // The same, but for details that this saved quote leaves out
    const isLess = newest.facts === last?.facts && !newest.details;
    const shown = isLess ? last : newest;
    const counts = { ...reported };
    const now = { ...given };
    for (const proof of PROOFS) {
      counts[proof] &&= isSameProposal(given[proof] ?? shown, shown);
      if (counts[proof] || (!reported[proof] && reportable.includes(proof))) now[proof] = shown;
      now[proof] ??= shown; // one that nobody could tell of may be that old
    }
    this.store(quoteId, {
      shown,
      given: now,
      agreed: CONSENTS.some((proof) => counts[proof]) ? shown : agreed,
      // A changed proposal is written over the accepted one.
      answer:
        answer && isSameProposal(answer.shown ?? shown, shown) ? { ...answer, shown } : undefined,
    });
    return counts;
  }

  /** Whether a code that the back end tells of is for what is agreed to now, and not for something before it. */
  isCodeCurrent(quoteId: string): boolean {
    const { given, shown } = this.of(quoteId);
    return !given?.code || (!!shown && isSameProposal(given.code, shown));
  }

  /** For proofs that are given here: they are for what the summary has shown last. */
  noteGiven(quoteId: string, ...proofs: readonly Proof[]): void {
    const { answer, given, shown } = this.of(quoteId);
    this.store(quoteId, {
      given: { ...given, ...Object.fromEntries(proofs.map((proof) => [proof, shown])) },
      agreed: shown,
      // The proposal goes out with each code, if not before it.
      answer: proofs.includes('code') && !answer?.isBeforeCode ? undefined : answer,
    });
  }

  /** Before a code that no summary leads to: it is for what the next summary shows. */
  forgetShown(quoteId: string): void {
    this.store(quoteId, { shown: undefined });
  }

  /** What the summary finds out by itself is no change. Details that it doesn't tell now stay as they were noted. */
  acceptChange(quoteId: string, before: ShownProposal, after: ShownProposal): void {
    const { agreed, answer, given = {}, shown: last } = this.of(quoteId);
    const follow = <S extends ShownProposal | number>(shown?: S) => {
      if (!shown || !isSameProposal(shown, before)) return shown;
      if (after.details || typeof shown === 'number') return after;
      return isSameProposal(shown, after) ? shown : { ...after, details: shown.details };
    };
    this.store(quoteId, {
      shown: follow(last),
      agreed: follow(agreed),
      given: Object.fromEntries(
        Object.entries(given).map(([proof, shown]) => [proof, follow(shown)]),
      ),
      answer: answer && { ...answer, shown: follow(answer.shown) },
    });
  }

  /** What the customer has agreed to, also when that doesn't count any more. */
  agreedProposal(quoteId: string): ShownProposal | undefined {
    return this.of(quoteId).agreed;
  }

  /** Whether a summary has shown the quote here, so that proofs can be compared. */
  wasShown(quoteId: string): boolean {
    return !!this.of(quoteId).given;
  }

  /**
   * For a proposal that goes out: gives what notes the answer. Until then it doesn't count as accepted, and can be
   * sent again. `isBeforeCode`: the customer agrees to it next, and then sees it on the summary.
   */
  noteSent<R>(
    product: Product<R>,
    record: R,
    isBeforeCode = false,
  ): (outcome: Outcome<unknown>) => void {
    const quoteId = product.quoteId(record);
    const shown = isBeforeCode ? undefined : this.of(quoteId).shown;
    const sent = { shown, premium: product.premium(record), isBeforeCode };
    const note = (outcome: Outcome<unknown>) => {
      const isAccepted = isUnclear(outcome) ? undefined : outcome.ok;
      this.store(quoteId, { answer: { ...sent, isAccepted } });
    };
    note(NO_REPLY);
    return note;
  }

  /** Undefined when the proposal has not been sent from this browser as it is. */
  isAccepted(quoteId: string): boolean | undefined {
    const { answer } = this.of(quoteId);
    return answer && !!answer.isAccepted;
  }

  /** Whether the proposal has gone out as it is, and nobody knows what the insurer says to it. */
  isUnanswered(quoteId: string): boolean {
    const { answer } = this.of(quoteId);
    return !!answer && answer.isAccepted === undefined;
  }

  /** Also true when nobody knows what the KYC check was made for. */
  isKycCurrent<R>(product: Product<R>, record: R): boolean {
    const { kyc = [] } = this.of(product.quoteId(record));
    // What was empty may be filled in.
    return kycSubject(product, record).every((part, at) => !kyc[at] || kyc[at] === part);
  }

  /** For the next KYC check to count, whatever it is made for. */
  forgetKyc<R>(product: Product<R>, record: R): void {
    this.store(product.quoteId(record), { kyc: undefined });
  }

  /** What a KYC check writes is no change: the check is for what it found. */
  enterKycResult<R>(product: Product<R>, record: R, enter: () => void): void {
    enter();
    if (product.kyc?.target.isVerified(record)) this.noteKyc(product, record);
  }

  /** `onFile`: the types of the documents that prove something of whoever buys. */
  noteDocuments(quoteId: string, onFile: readonly string[]): void {
    this.store(quoteId, { onFile });
  }

  /** Another name stands there for whoever buys. What was given for that one before counts again. */
  noteNewProposer(quoteId: string, was: string, is: string): void {
    const { ofFormer, onFile = [] } = this.of(quoteId);
    const ofLast = Object.fromEntries(onFile.map((type) => [type, hash(was)]));
    const left = Object.entries({ ...ofLast, ...ofFormer }).filter(([, who]) => who !== hash(is));
    this.store(quoteId, { ofFormer: Object.fromEntries(left) });
  }

  /** One that was just added is of whoever buys now. */
  noteNewDocument(quoteId: string, type: string): void {
    const { ofFormer = {}, onFile = [] } = this.of(quoteId);
    const left = Object.entries(ofFormer).filter(([one]) => one !== type);
    this.store(quoteId, { ofFormer: Object.fromEntries(left), onFile: [...onFile, type] });
  }

  /** Whether a document on file was given for somebody who doesn't buy any more. */
  isOfFormerProposer(quoteId: string, type: string): boolean {
    return type in (this.of(quoteId).ofFormer ?? {});
  }

  /** Takes a KYC check from a record that was made for something else. One that comes with it is noted. */
  dropOutdated<R extends object>(product: Product<R>, record: R): void {
    this.dropOutdatedAnswer(product, record);
    const target = product.kyc?.target;
    if (!target?.isVerified(record)) return;
    if (this.isKycCurrent(product, record)) return this.noteKyc(product, record);
    target.setVerified(record, 'No');
    // The number that was found goes too, but not one that was typed since.
    const found = this.of(product.quoteId(record)).kyc?.at(-1);
    if (found && found === hash(target.ckycNo(record))) target.dropCkycNo(record);
  }

  private noteKyc<R>(product: Product<R>, record: R): void {
    const found = hash(product.kyc?.target.ckycNo(record));
    this.store(product.quoteId(record), { kyc: [...kycSubject(product, record), found] });
  }

  /** At a new price a proposal has to be accepted anew, even if that is taken back before the summary. */
  private dropOutdatedAnswer<R>(product: Product<R>, record: R): void {
    const quoteId = product.quoteId(record);
    const { answer } = this.of(quoteId);
    if (answer && answer.premium !== product.premium(record)) {
      this.store(quoteId, { answer: undefined });
    }
  }

  /** For a quote that has got another number. Under that, no proposal was accepted yet. */
  moveToQuote(from: string, to: string): void {
    const { [from]: known, ...others } = this.pageModels.getPageModel('proofs') ?? {};
    if (known) {
      this.pageModels.setPageModel('proofs', { ...others, [to]: { ...known, answer: undefined } });
    }
  }

  private of(quoteId: string): QuoteProofs {
    return this.pageModels.getPageModel('proofs')?.[quoteId] ?? {};
  }

  private store(quoteId: string, changes: QuoteProofs): void {
    const proofs = this.pageModels.getPageModel('proofs');
    this.pageModels.setPageModel('proofs', {
      ...proofs,
      [quoteId]: { ...proofs?.[quoteId], ...changes },
    });
  }
}

/** Whether they say the same. What not every saved quote tells counts only where both do. */
function isSameProposal(one: ShownProposal | number, other: ShownProposal): boolean {
  if (typeof one === 'number') return one === other.facts;
  const isTold = one.details && other.details;
  return one.facts === other.facts && (!isTold || one.details === other.details);
}

/** A KYC check is for a name, a birth date and a PAN. */
function kycSubject<R>(product: Product<R>, record: R): readonly number[] {
  const { firstName, lastName, birthDate, pan } = product.customer(record);
  return [[firstName, lastName].join(''), birthDate, pan].map(hash);
}

/** Stands for several texts, in whatever order they come. */
export function fingerprint(texts: readonly string[]): number {
  return hash(texts.map(normalizeText).sort().join(''));
}

/** Stands for a text, so that nothing of a customer outlives the sale. 0 is no text. */
function hash(text?: string): number {
  return [...normalizeText(text)].reduce(
    (sum, letter) => (Math.imul(sum, 31) + letter.codePointAt(0)!) | 0,
    0,
  );
}

/** How proofs compare texts. */
export { normalizeText };
