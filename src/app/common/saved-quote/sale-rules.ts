import { inject, InjectionToken, Type } from '@angular/core';
import { Observable } from 'rxjs';
import { assignKnownFields } from '../assign-to';
import { QuoteFlags } from '../common.model';
import { Outcome } from '../backend/outcome';
import { Section } from '../session/page-models';
import { SellerService } from '../session/seller.service';
import { syncNomineesWithPeople } from '../record-people/nominees';
import { isPaid } from '../product/paid';
import { Product } from '../product/product';

interface SavedQuotes<R, Q> {
  retrieve(quoteId: string): Observable<Outcome<Q>>;
  applySavedQuote(record: R, quote: Q): void;
}

/** Functions that a product provides for all screens of a sale, for example to find the first incomplete screen. */
export interface SaleRules<R, Q = unknown> {
  savedQuotes?: SavedQuotes<R, Q>;
  /**
   * Returns the first incomplete screen, or '' if the proposal is complete or paid. A finished proposal may lack some
   * details, because saved quotes omit them. Set `isEdited` if the user has changed entries. These details are then
   * required, because the user may have added a person.
   */
  findFirstIncompleteScreen(record: R, isEdited?: boolean): string;
  /** Returns the screen to open when a user continues an incomplete quote. By default, the first incomplete one. */
  findResumeScreen?(record: R): string;
  /**
   * Updates fields that depend on new entries. `previousRecord` is the record before these entries, and `openedRecord`
   * is the record when the form opened. Don't call this for a loaded quote, because opening an old quote must not
   * change it.
   */
  updateDependentFields?(record: R, previousRecord: R, openedRecord?: R): void;
  /** Returns the summary's sections. Comparing them shows what another user has changed. */
  summarySections?(record: R): Promise<readonly Section[]>;
}

/** A product's settings for `createSaleRules`, which passes the seller service to these functions. */
export interface ProductRules<R, Q> extends Pick<SaleRules<R>, 'summarySections'> {
  /**
   * Updates fields that depend on new entries, except the nominees, which `createSaleRules` updates for all products.
   */
  updateDependentFields?(record: R, previousRecord: R): void;
  savedQuotes?: {
    backEnd: Type<{ retrievequotedetails: SavedQuotes<R, Q>['retrieve'] }>;
    applySavedQuote(record: R, quote: Q, sellerService: SellerService): void;
  };
  findFirstIncompleteScreen(record: R, sellerService: SellerService, isEdited?: boolean): string;
  findResumeScreen?(record: R, sellerService: SellerService): string;
  /**
   * Whether the user has filled in the last form. If so, the quote opens on the summary, which says what is missing.
   */
  isLastFormFilled?(record: R): boolean;
}

/**
 * The rules of the current product. The product's routes provide them, so that they load only with the product's
 * screens.
 */
export const SALE_RULES = new InjectionToken<SaleRules<object>>('What holds for a sale');

export function createSaleRules<R extends object, Q>(
  product: Pick<Product<R>, 'quoteId'> & Partial<Product<R>>,
  {
    savedQuotes,
    findFirstIncompleteScreen,
    findResumeScreen = findFirstIncompleteScreen,
    isLastFormFilled,
    updateDependentFields,
    summarySections,
  }: ProductRules<R, Q>,
): SaleRules<R, Q> {
  const sellerService = inject(SellerService);
  const backEnd = savedQuotes && inject(savedQuotes.backEnd);
  // Returns '' for a paid quote, because it can't be changed any more, and the saved quote may omit some entries.
  const withEmptyResultIfPaid =
    (findScreen: typeof findFirstIncompleteScreen) => (record: R, isEdited?: boolean) =>
      isPaid(record) ? '' : findScreen(record, sellerService, isEdited);
  return {
    savedQuotes: backEnd && {
      retrieve: (quoteId) => backEnd.retrievequotedetails(quoteId),
      applySavedQuote: (record, quote) => {
        const paidQuoteId = isPaid(record) && product.quoteId(record);
        savedQuotes.applySavedQuote(record, quote, sellerService);
        // Keep a paid quote paid, because the saved quote may not show the payment yet.
        if (paidQuoteId && paidQuoteId === product.quoteId(record))
          assignKnownFields(record as Partial<QuoteFlags>, { isPaymentDone: 'Yes' });
      },
    },
    findFirstIncompleteScreen: withEmptyResultIfPaid(findFirstIncompleteScreen),
    findResumeScreen: withEmptyResultIfPaid((record) =>
      isLastFormFilled?.(record) ? '' : findResumeScreen(record, sellerService),
    ),
    updateDependentFields: (record, previousRecord, openedRecord) => {
      updateDependentFields?.(record, previousRecord);
      syncNomineesWithPeople(product, record, previousRecord, openedRecord);
    },
    summarySections,
  };
}
