import { inject, InjectionToken, Type } from '@angular/core';
import { Observable } from 'rxjs';
import { assignTo } from '../assign-to';
import { QuoteFlags } from '../common.model';
import { Outcome } from '../backend/outcome';
import { Section } from '../session/page-models';
import { SellerService } from '../session/seller.service';
import { updateNominees } from '../record-people/nominees';
import { isPaid } from '../product/paid';
import { Product } from '../product/product';

/** How a saved quote comes back. */
interface SavedQuotes<R, Q> {
  retrieve(quoteId: string): Observable<Outcome<Q>>;
  /** Puts the saved quote into the record. */
  take(record: R, quote: Q): void;
}

/** What holds for the records of a product, for all screens of a sale. */
export interface SaleRules<R, Q = unknown> {
  saved?: SavedQuotes<R, Q>;
  /**
   * The first screen that is not filled in yet; '' when the proposal is complete, or paid. `isChanged`: by a form here. Then
   * what the saved quote tells of nobody has to be told, too: it may concern somebody new.
   */
  missingScreen(record: R, isChanged?: boolean): string;
  /** Where a list of quotes opens one that isn't complete, if that is another screen. */
  resumesAt?(record: R): string;
  /**
   * Fills in what follows elsewhere in the record from what was entered; `before`: the record until then, `opened`: as the
   * open form has found it. Not for replies: an old quote must not change because it was opened.
   */
  derive?(record: R, before: R, opened?: R): void;
  /** What the summary tells of a record: to say what somebody else has changed. */
  sections?(record: R): Promise<readonly Section[]>;
}

/** The same as a product says it: it only names its back end, and is told who sells. */
export interface ProductRules<R, Q> extends Pick<SaleRules<R>, 'sections'> {
  /** Nominees follow without it. */
  derive?(record: R, before: R): void;
  saved?: {
    backEnd: Type<{ retrievequotedetails: SavedQuotes<R, Q>['retrieve'] }>;
    take(record: R, quote: Q, seller: SellerService): void;
  };
  missingScreen(record: R, seller: SellerService, isChanged?: boolean): string;
  resumesAt?(record: R, seller: SellerService): string;
  /** The proposer has an address, which is asked for last: a list opens the summary, which says what is missing all the same. */
  isFinished?(record: R): boolean;
}

/** The route table of a product provides them, so that nobody loads them who shows no screen of it. */
export const SALE_RULES = new InjectionToken<SaleRules<object>>('What holds for a sale');

export function rulesOf<R extends object, Q>(
  product: Pick<Product<R>, 'quoteId'> & Partial<Product<R>>,
  {
    saved,
    missingScreen,
    resumesAt = missingScreen,
    isFinished,
    derive,
    sections,
  }: ProductRules<R, Q>,
): SaleRules<R, Q> {
  const seller = inject(SellerService);
  const backEnd = saved && inject(saved.backEnd);
  // Nothing can be entered any more, and a reply may leave out what was.
  const unlessPaid = (screenOf: typeof missingScreen) => (record: R, isChanged?: boolean) =>
    isPaid(record) ? '' : screenOf(record, seller, isChanged);
  return {
    saved: backEnd && {
      retrieve: (quoteId) => backEnd.retrievequotedetails(quoteId),
      take: (record, quote) => {
        const paid = isPaid(record) && product.quoteId(record);
        saved.take(record, quote, seller);
        // What is known to be paid stays so: the saved quote may not tell it yet.
        if (paid && paid === product.quoteId(record))
          assignTo(record as Partial<QuoteFlags>, { isPaymentDone: 'Yes' });
      },
    },
    missingScreen: unlessPaid(missingScreen),
    resumesAt: unlessPaid((record) => (isFinished?.(record) ? '' : resumesAt(record, seller))),
    derive: (record, before, opened) => {
      derive?.(record, before);
      updateNominees(product, record, before, opened);
    },
    sections,
  };
}
