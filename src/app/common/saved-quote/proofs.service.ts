import { inject, Injectable } from '@angular/core';
import { isUnclearOutcome, NO_REPLY, Outcome } from '../backend/outcome';
import { normalizeForComparison } from '../product/describe';
import { Product } from '../product/product';
import { ModelDataService } from '../session/model-data.service';
import { Proof, QuoteProofs, ShownProposal } from '../session/page-models';

/** Ways to prove that the customer has agreed to the proposal. A payment needs one of these proofs. */
export const CONSENT_PROOFS = ['code', 'form', 'paper', 'link'] as const satisfies readonly Proof[];
export const ALL_PROOFS: readonly Proof[] = [...CONSENT_PROOFS, 'declarations'];

/**
 * Remembers for which version of a proposal the customer's consent, the insurer's acceptance and the KYC check are
 * valid. After a change of the proposal, they are no longer valid, although back ends still report them.
 */
@Injectable({ providedIn: 'root' })
export class ProofsService {
  private readonly pageModels = inject(ModelDataService);

  /**
   * Returns which of the `reportedProofs` are valid for `currentProposal`, and stores the result. A proof from another
   * browser is assumed to be for the proposal that this browser showed last. `proofsWithKnownState` are the proofs whose
   * state is known from the back end's replies. If one of them isn't reported, the customer hasn't given it.
   */
  revalidateAndStoreProofs(
    quoteId: string,
    currentProposal: ShownProposal,
    reportedProofs: Record<Proof, boolean>,
    proofsWithKnownState: readonly Proof[] = ALL_PROOFS,
  ): Record<Proof, boolean> {
    const {
      agreed: agreedProposal,
      answer: lastSubmission,
      given: proposalsByProof = {},
      shown: lastShownProposal,
    } = this.getQuoteProofs(quoteId);
    // Some saved quotes omit the details. If the other facts are unchanged, the proposal is still the one last shown.
    const lacksDetails =
      currentProposal.facts === lastShownProposal?.facts && !currentProposal.details;
    const shownProposal = lacksDetails ? lastShownProposal : currentProposal;
    const validProofs = { ...reportedProofs };
    const newProposalsByProof = { ...proposalsByProof };
    for (const proof of ALL_PROOFS) {
      validProofs[proof] &&= isSameProposal(
        proposalsByProof[proof] ?? shownProposal,
        shownProposal,
      );
      if (validProofs[proof] || (!reportedProofs[proof] && proofsWithKnownState.includes(proof)))
        newProposalsByProof[proof] = shownProposal;
      newProposalsByProof[proof] ??= shownProposal; // a proof with an unknown status may have been given for this proposal
    }
    this.storeProofs(quoteId, {
      shown: shownProposal,
      given: newProposalsByProof,
      agreed: CONSENT_PROOFS.some((proof) => validProofs[proof]) ? shownProposal : agreedProposal,
      // If the proposal has changed, the insurer has to accept it again.
      answer:
        lastSubmission && isSameProposal(lastSubmission.shown ?? shownProposal, shownProposal)
          ? { ...lastSubmission, shown: shownProposal }
          : undefined,
    });
    return validProofs;
  }

  /** Whether the customer's last one-time code is valid for the current proposal. Also true if no code is known. */
  hasNoOutdatedConsentCode(quoteId: string): boolean {
    const { given: proposalsByProof, shown: shownProposal } = this.getQuoteProofs(quoteId);
    return (
      !proposalsByProof?.code ||
      (!!shownProposal && isSameProposal(proposalsByProof.code, shownProposal))
    );
  }

  /** Stores that the customer has given these proofs in this browser, for the proposal that the summary showed last. */
  storeConsentProofs(quoteId: string, ...proofs: readonly Proof[]): void {
    const {
      answer: lastSubmission,
      given: proposalsByProof,
      shown: shownProposal,
    } = this.getQuoteProofs(quoteId);
    this.storeProofs(quoteId, {
      given: {
        ...proposalsByProof,
        ...Object.fromEntries(proofs.map((proof) => [proof, shownProposal])),
      },
      agreed: shownProposal,
      // Once the customer has agreed with a one-time code, the proposal has to be sent to the insurer again. Some
      // products send it just before the code instead (`isBeforeCode`).
      answer: proofs.includes('code') && !lastSubmission?.isBeforeCode ? undefined : lastSubmission,
    });
  }

  /**
   * Forgets the proposal that the summary showed last. Call this if the consent page opens before the summary. The
   * customer's one-time code is then valid for the proposal that the summary shows afterwards.
   */
  clearShownProposal(quoteId: string): void {
    this.storeProofs(quoteId, { shown: undefined });
  }

  /**
   * Replaces a proposal for which proofs are stored, so that they stay valid. Call this when the app itself has changed
   * the proposal, for example after a KYC check. If the new proposal has no details, the stored details stay.
   */
  replaceStoredProposal(
    quoteId: string,
    previousProposal: ShownProposal,
    newProposal: ShownProposal,
  ): void {
    const {
      agreed: agreedProposal,
      answer: lastSubmission,
      given: proposalsByProof = {},
      shown: lastShownProposal,
    } = this.getQuoteProofs(quoteId);
    const replaceIfSame = <S extends ShownProposal | number>(proposal?: S) => {
      if (!proposal || !isSameProposal(proposal, previousProposal)) return proposal;
      if (newProposal.details || typeof proposal === 'number') return newProposal;
      return isSameProposal(proposal, newProposal)
        ? proposal
        : { ...newProposal, details: proposal.details };
    };
    this.storeProofs(quoteId, {
      shown: replaceIfSame(lastShownProposal),
      agreed: replaceIfSame(agreedProposal),
      given: Object.fromEntries(
        Object.entries(proposalsByProof).map(([proof, proposal]) => [
          proof,
          replaceIfSame(proposal),
        ]),
      ),
      answer: lastSubmission && { ...lastSubmission, shown: replaceIfSame(lastSubmission.shown) },
    });
  }

  /** Returns the proposal to which the customer agreed last, even if that consent is no longer valid. */
  getAgreedProposal(quoteId: string): ShownProposal | undefined {
    return this.getQuoteProofs(quoteId).agreed;
  }

  /**
   * Whether this browser has shown the quote's summary. If not, it can't tell whether the quote's proofs are still
   * valid.
   */
  wasSummaryShown(quoteId: string): boolean {
    return !!this.getQuoteProofs(quoteId).given;
  }

  /**
   * Stores that a proposal was sent to the insurer, and returns a function that stores the insurer's reply. Set
   * `isBeforeOneTimeCode` if the customer enters the one-time code and sees the summary only after this request.
   */
  trackProposalSubmission<R>(
    product: Product<R>,
    record: R,
    isBeforeOneTimeCode = false,
  ): (outcome: Outcome<unknown>) => void {
    const quoteId = product.quoteId(record);
    const shownProposal = isBeforeOneTimeCode ? undefined : this.getQuoteProofs(quoteId).shown;
    const sentProposal = {
      shown: shownProposal,
      premium: product.premium(record),
      isBeforeCode: isBeforeOneTimeCode,
    };
    const storeOutcome = (outcome: Outcome<unknown>) => {
      const isAccepted = isUnclearOutcome(outcome) ? undefined : outcome.ok;
      this.storeProofs(quoteId, { answer: { ...sentProposal, isAccepted } });
    };
    storeOutcome(NO_REPLY);
    return storeOutcome;
  }

  /**
   * Whether the insurer has accepted the current version of the proposal. Undefined if this browser hasn't sent that
   * version.
   */
  isProposalAccepted(quoteId: string): boolean | undefined {
    const { answer: lastSubmission } = this.getQuoteProofs(quoteId);
    return lastSubmission && !!lastSubmission.isAccepted;
  }

  /** Whether the current version of the proposal was sent, but the insurer's reply is missing or unclear. */
  isProposalUnanswered(quoteId: string): boolean {
    const { answer: lastSubmission } = this.getQuoteProofs(quoteId);
    return !!lastSubmission && lastSubmission.isAccepted === undefined;
  }

  /**
   * Whether the proposer's name, birth date and PAN are the same as in the KYC check. Also true if this browser doesn't
   * know which details were checked.
   */
  hasNoOutdatedKyc<R>(product: Product<R>, record: R): boolean {
    const { kyc: checkedHashes = [] } = this.getQuoteProofs(product.quoteId(record));
    // Details that were empty during the check can be filled in later, and the check stays valid.
    return hashProposerDetails(product, record).every(
      (hash, index) => !checkedHashes[index] || checkedHashes[index] === hash,
    );
  }

  /**
   * Forgets the proposer's details from the last KYC check. Call this before a new check. Otherwise, the new check is
   * compared with the old details, and seems outdated if they have changed.
   */
  clearCheckedKycDetails<R>(product: Product<R>, record: R): void {
    this.storeProofs(product.quoteId(record), { kyc: undefined });
  }

  /** Applies the result of a KYC check. The check stays valid, even if its result changes the name or PAN. */
  applyKycAndStoreHashes<R>(product: Product<R>, record: R, applyResult: () => void): void {
    applyResult();
    if (product.kyc?.target.isVerified(record)) this.storeKycHashes(product, record);
  }

  storeProposerDocumentTypes(quoteId: string, documentTypes: readonly string[]): void {
    this.storeProofs(quoteId, { onFile: documentTypes });
  }

  /**
   * Marks the documents at the back end as being about a former proposer. Call this when the proposer's name has
   * changed. If the former name is entered again, the documents are about the current proposer again.
   */
  markDocumentsOfFormerProposer(quoteId: string, previousName: string, currentName: string): void {
    const { ofFormer: formerDocuments, onFile: documentTypes = [] } = this.getQuoteProofs(quoteId);
    const previousProposerDocuments = Object.fromEntries(
      documentTypes.map((type) => [type, hashText(previousName)]),
    );
    const remainingDocuments = Object.entries({
      ...previousProposerDocuments,
      ...formerDocuments,
    }).filter(([, nameHash]) => nameHash !== hashText(currentName));
    this.storeProofs(quoteId, { ofFormer: Object.fromEntries(remainingDocuments) });
  }

  /** Call this after an upload. The new document replaces a former proposer's document of the same type. */
  addProposerDocumentType(quoteId: string, type: string): void {
    const { ofFormer: formerDocuments = {}, onFile: documentTypes = [] } =
      this.getQuoteProofs(quoteId);
    const remainingDocuments = Object.entries(formerDocuments).filter(
      ([formerType]) => formerType !== type,
    );
    this.storeProofs(quoteId, {
      ofFormer: Object.fromEntries(remainingDocuments),
      onFile: [...documentTypes, type],
    });
  }

  isDocumentOfFormerProposer(quoteId: string, type: string): boolean {
    return type in (this.getQuoteProofs(quoteId).ofFormer ?? {});
  }

  /**
   * Removes the insurer's acceptance if the price has changed, and the KYC check if the proposer's details have
   * changed. If the KYC check is still valid, stores the current details for later comparisons.
   */
  dropOutdatedKycAndAcceptance<R extends object>(product: Product<R>, record: R): void {
    this.dropSubmissionWithOldPrice(product, record);
    const kycTarget = product.kyc?.target;
    if (!kycTarget?.isVerified(record)) return;
    if (this.hasNoOutdatedKyc(product, record)) return this.storeKycHashes(product, record);
    kycTarget.applyVerification(record, 'No');
    // Also remove the KYC number that the outdated check found, but not a number that the user has entered since.
    const foundKycNumberHash = this.getQuoteProofs(product.quoteId(record)).kyc?.at(-1);
    if (foundKycNumberHash && foundKycNumberHash === hashText(kycTarget.ckycNo(record)))
      kycTarget.dropCkycNo(record);
  }

  private storeKycHashes<R>(product: Product<R>, record: R): void {
    const kycNumberHash = hashText(product.kyc?.target.ckycNo(record));
    this.storeProofs(product.quoteId(record), {
      kyc: [...hashProposerDetails(product, record), kycNumberHash],
    });
  }

  /** Removes the acceptance if the price has changed. A return to the old price doesn't restore it. */
  private dropSubmissionWithOldPrice<R>(product: Product<R>, record: R): void {
    const quoteId = product.quoteId(record);
    const { answer: lastSubmission } = this.getQuoteProofs(quoteId);
    if (lastSubmission && lastSubmission.premium !== product.premium(record)) {
      this.storeProofs(quoteId, { answer: undefined });
    }
  }

  /** Moves the proofs to the quote's new ID, except the insurer's acceptance, which was for the old ID. */
  moveProofsToQuote(oldQuoteId: string, newQuoteId: string): void {
    const { [oldQuoteId]: quoteProofs, ...otherProofs } =
      this.pageModels.getPageModel('proofs') ?? {};
    if (quoteProofs) {
      this.pageModels.setPageModel('proofs', {
        ...otherProofs,
        [newQuoteId]: { ...quoteProofs, answer: undefined },
      });
    }
  }

  private getQuoteProofs(quoteId: string): QuoteProofs {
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

/**
 * Whether two proposals are the same. Details are compared only if both proposals have them, because some saved quotes
 * omit them.
 */
function isSameProposal(
  storedProposal: ShownProposal | number,
  otherProposal: ShownProposal,
): boolean {
  if (typeof storedProposal === 'number') return storedProposal === otherProposal.facts;
  const doBothHaveDetails = storedProposal.details && otherProposal.details;
  return (
    storedProposal.facts === otherProposal.facts &&
    (!doBothHaveDetails || storedProposal.details === otherProposal.details)
  );
}

function hashProposerDetails<R>(product: Product<R>, record: R): readonly number[] {
  const { firstName, lastName, birthDate, pan } = product.customer(record);
  return [[firstName, lastName].join(''), birthDate, pan].map(hashText);
}

export function hashTextsIgnoringOrder(texts: readonly string[]): number {
  return hashText(texts.map(normalizeForComparison).sort().join(''));
}

/** Returns a hash to store instead of the text, so that no customer details outlive the sale. 0 means no text. */
function hashText(text?: string): number {
  return [...normalizeForComparison(text)].reduce(
    (result, letter) => (Math.imul(result, 31) + letter.codePointAt(0)!) | 0,
    0,
  );
}

export { normalizeForComparison };
