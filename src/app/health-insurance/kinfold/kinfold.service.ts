import { Injectable } from '@angular/core';
import { map, Observable, of, switchMap } from 'rxjs';
import { briefly } from '../../common/backend/briefly';
import { renamed } from '../../common/backend/calls';
import { accepted, Outcome } from '../../common/backend/outcome';
import { paymentReader, readSearch, SearchReply } from '../../common/backend/product-replies';
import { ProductService } from '../../common/backend/product.service';
import { GProposal, QuoteFlags, QuotePage } from '../../common/common.model';
import {
  KINFOLD_NUMBERS,
  KinfoldPrice,
  readKinfoldProposal,
  readKinfoldUpload,
  readListedLink,
  readPrice,
  readPrices,
  readSavedPeople,
  readSavedProposer,
} from './kinfold-replies';
import { asSent } from './kinfold-request';
import { KinfoldModel } from './kinfold.model';
import { KINFOLD } from './kinfold.product';
import { takePrice } from './price.rules';
import { withAnswers } from './questions';
import { readSavedQuote, SavedKinfold } from './saved-quote-replies';

const signed = renamed({ authenticationData: 'authenticationDetails', emailId: 'strEmail' });
/** What a KYC check asked for is no matter of these calls. */
const sent = (record: KinfoldModel) => ({ ...asSent(record), process: undefined });
const PROCEED = { path: '/Product/Kinfold/ProceedPremium', about: 'the price' };

@Injectable({ providedIn: 'root' })
export class KinfoldService extends ProductService<
  KinfoldModel,
  KinfoldPrice,
  QuoteFlags,
  SavedKinfold
> {
  protected readonly calls = this.table({
    name: 'Kinfold',
    base: 'KF_PATH',
    numbers: KINFOLD_NUMBERS,
    calculatePremium: { body: sent, read: readPrices },
    saveProposer: {
      path: '/Product/Kinfold/SaveProposerDetails',
      body: (record) => KINFOLD.body!(record),
      read: readSavedProposer,
    },
    saveGProposerDetails: { body: signed, read: readKinfoldProposal },
    retrievequotedetails: { read: readSavedQuote },
    searchPendingQuotes: { body: signed, read: readFound },
    getProposaldata: { body: signed },
    uploadDocument: { read: readKinfoldUpload },
    offlinePayments: {
      base: 'KF_ADMIN_URL_PREFIX',
      path: '/kinfold/Services/Admin/Kinfold/StatusChange',
      body: () => null,
      read: paymentReader({ no: 'E-0001' }),
    },
    more: {
      sendListedLink: {
        path: '/Product/Kinfold/GProposal',
        about: 'the link',
        body: signed,
        read: readListedLink,
      },
      proceedPremium: { ...PROCEED, body: sent, read: readPrice },
      lookUpPrices: { ...PROCEED, body: sent, read: readPrices },
      saveInsuredDetails: {
        path: '/Product/Kinfold/SaveInsuredDetails',
        about: 'the people',
        body: (record: KinfoldModel) => sent(withAnswers(record)),
        read: readSavedPeople,
      },
    },
  });

  /** Of a quote in the list. */
  sendListedLink(link: GProposal): Observable<Outcome<string>> {
    return this.ask(this.calls.more.sendListedLink, link);
  }

  /** Prices a quote that is there already. */
  proceedPremium(record: KinfoldModel): Observable<Outcome<KinfoldPrice>> {
    return this.ask(this.calls.more.proceedPremium, record);
  }

  /** The same for a look at them: the chosen term may have none. */
  lookUpPrices(record: KinfoldModel): Observable<Outcome<KinfoldPrice>> {
    return this.ask(this.calls.more.lookUpPrices, record);
  }

  /**
   * The first reply has the prices, the second the id with which the quote goes on, unless it refuses. Nobody waits long for
   * that: each later price brings one, too.
   */
  firstPrice(record: KinfoldModel): Observable<Outcome<KinfoldPrice>> {
    return this.calculatePremium(record).pipe(
      switchMap((first) => {
        if (!first.ok) return of(first);
        const priced = structuredClone(record);
        takePrice(priced, first.value);
        return this.lookUpPrices(priced).pipe(
          briefly(),
          map((second) =>
            second.ok ? accepted({ ...first.value, quoteId: second.value.quoteId }) : first,
          ),
        );
      }),
    );
  }

  saveInsuredDetails(record: KinfoldModel): Observable<Outcome> {
    return this.ask(this.calls.more.saveInsuredDetails, record);
  }
}

function readFound(
  reply: SearchReply & { AgentPendingQuotesResponse?: SearchReply } = {},
): Outcome<QuotePage> {
  const { AgentPendingQuotesResponse: found } = reply;
  return readSearch(found?.data ? found : reply); // a refusal stands beside an empty one
}
