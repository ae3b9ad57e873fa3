import { inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { forgetEnd } from '../record/ended-sale';
import { OpenRecord } from '../record/open-record';
import { Product } from '../record/product';
import { ModelDataService } from '../session/model-data.service';

/** The quote that a customer's link names: '' when the link can't be read, undefined without one. */
export function linkedQuote(): string | undefined {
  const { queryParamMap: query } = inject(ActivatedRoute).snapshot;
  const id = query.get('quoteid') || query.get('quoteId');
  if (!id) return undefined;
  try {
    return atob(id);
  } catch {
    return '';
  }
}

export function isBackFromKyc(): boolean {
  return inject(ActivatedRoute).snapshot.queryParamMap.get('fromKyc') === 'true';
}

/** For a summary: the record of this sale, or an empty one for the quote of a link. */
export function openSummary<R extends object>(product: Product<R>): OpenRecord<R> {
  const isLinked = !!linkedQuote();
  if (isLinked) {
    const pages = inject(ModelDataService);
    forgetEnd(pages);
    pages.removeModel('isChanged'); // that was another record
  }
  return new OpenRecord(product, isLinked);
}
