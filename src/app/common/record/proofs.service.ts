import { inject, Injectable } from '@angular/core';
import { Consent } from '../backend/product-replies';
import { ModelDataService } from '../session/model-data.service';
import { Product } from './product';

/** The customer's consent by code, and the check in the KYC register. */
export type Proof = 'consent' | 'kyc';

/**
 * What a consent and a KYC check were given for. They count for nothing else, though back ends go on
 * reporting them after a change.
 */
@Injectable({ providedIn: 'root' })
export class ProofsService {
  private readonly pages = inject(ModelDataService);

  /** For a proof that was given just now. */
  note<R>(proof: Proof, product: Product<R>, record: R): void {
    const found = proof === 'kyc' ? [digest(product.kyc?.target.ckycNo(record))] : [];
    this.put(proof, product.quoteId(record), [...subjectOf(proof, product, record), ...found]);
  }

  /** For the next one to count, whatever it is given for. */
  forget<R>(proof: Proof, product: Product<R>, record: R): void {
    this.put(proof, product.quoteId(record), undefined);
  }

  /** What the back end reports of the consent, unless that was given for something else. */
  reported<R>(consent: Consent, product: Product<R>, record: R): Consent {
    if (consent !== 'verified') this.forget('consent', product, record);
    return this.fits('consent', product, record) ? consent : 'none';
  }

  /** Also true when nobody knows what it was given for. */
  fits<R>(proof: Proof, product: Product<R>, record: R): boolean {
    const noted = this.noted(proof, product, record) ?? [];
    // What was empty may be filled in.
    return subjectOf(proof, product, record).every((part, at) => !noted[at] || noted[at] === part);
  }

  /** Takes from a record what was given for something else. A proof that comes with it is noted. */
  review<R extends object>(product: Product<R>, record: R): void {
    const agreed = record as { otpVerified?: boolean };
    if (agreed.otpVerified) agreed.otpVerified = this.stands('consent', product, record);
    const target = product.kyc?.target;
    if (target?.isVerified(record) && !this.stands('kyc', product, record)) {
      target.mark(record, 'No');
      // The number that was found goes too, but not one that was typed since.
      const found = this.noted('kyc', product, record)?.at(-1);
      if (found && found === digest(target.ckycNo(record))) target.dropCkycNo(record);
    }
  }

  /** What a KYC check writes is no change: the consent goes on, and the check is for what it found. */
  enterChecked<R>(product: Product<R>, record: R, enter: () => void): void {
    const goesOn =
      !!this.noted('consent', product, record) && this.fits('consent', product, record);
    enter();
    if (goesOn) this.note('consent', product, record);
    if (product.kyc?.target.isVerified(record)) this.note('kyc', product, record);
  }

  private stands<R>(proof: Proof, product: Product<R>, record: R): boolean {
    const fits = this.fits(proof, product, record);
    if (fits) this.note(proof, product, record);
    return fits;
  }

  private noted<R>(proof: Proof, product: Product<R>, record: R) {
    return this.pages.getPageModel('proofs')?.[product.quoteId(record)]?.[proof];
  }

  private put(proof: Proof, quoteId: string, subject?: readonly number[]): void {
    const proofs = this.pages.getPageModel('proofs');
    this.pages.setPageModel('proofs', {
      ...proofs,
      [quoteId]: { ...proofs?.[quoteId], [proof]: subject },
    });
  }
}

/** A consent is for a person and a home, a KYC check for a name, a birth date and a PAN. */
function subjectOf<R>(proof: Proof, product: Product<R>, record: R): readonly number[] {
  const { firstName, lastName, birthDate, mobile, pan } = product.customer(record);
  const homes = (product.homes?.(record) ?? []).map((lines) => lines.join(''));
  const own = proof === 'consent' ? [mobile, ...homes] : [pan];
  return [[firstName, lastName].join(''), birthDate, ...own].map(digest);
}

/**
 * Stands for a text, so that nothing of a customer outlives the sale. 0 is no text. Back ends differ in
 * capitals, blanks and signs.
 */
function digest(text?: string): number {
  const letters = [...String(text ?? '').toLowerCase()].filter((sign) =>
    /[\p{L}\p{N}]/u.test(sign),
  );
  return letters.reduce((sum, letter) => (Math.imul(sum, 31) + letter.codePointAt(0)!) | 0, 0);
}
