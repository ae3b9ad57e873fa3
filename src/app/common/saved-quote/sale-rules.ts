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
  applySavedQuote(record: R, quote: Q): void;
}

/** What holds for the records of a product, for all screens of a sale. */
export interface SaleRules<R, Q = unknown> {
  saved?: SavedQuotes<R, Q>;
  /**
   * The first screen that is not filled in yet; '' when the proposal is complete, or paid. `isEdited`: by a form here. Then
   * what the saved quote tells of nobody has to be told, too: it may concern somebody new.
   */
  firstIncompleteScreen(record: R, isEdited?: boolean): string;
  /** Where a list of quotes opens one that isn't complete, if that is another screen. */
  resumeScreen?(record: R): string;
  /**
   * Fills in what follows elsewhere in the record from what was entered; `previousRecord`: the record until then, `openedRecord`: as the
   * open form has found it. Not for replies: an old quote must not change because it was opened.
   */
  updateDependentFields?(record: R, previousRecord: R, openedRecord?: R): void;
  /** What the summary tells of a record: to say what somebody else has changed. */
  summarySections?(record: R): Promise<readonly Section[]>;
}

/** The same as a product says it: it only names its back end, and is told who sells. */
export interface ProductRules<R, Q> extends Pick<SaleRules<R>, 'summarySections'> {
  /** Nominees follow without it. */
  updateDependentFields?(record: R, previousRecord: R): void;
  saved?: {
    backEnd: Type<{ retrievequotedetails: SavedQuotes<R, Q>['retrieve'] }>;
    applySavedQuote(record: R, quote: Q, sellerService: SellerService): void;
  };
  firstIncompleteScreen(record: R, sellerService: SellerService, isEdited?: boolean): string;
  resumeScreen?(record: R, sellerService: SellerService): string;
  /** The proposer has an address, which is asked for last: a list opens the summary, which says what is missing all the same. */
  isFinished?(record: R): boolean;
}

/** The route table of a product provides them, so that nobody loads them who shows no screen of it. */
export const SALE_RULES = new InjectionToken<SaleRules<object>>('What holds for a sale');

export function createSaleRules<R extends object, Q>(
  product: Pick<Product<R>, 'quoteId'> & Partial<Product<R>>,
  {
    saved,
    firstIncompleteScreen,
    resumeScreen = firstIncompleteScreen,
    isFinished,
    updateDependentFields,
    summarySections,
  }: ProductRules<R, Q>,
): SaleRules<R, Q> {
  const sellerService = inject(SellerService);
  const backEnd = saved && inject(saved.backEnd);
  // Nothing can be entered any more, and a reply may leave out what was.
  const emptyIfPaid =
    (findScreen: typeof firstIncompleteScreen) => (record: R, isEdited?: boolean) =>
      isPaid(record) ? '' : findScreen(record, sellerService, isEdited);
  return {
    saved: backEnd && {
      retrieve: (quoteId) => backEnd.retrievequotedetails(quoteId),
      applySavedQuote: (record, quote) => {
        const paidQuoteId = isPaid(record) && product.quoteId(record);
        saved.applySavedQuote(record, quote, sellerService);
        // What is known to be paid stays so: the saved quote may not tell it yet.
        if (paidQuoteId && paidQuoteId === product.quoteId(record))
          assignTo(record as Partial<QuoteFlags>, { isPaymentDone: 'Yes' });
      },
    },
    firstIncompleteScreen: emptyIfPaid(firstIncompleteScreen),
    resumeScreen: emptyIfPaid((record) =>
      isFinished?.(record) ? '' : resumeScreen(record, sellerService),
    ),
    updateDependentFields: (record, previousRecord, openedRecord) => {
      updateDependentFields?.(record, previousRecord);
      updateNominees(product, record, previousRecord, openedRecord);
    },
    summarySections,
  };
}
