import { inject, Injectable } from '@angular/core';
import { isUnanswered, NO_ANSWER, Outcome } from '../backend/outcome';
import { ModelDataService } from '../session/model-data.service';
import { Proof, QuoteProofs, Shown } from '../session/page-models';
import { lettersIn } from './describe';
import { Product } from './product';

/** Each of them is enough for a payment. */
export const CONSENTS = ['code', 'form', 'paper', 'link'] as const satisfies readonly Proof[];
export const PROOFS: readonly Proof[] = [...CONSENTS, 'declarations'];

/**
 * What consents, an accepted proposal and a KYC check were given for. They count for nothing else, though
 * back ends go on reporting them after a change.
 */
@Injectable({ providedIn: 'root' })
export class ProofsService {
  private readonly pages = inject(ModelDataService);

  /**
   * Which of the reported proofs count for what a summary shows now. One that was given elsewhere counts
   * for what was shown here before it came. `told`: those of them that are not there unless they are reported.
   */
  count(
    quoteId: string,
    newest: Shown,
    reported: Record<Proof, boolean>,
    told: readonly Proof[] = PROOFS,
  ): Record<Proof, boolean> {
    const { agreed, answer, given = {}, shown: last } = this.of(quoteId);
    // The same, but for details that this saved quote leaves out
    const isLess = newest.facts === last?.facts && !newest.details;
    const shown = isLess ? last : newest;
    const counts = { ...reported };
    const now = { ...given };
    for (const proof of PROOFS) {
      counts[proof] &&= isSame(given[proof] ?? shown, shown);
      if (counts[proof] || (!reported[proof] && told.includes(proof))) now[proof] = shown;
      now[proof] ??= shown; // one that nobody could tell of may be that old
    }
    this.keep(quoteId, {
      shown,
      given: now,
      agreed: CONSENTS.some((proof) => counts[proof]) ? shown : agreed,
      // A changed proposal is written over the accepted one.
      answer: answer && isSame(answer.shown ?? shown, shown) ? { ...answer, shown } : undefined,
    });
    return counts;
  }

  /** Whether a code that the back end tells of is for what is agreed to now, and not for something before it. */
  isCodeCurrent(quoteId: string): boolean {
    const { given, shown } = this.of(quoteId);
    return !given?.code || (!!shown && isSame(given.code, shown));
  }

  /** For proofs that are given here: they are for what the summary has shown last. */
  take(quoteId: string, ...proofs: readonly Proof[]): void {
    const { answer, given, shown } = this.of(quoteId);
    this.keep(quoteId, {
      given: { ...given, ...Object.fromEntries(proofs.map((proof) => [proof, shown])) },
      agreed: shown,
      // The proposal goes out with each code, if not before it.
      answer: proofs.includes('code') && !answer?.isBeforeCode ? undefined : answer,
    });
  }

  /** Before a code that no summary leads to: it is for what the next summary shows. */
  forgetShown(quoteId: string): void {
    this.keep(quoteId, { shown: undefined });
  }

  /** What the summary finds out by itself is no change. Details that it doesn't tell now stay as they were noted. */
  follow(quoteId: string, before: Shown, after: Shown): void {
    const { agreed, answer, given = {}, shown: last } = this.of(quoteId);
    const follow = <S extends Shown | number>(shown?: S) => {
      if (!shown || !isSame(shown, before)) return shown;
      if (after.details || typeof shown === 'number') return after;
      return isSame(shown, after) ? shown : { ...after, details: shown.details };
    };
    this.keep(quoteId, {
      shown: follow(last),
      agreed: follow(agreed),
      given: Object.fromEntries(
        Object.entries(given).map(([proof, shown]) => [proof, follow(shown)]),
      ),
      answer: answer && { ...answer, shown: follow(answer.shown) },
    });
  }

  /** What the customer has agreed to, also when that doesn't count any more. */
  agreed(quoteId: string): Shown | undefined {
    return this.of(quoteId).agreed;
  }

  /** Whether a summary has shown the quote here, so that proofs can be compared. */
  knows(quoteId: string): boolean {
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
      const isAccepted = isUnanswered(outcome) ? undefined : outcome.ok;
      this.keep(quoteId, { answer: { ...sent, isAccepted } });
    };
    note(NO_ANSWER);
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
  fitsKyc<R>(product: Product<R>, record: R): boolean {
    const { kyc = [] } = this.of(product.quoteId(record));
    // What was empty may be filled in.
    return subjectOf(product, record).every((part, at) => !kyc[at] || kyc[at] === part);
  }

  /** For the next KYC check to count, whatever it is made for. */
  forgetKyc<R>(product: Product<R>, record: R): void {
    this.keep(product.quoteId(record), { kyc: undefined });
  }

  /** What a KYC check writes is no change: the check is for what it found. */
  enterChecked<R>(product: Product<R>, record: R, enter: () => void): void {
    enter();
    if (product.kyc?.target.isVerified(record)) this.noteKyc(product, record);
  }

  /** `onFile`: the types of the documents that prove something of whoever buys. */
  noteDocuments(quoteId: string, onFile: readonly string[]): void {
    this.keep(quoteId, { onFile });
  }

  /** Another name stands there for whoever buys. What was given for that one before counts again. */
  leaveDocuments(quoteId: string, was: string, is: string): void {
    const { ofFormer, onFile = [] } = this.of(quoteId);
    const ofLast = Object.fromEntries(onFile.map((type) => [type, digest(was)]));
    const left = Object.entries({ ...ofLast, ...ofFormer }).filter(([, who]) => who !== digest(is));
    this.keep(quoteId, { ofFormer: Object.fromEntries(left) });
  }

  /** One that was just added is of whoever buys now. */
  takeDocument(quoteId: string, type: string): void {
    const { ofFormer = {}, onFile = [] } = this.of(quoteId);
    const left = Object.entries(ofFormer).filter(([one]) => one !== type);
    this.keep(quoteId, { ofFormer: Object.fromEntries(left), onFile: [...onFile, type] });
  }

  /** Whether a document on file was given for somebody who doesn't buy any more. */
  isOfFormer(quoteId: string, type: string): boolean {
    return type in (this.of(quoteId).ofFormer ?? {});
  }

  /** Takes a KYC check from a record that was made for something else. One that comes with it is noted. */
  review<R extends object>(product: Product<R>, record: R): void {
    this.reviewAnswer(product, record);
    const target = product.kyc?.target;
    if (!target?.isVerified(record)) return;
    if (this.fitsKyc(product, record)) return this.noteKyc(product, record);
    target.mark(record, 'No');
    // The number that was found goes too, but not one that was typed since.
    const found = this.of(product.quoteId(record)).kyc?.at(-1);
    if (found && found === digest(target.ckycNo(record))) target.dropCkycNo(record);
  }

  private noteKyc<R>(product: Product<R>, record: R): void {
    const found = digest(product.kyc?.target.ckycNo(record));
    this.keep(product.quoteId(record), { kyc: [...subjectOf(product, record), found] });
  }

  /** At a new price a proposal has to be accepted anew, even if that is taken back before the summary. */
  private reviewAnswer<R>(product: Product<R>, record: R): void {
    const quoteId = product.quoteId(record);
    const { answer } = this.of(quoteId);
    if (answer && answer.premium !== product.premium(record)) {
      this.keep(quoteId, { answer: undefined });
    }
  }

  /** For a quote that has got another number. Under that, no proposal was accepted yet. */
  move(from: string, to: string): void {
    const { [from]: known, ...others } = this.pages.getPageModel('proofs') ?? {};
    if (known) {
      this.pages.setPageModel('proofs', { ...others, [to]: { ...known, answer: undefined } });
    }
  }

  private of(quoteId: string): QuoteProofs {
    return this.pages.getPageModel('proofs')?.[quoteId] ?? {};
  }

  private keep(quoteId: string, changes: QuoteProofs): void {
    const proofs = this.pages.getPageModel('proofs');
    this.pages.setPageModel('proofs', {
      ...proofs,
      [quoteId]: { ...proofs?.[quoteId], ...changes },
    });
  }
}

/** Whether they say the same. What not every saved quote tells counts only where both do. */
function isSame(one: Shown | number, other: Shown): boolean {
  if (typeof one === 'number') return one === other.facts;
  const isTold = one.details && other.details;
  return one.facts === other.facts && (!isTold || one.details === other.details);
}

/** A KYC check is for a name, a birth date and a PAN. */
function subjectOf<R>(product: Product<R>, record: R): readonly number[] {
  const { firstName, lastName, birthDate, pan } = product.customer(record);
  return [[firstName, lastName].join(''), birthDate, pan].map(digest);
}

/** Stands for several texts, in whatever order they come. */
export function fingerprint(texts: readonly string[]): number {
  return digest(texts.map(lettersIn).sort().join(''));
}

/** Stands for a text, so that nothing of a customer outlives the sale. 0 is no text. */
function digest(text?: string): number {
  return [...lettersIn(text)].reduce(
    (sum, letter) => (Math.imul(sum, 31) + letter.codePointAt(0)!) | 0,
    0,
  );
}

/** How proofs compare texts. */
export { lettersIn };
