import { map, Observable } from 'rxjs';
import { acceptedOutcome, Outcome } from '../backend/outcome';
import { QuoteFlags } from '../common.model';
import { ThankYouSettings } from './thank-you-settings';

type BackEnd = ThankYouSettings<object>['backEnd'];
type SavedQuote = { parts: Partial<QuoteFlags> & { quoteStatus?: string } };

/**
 * Returns the back end, but with a search that loads the saved quote by its number. Use this for products whose own
 * search omits payments or doesn't find every quote.
 */
export function withSearchByQuoteId(
  backEnd: BackEnd & { retrievequotedetails(quoteId: string): Observable<Outcome<SavedQuote>> },
): BackEnd {
  return {
    searchPendingQuotes: ({ quoteId }) =>
      backEnd.retrievequotedetails(quoteId).pipe(
        map((quoteOutcome) => {
          if (!quoteOutcome.ok) return quoteOutcome;
          const { isPaymentDone = 'No', quoteStatus = '' } = quoteOutcome.value.parts;
          const row = {
            quoteId,
            quoteCreatedOn: '',
            proposerName: '',
            status: quoteStatus,
            issued: false,
            isPaymentDone,
            sendLinkToCustomer: 'No',
            declarations: 'No',
            documentUpload: 'No',
          } as const;
          return acceptedOutcome({ rows: [row], pages: 1, total: 1 });
        }),
      ),
    getDocumentDetails: (quoteId) => backEnd.getDocumentDetails(quoteId),
    saveGProposerDetails: (request) => backEnd.saveGProposerDetails(request),
    uploadDocument: (upload) => backEnd.uploadDocument(upload),
  };
}
