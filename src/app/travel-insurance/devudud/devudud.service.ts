import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { environment } from '../../../environments/environment';
import { usualCalls } from '../../common/backend/calls';
import { Outcome } from '../../common/backend/outcome';
import { ProductService } from '../../common/backend/product.service';
import { GProposal } from '../../common/common.model';
import { readTravelProposal } from '../shared/travel-replies';
import {
  DEVUDUD_NUMBERS,
  DevududPrice,
  readFoundQuotes,
  readPrice,
  readSaved,
  readSavedQuote,
  SavedDevudud,
} from './devudud-replies';
import { asSent } from './devudud-request';
import { DevududModel } from './devudud.model';
import { DEVUDUD } from './devudud.product';

const at = (name: string) => `/Product/Devudud/${name}`;

/** In this name quotes are looked for, whoever sells. */
const SEARCHER = {
  agentId: environment.DEVUDUD_SEARCH_AGENT,
  apikey: environment.CLIENT_API_KEY,
  userName: '',
};

export interface DevududProposal extends GProposal {
  /** With a signed form, the address has another name. */
  strEmail?: string;
}

@Injectable({ providedIn: 'root' })
export class DevududService extends ProductService<DevududModel, DevududPrice, void, SavedDevudud> {
  protected readonly calls = this.table({
    name: 'Devudud',
    base: 'DEVUDUD_PATH',
    numbers: DEVUDUD_NUMBERS,
    calculatePremium: { body: asSent, read: readPrice },
    saveProposer: { path: at('SaveProposerAndInsured'), body: asSent, read: readSaved },
    saveGProposerDetails: { path: at('gProposalService'), read: readTravelProposal },
    retrievequotedetails: {
      path: at('retreiveQuoteDetails'),
      body: ({ quoteId }) => ({ quoteId }),
      read: readSavedQuote,
    },
    searchPendingQuotes: {
      body: ({ mobileNumber, quoteId, status, pageNumber }) => ({
        mobileNumber,
        quoteId,
        status,
        pageNumber,
        authenticationDetails: SEARCHER,
      }),
      read: readFoundQuotes,
    },
    consentState: usualCalls(DEVUDUD.consent.name!).consentState,
    more: {
      getQuote: { path: at('getQuote'), about: 'the price', body: asSent, read: readPrice },
    },
  });

  /** The first price. */
  getQuote(record: DevududModel): Observable<Outcome<DevududPrice>> {
    return this.ask(this.calls.more.getQuote, record);
  }
}
