import { inject, Injectable } from '@angular/core';
import { isUnclear, NO_REPLY, Outcome } from '../backend/outcome';
import { normalizeText } from '../product/describe';
import { Product } from '../product/product';
import { ModelDataService } from '../session/model-data.service';
import { Proof, QuoteProofs, ShownProposal } from '../session/page-models';

/** Each of them is enough for a payment. */
export const CONSENT_PROOFS = ['code', 'form', 'paper', 'link'] as const satisfies readonly Proof[];
export const ALL_PROOFS: readonly Proof[] = [...CONSENT_PROOFS, 'declarations'];

/**
 * What consents, an accepted proposal and a KYC check were given for. They count for nothing else, though
 * back ends go on reporting them after a change.
 */
@Injectable({ providedIn: 'root' })
export class ProofsService {
  private readonly pageModels = inject(ModelDataService);

  /**
   * Which of the reported proofs count for what a summary shows now. One that was given elsewhere counts
   * for what was shown here before it came. `reportableProofs`: those of them that are not there unless they are reported.
   */
  checkProofs(
    quoteId: string,
    currentProposal: ShownProposal,
    reportedProofs: Record<Proof, boolean>,
    reportableProofs: readonly Proof[] = ALL_PROOFS,
  ): Record<Proof, boolean> {
    const {
      agreed: agreedProposal,
      answer: lastReply,
      given: proposalsByProof = {},
      shown: lastShown,
    } = this.proofsOf(quoteId);
    // The same, but for details that this saved quote leaves out
    const lacksDetails = currentProposal.facts === lastShown?.facts && !currentProposal.details;
    const shownProposal = lacksDetails ? lastShown : currentProposal;
    const validProofs = { ...reportedProofs };
    const newProposalsByProof = { ...proposalsByProof };
    for (const proof of ALL_PROOFS) {
      validProofs[proof] &&= isSameProposal(
        proposalsByProof[proof] ?? shownProposal,
        shownProposal,
      );
      if (validProofs[proof] || (!reportedProofs[proof] && reportableProofs.includes(proof)))
        newProposalsByProof[proof] = shownProposal;
      newProposalsByProof[proof] ??= shownProposal; // one that nobody could tell of may be that old
    }
    this.storeProofs(quoteId, {
      shown: shownProposal,
      given: newProposalsByProof,
      agreed: CONSENT_PROOFS.some((proof) => validProofs[proof]) ? shownProposal : agreedProposal,
      // A changed proposal is written over the accepted one.
      answer:
        lastReply && isSameProposal(lastReply.shown ?? shownProposal, shownProposal)
          ? { ...lastReply, shown: shownProposal }
          : undefined,
    });
    return validProofs;
  }

  /** Whether a code that the back end tells of is for what is agreed to now, and not for something before it. */
  isCodeCurrent(quoteId: string): boolean {
    const { given: proposalsByProof, shown: shownProposal } = this.proofsOf(quoteId);
    return (
      !proposalsByProof?.code ||
      (!!shownProposal && isSameProposal(proposalsByProof.code, shownProposal))
    );
  }

  /** For proofs that are given here: they are for what the summary has shown last. */
  noteProofs(quoteId: string, ...proofs: readonly Proof[]): void {
    const {
      answer: lastReply,
      given: proposalsByProof,
      shown: shownProposal,
    } = this.proofsOf(quoteId);
    this.storeProofs(quoteId, {
      given: {
        ...proposalsByProof,
        ...Object.fromEntries(proofs.map((proof) => [proof, shownProposal])),
      },
      agreed: shownProposal,
      // The proposal goes out with each code, if not before it.
      answer: proofs.includes('code') && !lastReply?.isBeforeCode ? undefined : lastReply,
    });
  }

  /** Before a code that no summary leads to: it is for what the next summary shows. */
  clearShownProposal(quoteId: string): void {
    this.storeProofs(quoteId, { shown: undefined });
  }

  /** What the summary finds out by itself is no change. Details that it doesn't tell now stay as they were noted. */
  replaceShownProposal(quoteId: string, before: ShownProposal, after: ShownProposal): void {
    const {
      agreed: agreedProposal,
      answer: lastReply,
      given: proposalsByProof = {},
      shown: lastShown,
    } = this.proofsOf(quoteId);
    const replaceIfSame = <S extends ShownProposal | number>(proposal?: S) => {
      if (!proposal || !isSameProposal(proposal, before)) return proposal;
      if (after.details || typeof proposal === 'number') return after;
      return isSameProposal(proposal, after) ? proposal : { ...after, details: proposal.details };
    };
    this.storeProofs(quoteId, {
      shown: replaceIfSame(lastShown),
      agreed: replaceIfSame(agreedProposal),
      given: Object.fromEntries(
        Object.entries(proposalsByProof).map(([proof, proposal]) => [
          proof,
          replaceIfSame(proposal),
        ]),
      ),
      answer: lastReply && { ...lastReply, shown: replaceIfSame(lastReply.shown) },
    });
  }

  /** What the customer has agreed to, also when that doesn't count any more. */
  agreedProposal(quoteId: string): ShownProposal | undefined {
    return this.proofsOf(quoteId).agreed;
  }

  /** Whether a summary has shown the quote here, so that proofs can be compared. */
  wasShown(quoteId: string): boolean {
    return !!this.proofsOf(quoteId).given;
  }

  /**
   * For a proposal that goes out: gives what notes the answer. Until then it doesn't count as accepted, and can be
   * sent again. `isBeforeCode`: the customer agrees to it next, and then sees it on the summary.
   */
  noteProposalSent<R>(
    product: Product<R>,
    record: R,
    isBeforeCode = false,
  ): (outcome: Outcome<unknown>) => void {
    const quoteId = product.quoteId(record);
    const shownProposal = isBeforeCode ? undefined : this.proofsOf(quoteId).shown;
    const sentProposal = { shown: shownProposal, premium: product.premium(record), isBeforeCode };
    const noteOutcome = (outcome: Outcome<unknown>) => {
      const isAccepted = isUnclear(outcome) ? undefined : outcome.ok;
      this.storeProofs(quoteId, { answer: { ...sentProposal, isAccepted } });
    };
    noteOutcome(NO_REPLY);
    return noteOutcome;
  }

  /** Undefined when the proposal has not been sent from this browser as it is. */
  isProposalAccepted(quoteId: string): boolean | undefined {
    const { answer: lastReply } = this.proofsOf(quoteId);
    return lastReply && !!lastReply.isAccepted;
  }

  /** Whether the proposal has gone out as it is, and nobody knows what the insurer says to it. */
  isProposalUnanswered(quoteId: string): boolean {
    const { answer: lastReply } = this.proofsOf(quoteId);
    return !!lastReply && lastReply.isAccepted === undefined;
  }

  /** Also true when nobody knows what the KYC check was made for. */
  isKycValid<R>(product: Product<R>, record: R): boolean {
    const { kyc: checkedHashes = [] } = this.proofsOf(product.quoteId(record));
    // What was empty may be filled in.
    return kycSubjectHashes(product, record).every(
      (hash, index) => !checkedHashes[index] || checkedHashes[index] === hash,
    );
  }

  /** For the next KYC check to count, whatever it is made for. */
  clearKycProof<R>(product: Product<R>, record: R): void {
    this.storeProofs(product.quoteId(record), { kyc: undefined });
  }

  /** What a KYC check writes is no change: the check is for what it found. */
  applyKycResult<R>(product: Product<R>, record: R, applyResult: () => void): void {
    applyResult();
    if (product.kyc?.target.isVerified(record)) this.noteKyc(product, record);
  }

  /** `documentTypes`: the types of the documents that prove something of whoever buys. */
  noteDocumentsOnFile(quoteId: string, documentTypes: readonly string[]): void {
    this.storeProofs(quoteId, { onFile: documentTypes });
  }

  /** Another name stands there for whoever buys. What was given for that one before counts again. */
  noteNewProposer(quoteId: string, previousName: string, currentName: string): void {
    const { ofFormer: formerDocuments, onFile: documentTypes = [] } = this.proofsOf(quoteId);
    const lastDocuments = Object.fromEntries(
      documentTypes.map((type) => [type, hash(previousName)]),
    );
    const remainingDocuments = Object.entries({ ...lastDocuments, ...formerDocuments }).filter(
      ([, nameHash]) => nameHash !== hash(currentName),
    );
    this.storeProofs(quoteId, { ofFormer: Object.fromEntries(remainingDocuments) });
  }

  /** One that was just added is of whoever buys now. */
  noteNewDocument(quoteId: string, type: string): void {
    const { ofFormer: formerDocuments = {}, onFile: documentTypes = [] } = this.proofsOf(quoteId);
    const remainingDocuments = Object.entries(formerDocuments).filter(
      ([formerType]) => formerType !== type,
    );
    this.storeProofs(quoteId, {
      ofFormer: Object.fromEntries(remainingDocuments),
      onFile: [...documentTypes, type],
    });
  }

  /** Whether a document on file was given for somebody who doesn't buy any more. */
  isOfFormerProposer(quoteId: string, type: string): boolean {
    return type in (this.proofsOf(quoteId).ofFormer ?? {});
  }

  /** Takes a KYC check from a record that was made for something else. One that comes with it is noted. */
  dropOutdatedProofs<R extends object>(product: Product<R>, record: R): void {
    this.dropOutdatedAcceptance(product, record);
    const target = product.kyc?.target;
    if (!target?.isVerified(record)) return;
    if (this.isKycValid(product, record)) return this.noteKyc(product, record);
    target.setVerified(record, 'No');
    // The number that was found goes too, but not one that was typed since.
    const foundNumberHash = this.proofsOf(product.quoteId(record)).kyc?.at(-1);
    if (foundNumberHash && foundNumberHash === hash(target.ckycNo(record)))
      target.dropCkycNo(record);
  }

  private noteKyc<R>(product: Product<R>, record: R): void {
    const foundNumberHash = hash(product.kyc?.target.ckycNo(record));
    this.storeProofs(product.quoteId(record), {
      kyc: [...kycSubjectHashes(product, record), foundNumberHash],
    });
  }

  /** At a new price a proposal has to be accepted anew, even if that is taken back before the summary. */
  private dropOutdatedAcceptance<R>(product: Product<R>, record: R): void {
    const quoteId = product.quoteId(record);
    const { answer: lastReply } = this.proofsOf(quoteId);
    if (lastReply && lastReply.premium !== product.premium(record)) {
      this.storeProofs(quoteId, { answer: undefined });
    }
  }

  /** For a quote that has got another number. Under that, no proposal was accepted yet. */
  moveToQuote(oldQuoteId: string, newQuoteId: string): void {
    const { [oldQuoteId]: quoteProofs, ...otherProofs } =
      this.pageModels.getPageModel('proofs') ?? {};
    if (quoteProofs) {
      this.pageModels.setPageModel('proofs', {
        ...otherProofs,
        [newQuoteId]: { ...quoteProofs, answer: undefined },
      });
    }
  }

  private proofsOf(quoteId: string): QuoteProofs {
    return this.pageModels.getPageModel('proofs')?.[quoteId] ?? {};
  }

  private storeProofs(quoteId: string, changes: QuoteProofs): void {
    const proofs = this.pageModels.getPageModel('proofs');
    this.pageModels.setPageModel('proofs', {
      ...proofs,
      [quoteId]: { ...proofs?.[quoteId], ...changes },
    });
  }
}

/** Whether they say the same. What not every saved quote tells counts only where both do. */
function isSameProposal(proposal: ShownProposal | number, otherProposal: ShownProposal): boolean {
  if (typeof proposal === 'number') return proposal === otherProposal.facts;
  const haveDetails = proposal.details && otherProposal.details;
  return (
    proposal.facts === otherProposal.facts &&
    (!haveDetails || proposal.details === otherProposal.details)
  );
}

/** A KYC check is for a name, a birth date and a PAN. */
function kycSubjectHashes<R>(product: Product<R>, record: R): readonly number[] {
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
    (result, letter) => (Math.imul(result, 31) + letter.codePointAt(0)!) | 0,
    0,
  );
}

/** How proofs compare texts. */
export { normalizeText };
