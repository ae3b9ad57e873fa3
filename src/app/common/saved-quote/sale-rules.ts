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

interface SavedQuotes<R, Q> {
  retrieve(quoteId: string): Observable<Outcome<Q>>;
  applySavedQuote(record: R, quote: Q): void;
}

/** A product's rules for its records, which all screens of a sale share. */
export interface SaleRules<R, Q = unknown> {
  saved?: SavedQuotes<R, Q>;
  /**
   * Returns the first incomplete screen, or '' if the proposal is complete or paid. In a finished proposal, a detail
   * that all people lack isn't missing, because the saved quote may only omit it. Set `isEdited` after an entry in a
   * form: then it is missing, because there may be a new person.
   */
  firstIncompleteScreen(record: R, isEdited?: boolean): string;
  /** The screen that a list of quotes opens for an incomplete quote, if it isn't the first incomplete one. */
  resumeScreen?(record: R): string;
  /**
   * Updates fields that depend on new entries. `previousRecord` is the record before them, `openedRecord` the one with
   * which the form opened. Don't call this for replies, because opening an old quote must not change it.
   */
  updateDependentFields?(record: R, previousRecord: R, openedRecord?: R): void;
  /** Returns the summary's sections, to describe another user's changes. */
  summarySections?(record: R): Promise<readonly Section[]>;
}

/** The rules as a product defines them. `createSaleRules` adds the back end and the seller. */
export interface ProductRules<R, Q> extends Pick<SaleRules<R>, 'summarySections'> {
  /** Updates fields that depend on new entries. Nominees are always updated, also without this function. */
  updateDependentFields?(record: R, previousRecord: R): void;
  saved?: {
    backEnd: Type<{ retrievequotedetails: SavedQuotes<R, Q>['retrieve'] }>;
    applySavedQuote(record: R, quote: Q, sellerService: SellerService): void;
  };
  firstIncompleteScreen(record: R, sellerService: SellerService, isEdited?: boolean): string;
  resumeScreen?(record: R, sellerService: SellerService): string;
  /**
   * Whether the proposer has an address, which is entered last. Then a list of quotes opens the summary, which says
   * what is missing.
   */
  isFinished?(record: R): boolean;
}

/** Provided by the routes of a product, so that its rules load only with its screens. */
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
  // Returns no incomplete screen for a paid quote: it can't be changed any more, and a reply may omit some of its
  // entries.
  const emptyIfPaid =
    (findScreen: typeof firstIncompleteScreen) => (record: R, isEdited?: boolean) =>
      isPaid(record) ? '' : findScreen(record, sellerService, isEdited);
  return {
    saved: backEnd && {
      retrieve: (quoteId) => backEnd.retrievequotedetails(quoteId),
      applySavedQuote: (record, quote) => {
        const paidQuoteId = isPaid(record) && product.quoteId(record);
        saved.applySavedQuote(record, quote, sellerService);
        // A paid quote stays paid, because the saved quote may not be up to date yet.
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
