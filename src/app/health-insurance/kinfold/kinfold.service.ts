import { Injectable } from '@angular/core';
import { map, Observable, of, switchMap } from 'rxjs';
import { createFieldRenamer } from '../../common/backend/calls';
import { acceptedOutcome, Outcome } from '../../common/backend/outcome';
import {
  createOfflinePaymentReader,
  readQuotePage,
  SearchReply,
} from '../../common/backend/product-replies';
import { ProductService } from '../../common/backend/product.service';
import { emitNoReplyAfterTimeout } from '../../common/backend/short-timeout';
import { GProposal, QuoteFlags, QuotePage } from '../../common/common.model';
import {
  KINFOLD_NUMBER_FIELDS,
  KinfoldPrice,
  readKinfoldProposalReply,
  readKinfoldUploadReply,
  readPrices,
  readPricesRequiringChosenTerm,
  readProposerSaveReply,
  readQuoteLinkReply,
  readSavePeopleReply,
} from './kinfold-replies';
import { toKinfoldRequest } from './kinfold-request';
import { KinfoldModel } from './kinfold.model';
import { KINFOLD } from './kinfold.product';
import { applyPrice } from './price.rules';
import { withDefaultHealthAnswers } from './questions';
import { readSavedKinfoldQuote, SavedKinfoldQuote } from './saved-quote-replies';

const withBackEndNames = createFieldRenamer({
  authenticationData: 'authenticationDetails',
  emailId: 'strEmail',
});
/** Returns a request without the `process` that an earlier KYC check may have left in the record. */
const toRequestWithoutProcess = (record: KinfoldModel) => ({
  ...toKinfoldRequest(record),
  process: undefined,
});
const PROCEED_CALL = { path: '/Product/Kinfold/ProceedPremium', about: 'the price' };

@Injectable({ providedIn: 'root' })
export class KinfoldService extends ProductService<
  KinfoldModel,
  KinfoldPrice,
  QuoteFlags,
  SavedKinfoldQuote
> {
  protected readonly serviceCalls = this.addDefaultCalls({
    name: 'Kinfold',
    base: 'KF_PATH',
    numbers: KINFOLD_NUMBER_FIELDS,
    calculatePremium: { body: toRequestWithoutProcess, read: readPrices },
    saveProposer: {
      path: '/Product/Kinfold/SaveProposerDetails',
      body: (record) => KINFOLD.requestBody!(record),
      read: readProposerSaveReply,
    },
    saveGProposerDetails: { body: withBackEndNames, read: readKinfoldProposalReply },
    retrievequotedetails: { read: readSavedKinfoldQuote },
    searchPendingQuotes: { body: withBackEndNames, read: readFoundQuotes },
    getProposaldata: { body: withBackEndNames },
    uploadDocument: { read: readKinfoldUploadReply },
    offlinePayments: {
      base: 'KF_ADMIN_URL_PREFIX',
      path: '/kinfold/Services/Admin/Kinfold/StatusChange',
      body: () => null,
      read: createOfflinePaymentReader({ refusalCode: 'E-0001' }),
    },
    additionalCalls: {
      sendQuoteLink: {
        path: '/Product/Kinfold/GProposal',
        about: 'the link',
        body: withBackEndNames,
        read: readQuoteLinkReply,
      },
      proceedPremium: {
        ...PROCEED_CALL,
        body: toRequestWithoutProcess,
        read: readPricesRequiringChosenTerm,
      },
      lookUpPrices: { ...PROCEED_CALL, body: toRequestWithoutProcess, read: readPrices },
      saveInsuredDetails: {
        path: '/Product/Kinfold/SaveInsuredDetails',
        about: 'the people',
        body: (record: KinfoldModel) => toRequestWithoutProcess(withDefaultHealthAnswers(record)),
        read: readSavePeopleReply,
      },
    },
  });

  sendQuoteLink(link: GProposal): Observable<Outcome<string>> {
    return this.sendCall(this.serviceCalls.additionalCalls.sendQuoteLink, link);
  }

  /** Gets new prices for a quote that the back end already has. Fails if the chosen term has no price. */
  proceedPremium(record: KinfoldModel): Observable<Outcome<KinfoldPrice>> {
    return this.sendCall(this.serviceCalls.additionalCalls.proceedPremium, record);
  }

  /** Gets new prices for a quote that the back end already has, even if the chosen term has no price. */
  getPricesOfAvailableTerms(record: KinfoldModel): Observable<Outcome<KinfoldPrice>> {
    return this.sendCall(this.serviceCalls.additionalCalls.lookUpPrices, record);
  }

  /**
   * Requests the first price. This takes two requests: the first reply has the prices, the second one has the quote id
   * for later requests. If the second request fails or takes long, the quote id of the first reply is used.
   */
  calculateFirstPrice(record: KinfoldModel): Observable<Outcome<KinfoldPrice>> {
    return this.calculatePremium(record).pipe(
      switchMap((firstOutcome) => {
        if (!firstOutcome.ok) return of(firstOutcome);
        const pricedRecord = structuredClone(record);
        applyPrice(pricedRecord, firstOutcome.value);
        return this.getPricesOfAvailableTerms(pricedRecord).pipe(
          emitNoReplyAfterTimeout(),
          map((secondOutcome) =>
            secondOutcome.ok
              ? acceptedOutcome({ ...firstOutcome.value, quoteId: secondOutcome.value.quoteId })
              : firstOutcome,
          ),
        );
      }),
    );
  }

  saveInsuredDetails(record: KinfoldModel): Observable<Outcome> {
    return this.sendCall(this.serviceCalls.additionalCalls.saveInsuredDetails, record);
  }
}

function readFoundQuotes(
  reply: SearchReply & { AgentPendingQuotesResponse?: SearchReply } = {},
): Outcome<QuotePage> {
  const { AgentPendingQuotesResponse: pendingQuotes } = reply;
  return readQuotePage(pendingQuotes?.data ? pendingQuotes : reply); // a refusal comes with an empty list
}
