import { map, Observable, of, switchMap } from 'rxjs';
import { assignKnownFields } from '../assign-to';
import { acceptedOutcome, Outcome } from '../backend/outcome';
import { emitNoReplyAfterTimeout } from '../backend/short-timeout';
import { QuoteFlags, QuoteRow } from '../common.model';
import { isPaid } from '../product/paid';
import { ProofsService } from '../saved-quote/proofs.service';
import { SaleRules } from '../saved-quote/sale-rules';
import { PendingQuotesSettings } from './pending-quotes-settings';

/** A saved quote as a record, and the screen where the sale continues. */
export interface ResumedQuote<R> {
  record: R;
  screen: string;
}

export function loadQuoteAndNextScreen<R extends QuoteFlags>(
  pendingQuotesSettings: PendingQuotesSettings<R>,
  saleRules: SaleRules<R>,
  quoteRow: Pick<QuoteRow, 'quoteId' | 'isPaymentDone' | 'proposerEmailId' | 'proposerMobileNo'>,
  proofsService: Pick<ProofsService, 'wasSummaryShown'>,
): Observable<Outcome<ResumedQuote<R>>> {
  const { quoteId } = quoteRow;
  const { retrieve, applySavedQuote } = saleRules.savedQuotes!;
  return retrieve(quoteId).pipe(
    switchMap((outcome) => {
      if (!outcome.ok) return of(outcome);
      const { campaignCode, applyContact, product } = pendingQuotesSettings;
      const record = product.newRecord();
      if (campaignCode) assignKnownFields(record, { campaignCode } as object); // some replies lack it
      applySavedQuote(record, outcome.value);
      const { mobile, email } = product.customer(record);
      applyContact?.(
        record,
        mobile || (quoteRow.proposerMobileNo ?? ''),
        email || (quoteRow.proposerEmailId ?? ''),
      );
      if (isPaid(quoteRow)) record.isPaymentDone = 'Yes'; // the saved quote may lack it
      return loadConsentAndNextScreen(
        pendingQuotesSettings,
        saleRules,
        record,
        proofsService.wasSummaryShown(quoteId),
      ).pipe(map((screen) => acceptedOutcome({ record, screen })));
    }),
  );
}

/** A quote that can't be sent to the customer yet. `missingText` says what the user has to enter first. */
export interface IncompleteQuote {
  missingText: string;
}

/**
 * Returns the price for the request that sends a link. Loads the saved quote, because the list of quotes has no prices.
 */
export function loadPremiumOrIncompleteQuote<R extends QuoteFlags>(
  { product, getMissingAnswersMessage }: PendingQuotesSettings<R>,
  { savedQuotes }: SaleRules<R>,
  quoteId: string,
): Observable<Outcome<number | IncompleteQuote>> {
  const { retrieve, applySavedQuote } = savedQuotes!;
  return retrieve(quoteId).pipe(
    map((outcome) => {
      if (!outcome.ok) return outcome;
      const record = product.newRecord();
      applySavedQuote(record, outcome.value);
      const premium = product.linkPremium?.(record) ?? product.premium(record);
      const missingText = premium
        ? getMissingAnswersMessage?.(record)
        : 'This quote has no price yet';
      return acceptedOutcome(missingText ? { missingText } : premium);
    }),
  );
}

/**
 * Returns the screen where the sale continues: the first incomplete one, or the summary if all are complete. A bank's
 * customer who has agreed with a one-time code continues on the payment page, unless this browser has already shown the
 * summary. The summary then checks the consent.
 */
function loadConsentAndNextScreen<R extends QuoteFlags>(
  { product, backEnd }: PendingQuotesSettings<R>,
  { findFirstIncompleteScreen, findResumeScreen = findFirstIncompleteScreen }: SaleRules<R>,
  record: R & { otpVerified?: boolean },
  wasSummaryShown: boolean,
): Observable<string> {
  const findNextScreen = () => findResumeScreen(record) || product.summaryScreen;
  const lacksDeclarationsAndPayment = record.declarations === 'No' && record.isPaymentDone === 'No';
  if (!product.isBankUser?.(record) || !lacksDeclarationsAndPayment || wasSummaryShown)
    return of(findNextScreen());
  return backEnd.consentState(product.customer(record).mobile, product.quoteId(record)).pipe(
    emitNoReplyAfterTimeout(), // the summary repeats the request
    map((outcome) => {
      record.otpVerified = outcome.ok && outcome.value === 'verified';
      return record.otpVerified ? product.offlinePaymentScreen! : findNextScreen();
    }),
  );
}
